#include "Classes/session/game_manager.h"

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
