/*
 * Runs the page of a lost fight, from the offer of a new life to the way home. Open takes an
 * offer, lets a script change or bar it, and starts the countdown. Then Update decides each frame:
 * a player who lives again goes back to the fight, otherwise the seconds run on towards a timed
 * revival or towards leaving. Buying only sends a request, and m_answer blocks the buttons and the
 * countdown until that is settled. m_isCountdownPending tells whether the end of the fight is
 * already counting down, which turns giving up into waiting for the settlement.
 */
#include "Classes/screens/stages/results/failpage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/results/copyactivitytallypage.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

// Here these four only serve as template arguments, to ask whether such a page is open or to close
// it.
class CExerciseFailPage;
class CExerciseScorePage;
class CFailInWorldBossPage;
class CSorcePage;

namespace {

enum Id {
    LEFT_WING = 1000,
    RIGHT_WING = 1001,
    BANNER = 1002,
    STATE = 1003,
    TITLE = 1004,
    PICTURE = 1005,
    RELIVE = 2000,
    GIVE_UP = 2001,
    COUNTDOWN = 2002,
    HELP = 2003,
};

enum Text {
    kPrice = 10017,
    kGiveUp = 10019,
    kFreeRelive = 10503,
    kRelive = 10504,
    kLacksGold = 10506,
    kSecondsToWait = 180136,
    kTitle = 180150,
    kFightEnds = 180168,
    kUseGold = 180253,
    kSecondsToGiveUp = 180276,
    kLacksMoney = 180362,
    kLacksItems = 180583,
    kItemsLeft = 180647,
};

constexpr Dress kDress[] = {
    dress::Shade(0x80000000),
    dress::Icon(LEFT_WING, 25, 22),
    dress::Picture(PICTURE, "interfacetexture/bj_7.png").Over(),
    dress::Text(GIVE_UP, kGiveUp, {.colour = kGoldText, .outline = kBlack}).Over(),
};
constexpr TextStyle kButtonText = {.colour = kGoldText, .outline = kBlack};

constexpr int kSecondsToDecide = 30;
constexpr int kEndSeconds = 5;
constexpr int kOpeningSound = 36, kReliveSound = 16, kManFalls = 14, kWomanFalls = 15;

// The server leads him out of these.
bool isLedOut()
{
    return IsTestPlace(GetCurrentSceneID());
}

// Only the settlement is still to come, or he is reading it.
bool isWon()
{
    const CDaojishiPage* banner = GetPage<CDaojishiPage>();
    const CCopyActivityTallyPage* tally = GetPage<CCopyActivityTallyPage>();
    CScene* scene = GetCurrentScene();
    // The scene is asked last, and only if neither page has shown the fight to be won.
    return (banner && banner->IsVisible() && banner->EndsFight()) || (tally && tally->IsLast()) ||
           (scene && scene->PutOffDefeat());
}

}  // namespace

void OpenFailPage(bool isTimeUp)
{
    if (CFailPage* page = GetPage<CFailPage>(); page && !page->IsVisible())
        page->Open(isTimeUp);
}

void FailedForTimeOut()
{
    if (!GetInterface() || IsPageOpen<CFailPage>())
        return;
    GetInterface()->ShowFightFailPage();
    OpenFailPage(true);
}

// Both pages are closed in any case, but only a player with no HP is revived, so a call for a
// living one does him nothing.
void ReliveByFightFail()
{
    ClosePage<CFailPage>();
    ClosePage<CFailInWorldBossPage>();
    if (CPlayer* player = GetMainPlayer(); player && player->GetHP() == 0)
        player->Relive(0, 0, 0);
}

void CFailPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    OnClick(RELIVE, kReliveSound, [this] { buy(); });
    OnClick(GIVE_UP, [this] { giveUp(); });
    OnClick(HELP, [this] {
        // Set before giveUp, and left alone by Close, so that TakeHelpRequest still finds it once
        // the page is gone.
        m_wantsHelp = true;
        giveUp();
    });
}

// A result page that is already open keeps this one away. A won fight does so too, except when
// time is up: then isWon isn't even asked.
bool CFailPage::MayOpen(bool isTimeUp)
{
    return !IsPageOpen<CSorcePage>() && !IsPageOpen<CExerciseFailPage>() &&
           !IsPageOpen<CExerciseScorePage>() && (isTimeUp || !isWon());
}

