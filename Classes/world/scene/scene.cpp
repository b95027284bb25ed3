// A scene from its start through the loading screen to its frames.
#include "Classes/world/scene/scene.h"

#include <algorithm>

#include "Classes/data/tower_config.h"
#include "Classes/data/user_options.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/scene/scene_map.h"
#include "Classes/world/send_request.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "platform/clock.h"
#include "platform/sound.h"

using ga::console::OutputEx;

int g_sceneNum = 0;

namespace {

// Further monsters of one row find their skills loaded.
constexpr uint32_t kFullyLoadedCopies = 10;
// JudgeBattle hands this to preonbattefailed as its second argument when the countdown, not a
// death, ends the fight.
constexpr int kLostByTime = 1;

// The values go in twice, as the record and as arguments of the text. The format and its arguments
// must keep the same order and types when a field is added.
void reportEntry(int sceneId, const CPlayer& player)
{
    Cmd::tagShapeEnterSceneSynSelfPos entry{};
    entry.sceneid = sceneId;
    entry.srcType = player.GetType();
    entry.srcId = player.GetID();
    entry.posx = player.GetPosX();
    entry.posy = player.GetPosY();
    SendRequest(entry, " ,sceneid:%d ,srcType:%d ,srcId:%d ,posx:%f ,posy:%f", entry.sceneid, entry.srcType,
                entry.srcId, entry.posx, entry.posy);
}

// Fills up to the maximum that holds at this moment, so a new maximum has to be set before the
// call, as StartMainPlayer does.
void refill(CShape& shape)
{
    shape.SetHP(shape.GetMaxHP());
    shape.SetMP(shape.GetMaxMP());
}

}  // namespace

CScene::CScene() : CGameObject(kTypeScene), m_map(std::make_unique<CMap>())
{
    // The count changes inside the argument of the log call, here and in the destructor. Taking
    // out either line would upset g_sceneNum.
    OutputEx(10, "New Scene Current Scene Num[%d]\n", ++g_sceneNum);
}

CScene::~CScene()
{
    OutputEx(3, "Delete Scene Current Scene Num[%d]\n", --g_sceneNum);
}

CPublicScene::~CPublicScene() = default;

// Sets only the id. StartScene looks up the configuration by id and level, so a level other than
// the default must be set between the two calls.
std::unique_ptr<CScene> CScene::CreateScene(int id)
{
    auto scene = std::make_unique<CPublicScene>();
    scene->SetID(id);
    return scene;
}

// --- The start

void CScene::StartScene()
{
    // These resets come before the lookup, so that a scene without a configuration shows nothing
    // of an earlier start. It then counts as a fight map and has no music of its own.
    m_preload.countByTemplate.clear();
    m_aroundPlayer.clear();
    m_bgMusic.clear();
    m_isFightMap = 1;
    m_showTeamHpHeads = false;
    const bool isCurrent = this == GetCurrentScene();
    if (isCurrent)
        PathAStar::Clear();  // should it bring no ground of its own

    const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(GetID(), m_sceneLevel);
    if (!config)
        return;
    m_sceneType = config->SceneType;
    m_sceneId = config->id;
    m_waves.m_totalMonsterNum = config->totalmonsternum;
    m_waves.m_killedMonsters.clear();
    m_isFightMap = config->isfightmap;
    m_showTeamHpHeads = config->isfightmap >= 1 && config->bshowteammemberhphead;
    m_bgMusic = config->BgMusic;

    if (!config->MapResource.empty())
        m_map->LoadMap(config->MapResource, isCurrent);
    // Needs the loaded map, whose layers and instances it reads. It also empties the monster list,
    // so it has to run before the scene's script, which may add to that list.
    ListPreLoads(*config);
    // A scene with stages keeps the bounds it has at this point; the configured ones hold only
    // where there are none.
    if (config->GetStageCount(m_sceneLevel) == 0) {
        m_minPosX = config->Minx;
        m_maxPosX = config->Maxx;
        m_minPosY = config->Miny;
        m_maxPosY = config->Maxy;
    }
    if (!config->SceneAI.empty())
        StartScript(config->SceneAI.c_str(), false);
    // Comes after the script has been started, because StartMainPlayer calls functions in it at
    // once.
    if (CPlayer* player = GetMainPlayer())
        StartMainPlayer(*player, *config);
}

