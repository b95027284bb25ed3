// What each kind of buff does: first the steps, then the table that puts them together.
#include <algorithm>
#include <cmath>
#include <span>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/net/records/combat.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/combat/buffer_kind.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"

using ga::math::saturate;
using ga::time::GetCurTime;

namespace {

// Serves twice: as the id of a row of the kind table and as the row of the buffer table whose
// VARIATE cell readCurves reads. Both have to stay the same kind.
constexpr int kOverlordCurve = 13;
// freezeAround gives this kind to those it hits, so its row in the table below must exist under
// the same number.
constexpr int kSlowed = 72;
constexpr uint32_t kMiningTool = 2650;
// The scale of kinds 8 and 11 counts in these.
constexpr float kHPUnit = 10000;

// Goes through float, which holds whole numbers exactly only up to 16,777,216; larger values come
// out rounded. 200 with a factor of 0.25 gives 50.
uint32_t times(uint32_t value, float factor)
{
    return saturate<uint32_t>(static_cast<float>(value) * factor);
}

// The sum is made in 64 bits, so it can't wrap round before saturate sees it.
uint32_t plus(uint32_t value, uint32_t gain)
{
    return saturate<uint32_t>(uint64_t{value} + gain);
}

// Chosen when the gain is a float, which may also be negative: a giant that shrinks takes 2500
// from 20000 this way and is left with 17500.
uint32_t plus(uint32_t value, float gain)
{
    return saturate<uint32_t>(static_cast<float>(value) + gain);
}

// Capped at 1, so HP above the maximum doesn't multiply when the share is applied to a new
// maximum. 500 of 2000 is 0.25.
float healthShare(const CShape& shape)
{
    return std::min(static_cast<float>(shape.GetHP()) / static_cast<float>(shape.GetMaxHP()), 1.0f);
}

// Call it after both the maximum and the current HP are set, since the report carries HP and MP as
// they stand at that moment. Other carriers than the main player send nothing.
void reportMaximum(CShape& carrier)
{
    if (!carrier.IsMainPlayer())
        return;
    auto report = carrier.AsPlayer()->StateReport(Cmd::tagPlayerStateReport::kMaximumChanged);
    report.hp = carrier.GetHP();
    report.mp = carrier.GetMP();
    SendMsgToServer(report);
}

// What the scene's last query has found. A copy: the scripts of those that are hit may ask again.
std::vector<CShape*> foundAround(const CScene& scene, int count)
{
    std::vector<CShape*> shapes;
    for (int i = 0; i < count; ++i)
        shapes.push_back(scene.GetArroundShape(i));
    return shapes;
}

// Gives an empty list when there is no scene. The query runs as an argument, so its result is
// fresh when foundAround copies it.
std::vector<CShape*> inBoxAround(const CShape& centre, float halfWidth, float halfHeight)
{
    CScene* scene = GetCurrentScene();
    if (!scene)
        return {};
    return foundAround(
        *scene, scene->GetArroundShapeNumEx(centre.GetPosX(), centre.GetPosY(), halfWidth, halfHeight));
}

// "0.1@0@1": numbers that it lacks are 0.
void readCurve(std::string_view text, std::span<float> curve)
{
    // The length of the curve decides how many numbers are read; surplus ones in the text are
    // ignored. The example above fills a curve of six with 0.1, 0, 1, 0, 0, 0.
    const std::vector<std::string> items = ga::resource::split(text, "@");
    for (size_t i = 0; i < curve.size(); ++i)
        curve[i] = i < items.size() ? ga::math::str2float(items[i].c_str()) : 0;
}

float valueOfCurve(std::span<const float> curve, float seconds)
{
    const float p = static_cast<float>(saturate<int>(seconds - curve[1])) / curve[2];
    const float q = static_cast<float>(saturate<int>(seconds - curve[3])) / curve[4];
    return p * (std::max(q, curve[5]) * curve[0]);
}

// --- How effects are dressed

void loopSecondAction(CEffect& effect)
{
    effect.PlayActionImmediately("s001", kForEver, true);
}

void showShield(CEffect& effect)
{
    effect.ShowGroup(0, 1);
    loopSecondAction(effect);
}

void enlargeGlow(CEffect& effect)
{
    effect.SetEffectScale(1.8f);
}

void enlargeCage(CEffect& effect)
{
    effect.SetScale(1.5f);
}

}  // namespace

