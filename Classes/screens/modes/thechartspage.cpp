#include "Classes/screens/modes/thechartspage.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <utility>

#include "Classes/data/client_defaults.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/rank_badge.h"
#include "Classes/screens/modes/trials/endlesstrialrankpage.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/social/unions/mytrainunioninfopage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    EMBLEM = 1001,
    HELP = 1002,
    CLOSE = 1004,
    OWN_VALUE = 1007,
    OWN_RANK = 1008,
    SCROLLBAR = 1009,
    SCROLL_TRACK = 1011,
    FIRST_TAB = 2000,
    SECOND_TAB = 2001,
    UNUSED_TAB = 2006,
    OTHER_ARENA = 2007,
    TABS = 2100,
    TABS_SCROLLBAR = 2101,
    NAME = 3002,
    VALUE = 3003,
    LIST = 3005,
    ROW = 3006,
    RANK = 4000,
    FIRST_CELL = 4001,
    PURSE = 5000,
};

enum Text {
    kUnranked = 10102,
    kRankIs = 10103,
    kLevelIs = 10104,  // and so on, by chapter
    kLevel = 10110,    // the same
    kToPresentArena = 10353,
    kToFormerArena = 10354,
    kUnionIs = 10554,
    kUnionRankIs = 10556,
    kUnionUnranked = 10559,
    kFloorsAre = 10692,
    kScoreIs = 10872,
    kItIsYou = 15013,
    kHelp = 160014,
    kFormerScoreIs = 180764,
    kFormerRankIs = 180765,
    kNoUnion = 186006,
};

constexpr struct {
    int chapter;
    int caption;
} kTabs[] = {{2, 10097}, {0, 10095}, {9, 30793}, {5, 10351}, {4, 10727}, {8, 10553}, {1, 10096}};
constexpr int kMoneyChapter = 1;

// Of the lists with five columns.
constexpr std::array<int, 5> kUnionHeadings = {10548, 10549, 10550, 10551, 10552};
constexpr std::array<int, 5> kFloorHeadings = {10101, 10109, 10743, 10489, 10728};
constexpr std::array<int, 5> kLadderHeadings = {10101, 10109, 10110, 10743, 10489};
constexpr std::array<int, 5> kArenaHeadings = {10101, 10109, 10743, 10489, 10869};

constexpr Dress kDress[] = {
    dress::Frame(1000, "StaticNormal3"),
    dress::Frame(TABS, "StaticNormal3"),
    dress::Frame(1010, "StaticNormal5"),
    dress::Icon(EMBLEM, 14, 1),
};

constexpr ButtonLook kTab = {
    .style = "ButtonNormal", .grow = 0, .text = {.colour = 0xFFFFFEF0, .scale = 1.2f}};
constexpr unsigned kChosenTab = 0xFFFFC000;
constexpr unsigned kOthers = 0xFFCCC3BA, kMine = 0xFF00FF00;

constexpr size_t kMostUnions = 20;
constexpr int kLastLadderRank = 100;
constexpr unsigned kUnionsPause = 2000;  // ms

constexpr bool isRobot(unsigned id)
{
    return id >= 2000001000 && id <= 2000002000;
}

int hoursOnline(const CPlayer& player)
{
    return player.GetVarInt("Rank_Online_Time") / 3600;
}

}  // namespace

void CTheChartsPage::Build()
{
    Furnish({.close = CLOSE, .help = HELP, .helpText = kHelp, .purse = PurseFields(PURSE)});
    Wear(kDress);
    MakeInert({FIRST_TAB, SECOND_TAB, 2002, 2003, 2004, 2005});
    Show({UNUSED_TAB, OTHER_ARENA, TABS_SCROLLBAR}, false);
    Enable(SCROLLBAR, false);
    OnClick(OTHER_ARENA, kNoSound, [this] { showArena(m_kind == kArena ? kFormerArena : kArena); });
    m_list.Place(LIST, ROW, {.pitch = 41, .rowsInSight = 10});
    m_list.Drive(SCROLLBAR, true);
    m_list.OnTap([this](const Line& line) { touch(line); });
}

void CTheChartsPage::Open(int chapter)
{
    CPlayer* player = GetMainPlayer();
    if (IsVisible() || !player)
        return;
    PlayUiSoundEffect(kOpenSound);
    m_players.clear();
    m_own = {};
    m_chapter =
        std::ranges::any_of(kTabs, [&](const auto& tab) { return tab.chapter == chapter; }) ? chapter : 0;

    Want(*this);
    DontWant(*GetPage<CMyGameUnionInfoPage>());
    DontWant(*GetPage<CEndlessTrialRankPage>());
    AskServer<Cmd::tagUnionQuestInfo>();
    Cmd::tag1v1Ranks arena;
    SendRequest(Repeatable(arena), " ,ntype:%d", arena.list);
    Cmd::tagLadderRanks ladder;
    SendRequest(Repeatable(ladder), " ,ntype:%d", ladder.subCode);
    AskServer<Cmd::tagQuestLogicRank>();
    player->SendMsgRequireMyLadderRank();
}

