// A skill's values, its user, and how it starts and ends.
#include "Classes/world/combat/skill.h"

#include <algorithm>
#include <set>

#include "Classes/data/data_tables.h"
#include "Classes/lua/lua_script.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/model/manager.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"

// Skills that exist now. The constructor adds one and the destructor takes it off, and both write
// the number to the log.
int g_curSkillNum = 0;

namespace {

// Ids of the skills whose hits LostHP refuses when the target is lying down.
constexpr int kBasicAttacks[] = {20, 40, 60, 80, 100, 110};
constexpr uint8_t kSpecialSkill = 1;

// A cell of "12@15" gives the ids 12 and 15. A negative entry wraps to a large unsigned number,
// which RandBufferAdd turns back.
std::vector<uint32_t> buffList(const char* cell)
{
    std::vector<uint32_t> buffs;
    for (const std::string& item : ga::resource::split(cell, "@"))
        buffs.push_back(ga::math::str2int32(item.c_str()));
    return buffs;
}

// The costs and their level are not read here, so they start at their defaults until StartSkill
// works them out for the user.
tagSkillInfo readSkillInfo(const zConfigTable& table, int id)
{
    const zConfigTable::Key key(id);
    const auto integer = [&](const char* column) { return table.cellToInt32(key, column); };
    const auto real = [&](const char* column) { return table.cellToFloat(key, column); };
    // Empty makes it a timeline skill: it plays its stages, and its hooks are looked for in the
    // shared script instead of one of its own.
    const std::string script = table.cell(key, "SKILLAI");
    return {.skillId = id,
            .attackType = integer("ATTACKTYPE"),
            .useSkillTalk = table.cellToUInt32(key, "USESKILLTALK"),
            .skillType = static_cast<uint8_t>(integer("SKILLTYPE")),
            .xLeftDistance = real("X_LEFT_DISTANCE"),
            .yTopDistance = real("Y_TOP_DISTANCE"),
            .xRightDistance = real("X_RIGHT_DISTANCE"),
            .yBottomDistance = real("Y_BOTTOM_DISTANCE"),
            .radius = real("RADIUS"),
            .skillAi = script,
            .isTimelineSkill = script.empty(),
            .consumeType = integer("CONSUMETYPR"),
            .hardStraight = integer("HARDSTRAIGHT"),
            .hitDownRate = real("HITDOWNRATE"),
            .canBreak = integer("BREAK") != 0,
            .isUnstunnable = integer("BATISTATE") != 0,
            .coolDown = table.cellToUInt32(key, "SKILLCOOLDOWN"),
            .bufferRate = real("BUFFER_RATE"),
            .buffsToDest = buffList(table.cell(key, "BUFF_ADDTO_DEST")),
            .buffsToSrc = buffList(table.cell(key, "BUFF_ADDTO_SRC")),
            .isGetDrift = integer("ISGETDRIFT"),
            .driftNum = real("DRIFTNUM"),
            .baseNum = real("BASENUM"),
            .maxLevel = integer("SKILLMAXLEVEL")};
}

// Null for an index out of range, such as -1, or 3 in a list of three. The wide index takes both
// int and uint32_t callers without turning a huge unsigned number into a negative one. The pointer
// holds only until the list changes.
template <class Stage>
Stage* stageAt(std::vector<Stage>& stages, int64_t index)
{
    return index >= 0 && index < std::ssize(stages) ? &stages[index] : nullptr;
}

template <class Stage>
void setDone(std::vector<Stage>& stages, int index, bool done)
{
    if (Stage* stage = stageAt(stages, index))
        stage->done = done;
}

// A monster loads what it needs when it is made.
void preloadMonster(int row)
{
    // The monster is made just for the loading that comes with it and is deleted at once. Without
    // a current scene nothing is loaded.
    CScene* scene = GetCurrentScene();
    if (CMonster* monster = scene ? scene->CreateMonster(scene->AutoGetObjectID(), false) : nullptr) {
        monster->CreateByID(row, true);
        monster->Delete();
    }
}

}  // namespace

void EndXUProgressBar()
{
    GetWorldUi().OnChargeEnded();
    if (CPlayer* player = GetMainPlayer())
        player->SetXULI(false);
}

CSkill::CSkill(int skillId) : CGameObject(kTypeSkill)
{
    ga::console::OutputEx(11, "New Skill Current Skill Num[%d]\n", ++g_curSkillNum);
    ReInit(skillId);
}