// Functions that fit Kind::Step, so that a row of the table can name them. The rows are constants
// shared by all buffs of a kind, so whatever a step has to remember goes into the buff's own
// m_modifiers or m_progress. Being nested in CBuffer is what lets the steps reach these.
struct CBuffer::Steps {
    // --- Modifiers

    // The hurt scale goes into a modifier: as it is, or only when it is larger.
    template <float Modifiers::*Field>
    static void set(CBuffer& buff, CShape&)
    {
        // Overwrites, so a kind that is added again with a smaller scale becomes weaker; raise,
        // below, keeps the stronger value instead.
        buff.m_modifiers.*Field = buff.m_hurtScale;
    }
    template <bool (CBuffer::*Raise)(float)>
    static void raise(CBuffer& buff, CShape&)
    {
        (buff.*Raise)(buff.m_hurtScale);
    }
    // The amount that it was given does.
    template <auto Field>
    static void setAmount(CBuffer& buff, CShape&)
    {
        // Field is auto because the amounts differ in type: some are signed, some unsigned.
        buff.m_modifiers.*Field = buff.m_extraValue;
    }
    // A script may run a buff's end and leave the buff on.
    template <auto Field>
    static void clear(CBuffer& buff, CShape&)
    {
        // Fits only modifiers whose neutral value is 0. speedScale rests at 1, and clearing it
        // would leave a factor of 0.
        buff.m_modifiers.*Field = 0;
    }

    static void addThousandsOfAttack(CBuffer& buff, CShape&)
    {
        // A scale of 0.25 gives 250 points of attack. The amount replaces the former one, so
        // adding the kind again doesn't pile it up.
        buff.AddAttackNum(saturate<int>(buff.m_hurtScale * 1000));
    }

    static void envenom(CBuffer& buff, CShape& carrier)
    {
        // A share of the base attack: 800 with a scale of 0.25 offers 200, which counts only if it
        // is larger than what the buff already has.
        buff.AddPoisonAttack(times(carrier.GetBaseAttack(), buff.m_hurtScale));
    }

    static void showLostDefense(CBuffer& buff, CShape& carrier)
    {
        // The number shown is worked out before SubDefense, so it is a share of the defence as it
        // was before this step touched the modifier.
        carrier.AddBloodText(times(carrier.GetFinalDefense(true), buff.m_hurtScale), BLOOD_OTHER);
        buff.SubDefense(buff.m_hurtScale);
    }

    static void showLostAttack(CBuffer& buff, CShape& carrier)
    {
        carrier.AddBloodText(times(carrier.GetFinalAttack(true), buff.m_hurtScale), BLOOD_OTHER);
        buff.SubAttack(buff.m_hurtScale);
    }

    static void weaken(CBuffer& buff, CShape&)
    {
        buff.SubAttack(buff.m_hurtScale);
        buff.SubDefense(buff.m_hurtScale);
    }

    // The rate is a chance, so 1 stands for every hit, whatever the hurt scale says.
    static void reboundAlways(CBuffer& buff, CShape&) { buff.AddRebountRate(1); }

    // --- Maximum HP and MP

    static void growHP(CBuffer& buff, CShape& carrier)
    {
        // The maximum rises before the HP, so that HP doesn't stand above it in between. With an
        // amount of 300, 500 of 2000 becomes 800 of 2300. This must run only at the start: when
        // the kind is added again, its row just sets the modifier, or the maximum would rise a
        // second time.
        buff.AddHP(buff.m_extraValue);
        carrier.SetMaxHP(plus(carrier.GetMaxHP(), buff.m_extraValue));
        carrier.SetHP(plus(carrier.GetHP(), buff.m_extraValue));
    }

    // Same order as growHP, and for the same reason tied to the start.
    static void growMP(CBuffer& buff, CShape& carrier)
    {
        setAmount<&Modifiers::mpAdd>(buff, carrier);
        carrier.SetMaxMP(plus(carrier.GetMaxMP(), buff.m_extraValue));
        carrier.SetMP(plus(carrier.GetMP(), buff.m_extraValue));
    }

    // Stores the difference to the present figure, not the product: with 2000 MP a scale of 1.5
    // gives 1000 and a scale of 0.5 gives -1000, which is why mpAdd is signed. Carriers that
    // aren't players are left alone.
    static void scaleMP(CBuffer& buff, CShape& carrier)
    {
        if (const CPlayer* player = carrier.AsPlayer()) {
            const double mp = static_cast<int>(player->GetFinalMP());
            buff.m_modifiers.mpAdd = saturate<int>(mp * (static_cast<double>(buff.m_hurtScale) - 1));
        }
    }

