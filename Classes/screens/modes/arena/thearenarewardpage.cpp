/*
 * Shows what the arena and the ladder pay and lets the player claim it, with one set of controls
 * for both. Open settles which of the two is meant, loads its tiers and hands over to
 * ButtonSwitch, which shows the controls of one mode and fills its lists; the drawing then goes by
 * m_mode. A claim button sends a request through claim. The setters of the claim states and
 * RewardReceivePrompt change the buttons and the flags of what is taken, and Update turns those
 * flags into countdowns.
 */
#include "Classes/screens/modes/arena/thearenarewardpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CHighLadderChallengePage;
class CTheArenaDirectPage;

namespace {

enum Id {
    GROUND = 1000,
    ORNAMENT = 1001,
    TITLE = 1003,
    CLOSE = 1004,
    RAIL = 1005,
    TABS = 2000,  // four
    WEEK_PANEL = 3100,
    WEEK_DIVIDER = 3101,
    WEEK_HEADING = 3102,
    WEEK_LIST = 3103,
    WEEK_SCROLLBAR = 3104,
    TAKE_WEEKLY = 3105,
    WEEK_CELLS = 3106,  // four
    GRADE_PANEL = 3200,
    GRADE_PLATE = 3201,
    GRADE_PICTURE = 3202,
    GRADE_ROW = 3203,
    GRADE_DIVIDER = 3204,
    GRADE_CELL = 3205,
    TAKE_GRADE = 3206,
    GRADE_TABS = 3207,  // four
    OWN_PANEL = 4100,
    OWN_ICON = 4102,
    OWN_VICTORY = 4105,
    OWN_DEFEAT = 4106,
    NEXT_PANEL = 4200,
    NEXT_ICON = 4202,
    NEXT_VICTORY = 4205,
    NEXT_DEFEAT = 4206,
    TIER_PANEL = 5100,
    TIER_DIVIDER = 5101,
    STANDING = 5102,
    TIER_HEADING = 5103,
    TIER_CELLS = 5104,  // four
    TAKE_DAILY = 5108,
    TIER_LIST = 5109,
    TIER_SCROLLBAR = 5110,
};
// Of a panel with a tier of the ladder, from its first control on.
enum TierPart { TIER, TIER_TITLE, TIER_MIDDLE, TIER_TEXT };

enum Text {
    kTake = 10467,
    kIsTaken = 10216,
    kTakeDaily = 10537,
    kTakeWeekly = 10538,
    kAlreadyTaken = 10834,
    kDaysLeft = 10868,
    kCount = 10512,
    kArenaTitle = 11348,
    kGotWeekly = 11510,
    kGotGrade = 11511,
    kGotDaily = 11512,
    kFirstTab = 11580,
    kFirstGradeTab = 11584,
    kDailyRank = 11676,  // and the next two: with a rank, and without
    kWeeklyRank = 11679,
    kAllTiersTab = 30708,
    kLadderTitle = 30794,
    kLadderRank = 30841,
    kOtherReward = 30847,  // and the own one: two lines after each other
    kOtherGoods = 30849,
    kOwnTierTab = 30851,
    kOwnRank = 32004,
    kIsOwn = 32005,
    kIsOther = 32006,
    kFirstGrade = 73066,
};

// The controls that are seen in a mode alone.
constexpr struct {
    // Both ends of a range count. A mode may have several ranges, and two modes may share
    // controls: kDaily shows 5100 to 5110, and kAllTiers the same ones except TAKE_DAILY at 5108.
    unsigned mode;
    unsigned first;
    unsigned last;
} kShown[] = {
    {CTheArenaRewardPage::kDaily, TIER_PANEL, TIER_SCROLLBAR},
    {CTheArenaRewardPage::kWeekly, 3000, 3000},
    {CTheArenaRewardPage::kWeekly, WEEK_PANEL, 3109},
    {CTheArenaRewardPage::kOfGrade, GRADE_PANEL, 3211},
    {CTheArenaRewardPage::kGrade, OWN_PANEL, OWN_DEFEAT},
    {CTheArenaRewardPage::kGrade, NEXT_PANEL, NEXT_DEFEAT},
    {CTheArenaRewardPage::kOwnTier, OWN_PANEL, OWN_ICON},
    {CTheArenaRewardPage::kOwnTier, NEXT_PANEL, NEXT_ICON},
    {CTheArenaRewardPage::kAllTiers, TIER_PANEL, 5107},
    {CTheArenaRewardPage::kAllTiers, TIER_LIST, TIER_SCROLLBAR},
};

constexpr unsigned kDividerEdge = 0xFF201913, kDividerCentre = 0xFF4E473D;
constexpr Dress kDress[] = {
    dress::Frame(GROUND, "GroupBoxNormal"),
    dress::Frame(RAIL, "ScrollbarNormal"),
    dress::Frame(TIER_PANEL, "StaticNormal3").IfShown(),
    dress::Frame(WEEK_PANEL, "StaticNormal3").IfShown(),
    dress::Frame(GRADE_PANEL, "StaticNormal3").IfShown(),
    dress::Frame(OWN_PANEL, "StaticNormal3").IfShown(),
    dress::Frame(NEXT_PANEL, "StaticNormal3").IfShown(),
    dress::Icon(GRADE_PLATE, 11, 0).IfShown(),
    dress::Icon(ORNAMENT, 0, 189),
    dress::Divider(TIER_DIVIDER, kDividerEdge, kDividerCentre).IfShown(),
    dress::Divider(WEEK_DIVIDER, kDividerEdge, kDividerCentre).IfShown(),
    dress::Divider(GRADE_DIVIDER, kDividerEdge, kDividerCentre).IfShown(),
};

constexpr TabLook kTabs = {.style = "ButtonNormal2",
                           .paintsChosenOnly = true,
                           .text = {.colour = 0xFF864D4D},
                           .chosenColour = 0xFFFFBA36};
constexpr TabLook kGradeTabLook = {
    .text = {.colour = 0xFF805047, .outline = kBlack}, .chosenColour = kGoldText, .drop = 5};
constexpr TextStyle kSmall = {
    .colour = kWhite, .scale = 0.9f, .align = Align::Left, .level = Level::Middle, .outline = kBlack};

// The goods are needed in either case; the arena needs both of its reward tables, the ladder its
// single one.
bool hasTables(bool isLadder)
{
    return GetGoodsTable() && (isLadder ? GetHighLadderRewardTable() != nullptr
                                        : GetArenaRewardsTable() && GetTheArenaWeekRewarTable());
}

// Serves only to notice that the day has changed, so the jump from the last day of a year to 0
// does no harm. It is also 0 while the clock has no time.
int dayOfYear()
{
    const tm* now = GetServerClock().localTime();
    return now ? now->tm_yday : 0;
}

// Until the week ends, on Sunday as the first day.
std::string weekLeft()
{
    // tm_wday counts from Sunday as 0. On a Wednesday, 6 - 3 gives three days besides the time to
    // midnight; on Saturday the time to midnight stands alone.
    constexpr int kSaturday = 6;
    const tm* now = GetServerClock().localTime();
    const std::string days =
        now && now->tm_wday < kSaturday ? formatText(kDaysLeft, kSaturday - now->tm_wday) : "";
    return days + GetServerClock().timeToMidnight();
}

}  // namespace

void CTheArenaRewardPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({WEEK_DIVIDER, GRADE_PLATE, OWN_ICON, NEXT_ICON});
    OnClose(CLOSE, kCloseSound);
    // The flag is read when the button is pressed, as the handler holds the page and not the
    // value.
    OnClick(TAKE_WEEKLY, [this] { claim(Cmd::tagArenaReward::kOfWeek, 0, m_isWeekTaken); });
    OnClick(TAKE_GRADE, [this] {
        const int grade = m_gradeTabs.GetChosen();
        // The server is told the grade as a bit: the third tab, grade 2, sends 4.
        // RewardReceivePrompt reads its part in the same way.
        claim(Cmd::tagArenaReward::kOfGrade, 1u << grade, m_areGradesTaken[grade]);
    });
    OnClick(TAKE_DAILY, [this] { claim(Cmd::tagArenaReward::kOfDay, 0, m_isDayTaken); });
    m_tiers.Place(TIER_LIST, TIER_HEADING, {TIER_CELLS, TIER_CELLS + 1, TIER_CELLS + 2, TIER_CELLS + 3},
                  TIER_SCROLLBAR);
    m_weekly.Place(WEEK_LIST, WEEK_HEADING, {WEEK_CELLS, WEEK_CELLS + 1, WEEK_CELLS + 2, WEEK_CELLS + 3},
                   WEEK_SCROLLBAR);
    // The tabs have no captions yet, since Open names them for the arena or the ladder. A tab's
    // number is the mode itself in the arena, but counts from kGrade on the ladder: tab 1 is
    // kWeekly in the one and kOwnTier in the other.
    m_tabs.Place(
        {{TABS, 0}, {TABS + 1, 0}, {TABS + 2, 0}, {TABS + 3, 0}},
        [this](int tab) { ButtonSwitch(m_isLadder ? kGrade + tab : tab); }, kTabs);
    // Choosing another grade turns the claim button off; it stays so until SetDanReward is called
    // with another state.
    m_gradeTabs.Place(
        {{GRADE_TABS, kFirstGradeTab},
         {GRADE_TABS + 1, kFirstGradeTab + 1},
         {GRADE_TABS + 2, kFirstGradeTab + 2},
         {GRADE_TABS + 3, kFirstGradeTab + 3}},
        [this](int) { SetDanReward(kNone); }, kGradeTabLook);
}

