// The built-in AI of monsters: born, it stands and decides by the weights of its tables whether to move or to
// walk up and strike.
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/combat/qte.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/util.h"

using ga::math::MathRandFloat;
using ga::time::GetCurTime;
using enum AiProgress::State;

namespace {

// Among the actions of the tables.
constexpr int kMove = 0;
// Compared with draws from secondActions; another value there goes on to the second moves.
constexpr int kSecondStrike = 1;
// Compared with draws from hurtActions; a value that is neither this nor kMove strikes back.
constexpr int kTaunt = 2;

// Its user stays hidden.
constexpr int kAmbushSkill = 20025;

}  // namespace

// Falls back to the defaults when the key is -1 or not in the map. Callers compare the address of
// the result with m_ai.defaults to learn whether a profile is in force, so it must stay a
// reference.
const tagAiInfo& CShape::ActiveAi() const
{
    const auto profile = m_ai.profiles.find(m_ai.activeProfile);
    return m_ai.activeProfile != -1 && profile != m_ai.profiles.end() ? profile->second : m_ai.defaults;
}

// Picks the profile with the smallest alertRange that still covers the distance to the aim. With
// ranges of 100, 300 and 500 and an aim 200 away, that is the one of 300. Of equal ranges the
// first in the map wins, and without an aim the distance counts as 0.
void CShape::chooseProfile()
{
    if (m_ai.profiles.empty())
        return;
    const CShape* aim = GetAimShape();
    const float distance = aim ? Distance(*aim) : 0;
    const tagAiInfo* best = nullptr;
    // Cleared first, so an aim outside all ranges brings the defaults back.
    m_ai.activeProfile = -1;
    for (const auto& [key, profile] : m_ai.profiles) {
        if (profile.alertRange >= distance && (!best || profile.alertRange < best->alertRange)) {
            best = &profile;
            m_ai.activeProfile = key;
        }
    }
}

// Another client thinks for it.
bool CShape::waitsForCommander() const
{
    const CScene* scene = GetCurrentScene();
    return scene && scene->GetNeedSyncAIMessage() && !IsCommander();
}

// Runs one step of the current state. Birth leads by way of joinFight to kStand, where the actor
// draws between wandering (kRunAway), striking (kUseSkill) and walking up to a target (kFollow).
// Those states come back through ChangeToStandState when they are done or can't go on.
void CShape::think()
{
    switch (m_progress.state) {
        case kCheckBorn:
            return CheckBornState();
        case kBorn:
            return BornState();
        case kStand:
            return StandState();
        case kUseSkill:
            // A hidden actor shows itself to use a skill, unless the skill it has is the ambush.
            if (!CheckVisible() && !(m_skill && m_skill->GetSkillID() == kAmbushSkill))
                SetVisible(true);
            return UseSkillState();
        case kFollow:
            return IsFixPos() ? ChangeToStandState() : FollowPlayerState();
        case kRunAway:
            return IsFixPos() ? ChangeToStandState() : RunAwayState();
    }
}

// --- The states

void CShape::ChangeToStandState()
{
    m_progress.thinkTime = GetCurTime();
    // A first skill that is still unused skips the wait of kStand. UseSkillState zeroes it, so
    // later calls do stand.
    m_progress.state = m_ai.firstSkill != 0 ? kUseSkill : kStand;
}

void CShape::CheckBornState()
{
    if (const CPlayer* player = GetMainPlayer())
        face(*player);
    // A model with a birth action hides until BornState plays it; others enter the fight at once,
    // with an effect if one is set.
    if (IsHaveAnim("b000")) {
        SetVisible(false);
        m_progress.state = kBorn;
        // The length isn't known to matter until b000 plays, so BornState fills it in. The age
        // already runs from here.
        m_progress.born.begin(0);
        m_progress.isBornStarted = false;
        return;
    }
    if (CEffect* birth = m_ai.bornEffectId != 0 && GetParent() ? leaveEffect(m_ai.bornEffectId) : nullptr)
        birth->SetEffectLife(birth->IsHaveAnim("s000") ? birth->GetAnimTimeLength("s000") : 1000);
    joinFight();
}

