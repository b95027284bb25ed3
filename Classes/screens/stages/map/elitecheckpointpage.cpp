/*
 * Lists the elite checkpoints and, for the chosen one, its teams. Opening fills the list and picks
 * a row; a choice is stored as a scene id, sets the buttons and requests the teams of that scene,
 * while the former ones stay until SetTeams replaces them. Later steps go by that id: the row
 * looked up for its lock and tries, and the scene of a new team. Both team buttons first show his
 * own team if it belongs to the chosen scene, and otherwise have him leave it.
 */
#include "Classes/screens/stages/map/elitecheckpointpage.h"

#include <algorithm>
#include <tuple>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CFightStagePage;

namespace {

enum Id {
    CLOSE = 1000,
    FRAME = 1001,
    ORNAMENT = 1002,
    TRIES = 1003,
    POWER_LABEL = 1004,
    BAND = 1005,
    JOIN_ANY = 1006,
    CREATE = 1007,
    LIST = 2000,
    FIRST_ROW = 2001,
    HEAD = 2003,
    NAME = 2005,
    DROP = 2006,
    LOCK = 2007,
    PRIZE = 2008,
    POWER = 2009,
    HEADINGS = 3000,
    FIRST_HEADING = 3001,
    TEAMS = 3005,
    FIRST_TEAM = 3006,
    CAPTAIN = 3007,
    CAPTAIN_POWER = 3008,
    MEMBERS = 3009,
    STATE = 3010,
    PURSE = 6000,
};

enum Text {
    kTriesLeft = 10311,
    kNoTriesLeft = 10312,
    kFights = 10316,
    kGathers = 10317,
    kFirstCaption = 10443,
    kIsFull = 11501,
    kHasBegun = 11502,
    kIsLocked = 13100,
    kReallyJoin = 30422,
    kNobodyGathers = 30605,
    kJoinIt = 30956,
    kRatherNot = 30957,
    kNoTries = 34009,
    kMakeOne = 38015,
    kMakeNone = 38016,
};

constexpr Dress kGround[] = {
    dress::TitleBand(BAND),
    dress::Icon(ORNAMENT, 16, 23),
    dress::Frame(FRAME, "StaticNormal8"),
    dress::Frame(1009, "StaticNormal3"),
    dress::Frame(1010, "StaticNormal3"),
};
constexpr Dress kDress[] = {dress::Frame(HEADINGS, "StaticNormal6")};

constexpr unsigned kPale = 0xFFCCC3BA, kRed = 0xFFF90000;
constexpr int kMostMembers = 3;
constexpr size_t kMostDrops = 4;

}  // namespace

void OpenEliteCheckpointPage(unsigned mapId, unsigned sceneId)
{
    OpenPage<CEliteCheckpointPage>(mapId, sceneId);
}

void CEliteCheckpointPage::Build()
{
    Furnish({.close = CLOSE,
             .purse = PurseFields(PURSE, Purse::Early::DoesNothing).Scaled(1),
             .purseLayer = Dress::Layer::Ground});
    Wear(kGround, Dress::Layer::Ground);
    Wear(kDress);
    m_list.Place(LIST, FIRST_ROW, {.rowsInSight = ListShape::kToTheEdge});
    m_list.OnTap(kButtonSound, [this](const EliteCheckpoint& checkpoint) {
        // A tap on the chosen row is ignored, as it would only request the same teams again.
        if (checkpoint.sceneId != m_sceneId)
            choose(checkpoint.sceneId);
    });
    m_teams.Place(TEAMS, FIRST_TEAM, {.rowsInSight = ListShape::kToTheEdge});
    m_teams.OnTap(kButtonSound, [this](const TEAMINFO& team) { chooseTeam(team); });
    OnClick(JOIN_ANY, [this] { joinAny(); });
    OnClick(CREATE, kNoSound, [this] { create(); });
}

