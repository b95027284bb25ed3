// The screens by their getters and their layouts, and the groups of them.
#include "Classes/kit/by_layout.h"
#include "Classes/kit/page_art.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/page_classes.h"
#include "Classes/script/binding.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"

using namespace lua;
using ga::ui::Dialog;
using ga::ui::Manager;

namespace {

// Slot and class are template arguments, so each page gets a function of its own that a row can
// name. The handle goes out together with the page's script type, which lets scripts use it as
// that class and not just as some page.
template <int Slot, class Page>
Object pageIn(const CInterface& pages)
{
    return {pages.GetHandle(Slot), kType<Page>};
}

// pages.def expands PAGE for its pages, and #getter turns the getter's name into the key that
// scripts call. PAGE is defined anew for kPageTypes below, so pages.def has to undefine it at its
// end.
constexpr Row kGetters[] = {
#define PAGE(slot, Class, layout, holds, getter) {#getter, call<&pageIn<slot, Class>>},
#include "Classes/screens/pages.def"
    // Scripts know the class of every page but this one.
    {"GetGmPage", call<[](const CInterface& pages) { return pages.GetHandle(PageSlot<CGmPage>()); }>},
};

constexpr Type* kPageTypes[] = {
#define PAGE(slot, Class, layout, holds, getter) kType<Class>,
#include "Classes/screens/pages.def"
};

// Nobody shows a fight the bars of the town, whatever a script is used to call them by.
constexpr Row kGroups[] = {
    {"HideAll", call<&CInterface::HideAll>},
    {"ShowMainLoopPage", call<&CInterface::ShowScenePages>},
    {"ShowFightLoopPage", call<[](CInterface& pages, bool) { pages.ShowFightLoopPage(); }>, {false}},
    {"ShowAccountNumberBindingPage", call<&CInterface::ShowAccountNumberBindingPage>},
    {"ShowVisitorPagePage", call<&CInterface::ShowVisitorPagePage>},
    {"ShowScorePage", call<&CInterface::ShowScorePage>},
    {"ShowPackagePage", call<&CInterface::ShowPackagePage>},
    {"ShowFightFailPage", call<&CInterface::ShowFightFailPage>},
    {"ShowJingJiChangPage", call<[](CInterface& pages, bool) { pages.ShowJingJiChangPage(); }>},
    {"ShowSpiderCavePage", call<&CInterface::ShowSpiderCavePage>},
    {"ShowWorldBossPage", call<&CInterface::ShowWorldBossPage>},
    {"ShowForeverGuardPage", call<&CInterface::ShowForeverGuardPage>, {true}},
    {"ShowMiningPage", call<&CInterface::ShowMiningPage>},
    {"IsNotOnlyMainLoopPageOpen", call<&CInterface::IsNotOnlyMainLoopPageOpen>},
    {"IsPlayerNotCanMovePageVisible", call<&CInterface::IsPlayerNotCanMovePageVisible>},
    {"GetNotCanMoveShowPageList", call<[](CInterface& pages) { return &pages.GetNotCanMoveShowPageList(); }>},
};

// One that is closed already ends no other.
void endPopup(Dialog* dialog)
{
    // Without a dialog the call means whichever popup is running, so null ends it as well. The
    // null test has to stay before IsVisible.
    if (!dialog || dialog->IsVisible())
        Manager::GetInstance()->EndPopup();
}

// The two rows with nothing keep their names callable, because calling a global that doesn't exist
// is an error in Lua.
constexpr Row kQueries[] = {
    {"PlayPublicNotice", call<PlayPublicNotice>},
    {"GetPageControlRectf", call<GetPageControlRectf>},
    {"CheckUIPageVisible", call<CheckUIPageVisible>},
    {"GetClientWid", call<ga::graphics::GetDesignWidth>},
    {"GetClientHid", call<ga::graphics::GetDesignHeight>},
    {"GetSceneDisplayMaxW", call<GetSceneDisplayMaxW>},
    {"BeginPopup", call<[](Dialog* dialog) { Manager::GetInstance()->BeginPopup(dialog); }>},
    {"EndPopup", call<endPopup>},
    {"HideAllPage", call<[] { Manager::GetInstance()->HideAll(); }>},
    {"SetLoginPageShow", nothing<>},
    {"ActiveHint", nothing<>},
};

}  // namespace

void bindScreenQueries(Package& package)
{
    package.addGlobals(kQueries);
}

void bindPages(Package& package)
{
    // With Dialog as their base, the pages that the getters return can go where a row takes a
    // Dialog, as BeginPopup and EndPopup do. A page added to pages.def gets its getter and its
    // base without a change here.
    for (Type* page : kPageTypes)
        Package::setBase(*page, *kType<Dialog>);
    package.addClass<CInterface>("CInterface", kGetters);
    package.addMembers<CInterface>(kGroups);
}