// A timeline skill gives back the sounds named in its stages, the counterpart of preload; a
// scripted one leaves this to its own OnDestroyRes. Models are not unloaded here.
CSkill::~CSkill()
{
    if (m_skillInfo.isTimelineSkill) {
        for (const tagSoundStage& stage : m_stages.soundstages) {
            if (!stage.soundname.empty())
                UnLoadSound(stage.soundname);
        }
    } else {
        ExcuteScriptFunction("OnDestroyRes");
    }
    ga::console::OutputEx(11, "Delete Skill Current Skill Num[%d]\n", --g_curSkillNum);
}

void CSkill::ReInit(int skillId)
{
    Reset();
    m_isBasicAttack = std::ranges::count(kBasicAttacks, skillId) != 0;
    // Counts only when there is no skill table, since otherwise all of m_skillInfo is replaced
    // below.
    m_skillInfo.coolDown = 0;
    if (const zConfigTable* skills = GetSkillTable()) {
        m_skillInfo = readSkillInfo(*skills, skillId);
        m_updateHook = "Update_" + std::to_string(skillId);
        // Emptied first, or a skill without stages of its own would go on with those of the skill
        // this object was before.
        m_stages.Destroy();
        if (const tagSkillStagesInfo* stages = CSkillSet::GetInstance()->GetSkillStagesInfo(skillId))
            m_stages = *stages;
    }
    // A positive length here replaces the cooldown from the skill table. Skill 12 reads the column
    // "12_CONTINUOUSTIME", in the row of level 1, because Reset has just put m_level back to 1.
    if (const zConfigTable* anger = GetAngerContinuousTimeTable()) {
        const int length = anger->cellToInt32(m_level, std::to_string(skillId) + "_CONTINUOUSTIME");
        if (length > 0)
            m_skillInfo.coolDown = length;
    }
}

// The user, the time of the last end and the table values other than the buff lists are kept.
void CSkill::Reset()
{
    CGameObject::Reset();
    m_skillInfo.buffsToDest.clear();
    m_skillInfo.buffsToSrc.clear();
    m_stages.Reset();
    m_level = 1;
    m_finished = true;
    m_startTime = 0;
    m_coolTime = 0;
    m_forcedEndTime = -1;
    m_break = {};
    m_autoStopSounds.clear();
    m_lockedTarget = {kTypeNone, 0};
    m_destCount = 0;
    m_hitLists = {};
    m_hits = {};
}

void CSkill::PreLoadSkillScript()
{
    Reset();
    if (!m_skillInfo.isTimelineSkill) {
        // Loaded once and then kept, so that StartSkill finds it and can go straight to its Start
        // function.
        if (!GetScript())
            StartScript(m_skillInfo.skillAi.c_str(), false);
        ExcuteScriptFunction("OnPreLoadRes");
        return;
    }
    // Skills preload skills and monsters, and those theirs: the chain may lead back here.
    static std::set<int> underWay;
    // Insert gives false while the same id is still being loaded further up the chain. If skill 5
    // preloads 7 and 7 preloads 5, the second 5 returns here and the loop ends. The id is erased
    // afterwards, so a later preload runs in full again.
    const int id = GetSkillID();
    if (!underWay.insert(id).second)
        return;
    preload(m_stages);
    underWay.erase(id);
}

void CSkill::preload(tagSkillStagesInfo stages) const
{
    ga::model::Manager* models = ga::model::Manager::GetInstance();
    const auto loadModels = [models](const auto& effects) {
        for (const auto& stage : effects)
            models->GetModel(stage.modelID);
    };
    loadModels(stages.fixeffectaddstages);
    loadModels(stages.flyeffectaddstages);
    loadModels(stages.sceneeffectaddstages);
    for (const int model : stages.preloadmodelset)
        models->GetModel(model);

    for (const int row : stages.precreatemonster)
        preloadMonster(row);
    // One monster is made and deleted for each that the stage will summon, not one for each kind.
    for (const tagSummonMonsterStage& stage : stages.summonMonsterStages) {
        for (int i = 0; i < stage.monsNum; ++i)
            preloadMonster(stage.monsId);
    }
    for (const tagSoundStage& stage : stages.soundstages) {
        if (!stage.soundname.empty())
            PreLoadSound(stage.soundname);
    }
    // These go through the user's PreLoadSkill, so they are passed over when the user is not in
    // the scene.
    if (CShape* user = GetSrcShape()) {
        for (const int skill : stages.preloadskill)
            user->PreLoadSkill(skill);
    }
}

// --- Its run

bool CSkill::MeetSkill()
{
    // Anyone but a player passes, even a user who is gone. A player who has exactly the cost can
    // pay it. Nothing is taken here, but the level for the costs is stored.
    CShape* user = GetSrcShape();
    const CPlayer* player = user ? user->AsPlayer() : nullptr;
    if (!player)
        return true;
    m_skillInfo.costLevel = player->GetSkillLevel(GetSkillID());
    const SkillCost cost = SkillCost::of(m_skillInfo.consumeType, m_skillInfo.costLevel);
    return cost.hp <= player->GetHP() && cost.mp <= player->GetMP() && cost.nq <= player->GetNq();
}

