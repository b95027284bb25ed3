// What the player is doing, and the screens and music that go with it.
#include "Classes/session/game.h"
#include "Classes/session/game_manager.h"

void GameManager::SetGameState(E_GAMESTATE state)
{
    if (state == E_VERSIONUPDATE && m_eGameState != E_VERSIONUPDATE)
        PlayLoginMusic();
    m_eGameState = state;
}