void CScene::StartMainPlayer(CPlayer& player, const SceneConfig& config)
{
    ExcuteScriptFunction("PreCreateMonster");
    player.BeginCannotMove(0);
    player.BeginCannotUseSkill(0);
    player.ShowHpBar(true);
    player.EnableCanBeAttack(true);
    player.SetVisible(true);
    ScriptStart();

    if (IsReported())
        reportEntry(m_sceneId, player);
    // The copies are counted anew from here: monsters listed later get full loads again, even if
    // their template was listed often during the start.
    m_preload.countByTemplate.clear();
    m_isPvp = config.isPVP != 0;
    player.SetMaxHP(player.GetFinalHP());
    refill(player);
    player.ResetServerPlayer();
}

void CScene::OnShapeEnter(CShape* shape)
{
    if (!shape)
        return;
    if (IsReported()) {
        // The cast below rests on this type check; other shapes report their usual name.
        const bool isMonster = shape->GetType() == kTypeMonster;
        Cmd::tagShapeEnterScene entry{};
        entry.sceneid = m_sceneId;
        entry.id = shape->GetID();
        Cmd::setText(entry.origname,
                     isMonster ? static_cast<CMonster*>(shape)->GetOrigname() : shape->GetName());
        SendRequest(entry, " ,sceneid:%d ,id:%d ,origname:%s", entry.sceneid, entry.id, entry.origname);
    }
    refill(*shape);
}

void CScene::PlayBgMusic() const
{
    const E_GAMESTATE state = GetGameState();
    const char* usual = state == E_MAINLOOP    ? "sounds/scene/City.mp3"
                        : state == E_FIGHTLOOP ? "sounds/scene/Zhandou_Jianmie.mp3"
                                               : "";
    // Configured music wins over the usual piece for the game state. In a state with neither,
    // nothing is started, and what already plays is not stopped here.
    const std::string file = m_bgMusic.empty() ? usual : m_bgMusic;
    if (options::isMusicOn() && !file.empty())
        platform::sound().playMusic(file, true);
}

// --- Behind the loading screen

void CScene::ListPreLoads(const SceneConfig& config)
{
    for (const tagLayerInfo& layer : m_map->GetLayers()) {
        for (const tagLayerModelInfo& entry : layer.m_models)
            AddPreLoadModelID(entry.modelID);
    }
    for (const CModelInstance& instance : m_map->GetModelInstances())
        AddPreLoadModelID(instance.modelID);
    callIn(GetPublicScript(), "PreLoadModelBeforeEnterScene");

    // Emptied after the script hook, so of what the hook may list only the models stay.
    m_preload.monsters.clear();
    m_preload.monstersDone = 0;
    for (const MonsterStage& stage : config.stages.at(m_sceneLevel)) {
        for (const MonsterCreate& entry : stage.monsters)
            AddPreLoadMonster(entry.objectid, entry.mindex, entry.posx, entry.posy, entry.sleeptime, false);
    }
    if (const CPlayer* player = GetMainPlayer(); player && config.id == scene_id::kEndlessTower)
        PreLoadTongtianta(player->GetVarInt("T_SHOWFLOOR"));
}

void CScene::AddPreLoadModelID(unsigned modelId)
{
    // Duplicates are kept: a model listed twice takes two turns of PreLoadNext and counts twice in
    // the progress.
    m_preload.models.push_back(modelId);
}

void CScene::AddPreLoadMonster(unsigned id, unsigned templateId, float x, float y, int sleepTime,
                               bool removeAfterLoad, unsigned firstAttack)
{
    // The count includes this copy: the first to the tenth of a template load fully, the eleventh
    // doesn't. It runs across all stages, not for each one.
    const bool fullLoad = ++m_preload.countByTemplate[templateId] <= kFullyLoadedCopies;
    m_preload.monsters.push_back(
        {firstAttack != 0, id, templateId, x, y, fullLoad, sleepTime, removeAfterLoad});
}

void CScene::PreLoadTongtianta(int floor)
{
    const auto* info = GetFloorInfo(floor);
    if (!info)
        return;
    // Cleared only once the floor is found, so an unknown floor leaves the monsters of the stages
    // listed.
    m_preload.monsters.clear();
    m_preload.monstersDone = 0;
    // Goes around AddPreLoadMonster: these monsters don't count as copies, and the fields left out
    // keep the defaults of tagMCreate.
    const auto list = [this](const std::vector<tagTowerConfig::tagMonsterInfo>& monsters) {
        for (const auto& monster : monsters)
            m_preload.monsters.push_back(
                {false, static_cast<uint32_t>(monster.objId), monster.origId, monster.x, monster.y});
    };
    for (const auto& [number, stage] : info->mapStage)
        list(stage.vecMonster);
    list(info->vecNpc);
}