void CSkill::StartSkill()
{
    CShape* user = GetSrcShape();
    if (user && user->IsMainPlayer()) {
        BattleFigures& figures = GetCurrentScene()->m_figures;
        ++figures.skills;
        if (m_skillInfo.skillType == kSpecialSkill)
            ++figures.specialSkills;
    }
    // The next time is counted from the start of the skill, so one left over from the last use
    // would mean nothing in this one.
    if (hasDynamicHurt()) {
        m_hits.dynamicCount = 0;
        m_hits.dynamicNextTime = 0;
    }
    m_finished = false;
    m_touchId = kNoTouch;  // unless a button tells its own now
    m_startX = user ? user->GetPosX() : 0;
    m_startY = user ? user->GetPosY() : 0;
    // Stays 1 for users that are not players, and their costs are left as they were.
    m_skillInfo.costLevel = 1;
    if (const CPlayer* player = user ? user->AsPlayer() : nullptr) {
        m_skillInfo.costLevel = player->GetSkillLevel(GetSkillID());
        const SkillCost cost = SkillCost::of(m_skillInfo.consumeType, m_skillInfo.costLevel);
        m_skillInfo.costMp = cost.mp;
        m_skillInfo.costHp = cost.hp;
        m_skillInfo.costNq = cost.nq;
    }
    m_stages.Reset();

    if (m_skillInfo.isTimelineSkill || GetScript())
        runHook("Start");
    else
        StartScript(m_skillInfo.skillAi.c_str(), true);
    // Set after the start hook, so a script that asks for the elapsed time during Start still gets
    // it from the older start time.
    m_startTime = ga::time::GetCurTime();
    // The cooldown counts from the start of the skill, not from its end.
    m_coolTime = ga::math::saturate<int>(m_skillInfo.coolDown);
}

void CSkill::Display(CMainCamera* camera, ga::math::Frustum* frustum)
{
    if (!m_finished)
        CGameObject::Display(camera, frustum);
}

void CSkill::EnableFinish(bool finish)
{
    if (CShape* user = GetSrcShape()) {
        user->StopXMoveOffect();
        user->PlayActionImmediately("fs000", kForEver, true);
        user->SetAnimScale(1);
    }
    // When the skill is over already, the hook and the clearing run again, but the user is not
    // released twice, the scene is not told twice and the time of the end stays. That is why
    // m_finished may change only after this block.
    if (finish) {
        if (m_skillInfo.isTimelineSkill)
            runHook("End");
        clearStages();
        if (!m_finished) {
            releaseUser();
            m_finishTime = ga::time::GetCurTime();
        }
    }
    m_finished = finish;
}

void CSkill::releaseUser()
{
    CShape* user = GetSrcShape();
    if (!user)
        return;
    // The scene is told last, when the user is no longer held by the skill.
    user->SetAnimScale(1);
    if (CPlayer* player = user->AsPlayer())
        player->KeyMove(false, true);
    if (CScene* scene = user->GetParentScene())
        scene->OnShapeSkillStop(user->GetID(), user->GetType(), GetSkillID());
}

void CSkill::StopSkill()
{
    // The hook runs while the sounds and effects are still there for the script. The user is not
    // released and the scene is not told, which EnableFinish would do.
    runHook("OnSkillStop");
    clearStages();
    m_finished = true;
    m_finishTime = ga::time::GetCurTime();
}

void CSkill::OnBreakSkill()
{
    // Goes only to the skill's own script; the shared script has no part in it, unlike the hooks
    // that pass through runHook.
    ExcuteScriptFunction("OnBreakSkill");
}

void CSkill::OnGeDang()
{
    runHook("OnGeDang");
}

void CSkill::runHook(const char* name)
{
    // For skill 20, "Start" becomes "Start_20" in the shared script. The inner brackets matter:
    // name + '_' alone would move the pointer by the character's code instead of joining text.
    if (m_skillInfo.isTimelineSkill)
        callShared(name + ('_' + std::to_string(GetSkillID())));
    else
        ExcuteScriptFunction(name);
}

void CSkill::callShared(const std::string& function)
{
    callIn(GetCommonSkillScript(), function.c_str(), this);
}

void CSkill::callHurtFunction(int window)
{
    // A copy, since the script may load the stages anew.
    callIn(GetCommonSkillScript(), std::string(m_stages.functionname).c_str(), this, window);
}

