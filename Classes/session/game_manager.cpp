/*
 * Builds, loads and takes down the one object that owns the session. GetInstance() makes it and
 * runs init(), which loads neither data tables nor scripts; that is left to initResource(), which
 * may run again to reload them. onExit() takes everything down, scenes first and data tables last.
 * In between, dialogs wait in a queue from which OpenPopDialog() opens at most one per call.
 */
#include "Classes/session/game_manager.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/equip_refresh_config.h"
#include "Classes/data/road_map.h"
#include "Classes/data/sprite_data.h"
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/lua/script_texts.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/script_check.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/session/voice/voice_records.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/rules.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/view/view.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"
#include "platform/shell.h"

std::string g_channelCode;
bool g_hasAccountCenter = false;

namespace {

GameManager* g_pManager = nullptr;

// So that the first fight finds them ready.
template <class Object>
void fillPool(int count)
{
    for (int i = 0; i < count; ++i)
        AddToGarbage(std::make_unique<Object>());
}

void restartPageScene(std::unique_ptr<CScene>& scene, int id)
{
    // The new scene is built before the old one is destroyed, and it is already in its member when
    // StartScene() runs, so code called from there finds it through the manager.
    scene = std::make_unique<CScene>();
    scene->SetID(id);
    scene->StartScene();
}

}  // namespace

GameManager* GameManager::GetInstance()
{
    if (!g_pManager) {
        // The pointer is set before init() runs: a call to GetInstance() from within init() then
        // gets this object instead of making a second one.
        g_pManager = new GameManager;
        g_pManager->init();
    }
    return g_pManager;
}

void GameManager::DestroyManager()
{
    if (!g_pManager)
        return;
    // Runs while g_pManager is still set, because teardown code that asks for the manager would
    // otherwise create a new one.
    g_pManager->onExit();
    delete g_pManager;
    g_pManager = nullptr;
}

GameManager::GameManager()
    : m_pClientConnect(std::make_unique<ga::net::ClientConnect>([this](auto record) { msgParse(record); })),
      m_pView(std::make_unique<GameView>())
{
}

// Defined here, where the types that the header only forward-declares are complete, as
// std::unique_ptr needs them to be for deletion.
GameManager::~GameManager() = default;

void GameManager::init()
{
    srand48(platform::gameClock().calendar() * 1000);
    SetScriptCheck(MayScriptRun);
    LoadLocalInfo();
    DeleteVoiceRecordByUuid();
    g_channelCode = platform::shell().channelCode();
    g_hasAccountCenter = platform::shell().call(platform::kAskAccountCentre, "") == "1";
}

void GameManager::onExit()
{
    // Scenes end before the pooled objects are freed, and scripts outlive both. The data tables,
    // loaded first in initResource(), go last, so each earlier step can still read them.
    leaveWorld();
    m_pPageScene2.reset();
    m_pPageScene.reset();
    CleanObjGarbage(true);
    DestroyRemoved();
    SceneConfigMgr::GetInstance()->Destroy();
    PathAStar::Destory();
    m_pMonsterAIScript.reset();
    m_pCommonSkillScript.reset();
    m_pCommonPageScript.reset();
    m_pPublicScript.reset();
    CleanScriptObjGarbage();
    CRoadMapManager::GetInstance()->Destroy();
    UnloadDataTables();
}

void GameManager::initResource()
{
    LoadDataTables();
    ReadSceneConfig();
    CGoods::initnamedbtable();
    ReadSpiritData();
    ReadEquipRefreshConfig();
    CRoadMapManager::GetInstance()->Init();

    RestartScript(m_pPublicScript, tolua_LuaScene_open, "public_lua/publicfunction.lua");
    RestartScript(m_pCommonPageScript, tolua_LuaInterface_open, "interface/CommonPage.lua");
    ReLoadSkillLuaScript();
    LoadRules();

    fillPool<CEffect>(100);
    fillPool<CGoods>(150);
    fillPool<CBuffer>(10);
    restartPageScene(m_pPageScene, scene_id::kPage);
    restartPageScene(m_pPageScene2, scene_id::kCareerPage);
    if (m_pCurScene)
        m_pCurScene->ResetSceneInfo();  // its stages came from the old configuration
}

void GameManager::ReLoadSkillLuaScript()
{
    RestartScript(m_pCommonSkillScript, tolua_LuaScene_open, "public_lua/commonskill.lua");
    RestartScript(m_pMonsterAIScript, tolua_LuaScene_open, "monster_lua/AI.lua");
}

void GameManager::AddPopDialog(ga::ui::Dialog* dialog)
{
    if (dialog)
        m_listPopDialog.push_back(dialog);
}

void GameManager::OpenPopDialog()
{
    if (m_role.m_bEnteringScene || m_listPopDialog.empty() ||
        ga::ui::Manager::GetInstance()->GetPopUpDialog())
        return;
    ga::ui::Dialog* dialog = m_listPopDialog.front();
    // Taken off the list before Open(), so an Open() that queues another dialog or clears the list
    // doesn't upset this step. The list holds plain pointers and doesn't own the dialogs.
    m_listPopDialog.erase(m_listPopDialog.begin());
    dialog->Open();
}

bool GameManager::IsGameInNeedCloseGuideState(bool needsLink) const
{
    return m_eGameState == E_WAITINGENTERSCENE || (needsLink && !m_pClientConnect->isConnected());
}