void CEliteCheckpointPage::Open(unsigned mapId, unsigned sceneId)
{
    if (IsVisible() || !GetMainPlayer())
        return;
    PlayUiSoundEffect(kOpenSound);
    m_list.Clear();
    for (const auto& [scene, checkpoint] : GetEliteCheckpoints(Me()))
        m_list.Add(checkpoint);
    // Past this point the list has at least one row, which the fallback to m_list[0] counts on.
    if (m_list.empty())
        return;
    SetTeams({});

    const auto isWanted = [=](const EliteCheckpoint& checkpoint) {
        return checkpoint.mapId == static_cast<int>(mapId) && checkpoint.sceneId == static_cast<int>(sceneId);
    };
    // The row asked for wins, then the first open one, then the first of all.
    auto first = std::ranges::find_if(m_list, isWanted);
    if (first == m_list.end())
        first = std::ranges::find_if(m_list, &EliteCheckpoint::isOpen);
    SetSellectSceneId((first == m_list.end() ? m_list[0] : *first).sceneId);
    BeginPopup();
    ClosePage<CFightStagePage>();
}

// m_sceneId outlives the lists, but chosen() finds no row for it once they are empty.
void CEliteCheckpointPage::Close()
{
    Page::Close();
    m_list.Clear();
    SetTeams({});
}

const EliteCheckpoint* CEliteCheckpointPage::chosen() const
{
    const auto found = std::ranges::find(m_list, m_sceneId, &EliteCheckpoint::sceneId);
    return found == m_list.end() ? nullptr : &*found;
}

void CEliteCheckpointPage::SetSellectSceneId(int sceneId)
{
    const auto row = std::ranges::find(m_list, sceneId, &EliteCheckpoint::sceneId);
    if (row == m_list.end())
        return;
    const auto index = static_cast<int>(row - m_list.begin());
    constexpr int kBefore = 2;
    const bool isLast = row + 1 == m_list.end();
    // Leaves two rows before the chosen one in sight, counted from 0: in a list of 10, row 5
    // scrolls to 3 and row 1 to 0. The last row scrolls to itself, 9, unless it is among the first
    // three.
    m_list.ScrollTo(index > kBefore && isLast ? index : std::max(index - kBefore, 0));
    choose(sceneId);
}

void CEliteCheckpointPage::choose(int sceneId)
{
    m_sceneId = sceneId;
    const CPlayer* player = GetMainPlayer();
    const EliteCheckpoint* checkpoint = chosen();
    const bool isOpen = checkpoint && checkpoint->isOpen;
    Enable(JOIN_ANY, isOpen);
    // Creating also takes the power that the checkpoint asks for; joining takes only that it is
    // open.
    Enable(CREATE, isOpen && player && static_cast<int>(player->GetFightPowerValue()) >= checkpoint->power);
    RequestTeams(sceneId);
}

void CEliteCheckpointPage::SetTeams(std::vector<TEAMINFO> teams)
{
    for (TEAMINFO& team : teams)
        team.captain = CutToWidth(MakeReadable(team.captain), RectOf(CAPTAIN).Width());
    // Lower states come first. The inverted bits turn the order of power round, so a captain with
    // 900 stands before one with 500; among equals the smaller team leads, and full ties keep the
    // order they came in.
    std::ranges::stable_sort(teams, {}, [](const TEAMINFO& team) {
        return std::tuple(team.state, ~team.captainPower, team.memberCount);
    });
    // Read before the list is moved away below; the first team after sorting gets the mark.
    m_teamId = teams.empty() ? kNoTeam : teams.front().id;
    m_teams.Set(std::move(teams));
}

// Teams

bool CEliteCheckpointPage::showOwnTeam()
{
    // ShowOwnTeam is tried only for a team of the chosen scene. On true the page has closed, so
    // the callers stop there.
    if (GetTeam().sceneId != m_sceneId || !ShowOwnTeam())
        return false;
    Close();
    return true;
}

void CEliteCheckpointPage::leaveOtherTeam()
{
    if (Me().IsMeInTeam())
        LeaveTeam();
}

