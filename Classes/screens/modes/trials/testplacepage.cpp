/*
 * Shows the next stage of the easy or the hard track and lets the player start it, change tracks
 * or pay to begin anew. show() takes a snapshot into m_place, sets the buttons by it and is run on
 * opening and on a change of track; drawing and the tabs then read that snapshot. The checks of
 * start() and reset() ask the player himself, so they go by his present money, stamina and counts.
 */
#include "Classes/screens/modes/trials/testplacepage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    BAND = 1001,
    CLOSE = 1002,
    PURSE_PLATE = 1008,
    PURSE = 1009,
    PICTURE = 2000,
    EASY = 2001,
    NAME = 2002,
    DESCRIPTION = 2003,
    REWARDS_HEADING = 3000,
    REWARD = 3001,
    REWARD_PITCH = 3002,
    EASY_STATE = 3004,
    HARD_STATE = 3005,
    TRACKS_NOTE = 3006,
    HARD = 3007,
    TRACKS_HEADING = 3008,
    RESETS_LEFT = 4000,
    POWER_PLATE = 4001,
    START = 4002,
    RESET = 4003,
    POWER = 4004,
};

enum Text {
    kLacksMoney = 100003,
    kResetsLeft = 100251,
    kLacksGold = 100254,
    kReallyReset = 100255,
    kReset = 100256,
    kIsDone = 124009,
    kTimeLeft = 124010,
    kHoldsTrack = 124011,
    // drawTimeLeft() adds 0, 1 and 2 to this id, so the three texts must keep consecutive numbers
    // in this order.
    kFirstOfResetTime = 124012,  // hour, minute and second, each a number
    kLacksStamina = 124023,
    kName = 180716,
    kDescription = 180717,
    kRewards = 180718,
    kTracks = 180719,
    kTracksNote = 180720,
    kBegin = 180723,
    kGoOn = 180724,
    kNeedsReset = 180852,
};

constexpr int kEasyScene = 978, kHardScene = 972;
constexpr int kHighestVip = 20;

constexpr Dress kDress[] = {
    dress::TitleBand(BAND),
    dress::Icon(PURSE_PLATE, 16, 24),
    dress::Frame(1003, "StaticNormal3"),
    dress::Frame(3003, "GroupBoxNormal"),
    dress::Picture(PICTURE, "interfacetexture/guankamap_28.jpg").Over(),
    dress::Frame(1004, "StaticNormal5").Over(),
    dress::Text(REWARDS_HEADING, kRewards, {.colour = kBlueText, .align = Align::Left}).Over(),
    dress::Frame(3009, "GroupBoxNormal").Over(),
    dress::Frame(1005, "StaticNormal3").Over(),
    dress::Text(TRACKS_HEADING, kTracks, {.colour = 0xFFFFF0EF}).Over(),
    dress::Text(TRACKS_NOTE, kTracksNote, {.colour = 0xFFCCC3BA, .scale = 0.9f}).Over(),
    dress::Icon(POWER_PLATE, 25, 0).Over(),
};

// What keeps him from a track: that it is closed, or that one of the two is done.
struct Track {
    unsigned tab;
    unsigned icon;  // of image set 13
    unsigned state;
    // This and the next two are text ids, of which drawTrack() shows at most one beside the tab.
    int isClosed;
    int isEasyDone;
    int isHardDone;
};
// Indexed by the bool for hard, so the easy row must stay first.
constexpr Track kTrackTable[] = {{EASY, 42, EASY_STATE, 180935, 180936, 180721},
                                 {HARD, 43, HARD_STATE, 180938, 180722, 180939}};

}  // namespace

int GetPlaceDiffState()
{
    return CallPage(&CTestPlacePage::IsHard);
}

void CTestPlacePage::Build()
{
    Furnish({.close = CLOSE, .purse = PurseBoxes(PURSE)});
    Wear(kDress);
    OnClick(START, [this] { start(); });
    OnClick(RESET, [this] { reset(); });
}

void CTestPlacePage::Open()
{
    // The track last shown is asked for again, since m_place outlives the closing. Without a
    // player or a place nothing pops up.
    if (show(m_place.isHard))
        BeginPopup();
}

bool CTestPlacePage::show(bool wantsHard)
{
    const CPlayer* player = GetMainPlayer();
    auto place = player ? GetTrialPlace(*player, wantsHard) : std::nullopt;
    if (!place)
        return false;
    // From here on place is moved from, so the lines below must read m_place.
    m_place = std::move(*place);
    m_rewards.Set(m_place.rewards);
    Enable(START, m_place.canStart);
    // isOver has to be asked first, as drawTimeLeft() then writes at this button's place. Of the
    // others, a place that can't be started counts as done, and stage 1 begins where later ones go
    // on.
    SetText(START, m_place.isOver      ? ""
                   : !m_place.canStart ? GetStringByID(kIsDone)
                                       : GetStringByID(m_place.stage == 1 ? kBegin : kGoOn));
    // The price counts here by being there, not by its amount: a reset for 0 shows the button too.
    Show(RESET, m_place.canReset && GetTrialResetPrice(*player));
    m_mostResets = cellNumber(GetVipListTable(), kHighestVip, "resetNum");
    return true;
}

// What its buttons do

void CTestPlacePage::choose(bool hard)
{
    if (hard == m_place.isHard)
        return;
    // Tracks can be changed at stage 1 only. Later, while the stage is below kStages, he is told
    // that he is bound to his track.
    if (m_place.stage == 1)
        show(hard);
    else if (m_place.stage < TrialPlace::kStages)
        TNotify(kHoldsTrack);
}

