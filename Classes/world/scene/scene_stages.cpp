// The stages of a fight: their waves, and what a death does to them.
#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/world_ui.h"
#include "ga/language/language.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/time/time.h"

namespace {

constexpr float kSlowMotion = 0.1f;
constexpr uint32_t kSlowKillMs = 2000;
constexpr int kUntilEnded = 100000;  // seconds
// Loot lands up to this far from the dead monster, to either side and up or down.
constexpr float kLootSpread = 1.5f;
constexpr float kLowestLoot = -3.9f;
constexpr int kLostProtectedObject = 2;
constexpr int kTeamFight = 4;
constexpr uint32_t kSettledWithin = 10'000;  // ms: slow motion, the last loot, the server's answer

}  // namespace

void CScene::ResetSceneInfo()
{
    // The monster total and the drops outlive a reset, while the other wave values return to their
    // defaults. The drops are moved out first because m_waves is overwritten as a whole.
    StageWaves fresh;
    fresh.m_totalMonsterNum = m_waves.m_totalMonsterNum;
    fresh.m_monsterDrops = std::move(m_waves.m_monsterDrops);
    m_waves = std::move(fresh);
    // The outcome members not named here fall back to their defaults, so an old win or time limit
    // does not carry over.
    m_outcome = {.m_battleRunning = true};
    m_connect = true;
    m_sceneType = 0;
    m_aroundPlayer.clear();

    const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(GetID(), m_sceneLevel);
    m_waves.m_sceneConfig = config;
    if (!config)
        return;
    // These are the counts of stage 0. StartNextStage adds those of the later stages to them.
    m_waves.m_remainMonsterNum = config->GetNoIgnorMonstarNumByStage(m_sceneLevel, 0);
    m_waves.m_remainKeyMonsterNum = config->GetKeyMonstarNumByStage(m_sceneLevel, 0);
    m_waves.m_curSceneRefresh = config->GetStageCount(m_sceneLevel);
    m_sceneType = config->SceneType;
    if (const MonsterStage* first = config->getStage(0, m_sceneLevel)) {
        m_waves.m_stageMaxMonster = first->stagemaxmonster;
        // The way ends at the first stage for now, and later stages move this limit to the right.
        SetMaxPosX(first->endx);
    }

    const SeceneExpend& rules = config->expend.at(m_sceneLevel);
    // Outside 1 to 3 the fight has neither a time limit nor an object to protect.
    if (rules.failType < 1 || rules.failType > 3)
        return;
    m_outcome.m_failType = rules.failType;
    if (m_outcome.HasTimeLimit()) {
        // Multiplied in 64 bits because seconds that fit an int may not fit as milliseconds:
        // 3,000,000 s are 3,000,000,000 ms, above the largest int of 2,147,483,647.
        m_outcome.m_timeLimit = ga::math::saturate<int>(int64_t{rules.timeOut} * 1000);
        SetBasicExerciseTime(m_outcome.m_timeLimit);
    }
    if (m_outcome.HasProtectedObject())
        m_outcome.m_protectObjectId = rules.npcObjectID;
}

bool CScene::SetBasicExerciseTime(int milliseconds)
{
    // Zero starts no clock yet still returns true, and a negative time returns false.
    if (milliseconds > 0) {
        GetWorldUi().OnTimeLimit();
        SetSceneTime(true, milliseconds);
    }
    return milliseconds >= 0;
}

float CScene::GetSceneStageMinX(int stage) const
{
    // Without a configuration the limits of the scene stand in for those of the stage.
    return m_waves.m_sceneConfig ? m_waves.m_sceneConfig->GetStageMinX(m_sceneLevel, stage) : m_minPosX;
}

float CScene::GetSceneStageMaxX(int stage) const
{
    return m_waves.m_sceneConfig ? m_waves.m_sceneConfig->GetStageMaxX(m_sceneLevel, stage) : m_maxPosX;
}

// Waves

int CScene::CreateMonsterByStage()
{
    return CreateMonsterByStage(m_sceneLevel, m_waves.m_curRefreshNum, m_waves.m_stageMaxMonster);
}

int CScene::CreateMonsterByStage(ESCENELEVEL level, int stageIndex, int limit)
{
    const SceneConfig* config = m_waves.m_sceneConfig;
    const MonsterStage* stage = config && m_autoCreateMonster ? config->getStage(stageIndex, level) : nullptr;
    if (!stage)
        return 0;
    int placed = 0;
    // The index is kept between calls, so a later call goes on where this one stopped. With five
    // monsters and a limit of 3, the first call places three, and after one death the next call
    // places the fourth. A limit of 0 or less places all that remain.
    while (m_waves.m_createIndex < std::ssize(stage->monsters) &&
           (limit <= 0 || m_waves.m_curStageNum < limit)) {
        const MonsterCreate& entry = stage->monsters[m_waves.m_createIndex++];
        ++m_waves.m_curStageNum;
        ++placed;
        // This list takes all that are placed, while m_stageMonsters takes those that the
        // configuration counts. AdvanceStage needs the first to know who held a place.
        m_waves.m_placedMonsters.push_back(entry.objectid);
        const CMonster& monster = PlaceStageMonster(entry);
        if (config->IsExistMonster(m_sceneLevel, entry.objectid))
            m_waves.m_stageMonsters.push_back(entry.objectid);
        if (monster.IsBoss()) {
            PlaySoundEffect("sounds/YunBiaoTiShi.wav");
            GetWorldUi().OnBossAppeared();
        }
    }
    return placed;
}