void CTheChartsPage::TrueOpen()
{
    if (!IsVisible() && !IsStillWanted(*this))
        return;
    FreShCurSelChapter(m_chapter);
    if (IsVisible())
        return;
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CTheChartsPage::Close()
{
    Page::Close();
    m_chapter = 0;
    m_players.clear();
    m_unions.clear();
    m_own = {};
    fill();
}

// What the server says

void CTheChartsPage::SetShowSize(int kind, int places)
{
    if (kind >= kLevels && kind <= kFormerArena)
        m_own[kind].places = places;
}

void CTheChartsPage::AllPlayerRefresh(CHARTS player)
{
    const auto isSame = [&](const CHARTS& known) {
        const auto key = [](const CHARTS& p) {
            return std::tie(p.id, p.kind, p.level, p.value, p.power, p.occupation, p.occupationLevel);
        };
        return key(known) == key(player);
    };
    if (GetMainPlayer() && std::ranges::none_of(m_players, isSame))
        m_players.push_back(std::move(player));
}

void CTheChartsPage::PlayerOneselfRefresh(int kind, int rank, int value)
{
    if (kind < kLevels || kind > kFormerArena)
        return;
    m_own[kind].rank = rank;
    m_own[kind].value = value;
    if (kind == m_kind)
        showOwn();
}

void CTheChartsPage::SetUnionListInfo(std::vector<UNIONS> unions)
{
    std::map<int, UNIONS> byRank;  // of several with one rank the last one counts
    for (UNIONS& guild : unions)
        byRank.insert_or_assign(guild.rank, std::move(guild));
    m_unions.clear();
    for (auto& [rank, guild] : byRank | std::views::take(kMostUnions))
        m_unions.push_back(std::move(guild));
    if (m_chapter == kUnionChapter) {
        fill();
        showOwn();
    }
}

// Choosing a list

void CTheChartsPage::FreShCurSelChapter(int chapter)
{
    m_chapter = chapter;
    m_kind = chapter + 1;
    if (chapter == kUnionChapter)
        askForUnions();
    m_list.Reset();
    fill();
    showHeadings();
    Show(OTHER_ARENA, chapter == kArenaChapter);
    SetText(OTHER_ARENA, GetStringByID(kToFormerArena));
    showOwn();
}

void CTheChartsPage::showArena(int kind)
{
    m_kind = kind;
    m_list.Reset();
    fill();
    SetText(OTHER_ARENA, GetStringByID(kind == kArena ? kToFormerArena : kToPresentArena));
    showOwn();
}

void CTheChartsPage::showHeadings()
{
    Show({3001, NAME, VALUE}, !hasFiveColumns());
    Show({RANK, 4001, 4002, 4003, 4004}, hasFiveColumns());
    if (!hasFiveColumns())
        return SetText(VALUE, GetStringByID(kLevel + m_chapter));
    const auto& headings = m_chapter == kUnionChapter    ? kUnionHeadings
                           : m_chapter == kTowerChapter  ? kFloorHeadings
                           : m_chapter == kLadderChapter ? kLadderHeadings
                                                         : kArenaHeadings;
    for (unsigned column = 0; column < headings.size(); ++column)
        SetText(RANK + column, GetStringByID(headings[column]));
}

void CTheChartsPage::askForUnions()
{
    const unsigned now = ga::time::GetCurTime();
    if (m_askedForUnions && now - *m_askedForUnions < kUnionsPause)
        return;
    m_askedForUnions = now;
    m_unions.clear();
    AskServer<Cmd::tagUnionList>();
}

void CTheChartsPage::showOwn()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (m_chapter == kUnionChapter)
        return showOwnUnion(*player);
    if (m_chapter == kLadderChapter) {
        const int rank = player->GetCurLadderRank();
        const bool isListed = rank >= 1 && rank <= kLastLadderRank;
        SetText(OWN_RANK, isListed ? formatText(kRankIs, rank) : GetStringByID(kUnranked));
        return SetText(OWN_VALUE, rank > kLastLadderRank ? formatText(kRankIs, rank) : "");
    }
    const Own& own = m_own[m_kind];
    const auto [text, value] = [&]() -> std::pair<int, int64_t> {
        switch (m_kind) {
            case kMoney:
                return {kLevelIs + m_chapter, player->GetMoney()};
            case kPowers:
                return {kLevelIs + m_chapter, player->GetFightPowerValue()};
            case kOnlineTimes:
                return {kLevelIs + m_chapter, hoursOnline(*player)};
            case kFloors:
                return {kFloorsAre, player->GetVarInt("T_MAXFLOOR")};
            case kArena:
                return {kScoreIs, own.value};
            case kFormerArena:
                return {kFormerScoreIs, own.value};
            default:
                return {kLevelIs, player->GetLevel()};
        }
    }();
    SetText(OWN_VALUE, formatText(text, value));
    const bool isRanked = own.rank >= 1 && own.rank <= own.places;
    SetText(OWN_RANK, isRanked ? formatText(m_kind == kFormerArena ? kFormerRankIs : kRankIs, own.rank)
                               : GetStringByID(kUnranked));
}

