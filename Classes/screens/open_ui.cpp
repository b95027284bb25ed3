// The keywords by which scripts and guides open screens.
#include <algorithm>
#include <string_view>

#include "Classes/kit/questions.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/screens/page_classes.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/screens/tasks/taskpage.h"
#include "Classes/session/requests.h"

namespace {

constexpr int kNobodyHere = 130094;
constexpr int kTrial = 973;  // a scene

// For pages whose Open takes the popUp flag. As a template argument, the flag leaves a function
// without parameters, which fits the table. If there is no such page, nothing happens.
template <class Page, bool popUp>
void openAs()
{
    if (ga::ui::Dialog* page = GetPageDialog<Page>())
        page->Open(popUp);
}

// sample/tools/check.py lists them, too.
constexpr struct {
    // Keywords must be unique, since the search stops at the first match.
    std::string_view keyword;
    // A plain function pointer, so a lambda in a row can't capture; whatever a page needs to open
    // must be a constant written in the row.
    void (*open)();
} kScreens[] = {
    {"worldmap", [] { OpenLittleMap(1); }},
    {"msg", [] { Tell(kNobodyHere); }},
    {"npctalkbox", OpenPage<NpcTalkBoxPage>},
    {"skill", OpenPage<CSkillOrdinaryPage>},
    {"itemupgrade", OpenPage<CQianghuaPage>},
    {"xunbaoduihua", [] { OpenPage<CXunbaoDialogPage>(0, std::string(21, 'a')); }},
    {"packpage", [] { OpenPackagePage(0, 0); }},
    {"signday", OpenPage<CSignInRewardPage>},
    {"teamcopyroomselect", [] { OpenEliteCheckpointPage(); }},
    {"thearenadirect", OpenJJCPage},
    {"huodong", OpenHuodongPage},
    {"bountymission", OpenPage<CBountyMissionPage>},
    {"unionpage", OpenPage<CMyGameUnionInfoPage>},
    {"taskpage", OpenPage<CTaskPage>},
    {"dailytaskpage", openAs<CDailyActivityPointPage, false>},
    {"jiguancheng", [] { OpenPage<CBasicExercisePage>(kTrial, false); }},
    {"spirit", OpenPage<CSpriteMainPage>},
    {"allgiftbag", OpenPage<CGiftBagListPage>},
    {"unionexercisepage", OpenPage<CMyUnionExercisesPage>},
};

}  // namespace

void OpenUI(const std::string& keyword)
{
    // The match is exact, case included: "skill" finds its row, "Skill" doesn't.
    const auto screen = std::ranges::find(kScreens, keyword, [](const auto& row) { return row.keyword; });
    // An unknown or empty keyword ends here without a message, so a misspelt one in a script shows
    // itself only by the screen that stays away.
    if (screen != std::end(kScreens))
        screen->open();
}