void CEliteCheckpointPage::joinAny()
{
    if (showOwnTeam())
        return;
    leaveOtherTeam();
    // Takes the first fit in the sorted list, so among the teams that gather and have room it is
    // the one with the strongest captain.
    const auto team = std::ranges::find_if(m_teams, [](const TEAMINFO& listed) {
        return listed.state == TEAMINFO::kGathers && listed.memberCount < kMostMembers;
    });
    if (team == m_teams.end())
        return offerCreation(kNobodyGathers);
    // From here on the id stands for the team: the answer to a question may come after SetTeams
    // has replaced the list, which the iterator wouldn't survive.
    m_teamId = team->id;
    // He is in the old one until the server answers.
    if (Me().IsMeInTeam())
        return AskToLeaveTeam([id = team->id] { JoinTeam(id); });
    if (!RequestSceneEntry(team->sceneId, team->sceneLevel))
        offerCreation(kNobodyGathers);
}

void CEliteCheckpointPage::offerCreation(int textId)
{
    Ask(textId,
        [this] {
            sendCreation();
            Close();
        },
        {.yes = kMakeOne, .no = kMakeNone});
}

void CEliteCheckpointPage::create()
{
    const EliteCheckpoint* checkpoint = chosen();
    if (!checkpoint)
        return;
    // Without tries left he can still create a team, but is asked first.
    if (checkpoint->triesLeft <= 0)
        return offerCreation(kNoTries);
    // Has to come before leaveOtherTeam, or he would leave the very team that is to be shown.
    if (showOwnTeam())
        return;
    leaveOtherTeam();
    sendCreation();
    Close();
}

void CEliteCheckpointPage::sendCreation()
{
    if (const CPlayer* player = GetMainPlayer())
        CreateTeam(m_sceneId, EliteCheckpoint::kLevel, player->GetName());
}

void CEliteCheckpointPage::chooseTeam(const TEAMINFO& team)
{
    const EliteCheckpoint* checkpoint = chosen();
    if (!checkpoint)
        return;
    if (checkpoint->isOpen && static_cast<int>(m_teamId) == Me().m_nTeamID && showOwnTeam())
        return;
    // The mark moves to the tapped team even if it can't be joined. Only the first reason that
    // fits is told: a team of 3 that already fights is reported as full.
    m_teamId = team.id;
    if (!checkpoint->isOpen)
        TNoastL(kIsLocked);
    else if (team.memberCount >= kMostMembers)
        TNoastL(kIsFull);
    else if (team.state == TEAMINFO::kFights)
        TNoastL(kHasBegun);
    else if (Me().IsMeInTeam())
        AskToLeaveTeam([id = team.id] { JoinTeam(id); });
    else
        Ask(kReallyJoin, [id = team.id] { JoinTeam(id); }, {.yes = kJoinIt, .no = kRatherNot});
}

// Drawing

void CEliteCheckpointPage::DrawUnder()
{
    m_list.Draw(
        [this](const EliteCheckpoint& checkpoint, const ListCell& row) { drawCheckpoint(checkpoint, row); });

    // Headings and captions both run in sequence: column 2 is control 3003 with text 10445.
    for (int column = 0; column < 4; ++column)
        DrawText(kFirstCaption + column, RectOf(FIRST_HEADING + static_cast<unsigned>(column)),
                 {.colour = 0xFFC0EFFF, .scale = 0.9f});
    // Drawn before the teams, so that they lie over the stripes.
    drawStripes();
    m_teams.Draw([this](const TEAMINFO& team, const ListCell& row) { drawTeam(team, row); });
}

// Also where no team is.
void CEliteCheckpointPage::drawStripes()
{
    const Clip clip = m_teams.Show();
    // A height below 1 counts as 1, which rules out a division by zero. Room for 300 and rows of
    // 40 make 7 rows, with stripes at 0, 2, 4 and 6 even if there are only 3 teams; with 10 teams
    // there is one at 8 too.
    const int rows = static_cast<int>(m_teams.GetRoom() / std::max(RectOf(FIRST_TEAM).Height(), 1.0f));
    for (int row = 0; row < std::max(rows, m_teams.GetCount()); row += 2)
        DrawIcon(m_teams.GetCell(row).rect, 0, 68);
}