void CTheArenaRewardPage::Open(unsigned mode)
{
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    if (mode >= kModes || !player)
        return;
    // Must be set before anything else here, because the check of the tables, the captions, the
    // tabs and Close all go by it. kGrade itself opens as a mode of the arena, although the ladder
    // has a tab for it too.
    m_isLadder = mode > kGrade;
    // Closing leads back to the ladder's own page; in the arena the call simply has no effect.
    if (!hasTables(m_isLadder))
        return m_isLadder ? Close() : void();
    SetText(TITLE, GetStringByID(m_isLadder ? kLadderTitle : kArenaTitle));
    // Nothing counts as taken until the setters or RewardReceivePrompt say so; flags left from an
    // earlier opening would keep the countdowns running and refuse claims.
    m_areGradesTaken = {};
    m_isDayTaken = m_isWeekTaken = false;
    m_today = dayOfYear();
    m_gradeRewards = GetArenaRewards(ArenaReward::Grade);
    m_ladderTiers = GetLadderTiers();
    m_ownTier = GetLadderTier(player->GetCurLadderRank());

    // The row is picked by m_isLadder, as false is 0 and true is 1. A label of 0 hides the tab:
    // the ladder has three, and its first bears the caption of the arena's fourth.
    const int labels[2][4] = {{kFirstTab, kFirstTab + 1, kFirstTab + 2, kFirstTab + 3},
                              {kFirstTab + 3, kOwnTierTab, kAllTiersTab, 0}};
    for (int tab = 0; tab < 4; ++tab) {
        const int label = labels[m_isLadder][tab];
        m_tabs.SetLabel(tab, GetStringByID(label));
        m_tabs.ShowTab(tab, label != 0);
        Show(TABS + static_cast<unsigned>(tab), label != 0);
    }
    // Turns the mode back into a tab: kOwnTier is 4, less kGrade, which is 3, gives tab 1.
    m_tabs.SetChosen(static_cast<int>(m_isLadder ? mode - kGrade : mode));
    ButtonSwitch(mode);
    if (!m_isLadder) {
        // For a player with a grade the page is now set up, but this call doesn't bring it up: it
        // only sends the request. Without a grade there is nothing to claim, so the three buttons
        // are turned off and the page opens at once.
        if (player->GetFightLevel() != 0)
            return AskServer<Cmd::tagQustHistoryArenaRank>();
        SetKingReward(kNone);
        SetRankReward(kNone);
        SetDanReward(kNone);
        ClosePage<CTheArenaDirectPage>();
    }
    if (!IsVisible())
        BeginPopup();
}

// Goes by how the page was last opened, so the ladder's page comes back even if the grade tab was
// the last one seen.
void CTheArenaRewardPage::Close()
{
    ShowWindow(false);
    if (m_isLadder)
        OpenPage<CHighLadderChallengePage>();
}

