/*
 * Makes the dialogs one at a time, hands each to the UI manager and from then on knows them by
 * plain pointers under their slot numbers. Descriptions come first, each call of init turns one of
 * them into a live dialog, and GetDialog finds it afterwards. The groups of pages begin with
 * HideAll and then show or open their own, while ShowScenePages picks the group from the game's
 * state and the scene. m_keepsOpen switches HideAll off for a moment, so that a group can be laid
 * out beneath open popups.
 */
#include "Classes/openers/interface.h"

#include <ranges>

#include "Classes/kit/page.h"
#include "Classes/kit/taps.h"
#include "Classes/kit/wanted.h"
#include "Classes/lua/handles.h"
#include "Classes/openers/hud.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/modes/events/foreverguardpage.h"
#include "Classes/screens/modes/events/miningpage1.h"
#include "Classes/screens/modes/events/suppliesplunderedpage.h"
#include "Classes/screens/modes/events/suppliestoescortpage.h"
#include "Classes/screens/page_classes.h"
#include "Classes/screens/social/partners/mercenarynamebarpage.h"
#include "Classes/screens/social/teams/myteamminipage.h"
#include "Classes/screens/world_screens.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/ui/layout.h"
#include "ga/ui/manager.h"
#include "platform/files.h"

using ga::ui::Dialog;
using ga::ui::Manager;

CInterface* GetInterface()
{
    return GameManager::GetInstance()->m_pInterface;
}

CInterface::CInterface()
{
    SetWorldUi(&GetWorldScreens());
    InitPage();
    // Set last, so GetInterface doesn't give out this object while InitPage is still at work.
    GameManager::GetInstance()->m_pInterface = this;
}

CInterface::~CInterface()
{
    ForgetWishes();
    ForgetAllTaps();
    // Cleared only after wishes and taps are forgotten; until then GetInterface still finds this
    // object.
    GameManager::GetInstance()->m_pInterface = nullptr;
    SetWorldUi(nullptr);
    lua::forget(this);
}

// Making the screens

void CInterface::describePlain(int slot, const char* layout, Hold hold)
{
    // Without its file the layout is stored as null and init passes over the entry. The dialog
    // object exists all the same, so GetHandle can return it. Only the pointer to the name is
    // kept, so the text must outlive the description.
    const bool hasLayout = platform::files::exists(ga::ui::LayoutPath(layout));
    m_descriptions.push_back({slot, hasLayout ? layout : nullptr, hold, std::make_unique<Dialog>()});
}

// Makes at most one dialog per call, so a caller repeats it until it returns true. Entries without
// a layout are skipped within the same call and never get a slot.
bool CInterface::init(Dialog*& made)
{
    made = nullptr;
    while (m_next < m_descriptions.size() && !m_descriptions[m_next].layout)
        ++m_next;
    if (m_next == m_descriptions.size()) {
        HideAll();
        return true;
    }
    // A reference into m_descriptions, so nothing may be added to that list while Create runs.
    PageDesc& next = m_descriptions[m_next++];
    // A page's start script may ask for it.
    m_slots.resize(std::max<size_t>(m_slots.size(), next.slot + 1));
    m_slots[next.slot] = next.dialog.get();
    next.dialog->Create(next.layout);
    // The move leaves next.dialog null, which tells GetHandle to look in m_slots instead. The
    // pointer stored there stays good, as only the owner changes.
    made = Manager::GetInstance()->AddDialog(std::move(next.dialog));
    made->ShowWindow(false);
    // Those that hold him for a moment leave the joystick in his hand.
    if (next.hold == Hold::Steering || next.hold == Hold::Result)
        m_holdingPages.push_back(made);
    // A Result page is thus entered twice: among m_holdingPages, and in m_holds as an Errand. A
    // Steering page is only in the first, a Nothing page in neither.
    if (next.hold != Hold::Steering && next.hold != Hold::Nothing)
        SetHold(*made, next.hold == Hold::Result ? Hold::Errand : next.hold);
    return false;
}

