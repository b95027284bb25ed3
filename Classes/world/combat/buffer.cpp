// What all buffs share: they start, tick and end as the row of their kind says.
#include "Classes/world/combat/buffer.h"

#include <algorithm>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/combat/buffer_kind.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/console/console.h"
#include "ga/math/saturate.h"
#include "ga/math/transform.h"
#include "ga/math/util.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

using ga::math::saturate;

int g_curBufferNum = 0;

namespace {

constexpr int kHPRegeneration = 67;
constexpr int kMPRegeneration = 68;

// Raises a value but never lowers it, so equal effects don't add up: with 0.2 kept, 0.1 is refused
// and 0.3 takes its place. Gives whether it rose.
template <class T>
bool keepLarger(T& kept, T value)
{
    // Written as a negation so that a NaN, which compares false with everything, is refused too.
    if (!(value > kept))
        return false;
    kept = value;
    return true;
}

}  // namespace

// Points to kind 0 from the start, so m_kind can be followed even before InitByBufferID.
CBuffer::CBuffer() : CGameObject(kTypeBuffer), m_kind(&Kind::of(0))
{
    UpdateBufferAddTime();
    ga::console::OutputEx(11, "New Buffer Current Buffer Num[%d]\n", ++g_curBufferNum);
}

CBuffer::CBuffer(int bufferID) : CBuffer()
{
    InitByBufferID(bufferID);
}

CBuffer::~CBuffer()
{
    ga::console::OutputEx(11, "Delete Buffer Current Buffer Num[%d]\n", --g_curBufferNum);
}

void CBuffer::InitByBufferID(int bufferID)
{
    m_bufferID = bufferID;
    // Set before the table is looked for: without one the buff still behaves as its kind, only its
    // numbers stay as they were.
    m_kind = &Kind::of(bufferID);
    const zConfigTable* table = GetBufferTable();
    if (!table)
        return;
    const zConfigTable::Key key(bufferID);
    m_lostHPColor = ga::math::str2uint32(table->cell(key, "HP_LOST_COLOR"));
    m_lastTime = table->cellToInt32(key, "TIME_LENGTH");
    m_hurtScale = table->cellToFloat(key, "HURT_SCALE");
    m_elapse = table->cellToInt32(key, "TIME_ELAPSE");
    m_affectArround = table->cellToFloat(key, "ARROUND");
    m_imageSetID = table->cellToInt32(key, "IMAGESETID");
    m_iconID = table->cellToInt32(key, "ICONID");
}

// Clears what a use has gathered and lets the age count from now. What InitByBufferID read, such
// as length, interval and kind, stays.
void CBuffer::Reset()
{
    CGameObject::Reset();
    UpdateBufferAddTime();
    m_caster = {};
    m_preHurtScale = 1;
    m_hurtOneTime = 0;
    m_isHurtFixed = false;
    m_extraValue = 0;
    m_modifiers = {};
    m_progress = {};
}

bool CBuffer::IsNeedCompareHardStraight(int bufferID)
{
    const zConfigTable* table = GetBufferTable();
    return table && table->cellToInt32(bufferID, "NEED_COMPARE_HARDSTRAIGHT") != 0;
}

// --- Its life

void CBuffer::StartBuffer()
{
    // A damage given by FixHurtOneTime stands. Otherwise it follows from the caster's attack, or
    // the carrier's where there is no caster.
    if (!m_isHurtFixed) {
        const CShape* caster = GetShiFangShape();
        takeHurtFrom(caster ? caster : GetSrcShape());
    }
    apply(true);
}

// Neither the damage nor the start time is renewed here, so the age runs on unless
// UpdateBufferAddTime is called as well.
void CBuffer::ReDoBuffer()
{
    apply(false);
}