    static void scaleHP(CBuffer& buff, CShape& carrier)
    {
        // The share has to be taken before the maximum changes. With a scale of 3, 500 of 2000
        // becomes 1500 of 6000. The product builds on the present maximum, so a second run would
        // multiply it again; the row uses this at the start only.
        const float share = healthShare(carrier);
        const float maximum = static_cast<float>(carrier.GetMaxHP()) * buff.m_hurtScale;
        carrier.SetMaxHP(saturate<uint32_t>(maximum));
        carrier.SetHP(saturate<uint32_t>(maximum * share));
    }

    // Adds to the maximum instead of multiplying it: a scale of 0.5 is 5000 HP, so 2500 of 10000
    // becomes 3750 of 15000. The share is read first, and the report goes out last with the new
    // HP.
    static void growHPKeepingShare(CBuffer& buff, CShape& carrier)
    {
        const float share = healthShare(carrier);
        buff.AddHP(saturate<uint32_t>(buff.m_hurtScale * kHPUnit));
        carrier.SetMaxHP(plus(carrier.GetMaxHP(), buff.m_hurtScale * kHPUnit));
        carrier.SetHP(times(carrier.GetMaxHP(), share));
        reportMaximum(carrier);
    }

    // scale is the change to apply now, while the modifier records the full hurt scale. At the
    // start both are the same; later only the difference may be added. From 0.5 to 0.75 the
    // maximum and the HP rise by 2500, and hpAdd becomes 7500.
    static void growGiantBy(CBuffer& buff, CShape& carrier, float scale)
    {
        buff.AddHP(saturate<uint32_t>(buff.m_hurtScale * kHPUnit));
        carrier.SetMaxHP(plus(carrier.GetMaxHP(), scale * kHPUnit));
        carrier.SetHP(plus(carrier.GetHP(), scale * kHPUnit));
        reportMaximum(carrier);
    }

    static void growGiant(CBuffer& buff, CShape& carrier) { growGiantBy(buff, carrier, buff.m_hurtScale); }

    // Needs m_preHurtScale to hold the scale that was last applied. When it is unchanged nothing
    // is added and no report is sent; when the new one is smaller, the negative difference takes
    // HP away.
    static void regrowGiant(CBuffer& buff, CShape& carrier)
    {
        if (buff.m_hurtScale != buff.m_preHurtScale)
            growGiantBy(buff, carrier, buff.m_hurtScale - buff.m_preHurtScale);
    }

    // Runs at the start and again each time the kind is added. It sets fixed values, so repeating
    // it doesn't make the carrier grow further. The -1 is a length without end, which is why the
    // row needs endGiant also when the time runs out.
    static void beGiant(CBuffer&, CShape& carrier)
    {
        carrier.BeginCannotHardStraight(-1);
        carrier.SetScale(1.2f);
    }

    // Goes back to a fixed scale of 1, since this kind saves no look.
    static void endGiant(CBuffer&, CShape& carrier)
    {
        carrier.BeginCannotHardStraight(0);
        carrier.SetScale(1.0f);
    }

    // --- Another look

    static void saveLook(CBuffer& buff, CShape& carrier)
    {
        // Must run before model, weapon or scale is touched, and only at the start of a buff: run
        // again later, it would note the changed look as the one to go back to.
        buff.m_progress.savedModelId = carrier.GetModelID();
        buff.m_progress.savedWeaponModelId = carrier.GetWeaponModelID();
        buff.m_progress.savedScale = carrier.GetScale();
    }

    // Also the step of kinds 1 and 2 when they are added again: it renews the immunity for the
    // buff's length without saving the look a second time.
    static void becomeImmune(CBuffer& buff, CShape& carrier)
    {
        carrier.BeginCannotHardStraight(buff.length());
    }

    // Belongs in start, which runs before both: by the time transform changes the carrier, its
    // look has been noted.
    static void beginTransformation(CBuffer& buff, CShape& carrier)
    {
        saveLook(buff, carrier);
        becomeImmune(buff, carrier);
    }

