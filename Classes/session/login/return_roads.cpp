/*
 * Leads back to the start-up from wherever the player is, by two roads. SERVERUPKEEP begins again
 * at the version check, while ReturnLogin goes only as far as the login and makes the game forget
 * the role. Both set E_VERSIONUPDATE and drop the link; the other ways back build on one of them.
 */
#include "Classes/session/login/return_roads.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/message_box.h"
#include "Classes/openers/startup.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/salary.h"
#include "ga/language/language.h"
#include "platform/channel_sdk.h"

class CCreateRolePage;
class CMsgBoxPage;
class CSelectRolePage;

namespace {

enum Text { kStay = 71, kToLogin = 74, kLinkLost = 75 };

}  // namespace

void SERVERUPKEEP()
{
    if (CInterface* screens = GetInterface())
        screens->HideAll();
    GameManager& manager = *GameManager::GetInstance();
    // In this state CheckAndConnnectLogin doesn't try to mend the link that is dropped next.
    manager.SetGameState(E_VERSIONUPDATE);
    manager.m_pClientConnect->Disconnect();
    RestartStartUp();
}

void OnYseOtherAccountLogin()
{
    SERVERUPKEEP();
}

void ReturnLogin()
{
    GameManager& manager = *GameManager::GetInstance();
    if (manager.GetGameState() == E_VERSIONUPDATE && !IsStartUpAtLogin())
        return;  // an update or the loading is on its way there
    ForgetLastRole();
    manager.SetGameState(E_VERSIONUPDATE);
    manager.m_pClientConnect->Disconnect();
    ShowLogin();
    ShowLoginControls();
}

void QuitLogS()
{
    ReturnLogin();
}

// The logout follows even when ReturnLogin has returned early because the start-up is still on its
// way.
void BackLogin()
{
    ReturnLogin();
    platform::channelSdk().logout();
}

void NetworkDisconnection()
{
    // An open message box is left alone, so repeated calls don't stack up the same question.
    if (!IsPageOpen<CMsgBoxPage>() && (IsPageOpen<CSelectRolePage>() || IsPageOpen<CCreateRolePage>()))
        ShowMsgBox(ga::language::GetStringByID(kLinkLost), EMSG_OK, {.yes = ReturnLogin}, {kToLogin, kStay});
}

void colescreaterole()
{
    GameManager::GetInstance()->SetGameState(E_SELECTROLE);
}

void ForgetLastRole()
{
    if (CInterface* screens = GetInterface())
        screens->ForgetRole();
    ClearAllSceneGuide();
    GetSalary() = {};
    GetTeam() = {};
    GetTrackedTask() = {};
}
