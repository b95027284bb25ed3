#include "Classes/session/login/return_roads.h"

#include "Classes/data/client_defaults.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/social.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/screens/modes/events/suppliesplunderedpage.h"
#include "Classes/screens/modes/events/suppliestoescortpage.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/screens/modes/trials/endlesstrialpage.h"
#include "Classes/screens/salary/salarymsg.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/rules/tasks/salary.h"
#include "ga/language/language.h"
#include "platform/channel_sdk.h"

class CChatRoomPage;
class CCreateRolePage;
class CEffectPage;
class CEssentialInformation;
class CSelectRolePage;

using versionupdate::CVersionUpdatePage;

namespace {

enum Text { kStay = 71, kToLogin = 74, kLinkLost = 75 };

}  // namespace

void SERVERUPKEEP()
{
    if (CInterface* screens = GetInterface())
        screens->HideAll();
    GameManager& manager = *GameManager::GetInstance();
    manager.SetGameState(E_VERSIONUPDATE);
    manager.m_pClientConnect->Disconnect();
    CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_VERSIONCHECK);
}

void OnYseOtherAccountLogin()
{
    SERVERUPKEEP();
}

void ForgetLastRole()
{
    ClosePage<CEssentialInformation>();
    ClosePage<CChatRoomPage>();
    ClosePage<CEffectPage>();
    if (CMainScenePage* fight = GetPage<CMainScenePage>())
        fight->ForgetRole();
    if (CSorcePage* result = GetPage<CSorcePage>())
        result->GetCards().ForgetRole();
    if (CCustomsSelectPage* map = GetPage<CCustomsSelectPage>())
        map->ForgetRole();
    if (CSevenDaysGiftPage* days = GetPage<CSevenDaysGiftPage>())
        days->ForgetRole();
    if (CSalaryMsg* box = GetPage<CSalaryMsg>())
        box->ForgetForm();
    if (CSuppliesToEscortPage* escort = GetPage<CSuppliesToEscortPage>())
        escort->Close();
    if (CSuppliesPlunderedPage* plunder = GetPage<CSuppliesPlunderedPage>())
        plunder->Close();
    if (CXunBaoMainPage* hunt = GetPage<CXunBaoMainPage>())
        hunt->ForgetRole();
    if (CTheArenaDirectPage* arena = GetPage<CTheArenaDirectPage>())
        arena->ForgetRole();
    if (CEndlessTrialPage* tower = GetPage<CEndlessTrialPage>())
        tower->ResetEnterScene();
    SetBasicExerciseScene(0);
    GetSalary() = {};
    ClearAllSceneGuide();
    ResetSimpleInfoPage();
    ResetMiniMapPage();
    ResetMainBarPage();
    ClearSpecialGuides();
    TakeGiftBagDifficulty();  // what was left for the stage map
    TakeHelpScene();
    ClearChatMessages();
    ClearMails();
    ClearUnionRecords();
    ClearLadderChallenges();
    ClearMyTeam();
    ClearMasterTestSkills();
    ClearGameActivityNotice();
    ClearPrayShowData();
}

void ReturnLogin()
{
    GameManager& manager = *GameManager::GetInstance();
    CVersionUpdatePage& startUp = *CVersionUpdatePage::GetInstance();
    if (manager.GetGameState() == E_VERSIONUPDATE && !startUp.IsAtLogin())
        return;  // an update or the loading is on its way there
    ForgetLastRole();
    manager.SetGameState(E_VERSIONUPDATE);
    manager.m_pClientConnect->Disconnect();
    startUp.SetState(versionupdate::E_LOGIN);
    ShowLoginControls();
}

void QuitLogS()
{
    ReturnLogin();
}

void BackLogin()
{
    ReturnLogin();
    platform::channelSdk().logout();
}

void ShowLoginControls()
{
    const int mode = PublicDefineConfig::getInstance()->LastGameLandType;
    if (CLoginPage* page = GetPage<CLoginPage>(); page && mode == 0)
        page->ReShow();
    if (CQuvLandPage* page = GetPage<CQuvLandPage>(); page && mode >= 1 && mode <= 3)
        page->ControlsShow();
}

void NetworkDisconnection()
{
    CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    if (box && !box->IsVisible() && (IsPageOpen<CSelectRolePage>() || IsPageOpen<CCreateRolePage>()))
        box->Open(ga::language::GetStringByID(kLinkLost), EMSG_OK, ReturnLogin, nullptr, kToLogin, kStay);
}

void colescreaterole()
{
    GameManager::GetInstance()->SetGameState(E_SELECTROLE);
}