void CInterface::Destroy()
{
    // The manager owns the dialogs, so each pointer to them has to go before it deletes them.
    m_slots = {};
    m_holdingPages.clear();
    m_holds.clear();
    m_mainLoopPages.clear();
    Manager::GetInstance()->Destroy();
}

Dialog* CInterface::GetDialog(int slot) const
{
    // Slot 0 counts as no slot, and m_slots only reaches up to the highest slot made so far, hence
    // both bounds.
    return slot > 0 && slot < std::ssize(m_slots) ? m_slots[slot] : nullptr;
}

// Works before a page is made, too: until init moves the dialog out, its description still owns
// it.
Dialog* CInterface::GetHandle(int slot) const
{
    const auto page = std::ranges::find(m_descriptions, slot, &PageDesc::slot);
    return page != m_descriptions.end() && page->dialog ? page->dialog.get() : GetDialog(slot);
}

// The strongest hold among visible pages, by the order of the enum's values. Hidden pages keep
// their entry in m_holds, so visibility decides.
Hold CInterface::GetHold() const
{
    Hold most = Hold::Nothing;
    for (const auto& [page, hold] : m_holds) {
        if (page->IsVisible())
            most = std::max(most, hold);
    }
    return most;
}

// Goes through the manager's list rather than m_holds, because the list has the front dialog
// first. The hold must match exactly; a stronger one doesn't count.
Dialog* CInterface::FindHolder(Hold hold) const
{
    const std::vector<Dialog*> dialogs = Manager::GetInstance()->GetDialogList();
    const auto holder = std::ranges::find_if(dialogs, [&](const Dialog* page) {
        const auto held = m_holds.find(page);
        return held != m_holds.end() && held->second == hold && page->IsVisible();
    });
    return holder != dialogs.end() ? *holder : nullptr;
}

bool CInterface::IsPlayerNotCanMovePageVisible() const
{
    return std::ranges::any_of(m_holdingPages, &Dialog::IsVisible);
}

bool CInterface::IsNotOnlyMainLoopPageOpen() const
{
    return std::ranges::any_of(Manager::GetInstance()->GetDialogList(), [this](const Dialog* dialog) {
        // The set is empty until ShowMainLoopPage has run once; before that, any visible dialog
        // counts.
        return dialog->IsVisible() && !m_mainLoopPages.contains(dialog);
    });
}

void CInterface::ForgetRole()
{
    ForgetWishes();
    for (Dialog* dialog : m_slots) {
        // Empty slots and plain dialogs both come out of the cast as null and are passed over.
        if (auto* page = dynamic_cast<Page*>(dialog))
            page->ForgetRole();
    }
}

// Groups

template <class... Pages>
void CInterface::show()
{
    for (Dialog* page : {GetDialog<Pages>()...}) {
        if (page)
            page->ShowWindow(true);
    }
}

template <class... Pages>
void CInterface::open()
{
    for (Dialog* page : {GetDialog<Pages>()...}) {
        if (page)
            page->Open();
    }
}

template <class... Pages>
void CInterface::close()
{
    for (Dialog* page : {GetDialog<Pages>()...}) {
        // Close isn't called on hidden pages, unlike Open and ShowWindow above, which run whatever
        // the page's state.
        if (page && page->IsVisible())
            page->Close();
    }
}

template <class Page>
void CInterface::showAlone()
{
    show<Page>();
    if (Dialog* page = GetDialog<Page>())
        Manager::GetInstance()->ActiveDialog(page);
}

