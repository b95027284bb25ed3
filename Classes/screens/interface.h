// All screens of the game, and the groups of them that are shown together.
//
//     if (CShopPage* shop = GetPage<CShopPage>())
//         shop->Open();
#pragma once

#include <array>
#include <memory>
#include <string>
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

// The screens belong to the UI manager once they are made; here they are only known by their slots.
class CInterface {
public:
    static constexpr int kSlots = 232;

    CInterface();
    ~CInterface();
    CInterface(const CInterface&) = delete;

    // Makes the next screen and hands it out; null for one that has neither a class nor a layout yet. True
    // when none was left.
    bool init(ga::ui::Dialog*& made);
    // Deletes all dialogs, fonts and image sets of the UI manager. The registry is of no use afterwards.
    void Destroy();

    // Null for a screen that isn't written yet.
    template <class Page>
    Page* Get() const
    {
        return static_cast<Page*>(m_pages[PageSlot<Page>::value].page);
    }
    // Also a screen that is only a layout yet, as a plain dialog. Null for an empty slot.
    ga::ui::Dialog* Get(int slot) const;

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
    void ShowFightFailPage();
    // Over what is shown. `reset` forgets the rewards of the last time.
    void ShowForeverGuardPage(bool reset);
    // True clears the main map for the mine; false brings back what belongs to the scene.
    void ShowMiningPage(bool mining);
    // A single screen, in front.
    void ShowAccountNumberBindingPage();
    void ShowVisitorPagePage();
    void ShowScorePage();
    void ShowPackagePage();

private:
    struct Slot {
        ga::ui::Dialog* dialog = nullptr;
        void* page = nullptr;  // the same as its class; null for a plain dialog
        bool holdsPlayer = false;
        bool belongsToMainLoop = false;
    };
    struct PageDesc {
        int slot;
        const char* layout;
        std::unique_ptr<ga::ui::Dialog> dialog;
    };

    void InitPage();
    void close(int slot);
    void show(int slot);
    void open(int slot);
    void showAlone(int behind, int slot);
    void showFightChat(bool wanted);

    std::array<Slot, kSlots + 1> m_pages;
    std::vector<PageDesc> m_descriptions;
    size_t m_next = 0;
};

// The registry; null while the game starts up.
CInterface* GetInterface();

// The screen of a class. Null while the game starts up, and for a screen that isn't written yet.
template <class Page>
Page* GetPage()
{
    CInterface* registry = GetInterface();
    return registry ? registry->Get<Page>() : nullptr;
}