    // The model is a template argument, so each one yields a plain function that fits into a row.
    // It sets fixed values and may therefore run again on a carrier that is already transformed.
    template <uint32_t Model>
    static void transform(CBuffer&, CShape& carrier)
    {
        carrier.SetModelID(Model);
        carrier.SetScale(1.1f);
        carrier.SetWeaponModelID(0);
        carrier.SetChangeGroup(true);
    }

    // The model comes from the table; only weapon and scale are those that saveLook noted. The
    // last call ends the immunity that beginTransformation gave, which could otherwise outlast a
    // buff that is taken off early.
    template <uint32_t Model>
    static void transformBack(CBuffer& buff, CShape& carrier)
    {
        if (carrier.GetType() == kTypePlayer)
            carrier.SetChangeGroup(false);
        carrier.SetModelID(Model);
        carrier.SetWeaponModelID(buff.m_progress.savedWeaponModelId);
        carrier.SetScale(buff.m_progress.savedScale);
        carrier.StopSkill();
        carrier.CancelCannotHardStraight();
    }

    // Builds a whole row at compile time, as these kinds differ only in the two models and in what
    // happens when they are added again. Without a step for that, transform still runs through
    // both. The end has to run on expiry too, or the carrier would keep the other look.
    template <uint32_t During, uint32_t After>
    static constexpr Kind transformation(int id, Kind::Step again = nullptr)
    {
        return {.id = id,
                .tip = {6},
                .start = beginTransformation,
                .again = again,
                .both = transform<During>,
                .expiry = Kind::kWithEnd,
                .fadeEffect = 2510,
                .end = transformBack<After>};
    }

    // Only players can be possessed. For other carriers nothing is saved, and endPossession does
    // nothing for them either.
    static void possess(CBuffer& buff, CShape& carrier)
    {
        if (CPlayer* player = carrier.AsPlayer()) {
            saveLook(buff, carrier);
            player->SetGhostPossessed(true, player->GetGhostModelId());
        }
    }

    // Here the saved model is handed back, unlike in transformBack, where the table gives it.
    static void endPossession(CBuffer& buff, CShape& carrier)
    {
        if (CPlayer* player = carrier.AsPlayer()) {
            player->SetGhostPossessed(false, buff.m_progress.savedModelId);
            player->SetWeaponModelID(buff.m_progress.savedWeaponModelId);
            player->StopSkill();
        }
    }

    // The stagger has no end of its own and the kind never expires, so endMining is what sets the
    // carrier free. The look is saved before the tool replaces the weapon; the other way round,
    // the tool itself would be put back at the end.
    static void beginMining(CBuffer& buff, CShape& carrier)
    {
        carrier.BeginHardStraight(-1);
        carrier.PlayActionImmediately("s006", kForEver, true);
        buff.m_progress.lastSoundLoop = 0;
        saveLook(buff, carrier);
        carrier.SetWeaponModelID(kMiningTool);
        carrier.Traits().isMining = true;
    }

    // Once a swing, when the tool has come down.
    static void soundMining(CBuffer& buff, CShape& carrier)
    {
        // Runs on each pass, so it has to note which swing it has sounded. In the third play it is
        // silent at time 100, sounds at 160 and notes 3, then stays silent until the count
        // changes. A count of 0 makes no sound at first, since lastSoundLoop starts at 0.
        const ga::model::tagAnimInfo& swing = carrier.GetAnimInfo();
        uint32_t& sounded = buff.m_progress.lastSoundLoop;
        if (!carrier.IsCurAnim("s006") || swing.m_nPlayCount == sounded || swing.m_nAnimTime <= 150)
            return;
        PlaySoundEffect("sounds/ui/DMT_000.wav");
        sounded = swing.m_nPlayCount;
    }

    // Puts back only the weapon: of the look that was saved, mining changes nothing else.
    static void endMining(CBuffer& buff, CShape& carrier)
    {
        carrier.BeginHardStraight(0);
        carrier.SetWeaponModelID(buff.m_progress.savedWeaponModelId);
        carrier.Traits().isMining = false;
    }

    // The level is noted before group 0 goes to level 3. Only the start does this, so adding the
    // kind again doesn't overwrite the level to return to.
    static void petrify(CBuffer& buff, CShape& carrier)
    {
        buff.m_progress.savedGroupLevel = carrier.GetShowGroupLevel();
        carrier.ShowGroup(0, 3);
    }

    static void endPetrification(CBuffer& buff, CShape& carrier)
    {
        carrier.ShowGroup(0, buff.m_progress.savedGroupLevel);
    }

    // --- Control

