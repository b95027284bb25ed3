// What a hit does to an actor, and who hears of it.
#include <algorithm>
#include <utility>

#include "Classes/net/records/actor.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/report_around.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/console/console.h"

using ga::time::GetCurTime;

namespace {

// Carries a hit from the lost HP to its consequences. LostHP records the hit and takes off the HP,
// unless the server owns it in this kind of scene; HP that reaches 0 leads through die to
// ShowDeath and on to the scene. Losses the server has to apply are gathered by noteLoss in
// m_hits.unreported until flushLosses sends them. The counts of hits taken and of combos are kept
// here too, since they bring on falls and combo buffs.
constexpr int kFallTime = 1500;
// More than this must pass between two rounds of reports, so at exactly 500 the losses still wait.
constexpr uint32_t kReportInterval = 500;
// A combo longer than this keeps the main player's two combo buffs up.
constexpr int kLongCombo = 40;
constexpr int kComboBuff = 64;
constexpr int kSecondComboBuff = 84;

bool isServerMonster(CShape& shape)
{
    return shape.AsMonster() && shape.AsMonster()->IsServerMonster();
}

bool isDuelOpponent(const CShape& shape)
{
    const CPlayer* player = GetMainPlayer();
    return player && ShapeRef(&shape) == ShapeRef(kTypePlayer, player->m_nDuelOpponentID);
}

// Players' HP is the server's in kinds 1, 4, 5 and 8, monsters' in 1, 4 and 8. A summoned monster
// is the exception: even in kind 4 it loses its HP on this client.
bool doesServerOwnHp(const CShape& shape, int sceneKind)
{
    const bool ownsAll = sceneKind == 1 || sceneKind == 4 || sceneKind == 8;
    if (shape.GetType() == kTypePlayer)
        return ownsAll || sceneKind == 5;
    return shape.GetType() == kTypeMonster && ownsAll && shape.GetSummonSrcShapeType() == kTypeNone;
}

E_BLOOD_TYPE kindBySides(const CShape& victim, const CShape* attacker)
{
    // The victim's side is asked first, so a hit on the main player's side shows as BLOOD_BEATTACK
    // whoever dealt it.
    if (IsOnMainPlayersSide(victim))
        return BLOOD_BEATTACK;
    if (attacker && attacker->IsMainPlayer())
        return BLOOD_ATTACK;
    return attacker && IsOnMainPlayersSide(*attacker) ? BLOOD_PAIRATTACK : BLOOD_OTHER;
}

// The cases don't exclude each other, and one hit may enter several figures. The amount is the
// full hit: 500 against a victim with 100 HP left counts as 500.
void countHit(BattleFigures& figures, const CShape& victim, const CShape* attacker, uint32_t amount)
{
    if (attacker && attacker->IsMainPlayer()) {
        figures.largestHit = std::max<uint64_t>(figures.largestHit, amount);
        ++figures.hits;
    }
    if (victim.IsMainPlayer())
        figures.damageTaken += amount;
    if (attacker && isDuelOpponent(*attacker) && victim.Traits().countsForDuel) {
        figures.mercenaryDamage += amount;
        figures.mercenaryLargestHit = std::max(figures.mercenaryLargestHit, amount);
    }
    if (isDuelOpponent(victim))
        figures.mercenaryDamageTaken += amount;
}

Cmd::tagShapeLoseHP lossReport(const CShape& victim, const tagLoseHp& loss)
{
    auto report = PlaceReport<Cmd::tagShapeLoseHP>(victim);
    // Set after PlaceReport so that the height of the ground is what gets sent.
    report.y = victim.GetGroundY();
    report.lost = loss.losehp;
    // The HP at the time of sending, which for gathered losses is later than the hits.
    report.hp = victim.GetHP();
    report.mp = victim.GetMP();
    report.attackerType = loss.type;
    report.attackerId = loss.id;
    report.isFriend = IsOnMainPlayersSide(victim);
    return report;
}

void reportLossAtOnce(const CShape& victim, uint32_t amount)
{
    // Names no attacker; those fields keep their defaults.
    Cmd::tagShapeLoseHP report = lossReport(victim, {.losehp = static_cast<int>(amount)});
    SendRequest(report, " ,otype:%d ,oid:%d ,hplose:%d ,currenthp:%d ,currentmp:%d ,x:%f ,y:%f", report.type,
                report.id, report.lost, report.hp, report.mp, report.x, report.y);
}

}  // namespace