void CEliteCheckpointPage::drawCheckpoint(const EliteCheckpoint& checkpoint, const ListCell& row)
{
    DrawPanel(row.rect, "StaticNormal6", 16);
    if (checkpoint.sceneId == m_sceneId)
        DrawPanel(row.rect, "StaticNormal7", 16);
    DrawIcon(row[HEAD], checkpoint.headSet, checkpoint.headIcon, kWhite, !checkpoint.isOpen);
    DrawText(GetStringByID(checkpoint.name), row[NAME], {.colour = kBlueText, .align = Align::Left});
    if (checkpoint.isOpen)
        drawDrops(checkpoint, row);
    else
        DrawText(checkpoint.lock, row[LOCK], {.colour = kRed, .scale = 0.8f, .align = Align::Left});

    const RECTF power = row[POWER];
    const RECTF label =
        RectAt(power.left, power.top, RectOf(POWER_LABEL).Width(), RectOf(POWER_LABEL).Height());
    DrawIcon(label, 25, 63);
    // The number begins where the label ends: the shift by label.right - digit.left puts the first
    // digit's left edge at label.right.
    const RECTF digit = IconIn(label, 5, 50);
    DrawDigits(checkpoint.power, Moved(digit, label.right - digit.left, 0), {.step = 1});
}

void CEliteCheckpointPage::drawDrops(const EliteCheckpoint& checkpoint, const ListCell& row)
{
    constexpr CellLook kPlain = {.frame = Framed::ByType, .count = CountStyle::None};
    // Mustn't exceed the number of drops, as first() requires: 6 drops give 4, 2 drops give 2.
    const size_t count = std::min(checkpoint.drops.size(), kMostDrops);
    DrawGoodsRow(*this, std::span(checkpoint.drops).first(count), row[DROP],
                 {.gap = 2, .cell = kPlain, .hasTips = false});
    if (!checkpoint.prize)
        return;
    const RECTF prize = row[PRIZE];
    if (IsFramed(checkpoint.prize, Framed::ByType))
        DrawIcon(prize, 0, 83);
    CellLook look = kPlain;
    look.nameScale = 0.7f;
    DrawGoods(checkpoint.prize, prize, look);
    // A tap on the prize also chooses its checkpoint, like one on the row, but only if it isn't
    // chosen yet, so the teams aren't requested again.
    Touchable(
        prize,
        [this, scene = checkpoint.sceneId, goods = checkpoint.prize.key] {
            if (scene != m_sceneId)
                choose(scene);
            ShowGoodsTip(goods);
        },
        Fires::OnTap, kButtonSound);
}

void CEliteCheckpointPage::drawTeam(const TEAMINFO& team, const ListCell& row)
{
    const auto tell = [&](unsigned column, std::string_view text, unsigned colour = kPale) {
        DrawText(text, row.InColumn(column), {.colour = colour, .scale = 0.8f});
    };
    tell(CAPTAIN, team.captain);
    tell(CAPTAIN_POWER, std::to_string(team.captainPower));
    // 2/3 is pale, 3/3 is red.
    tell(MEMBERS, formatText("%d/%d", team.memberCount, kMostMembers),
         team.memberCount < kMostMembers ? kPale : kRed);
    const bool fights = team.state == TEAMINFO::kFights;
    tell(STATE, GetStringByID(fights ? kFights : kGathers), fights ? kRed : kPale);
    if (team.id == m_teamId)
        m_flash.Draw(Grow(row.rect, -5));
}

void CEliteCheckpointPage::DrawOver()
{
    // Nothing is told while the chosen scene isn't in the list.
    if (const EliteCheckpoint* checkpoint = chosen())
        DrawText(formatText(checkpoint->triesLeft > 0 ? kTriesLeft : kNoTriesLeft, checkpoint->triesLeft,
                            checkpoint->triesADay),
                 RectOf(TRIES), {.colour = kWhite, .align = Align::Left});
}
