// The screens that are written, for whoever deals with many of them. An include here joins one to the
// registry.
#pragma once

#include "Classes/screens/interface.h"

// Common
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/common/waitingpage.h"

// Start-up
#include "Classes/screens/startup/accountbindingpage.h"
#include "Classes/screens/startup/bindnewaccountpage.h"
#include "Classes/screens/startup/gameserverlistpage.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/screens/startup/registerpage.h"
#include "Classes/screens/startup/visitoridpage.h"

// Opens a screen, also when it is only a layout yet.
template <class Page>
void OpenPage()
{
    if (ga::ui::Dialog* page = GetPageDialog<Page>())
        page->Open();
}

template <class Page>
bool IsPageOpen()
{
    const ga::ui::Dialog* page = GetPageDialog<Page>();
    return page && page->IsVisible();
}

template <class Page>
inline constexpr bool kIsWritten = requires
{
    sizeof(Page);
};

// Calls a screen that may not be written yet. Gives what `visit` returns, false without the screen.
//
//     WithPage<CPrayPage>([](auto& page) { page.Open(nullptr); });
template <class Page, class Visit>
bool WithPage([[maybe_unused]] Visit visit)
{
    if constexpr (kIsWritten<Page>) {
        Page* page = GetPage<Page>();
        if constexpr (requires { bool{visit(*page)}; })
            return page && visit(*page);
        else if (page)
            visit(*page);
    }
    return false;
}
