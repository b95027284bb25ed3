// How an actor chooses, starts and stops its skills.
#include <algorithm>
#include <cstdio>
#include <utility>

#include "Classes/data/config_db.h"
#include "Classes/data/data_tables.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/actor.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/chance.h"
#include "Classes/world/actor/report_around.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/console/console.h"
#include "ga/math/saturate.h"

using ga::time::GetCurTime;

namespace {

// Also false while there is no skill table, so callers needn't test for that.
bool isKnownSkill(int skillId)
{
    const zConfigTable* skills = GetSkillTable();
    return skills && skills->row(skillId);
}

// A COOLTYPE of 1 takes the time from the anger table, where the level is the row and the skill is
// part of the column: skill 1203 at level 5 reads row 5, "1203_CONTINUOUSTIME". Other skills have
// one time for all levels. Without a table the result is 0, which means ready at once.
uint32_t coolDownOf(int skillId, int level)
{
    const zConfigTable* skills = GetSkillTable();
    if (!skills)
        return 0;
    if (skills->cellToInt32(skillId, "COOLTYPE") != 1)
        return skills->cellToUInt32(skillId, "SKILLCOOLDOWN");
    char column[32];
    std::snprintf(column, sizeof column, "%d_CONTINUOUSTIME", skillId);
    const zConfigTable* anger = GetAngerContinuousTimeTable();
    return anger ? anger->cellToUInt32(level, column) : 0;
}

// The values are unsigned, so the cost is capped first: 30 less 50 gives 0 instead of wrapping
// round to a huge number.
uint32_t less(uint32_t value, uint32_t cost)
{
    return value - std::min(value, cost);
}

}  // namespace

// --- Using them

bool CShape::IsSkillRunning() const
{
    // m_skill may go on pointing to a skill that has finished, so the pointer alone doesn't tell.
    return m_skill && !m_skill->IsFinish();
}

bool CShape::UseSkill(int skillId, int length)
{
    if (IsInCannotUseSkill() || GetHP() == 0 || IsInHardStraight() || IsInKnockDown())
        return false;
    // Notes the attempt, even if the actor floats or its current skill stays; the time of use is
    // set only further down.
    m_touchedSkillTime = GetCurTime();
    m_touchedSkillId = skillId;
    // Floating is tested first because makeWayForSkill has effects: it may break the current skill
    // or queue this one.
    if (IsFloating() || !makeWayForSkill(skillId))
        return false;
    m_skillUseTimes[skillId] = GetCurTime();
    m_hits.battleTime = GetCurTime();
    if (!isKnownSkill(skillId))
        return false;

    // Each actor keeps one object per skill id and uses it again, so what is left of the last use
    // must be reset.
    CSkill* skill = GetSkillFromCache(skillId);
    if (skill)
        skill->Reset();
    else
        skill = cacheSkill(skillId);
    m_skill = skill;
    if (const CPlayer* player = AsPlayer())
        skill->SetSkillLevel(player->GetSkillLevel(skillId));
    skill->SetSrcShape(GetType(), GetID());
    // The counts belong to one use of a skill and start afresh with each.
    m_hitCounts.clear();
    ga::console::OutputEx(10, "UseSkill[%d]\n", skillId);
    if (!skill->MeetSkill())
        return false;

    StopMove(false);
    skill->StartSkill();
    // A length of 0 keeps the one the skill has by itself.
    if (length != 0)
        skill->SetSkillLen(length);
    announceSkill(*skill->GetSkillInfo());
    // Paid only after the start, so a skill that was refused above costs nothing.
    paySkill(*skill->GetSkillInfo());
    if (CScene* scene = GetParentScene())
        scene->OnShapeUseSkill(GetID(), GetType(), skillId);
    return true;
}

// False when the current skill stays.
bool CShape::makeWayForSkill(int skillId)
{
    if (IsSkillRunning()) {
        // A skill can't interrupt itself, and one without canBreak is never interrupted.
        if (m_skill->GetSkillID() == skillId || !m_skill->GetSkillInfo()->canBreak)
            return false;
        if (m_skill->GetCanBreakState()) {
            // In this state the new skill is queued behind the current one instead of breaking it,
            // and UseSkill returns false although the request isn't lost.
            m_skill->SetNextSkill(skillId);
            return false;
        }
    }
    // Reached for a finished skill too, as long as m_skill still points to it.
    if (m_skill)
        m_skill->OnBreakSkill();
    return true;
}

