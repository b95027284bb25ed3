// The task tracker, the task page, the guides to what tasks need, and the NPC talk box.
#include "Classes/screens/hud/minimappage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/screens/openers/tasks.h"
#include "Classes/screens/tasks/taskpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/lua/talk_box.h"
#include "Classes/world/world_ui.h"

using namespace lua;

namespace {

constexpr Row kGlobals[] = {
    {"SetMinipageTaskId", onPage<&CMiniMapPage::SetMiniPageTaskInfo>},
    {"GetCurMinimapTaskId", onPage<&CMiniMapPage::GetTrackedTask>},
    {"GetCurMinimapTaskState", onPage<&CMiniMapPage::GetTrackedState>},
    {"GetCurShowTaskState", onPage<&CMiniMapPage::GetTrackedState>},
    {"TouchMinimapXunLu", call<[] { GetWorldUi().TouchControlToTask(-1, -1); }>},
    {"TouchHelpSceneLevel", onPage<&CMiniMapPage::TouchHelpSceneLevel>, {0}},
    {"NormalLevels", onPage<&CMiniMapPage::NormalLevels>},

    {"FreshTaskPage", call<[] { GetWorldUi().FreshTaskPage(); }>},
    {"GetTaskPageRenderTaskRect", onPage<&CTaskPage::GetTaskRenderRect>},
    {"PushBackSpecialGuideIndex", call<PushBackSpecialGuideIndex>},

    {"g_talkbox", call<g_talkbox>, {"", ""}},
    {"CloseNpcTalkBox", closePage<NpcTalkBoxPage>},
    {"GetNpcTalkBoxSelectBtRect", onPage<&NpcTalkBoxPage::GetSelectControlRectf>},
};

}  // namespace

void bindQuests(Package& package)
{
    package.addGlobals(kGlobals);
}
