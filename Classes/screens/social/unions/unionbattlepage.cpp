/*
 * Shows the leader, the reports, both rankings and a countdown of the union battle, and starts or
 * cancels the search for an opponent. Setters fill the members, Open() turns them into a starting
 * state, Update() runs the timers and sends the requests they bring due, and DrawGround() paints
 * from the members. m_isMatching says whether a search is on show, while m_isAutoMatch says that
 * one is still to be sent by itself. Close() cancels a running search and calls forget(), so the
 * flags of the battle have to be set again before the next opening.
 */
#include "Classes/screens/social/unions/unionbattlepage.h"

#include <algorithm>
#include <utility>

#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/union_battle.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/ui/manager.h"

// Named here just as the template argument of OpenPage, so a declaration is enough.
class CUnionBattleRewardPage;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// FIRST_ROW and SECOND_ROW, FOURTH_ROW and FIFTH_ROW, and the two report tabs serve in pairs: the
// distance within a pair gives the pitch for the places that follow.
enum Id {
    HELP = 6,
    FIRST_MEDAL = 8,
    FIRST_NAME = 9,
    FIRST_UNION = 11,
    FIRST_POINTS = 13,
    MODEL = 14,
    FIRST_POWER = 15,
    LOG = 18,
    REPORT_TAB = 20,
    SECOND_REPORT_TAB = 21,
    COUNTDOWN = 22,
    BAG_ICON = 24,
    OWN_POINTS = 26,
    OWN_RANK = 28,
    UNION_POINTS = 30,
    UNION_RANK = 32,
    REWARDS = 33,
    RANKING_TITLE = 35,
    FIRST_ROW = 36,
    SECOND_ROW = 37,
    CLOSE = 42,
    FIRST_INFO = 43,
    REPORT_LABEL = 44,
    BAG = 45,
    MATCH = 46,
    TO_UNIONS = 47,
    SCROLLBAR = 48,
    MEDAL = 49,
    TOP_NAME = 50,
    TOP_POINTS = 51,
    FOURTH_ROW = 53,
    FIFTH_ROW = 54,
    RANK = 55,
    NAME = 56,
    POINTS = 57,
    GROUND = 60,
    TO_FIGHTERS = 61,
    FIRST_CAPTION = 63,
    MATCHING = 65,
    NOBODY = 66,
    NOBODY_TEXT = 67,
    MATCH_VALUE = 68,
    OWN_NAME = 69,
    REPORT_VALUE = 70,
    RANK_BELOW = 71,
    UPPER_LINE = 74,
    LOWER_LINE = 75,
};

// Entries without a number count on from the one before: kReportLabel is 160108, and its two
// companions take 160109 and 160110, just below kTimeLeft. A new entry in the middle would shift
// those after it up to the next number given.
enum Text {
    kMatch = 160047,
    kReallyClose = 160078,
    kNobodyLeads = 160092,
    kIsInTeam = 160100,
    kUnionOf = 160104,
    kPointsOf,
    kPowerOf,
    kValue,
    kReportLabel,  // and two more
    kTimeLeft = 160111,
    kOwnPoints,
    kOwnRank,
    kUnionPoints,
    kUnionRank,
    kFighterTitle = 160118,
    kIsMatching = 160124,
    kUnionTitle,
    kHelp,
    kLeads = 160129,
    kHasNoRank,
    kUnionHasNoRank,
    kStopMatching = 160133,
    kWaits = 160155,
    kLowValue,
    kUnionRankBelow,
    kUnionHasNoRankBelow,
    kNextSoon = 160512,  // two lines; and two for when somebody has won
    kNextLater = 160514,
    kTimeToNext = 160516,
};