// Runs what the kind lays down for a start or a repeat. The fields named "when" are bits, so a
// part can belong to one of the two occasions or to both.
void CBuffer::apply(bool isStart)
{
    CShape* carrier = GetSrcShape();
    if (!carrier)
        return;
    const Kind& kind = *m_kind;
    const Kind::When now = isStart ? Kind::kStart : Kind::kAgain;
    // Ticks are counted from the start time. If that is renewed and the count stayed at 3, ticks 0
    // to 2 of the new run would be left out.
    m_progress.nextTick = 0;

    if (kind.effect.model && (kind.effect.when & now))
        showEffect(*carrier, kind.effect.point);
    const int locks = kind.locks.when & now ? kind.locks.what : 0;
    if (locks & Kind::kMove)
        carrier->BeginCannotMove(length());
    if (locks & Kind::kSkills)
        carrier->BeginCannotUseSkill(length());
    if (kind.flinch && isStart) {
        carrier->PlayActionImmediately(kind.flinch, 1, true);
        carrier->PlayAction("fs000", kForEver);
    }
    if (const Kind::Step step = isStart ? kind.start : kind.again)
        step(*this, *carrier);
    // Comes after the step for the start or the repeat, so it finds what that one has set.
    if (kind.both)
        kind.both(*this, *carrier);
    if (kind.tip.icon >= 0 && (kind.tip.when & now))
        carrier->AddShapeTip(static_cast<SHAPESTATE>(kind.tip.icon));
}

void CBuffer::showEffect(CShape& carrier, E_ATTACHPOINT_TYPE point)
{
    // A repeat prolongs the effect that is still there instead of laying a second one over it.
    if (CGameObject* kept = keptEffect(carrier)) {
        kept->UpdateAddTime();
        return;
    }
    const Kind::Effect& look = m_kind->effect;
    CEffect* effect =
        carrier.AddEffect(look.model, look.life == Kind::kItsLength ? length() : look.life, point);
    if (!effect)
        return;
    // A loose effect isn't remembered, so a repeat adds another, and the end of the buff leaves it
    // to run out by itself.
    if (look.hold != Kind::kLoose)
        m_progress.effectId = effect->GetID();
    if (look.dress)
        look.dress(*effect);
}

// Looks the effect up by its ID each time, as the carrier may have dropped it meanwhile and a
// stored pointer would dangle. One already marked for deletion counts as gone.
CGameObject* CBuffer::keptEffect(const CShape& carrier) const
{
    CGameObject* effect = carrier.FindChildObject(kTypeEffect, m_progress.effectId);
    return effect && !effect->IsDelete() ? effect : nullptr;
}

void CBuffer::OnBufferDel()
{
    CShape* carrier = GetSrcShape();
    if (!carrier)
        return;
    if (m_kind->end)
        m_kind->end(*this, *carrier);
    // Only an owned effect goes with the buff; one that is merely remembered lasts for its own
    // life.
    if (m_kind->effect.hold != Kind::kOwned)
        return;
    if (CGameObject* effect = keptEffect(*carrier))
        effect->Delete();
}

void CBuffer::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    CGameObject::AI(camera, frustum);
    const Kind::Expiry expiry = m_kind->expiry;
    // At an age equal to its length the buff still lives; it ends in the first pass after that.
    // Pushes go by kPushTime instead of the row's length.
    if (expiry != Kind::kNever && age() > (expiry == Kind::kAfterPush ? Kind::kPushTime : m_lastTime)) {
        // Flagged first: the end stops skills, whose scripts may add this kind anew.
        Delete();
        // With any other expiry the buff is only flagged here, without a fading effect or the
        // kind's end step.
        if (expiry == Kind::kWithEnd)
            expire();
    }
    // Overdue ticks fire in the last pass too.
    if (CShape* carrier = m_kind->tick ? GetSrcShape() : nullptr)
        runTicks(*carrier);
}

void CBuffer::expire()
{
    CShape* carrier = GetSrcShape();
    if (carrier && m_kind->fadeEffect)
        carrier->AddEffect(m_kind->fadeEffect, 1000, kAttachDown);
    OnBufferDel();
}