void CFailPage::Open(bool isTimeUp)
{
    if (!MayOpen(isTimeUp))
        return;
    PlayUiSoundEffect(kOpeningSound);
    ClearAllSceneGuide();
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    player->SetNotShowSkill(-1);
    player->SetShowSpirit(true);
    // Cleared before makeOffer, because the script that runs there may set it again through
    // SetFailPageNotOpen.
    m_isBarred = false;
    if (IsVisible())
        return;
    makeOffer();
    if (m_isBarred)
        return;

    m_isCountdownPending = false;  // it was that of a fight he has left
    m_isTimeUp = isTimeUp;
    if (isTimeUp) {
        m_state.Set("interfacetexture/shijiandao.png");
        Show(RELIVE, false);
    } else {
        m_state.Set(m_offer.wait ? "interfacetexture/dengdaifuhuo.png" : "interfacetexture/shibai.png");
        // Occupations 1 and 3 get the man's cry, 2 and 4 the woman's; any other number stays
        // silent.
        if (const int occupation = player->GetOcupation(); occupation >= 1 && occupation <= 4)
            PlayUiSoundEffect(occupation % 2 == 1 ? kManFalls : kWomanFalls);
        m_hasGivenUp = false;
        m_wantsHelp = false;
    }
    // An answer awaited from an earlier opening would keep the buttons disabled and the countdown
    // still.
    m_answer.reset();
    m_secondsToGiveUp = kSecondsToDecide;
    m_ticker.Restart();
    BeginPopup();
}

// The offer must be there before the script runs, and the button is shown or hidden only
// afterwards, by what m_offer says then.
void CFailPage::makeOffer()
{
    if (!GetCurrentScene() || !GetReliveCostTable())
        return;
    m_offer = GetReliveOffer(Me(), GetCurrentSceneID());
    Me().ExcuteScriptFunction("s_FailPageSetData");
    Show(RELIVE, m_offer.isAllowed);
}

void CFailPage::Close()
{
    ShowWindow(false);
    m_offer.kind = ReliveOffer::kFree;
    m_offer.cost = 0;
    m_isCountdownPending = false;
    if (CScene* scene = GetCurrentScene())
        scene->Sleep(0);
}

bool CFailPage::TakeHelpRequest()
{
    // Reading the wish also clears it, so one tap on help is served once.
    return std::exchange(m_wantsHelp, false);
}

// Sends the wish and begins to wait for its answer. The page isn't closed here: Update does that
// when it sees HP again.
void CFailPage::relive(int kind, int cost, int replaced)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (CEssentialInformation* panel = GetPage<CEssentialInformation>();
        panel && IsTrial(GetCurrentSceneID()))
        panel->KeepNotice();
    player->Relive(kind, cost, replaced);
    m_answer = AwaitAnswers();  // a dead link would leave him lying here
}

// Who has paid for his life neither leaves nor pays again before he has it.
bool CFailPage::isReliving() const
{
    // Once the answer is surely over, this turns false even if he is still dead, and he may try
    // again.
    return m_answer && !m_answer->isSurelyOver();
}

// Nor does anybody pay who is on his way home.
bool CFailPage::mayBuy() const
{
    return !isReliving() && !GetRoleState().m_awaited.isAwaited(Awaited::kSceneEntry);
}

// It stays open until he lives.
void CFailPage::buy()
{
    if (!mayBuy())
        return;
    const CPlayer& player = Me();
    const auto cost = static_cast<uint32_t>(m_offer.cost);
    // Called only when he owns less than the cost, so the subtraction can't wrap: with a cost of
    // 50 and 30 gold it reports 20. Missing money can be replaced by one gold, if he has any and
    // agrees.
    const auto lacks = [&] {
        if (m_offer.kind == ReliveOffer::kForGold)
            TNotify3(formatText(kLacksGold, cost - player.GetGold()).c_str());
        else if (m_offer.kind == ReliveOffer::kForItems)
            TNoastL(kLacksItems);
        else if (player.GetGold() == 0)
            TNoastL(kLacksMoney);
        else
            AskToPay(formatText(kUseGold, 1), 1, [this] {
                // Asked again because the question may have stood open while another revival was
                // requested or the way home began.
                if (mayBuy())
                    relive(ReliveOffer::kGoldForMoney, 0, ReliveOffer::kForMoney);
            });
    };
    // Starting from the cost itself makes every kind without a balance to look up, such as a free
    // one, affordable.
    int64_t owned = cost;
    if (m_offer.kind == ReliveOffer::kForMoney)
        owned = player.GetMoney();
    else if (m_offer.kind == ReliveOffer::kForGold)
        owned = player.GetGold();
    else if (m_offer.kind == ReliveOffer::kForItems)
        owned = player.GetGoodsAmountInBags("fuhuobi");
    // A clock runs, so whoever taps on and on wants to live.
    if (owned < cost)
        lacks();
    else
        relive(m_offer.kind, m_offer.cost, m_offer.replaced);
}