constexpr TextStyle kBright = {.colour = 0xFFFFF9D9, .outline = kBlack, .foot = 0xFFFAC200};
constexpr TextStyle kStanding = {.colour = kPlainText, .scale = 0.8f, .align = Align::Left};
constexpr TextStyle kReport = {.colour = kWhite, .scale = 0.8f, .align = Align::Left, .hasTags = true};
// The length of this array also decides how many ranks drawRank() treats as top ones.
constexpr TextStyle kTopThree[] = {{.colour = 0xFFFFF190, .scale = 0.8f, .foot = 0xFFBF6300},
                                   {.colour = 0xFFDAEBFA, .scale = 0.8f, .foot = 0xFF445B91},
                                   {.colour = 0xFFF7AA6C, .scale = 0.8f, .foot = 0xFF932A1F}};

constexpr Dress kDress[] = {
    dress::TitleBand(1),
    dress::Text(1, 160102, {.colour = 0xFFF3BD96, .scale = 1.5f, .outline = kBlack, .foot = 0xFF9A2516}),
    dress::Frame(2, "GroupBoxNormal"),
    dress::Frame(3, "StaticNormal3"),
    dress::Frame(4, "StaticNormal3"),
    dress::Frame(5, "StaticNormal3"),
    dress::Icon(7, 115, 18),
    dress::Text(7, 160117, kBright),
    dress::Icon(FIRST_POWER, 0, 135),
    dress::Frame(17, "StaticNormal5"),
    dress::Text(17, 160103, {.colour = 0xFFFFF8DE, .outline = kBlack, .foot = 0xFFFF7200}),
    dress::Icon(19, 0, 135),
    dress::Frame(23, "StaticNormal", 36),
    dress::Icon(59, 0, 41),
    dress::Text(62, 160116, {.colour = 0xFF4EF36D, .scale = 0.7f}),
    dress::Icon(RANKING_TITLE, 115, 18),
    dress::Text(38, 160119, {.scale = 0.9f}),
    dress::Text(40, 160120, {.scale = 0.9f}),
    dress::Divider(58, 0xFF201913, 0xFF4E473D),
    dress::Divider(72, 0xFF201913, 0xFF4E473D),
    dress::Divider(73, 0xFF201913, 0xFF4E473D),
};

// Counts wrapped lines, so a long report uses up several of them.
constexpr size_t kMostLines = 50;  // of each kind of report
constexpr float kLineHeight = 30;
constexpr int kMatchesAfter = 10, kAsksAfter = 30;  // seconds
constexpr int64_t kSoon = 3600;                     // seconds

void sendMatch(uint32_t op)
{
    Cmd::tagMsgUnionFightRankFighter request{};
    request.op = op;
    SendMsgToServer(Repeatable(request));
}

// 7 gives "07" and 12 gives "12"; 120 hours keep their three digits.
std::string twoDigits(int64_t number)
{
    return (number > 9 ? "" : "0") + std::to_string(number);
}

// Rank 0 stands for having none and gets a text without a number.
std::string rankText(unsigned rank, Text text, Text none)
{
    return rank != 0 ? formatText(text, rank) : GetStringByID(none);
}

}  // namespace

// Defined here and not in the header, because destroying the unique_ptr to CPlayer needs the
// complete type, which player.h brings in.
CUnionBattlePage::CUnionBattlePage() = default;
CUnionBattlePage::~CUnionBattlePage() = default;

void CUnionBattlePage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    Enable(SCROLLBAR, false);
    const RECTF& area = RectOf(LOG);
    // The 20 taken off at the left is the same 20 that AddBatteleInfo() takes off the width when
    // it wraps, so the two must change together.
    m_log.Place(area, {area.left + 20, area.right, area.bottom - kLineHeight, area.bottom},
                {.rowsInSight = ListShape::kToTheEdge, .swing = kNoSwing});
    m_log.Drive(SCROLLBAR, true);
    OnClick(HELP, [] { ShowHelp(GetStringByID(kHelp)); });
    OnClose(CLOSE, kButtonSound, [this] { leave(); });
    OnClick(FIRST_INFO, [this] {
        if (m_first)
            view(m_first->GetID(), m_first->GetName());
    });
    // Both buttons do the same flip; Update() shows the one that leads to the other ranking.
    for (const unsigned toggle : {TO_UNIONS, TO_FIGHTERS})
        OnClick(toggle, [this] { m_ranking = m_ranking == kFighters ? kUnions : kFighters; });
    OnClick(MATCH, [this] { match(); });
}

