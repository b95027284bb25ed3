/*
 * Runs the page of a tower that is climbed floor by floor, with its progress, coming rewards and
 * ways on. Open copies the progress from the player's T_ variables into members, which the drawing
 * methods then read: m_best for floors reached, m_floor for where he stands. Sweep and reset only
 * send a script call; the page changes when OnceChallenge or ResetChallenge brings the answer. A
 * granted sweep is played by Update through sweepOn, which moves m_floor up to m_sweepEnd, and
 * endSweep then shows the gains and goes on climbing where that is possible.
 */
#include "Classes/screens/modes/trials/endlesstrialpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;

class CEndlessTrialRewardPage;

namespace {

enum Id {
    CLOSE = 1007,
    RESETS = 1008,
    FIRST_TAB = 2000,
    SECOND_TAB = 2001,
    ALL_REWARDS = 3000,
    GO_ON = 3002,
    START = 3003,
    SWEEP = 3004,
    RESET = 3005,
    TOWER = 4000,
    MARKERS = 4001,
    STEPS = 5000,
    PURSE = 6000,
    CONDITION = 7000,
    REWARD_FLOORS = 7001,
    REWARDS = 7003,
    BEST = 8001,
};

enum Text {
    kAtTop = 10189,
    kReset = 10504,
    kResetsLeft = 10726,
    kNoStamina = 10864,
    kNoCondition = 10969,
    kSweptToTop = 11257,
    kResetPrice = 14403,
    kSweep = 14404,
    kCannotSweep = 14405,
    kForGold = 14407,
    kForMoney = 14408,
    kNotNow = 39601,
    kSweepTitle = 39603,
    kReallySweep = 39604,
    kLacksVip = 120165,
    kNothingToSweep = 120535,
    kTooLowToSweep = 120536,
};
// The order matters in both lists: refuse() takes the server's answer as a place counted from 1,
// so answer 2 to a reset gives 120162.
constexpr int kSweepRefused[] = {120159, 120160, 120161, 120202};
constexpr int kResetRefused[] = {120159, 120162};

constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::Frame(1000, "GroupBoxNormal"),
    dress::Frame(1001, "StaticNormal3"),
    dress::Frame(1002, "StaticNormal3"),
    dress::Frame(CONDITION, "StaticNormal5"),
    dress::TitleBand(1005),
    dress::Icon(TOWER, 6, 10),
    dress::Icon(4005, 6, 13),
    dress::Icon(4006, 6, 5),
    dress::Icon(4007, 6, 5),
    dress::Icon(4008, 16, 25),
    dress::Icon(8000, 10, 2),
};

// Rows of the table of VIP rights
constexpr int kMayReset = 10, kMaySweepForGold = 11;
// Serves the label of the button alone; reset() sends no price with its call.
constexpr int kGoldToReset = 200;
// T_SHOWFLOOR may be up to 59 for a climb; from 60 on he counts as being at the top.
constexpr int kLastOfClimb = 59;
constexpr int kSecondsOfRest = 600;

constexpr int kSegments = 6, kFloorsOfSegment = 12;
constexpr float kSegmentsToScroll = 4.25f;
constexpr unsigned kReached = 25, kAhead = 26, kLocked = 38;  // icons of image set 5
constexpr int kPlacesOfFloor = 3;
// Where the small steps of a segment stand; -1 is the last one of the segment below.
constexpr int kStepFloors[] = {1, 2, 4, 5, 7, 8, 10, -1};

// Since he entered the tower last; none before he has.
int64_t secondsSinceEntry()
{
    // Read as unsigned, so that a time past the range of a signed int does not turn negative. The
    // difference is then taken in 64 bits.
    const auto last = static_cast<unsigned>(GetMyVarInt("T_LAST_ENTER"));
    // Without an entry the full rest is returned, so callers that compare with kSecondsOfRest find
    // it over.
    return last == 0 ? kSecondsOfRest : int64_t{GetServerClock().calendar()} - last;
}

// Tells him which VIP level he needs.
bool lacksVip(int right)
{
    const CPlayer* player = GetMainPlayer();
    const int needed = cellNumber(GetVipFunctionTable(), right, "vip_level");
    // Two cases share this return: without a player it gives true, so the caller stops in silence,
    // and with a sufficient level it gives false.
    if (!player || player->GetVipLevel() >= needed)
        return !player;
    TNotify3(formatText(kLacksVip, needed).c_str());
    return true;
}

