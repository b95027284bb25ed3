/*
 * Lists the exercises of the sociaty activity table and lets the player enter the first one alone
 * or gather a team for it. Open() reads the table afresh into m_exercises and takes the rewards on
 * show from its first row. Update() then keeps the caption of the plays left in step with the
 * player's variable. Close() empties the list, so go() and gather() must take what they need from
 * it before they close the page.
 */
#include "Classes/screens/social/unions/myunionexercisespage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    INERT = 1002,
    CLOSE = 1006,
    LIST = 2000,
    FIRST_ROW = 2001,
    FIRST_REWARD = 2003,
    GO = 2004,
    HIDDEN = 2009,
    NETWORK = 2008,  // its frame, icon and hint
    GATHER = 4002,
    NETWORK_ICON = 4003,
    NETWORK_HINT = 4004,
    PURSE = 5009,
    PLAYS = 5015,
};

enum Text { kNotOpen = 130091, kPlaysLeft = 160063, kNetworkHint = 180600 };

constexpr int kGuardRow = 5;  // of the fight stages
// No real count can be -1, as Update() clamps to 0 or more, so the first Update() after Open() is
// sure to write the caption.
constexpr int kUnknown = -1;
constexpr float kPitch = 250;
constexpr size_t kNameBytes = 31;  // of a team

constexpr Dress kDress[] = {
    dress::TitleBand(1004),
    dress::Icon(5008, 16, 26),
    dress::Frame(1001, "StaticNormal3"),
    dress::Frame(1003, "StaticNormal5"),
    dress::Frame(2007, "StaticNormal3"),
    dress::Frame(FIRST_ROW, "DialogNormal3").Grown(8),
    dress::Icon(1005, 14, 14),
    dress::Text(1009, 41040, TextStyle().FromCorner()),
    dress::Text(1010, 11309, TextStyle().FromCorner()),
    dress::Text(4001, 41041, TextStyle().FromCorner()),
};

}  // namespace

void CMyUnionExercisesPage::Build()
{
    Furnish({.purse = PurseBoxes(PURSE)});
    Wear(kDress);
    MakeInert({INERT});
    SetText(NETWORK_HINT, GetStringByID(kNetworkHint));
    Show(HIDDEN, false);
    m_exercises.Place(LIST, FIRST_ROW, {.pitch = kPitch, .rowsInSight = 2});
    Get<ga::ui::Control>(CLOSE).SetTextScale(1.1f);
    OnClose(CLOSE);
    // Without a click sound here, because go() plays its own once entry has been allowed.
    OnClick(GO, kNoSound, [this] { go(); });
    OnClick(GATHER, kNoSound, [this] { gather(); });
}

void CMyUnionExercisesPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer())
        return;
    std::vector<SOCIATYEXERCISE> exercises;
    m_rewards.Set({});
    if (const zConfigTable* table = GetSociatyActivityTable()) {
        for (const zConfigTable::Row& row : table->rows()) {
            const char* key = row.key();
            // True for the first row alone, since emplace_back() follows; the rewards of later
            // rows are not read.
            if (exercises.empty())
                m_rewards.Set(ParseGoods(table->cell(key, "jiangli"), kKeys));
            SOCIATYEXERCISE& exercise = exercises.emplace_back();
            exercise.map = table->cellToUInt32(key, "mapid");
            exercise.level = table->cellToUInt32(key, "level");
            exercise.name = table->cellToInt32(key, "name");
        }
    }
    m_plays = cellNumber(GetFightStageInfoTable(), kGuardRow, "playnum");
    m_playsLeft = kUnknown;
    m_exercises.Set(std::move(exercises));
    m_exercises.Reset();
    BeginPopup();
}

void CMyUnionExercisesPage::Close()
{
    Page::Close();
    m_exercises.Clear();
    m_rewards.Set({});
}

void CMyUnionExercisesPage::Update()
{
    const int64_t played = GetMyVarInt("EternalGuard_num");
    // With 3 plays a day and 1 played, 2 are left; with 5 played the difference of -2 becomes 0.
    const int left = static_cast<int>(std::clamp<int64_t>(m_plays - played, 0, INT32_MAX));
    // The caption is formatted again when the number changes, not on each update.
    if (std::exchange(m_playsLeft, left) != left)
        SetText(PLAYS, formatText(kPlaysLeft, left));
}

void CMyUnionExercisesPage::go()
{
    if (m_exercises.empty() || !MayEnter(m_exercises[0]))
        return;
    // A copy and not a reference: Close() clears m_exercises, and Enter() still needs the map and
    // level afterwards.
    const UnionActivity exercise = m_exercises[0];
    PlayUiSoundEffect(kButtonSound);
    Close();
    Enter(exercise, OpenPage<CMyUnionExercisesPage>);
}

void CMyUnionExercisesPage::gather()
{
    if (m_exercises.empty())
        return;
    const SOCIATYEXERCISE& exercise = m_exercises[0];
    // CreateTeam() has to come before Close(), for exercise refers into the list that Close()
    // clears.
    CreateTeam(static_cast<int>(exercise.map), 0,
               ga::language::cutText(GetStringByID(exercise.name), kNameBytes));
    Close();
}

void CMyUnionExercisesPage::DrawUnder()
{
    m_rewards.Draw(RectOf(FIRST_REWARD),
                   {.gap = 20, .cell = {.frame = Framed::ByType, .count = CountStyle::None}});
    m_exercises.Draw([](const SOCIATYEXERCISE& exercise, const ListCell& row) {
        DrawIcon(row.rect, 17, 11);
        // A closed exercise keeps its row and picture and gets the caption on top.
        if (exercise.map == UnionActivity::kClosed)
            DrawText(kNotOpen, row.rect, {.colour = kPlainText, .outline = kBlack});
    });
    DrawPanel(RectOf(NETWORK), "StaticNormal6");
    DrawIcon(RectOf(NETWORK_ICON), 25, 16);
}