void CInterface::HideAll()
{
    if (m_keepsOpen)
        return;
    // These go through their own Close while they are still visible; after the manager's HideAll,
    // close would skip them.
    close<NpcTalkBoxPage, CGodGirlGuidePage, CSpecialEffectPage, CQuvLandPage, CLoginPage, CSelectRolePage>();
    const auto isVisible = [](const Dialog* page) { return page && page->IsVisible(); };
    // Both have to be read before everything is hidden, as they decide what is shown again below.
    const bool isLoading = isVisible(GetDialog<CWaitingEnterScenePage>());
    const bool hasEffect = isVisible(GetDialog<CEffectPage>());
    Manager::GetInstance()->HideAll();
    if (isLoading)
        show<CWaitingEnterScenePage>();
    if (hasEffect)
        show<CEffectPage>();
}

void CInterface::ShowScenePages()
{
    const E_GAMESTATE state = GetGameState();
    if (state == E_JINGJICHANG)
        return ShowJingJiChangPage();
    if (state == E_SPIDERCAVE)
        return ShowSpiderCavePage();
    if (state != E_FIGHTLOOP)
        return ShowMainLoopPage();

    // What only its script has opened comes back, too.
    const CScene* scene = GetCurrentScene();
    // A scene that is missing or still loading counts as 0, not by its number.
    const int id = scene && scene->GetIsSceneLoadFinish() ? GetCurrentSceneID() : 0;
    if (IsTreasureHunt(id)) {
        HideAll();
        if (Dialog* board = GetDialog<CXunBaoMainPage>())
            board->BeginPopup();
        return;
    }
    id == scene_id::kWorldBoss ? ShowWorldBossPage() : ShowFightLoopPage();
    if (id == scene_id::kEternalGuard)
        ShowForeverGuardPage(false);
}

void CInterface::ShowScenePagesBelow()
{
    // Collected before the group is shown. With at least one visible popup, HideAll does nothing
    // during ShowScenePages, so other open pages stay as well; with none, the group replaces
    // everything as usual.
    std::vector<Dialog*> open = Manager::GetInstance()->GetDialogList();
    std::erase_if(open, [](const Dialog* page) { return !page->IsVisible() || !page->IsPopUpDlg(); });
    m_keepsOpen = !open.empty();
    ShowScenePages();
    m_keepsOpen = false;
    // Each activated dialog comes to the front, so going from back to front restores the order: of
    // A before B, B is raised first and A ends on top.
    for (Dialog* page : open | std::views::reverse)
        Manager::GetInstance()->ActiveDialog(page);
}

void CInterface::ShowMainLoopPage()
{
    HideAll();
    // Called directly, since HideAll has usually hidden the bar by now and close would pass it
    // over.
    if (Dialog* fightBar = GetDialog<CNameBarPage>())
        fightBar->Close();  // what it was told for the last fight doesn't hold for the next
    show<CSimpleInfoPage>();
    open<CMiniMapPage>();
    ResetMainBarPage();
    show<CMainBarPage, CChatPage, CLuaActivityPage>();
    open<CMyTeamMiniPage>();
    show<CPublicNotifyPage>();
    open<CEssentialInformation>();
    CallPage(&CMercenaryNameBarPage::Reset);
    if (const CGameNotifyPage* notice = GetPage<CGameNotifyPage>(); notice && notice->m_bHasNotify)
        open<CGameNotifyPage>();
    open<CSpecialGuidePage, CQuickChangeEquip, CQuickGetGift, CRedPacketNotifyPage>();
    // At most one of these two opens; the plundered page is asked first.
    if (CallPage(&CSuppliesPlunderedPage::IsEnterScene))
        open<CSuppliesPlunderedPage>();
    else if (CallPage(&CSuppliesToEscortPage::IsEnterScene))
        open<CSuppliesToEscortPage>();

    // Replaced as a whole on each call. It also names pages that may not be open now, such as
    // CPromptPage, so that they don't count in IsNotOnlyMainLoopPageOpen when they appear later.
    m_mainLoopPages = {GetDialog<CSimpleInfoPage>(),       GetDialog<CMiniMapPage>(),
                       GetDialog<CMainBarPage>(),          GetDialog<CChatPage>(),
                       GetDialog<CLuaActivityPage>(),      GetDialog<CMyTeamMiniPage>(),
                       GetDialog<CPublicNotifyPage>(),     GetDialog<CEssentialInformation>(),
                       GetDialog<CGameNotifyPage>(),       GetDialog<CSpecialGuidePage>(),
                       GetDialog<CQuickChangeEquip>(),     GetDialog<CQuickGetGift>(),
                       GetDialog<CRedPacketNotifyPage>(),  GetDialog<CSuppliesPlunderedPage>(),
                       GetDialog<CSuppliesToEscortPage>(), GetDialog<CPromptPage>()};

    // Only there he can stop.
    if (CallPage(&CMiningPage1::ComeBack))
        ShowMiningPage(true);
}