// Length and interval come from other players, too, and may change after the start: ticks are only counted.
void CBuffer::runTicks(CShape& carrier)
{
    const Kind& kind = *m_kind;
    // A length of 3000 with an interval of 1000 gives three ticks, numbered 0 to 2. An interval of
    // 0 gives none and must not be divided by.
    const auto count = [this] { return m_elapse ? m_lastTime / m_elapse : 0; };
    uint32_t& next = m_progress.nextTick;
    // Such a kind ticks in every pass and minds neither length nor interval.
    if (kind.ticks == Kind::kEachPass) {
        kind.tick(*this, carrier);
    } else if (kind.ticks == Kind::kCatchUp) {
        // Makes up for slow frames: at an age of 2500 with an interval of 1000 and none fired yet,
        // ticks 0, 1 and 2 all fire in this pass.
        while (next < count() && next * m_elapse < age()) {
            // Raised before the call: should the tick start the buff over, apply sets the count to
            // 0, and that must not be changed afterwards.
            ++next;
            kind.tick(*this, carrier);
        }
    } else if (const uint32_t current = m_elapse ? age() / m_elapse : 0;
               current >= next && current < count()) {
        // Missed ticks are dropped here: at an age of 2500 with an interval of 1000 only tick 2
        // fires, and the next would be 3.
        next = current + 1;
        kind.tick(*this, carrier);
    }
}

void CBuffer::StartScript(const char* file)
{
    // Before the script starts, so that it finds the caster's present attack. Without a caster the
    // damage stays as it was.
    takeHurtFrom(GetShiFangShape());
    CGameObject::StartScript(file, true);
}

void CBuffer::UpdateBufferAddTime()
{
    m_bufferAddTime = ga::time::GetCurTime();
}

uint32_t CBuffer::age() const
{
    return ga::time::GetCurTime() - m_bufferAddTime;
}

// Null while the buff hangs on nothing or on something that is no shape, so callers have to check.
// The cast relies on IsShape.
CShape* CBuffer::GetSrcShape() const
{
    CGameObject* parent = GetParent();
    return parent && parent->IsShape() ? static_cast<CShape*>(parent) : nullptr;
}

// --- Its strength

void CBuffer::takeHurtFrom(const CShape* shape)
{
    // An attack of 200 with a scale of 1.5 gives 300. Null changes nothing.
    if (shape)
        m_hurtOneTime = saturate<uint32_t>(static_cast<float>(shape->GetFinalAttack(true)) * m_hurtScale);
}

// Keeps the scale before this one, one step back. The damage already worked out stays until it is
// taken from a shape again.
void CBuffer::SetHurtScale(float scale)
{
    m_preHurtScale = m_hurtScale;
    m_hurtScale = scale;
}

// To be called before StartBuffer, which then leaves the damage alone.
void CBuffer::FixHurtOneTime(uint32_t hurt)
{
    m_isHurtFixed = true;
    m_hurtOneTime = hurt;
}

// Like the setters after it, it keeps the strongest value given.
bool CBuffer::AddAttack(float fraction)
{
    return keepLarger(m_modifiers.attackAdd, fraction);
}

bool CBuffer::AddDefenseAdd(float fraction)
{
    return keepLarger(m_modifiers.defenseAdd, fraction);
}

bool CBuffer::AddBaoji(float rate)
{
    return keepLarger(m_modifiers.baojiAdd, rate);
}

// Reductions are kept as positive numbers, so the larger one, which weakens more, wins.
bool CBuffer::SubAttack(float fraction)
{
    return keepLarger(m_modifiers.attackSub, fraction);
}

bool CBuffer::SubDefense(float fraction)
{
    return keepLarger(m_modifiers.defenseSub, fraction);
}

bool CBuffer::AddRebountRate(float rate)
{
    return keepLarger(m_modifiers.fantanjilv, rate);
}

