#include "Classes/session/game_manager.h"

#include "Classes/script/packages.h"
#include "Classes/session/data/data_tables.h"
#include "Classes/session/data/road_map.h"
#include "Classes/session/data/sprite_data.h"
#include "Classes/session/lua/lua_script.h"
#include "Classes/session/shell/voice_records.h"
#include "Classes/session/view/view.h"

namespace {

GameManager* g_pManager = nullptr;

}  // namespace

GameManager* GameManager::GetInstance()
{
    if (!g_pManager)
        g_pManager = new GameManager;
    return g_pManager;
}

void GameManager::DestroyManager()
{
    delete std::exchange(g_pManager, nullptr);
}

GameManager::GameManager()
    : m_pClientConnect(std::make_unique<ga::net::ClientConnect>([this](auto record) { msgParse(record); })),
      m_pView(std::make_unique<GameView>())
{
    srand48(std::time(nullptr) * 1000);
    InitMsgExHandleFun();
    LoadLocalInfo();
    DeleteVoiceRecordByUuid();
}

GameManager::~GameManager()
{
    m_pCommonPageScript.reset();
    m_pPublicScript.reset();
    CleanScriptObjGarbage();
    CRoadMapManager::GetInstance()->Destroy();
    UnloadDataTables();
}

void GameManager::initResource()
{
    LoadDataTables();
    ReadSpiritData();
    CRoadMapManager::GetInstance()->Init();

    RestartScript(m_pPublicScript, tolua_LuaScene_open, "public_lua/publicfunction.lua");
    RestartScript(m_pCommonPageScript, tolua_LuaInterface_open, "interface/CommonPage.lua");
}

void GameManager::AddPopDialog(ga::ui::Dialog* dialog)
{
    if (dialog)
        m_listPopDialog.push_back(dialog);
}

bool GameManager::IsGameInNeedCloseGuideState(bool needsLink) const
{
    return m_eGameState == E_WAITINGENTERSCENE || (needsLink && !m_pClientConnect->isConnected());
}