    static void knockDown(CBuffer& buff, CShape& carrier)
    {
        carrier.PlayActionImmediatelyEx("d002", 1, 1, buff.length(), true);
    }

    // Called on each pass, but a new goal is chosen only once the carrier has arrived, so it runs
    // from one random place to the next. A place whose x isn't above 0 is passed over, and the
    // next pass tries again.
    static void panic(CBuffer&, CShape& carrier)
    {
        const CScene* scene = GetCurrentScene();
        if (!scene || !carrier.IsArrive())
            return;
        const kmVec2 place = scene->GetRandPos();
        if (place.x > 0)
            carrier.MoveStep(place.x, place.y, 4.0f, false, kRunOrWalk);
    }

    // The way its caster looks; without one backwards.
    static void push(CBuffer& buff, CShape& carrier)
    {
        // Uses the constant that the kAfterPush expiry stands for, not the buff's length, so
        // change both together.
        carrier.BeginHardStraight(Kind::kPushTime);
        const CShape* caster = buff.GetShiFangShape();
        // Without a caster the direction is the reverse of the carrier's own: one that looks right
        // is pushed left.
        const bool toRight = caster ? caster->GetDir() > 0 : !(carrier.GetDir() > 0);
        carrier.AddBloodText(buff.m_extraValue, BLOOD_OTHER);
        // The sideways pair has opposite signs, so the push slows down as it goes. The vertical
        // pair is the carrier's present motion, handed back so that it carries on. The amount
        // serves both as the number shown and as the last argument here.
        carrier.MoveOffsetLimit(toRight ? 8 : -8, toRight ? -2 : 2, carrier.GetCurMoveOffsetVel().y,
                                carrier.GetCurMoveOffsetAcc().y, static_cast<float>(buff.m_extraValue));
    }

    // --- The overlord grows weaker by the second

    static void readCurves(CBuffer& buff, CShape&)
    {
        // The cell holds two curves parted by "#", first attack with seven numbers, then defence
        // with six. The resize makes sure that there are two texts even if the cell is empty or
        // lacks the "#"; a missing one is read as zeros.
        auto curves = ga::resource::split(cellText(GetBufferTable(), kOverlordCurve, "VARIATE"), "#");
        curves.resize(2);
        readCurve(curves[0], buff.m_progress.attackCurve);
        readCurve(curves[1], buff.m_progress.defenseCurve);
    }

    static void followCurves(CBuffer& buff, CShape&)
    {
        // Whole seconds by integer division: 3999 ms count as 3, so the values change at most once
        // a second although this runs on each pass.
        const float seconds = static_cast<float>(buff.age() / 1000);
        const Progress& progress = buff.m_progress;
        // Only the attack curve has a limit, its seventh number. SubAttack and SubDefense keep the
        // larger value, so a curve that falls again doesn't give strength back.
        buff.SubAttack(std::min(valueOfCurve(progress.attackCurve, seconds), progress.attackCurve[6]));
        buff.SubDefense(valueOfCurve(progress.defenseCurve, seconds));
    }

    // --- Damage and gains over time

    static void hurt(const CBuffer& buff, CShape& victim, E_BLOOD_TYPE number)
    {
        // The caster is named as the source, even when the victim is someone near the carrier; it
        // is null once the caster is gone.
        victim.LostHP(buff.m_hurtOneTime, false, buff.GetShiFangShape(), number, true);
    }

    template <E_BLOOD_TYPE Number>
    static void hurtCarrier(CBuffer& buff, CShape& carrier)
    {
        // Several ticks can fall due in one frame. The dead are skipped, so the ticks after the
        // deadly one do no more damage and the death actions don't start twice.
        if (carrier.GetHP() == 0)
            return;
        hurt(buff, carrier, Number);
        if (carrier.GetHP() == 0)
            carrier.PlayDeathActions();
    }

    // Counts the first fire as one layer; added twice more, feedFire brings it to 3.
    static void ignite(CBuffer& buff, CShape&) { buff.m_progress.layerCount = 1; }

    static void feedFire(CBuffer& buff, CShape& carrier)
    {
        ++buff.m_progress.layerCount;
        carrier.PlayActionImmediately("h000", 1, true);
    }

    // Should its cloud be gone, the new one rises from the chest.
    static void renewPoison(CBuffer& buff, CShape& carrier) { buff.showEffect(carrier, kAttachChest); }

