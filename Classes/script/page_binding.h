// Rows that only forward to a screen. Without the screen they do nothing and give 0, false, "" or nil.
//
//     {"BlinkSkill", onPage<&CMainScenePage::BlinkSkill>},
//     {"OpenFriendPage", openPage<CFriendPage>},
//     {"InitShoppingBlackData", fillAndOpen<CShoppingBlackPage>},
#pragma once

#include "Classes/data/json.h"
#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/script/binding.h"

namespace lua {
namespace detail {

template <auto Method, class Page, class R, class... P>
std::remove_cvref_t<R> forward(P... arguments)
{
    return CallPage(Method, arguments...);
}

template <auto Method, class Page, class R, class... P>
constexpr auto forwarder(R (Page::*)(P...))
{
    return &forward<Method, Page, R, P...>;
}
template <auto Method, class Page, class R, class... P>
constexpr auto forwarder(R (Page::*)(P...) const)
{
    return &forward<Method, Page, R, P...>;
}

template <class Page>
void close()
{
    if (Page* page = GetPage<Page>())
        page->Close();
}

template <class Page>
void fillAndOpen(const char* json)
{
    Page* page = GetPage<Page>();
    if (const Json data = Json::parse(json); page && data) {
        if constexpr (std::is_void_v<decltype(page->InitData(data))>)
            page->InitData(data);
        else if (!page->InitData(data))
            return;
        if (IsStillWanted(*page))
            page->Open();
    }
}

template <class Page>
void openWanted()
{
    if (Page* page = GetPage<Page>(); page && (page->IsVisible() || IsStillWanted(*page)))
        page->Open();
}

}  // namespace detail

// A method that the screen's own class declares.
template <auto Method>
inline constexpr Function onPage = call<detail::forwarder<Method>(Method)>;
template <class Page>
inline constexpr Function openPage = call<&OpenPage<Page>>;
// The same for one that the server's answer opens.
template <class Page>
inline constexpr Function openWanted = call<&detail::openWanted<Page>>;
template <class Page>
inline constexpr Function closePage = call<&detail::close<Page>>;
// Takes a JSON text for the screen's InitData, and opens it if it is wanted (kit/wanted.h). A text that is
// none, or that it refuses, leaves the screen closed.
template <class Page>
inline constexpr Function fillAndOpen = call<&detail::fillAndOpen<Page>>;

}  // namespace lua