void CUnionBattlePage::Open()
{
    // An open page ignores a second Open(), which would restart the search and the tab, unless
    // Update() has asked the server anew and this is the awaited answer.
    if ((IsVisible() && !m_hasAskedAnew) || !GetMainPlayer())
        return;
    m_hasAskedAnew = false;
    CallPage(&CMainBarPage::ForgetUnionBattleCall);
    m_ranking = kFighters;
    // With an automatic search the page says at once that it is matching, though Update() sends
    // the request ten seconds later.
    m_isMatching = m_isAutoMatch;
    m_matchValue.reset();
    if (m_isAutoMatch)
        m_autoMatchIn.Start(kMatchesAfter);
    LetGo();
    BeginPopup();
    showReports(kAll);
    Enable(MATCH, m_isBattleOpen);
}

void CUnionBattlePage::Close()
{
    Page::Close();
    // Kept aside because forget() clears the flag, and the server must still hear of the cancelled
    // search.
    const bool wasMatching = m_isMatching;
    forget();
    if (!GetMainPlayer())
        return;
    if (wasMatching)
        sendMatch(Cmd::tagMsgUnionFightRankFighter::kCancel);
    GetInterface()->ShowScenePages();
}

// Leaves the reports, the report value and m_isInBattle alone, so reports outlast a closed page;
// ForgetRole() clears these too.
void CUnionBattlePage::forget()
{
    m_fighters = m_unions = {};
    m_first.reset();
    m_firstUnion.clear();
    m_settlement = m_nextBattle = {};
    m_autoMatchIn.Stop();
    m_matchValue.reset();
    m_isMatching = m_isAutoMatch = m_isBattleOpen = false;
}

void CUnionBattlePage::Reset()
{
    for (auto& lines : m_reports)
        lines.clear();
    m_fighters = m_unions = {};
    // Brings the line count of the log down to 0 along with the emptied reports; drawReports()
    // would otherwise index lines that are gone.
    showReports(m_tab);
}

void CUnionBattlePage::ForgetRole()
{
    forget();
    Reset();
    m_reportValue = 0;
    m_isInBattle = false;
}

void CUnionBattlePage::SetTheFirstPlayerInfo(std::unique_ptr<CPlayer> player)
{
    m_first = std::move(player);
}

void CUnionBattlePage::NoteScene(bool isInBattle)
{
    const bool wasInBattle = std::exchange(m_isInBattle, isInBattle);
    if (isInBattle) {
        // Asks for an automatic search at the next Open(), so a fighter back from one fight is
        // matched again. A Close() after this point takes the flag away again through forget().
        m_isAutoMatch = true;
        m_matchValue.reset();
    } else if (wasInBattle) {
        // Reached just on the change from inside to outside; being told twice that he is outside
        // does nothing. With an errand pending, the battle's state is dropped and the page stays
        // as it is.
        GetRoleState().m_errand ? forget() : Open();
    }
}

// Matches

void CUnionBattlePage::leave()
{
    // Close() would cancel the search, so the player is asked first.
    if (m_isMatching)
        Ask(kReallyClose, [this] { Close(); });
    else
        Close();
}