void CShape::announceSkill(const tagSkillInfo& skill)
{
    const CScene* scene = GetCurrentScene();
    if (scene && scene->GetNeedSyncAIMessage() && commandsMonster()) {
        auto report = PlaceReport<Cmd::tagShapeUseSkill>(*this);
        report.skillId = skill.skillId;
        // A plain cast of a float beyond the range of int32_t would be undefined, so it is
        // clamped.
        report.angle = ga::math::saturate<int32_t>(GetDirAngle());
        ReportAround(report);
    }
    // The colour tells the main player whether he can hurt the speaker; the words stay for three
    // seconds.
    if (const CPlayer* player = GetMainPlayer(); player && skill.useSkillTalk != 0)
        Talk(skill.useSkillTalk, 3000, IsCanHurt(player, this) ? 0xFFFF0000 : 0xFF00FF00);
}

void CShape::paySkill(const tagSkillInfo& skill)
{
    const CPlayer* player = AsPlayer();
    if (!player || player->InGuaJi())
        return;
    // Without this test a free skill would lift an actor from 0 HP to 1. With 100 HP and a cost of
    // 150, 1 HP is left.
    if (skill.costHp > 0)
        SetHP(std::max(less(GetHP(), skill.costHp), 1u));  // nobody pays with his life
    // Unlike HP these may fall to 0: 20 MP less a cost of 50 leaves none.
    SetMP(less(GetMP(), skill.costMp));
    SetNq(less(GetNq(), skill.costNq));
    if (CScene* scene = GetCurrentScene(); scene && IsMainPlayer())
        scene->m_figures.mpSpent += skill.costMp;
}

void CShape::StopSkill()
{
    if (!IsSkillRunning())
        return;
    CSkill& skill = *m_skill;
    skill.EnableFinish(true);
    // An ordinary skill has the hook in its own script. Timeline skills share one script, so the
    // id is part of the name: skill 1203 calls "OnSkillStop_1203".
    if (!skill.GetSkillInfo()->isTimelineSkill) {
        skill.ExcuteScriptFunction("OnSkillStop");
    } else {
        char hook[32];
        std::snprintf(hook, sizeof hook, "OnSkillStop_%d", skill.GetSkillID());
        callIn(GetCommonSkillScript(), hook, &skill);
    }
    SetAnimScale(1);
    // A flight goes on as it is; its first velocity would throw the actor up anew.
    MoveOffset(0, 0, m_flight.velocity.y, m_flight.acceleration.y, m_flight.fallsOnLanding);
}

// Only forgets the skill: no hook runs, and the object stays in m_skillCache, which owns it.
void CShape::ClearUseSkill()
{
    m_touchedSkillId = 0;
    m_skill = nullptr;
}

// Actors that aren't players have no costs to meet. A player needs all three at once, and having
// exactly the cost is enough; paySkill then still leaves him 1 HP.
bool CShape::MeetSkill(int skillId)
{
    const CPlayer* player = AsPlayer();
    if (!player)
        return true;
    constexpr int kFirstKind = 0;  // whatever the skill's own is, which only using it asks for
    const SkillCost cost = SkillCost::of(kFirstKind, player->GetSkillLevel(skillId));
    return GetHP() >= cost.hp && GetMP() >= cost.mp && GetNq() >= cost.nq;
}

// The result points to m_skillInfo, which the next call overwrites, so copy what must last and
// don't delete it. Null means that no reach was found for the skill.
tagSkillInfo* CShape::GetSkillInfoByID(int skillId)
{
    const auto reach = SkillReach::of(skillId);
    if (!reach)
        return nullptr;
    const zConfigTable& table = *GetSkillTable();
    tagSkillInfo& info = m_skillInfo;
    info.skillId = skillId;
    info.attackType = reach->attackType;
    info.xLeftDistance = reach->left;
    info.yTopDistance = reach->top;
    info.xRightDistance = reach->right;
    info.yBottomDistance = reach->bottom;
    info.radius = reach->radius;
    info.skillAi = table.cell(skillId, "SKILLAI");
    info.costHp = info.costNq = info.costMp = UINT32_MAX;  // unknown without a level
    info.hardStraight = table.cellToInt32(skillId, "HARDSTRAIGHT");
    info.canBreak = table.cellToInt32(skillId, "BREAK") != 0;
    return &info;
}

// --- Keeping them