    template <uint32_t Spark>
    static void hurtAround(CBuffer& buff, CShape& carrier)
    {
        // The carrier decides who can be hurt, though the damage is put down to the caster. Those
        // in the box whom it can't hurt are passed over.
        for (CShape* victim : inBoxAround(carrier, 10, 5)) {
            if (!IsCanHurt(&carrier, victim))
                continue;
            hurt(buff, *victim, BLOOD_ICE);
            victim->AddEffect(Spark, 600, kAttachChest);
        }
    }

    static void freezeAround(CBuffer& buff, CShape& carrier)
    {
        for (CShape* victim : inBoxAround(carrier, 6, 1)) {
            if (!IsCanHurt(&carrier, victim))
                continue;
            hurt(buff, *victim, BLOOD_ICE);
            // The effect may be null, so it is set up only when there is one. The damage and the
            // slowing don't depend on it.
            if (CEffect* frost = victim->AddEffect(1011, 400, kAttachChest)) {
                frost->SetEffectType(kEffectFollows);
                frost->SetAnimScale(1);
                frost->SetFixWhichSide(kSkillTarget);
                frost->SetFixWhichAttachPoint(kAttachChest);
            }
            victim->AddBuffer(kSlowed, 0, 0);
        }
    }

    // Keeps its own beat by restarting the buff's age at the end of each round. All timing counts
    // from that moment, so a length could not run out as usual; the row therefore has the step run
    // on each pass and never expires.
    static void hurtOnContact(CBuffer& buff, CShape& carrier)
    {
        CScene* scene = GetCurrentScene();
        if (!scene || buff.age() <= buff.m_elapse)
            return;
        // The width can be negative, and a reach can't.
        const float reach = std::fabs(carrier.GetShapeWidth());
        const int count = scene->GetArroundShapeNum(carrier.GetPosX(), carrier.GetPosY(), reach);
        // A third of the beat. The time of the last hit is kept on the victim, so several carriers
        // share it: with a beat of 900 ms, someone hit by one of them is spared by the others for
        // 300 ms.
        const uint32_t respite = buff.m_elapse / 3;
        for (CShape* victim : foundAround(*scene, count)) {
            if (!IsCanHurt(&carrier, victim) || GetCurTime() - victim->Traits().auraHitTime <= respite)
                continue;
            victim->Traits().auraHitTime = GetCurTime();
            hurt(buff, *victim, BLOOD_LIUXUE);
            victim->AddEffect(2013, static_cast<int>(respite), kAttachDown);
        }
        // Restarts the beat even if nobody was hit, so the next search comes a full beat later and
        // not on the next pass.
        buff.UpdateBufferAddTime();
    }

    // Takes the CShape method as a template argument, so one step serves gains of HP and MP and
    // the loss of MP. The dead are left out, so a gain of HP can't bring them back.
    template <void (CShape::*Change)(uint32_t)>
    static void changeByAmount(CBuffer& buff, CShape& carrier)
    {
        if (carrier.GetHP() != 0)
            (carrier.*Change)(buff.m_extraValue);
    }

    static void radiateHP(CBuffer& buff, CShape&) { buff.RefreshPlayerHPRecover(); }
    static void radiateMP(CBuffer& buff, CShape&) { buff.RefreshPlayerMPRecover(); }

    // Has its own clock, which starts at 0, so the first gain doesn't wait for a beat counted from
    // the buff's start. The amount is the HP recovery modifier, not the hurt scale.
    static void regenerate(CBuffer& buff, CShape& carrier)
    {
        if (GetCurTime() - buff.m_progress.lastRecoverTime <= buff.m_elapse)
            return;
        if (carrier.GetHP() != 0)
            carrier.SetHP(plus(carrier.GetHP(), buff.GetHPRecover()));
        // Noted even when the carrier is dead, so no missed gain is made up for later. One long
        // frame also gives only one gain.
        buff.m_progress.lastRecoverTime = GetCurTime();
    }
};

