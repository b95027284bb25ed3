/*
 * Runs a won fight's settlement as one page with two halves; m_isInCards says which of them is
 * updated and drawn. Open resets both and starts with the sheet; a touch anywhere leads through
 * goOn to the cards, or out of the stage if there are none. Once a card of the first row is
 * picked, Update brings in the buttons to leave or fight again. Closing empties the scene's loot,
 * from which the sheet reads its rewards.
 */
#include "Classes/screens/stages/results/scorepage.h"

#include <utility>

#include "Classes/openers/interface.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/session/voice/voice.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/shared_scripts.h"
#include "ga/ui/manager.h"

class CFailPage;
class CMainScenePage;
class CMercenaryNameBarPage;
class CNameBarPage;

namespace {

enum Id {
    CARD_FRAME = 1000,
    CLOSE = 20000,
    HEADING = 20001,
    FIGHT_AGAIN = 20005,
    UNUSED = 60000,
};

constexpr unsigned kSheetControls[] = {2005, 2006, 2007, 3000, 5000, 5001, 5002, 5003, 5004,
                                       5005, 6000, 7000, 7001, 7002, 8000, 9000, 9001, 9002};
constexpr unsigned kCardControls[] = {CARD_FRAME, HEADING, 10000, 10001, 10002,
                                      10003,      10004,   10005, 10006, 10007};

constexpr unsigned kFirstPickMark = 30000;  // where the cards tell how many can be picked

constexpr int kClose = 20227;
constexpr int kOpeningSound = 35;
constexpr int kTeamFight = 4;

constexpr Dress kDress[] = {
    dress::Shade(0xD0000000),
    dress::Picture(HEADING, "interfacetexture/xuanzhejiangli.png").Over().IfShown(),
    dress::Text(CLOSE, kClose, {.colour = 0xFFFFFEF0, .scale = 1.2f}).Over().IfShown(),
};

}  // namespace

void CSorcePage::CheckShowFightAgainBt()
{
    const CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    // Only stores the answer, which Update applies to the button. Without a scene or a player it
    // is false, and a call after ForbidFightAgain overrides that.
    m_canFightAgain = scene && player && scene->GetSceneType() != kTeamFight &&
                      scene->GetSceneID() != scene_id::kWorldBoss && !scene->IsCurSceneHaveTaskDoing(player);
}

// The page

void CSorcePage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({50000, 90000, 90001});
    m_cards.Build();
    OnClick(CLOSE, [this] {
        Close();
        RunGuide("Scene_Over_Return");
    });
    OnClick(FIGHT_AGAIN, [] {
        if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
            panel->PrepareForRetry();
        FightAgain();
    });
}

void CSorcePage::Open(bool isCardsOnly)
{
    // Returns before anything is reset, and keeps isCardsOnly for the repeated call.
    if (!IsConnected())
        return GetRoleState().m_awaited.add(Awaited::kScorePage, [=, this](bool) { Open(isCardsOnly); });
    StopMusic(true);
    PlayUiSoundEffect(kOpeningSound);
    if (CPlayer* player = GetMainPlayer())
        player->KeyMoveClear();
    ClosePage<CMainScenePage>();
    ClosePage<CMercenaryNameBarPage>();
    ClosePage<CNameBarPage>();
    CallPage(&CPromptPage::Addpromptclear);

    m_isArmed = false;
    m_isInCards = false;
    m_sheet.Open();
    m_cards.Open();
    Show({CLOSE, FIGHT_AGAIN, UNUSED, 1001, 1002, 1003}, false);
    for (unsigned id = kFirstPickMark; id < kFirstPickMark + 5; ++id) {
        if (ga::ui::Control* mark = GetControl(id))
            mark->ShowWindow(false);
    }
    for (const unsigned id : kCardControls)
        Show(id, false);
    // Needed for a second settlement, as showCards hid these in the first.
    for (const unsigned id : kSheetControls)
        Show(id, true);
    ga::ui::Manager::GetInstance()->ActiveDialog(this);
    // After the general reset, since showCards turns the sheet's controls off again and deals the
    // cards that m_cards.Open has made ready.
    if (isCardsOnly) {
        m_hasRewards = true;
        showCards();
    }
    BeginPopup();
}

void CSorcePage::Close()
{
    ShowWindow(false);
    ClearRewards();
}

void CSorcePage::ClearRewards()
{
    if (CScene* scene = GetCurrentScene())
        scene->m_loot.clear();
}

void CSorcePage::showCards()
{
    m_isInCards = true;
    for (const unsigned id : kSheetControls)
        Show(id, false);
    for (const unsigned id : kCardControls)
        Show(id, true);
    m_cards.Deal();
}

void CSorcePage::goOn()
{
    // The first touch only arms the page, unless Update has armed it because the rewards are
    // complete; the next one goes on.
    if (!std::exchange(m_isArmed, true))
        return LetNextTapCount();
    if (m_hasRewards)
        showCards();
    else
        ReturnToMainLoopGame();
}

void CSorcePage::Update()
{
    ClosePage<CFailPage>();
    if (m_isInCards) {
        m_cards.Update();
    } else {
        m_sheet.Update(m_hasRewards);
        // Or-ed, so that an earlier touch isn't forgotten while rewards are still dropping.
        m_isArmed |= m_hasRewards && m_sheet.IsComplete();
    }
    if (m_cards.IsPicked(0)) {
        Show(CLOSE, true);
        Show(FIGHT_AGAIN, m_canFightAgain);
    }
}

void CSorcePage::DrawOver()
{
    // Leaves before the touch area over the whole page is offered, which would otherwise compete
    // with the cards.
    if (m_isInCards)
        return m_cards.Draw();
    m_sheet.Draw(m_hasRewards);
    Touchable(
        GetRect(), [this] { goOn(); }, Fires::OnPress);
}