void CTheArenaRewardPage::ButtonSwitch(unsigned mode)
{
    m_mode = mode;
    // The first pass hides the controls of every mode, and the second shows those of this one. In
    // a single pass a later range could hide what an earlier one has just shown: kDaily and
    // kAllTiers share most of their controls.
    for (const bool show : {false, true}) {
        for (const auto& range : kShown) {
            for (unsigned id = range.first; id <= range.last && (!show || range.mode == mode); ++id)
                Show(id, show);
        }
    }
    // The lists are emptied in the modes that don't use them.
    m_tiers.Set(mode == kDaily      ? GetRankTiers()
                : mode == kAllTiers ? m_ladderTiers
                                    : std::vector<RewardGroup>());
    m_weekly.Set(mode == kWeekly ? GetArenaRewards(ArenaReward::Weekly) : std::vector<RewardGroup>());
    m_gradeTabs.SetChosen(0);
    // These must be cleared here, since describeGrades writes them in one mode only and skips a
    // row past the highest grade.
    for (const unsigned id : {OWN_VICTORY, OWN_DEFEAT, NEXT_VICTORY, NEXT_DEFEAT})
        SetText(id, "");
    // Comes after the controls are shown, because describeGrades may hide some of them again.
    if (mode == kGrade)
        describeGrades(Me());
}

// Fills the badges and texts of the own grade and the next. The badges are kept for drawGrade,
// while the texts go straight into the controls.
void CTheArenaRewardPage::describeGrades(const CPlayer& player)
{
    const zConfigTable* table = GetAdvanceTable();
    const int grade = GetGrade(player);
    const auto describe = [&](GradeBadge& badge, unsigned victory, unsigned defeat, int row) {
        // Emptied first, so that a missing table or row leaves a name of 0, which drawGrade takes
        // as nothing to draw.
        badge = {};
        if (!table || row > kHighestGrade)
            return;
        badge = {table->cellToInt32(row, "nameid"), table->cellToUInt32(row, "imagesetid"),
                 table->cellToUInt32(row, "iconid")};
        SetText(victory, GetStringByID(table->cellToInt32(row, "victorydescribeid")));
        SetText(defeat, GetStringByID(table->cellToInt32(row, "faildescribeid")));
    };
    describe(m_ownGrade, OWN_VICTORY, OWN_DEFEAT, grade);
    describe(m_nextGrade, NEXT_VICTORY, NEXT_DEFEAT, grade + 1);
    if (grade + 1 == kHighestGrade)
        m_nextGrade = {};  // the last one is told, but not shown
    // Nothing comes after the highest grade, so the icon and the texts of the next one are hidden;
    // its panel stays.
    if (grade == kHighestGrade)
        for (unsigned id = NEXT_ICON; id <= NEXT_DEFEAT; ++id)
            Show(id, false);
}

// Taking them

void CTheArenaRewardPage::setClaim(unsigned button, int caption, int state, int takenCaption)
{
    // Another number leaves the button as it is.
    if (state < kCanBeTaken || state > kTaken)
        return;
    const unsigned colour = state == kCanBeTaken ? kGoldText : 0xFF6D6964;
    auto& control = Get<ga::ui::Control>(button);
    control.Enable(state == kCanBeTaken);
    control.SetTextColor(colour, colour, colour);
    // Without a caption of its own for the taken state the button keeps the usual one. Only the
    // grade button has such a caption; on the daily and weekly ones Update writes the time left
    // instead.
    control.SetWindowText(GetStringByID(state == kTaken && takenCaption ? takenCaption : caption));
}

// Sets the daily button. The flag makes Update count down on it and makes claim refuse.
void CTheArenaRewardPage::SetKingReward(int state)
{
    setClaim(TAKE_DAILY, kTakeDaily, state);
    m_isDayTaken = state == kTaken;
}

void CTheArenaRewardPage::SetRankReward(int state)
{
    setClaim(TAKE_WEEKLY, kTakeWeekly, state);
    m_isWeekTaken = state == kTaken;
}

// Changes the button alone: which grades are taken is noted in RewardReceivePrompt.
void CTheArenaRewardPage::SetDanReward(int state)
{
    setClaim(TAKE_GRADE, kTake, state, kIsTaken);
}