void CShape::LostHP(uint32_t amount, bool isCritical, CShape* attacker, E_BLOOD_TYPE kind, bool deathFlag)
{
    // Ignoring hits on an actor without HP also keeps it from dying twice.
    if (GetHP() == 0 || !GetParent())
        return;
    CScene* const scene = GetParentScene();
    const bool isApplied = !scene || !doesServerOwnHp(*this, scene->GetSceneType());
    // Replaces the hit everywhere below: with a fixed loss of 1, a hit of 500 costs, shows and is
    // reported as 1.
    if (m_traits.fixedHitLoss != 0)
        amount = m_traits.fixedHitLoss;

    if (attacker)
        m_hits.lastAttacker = ShapeRef(attacker);
    m_hits.hpBeforeHit = GetHP();
    IncreaseHurtNumber();
    // A critical hit overrides the caller's kind, and BLOOD_OTHER asks for a choice by sides.
    AddBloodText(amount, isCritical            ? BLOOD_BAOJI
                         : kind == BLOOD_OTHER ? kindBySides(*this, attacker)
                                               : kind);
    if (scene)
        countHit(scene->m_figures, *this, attacker, amount);
    // The HP is unsigned, so the loss is capped to keep it from wrapping: 30 HP hit for 50 lose
    // 30.
    if (isApplied)
        SetHP(GetHP() - std::min(amount, GetHP()));
    if (InAAI())
        GetAAI().SetDeAttack(attacker);
    // HP owned by the server wasn't lowered above, so such a hit doesn't decide a death here.
    if (GetHP() == 0)
        die(scene, attacker, deathFlag);

    if (IsSkillRunning())
        m_skill->ExcuteScriptFunction("OnLostHP");
    ScriptOnHurt();
    m_hits.battleTime = GetCurTime();
    fallIfBattered();

    if (!attacker || !scene || !scene->IsRelayed())
        return;
    // Losses left to the server are gathered and sent later. One applied here is sent at once, if
    // the main player dealt it and the scene syncs deaths.
    if (!isApplied)
        noteLoss(*attacker, amount);
    else if (attacker->IsMainPlayer() && scene->GetNeedSyncDeaths())
        reportLossAtOnce(*this, amount);
}

void CShape::LoseAllHP(CShape* attacker, bool deathFlag)
{
    // Set aside for the call, since a fixed loss would replace the full HP passed to LostHP, and
    // put back afterwards.
    const uint32_t fixedHitLoss = std::exchange(m_traits.fixedHitLoss, 0);
    LostHP(GetHP(), false, attacker, BLOOD_OTHER, deathFlag);
    m_traits.fixedHitLoss = fixedHitLoss;
}

void CShape::die(CScene* scene, CShape* attacker, bool deathFlag)
{
    SetHP(0);
    StopSkill();
    if (scene && attacker && attacker->IsMainPlayer())
        ++scene->m_figures.kills;
    if (attacker && attacker->InAAI())
        attacker->GetAAI().Reset();
    // Must precede ShowDeath: it flags all children, and would take along whatever the death
    // effect adds as a child.
    DeleteAllBuffer();
    ShowDeath(Death::kFought);
    if (!scene)
        return;

    // Just monsters with a known killer are reported, and of those the server's own even where
    // deaths aren't synced.
    if (attacker && GetType() == kTypeMonster && (scene->GetNeedSyncDeaths() || isServerMonster(*this))) {
        Cmd::tagShapeKilled report{};
        report.type = GetType();
        report.id = GetID();
        report.killerId = attacker->GetID();
        report.killerType = attacker->GetType();
        ReportAround(report);
    }
    scene->OnShapeDied(this, attacker, deathFlag);
}

void CShape::ShowDeath(Death death)
{
    if (death == Death::kDeclared)
        PlaySoundEffect(GetDeadSound());
    StopSkill();
    StopMove(true);
    CancelHardStraight();
    // Both timers are cleared before the endless hard straight begins, so nothing left from the
    // fight carries over into death.
    CancelCannotHardStraight();
    death == Death::kFought ? ScriptDeadEffect() : ExcuteScriptFunction("DeadEffect");
    BeginHardStraight(kForEver);
    PlayDeathActions();
}