void CBuffer::AddPoisonAttack(uint32_t amount)
{
    keepLarger(m_modifiers.poison_attackAdd, amount);
}

void CBuffer::AddHPRecover(uint32_t amount)
{
    keepLarger(m_modifiers.hpRecover, amount);
}

void CBuffer::AddMPRecover(uint32_t amount)
{
    keepLarger(m_modifiers.mpRecover, amount);
}

// --- Auras

void CBuffer::RefreshPlayerHPRecover()
{
    handOut(kHPRegeneration, &CBuffer::AddHPRecover);
}

void CBuffer::RefreshPlayerMPRecover()
{
    handOut(kMPRegeneration, &CBuffer::AddMPRecover);
}

// Gives a regeneration buff to the players around the carrier, but neither to himself nor to those
// he can hurt. The edge of the range still belongs to it.
void CBuffer::handOut(int kind, void (CBuffer::*raise)(uint32_t))
{
    const CScene* scene = GetCurrentScene();
    const CShape* carrier = GetSrcShape();
    if (!scene || !carrier)
        return;
    const kmVec2 centre(carrier->GetPosX(), carrier->GetPosY());
    for (CPlayer* player : scene->Players()) {
        const kmVec2 place(player->GetPosX(), player->GetPosY());
        const bool isInRange = ga::math::MathP2PDistance(&centre, &place) <= m_affectArround;
        if (player == carrier || !isInRange || IsCanHurt(carrier, player))
            continue;
        // In an aura the scale is the plain amount to recover, not a factor. As the setters only
        // raise, a stronger amount already in the buff stays.
        if (CBuffer* regeneration = player->AddBuffer(kind, 0, 0))
            (regeneration->*raise)(saturate<uint32_t>(m_hurtScale));
    }
}

// --- Its look

void CBuffer::RenderAttribute(RECTF rect, float lineHeight)
{
    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (!font)
        return;
    const float step = lineHeight * 0.8f;
    // The first line lies two steps from the top of the rectangle: with a top of 100 and a line
    // height of 20 the lines come at 68, 52 and so on.
    float y = rect.top - step;
    for (const std::string& line : DescribeAttributes()) {
        y -= step;
        font->RenderText(rect.left, y, line, 0xFF00FFFF, 0.9f);
    }
    // Without a Begin, which would drop what the calling script has queued.
    font->EndRenderText();
}

std::vector<std::string> CBuffer::DescribeAttributes() const
{
    std::vector<std::string> lines;
    // The inner brackets are needed: name is a bare pointer, and only after the number's string
    // has joined is there a string to add it to.
    const auto add = [&](const char* name, auto value, bool isShown) {
        if (isShown)
            lines.push_back(name + (" = " + std::to_string(value)));
    };
    const auto amount = [&](const char* name, int value) { add(name, value, value != 0); };
    // Shows positive values only; defenseAdd goes through add directly because it is shown when
    // negative, too.
    const auto factor = [&](const char* name, float value) { add(name, value, value > 0); };

    const Modifiers& has = m_modifiers;
    amount("bufferID", m_bufferID);
    amount("poison_attackAdd", has.poison_attackAdd);
    factor("attackAdd", has.attackAdd);
    add("defenseAdd", has.defenseAdd, has.defenseAdd != 0);
    amount("defenseAddNum", has.defenseAddNum);
    amount("hpAdd", has.hpAdd);
    amount("mpAdd", has.mpAdd);
    amount("attackAddNum", has.attackAddNum);
    factor("baojiAdd", has.baojiAdd);
    factor("attackSub", has.attackSub);
    factor("defenseSub", has.defenseSub);
    factor("speedScale", has.speedScale);
    amount("hpRecover", has.hpRecover);
    amount("mpRecover", has.mpRecover);
    factor("fantanjilv", has.fantanjilv);
    factor("HurtScale", m_hurtScale);
    amount("hurtOneTime", m_hurtOneTime);
    factor("AffectArround", m_affectArround);
    return lines;
}