void CShape::BornState()
{
    if (!m_progress.isBornStarted) {
        const CPlayer* player = GetMainPlayer();
        // Stays hidden and tries again on the next think until the main player's view takes it in.
        if (!player || !player->checkShapeInViewPoint(*this))
            return;
        SetVisible(true);
        PlayActionImmediately("b000");
        PlayAction("fs000", kForEver);
        m_progress.born.length = GetAnimTimeLength("b000");
        BeginHardStraight(m_progress.born.length);
        m_progress.isBornStarted = true;
        // Now, since it won't think again while it is stiff.
        if (m_ai.firstSkill != 0)
            joinFight();
    } else if (m_ai.firstSkill != 0 || m_progress.born.age() > m_progress.born.length) {
        joinFight();
    }
}

// Both ways of being born end here, and from now on the actor can be attacked.
void CShape::joinFight()
{
    ChangeToStandState();
    SetVisible(true);
    EnableCanBeAttack(true);
}

void CShape::StandState()
{
    const tagAiInfo& ai = ActiveAi();
    // The interval has to be exceeded: with a thinkTime of 1000 and an interval of 500, the first
    // decision comes at 1501.
    if (waitsForCommander() || GetCurTime() - m_progress.thinkTime <= ai.thinkInterval)
        return;
    const CShape* target = AI_GetEnemy();
    // thinkTime is left alone, so the search is repeated on the next think instead of after
    // another interval.
    if (!target)
        return;
    m_progress.aim = ShapeRef(target);
    m_progress.thinkTime = GetCurTime();
    if (PieChoose(ai.firstActions) == kMove)
        return wander(PieChoose(ai.moves));

    const int skillId = PieChooseSkill(ai.firstSkills);
    // strikeOrApproach also deals with -1, meaning no skill was drawn, by standing. An actor fixed
    // in place strikes just when the target is already within reach, and otherwise stays in
    // kStand.
    if (!IsFixPos() || skillId == -1)
        strikeOrApproach(target, skillId);
    else if (CheckCanAttackEx(this, target, skillId))
        strike(skillId);  // without turning
}

void CShape::UseSkillState()
{
    if (waitsForCommander())
        return;
    // Used even without an aim. It must be zeroed before ChangeToStandState below, which would
    // otherwise choose kUseSkill again.
    if (m_ai.firstSkill != 0) {
        UseSkill(m_ai.firstSkill);
        m_ai.firstSkill = 0;
    }
    const CShape* target = GetAimShape();
    if (!target) {
        ChangeToStandState();
        m_progress.pendingSkill = 0;
        m_progress.pendingTarget = {};
    } else if (!IsSkillRunning()) {
        takeSecondAction(*target);
    }
}

// Only profiles have one.
void CShape::takeSecondAction(const CShape& target)
{
    const tagAiInfo& ai = ActiveAi();
    // The defaults get a rate of 0, which no draw from 0 to 100 can be below, so they go back to
    // standing. A rate of 30 lets about 30 of 100 draws through, provided the interval has passed
    // too.
    const float rate = &ai != &m_ai.defaults ? ai.secondActionRate : 0;
    const bool isDue =
        static_cast<float>(GetCurTime() - m_progress.secondActionTime) > m_ai.secondActionInterval;
    if (MathRandFloat(0, 100) >= rate || !isDue)
        return ChangeToStandState();

    // Noted before the draw, so the interval restarts whichever action comes out, even when it is
    // no move at all.
    m_progress.secondActionTime = GetCurTime();
    if (PieChoose(ai.secondActions) == kSecondStrike)
        return strikeOrApproach(&target, PieChooseSkill(ai.secondSkills));
    if (const int moveType = PieChoose(ai.secondMoves); moveType != 0) {
        ChangeToStandState();  // where it stays when it can't move
        wander(moveType);
    }
}

void CShape::FollowPlayerState()
{
    if (waitsForCommander())
        return;
    const CShape* target = AI_GetLockedEnemy();
    if (!target)
        return ChangeToStandState();
    if (!IsArrive())
        return;
    face(*target);
    // The target may have moved during the walk, so reach is tested again on arrival. If it fails,
    // the actor stands and decides afresh rather than chasing on.
    if (!CheckCanAttackEx(this, target, m_progress.pendingSkill))
        return ChangeToStandState();
    strike(m_progress.pendingSkill);
    SetIsArrive(true);
}

