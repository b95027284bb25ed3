// What the player is doing, and the screens and music that go with it.
#include "Classes/session/game_manager.h"
#include "Classes/session/user_options.h"
#include "platform/sound.h"

void GameManager::SetGameState(E_GAMESTATE state)
{
    if (state == E_VERSIONUPDATE && m_eGameState != E_VERSIONUPDATE && options::isMusicOn())
        platform::sound().playMusic("sounds/scene/Login.mp3", true);
    m_eGameState = state;
}
