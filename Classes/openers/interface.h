// All screens of the game, and the groups of them that are shown together.
//
//     OpenPage<CWingMain>();
//     OpenPage<CShopPage>(shop);  // with what its own Open takes
//     CallPage(&CMainScenePage::BeginXuli, ms);
//     if (CallPage(&CMainScenePage::IsShowTalkEnd))
//
// They do nothing, and give 0, false, "" or null, for a screen that isn't made yet.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <type_traits>
#include <utility>
#include <vector>

#include "ga/ui/dialog.h"

enum class Hold;  // world/world_ui.h

// The slot of a class of pages.def.
template <class Page>
int PageSlot();

// Makes the screens, which then belong to the UI manager, and knows them by their slots.
class CInterface {
public:
    CInterface();
    ~CInterface();
    CInterface(const CInterface&) = delete;

    // Makes the next screen and hands it out. True, with null, when all are there.
    bool init(ga::ui::Dialog*& made);
    bool AreAllMade() const { return !m_slots.empty() && m_next == m_descriptions.size(); }
    // Deletes all dialogs, fonts and image sets of the UI manager.
    void Destroy();

    // Null for a screen that isn't made yet.
    template <class Page>
    Page* Get() const
    {
        return static_cast<Page*>(GetDialog(PageSlot<Page>()));
    }
    // The same as a dialog, for which the class needs only to be declared.
    template <class Page>
    ga::ui::Dialog* GetDialog() const
    {
        return GetDialog(PageSlot<Page>());
    }
    // Null for an empty slot, and for a number that is none.
    ga::ui::Dialog* GetDialog(int slot) const;
    // For scripts, which know every page from the start: also one that isn't made yet.
    ga::ui::Dialog* GetHandle(int slot) const;

    // What the open screens hold beyond his steering. Those for which it depends say so each time.
    Hold GetHold() const;
    // The front one of the open screens that hold this beyond his steering; null for none.
    ga::ui::Dialog* FindHolder(Hold hold) const;
    void SetHold(const ga::ui::Dialog& page, Hold hold) { m_holds[&page] = hold; }
    // Whether one is open that takes the joystick from him.
    bool IsPlayerNotCanMovePageVisible() const;
    const std::vector<ga::ui::Dialog*>& GetNotCanMoveShowPageList() const { return m_holdingPages; }
    // Whether anything is open besides what belongs to the main map.
    bool IsNotOnlyMainLoopPageOpen() const;

    // Has every page forget the role that leaves.
    void ForgetRole();

    // All but the loading screen and the effect page.
    void HideAll();
    // What belongs to the scene he is in, and nothing else: one of the groups below.
    void ShowScenePages();
    // The same below what he has open, which stays.
    void ShowScenePagesBelow();
    // What belongs to a mode of the game, and nothing else.
    void ShowMainLoopPage();
    void ShowFightLoopPage();
    void ShowJingJiChangPage();
    void ShowSpiderCavePage();
    void ShowWorldBossPage();
    // Leaves the result of an overlord's fight open.
    void ShowFightFailPage();
    // Clears the main map for the mine, or brings back what belongs to the scene, below what he has open.
    void ShowMiningPage(bool mining);
    // Over what is open; `reset` forgets the rewards of the last time.
    void ShowForeverGuardPage(bool reset);
    // A single screen.
    void ShowAccountNumberBindingPage();
    void ShowVisitorPagePage();
    void ShowScorePage();
    void ShowPackagePage();

private:
    struct PageDesc {
        int slot;
        const char* layout;  // null for one that is never made
        Hold hold;
        std::unique_ptr<ga::ui::Dialog> dialog;  // until it is made
    };

    void InitPage();
    void describePlain(int slot, const char* layout, Hold hold);

    template <class... Pages>
    void show();
    template <class... Pages>
    void open();
    template <class... Pages>
    void close();
    template <class Page>
    void showAlone();
    void showFightChat();

    std::vector<ga::ui::Dialog*> m_slots;  // from 1 on
    std::vector<PageDesc> m_descriptions;
    size_t m_next = 0;
    std::vector<ga::ui::Dialog*> m_holdingPages;
    std::map<const ga::ui::Dialog*, Hold> m_holds;  // of those that hold more than the steering
    std::set<const ga::ui::Dialog*> m_mainLoopPages;
    bool m_keepsOpen = false;  // while pages are shown below others
};

// Null while the game starts up.
CInterface* GetInterface();

// The screen of a class. Null while the game starts up.
template <class Page>
Page* GetPage()
{
    const CInterface* pages = GetInterface();
    return pages ? pages->Get<Page>() : nullptr;
}

// The same as a dialog; a plain one has nothing else.
template <class Page>
ga::ui::Dialog* GetPageDialog()
{
    const CInterface* pages = GetInterface();
    return pages ? pages->GetDialog<Page>() : nullptr;
}

// Calls a method that the screen's own class declares.
template <class Page, class Result, class... Parameters>
std::remove_cvref_t<Result> CallPage(Result (Page::*method)(Parameters...),
                                     std::type_identity_t<Parameters>... arguments)
{
    if (Page* page = GetPage<Page>())
        return (page->*method)(std::forward<Parameters>(arguments)...);
    return std::remove_cvref_t<Result>();
}
template <class Page, class Result, class... Parameters>
std::remove_cvref_t<Result> CallPage(Result (Page::*method)(Parameters...) const,
                                     std::type_identity_t<Parameters>... arguments)
{
    if (const Page* page = GetPage<Page>())
        return (page->*method)(std::forward<Parameters>(arguments)...);
    return std::remove_cvref_t<Result>();
}

// Opens a screen, also a plain one.
template <class Page>
void OpenPage()
{
    if (ga::ui::Dialog* page = GetPageDialog<Page>())
        page->Open();
}
template <class Page, class First, class... Others>
void OpenPage(First&& first, Others&&... others)
{
    if (Page* page = GetPage<Page>())
        page->Open(std::forward<First>(first), std::forward<Others>(others)...);
}

template <class Page>
bool IsPageOpen()
{
    const ga::ui::Dialog* page = GetPageDialog<Page>();
    return page && page->IsVisible();
}

// Gives whether it was open.
template <class Page>
bool ClosePage()
{
    if (!IsPageOpen<Page>())
        return false;
    GetPageDialog<Page>()->Close();
    return true;
}