void CInterface::ShowFightLoopPage()
{
    // Builds on the cave's group, which also does the hiding, so it has to come before anything is
    // shown here.
    ShowSpiderCavePage();
    show<CEnemyBossNameBarPage>();
    showFightChat();
    const CScene* scene = GetCurrentScene();
    const CPlayer* player = GetMainPlayer();
    // The mercenary bar needs a scene of type 0 and a positive variable; a missing scene or player
    // leaves it out.
    if (scene && player && scene->GetSceneType() == 0 && player->GetVarInt("mainbar_hicon_2") > 0)
        open<CMercenaryNameBarPage>();
    open<CTeammemberNameBarPage>();
}

void CInterface::ShowJingJiChangPage()
{
    HideAll();
    open<CMainScenePage, CEssentialInformation>();
}

void CInterface::ShowSpiderCavePage()
{
    HideAll();
    // Rest comes before the bar is shown again.
    CallPage(&CNameBarPage::Rest);
    open<CMainScenePage>();
    show<CNameBarPage>();
    open<CEssentialInformation>();
}

void CInterface::ShowWorldBossPage()
{
    ShowSpiderCavePage();
    show<CWorldBossRankPage>();
    showFightChat();
}

// Where several players fight side by side.
void CInterface::showFightChat()
{
    const CScene* scene = GetCurrentScene();
    if (scene && (scene->GetSceneType() == 4 || IsMeInActivityScene(kOverlordActivity, scene->GetSceneID())))
        open<CFightSceneChatPage>();
    else
        close<CFightSceneChatPage>();
}

void CInterface::ShowFightFailPage()
{
    const Dialog* result = GetDialog<CBaWangCaculatePage>();
    if (!result || !result->IsVisible())
        HideAll();
}

void CInterface::ShowMiningPage(bool mining)
{
    if (!mining)
        return ShowScenePagesBelow();
    // Hidden with ShowWindow rather than Close; the rest of the main map's pages stay as they are.
    for (Dialog* page : {GetDialog<CMiniMapPage>(), GetDialog<CMainBarPage>(), GetDialog<CLuaActivityPage>(),
                         GetDialog<CSimpleInfoPage>()}) {
        if (page)
            page->ShowWindow(false);
    }
}

void CInterface::ShowForeverGuardPage(bool reset)
{
    CallPage(&CForeverGuardPage::SetReset, reset);
    open<CForeverGuardPage>();
}

void CInterface::ShowAccountNumberBindingPage()
{
    HideAll();
    // HideAll closes this page if it was visible, so it is opened afresh, and the binding page is
    // then raised over it.
    open<CSelectRolePage>();
    showAlone<CAccountBindingPage>();
}

void CInterface::ShowVisitorPagePage()
{
    HideAll();
    open<CSelectRolePage>();
    showAlone<CVisitorIDPage>();
}

void CInterface::ShowScorePage()
{
    HideAll();
    showAlone<CSorcePage>();
}

void CInterface::ShowPackagePage()
{
    HideAll();
    showAlone<CPackagePage>();
}