void CTheArenaRewardPage::claim(uint32_t kind, uint32_t part, bool isTaken)
{
    // What is known to be taken is refused here, without a request to the server.
    if (isTaken)
        return TNoastL(kAlreadyTaken);
    Cmd::tagArenaReward request;
    request.kind = kind;
    request.part = part;
    SendRequest(request, " ,nreward:%d", kind);
}

void CTheArenaRewardPage::RewardReceivePrompt(unsigned kind, unsigned part)
{
    const CPlayer* player = GetMainPlayer();
    // While the page is hidden nothing is told, and no grade is marked as taken.
    if (!IsVisible() || !player)
        return;
    const int rank = player->m_arena.rank;
    if (kind == Cmd::tagArenaReward::kOfWeek)
        return Tell(formatText(kGotWeekly, rank));
    if (kind == Cmd::tagArenaReward::kOfDay) {
        // The message names the rank, so a player without one is told nothing.
        if (rank > 0)
            Tell(formatText(kGotDaily, rank));
        return;
    }
    if (kind != Cmd::tagArenaReward::kOfGrade)
        return;
    int grade = 0;
    // Finds the grade from its bit: part 4 is 1 << 2, so grade 2 is marked and text 73066 + 2
    // names it.
    for (int i = 0; i < kGradeRewards; ++i) {
        if (part == 1u << i) {
            m_areGradesTaken[i] = true;
            grade = i;
        }
    }
    Tell(formatText(kGotGrade, GetStringByID(kFirstGrade + grade)));
}

void CTheArenaRewardPage::Update()
{
    // Written at each update, over the caption that setClaim gave the button.
    if (m_isDayTaken)
        SetText(TAKE_DAILY, GetServerClock().timeToMidnight());
    if (m_isWeekTaken)
        SetText(TAKE_WEEKLY, weekLeft());
    // Past midnight the rewards may be open again, so the server is asked. The new day is stored
    // before that, which keeps it to one request for each change of day.
    if ((m_isDayTaken || m_isWeekTaken) && m_today != dayOfYear()) {
        m_today = dayOfYear();
        AskServer<Cmd::tagQustHistoryArenaRank>();
    }
}

// Drawing

void CTheArenaRewardPage::DrawUnder()
{
    if (m_mode != kOfGrade)
        return;
    m_gradeTabs.Draw();
    // The icons are counted from 1, the tabs from 0.
    DrawIcon(RectOf(GRADE_PICTURE), 6, static_cast<unsigned>(m_gradeTabs.GetChosen()) + 1);
}

void CTheArenaRewardPage::DrawOver()
{
    m_tabs.Draw();
    const CPlayer& player = Me();
    switch (m_mode) {
        case kDaily:
        case kAllTiers:
            m_tiers.Draw();
            return drawStanding(player);
        case kWeekly:
            m_weekly.Draw();
            return drawStanding(player);
        case kOfGrade:
            return drawGradeReward();
        case kGrade:
            drawGrade(m_ownGrade, OWN_ICON);
            return drawGrade(m_nextGrade, NEXT_ICON);
        default:
            break;
    }
    // Of the modes, only kOwnTier comes this far; the others have returned above.
    for (const unsigned panel : {OWN_PANEL, NEXT_PANEL})
        DrawPanel(RectOf(panel + TIER_TITLE), "StaticNormal6");
    // The own tier, and the one above it.
    const int groups = static_cast<int>(m_ladderTiers.size());
    // Places count from 1. With tier 5 of 8, places 5 and 4 are drawn, from entries 4 and 3; with
    // tier 1 only one panel is filled. A tier past the end is cut to the last group, and then
    // neither is marked as his own.
    const int first = std::min(m_ownTier, groups);
    for (int place = first; place >= 1 && place > first - 2; --place)
        drawTier(player, m_ladderTiers[place - 1], place == m_ownTier,
                 place == first ? OWN_PANEL : NEXT_PANEL);
}

