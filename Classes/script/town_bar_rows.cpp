// The town's two bars: that of the functions, and that of the activities.
#include "Classes/screens/hud/luaactivitypage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"

using namespace lua;

namespace {

using Bar = CMainBarPage;
using Activities = CLuaActivityPage;
using Text = const char*;

bool hasBarStopped()
{
    // A missing bar counts as not stopped, the same false as for one that is still sliding. A
    // script that waits for true therefore also waits for the bar to exist.
    const Bar* bar = GetPage<Bar>();
    return bar && !bar->IsSliding();
}

// Switches the animation on only. To switch it off, a script uses SetLuaActivityShowAnim, which
// passes on the script's own flag.
void showActivityAnim(unsigned id)
{
    if (Activities* page = GetPage<Activities>())
        page->SetShowAnim(id, true);
}

// Values in braces belong to the last parameters: a bare SetMainBarCanOperate() passes true. The
// last group of rows reaches the activities page, the others the main bar.
constexpr Row kGlobals[] = {
    {"TouchMainBarBt", onPage<&Bar::TouchFunctionBt>},
    {"SetMainBarCanOperate", onPage<&Bar::SetCanOperate>, {true}},
    {"SetBossChangeNoticeInfo", onPage<&Bar::addbosschangeinfo>},
    {"SetNotShowMainBarIcon", onPage<&Bar::SetNotShowFunctionIndex>},
    {"SetMainBarGoneNengYuGaoInfo", onPage<&Bar::SetGongNengYuGaoInfo>, {0, 0, "", ""}},
    {"PlayEffectOnMainBar", onPage<&Bar::PlayEffectOnControl>},
    {"PlayEffectOnMainBar2", onPage<&Bar::PlayEffectOnControl2>},
    {"FreshMainBarOpenFunction", onPage<&Bar::FreshFunctionOpen>},
    {"OpenMainbarCotrol", onPage<&Bar::OpenControl>},
    {"CheckMainbarOpenOver", call<hasBarStopped>},
    {"CheckMainbarOpen", onPage<&Bar::IsExpanded>},
    {"NewMailPromt", onPage<&Bar::NewMailPromt>},

    {"SetLuaActivityShowAnim", onPage<&Activities::SetShowAnim>},
    {"SetActivityControlAnim", call<showActivityAnim>},
    {"TouchActivityByID", onPage<&Activities::TouchActivityByID>},
    {"SetNotShowActivityId", onPage<&Activities::SetNotShwoActivityId>},
    {"GetActivityControlRectf", onPage<&Activities::GetActivityControlRectf>},
};

void noteNewMail()
{
    // Without the bar the notice is dropped and not kept for later.
    if (Bar* page = GetPage<Bar>())
        page->NewMailPromt();
}

// The same name also stands among the globals; this one is reached through the manager. staticCall
// fits because the function takes no manager.
constexpr Row kManager[] = {{"NewMailPromt", staticCall<noteNewMail>}};

// Scripts give more than the bar has a use for.
void push(Activities& page, unsigned id, unsigned imageSet, unsigned icon, unsigned, unsigned, Text function,
          Text, int, unsigned, unsigned growth)
{
    // The unnamed parameters have to stay, as they keep the later arguments in their places. Of
    // the ten values from the script five are used: the id, the two for the picture, the function
    // and the growth.
    page.PushBackActivityInfo(id, imageSet, icon, function, growth);
}

void pushBeside(Activities& page, unsigned id, unsigned imageSet, unsigned icon, unsigned, unsigned,
                Text function, Text, Text layout, unsigned control, int side, unsigned, unsigned growth)
{
    // Here the layout, the control and the side are passed on as well, and again the unnamed
    // values are dropped.
    page.PushBackActivityInfo2(id, imageSet, icon, function, layout, control, side, growth);
}

void refresh(Activities& page, unsigned id, unsigned imageSet, unsigned icon, unsigned, unsigned)
{
    // Only the icon changes; the last two numbers are accepted and ignored.
    page.FreshActivityIcon(id, imageSet, icon);
}

// Braced values line up with the last parameters. For push, "", 0, 45 and 5 stand for its last
// four, so growth is 5 when left out, while the 45 goes to a parameter without a use. A parameter
// added or moved in push or pushBeside needs the same change here.
constexpr Row kActivities[] = {
    {"Functioname", call<&Activities::Functioname>},
    {"PushBackActivityInfo", call<push>, {"", 0, 45, 5}},
    {"PushBackActivityInfo2", call<pushBeside>, {"", "", 0, 0, 45, 5}},
    {"FreshActivityIcon", call<refresh>},
    {"SetFunctionIconWidHid", call<&Activities::SetFunctionIconWidHid>},
    {"SetShowAnim", call<&Activities::SetShowAnim>, {true}},
    {"SetShowOut", call<&Activities::SetShowOut>, {true}},
    {"SetBeTouch", call<&Activities::SetBeTouch>, {true}},
    {"GetBeTouch", call<&Activities::GetBeTouch>},
    {"PushDiffScreenIconWidDistance", call<&Activities::PushDiffScreenIconWidDistance>},
    {"ExclamationPointTip", call<&Activities::ExclamationPointTip>},
    {"ExclamationPointTip_Any", call<&Activities::ExclamationPointTip_Any>, {true}},
};

}  // namespace

void bindTownBars(Package& package)
{
    package.addGlobals(kGlobals);
}

// Adds to the members of GameManager instead of declaring a class, so other rows for the manager
// can stand elsewhere.
void bindManagerTownBars(Package& package)
{
    package.addMembers<GameManager>(kManager);
}

// CDialogBase is named as the base, so that scripts can treat the activities page as a dialog too.
void bindActivityBar(Package& package)
{
    package.addClass<Activities, CDialogBase>("CLuaActivityPage", kActivities);
}
