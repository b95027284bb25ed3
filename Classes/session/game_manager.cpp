#include "Classes/session/game_manager.h"

#include "Classes/session/lua_script.h"

GameManager* GameManager::GetInstance()
{
    static GameManager manager;
    return &manager;
}

GameManager::GameManager()
    : m_pClientConnect(std::make_unique<ga::net::ClientConnect>([this](auto record) { msgParse(record); }))
{
    InitMsgExHandleFun();
}

bool GameManager::IsGameInNeedCloseGuideState(bool needsLink) const
{
    return needsLink && !m_pClientConnect->isConnected();
}
