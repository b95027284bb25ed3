// All screens of the game, and the groups of them that are shown together.
//
//     if (CShopPage* shop = GetPage<CShopPage>())
//         shop->Open();
#pragma once

#include <array>
#include <memory>
#include <set>
#include <vector>

namespace ga::ui {
class Dialog;
}

#define PAGE(slot, Class, layout, holdsPlayer) class Class;
#define PLAIN_PAGE(slot, layout, holdsPlayer)
#include "Classes/screens/pages.def"

// The slot of a screen's class.
template <class Page>
struct PageSlot;
#define PAGE(slot, Class, layout, holdsPlayer) \
    template <>                                \
    struct PageSlot<Class> {                   \
        static constexpr int value = slot;     \
    };
#define PLAIN_PAGE(slot, layout, holdsPlayer)
#include "Classes/screens/pages.def"

// Makes the screens, which then belong to the UI manager, and knows them by their slots.
class CInterface {
public:
    static constexpr int kSlots = 232;

    CInterface();
    ~CInterface();
    CInterface(const CInterface&) = delete;

    // Makes the next screen and hands it out. True, with null, when all are there.
    bool init(ga::ui::Dialog*& made);
    // Deletes all dialogs, fonts and image sets of the UI manager.
    void Destroy();

    // Null for a screen that isn't written or made yet.
    template <class Page>
    Page* Get() const
    {
        return static_cast<Page*>(m_slots[PageSlot<Page>::value].page);
    }
    // The same as a dialog. One that isn't written yet is a plain one when it has a layout.
    template <class Page>
    ga::ui::Dialog* GetDialog() const
    {
        return GetDialog(PageSlot<Page>::value);
    }
    // Null for an empty slot, and for a number that is none.
    ga::ui::Dialog* GetDialog(int slot) const;

    // Whether a screen is open that holds the main player.
    bool IsPlayerNotCanMovePageVisible() const;
    // Whether anything is open besides what belongs to the main map.
    bool IsNotOnlyMainLoopPageOpen() const;

    // All but the loading screen and the effect page.
    void HideAll();
    // What belongs to a mode of the game, and nothing else.
    void ShowMainLoopPage();
    void ShowFightLoopPage();
    void ShowJingJiChangPage();
    void ShowSpiderCavePage();
    void ShowWorldBossPage();
    // Leaves the result of an overlord's fight open.
    void ShowFightFailPage();
    // Clears the main map for the mine, or brings back what belongs to the scene.
    void ShowMiningPage(bool mining);
    // Over what is open; `reset` forgets the rewards of the last time.
    void ShowForeverGuardPage(bool reset);
    // A single screen.
    void ShowAccountNumberBindingPage();
    void ShowVisitorPagePage();
    void ShowScorePage();
    void ShowPackagePage();

private:
    struct Slot {
        ga::ui::Dialog* dialog = nullptr;
        void* page = nullptr;  // the same as its own class; null for a plain dialog
    };
    struct PageDesc {
        int slot;
        const char* layout;
        bool holdsPlayer;
        std::unique_ptr<ga::ui::Dialog> dialog;
        void* page;
    };

    void InitPage();
    template <class Page>
    void describe(int slot, const char* layout, bool holdsPlayer);
    void describePlain(int slot, const char* layout, bool holdsPlayer);

    template <class... Pages>
    void show();
    template <class... Pages>
    void open();
    template <class... Pages>
    void close();
    template <class Page>
    void showAlone();

    std::array<Slot, kSlots + 1> m_slots;  // from 1 on
    std::vector<PageDesc> m_descriptions;
    size_t m_next = 0;
    std::vector<ga::ui::Dialog*> m_holdingPages;
    std::set<const ga::ui::Dialog*> m_mainLoopPages;
};

// Null while the game starts up.
CInterface* GetInterface();

// The screen of a class. Null while the game starts up, and for one that isn't written yet.
template <class Page>
Page* GetPage()
{
    const CInterface* pages = GetInterface();
    return pages ? pages->Get<Page>() : nullptr;
}

// The same as a dialog, also when it is only a layout yet.
template <class Page>
ga::ui::Dialog* GetPageDialog()
{
    const CInterface* pages = GetInterface();
    return pages ? pages->GetDialog<Page>() : nullptr;
}