void CTheChartsPage::showOwnUnion(const CPlayer& player)
{
    const bool isMember = GetOwnUnionType() == kFormalUnion;
    SetText(OWN_VALUE, formatText(kUnionIs, isMember ? player.m_union.m_nUnionClass : 0));
    const int rank = isMember ? player.m_union.m_nUnionDegree : 0;
    if (player.m_union.m_nUnionID <= 0 || rank == 0)
        SetText(OWN_RANK, GetStringByID(kNoUnion));
    else
        SetText(OWN_RANK, rank <= static_cast<int>(kMostUnions) ? formatText(kUnionRankIs, rank)
                                                                : GetStringByID(kUnionUnranked));
}

void CTheChartsPage::fill()
{
    using std::to_string;
    std::vector<Line> lines;
    if (m_chapter == kUnionChapter) {
        for (const UNIONS& each : m_unions)
            lines.push_back(
                {each.rank, 0, "", {each.name, each.leader, to_string(each.level), to_string(each.power)}});
        return m_list.Set(std::move(lines));
    }
    const CPlayer* me = GetMainPlayer();
    for (const CHARTS& player : m_players) {
        if (player.kind != m_kind || !me)
            continue;
        Line& line = lines.emplace_back(Line{player.rank, player.id, player.name, {}});
        const std::string calling =
            hasFiveColumns() ? me->GetOccNameByOccAndOccLevel(player.occupation, player.occupationLevel) : "";
        if (!hasFiveColumns())
            line.cells = {player.name, to_string(player.value)};
        else if (m_kind != kLadder)
            line.cells = {player.name, calling, to_string(player.power), to_string(player.value)};
        else if (isRobot(player.id))
            line.cells = {"--", "--", "--", "--"};
        else
            line.cells = {player.name, to_string(player.level), calling, to_string(player.value)};
    }
    std::ranges::stable_sort(lines, {}, &Line::rank);
    m_list.Set(std::move(lines));
}

void CTheChartsPage::touch(const Line& line) const
{
    if (m_chapter == kUnionChapter || isRobot(line.playerId))
        return;
    if (line.playerId == Me().GetID())
        return TNoastL(kItIsYou);
    RequestPlayerInfoByIdAndType(static_cast<int>(line.playerId), line.name, 0);
}

// Drawing

void CTheChartsPage::DrawOver()
{
    if (m_list.GetMaxOffset() == 0)
        DrawPanel(RectOf(SCROLL_TRACK), "ScrollbarNormal");
    drawTabs();
    m_list.Draw([this](const Line& line, const ListCell& row) { drawLine(line, row); });
}

void CTheChartsPage::drawTabs()
{
    const Clip clip(RectOf(TABS));
    RECTF place = RectOf(FIRST_TAB);
    const float pitch = place.bottom - RectOf(SECOND_TAB).bottom;
    for (const auto& [chapter, caption] : kTabs) {
        if (chapter == kMoneyChapter && IsSubmitVersion())
            continue;
        const bool isChosen = chapter == m_chapter;
        if (!isChosen)
            Touchable(
                place, [this, chapter = chapter] { FreShCurSelChapter(chapter); }, Fires::OnTap,
                kButtonSound);
        ButtonLook look = kTab;
        if (isChosen)
            look.text.colour = kChosenTab;
        DrawButton(place, look, isChosen ? ButtonState::Held : ButtonState::Normal, GetStringByID(caption));
        place = Moved(place, 0, -pitch);
    }
}

void CTheChartsPage::drawLine(const Line& line, const ListCell& row)
{
    const bool isMine = m_chapter != kUnionChapter && line.name == Me().GetName();
    const TextStyle style = {.colour = isMine ? kMine : kOthers};
    DrawRankBadge(line.rank, row.InColumn(RANK), style);
    const unsigned first = hasFiveColumns() ? FIRST_CELL : NAME;
    const unsigned cells = hasFiveColumns() ? 4 : 2;
    for (unsigned cell = 0; cell < cells; ++cell)
        DrawText(line.cells[cell], row.InColumn(first + cell), style);
    if (row.isPressed && m_chapter != kUnionChapter)
        DrawPanel(row.rect, "StaticNormal", 3);
}