void CUnionBattlePage::match()
{
    using Match = Cmd::tagMsgUnionFightRankFighter;
    // A search is for a player without a team. After the answer he leaves it and the start is
    // sent, but m_isMatching is not touched here: AcceptMatch() sets it.
    if (Me().IsMeInTeam())
        return Ask(kIsInTeam, [] {
            LeaveTeam();
            sendMatch(Match::kStart);
        });
    // Flips at once without waiting for the server; RefuseMatch() takes it back if need be.
    m_isMatching = !m_isMatching;
    // Ends a pending automatic search, or Update() would send a start of its own after the player
    // has just pressed to stop.
    m_isAutoMatch = false;
    if (!m_isMatching)
        m_matchValue.reset();
    sendMatch(m_isMatching ? Match::kStart : Match::kCancel);
}

void CUnionBattlePage::AcceptMatch(unsigned value)
{
    // Held as an optional, so that a value of 0 is still shown and differs from no value yet.
    m_matchValue = value;
    m_isMatching = true;
}

void CUnionBattlePage::view(int id, const std::string& name) const
{
    RequestPlayerInfoByIdAndType(id, name, Cmd::tagSearchPlayer::kShow);
}

// Reports

void CUnionBattlePage::AddBatteleInfo(std::string_view text, unsigned kind)
{
    using Report = Cmd::tagUnionFightReport;
    // Other kinds must stop here, since the choice below would file them under kAll.
    if (kind != Report::kOwn && kind != Report::kOfUnion && kind != Report::kOfAll)
        return;
    const Reports target = kind == Report::kOwn ? kOwn : kind == Report::kOfUnion ? kOfUnion : kAll;
    std::vector<std::string> lines;
    WrapText(text, RectOf(LOG).Width() - 20, kReport, lines);
    // A text that wraps to nothing still takes up one line.
    if (lines.empty())
        lines.emplace_back(text);
    const auto add = [&](Reports tab) {
        std::deque<std::string>& reports = m_reports[tab];
        reports.insert(reports.end(), lines.begin(), lines.end());
        // Drops the oldest lines: with 48 there and 4 added, the first 2 of 52 go.
        if (reports.size() > kMostLines)
            reports.erase(reports.begin(), reports.end() - kMostLines);
    };
    add(target);
    // Own and union reports also appear under kAll; a report for kAll is added there once.
    if (target != kAll)
        add(kAll);
    // A report for the tab on show scrolls to the newest line. Otherwise the count is still
    // brought up to date, since kAll may be on show and have grown, but the reader's place is not
    // moved to the end.
    if (m_tab == target)
        showReports(m_tab);
    else
        m_log.SetCount(m_reports[m_tab].size());
}

void CUnionBattlePage::showReports(Reports tab)
{
    m_tab = tab;
    m_log.Refill(m_reports[tab].size());
    // Comes after Refill(), so that the furthest offset belongs to the new number of lines.
    m_log.SetOffset(m_log.GetMaxOffset());
}

// Time

void CUnionBattlePage::SetSettlement(unsigned seconds)
{
    // Keeps the length together with the moment it was told; secondsLeft() works out the rest from
    // the clock, so nothing has to count down.
    m_settlement = {seconds, GetServerClock().calendar()};
}

void CUnionBattlePage::SetNextBattle(unsigned seconds)
{
    m_nextBattle = {seconds, GetServerClock().calendar()};
}

int64_t CUnionBattlePage::secondsLeft() const
{
    const Moment& end = m_isBattleOpen ? m_settlement : m_nextBattle;
    // With 600 seconds set at 1000, 350 are left at 1250. At 1700 the sum is -100 and becomes 0,
    // as does a Moment that was not set. Adding in 64 bits lets the result go below zero instead
    // of wrapping round.
    return std::max<int64_t>(int64_t{end.seconds} + end.setAt - GetServerClock().calendar(), 0);
}

void CUnionBattlePage::askForRanks()
{
    Cmd::tagUnionFighterRanks fighters{};
    SendMsgToServer(Repeatable(fighters));
    Cmd::tagUnionRanks unions{};
    SendMsgToServer(Repeatable(unions));
}