// Not a bare test: it also tells the player, so call it only in reply to something he did.
// endSweep compares the floor itself because it has another text to show.
bool isAtTop()
{
    if (GetMyVarInt("T_SHOWFLOOR") <= kLastOfClimb)
        return false;
    TNoastL(kAtTop);
    return true;
}

// The common end of start() and endSweep(). It needs no page, so it can hand itself to IsKeptHere.
void climb()
{
    CPlayer* player = GetMainPlayer();
    if (player && !IsKeptHere(climb))
        player->ContinueTower();
}

// Answers outside the list, negative ones included, are passed over without a message.
template <size_t Count>
void refuse(const int (&texts)[Count], int answer)
{
    if (answer >= 1 && answer <= std::ssize(texts))
        TNotify(texts[answer - 1]);
}

}  // namespace

void CEndlessTrialPage::Build()
{
    Center();
    Wear(kDress);
    Show(3001, false);
    MakeInert({1005, TOWER, BEST, 8000});
    for (unsigned i = 0; i < 4; ++i)
        MakeInert({MARKERS + i});
    // There are sixteen step controls but only eight entries in kStepFloors, so 5008 to 5015 stay
    // hidden. drawSegment goes by the same size.
    for (unsigned i = 0; i < 16; ++i) {
        MakeInert({STEPS + i});
        Show(STEPS + i, i < std::size(kStepFloors));
    }
    m_purse.Place(PurseFields(PURSE, Purse::Early::DoesNothing).Scaled(1));
    m_strip.Place(TOWER, Axis::Up);
    // Only the close button forgets that he went on from here. Other callers of Close(), such as
    // showAllRewards(), leave m_hasEntered as it is.
    OnClose(CLOSE, kCloseSound, [this] {
        m_hasEntered = false;
        Close();
    });
    OnTap(START, [this] { start(); });
    OnClick(GO_ON, [this] { goOn(); });
    OnTap(SWEEP, [this] { askToSweep(); });
    OnTap(RESET, [this] { reset(); });
}

// Opening

void CEndlessTrialPage::Open()
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    PlayUiSoundEffect(kOpenSound);
    if (!GetTowerrewardTable() || !GetGoodsTable())
        return;
    m_sweep = {};
    m_tab = 0;
    m_best = GetMyVarInt("T_MAXFLOOR");
    m_floor = GetMyVarInt("T_SHOWFLOOR");
    // A stored 0 means that no floor has been set yet. Floors count from 1, so the page takes 1
    // and has the script save it too.
    if (m_floor == 0) {
        m_floor = 1;
        callIn(GetPublicScript(), "s_savevarint", "T_SHOWFLOOR", 1, 1);
    }
    m_sweepEnd = m_best / kFloorsToReward * kFloorsToReward;
    // Has to come before the strip is placed, because it sets m_isClimbing, which decides whether
    // the offset follows m_floor or m_best.
    showButtons();

    const float height = RectOf(TOWER).Height();
    m_strip.SetMaxOffset(kSegmentsToScroll * height);
    // The whole-number division comes before the cast, so the strip starts at the foot of a
    // segment: floor 30 gives 30 / 12 = 2, two heights up.
    m_strip.SetOffset(static_cast<float>((m_isClimbing ? m_floor : m_best) / kFloorsOfSegment) * height);
    m_marker.Restart();

    const int condition = GetTowerFloor(m_floor).condition;
    SetText(CONDITION, GetStringByID(condition != 0 ? condition : int{kNoCondition}));
    showRewards(m_best);
    player->ExcuteScriptFunction("c_check_wujinzhitatili", 0);
    BeginPopup();
}

void CEndlessTrialPage::showButtons()
{
    const int entries = GetMyVarInt("T_ENTER_COUNT");
    m_isClimbing = entries != 0;
    // He rests only if he has entered, TOWER_CONTINUE is 1 and fewer than 600 seconds have gone
    // by. The result is kept in m_rests until Open or ResetChallenge calls this again.
    m_rests = m_isClimbing && GetMyVarInt("TOWER_CONTINUE") == 1 && secondsSinceEntry() < kSecondsOfRest;
    Show(START, !m_isClimbing);
    Enable(START, !m_isClimbing);
    Show(GO_ON, m_isClimbing);
    Enable(GO_ON, m_isClimbing && !m_rests);
    Show(SWEEP, true);
    Enable(SWEEP, true);
    const bool mayReset = entries >= 1 && VipShows(kMayReset);
    const bool hasReset = GetMyVarInt("T_RESET_NUM") != 0;
    Show(RESET, mayReset && !hasReset);
    Enable(RESET, mayReset && !hasReset);
    // The count stays in view after the reset is used up and then reads 0, while the button itself
    // goes.
    Show(RESETS, mayReset);
    Enable(RESETS, mayReset);
    SetText(RESETS, formatText(kResetsLeft, hasReset ? 0 : 1));
}