void CShape::fallIfBattered()
{
    // GetKnockDownTime is compared with a number of hits here, not with a duration: at 5, the
    // sixth counted hit brings the fall.
    if (GetHP() == 0 || IsInCannotHardStraight() || GetHurtNumber() <= GetKnockDownTime())
        return;
    // Plays once in state 1, knocked down, which also stops the skill.
    PlayActionImmediatelyEx("d002", 1, 1, kFallTime);
    BeginHardStraight(kFallTime);
    // The next fall needs a full count again.
    CancelHurtCount();
    if (CScene* scene = GetParentScene(); scene && IsMainPlayer())
        scene->SyncMainPlayerDown(1);
}

void CShape::KillSelf()
{
    LoseAllHP();
    // LostHP leaves the HP alone when the server owns it, so the 0 and the death actions are set
    // here regardless.
    KillSelfEx();
}

void CShape::KillSelfEx()
{
    SetHP(0);
    PlayDeathActions();
}

bool CShape::CanBeHardStraight(int skillId, CShape* target) const
{
    // The skill is looked up with the summoner, not with this actor. Without a summoner, or if its
    // cache lacks the skill, the answer is false.
    const CShape* summoner = GetSummonSource();
    CSkill* skill = summoner && summoner->IsActor() ? summoner->GetSkillFromCache(skillId) : nullptr;
    return skill && skill->CanBeHardStraight(target);
}

// --- Losses that the server applies

void CShape::noteLoss(CShape& attacker, uint32_t amount)
{
    // The hit counts once for each reason that this client has to tell of it.
    const uint32_t reasons =
        attacker.commandsMonster() + (IsMainPlayer() && isServerMonster(attacker)) + attacker.IsMainPlayer();
    if (reasons == 0)
        return;
    std::vector<tagLoseHp>& losses = m_hits.unreported;
    // The list is sorted by attacker id, so this finds either the entry or the place where a new
    // one keeps the order.
    auto loss = std::ranges::lower_bound(losses, attacker.GetID(), {}, &tagLoseHp::id);
    if (loss == losses.end() || loss->id != attacker.GetID())
        loss = losses.insert(loss, {0, attacker.GetID(), attacker.GetType()});
    // A hit of 100 with two reasons adds 200 to the attacker's entry.
    loss->losehp = static_cast<int>(loss->losehp + reasons * amount);
}

void CShape::flushLosses()
{
    if (GetCurTime() - m_hits.reportTime <= kReportInterval)
        return;
    m_hits.reportTime = GetCurTime();
    // Sends one message for each attacker, with its hits since the last round added up.
    for (const tagLoseHp& loss : m_hits.unreported) {
        Cmd::tagShapeLoseHP report = lossReport(*this, loss);
        SendMsgToServer(report);
    }
    m_hits.unreported.clear();
}

// --- Counting hits

void CShape::IncreaseHurtNumber()
{
    m_hits.hurtTime = GetCurTime();
    ++m_hits.hurtCount;
}

void CShape::IncreaseBatterNumber()
{
    m_hits.comboTime = GetCurTime();
    ++m_hits.combo;
    if (!IsMainPlayer())
        return;
    CPlayer& player = *AsPlayer();
    if (m_hits.combo > player.GetVarInt("MAX_LIANJI_TIME"))
        player.SetMaxLianJiTime(m_hits.combo);
    // The 41st hit is the first to bring the buffs. Each further one renews them for 5000 through
    // AddBufferEx, so they last while the combo goes on.
    if (m_hits.combo > kLongCombo) {
        AddBufferEx(kComboBuff, 0.1f, 5000);
        AddBufferEx(kSecondComboBuff, 0.02f, 5000);
    }
}

void CShape::ResetBatterCount()
{
    // Remembered before the reset, so calls without a combo don't go looking for buffs.
    const bool hadCombo = m_hits.combo != 0;
    m_hits.combo = 0;
    if (!hadCombo || !IsMainPlayer())
        return;
    // Does nothing if the combo was too short to have brought the buff.
    DelBuffer(kComboBuff);
    DelBuffer(kSecondComboBuff);
    ga::console::OutputEx(9, "Del Buffer 64\n");
}