void CUnionBattlePage::Update()
{
    // The answer brings the page to the front, so what covers it comes first.
    if (secondsLeft() < 1 && ga::ui::Manager::GetInstance()->GetPopUpDialog() == this &&
        !std::exchange(m_hasAskedAnew, true)) {
        // The exchange stands last in the condition, so the flag is set just when the time is up
        // and the page is in front. That makes it one request for each countdown run out, until
        // Open() clears the flag.
        Reset();
        m_first.reset();
        RequestUnionBattle();
    }
    if (!m_isMatching) {
        m_dots = 0;
        m_dotTicker.Restart();
    } else if (m_dotTicker.Ticks()) {
        // Runs through 0 to 4 dots behind the matching text and starts over.
        m_dots = (m_dots + 1) % 5;
    }
    SetText(MATCH, GetStringByID(m_isMatching ? kStopMatching : kMatch));
    // The first update finds no countdown and merely starts one, so the ranks are first asked for
    // after 30 seconds, and then again after each further 30.
    if (m_nextRanks.Expires())
        askForRanks();
    if (!m_nextRanks.IsRunning())
        m_nextRanks.Start(kAsksAfter);
    // Clearing the flag makes this a single request. m_isMatching stays set, so the button goes on
    // offering to stop.
    if (m_isAutoMatch && m_autoMatchIn.GetSeconds() == 0) {
        sendMatch(Cmd::tagMsgUnionFightRankFighter::kStart);
        m_isAutoMatch = false;
    }
    Show(FIRST_INFO, m_first != nullptr);
    Show(TO_UNIONS, m_ranking == kFighters);
    Show(TO_FIGHTERS, m_ranking == kUnions);
}

// Drawing

void CUnionBattlePage::DrawGround()
{
    drawLeader();
    drawMiddle();
    drawRanking();
    drawCountdown();
    if (!m_isMatching)
        return;
    DrawText(GetStringByID(kIsMatching) + std::string(m_dots, '.'), RectOf(MATCHING), kBright);
    if (m_matchValue)
        DrawText(formatText(kWaits, *m_matchValue), RectOf(MATCH_VALUE), {.colour = 0xFFFFFF00});
}

void CUnionBattlePage::drawLeader()
{
    if (!m_first) {
        DrawPicture(RectOf(NOBODY), m_nobody.Get());
        return DrawText(kNobodyLeads, RectOf(NOBODY_TEXT), {.colour = 0xFFFF0000});
    }
    DrawText(kLeads, RectOf(FIRST_CAPTION), kBright);
    DrawIcon(RectOf(FIRST_MEDAL), 5, 65);
    DrawText(m_first->GetName(), RectOf(FIRST_NAME), kBright.Scaled(0.9f));
    DrawText(formatText(kUnionOf, m_firstUnion), RectOf(FIRST_UNION),
             {.colour = 0xFFFCFFF3, .scale = 0.9f, .foot = 0xFF0BF721});
    DrawText(formatText(kPointsOf, m_firstPoints), RectOf(FIRST_POINTS),
             {.colour = 0xFFD7FFED, .scale = 0.9f, .foot = 0xFF00C0FF});
    DrawPicture(RectOf(GROUND), m_ground.Get());
    // The handler holds copies of the id and name, as m_first may be replaced or reset after this
    // drawing.
    Touchable(RectOf(MODEL),
              [this, id = m_first->GetID(), name = std::string(m_first->GetName())] { view(id, name); });
    const int career = m_first->GetOcupation();
    DrawRole(*m_first, Moved(RectOf(MODEL), career == 2 ? -15.0f : 0.0f, 0), m_pose,
             career >= 2 && career <= 4 ? -90.0f : -45.0f, "s000", 1, {.width = 2.5f});
    DrawText(formatText(kPowerOf, m_first->GetFightPowerValue()), RectOf(FIRST_POWER),
             {.colour = 0xFFFFEBDD, .scale = 0.9f, .outline = kBlack, .foot = 0xFFFF0000});
}