CSkill* CShape::GetSkillFromCache(uint32_t skillId) const
{
    const auto found = std::ranges::find(m_skillCache, static_cast<int>(skillId), &CSkill::GetSkillID);
    return found != m_skillCache.end() ? found->get() : nullptr;
}

CSkill* CShape::cacheSkill(int skillId)
{
    // A skill still waiting in the garbage is taken back, ownership included, before a new one is
    // built.
    std::unique_ptr<CSkill> skill = FindSkillFromGarbage(skillId);
    if (!skill)
        skill = std::make_unique<CSkill>(skillId);
    // The cache may move its unique_ptrs as it grows, but the skills keep their addresses, so
    // m_skill stays valid.
    return m_skillCache.emplace_back(std::move(skill)).get();
}

void CShape::PreLoadSkill(int skillId)
{
    if (skillId == 0 || !isKnownSkill(skillId))
        return;
    CSkill* const cached = GetSkillFromCache(skillId);
    CSkill* const skill = cached ? cached : cacheSkill(skillId);
    skill->SetSrcShape(GetType(), GetID());
    // A cached skill that has its script only needs to load its resources; otherwise the script
    // itself comes first.
    if (cached && cached->GetScript())
        skill->ExcuteScriptFunction("OnPreLoadRes");
    else
        skill->PreLoadSkillScript();
}

void CShape::ClearSkillCache()
{
    // Cleared first, because it points into the cache that is about to be emptied.
    m_skill = nullptr;
    for (std::unique_ptr<CSkill>& skill : std::exchange(m_skillCache, {}))
        DestroyLater(std::move(skill));
}

void CShape::ResetSkillCoolDownTime()
{
    for (const std::unique_ptr<CSkill>& skill : m_skillCache) {
        skill->ResetSkillStartTime();
        skill->ResetSkillElapseTime();
    }
}

// --- Choosing them

bool CShape::CheckSkillCooldown(int skillId) const
{
    // A skill never used is ready. One used at 10000 with a cool-down of 3000 is ready from 13000
    // on. The level handed over is the actor's, not the skill's.
    const auto lastUse = m_skillUseTimes.find(skillId);
    return lastUse == m_skillUseTimes.end() ||
           GetCurTime() - lastUse->second >= coolDownOf(skillId, GetLevel());
}

int CShape::PieChoose(const WeightMap& weights)
{
    return ChooseByWeight(weights, [](int) { return true; });
}

int CShape::PieChooseSkill(const WeightMap& weights) const
{
    // The choice for low HP goes before the weights and doesn't look at the cool-down.
    const int desperate = LowHPSkillChoose();
    if (desperate != -1)
        return desperate;
    return ChooseByWeight(weights, [this](int skillId) { return CheckSkillCooldown(skillId); });
}

int CShape::LowHPSkillChoose() const
{
    const std::vector<float>& rule = m_ai.lowHpSkill;
    // The rule is share, chance, skill, and any other number of values turns it off. With {0.3,
    // 0.5, 1203} an actor at 250 of 1000 HP has a share of 0.25 and gets skill 1203 in about half
    // of the calls. A maximum of 0 is ruled out before the division.
    if (rule.size() != 3)
        return -1;
    const bool applies = ga::math::MathRandFloat(0, 1) < rule[1] && GetMaxHP() != 0 &&
                         static_cast<float>(GetHP()) / GetMaxHP() <= rule[0];
    return applies ? ga::math::saturate<int>(rule[2]) : -1;
}

// UINT32_MAX says that the actor has no such skill.
uint32_t CShape::GetStandUpSkillID() const
{
    const std::vector<uint32_t>& skills = m_ai.standUpSkills;
    return skills.empty() ? UINT32_MAX : skills[RandomIndex(skills.size())];
}

// --- Counting their hits

void CShape::IncressAttackShapeInfo(const CShape* target, uint32_t skillId)
{
    // There is one entry for each pair of target and skill, so the same target hit by two skills
    // is counted twice, separately.
    for (HitCount& hits : m_hitCounts) {
        if (hits.target == ShapeRef(target) && hits.skillId == skillId) {
            ++hits.count;
            return;
        }
    }
    m_hitCounts.push_back({ShapeRef(target), skillId, 1});
}

int CShape::GetAttackShapeInfo(const CShape* target, uint32_t skillId) const
{
    for (const HitCount& hits : m_hitCounts) {
        if (hits.target == ShapeRef(target) && hits.skillId == skillId)
            return hits.count;
    }
    return 0;
}
