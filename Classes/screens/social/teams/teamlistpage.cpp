/*
 * Shows the teams of a scene page by page and lets the player join one or create his own.
 * AddOneTeam turns each team into finished texts, stored by team id, and keeps the pager's count
 * in step. choose and DrawOver both count from the start of m_teams, so a row means the same team
 * in each. The selection is a team id, not a row, and stays with its team as the list grows. Open
 * starts a countdown, and Update requests the teams when it runs out.
 */
#include "Classes/screens/social/teams/teamlistpage.h"

#include <iterator>

#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/language/format_text.h"

using ga::language::cutText;
using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    PANEL = 2000,
    LIST = 5000,
    HEADINGS = 6000,
    SCENE = 6001,
    INFO = 6002,
    VALUE = 6003,
    MEMBERS = 6004,
    FIRST_ROW = 7000,
    PREVIOUS = 8000,
    COUNTER = 8001,
    NEXT = 8002,
    CREATE = 9000,
    JOIN = 9001,
    CLOSE = 10000,
};

enum Text { kFirstLevel = 30368, kOtherLevel = 30371, kTeamOf = 30410 };

constexpr Dress kDress[] = {
    dress::Icon(FRAME, 0, 189),
    dress::Frame(PANEL, "GroupBoxNormal"),
    dress::Frame(LIST, "StaticNormal3"),
    dress::Frame(HEADINGS, "StaticNormal6"),
};

constexpr int kRequestAfter = 10;  // seconds
constexpr size_t kLongestScene = 31;
// The same white with an alpha of 0 and of 0x40, about a quarter, so the dividers fade.
constexpr unsigned kNoLight = 0x00FFFFFF, kLight = 0x40FFFFFF;

// "" for an unknown one.
std::string nameOfScene(int sceneId, int level)
{
    const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(
        static_cast<unsigned>(sceneId), static_cast<ESCENELEVEL>(level));
    if (!config)
        return {};
    // An activity, or a level outside the usual range, gets the level in brackets: a usual level
    // of 2 takes text 30368 + 2 = 30370, and an unusual one takes kOtherLevel. An ordinary scene
    // at a usual level shows its name alone.
    const bool isUsual = level >= kLevelEasy && level <= kLevelDream;
    const char* name = GetStringByID(config->huodongname > 0 ? config->huodongname : config->scenenameid);
    return config->huodongname > 0 || !isUsual
               ? formatText("%s[%s]", name, GetStringByID(isUsual ? kFirstLevel + level : int{kOtherLevel}))
               : name;
}

}  // namespace

void CTeamListPage::Build()
{
    Center();
    Wear(kDress);
    m_pager.PlaceButtons(PREVIOUS, NEXT);
    OnClose(CLOSE, kCloseSound);
    OnClick(CREATE, [this] { create(); });
    OnClick(JOIN, [this] { join(); });
    // Silent here, because choose plays the sound itself, and only for a row that holds a team.
    for (int row = 0; row < kRows; ++row)
        OnClick(FIRST_ROW + static_cast<unsigned>(row), kNoSound, [this, row] { choose(row); });
}

void CTeamListPage::Open()
{
    // Opening the page again while it is visible makes no sound.
    if (!IsVisible())
        PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Whoever has a team gets its page instead of the list.
    if (player->IsMeInTeam())
        return OpenPage<CMyTeamPage>();
    // 0 means no choice; AddOneTeam refuses that id, so it can't match a team.
    m_selected = 0;
    m_pager.TurnTo(0);
    m_request.Start(kRequestAfter);
    BeginPopup();
}

void CTeamListPage::Close()
{
    Page::Close();
    // The scene lasts for one opening only, so SetScene has to be called again before the next.
    SetScene(0, 0);
    Clear();
}

void CTeamListPage::SetScene(int sceneId, int difficulty)
{
    m_sceneId = sceneId;
    m_difficulty = difficulty;
}

void CTeamListPage::Clear()
{
    m_teams.clear();
    // The pager must shrink along with the map, as DrawOver steps through m_teams by the pager's
    // range and would run past the end.
    m_pager.Refill(0);
}

void CTeamListPage::AddOneTeam(const tagTeamInfo& team)
{
    if (team.teamId == 0)
        return;
    // A team that is listed already is overwritten, so repeated answers add no second row. A count
    // of 2 members reads "2/3".
    m_teams[team.teamId] = {
        .scene = std::string(cutText(nameOfScene(team.sceneId, team.difficulty), kLongestScene)),
        .info = CutToWidth(MakeReadable(team.info), RectOf(INFO).Width()),
        .value = std::to_string(team.value),
        .members = formatText("%d/3", team.memberCount)};
    m_pager.Refill(m_teams.size());
    // Any team that arrives takes the player back to the first page.
    m_pager.TurnTo(0);
}

void CTeamListPage::Update()
{
    if (m_request.Expires())
        RequestTeams(m_sceneId);
    Show({PREVIOUS, COUNTER, NEXT}, m_pager.GetPages() > 1);
    SetText(COUNTER, m_pager.GetLabel());
}

void CTeamListPage::create()
{
    // Must come before Close, which sets the scene and difficulty to 0.
    CreateTeam(m_sceneId, m_difficulty, formatText(kTeamOf, Me().GetName()));
    Close();
}

void CTeamListPage::join()
{
    // Covers both no choice and a chosen team that has since gone from the list.
    if (!m_teams.contains(m_selected))
        return;
    // He may have come into a team while the list was open.
    if (Me().IsMeInTeam())
        return AskToLeaveTeam();
    JoinTeam(static_cast<uint32_t>(m_selected));
    Close();
}

void CTeamListPage::choose(int row)
{
    // On a page that begins at 10, row 3 is team 13. The end is exclusive, so a tap on an empty
    // row of the last page does nothing.
    const int index = m_pager.GetFirst() + row;
    if (index >= m_pager.GetEnd())
        return;
    PlayUiSoundEffect(kButtonSound);
    m_selected = std::next(m_teams.begin(), index)->first;
}

void CTeamListPage::DrawOver()
{
    // Dividers appear for all rows, with or without a team.
    for (unsigned row = 0; row < kRows; ++row) {
        const RECTF& place = RectOf(FIRST_ROW + row);
        DrawDivider({place.left - 200, place.right + 200, place.top, place.top + 1}, kNoLight, kLight);
    }
    // The iterator and the index advance together; the index gives the row on the page, counted
    // from the page's first team.
    auto team = std::next(m_teams.begin(), m_pager.GetFirst());
    for (int i = m_pager.GetFirst(); i < m_pager.GetEnd(); ++i, ++team) {
        const RECTF& row = RectOf(FIRST_ROW + static_cast<unsigned>(i - m_pager.GetFirst()));
        if (team->first == m_selected)
            m_flash.Draw(row, 0, "StaticNormal12");
        // Left and right come from the column's control, top and bottom from the row.
        const auto tell = [&](unsigned column, const std::string& text) {
            DrawText(text, {RectOf(column).left, RectOf(column).right, row.top, row.bottom});
        };
        tell(SCENE, team->second.scene);
        tell(INFO, team->second.info);
        tell(VALUE, team->second.value);
        tell(MEMBERS, team->second.members);
    }
    for (const unsigned id : {LIST, HEADINGS}) {
        if (auto& control = Get<ga::ui::Control>(id); control.IsVisible())
            control.Render();
    }
}
