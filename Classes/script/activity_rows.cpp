// What the server announces, what players can do each day, and the guide to it.
#include "Classes/openers/tasks.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/screens/tasks/dailychargeactivitypage.h"
#include "Classes/screens/tasks/gameactivitynoticepage.h"
#include "Classes/screens/tasks/helpsystempage.h"
#include "Classes/script/page_binding.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

using namespace lua;

namespace {

// Once for each player.
void OpenGameActivityNotice()
{
    CPlayer* player = GetMainPlayer();
    // The notice needs function_gameactivitynotice to be at least 1 and GAME_NOTICE not yet above
    // 0.
    if (!player || player->GetVarInt("GAME_NOTICE") > 0 ||
        player->GetVarInt("function_gameactivitynotice") < 1)
        return;
    OpenPage<CGameActivityNotice>();
    // Storing 1 makes the next call return at the test above. The row DebuggingGameActivityNotice
    // opens the page without this test and without the mark.
    player->StorageVariable("GAME_NOTICE", 1, 1);
}

// Unlike OpenHelpSystemPage, this hands on the chapter as it is, even a negative one.
void OpenHelpPage(int chapter)
{
    OpenPage<CHelpSystemPage>();
    CallPage(&CHelpSystemPage::SetCurSelChapter, chapter);
}

void OpenHelpSystemPage(int chapter)
{
    OpenPage<CHelpSystemPage>();
    // A negative chapter leaves the page's own choice alone. The page is asked for again because
    // OpenPage may not have opened it.
    if (chapter >= 0 && IsPageOpen<CHelpSystemPage>())
        GetPage<CHelpSystemPage>()->SetCurSelChapter(chapter);
}

// The braces at a row's end give defaults: OpenHelpSystemPage() without a chapter passes -1, which
// selects none.
constexpr Row kActivities[] = {
    {"OpenGameActivity", openPage<ActivityPage>},
    {"IsHaveActivityRewardCanRecieve", onPage<&ActivityPage::HaveRewardCanRecieve>},
    {"DebuggingGameActivityNotice", openPage<CGameActivityNotice>},
    {"OpenGameActivityNotice", call<OpenGameActivityNotice>},
    {"IsHaveNewGameNotice", onPage<&CGameActivityNotice::GetIsHaveNewNotice>},
    {"OpenDailyChargeActivityPage", openPage<CDailyChargeActivityPage>},
    {"IsDailyChargeOpen", onPage<&CDailyChargeActivityPage::IsActivityOpen>},
    {"CheckDailyChargeCanGetReward", onPage<&CDailyChargeActivityPage::CheckCanGetReward>},
    {"OpenHuodongPage", call<OpenHuodongPage>},
    {"OpenHelpPage", call<OpenHelpPage>},
    {"OpenHelpSystemPage", call<OpenHelpSystemPage>, {-1}},
    {"CloseHelpSystemPage", closePage<CHelpSystemPage>},
};

}  // namespace

void bindActivities(Package& package)
{
    package.addGlobals(kActivities);
}