// The rows live as long as the program, so the reference may be kept. Fields that a row leaves out
// take Kind's defaults: {2036, kFeet, 5000} is a loose effect shown at the start and on each
// adding, and without the 5000 it would last as long as the buff. Named fields must follow the
// order in which Kind declares them.
const CBuffer::Kind& CBuffer::Kind::of(int id)
{
    using S = Steps;
    using M = Modifiers;
    constexpr E_ATTACHPOINT_TYPE kHead = kAttachHead, kChest = kAttachChest, kFeet = kAttachDown;
    // Set and not raised: a slowing scale such as 0.7 is smaller than the resting value of 1, and
    // keeping the larger would lose it.
    constexpr Step kSpeed = S::set<&M::speedScale>;
    constexpr Step kMoreAttack = S::raise<&CBuffer::AddAttack>;

    // clang-format off
    static constexpr Kind kKinds[] = {
        // Another look
        S::transformation<9, 11>(1, S::becomeImmune),
        S::transformation<33, 13>(2, S::becomeImmune),
        S::transformation<22, 12>(4),
        S::transformation<44, 14>(5),
        {.id = 6, .start = S::beginMining, .ticks = kEachPass, .tick = S::soundMining, .expiry = kNever,
         .end = S::endMining},
        {.id = 30, .start = S::possess, .expiry = kWithEnd, .end = S::endPossession},

        // Only a mark
        {.id = 3, .effect = {2036, kFeet, 5000}},
        {.id = 82, .effect = {.model = 2016, .point = kHead, .when = kAgain}},

        // Attack, defence and critical hits
        {.id = 7, .both = S::addThousandsOfAttack, .end = S::clear<&M::attackAddNum>},
        {.id = 9, .effect = {2006, kFeet, 1000}, .both = S::set<&M::attackAdd>, .end = S::clear<&M::attackAdd>},
        {.id = 10, .effect = {1106, kFeet, 1000}, .both = S::set<&M::defenseAdd>, .end = S::clear<&M::defenseAdd>},
        {.id = 12, .both = S::set<&M::defenseAdd>, .end = S::clear<&M::defenseAdd>},
        {.id = kOverlordCurve, .start = S::readCurves, .again = kMoreAttack, .ticks = kEachPass,
         .tick = S::followCurves},
        {.id = 61, .effect = {1104, kFeet}, .both = S::raise<&CBuffer::SubDefense>},
        {.id = 62, .effect = {1106, kFeet}, .both = S::raise<&CBuffer::AddDefenseAdd>},
        {.id = 63, .effect = {1105, kFeet}, .both = S::raise<&CBuffer::SubAttack>},
        {.id = 64, .effect = {.model = 1214, .point = kHead, .hold = kOwned, .dress = loopSecondAction},
         .both = kMoreAttack},
        {.id = 71, .effect = {2078, static_cast<E_ATTACHPOINT_TYPE>(ga::model::attach_point_hand_right_hold)}, .both = S::envenom},
        {.id = 73, .effect = {2021, kHead}, .both = kMoreAttack},
        {.id = 74, .effect = {1108, kFeet}, .both = kMoreAttack},
        {.id = 84, .effect = {.model = 1108, .point = kFeet, .hold = kOwned, .dress = enlargeGlow},
         .tip = {7, kStart}, .both = S::raise<&CBuffer::AddBaoji>},
        {.id = 94, .both = S::showLostDefense},
        {.id = 95, .both = S::showLostAttack},
        {.id = 97, .both = S::weaken},
        {.id = 1003, .both = S::setAmount<&M::attackAddNum>},
        {.id = 1004, .both = S::setAmount<&M::defenseAddNum>},

        // Maximum HP and MP
        {.id = 8, .effect = {.model = 1207, .point = kHead, .hold = kOwned}, .start = S::growGiant,
         .again = S::regrowGiant, .both = S::beGiant, .expiry = kWithEnd, .end = S::endGiant},
        {.id = 11, .effect = {1108, kFeet, 1000}, .start = S::growHPKeepingShare},
        {.id = 98, .start = S::scaleHP, .expiry = kNever},
        {.id = 1001, .start = S::growHP, .again = S::setAmount<&M::hpAdd>},
        {.id = 1002, .start = S::growMP, .again = S::setAmount<&M::mpAdd>},
        {.id = 9001, .both = S::scaleMP, .expiry = kWithEnd, .end = S::clear<&M::mpAdd>},

        // Speed
        {.id = 70, .both = kSpeed},
        {.id = kSlowed, .effect = {2047, kFeet}, .both = kSpeed},
        {.id = 81, .effect = {1200, kFeet}, .start = kSpeed},
        {.id = 86, .both = kSpeed},
        {.id = 100, .both = kSpeed},

        // Control
        {.id = 53, .effect = {2025, kHead}, .locks = {kMove | kSkills}, .flinch = "fs000", .tip = {1}},
        {.id = 54, .effect = {2012, kFeet}, .locks = {kMove | kSkills}, .flinch = "h000", .tip = {0}},
        {.id = 55, .effect = {2015, kChest}, .locks = {kMove}, .start = S::knockDown},
        {.id = 56, .effect = {1100, kHead}, .locks = {kSkills}},
        {.id = 57, .effect = {2016, kHead}, .locks = {kMove | kSkills, kBoth}, .flinch = "fs000", .tip = {2},
         .ticks = kEachPass, .tick = S::panic},
        {.id = 65, .effect = {2025, kHead}, .locks = {kMove}, .flinch = "fs000"},
        {.id = 66, .effect = {2106, kFeet}, .locks = {kMove, kBoth}, .flinch = "h000", .tip = {3}},
        {.id = 69, .effect = {2544, kFeet}, .locks = {kMove, kBoth}, .flinch = "h000"},
        {.id = 83, .effect = {.model = 1105, .point = kFeet, .hold = kKept}, .locks = {kMove, kBoth},
         .start = S::petrify, .expiry = kWithEnd, .end = S::endPetrification},
        {.id = 96, .both = S::push, .expiry = kAfterPush},
        {.id = 102, .effect = {.model = 6178, .point = kFeet, .dress = enlargeCage}, .locks = {kMove, kBoth},
         .flinch = "h000", .tip = {3}},

        // Rebound
        {.id = 58, .effect = {1102, kChest}, .both = S::reboundAlways},
        {.id = 101, .effect = {.model = 1102, .point = kChest, .dress = showShield}, .both = S::reboundAlways},

        // Damage to the carrier
        {.id = 50, .effect = {.model = 2013, .point = kFeet, .hold = kOwned}, .tip = {4}, .start = S::ignite,
         .again = S::feedFire, .ticks = kCatchUp, .tick = S::hurtCarrier<BLOOD_ZHUOSHAO>},
        {.id = 51, .effect = {.model = 2014, .point = kFeet, .hold = kOwned, .when = kStart}, .tip = {5},
         .again = S::renewPoison, .ticks = kCatchUp, .tick = S::hurtCarrier<BLOOD_ZHONGDU>},
        {.id = 52, .effect = {.model = 1004, .point = kChest, .hold = kOwned}, .ticks = kCatchUp,
         .tick = S::hurtCarrier<BLOOD_LIUXUE>},
        {.id = 92, .ticks = kCurrent, .tick = S::hurtCarrier<BLOOD_LIUXUE>},

        // Damage around it
        {.id = 21, .ticks = kCurrent, .tick = S::hurtAround<1008>},
        {.id = 22, .ticks = kCurrent, .tick = S::hurtAround<1009>},
        {.id = 24, .ticks = kCurrent, .tick = S::hurtAround<1010>},
        {.id = 25, .ticks = kCurrent, .tick = S::hurtAround<2554>},
        {.id = 85, .effect = {.model = 1102, .point = kChest, .hold = kKept}, .ticks = kEachPass,
         .tick = S::hurtOnContact, .expiry = kNever},
        {.id = 99, .effect = {.model = 2036, .point = kFeet, .hold = kKept}, .ticks = kCurrent,
         .tick = S::freezeAround},

        // Gains and losses over time; the two auras hand out the last two
        {.id = 90, .ticks = kCurrent, .tick = S::changeByAmount<&CShape::AddHP>},
        {.id = 91, .ticks = kCurrent, .tick = S::changeByAmount<&CShape::AddMP>},
        {.id = 93, .ticks = kCurrent, .tick = S::changeByAmount<&CShape::SubMP>},
        {.id = 59, .effect = {1103, kFeet}, .ticks = kCatchUp, .tick = S::radiateMP},
        {.id = 60, .effect = {2019, kFeet}, .ticks = kCatchUp, .tick = S::radiateHP},
        {.id = 67, .effect = {.model = 2016, .point = kHead, .when = kStart}, .ticks = kEachPass,
         .tick = S::regenerate},
        {.id = 68},
    };
    // clang-format on
    static constexpr Kind kUnknown{.expiry = kNever};

    // The first row with the id wins, so a second one with the same id would have no effect.
    const auto found = std::ranges::find(kKinds, id, &Kind::id);
    // A bare row such as 68 is not the same as no row: its time still runs out, while an unknown
    // number gets a kind that stays until it is taken off.
    return found == std::end(kKinds) ? kUnknown : *found;
}