bool CScene::PreLoadNext()
{
    // Both are read before anything loads, so the call that loads the last entry still gives
    // false. With 3 models and 5 monsters, five calls load and the sixth frees and gives true,
    // unless a script adds more.
    const bool hasModel = m_preload.modelsDone < m_preload.models.size();
    const bool hasMonster = m_preload.monstersDone < m_preload.monsters.size();
    if (hasModel)
        ga::model::Manager::GetInstance()->GetModel(m_preload.models[m_preload.modelsDone++]);
    if (hasMonster)
        PreLoadMonster(m_preload.monsters[m_preload.monstersDone++]);
    if (hasModel || hasMonster)
        return false;

    // Freeing waits until both lists are done, so that nothing a later entry asks for is thrown
    // out halfway and loaded again.
    ga::model::Manager::GetInstance()->DeleteNotUseModel();
    CleanObjGarbage(false);
    CleanScriptObjGarbage();
    return true;
}

// Takes a copy, since the monster's script may add to the list.
void CScene::PreLoadMonster(tagMCreate entry)
{
    // A living monster with this id is used again, where it stands. One already marked for
    // deletion doesn't count, and a new one takes its place, asleep and hidden until it is
    // activated.
    CMonster* monster = GetMonsterByID(entry.id);
    if (monster && !monster->IsDelete()) {
        monster->Sleep(0);
        if (!monster->IsDefaultAI())
            monster->SetVisible(true);
    } else {
        monster = CreateMonster(entry.id, entry.firstAttack);
        monster->CreateByID(entry.templateId, entry.fullLoad);
        // The same depth rule as in AI, so it holds before the first frame: y -2 gives z -6.
        monster->SetPosXYZ(entry.x, entry.y, 3 * entry.y);
        monster->Sleep(-1);
        monster->SetVisible(false);
    }
    monster->SetActiveSleepTime(entry.sleepTime);
    // Such an entry is there only for what its creation loads.
    if (entry.removeAfterLoad)
        monster->Delete();
}

float CScene::GetPreLoadProgress() const
{
    const size_t all = m_preload.models.size() + m_preload.monsters.size();
    const size_t done = m_preload.modelsDone + m_preload.monstersDone;
    // Counts entries, not their size: 3 of 12 give 0.25. Empty lists give 1 instead of dividing by
    // zero. The value can drop when a script lists more during loading.
    return done < all ? static_cast<float>(done) / static_cast<float>(all) : 1;
}

// --- The frame

void CScene::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    // Repeated in each frame while the main player has no health, so a SetConnect(false) doesn't
    // last during that time.
    if (const CPlayer* player = GetMainPlayer(); player && player->GetHP() == 0)
        m_connect = true;
    // Runs before JudgeBattle, so a countdown that reaches 0 is judged in the same frame.
    RunTimer();
    // What stands lower is nearer.
    for (CGameObject* child : Children()) {
        if (child->IsAutoCalZ())
            child->SetPosZ(3 * child->GetPosY());
    }
    // Keeps the scene at least as wide as the display: from 0 to 8 with a display width of 12
    // becomes 0 to 12. It only ever widens, and does so before the children move.
    m_maxPosX = std::max(m_maxPosX, m_minPosX + GetSceneDisplayMaxW());

    CGameObject::AI(camera, frustum);

    JudgeBattle();
}

bool CScene::IsSleep() const
{
    // Relies on the order of Hold: Fight and whatever ranks above it stop the scene, and with it
    // the timer.
    return CGameObject::IsSleep() || GetWorldUi().GetHold() >= Hold::Fight;
}

void CScene::RunTimer()
{
    if (m_stopSceneTime || IsSleep())
        return;
    const uint32_t step = ga::time::GetTimeElapse();
    // The step is capped, since the time is unsigned: 10 ms less 16 would wrap to a huge number
    // instead of stopping at 0.
    m_sceneTime = m_sceneTimeDown ? m_sceneTime - std::min(step, m_sceneTime) : m_sceneTime + step;
}