CMonster& CScene::PlaceStageMonster(const MonsterCreate& entry)
{
    CMonster* monster = GetMonsterByID(entry.objectid);
    if (monster && monster->IsGone())
        monster = nullptr;  // it would never die in this stage
    if (monster) {
        monster->SetSlowEffect(entry.sloweffect);
        monster->SetFirstAttack(entry.firstatk);
    }
    // A monster that is there already is used again just if it is of the wanted kind. Otherwise
    // one is created under the same object id.
    if (monster && monster->GetOrigID() == entry.mindex) {
        // It was made behind the loading screen. The built-in states show it when it is born.
        monster->Sleep(static_cast<int>(entry.sleeptime));
        // With the built-in states it stays hidden until birth, while any other is shown at once.
        monster->SetVisible(!monster->IsDefaultAI());
        if (monster->IsBoss())
            GetWorldUi().OnFoeMet(*monster);
    } else {
        monster = CreateMonster(entry.objectid, false);
        monster->CreateByID(entry.mindex, true);
    }
    // From here on both a reused and a new monster are set up alike.
    const zConfigTable* table = GetMonsterTable();
    monster->SetID(entry.objectid);
    monster->SetName(ga::language::GetStringByID(cellNumber(table, entry.mindex, "NAME")));
    monster->Ai().bornEffectId = table ? table->cellToUInt32(entry.mindex, "AI_BORN_EFFECTID") : 0;
    monster->SetPosXYZ(entry.posx, entry.posy, 0);
    return *monster;
}

// Deaths

void CScene::BeginSlowKill()
{
    m_slow = true;
    m_black = true;
    // A time that is already running is kept, so several slow kills in a row count from the first.
    if (auto& silentSince = GetRoleState().m_unRecoverMusicTime; !silentSince)
        silentSince = ga::time::GetCurTime();
    TimeRadioEffect(kSlowMotion, kSlowKillMs);
    BlackEffect(true, kSlowKillMs);
}

void CScene::OnShapeDied(CShape* dead, CShape* killer, bool drops)
{
    // The death of a player or any other shape that is not a monster changes nothing in the
    // stages.
    CMonster* monster = dead ? dead->AsMonster() : nullptr;
    if (!monster)
        return;
    const uint32_t id = monster->GetID();
    if (killer && killer->IsMainPlayer())
        GetMainPlayer()->OnSlayBeast(static_cast<int>(monster->GetOrigID()), m_sceneId);

    const SceneConfig* config = m_waves.m_sceneConfig;
    // Asked before AdvanceStage, which may move the stage number on. Either the monster itself or
    // the configuration can call for the effect.
    if (monster->GetSlowEffect() ||
        (config && config->IsSlowEffect(m_sceneLevel, m_waves.m_curRefreshNum, id))) {
        BeginSlowKill();
        monster->SetSlowEffect(false);
    }
    CountKill(*monster);
    ExcuteScriptFunction("OnMonsterDie", static_cast<int>(id), 0, 0);
    // In a reported scene the stages do not advance from here.
    if (config && !IsReported())
        AdvanceStage(*monster, drops);

    // If this same death has already won the fight in AdvanceStage, the battle is no longer
    // running and the loss does not count.
    if (m_outcome.HasProtectedObject() && m_outcome.m_battleRunning && id == m_outcome.m_protectObjectId) {
        // With the type at 0, SendSceneCaculateMsg no longer takes the timer off the limit.
        m_outcome.m_failType = 0;
        m_outcome.m_battleRunning = false;
        m_outcome.m_finishTime = m_sceneTime;
        callIn(GetCommonPageScript(), "preonbattefailed", m_sceneId, kLostProtectedObject, 0);
    }
}

void CScene::CountKill(const CMonster& dead)
{
    // Nothing is counted in a scene without a monster total, nor for monsters ignored on stage.
    if (m_waves.m_totalMonsterNum <= 0 || dead.GetIgnoreOnStage() == 1)
        return;
    ++m_waves.m_killNum;
    if (IsReported())
        sendMsgAround(Cmd::tagKillNotice{});
}