void CEndlessTrialPage::showRewards(int best)
{
    // A best that lies exactly on a reward floor moves on to the following one. The upper bound
    // leaves room for the second side, which shows a floor kFloorsToReward higher and so never
    // passes kTowerTop.
    const int next = std::clamp((best / kFloorsToReward + 1) * kFloorsToReward, kFloorsToReward,
                                kTowerTop - kFloorsToReward);
    for (unsigned side = 0; side < m_rewards.size(); ++side) {
        RewardFloor& shown = m_rewards[side];
        shown.floor = next + static_cast<int>(side) * kFloorsToReward;
        SetText(REWARD_FLOORS + side, std::to_string(shown.floor));
        const TowerFloor floor = GetTowerFloor(shown.floor);
        shown.prizes.clear();
        // Empty prizes are left out and the others close up. The limit of three keeps each side to
        // its own controls, since drawRewards simply counts on from the first.
        const auto add = [&](const Goods& goods, bool isFirst) {
            if (goods && goods.count > 0 && shown.prizes.size() < kPlacesOfFloor)
                shown.prizes.push_back({goods, isFirst});
        };
        add(Goods("exp", floor.exp), false);
        add(floor.goods[1], false);
        add(floor.goods[2], false);
        // Near the top the clamp can show floors that he has already reached; their first prize is
        // no longer offered.
        if (best < shown.floor)
            add(floor.firstPrize, true);
    }
}

void CEndlessTrialPage::Close()
{
    ShowWindow(false);
    m_strip.Reset();
}

int CEndlessTrialPage::GetEndlessTrialEnterNumber() const
{
    // Reads the variables afresh and not m_rests, so the answer does not depend on when the page
    // was last opened.
    return GetMyVarInt("T_ENTER_COUNT") == 0 || secondsSinceEntry() >= kSecondsOfRest;
}

// The ways on

void CEndlessTrialPage::start()
{
    if (!isAtTop())
        climb();
}

void CEndlessTrialPage::goOn()
{
    if (isAtTop())
        return;
    if (GetStamina() < 1)
        return TNotify(kNoStamina);
    // The callback starts goOn() from the beginning, so floor and stamina are tested again.
    // m_hasEntered is set only once nothing holds him back.
    if (IsKeptHere([this] { goOn(); }))
        return;
    m_hasEntered = true;
    Me().SetNq(0);
    Me().ContinueTower();
}

void CEndlessTrialPage::askToSweep()
{
    if (m_sweep.isRunning || HasToWaitForSale())
        return;
    if (m_sweepEnd <= 4)
        return Tell(kCannotSweep);
    if (m_floor >= m_sweepEnd)
        return TNotify(m_sweepEnd <= 8 ? kTooLowToSweep : kNothingToSweep);
    CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    if (!box)
        return;

    // Money takes him six floors less far than gold.
    constexpr int64_t kMoneyOfFloor = 2000, kLess = 6;
    // An example: with 10 floors done and a top of 30, gold covers 20 floors and money 14, at
    // 28000. He would then stand at floor 31 or 25, unless kTowerTop is lower. The max keeps both
    // counts from going below 0.
    const int64_t done = GetMyVarInt("T_FINISHFLOOR");
    const int64_t top = GetMyVarInt("T_MAXFLOOR") / kFloorsToReward * kFloorsToReward;
    const int64_t forGold = std::max<int64_t>(top - done, 0);
    const int64_t forMoney = std::max<int64_t>(forGold - kLess, 0);
    const auto after = [&](int64_t floors) { return std::min<int64_t>(done + floors + 1, kTowerTop); };
    const std::string text =
        formatText(kReallySweep, kMoneyOfFloor * forMoney, after(forMoney), forGold, after(forGold));

    const auto payMoney = [] {
        if (HasPausedToPay())
            callIn(GetPublicScript(), "s_onceChallenge_money");
    };
    const auto payGold = [] {
        // Being offered gold is not yet the right to use it. The level is tested when he chooses,
        // and before HasPausedToPay, so a refusal does not reach that call.
        if (!lacksVip(kMaySweepForGold) && HasPausedToPay())
            callIn(GetPublicScript(), "s_onceChallenge");
    };
    if (VipShows(kMaySweepForGold))
        box->OpenYNL(text, EMSG_YESNOLOOK, payGold, payMoney, {}, kForGold, kForMoney, kNotNow, kSweepTitle,
                     false, false, false);
    else
        box->Open(text, EMSG_YESNO, payMoney, {}, kForMoney, kNotNow, kSweepTitle);
}