void CScene::JudgeBattle()
{
    // Asked before each step: the scripts may start either.
    const auto isCalm = [this] { return !m_slow && !m_black; };

    // A time of 0 alone says little, as a timer that counts up starts there too.
    const bool isTimeUp = m_outcome.HasTimeLimit() && m_sceneTimeDown && m_sceneTime == 0;
    if (isTimeUp && m_outcome.m_battleRunning && isCalm()) {
        m_outcome.m_failType = 0;
        // Cleared before the script is called; the time stays at 0, and the defeat would otherwise
        // be announced again in the next frame.
        m_outcome.m_battleRunning = false;
        m_outcome.m_finishTime = 0;
        callIn(GetCommonPageScript(), "preonbattefailed", m_sceneId, kLostByTime, 0);
    }
    if (m_outcome.m_winPending && isCalm()) {
        m_outcome.m_winPending = false;
        // The timer as it stands: the time left when it counts down, the time spent when it counts
        // up.
        m_outcome.m_finishTime = m_sceneTime;
        callIn(GetCommonPageScript(), "preonbattewin", m_sceneId);
    }
    // A result waits here through a lost link or a running effect. The exchange empties m_msgState
    // before the message is sent, so each result goes out once.
    if (m_msgState != -1 && IsConnected() && isCalm()) {
        CheckBattleCheat();
        SendSceneCaculateMsg(std::exchange(m_msgState, -1));
    }
    if (m_outcome.m_isDefeatPutOff && !IsSettlementDue()) {
        m_outcome.m_isDefeatPutOff = false;  // its script goes on after all
        // Health is asked again, since the player may have been revived while the defeat was put
        // off.
        if (const CPlayer* player = GetMainPlayer(); player && player->GetHP() == 0)
            GetWorldUi().OnDefeat(false);
    }
}

void CScene::Display(CMainCamera* camera, ga::math::Frustum* frustum)
{
    // Here, since without a link there is no AI.
    m_scenePlayerNum = 0;
    // Reset before the check for a hidden scene, so that no value of an earlier frame remains
    // while nothing is drawn.
    m_ismainplayerrender = false;
    if (GetWorldUi().IsSceneHidden())
        return;
    DisplayMap(camera, frustum);
    CGameObject::Display(camera, frustum);
}

void CScene::DisplayMap(CMainCamera* camera, ga::math::Frustum* frustum)
{
    // Only the map is left out: Display still draws the children, which then stand before the
    // black.
    if (IsBlackEffectRunning())
        return;
    // A time that is still set although the effect has stopped running marks its end. The map is
    // drawn again in this same frame.
    if (GetBlackEffectTime())
        BlackEffect(false, 1000);
    m_map->RenderMap(camera, frustum);
}

void CScene::Display2DContent()
{
    CGameObject::Display2DContent();
    m_map->Display2DContent();
}

// --- For scripts

void CScene::OnPlayerDied()
{
    const std::string function = m_playerDieFunction.empty() ? "DeadEffect" : m_playerDieFunction;
    ExcuteScriptFunction(function.c_str());
}

void CScene::SetSceneTime(bool countsDown, unsigned time)
{
    // Counting down with the default time of 0 means the time is already up, which JudgeBattle
    // takes as a defeat if the fight has a limit and is running.
    m_sceneTimeDown = countsDown;
    m_sceneTime = time;
}

int CScene::GetTimeEscape() const
{
    return static_cast<int>(platform::gameClock().calendar() - m_createTime);
}

void CScene::AddScriptValue(const char* name, int value)
{
    // Replaces an earlier value of the name. Null shares the entry of the empty name.
    m_scriptValues[name ? name : ""] = value;
}

int CScene::GetScriptValue(const char* name) const
{
    const auto found = m_scriptValues.find(name ? name : "");
    // A name that was never set can't be told from one set to 0.
    return found != m_scriptValues.end() ? found->second : 0;
}

void CScene::ShowGo(int seconds)
{
    // A second call while the way is open doesn't extend it: 9 seconds asked for during a running
    // 5 are ignored. 0 always gets through, to close it.
    if (seconds != 0 && InShowGoState())
        return;
    m_goStart = ga::time::GetCurTime();
    m_goSince = platform::gameClock().calendar();
    m_goSeconds = static_cast<unsigned>(seconds);
}

bool CScene::InShowGoState() const
{
    // With m_goSeconds at 0 this is never true. Both sides are unsigned, so a calendar set back
    // gives a huge difference and closes the way.
    return static_cast<unsigned>(platform::gameClock().calendar() - m_goSince) < m_goSeconds;
}