// The punishment is checked only if the end of the fight isn't counting down yet. Both this and
// leave need m_isCountdownPending, so Close, which clears it, has to come last.
void CFailPage::giveUp()
{
    if (!m_isCountdownPending)
        CheckPunish();
    leave();
    Close();
}

// Doesn't close the page by itself unless the fight resumes, so countDown can call it again every
// second until he is really gone.
void CFailPage::leave()
{
    m_hasGivenUp = true;
    CallPage(&CEnemyBossNameBarPage::SetBloodVisible, false);
    if (isTallyDue())
        resumeFight();  // his friends have won it
    else if (!isLedOut())
        ReturnToMainLoopGame();
}

// True only on a fight map outside camp battles, and only while the end is counting down.
bool CFailPage::isTallyDue() const
{
    const CScene* scene = GetCurrentScene();
    return m_isCountdownPending && scene && scene->GetIsFightMap() && !IsCampBattle(scene->GetSceneID());
}

void CFailPage::Update()
{
    // When time is up he may well be alive, so his HP closes the page only after a death.
    if (Me().GetHP() != 0 && !m_isTimeUp) {
        Me().CancelHardStraight();
        return resumeFight();
    }
    Enable(GIVE_UP, !isReliving());
    Enable(HELP, !isReliving());
    // Restarting in every frame without a link keeps the ticker from ticking, so those seconds
    // don't count against him.
    if (!IsLinkUp())
        m_ticker.Restart();  // he couldn't buy his life meanwhile
    if (m_ticker.Ticks() && !isReliving())
        countDown();
}

void CFailPage::resumeFight()
{
    // Has to be read before Close, which clears the flag it depends on.
    const bool isFightOver = isTallyDue();
    Close();
    if (!GetCurrentScene())
        return;
    GetInterface()->ShowScenePages();
    if (isFightOver)
        OpenDaoshuOver(kEndSeconds, kFightEnds, true);
}

// What it leads to comes every second until something happens.
void CFailPage::countDown()
{
    // A reference, so that the decrement reaches whichever counter is in use: the wait of the
    // offer if it has one, else the time to decide. From 30, thirty ticks bring it to 0 and the
    // next one acts.
    int& seconds = m_offer.wait ? *m_offer.wait : m_secondsToGiveUp;
    if (seconds > 0) {
        --seconds;
        return;
    }
    // The request sets m_answer, so Update calls this again only when the answer is over and he
    // still lies there.
    if (m_offer.wait)
        return relive(ReliveOffer::kTimed, 0, 0);
    leave();
}

void CFailPage::DrawGround()
{
    DrawMirroredIcon(RectOf(RIGHT_WING), 25, 22);
    DrawIcon(RectOf(BANNER), 11, 10);
    DrawPicture(RectOf(STATE), m_state.Get());
}

void CFailPage::DrawOver()
{
    DrawText(kTitle, RectOf(TITLE), {.colour = 0xFF7A401D, .scale = 1.2f, .outline = kBlack});
    // The price belongs to the button, so it goes when the button is hidden for want of
    // permission.
    if (!m_isTimeUp && Get<ga::ui::Control>(RELIVE).IsVisible())
        drawPrice(RectOf(RELIVE));
    DrawText(m_offer.wait ? formatText(kSecondsToWait, *m_offer.wait)
                          : formatText(kSecondsToGiveUp, m_secondsToGiveUp),
             RectOf(COUNTDOWN), {.outline = kBlack, .hasTags = true});
}

void CFailPage::drawPrice(const RECTF& button)
{
    constexpr int kCoin = 30, kIngot = 29, kItem = 139;
    if (m_offer.kind == ReliveOffer::kFree)
        return DrawText(kFreeRelive, button, kButtonText);
    // Free offers have returned above; whatever is neither money nor gold gets the icon of the
    // item.
    const int icon = m_offer.kind == ReliveOffer::kForMoney  ? kCoin
                     : m_offer.kind == ReliveOffer::kForGold ? kIngot
                                                             : kItem;
    DrawRun({{.text = formatText(kPrice, m_offer.cost)},
             {.icon = icon, .size = {37, 32}},
             {.text = GetStringByID(kRelive)}},
            button, kButtonText);
    if (m_offer.kind == ReliveOffer::kForItems)
        DrawText(formatText(kItemsLeft, m_offer.items), Moved(button, 0, 10 - button.Height()),
                 {.scale = 0.9f, .outline = kBlack});
}