void CEndlessTrialPage::reset()
{
    if (!lacksVip(kMayReset))
        callIn(GetPublicScript(), "s_resetChallenge");
}

void CEndlessTrialPage::showAllRewards()
{
    OpenPage<CEndlessTrialRewardPage>();
    Close();
}

// The server's answers

void CEndlessTrialPage::ResetChallenge(int answer)
{
    if (answer != 0)
        return refuse(kResetRefused, answer);
    // Also stops a sweep that is still running and drops its sums. m_best stays, so the tower
    // still shows how far he once came.
    m_sweep = {};
    m_floor = 1;
    m_strip.Reset();
    showButtons();
    // Set by hand after showButtons(), so that the button goes even if T_RESET_NUM does not yet
    // show the reset.
    Show(RESET, false);
    Enable(RESET, false);
    SetText(RESETS, formatText(kResetsLeft, 0));
}

void CEndlessTrialPage::OnceChallenge(int answer, unsigned pace, bool all)
{
    if (answer != 0)
        return refuse(kSweepRefused, answer);
    constexpr int kStep = 5;
    // With a best of 37, `all` gives 37 / 5 * 5 = 35, and otherwise 37 / 10 * 5 = 15.
    m_sweepEnd = GetMyVarInt("T_MAXFLOOR") / (all ? kStep : 2 * kStep) * kStep;
    m_sweep = {.isRunning = true, .pace = pace, .since = GetCurTime()};
    m_sweepLight.Restart();
    m_strip.Reset();
}

void CEndlessTrialPage::Update()
{
    if (m_sweep.isRunning)
        sweepOn();
}

void CEndlessTrialPage::sweepOn()
{
    // Unsigned subtraction gives the right age even when the clock wraps round between the two
    // readings.
    const unsigned age = GetCurTime() - m_sweep.since;
    // With a pace of 5000 the strip stands still for the first 100 ms of a floor, then moves 1.9
    // with each call until the floor ends after 1000 ms.
    if (age > m_sweep.pace / 50)
        m_strip.SetOffset(m_strip.GetOffset() + 1.9f);
    if (age <= m_sweep.pace / 5)
        return;
    m_sweep.since = GetCurTime();
    const TowerFloor floor = GetTowerFloor(m_floor);
    // The floor is counted before m_floor moves on, so the last one is included: from 3 to an end
    // of 5, floors 3, 4 and 5 are added.
    m_sweep.exp += floor.exp;
    m_sweep.money += floor.money;
    if (m_floor < m_sweepEnd)
        ++m_floor;
    else
        endSweep();
}

void CEndlessTrialPage::endSweep()
{
    m_floor = m_sweepEnd;
    m_sweep.isRunning = false;
    // Exp and money are sums over the sweep, held in 64 bits and cut to the range of int here. The
    // goods are those of the last floor alone.
    const auto show = [](const std::string& key, int64_t count) {
        if (count > 0 && !key.empty())
            GoodsDropKnapsack(key, ga::math::saturate<int>(count));
    };
    show("exp", m_sweep.exp);
    show("money", m_sweep.money);
    for (const Goods& goods : GetTowerFloor(m_sweepEnd).goods)
        show(goods.key, goods.count);
    if (GetMyVarInt("T_SHOWFLOOR") <= kLastOfClimb)
        climb();
    else
        TNotify(kSweptToTop);
}

// Drawing

void CEndlessTrialPage::DrawUnder()
{
    m_purse.Draw();
    drawTabs();
    if (m_rests)
        DrawPanel(RectOf(PURSE), "StaticNormal14");
    Touchable(
        RectOf(ALL_REWARDS), [this] { showAllRewards(); }, Fires::OnTap, kButtonSound);
}

// They only show which was touched last.
void CEndlessTrialPage::drawTabs()
{
    // Open sets m_tab to 0, which is neither id, so no tab is marked until one is touched.
    for (const unsigned tab : {FIRST_TAB, SECOND_TAB}) {
        const RECTF& place = RectOf(tab);
        if (IsEmpty(place))
            continue;
        DrawPanel(place, m_tab == tab ? "StaticNormal7" : "StaticNormal6", 16);
        Touchable(
            place, [this, tab] { m_tab = tab; }, Fires::OnPress);
    }
}

