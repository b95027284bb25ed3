// What the player is doing, and the screens and music that go with it.
#include <utility>

#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"

class CCreateRolePage;
class CGameServerListPage;
class CSelectRolePage;
class CWaitingEnterScenePage;

namespace {

// Without it the client has no roles to show.
constexpr int kRoleText = 191090;

void showScreens(CInterface& screens, E_GAMESTATE state)
{
    screens.HideAll();
    switch (state) {
        case E_CREATEROLE:
            return OpenPage<CCreateRolePage>();
        case E_GAMESERVERLIST:
            return OpenPage<CGameServerListPage>();
        case E_MAINLOOP:
            return screens.ShowMainLoopPage();
        case E_FIGHTLOOP:
            return screens.ShowFightLoopPage();
        case E_WAITINGENTERSCENE:
            return OpenPage<CWaitingEnterScenePage>();
        case E_SELECTROLE:
            return OpenPage<CSelectRolePage>();
        case E_JINGJICHANG:
            return screens.ShowJingJiChangPage();
        case E_SPIDERCAVE:
            return screens.ShowSpiderCavePage();
        case E_VERSIONUPDATE:
            return;
    }
}

bool hasUnclaimedDay(const CPlayer& player)
{
    for (int day = 1; day <= player.GetVarInt("S_DAY"); ++day) {
        if (player.GetVarInt("GET_S_DAY_" + std::to_string(day)) != 1)
            return true;
    }
    return false;
}

}  // namespace

void GameManager::SetGameState(E_GAMESTATE state)
{
    const bool showsRoles = state == E_CREATEROLE || state == E_SELECTROLE;
    if (showsRoles && !*ga::language::GetStringByID(kRoleText))
        return;
    const E_GAMESTATE last = std::exchange(m_eGameState, state);  // the screens that open ask for it
    if (state == E_VERSIONUPDATE) {
        if (last != E_VERSIONUPDATE)
            PlayLoginMusic();
        m_listPopDialog.clear();
    } else if (m_pInterface) {
        // The same once more brings back what the scene has shown so far.
        if (state == last && IsInScene(state))
            m_pInterface->ShowScenePages();
        else
            showScreens(*m_pInterface, state);
    }
    if (state == E_MAINLOOP && m_pMainPlayer && hasUnclaimedDay(*m_pMainPlayer))
        m_role.m_bGetSignIn = true;
}