void CUnionBattlePage::drawMiddle()
{
    const int64_t left = secondsLeft();
    // With no time left neither branch applies, and the middle shows just the tabs and the
    // player's own standing until new times arrive.
    if (m_isBattleOpen && left >= 1) {
        drawReports();
    } else if (!m_isBattleOpen && left >= 1) {
        DrawIcon(RectOf(LOG), 8, 8);
        // The later text needs both an hour or more to go and a leader. With 7200 seconds and a
        // leader the lines are 160514 and 160515; with 1800 seconds they are 160512 and 160513.
        const int first = left >= kSoon && m_first ? kNextLater : kNextSoon;
        DrawText(first, RectOf(UPPER_LINE), {.colour = kWhite, .hasTags = true});
        DrawText(first + 1, RectOf(LOWER_LINE), {.colour = kWhite, .hasTags = true});
    }

    // In the order of Reports, which indexes it: all, of the union, own. A reordered enum would
    // need this table and the three labels reordered as well.
    constexpr struct {
        unsigned chosen;
        unsigned colour;
    } kTabs[kReportTabs] = {{65, 0xFF33EEE3}, {67, 0xFFEBF228}, {66, 0xFF4EF36D}};
    constexpr unsigned kUsual = 64;
    // The layout holds two tabs; the third is placed by carrying their distance on.
    const float pitch = RectOf(SECOND_REPORT_TAB).left - RectOf(REPORT_TAB).left;
    for (int tab = 0; tab < kReportTabs; ++tab) {
        const float shift = pitch * static_cast<float>(tab);
        const RECTF place = Moved(RectOf(REPORT_TAB), shift, 0);
        const bool isHeld = Touchable(place, [this, tab] { showReports(static_cast<Reports>(tab)); });
        DrawIcon(Grow(place, isHeld ? 5 : 0), 43, tab == m_tab ? kTabs[tab].chosen : kUsual);
        DrawText(kReportLabel + tab, Moved(RectOf(REPORT_LABEL), shift, 0), {.colour = kTabs[tab].colour});
    }
    drawOwnStanding();
}

void CUnionBattlePage::drawReports()
{
    const std::deque<std::string>& lines = m_reports[m_tab];
    // The index is good as long as the log's count equals the size of this tab's reports, which
    // showReports() and AddBatteleInfo() see to.
    m_log.Draw([&](const ListCell& line) { DrawText(lines[line.index], line.rect, kReport); });
}

void CUnionBattlePage::drawOwnStanding()
{
    DrawText(formatText(kOwnPoints, m_fighters.myPoints), RectOf(OWN_POINTS), kStanding);
    DrawText(rankText(m_fighters.myRank, kOwnRank, kHasNoRank), RectOf(OWN_RANK), kStanding);
    DrawText(formatText(kUnionPoints, m_unions.myPoints), RectOf(UNION_POINTS), kStanding);
    DrawText(rankText(m_unions.myRank, kUnionRank, kUnionHasNoRank), RectOf(UNION_RANK), kStanding);

    // Indexed by career less one: career 1 takes icon 13 and career 4 takes icon 3. Outside 1 to 4
    // the bag is neither drawn nor touchable.
    constexpr unsigned kCareers[] = {13, 14, 2, 3};
    const CPlayer& player = Me();
    if (const int career = player.GetOcupation(); career >= 1 && career <= std::ssize(kCareers)) {
        const bool isHeld = Touchable(RectOf(BAG), [] { OpenPackagePage(0, 0); });
        DrawIcon(Grow(RectOf(BAG), isHeld ? 5 : 0), 0, 17);
        DrawIcon(Grow(RectOf(BAG_ICON), isHeld ? 5 : 0), 3, kCareers[career - 1]);
    }
    const bool isHeld = Touchable(RectOf(REWARDS), OpenPage<CUnionBattleRewardPage>);
    DrawIcon(Grow(RectOf(REWARDS), isHeld ? 5 : 0), 27, 55);
    DrawText(player.GetName(), RectOf(OWN_NAME), {.colour = 0xFF10E600, .scale = 0.9f});
}