void CEndlessTrialPage::drawTower()
{
    const Clip clip = m_strip.Show();
    for (int segment = 0; segment < kSegments; ++segment) {
        const float rise = static_cast<float>(segment) * m_strip.GetRoom();
        if (m_strip.IsInSight(m_strip.Scrolled(Moved(m_strip.GetArea(), 0, rise))))
            drawSegment(segment);
    }
}

void CEndlessTrialPage::drawSegment(int segment)
{
    const float rise = static_cast<float>(segment) * m_strip.GetRoom();
    const auto placeOf = [&](unsigned control) { return m_strip.Scrolled(Moved(RectOf(control), 0, rise)); };
    RECTF wall = placeOf(TOWER);
    // One more at the bottom makes neighbouring walls overlap, so no gap shows between them.
    ++wall.bottom;
    DrawIcon(wall, 109, 0);

    const int first = segment * kFloorsOfSegment;
    for (unsigned i = 0; i < std::size(kStepFloors); ++i) {
        // Segment 1 begins at 12, so its steps are 13, 14, 16 and so on, and the last is 11. In
        // segment 0 that last step would be -1 and is left out.
        if (const int floor = first + kStepFloors[i]; floor > 0)
            DrawIcon(placeOf(STEPS + i), 5, m_best >= floor ? kReached : kAhead);
    }
    for (unsigned i = 0; i < 4; ++i)
        drawMarker(placeOf(MARKERS + i), first + static_cast<int>(i) * kFloorsToReward);
}

void CEndlessTrialPage::drawMarker(const RECTF& place, int floor)
{
    const bool isReached = m_best >= floor;
    DrawIcon(place, 5, isReached ? kReached : kAhead);
    // The lowest marker stands for floor 0 but is labelled 1, as there is no floor 0 to climb.
    DrawText(std::to_string(std::max(floor, 1)), place,
             {.colour = isReached ? 0xFFFDFEFA : 0xFF47251F,
              .scale = 1.5f,
              .outline = kBlack,
              .foot = isReached ? 0xFFAAE028 : 0xFF6A5C5C});
    // This goes by m_floor and the colours by m_best, so after a reset a floor can look reached
    // and still carry the lock.
    if (floor > m_floor && floor != 0)
        DrawIcon(place, 5, kLocked);
    // Markers stand kFloorsToReward apart, and the one at or just below m_floor carries the sign
    // for him.
    if (floor <= m_floor && m_floor < floor + kFloorsToReward) {
        m_marker.Draw(Centre(place).x - 32, Centre(place).y - 32);
        if (m_sweep.isRunning && m_floor > 2 && m_isClimbing)
            m_sweepLight.Draw(place.left - 22, place.top - 32);
    }
    Touchable(
        place, [] {}, Fires::OnPress, kButtonSound);
}

void CEndlessTrialPage::DrawOver()
{
    DrawDigits(m_best, IconIn(RectOf(BEST), 1, 50, 1.5f), {.step = 1, .align = Align::Centre});
    drawRewards(0);
    drawRewards(1);
    if (Get<ga::ui::Control>(RESET).IsVisible())
        DrawRun(
            {{.text = formatText(kResetPrice, kGoldToReset)}, {.icon = 29}, {.text = GetStringByID(kReset)}},
            RectOf(RESET));
    if (Get<ga::ui::Control>(SWEEP).IsVisible())
        DrawText(kSweep, RectOf(SWEEP));
    drawTower();
}

void CEndlessTrialPage::drawRewards(int side)
{
    RewardFloor& shown = m_rewards[side];
    // Side 0 uses controls 7003 to 7005 and side 1 uses 7006 to 7008.
    auto slot = static_cast<unsigned>(REWARDS + side * kPlacesOfFloor);
    for (const Prize& prize : shown.prizes) {
        const RECTF& place = RectOf(slot++);
        const bool isExp = std::string_view(prize.goods.key) == "exp";
        if (prize.isFirst)
            shown.first.Draw(prize.goods, place, place.Height() - TextHeight(kFirstPrizeLine));
        else if (isExp)
            DrawGoods(prize.goods, place, {.frame = Framed::Never, .countScale = 0.7f});
        else
            DrawGoods(
                prize.goods, place,
                {.frame = Framed::Always, .count = CountStyle::Plain, .countScale = 0.7f, .nameScale = 0.7f});
        // The key is copied into the callback, so it does not hang on m_rewards, which
        // showRewards() clears and fills anew.
        Touchable(
            place, [key = prize.goods.key] { ShowGoodsTip(key); }, Fires::OnTap, kButtonSound);
    }
}