void CShape::RunAwayState()
{
    if (!waitsForCommander() && IsArrive())
        ChangeToStandState();
}

// --- Reactions

void CShape::reactToHurt()
{
    // A hit gets no reaction from an actor that is dead, using a skill, stiff or floating.
    if (GetHP() == 0 || IsSkillRunning() || IsInHardStraight() || IsFloating())
        return;
    // The rate is a fraction of 1: 0.2 enables the QTE skill for about one hit in five, unless one
    // is already enabled.
    if (MathRandFloat(0, 1) < GetQteRate() && !IsQTEIsEnable())
        EnableQTESkill(GetType(), GetID());

    const tagAiInfo& ai = ActiveAi();
    const int action = PieChoose(ai.hurtActions);
    if (action == kMove) {
        wander(PieChoose(ai.hurtMoves));
    } else if (action == kTaunt) {
        // The table is drawn from for a key, which is then looked up for its value; an unknown key
        // taunts with 0.
        const auto taunt = m_ai.taunts.find(PieChoose(m_ai.taunts));
        const ShapeRef attacker = m_hits.lastAttacker;
        BeginTaunt(taunt != m_ai.taunts.end() ? taunt->second : 0, attacker.type, attacker.id, false);
    } else {
        strikeOrApproach(GetHurtSrcShape(), PieChooseSkill(ai.hurtSkills));
    }
}

void CShape::standUpStriking()
{
    const uint32_t own = GetStandUpSkillID();
    // A stand-up skill of 0 means it has none of its own, and a random one takes its place.
    const uint32_t skillId = own != 0 ? own : GetRandSkillID();
    if (const CShape* enemy = GetFirstEnemy())
        face(*enemy);
    SetVisible(true);
    StopMove(true);
    // Strikes without testing reach, even when there is no enemy to face.
    strike(static_cast<int>(skillId));
}

// --- What they are made of

void CShape::face(const CShape& target)
{
    // Goes by x alone; a target at the same x is faced with -90.
    SetDirAngle(target.GetPosX() > GetPosX() ? 90 : -90);
}

// Leaves reach and facing to the callers. From here on UseSkillState waits until the skill has
// ended.
void CShape::strike(int skillId)
{
    UseSkill(skillId);
    m_skillUseTimes[skillId] = GetCurTime();
    m_progress.state = kUseSkill;
}

// Tries in turn to strike from where it stands and to walk up. It stands if there is no target or
// skill, or if it would have to walk but is fixed. For a walk it notes the skill, which
// FollowPlayerState uses on arrival.
void CShape::strikeOrApproach(const CShape* target, int skillId)
{
    if (!target || skillId == -1)
        return ChangeToStandState();
    m_progress.aim = ShapeRef(target);
    if (CheckCanAttackEx(this, target, skillId)) {
        face(*target);
        SetIsArrive(true);
        return strike(skillId);
    }
    if (IsFixPos())
        return ChangeToStandState();

    // The range itself counts as far: with an alertRange of 300, a target at 300 is approached by
    // GetNearShapePos and one at 299 by GetAttackShapePos.
    const bool isFar = Distance(*target) >= ActiveAi().alertRange;
    walkTo(isFar ? GetNearShapePos(target, skillId) : GetAttackShapePos(*target, skillId));
    m_progress.pendingSkill = skillId;
    m_progress.pendingTarget = ShapeRef(target);
    m_progress.state = kFollow;
}

void CShape::wander(int moveType)
{
    kmVec2 place;
    // The state stays as it was when there is nowhere to go, so a caller that wants the actor to
    // stand must say so beforehand.
    if (IsFixPos() || !AI_GetMoveToPostionWithType(moveType, place.x, place.y))
        return;
    walkTo(place);
    m_progress.state = kRunAway;
}

void CShape::walkTo(kmVec2 place)
{
    const tagAiInfo& ai = ActiveAi();
    // Run states are drawn for profiles; the defaults use kRunOrWalk.
    m_walk.runState =
        &ai != &m_ai.defaults ? static_cast<ENUM_RUN_STATE>(PieChoose(ai.runStates)) : kRunOrWalk;
    AutoMoveTo(place.x, place.y, false, m_walk.runState);
}
