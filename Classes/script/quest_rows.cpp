// The task tracker, the pages of tasks and bounties, the guides to what tasks need, and the NPC talk box.
#include "Classes/openers/hud.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/minimappage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/screens/tasks/specialguidepage.h"
#include "Classes/screens/tasks/taskpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/guide/talk_box.h"
#include "Classes/world/role_state.h"

using namespace lua;

namespace {

// Gives the script a default RECTF when there is no page, so a missing page is no error and cannot
// be told from the result alone.
RECTF findDailyTask(unsigned task)
{
    CDailyActivityPointPage* page = GetPage<CDailyActivityPointPage>();
    return page ? page->GetTaskRenderRect(task) : RECTF();
}

// Unlike findDailyTask this takes no task number: the page itself chooses the task and answers
// with its rectangle.
RECTF findTaskToHandIn()
{
    CDailyActivityPointPage* page = GetPage<CDailyActivityPointPage>();
    return page ? page->GetCurCanFinishTaskRectf() : RECTF();
}

// This query also changes the page. The guide flag is written before the rectangle is asked for,
// and it is not put back afterwards.
RECTF findBounty(int task, bool guide)
{
    CBountyMissionPage* page = GetPage<CBountyMissionPage>();
    if (!page)
        return {};
    page->SetGuide(guide);
    return page->GetTaskShowRect(task);
}

// The strings are the names scripts call, so changing one breaks scripts without any compile
// error. The braces at the end of a row hold values for trailing arguments:
// GetBountyMissionRectf(5) runs findBounty(5, true). The rows that use GetTrackedTask ask again on
// each call, so an id and a state read one after the other belong together only while the tracked
// task stays the same.
constexpr Row kGlobals[] = {
    {"SetMinipageTaskId", onPage<&CMiniMapPage::SetMiniPageTaskInfo>},
    {"GetCurMinimapTaskId", call<[] { return GetTrackedTask().id; }>},
    {"GetCurMinimapTaskState", call<[] { return GetTrackedTask().state; }>},
    {"GetCurShowTaskState", call<[] { return GetTrackedTask().state; }>},
    {"TouchMinimapXunLu", call<[] { TouchControlToTask(-1, -1); }>},
    {"TouchHelpSceneLevel", onPage<&CMiniMapPage::TouchHelpSceneLevel>, {0}},
    {"NormalLevels", onPage<&CMiniMapPage::NormalLevels>},

    {"FreshTaskPage", call<FreshTaskPage>},
    {"GetTaskPageRenderTaskRect", onPage<&CTaskPage::GetTaskRenderRect>},
    {"OpenDailyActivityPointPage", openPage<CDailyActivityPointPage>},
    {"GetDailyTaskPageRenderTaskRect", call<findDailyTask>},
    {"GetCurCanFinishDailyTaskRectf", call<findTaskToHandIn>},
    {"OpenBountyMissionPage", openPage<CBountyMissionPage>},
    {"GetBountyMissionRectf", call<findBounty>, {true}},
    {"PushBackSpecialGuideIndex", onPage<&CSpecialGuidePage::PushBackSpecialGuideIndex>},

    {"g_talkbox", call<g_talkbox>, {"", ""}},
    {"CloseNpcTalkBox", closePage<NpcTalkBoxPage>},
    {"GetNpcTalkBoxSelectBtRect", onPage<&NpcTalkBoxPage::GetSelectControlRectf>},
};

}  // namespace

void bindQuests(Package& package)
{
    package.addGlobals(kGlobals);
}