void CSkill::clearStages()
{
    // Sounds that are not in this list play on to their end.
    for (const uint32_t sound : m_autoStopSounds)
        StopSoundEffect(sound);
    m_autoStopSounds.clear();
    m_stages.Reset();
    PutAllChildObjectToGarbage();
}

uint32_t CSkill::GetSkillTimeElapse() const
{
    // The added part shifts the skill's clock: started 500 ms ago with 200 added, it stands at
    // 700, so its stages come 200 ms sooner.
    return ga::time::GetCurTime() - m_startTime + m_exInfo.mSkillElapseAdd;
}

void CSkill::FreshCoolTime()
{
    // Stands still while the scene sleeps or there is none. The frame time is brought into the
    // range of int before it is subtracted, and the result stops at 0: 100 left and a frame of 250
    // give 0, not -150.
    const CScene* scene = GetCurrentScene();
    if (scene && !scene->IsSleep())
        m_coolTime = std::max(m_coolTime - ga::math::saturate<int>(ga::time::GetTimeElapse()), 0);
}

// --- Its values

int CSkill::GetSkillHP() const
{
    const tagSkillUpgrageProperty* row = GetSkillUpgrageProperty(GetSkillID(), m_level);
    return row ? row->hp : 1000;
}

float CSkill::GetSkillPower() const
{
    const tagSkillUpgrageProperty* row = GetSkillUpgrageProperty(GetSkillID(), m_level);
    return row ? row->powervalue : 0.1f;
}

float CSkill::GetAttachInfo() const
{
    const tagSkillUpgrageProperty* row = GetSkillUpgrageProperty(GetSkillID(), m_level);
    return row ? row->powervalue : 0;
}

int CSkill::GetSkillHardStraight(int skillId, int level) const
{
    const tagSkillUpgrageProperty* row = GetSkillUpgrageProperty(skillId, level);
    return row ? row->hardStraight : 0;
}

// --- Its user

CMonster* CSkill::GetSrcMonsterShape() const
{
    CShape* user = GetSrcShape();
    return user ? user->AsMonster() : nullptr;
}

CShape* CSkill::masterOf(CShape* shape)
{
    // A monster summoned by a player's monster leads to the player, while a chain one step longer
    // ends at a monster. If a summoner has left the scene, the last shape found stands for it.
    // Only null gives null, which Hit relies on when it dereferences the result.
    for (int step = 0; step < 2; ++step) {
        if (!shape || shape->GetType() != kTypeMonster || shape->GetSummonSrcShapeType() == kTypeNone)
            break;
        if (CShape* summoner = shape->GetSummonSource())
            shape = summoner;
    }
    return shape;
}

// --- Its stages

int CSkill::GetActionStageTimeFrom(int stage)
{
    const tagActionStage* action = stageAt(m_stages.actionstages, stage);
    return action ? action->from : 0;
}

void CSkill::EnableActionExcute(int stage, bool done)
{
    setDone(m_stages.actionstages, stage, done);
}

void CSkill::EnableSoundExcute(int stage, bool done)
{
    setDone(m_stages.soundstages, stage, done);
}

void CSkill::EnableFixEffectExcute(int stage, bool done)
{
    setDone(m_stages.fixeffectaddstages, stage, done);
}

void CSkill::EnableMoveOffsetExcute(int stage, bool done)
{
    setDone(m_stages.moveoffsetstages, stage, done);
}

void CSkill::EnableFlyEffectExcute(int stage, bool done)
{
    setDone(m_stages.flyeffectaddstages, stage, done);
}

void CSkill::SetHurtStageFrom(uint32_t stage, uint32_t time)
{
    if (tagHurtStage* window = stageAt(m_stages.hurtstages, stage))
        window->from = static_cast<int>(time);
}

CEffect* CSkill::AddEffect()
{
    // Taken from the pool when it has one. As a child of the skill it goes with the others in
    // clearStages.
    return AddObject(ReuseOrMake<CEffect>(kTypeEffect));
}

CEffect* CSkill::findEffect(uint32_t id) const
{
    return static_cast<CEffect*>(FindChildObject(kTypeEffect, id));
}

CEffect* CSkill::GetFlyEffect(int stage)
{
    const tagFlyEffectStage* flight = stageAt(m_stages.flyeffectaddstages, stage);
    return flight ? findEffect(flight->effectId) : nullptr;
}

void CSkill::DeleteAllFlyEffect()
{
    // Stages hold only the ids of their effects, so one that is gone already is not found and is
    // passed over.
    for (const tagFlyEffectStage& stage : m_stages.flyeffectaddstages) {
        if (CEffect* effect = findEffect(stage.effectId))
            effect->Delete();
    }
}
