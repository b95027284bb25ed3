// What the screens know of a role goes with it.
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/social.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/startup.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/screens/modes/events/suppliesplunderedpage.h"
#include "Classes/screens/modes/events/suppliestoescortpage.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/screens/modes/trials/endlesstrialpage.h"
#include "Classes/screens/salary/salarymsg.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/rules/tasks/salary.h"

// These three are only named as template arguments below, for which a declaration is enough. The
// pages fetched with GetPage have their members called and so need their headers.
class CChatRoomPage;
class CEffectPage;
class CEssentialInformation;

// Each kind of page is cleaned only where GetPage finds one, so none has to exist when a role is
// left. What lives outside the pages is emptied afterwards, whether or not a page was found.
void ForgetLastRole()
{
    ClosePage<CEssentialInformation>();
    ClosePage<CChatRoomPage>();
    ClosePage<CEffectPage>();
    if (CMainScenePage* fight = GetPage<CMainScenePage>())
        fight->ForgetRole();
    // The result page stays as it is; only its cards drop what they hold of the role.
    if (CSorcePage* result = GetPage<CSorcePage>())
        result->GetCards().ForgetRole();
    if (CCustomsSelectPage* map = GetPage<CCustomsSelectPage>())
        map->ForgetRole();
    if (CSevenDaysGiftPage* days = GetPage<CSevenDaysGiftPage>())
        days->ForgetRole();
    if (CSalaryMsg* box = GetPage<CSalaryMsg>())
        box->ForgetForm();
    // This page and the next are closed as a whole, where the others here are told to forget.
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
    // Assigning through the returned reference resets the one shared record, so whoever reads it
    // afterwards finds the default values.
    GetSalary() = {};
    ClearAllSceneGuide();
    ResetSimpleInfoPage();
    ResetMiniMapPage();
    ResetMainBarPage();
    ClearSpecialGuides();
    // Called for the taking alone, here and in the next line: the result is dropped.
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