void CScene::AdvanceStage(CMonster& dead, bool drops)
{
    // Removes the first match and tells whether there was one. The comma makes the result true
    // after the erase.
    const auto takeOut = [id = dead.GetID()](std::vector<uint32_t>& ids) {
        const auto found = std::ranges::find(ids, id);
        return found != ids.end() && (ids.erase(found), true);
    };
    // The caller has checked that there is a configuration.
    const SceneConfig& config = *m_waves.m_sceneConfig;
    const bool counts = config.IsExistMonster(m_sceneLevel, dead.GetID());
    // One that doesn't count has held a place too.
    if (takeOut(m_waves.m_placedMonsters) || counts) {
        // With a place free, none waits: the stage is all placed, or its script has not begun it yet.
        const bool wasFull = m_waves.m_curStageNum-- >= m_waves.m_stageMaxMonster;
        // A bool is subtracted, so a monster that doesn't count frees its place but leaves the
        // remainder alone.
        m_waves.m_remainMonsterNum -= counts;
        takeOut(m_waves.m_stageMonsters);
        // With a maximum of 3 and three standing, the death of one that doesn't count still brings
        // the next. With two standing it doesn't. Without a maximum nobody was held back, so there
        // is nothing to refill.
        if (m_waves.m_stageMaxMonster > 0 && (counts || wasFull))
            CreateMonsterByStage();
    }
    if (counts && drops)
        DropLoot(dead);
    // The count goes down just for a key monster, because the second half is not evaluated for
    // others.
    if (config.IsKeyMonster(m_sceneLevel, m_waves.m_curRefreshNum, dead.GetID()) &&
        --m_waves.m_remainKeyMonsterNum <= 0)
        m_waves.m_keyMonstersDead = true;
    // Once the key monsters are dead the stage ends even if others remain. Those stay in the
    // count: with 4 left and 6 in the next stage, 10 must die.
    if (m_waves.m_remainMonsterNum > 0 && !m_waves.m_keyMonstersDead)
        return;

    m_waves.m_keyMonstersDead = false;
    // A script may have changed the level, and so the stages.
    if (config.getStage(++m_waves.m_curRefreshNum, m_sceneLevel))
        StartNextStage();
    else if (std::exchange(m_outcome.m_battleRunning, false)) {
        // The exchange above lets this run once per fight, and not after a defeat has ended it.
        m_outcome.m_winPending = true;
        if (m_waves.m_curSceneRefresh > 0)
            m_outcome.m_clearedAt = ga::time::GetCurTime();
    }
}

bool CScene::IsSettlementDue() const
{
    // Holds for less than ten seconds: a fight cleared at 50,000 is due up to 59,999. Before a
    // stage is cleared there is no time to compare.
    return m_outcome.m_clearedAt && ga::time::GetCurTime() - *m_outcome.m_clearedAt < kSettledWithin;
}

bool CScene::PutOffDefeat()
{
    // The flag stays set after the window has passed, while the return value speaks of this
    // moment.
    m_outcome.m_isDefeatPutOff |= IsSettlementDue();
    return IsSettlementDue();
}

void CScene::DropLoot(const CMonster& dead)
{
    const auto loot = m_waves.m_monsterDrops.find(dead.GetID());
    if (loot == m_waves.m_monsterDrops.end())
        return;
    for (tagSingleSceneData& drop : loot->second) {
        if (drop.taken)
            continue;
        const float x = dead.GetPosX() + ga::math::MathRandFloat(-kLootSpread, kLootSpread);
        const float y = dead.GetGroundY() + ga::math::MathRandFloat(-kLootSpread, kLootSpread);
        // What CreateGoods returns decides whether the drop is used up, so one that failed can be
        // tried again. From ground at -3.5, an offset of -1.2 gives -4.7, which is raised to -3.9.
        drop.taken = CreateGoods(x, std::max(y, kLowestLoot), drop.name.c_str(), drop.count);
    }
}

void CScene::StartNextStage()
{
    const SceneConfig& config = *m_waves.m_sceneConfig;
    const int stage = m_waves.m_curRefreshNum;
    // Starts the new list from its beginning. m_curStageNum is not reset, as survivors still hold
    // their places. No monster is placed here: that takes a call to CreateMonsterByStage.
    m_waves.m_createIndex = 0;
    m_waves.m_remainMonsterNum += config.GetNoIgnorMonstarNumByStage(m_sceneLevel, stage);
    m_waves.m_remainKeyMonsterNum += config.GetKeyMonstarNumByStage(m_sceneLevel, stage);
    // The stage is used without a check, since AdvanceStage has just found it.
    m_waves.m_stageMaxMonster = config.getStage(stage, m_sceneLevel)->stagemaxmonster;
    // The way is opened to the right but never narrowed, and the sign to go on appears just when
    // there is new ground.
    if (const float end = GetSceneStageMaxX(stage); m_maxPosX < end) {
        ShowGo(kUntilEnded);
        m_maxPosX = end;
    }
    // A team fight keeps its left limit, so those who lag behind are not shut out.
    if (m_sceneType != kTeamFight)
        m_nextMinPosX = GetSceneStageMinX(stage);
}