void CTestPlacePage::start()
{
    const CPlayer& player = Me();
    // With 0 against 1 he is sent to reset first; with 1 against 1 he may go on.
    if (player.GetVarInt("Day_Buy_SLZD_NUM") < player.GetVarInt("ProvingGround_num"))
        TNotify(kNeedsReset);
    else if (int64_t{player.GetMoney()} < GetTrialMoney(player, m_place))
        TNotify(kLacksMoney);
    else if (GetStamina() < GetTrialStamina(player, m_place))
        TNotify(kLacksStamina);
    else if (HasPausedToPay())
        EnterScene(m_place.isHard ? kHardScene : kEasyScene);
}

void CTestPlacePage::reset()
{
    const auto price = GetTrialResetPrice(Me());
    const auto lacks = [] { Ask(kLacksGold, [] { OpenCShoppingMallPage(0); }); };
    // A missing price has to end this before it is read. For lack of gold, MayPay is given the
    // question that leads to the shop.
    if (!price || !MayPay(Me().GetGold(), *price, lacks))
        return;
    // A free reset skips the question; any other price is confirmed first.
    if (*price == 0)
        beginAnew();
    else
        AskToPay(formatText(kReallyReset, *price), *price, [this] { beginAnew(); });
}

// On the easy track.
void CTestPlacePage::beginAnew()
{
    // Open() hands this flag to show(), so the next opening asks for the easy track. The rest of
    // m_place stays as it was until then.
    m_place.isHard = false;
    if (CPlayer* player = GetMainPlayer())
        player->BuyPlaceNum();
}

// Drawing

void CTestPlacePage::DrawOver()
{
    DrawDigits(m_place.power, RectOf(POWER), {.step = 1});
    const RECTF& reward = RectOf(REWARD);
    // The pitch spans a cell and the gap after it: a pitch of 90 with a cell of 80 leaves 10.
    m_rewards.Draw(reward, {.gap = RectOf(REWARD_PITCH).Width() - reward.Width(),
                            .cell = {.inset = 4, .count = CountStyle::None}});
    constexpr TextStyle kLine = {.colour = kGoldText, .align = Align::Left, .hasTags = true};
    DrawText(formatText(kName, GetStringByID(m_place.name)), RectOf(NAME), kLine);
    DrawText(formatText(kDescription, GetStringByID(m_place.description)), RectOf(DESCRIPTION), kLine);
    drawTrack(false);
    drawTrack(true);
    drawButtons();
    if (m_place.isOver)
        drawTimeLeft();
}

void CTestPlacePage::drawTrack(bool hard)
{
    const Track& track = kTrackTable[hard];
    const bool isOpen = hard ? m_place.isHardOpen : m_place.isOldEnough;
    const bool isDone = hard ? m_place.isHardDone : m_place.isEasyDone;
    const RECTF& tab = RectOf(track.tab);
    DrawIcon(tab, 13, track.icon, kWhite, !isOpen && !isDone);
    if (hard == m_place.isHard)
        m_flash.Draw(Grow(tab, 5));
    // A tab that is closed or done takes no taps, so choose() isn't reached from it.
    if (isOpen && !isDone)
        Touchable(
            tab, [this, hard] { choose(hard); }, Fires::OnTap, kButtonSound);
    // One finished track marks both tabs if both are open: with easy done, the easy tab shows
    // 180936 and the hard one 180722. Easy is asked first, so it wins if both are done. 0 stands
    // for no text.
    const int state = !isOpen              ? track.isClosed
                      : m_place.isEasyDone ? track.isEasyDone
                      : m_place.isHardDone ? track.isHardDone
                                           : 0;
    if (state != 0)
        DrawText(state, RectOf(track.state), {.colour = 0xFF808080, .align = Align::Left});
}

void CTestPlacePage::drawButtons()
{
    // show() decides whether the button is seen; its label and the count follow it, so that
    // neither hangs there alone.
    if (Get<ga::ui::Control>(RESET).IsVisible()) {
        constexpr TextStyle kStyle = {.colour = 0xFFFFD4AE};
        const int64_t done = GetMyVarInt("Day_Buy_SLZD_NUM");
        const RECTF& left = RectOf(RESETS_LEFT);
        // The count is read anew at each drawing: with 5 at most and 2 done, 3 are left.
        DrawText(formatText(kResetsLeft, m_mostResets - done),
                 RECTF{left.left, left.right, left.top, left.top + TextHeight(kStyle)}, kStyle);
        DrawText(kReset, RectOf(RESET), kStyle);
    }
    if (m_place.canStart)
        m_glow.Draw(RectOf(START));
}

// Until the server counts anew.
void CTestPlacePage::drawTimeLeft()
{
    constexpr int kDay = 24 * 3600;
    const tm* now = GetServerClock().localTime();
    if (!now)
        return;
    int64_t resetAt = 0;
    // Builds seconds of the day, one part at a time: 5, 30 and 0 give 5, then 330, then 19800.
    for (int i = 0; i < 3; ++i)
        resetAt = 60 * resetAt + ga::math::str2int32(GetStringByID(kFirstOfResetTime + i));
    // In C++ the remainder of a negative number is negative, hence the added day and the second
    // remainder. For a reset at 19800 and a clock at 20:00:00, -52200 becomes 34200, shown as 09,
    // 30 and 00.
    const int64_t left =
        ((resetAt - (now->tm_hour * 60 + now->tm_min) * 60 - now->tm_sec) % kDay + kDay) % kDay;
    const auto twoDigits = [](int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    DrawText(formatText(kTimeLeft, twoDigits(left / 3600), twoDigits(left / 60 % 60), twoDigits(left % 60)),
             Moved(RectOf(START), 20, 0), {.colour = kWhite, .scale = 0.8f});
}