void CTheArenaRewardPage::drawStanding(const CPlayer& player)
{
    // Three texts follow each other: the heading, the line with a rank and the line without. In
    // the weekly mode rank 12 uses 11679 and 11680, and no rank uses 11679 and 11681.
    const int label = m_mode == kDaily ? kDailyRank : m_mode == kWeekly ? kWeeklyRank : kLadderRank;
    // The ladder goes by yesterday's rank here, not by the current one that drawTier shows.
    const int rank = m_mode == kAllTiers ? player.GetYestadayLadderRank() : player.m_arena.rank;
    const RECTF& place = RectOf(STANDING);
    DrawText(label, place, kSmall);
    DrawText(rank > 0 ? formatText(label + 1, rank) : GetStringByID(label + 2), place.left,
             place.top - TextHeight(kSmall) - 5, kSmall);
}

void CTheArenaRewardPage::drawGradeReward()
{
    const auto grade = static_cast<size_t>(m_gradeTabs.GetChosen());
    // The table may hold fewer groups than there are tabs; such a tab shows no goods.
    if (grade >= m_gradeRewards.size())
        return;
    const RECTF& cell = RectOf(GRADE_CELL);
    // The cell is shifted sideways onto the middle of the row, and the goods spread from there to
    // both sides. With the cell's centre at 100 and the row's at 300 it moves by 200.
    DrawGoodsRow(*this, m_gradeRewards[grade].goods,
                 Moved(cell, Centre(RectOf(GRADE_ROW)).x - Centre(cell).x, 0),
                 {.flow = Flow::Centred,
                  .gap = 20,
                  .cell = {.frame = Framed::ByType, .countScale = 0.8f, .centresCount = true}});
}

void CTheArenaRewardPage::drawGrade(const GradeBadge& grade, unsigned icon)
{
    if (!grade.name)
        return;
    const RECTF& place = RectOf(icon);
    DrawIcon(place, grade.imageSet, grade.icon);
    // The box has no height, so the name lies on the top edge of the icon.
    DrawText(grade.name, {place.left, place.right, place.top, place.top},
             {.colour = 0xFFD4C8B4, .outline = kBlack});
}

void CTheArenaRewardPage::drawTier(const CPlayer& player, const RewardGroup& tier, bool isOwn, unsigned panel)
{
    constexpr float kPitch = 90, kIcon = 85, kMargin = 20;
    // Green marks the own tier, red the other one.
    const TextStyle title = {.colour = isOwn ? 0xFF00FF00 : 0xFFFF0000, .hasTags = true};
    const TextStyle beside = {.colour = title.colour, .align = Align::Left, .hasTags = true};
    const RECTF& heading = RectOf(panel + TIER_TITLE);
    DrawText(tier.name, heading, title);
    RECTF rest = heading;
    // The remark starts where the centred name ends: a centre of 400 and a width of 120 give 400 +
    // 60 = 460.
    rest.left = Centre(heading).x + TextWidth(GetStringByID(tier.name), title) / 2;
    DrawText(isOwn ? kIsOwn : kIsOther, rest, beside);
    if (isOwn)
        DrawText(formatText(kOwnRank, player.GetCurLadderRank()), Moved(heading, kMargin, 0), beside);

    const float left = Centre(RectOf(panel + TIER_MIDDLE)).x;
    // Puts the block of goods midway between the top of the panel and that of the heading. For
    // edges at 100 and 500 and two goods, (600 - 180) / 2 = 210: the block reaches from 210 to
    // 390, with 110 free on either side.
    float y = (RectOf(panel).top + heading.top - kPitch * static_cast<float>(tier.goods.size())) / 2;
    for (const Goods& goods : tier.goods) {
        constexpr TextStyle kLine = {.align = Align::Left, .hasTags = true};
        DrawGoods(goods, RectAt(left, y, kIcon, kIcon), {.frame = Framed::Never, .countScale = 0.8f});
        const float text = RectOf(panel + TIER_TEXT).left;
        const RECTF line = {text, left, y, y + kPitch};
        // isOwn counts as 0 or 1 and so picks the second of two neighbouring texts for the own
        // tier.
        const char* label = GetStringByID(kOtherReward + isOwn);
        DrawText(label, line, kLine);
        DrawText(formatText(kOtherGoods + isOwn, goods.GetName(), goods.count),
                 Moved(line, TextWidth(label, kLine) + kMargin, 0), kLine);
        y += kPitch;
    }
}