void CUnionBattlePage::drawRanking()
{
    const bool showsFighters = m_ranking == kFighters;
    DrawText(showsFighters ? kFighterTitle : kUnionTitle, RectOf(RANKING_TITLE), kBright);
    const tagRankDataList& ranks = showsFighters ? m_fighters : m_unions;
    for (int index = 0; index < std::ssize(ranks.rows); ++index)
        drawRank(index, ranks);
    DrawText(showsFighters ? rankText(ranks.myRank, kOwnRank, kHasNoRank)
                           : rankText(ranks.myRank, kUnionRankBelow, kUnionHasNoRankBelow),
             RectOf(RANK_BELOW), {.colour = 0xFF10E600, .scale = 0.8f});
}

// The first three have places of their own.
void CUnionBattlePage::drawRank(int index, const tagRankDataList& ranks)
{
    const tagRankData& rank = ranks.rows[index];
    const bool isTop = index < std::ssize(kTopThree);
    const float pitch = isTop ? RectOf(FIRST_ROW).top - RectOf(SECOND_ROW).top
                              : RectOf(FOURTH_ROW).bottom - RectOf(FIFTH_ROW).bottom;
    // Index 2 lies two pitches below FIRST_ROW. Index 4 counts from FOURTH_ROW instead and lies 4
    // - 3 = 1 pitch below it.
    const RECTF row = Moved(RectOf(isTop ? FIRST_ROW : FOURTH_ROW), 0,
                            -pitch * static_cast<float>(isTop ? index : index - std::ssize(kTopThree)));
    // Rows of the union ranking cannot be touched, because view() looks up a player and the id is
    // that of a fighter.
    const bool isHeld =
        m_ranking == kFighters && Touchable(row, [this, id = rank.id, name = rank.name] { view(id, name); });
    // Takes the sides from the layout and the height from the row, so one set of columns serves
    // the rows of its group.
    const auto column = [&](unsigned id) {
        return RECTF{RectOf(id).left, RectOf(id).right, row.top, row.bottom};
    };
    const TextStyle style =
        (isTop ? kTopThree[index] : TextStyle{.colour = kPlainText}).Scaled(isHeld ? 0.9f : 0.8f);
    if (isTop) {
        const auto medal = 65 + static_cast<unsigned>(index);
        DrawIcon(Grow(row, isHeld ? 5 : 0), 40, index == 0 ? 22 : 23);
        DrawIcon(Grow(IconIn(column(MEDAL), 5, medal), isHeld ? 2.5f : 0), 5, medal);
    } else {
        DrawText(std::to_string(index + 1), column(RANK), style);
    }
    DrawText(rank.name, column(isTop ? TOP_NAME : NAME), style);
    DrawText(std::to_string(rank.points), column(isTop ? TOP_POINTS : POINTS), style);
}

void CUnionBattlePage::drawCountdown()
{
    const int64_t left = secondsLeft();
    if (left < 1)
        return;
    // 3725 seconds come out as 01, 02 and 05: one hour, 62 % 60 minutes and 5 seconds.
    DrawText(formatText(m_isBattleOpen ? kTimeLeft : kTimeToNext, twoDigits(left / 3600),
                        twoDigits(left / 60 % 60), twoDigits(left % 60)),
             RectOf(COUNTDOWN), {.colour = m_isBattleOpen ? 0xFFF19E1C : 0xFFFF7800, .scale = 0.9f});
    if (m_isBattleOpen)
        DrawText(m_reportValue < 10 ? GetStringByID(kLowValue) : formatText(kValue, m_reportValue),
                 RectOf(REPORT_VALUE), {.colour = 0xFF4CDD0C, .scale = 0.8f});
}
