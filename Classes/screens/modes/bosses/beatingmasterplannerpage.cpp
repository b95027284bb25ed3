/*
 * Shows a boss that comes at set times: his model, the time until he is there, the period of the
 * activity and a ranking of players, with a button that leads into his scene. Open clears the
 * ranking and asks for the time and the rows. The free functions below pass such data on to the
 * page, where SetSecondsToBoss starts the countdown and UpdateRankingList takes one row at a time.
 * The countdown is both drawn and used by enter to hold the player back.
 */
#include "Classes/screens/modes/bosses/beatingmasterplannerpage.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Classes/data/text_tools.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/ui/scrollbar.h"
#include "ga/ui/text_ex.h"
#include "platform/clock.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CBeatingPlannerRewardPage;

namespace {

enum Id {
    FRAME = 100,
    CLOSE = 888,
    BAND = 1000,
    WINDOW = 1001,
    HELP = 1002,
    TITLE = 1003,
    REWARDS = 1004,
    ENTER = 1005,
    COUNTDOWN = 1006,
    PANEL = 2000,
    MODEL = 2001,
    SUBTITLE = 2002,
    PERIOD = 2003,
    RANKING = 3000,
    LIST = 3010,
    MEDAL = 3011,
    SCROLLBAR = 3013,
    HEADINGS = 3020,
    RANK = 3021,
    NAME = 3022,
    POWER = 3023,
    CALLING = 3024,
    SCORE = 3025,
    FIRST_ROW = 3031,
    SECOND_ROW = 3032,
};

enum Text {
    kFirstOfCallings = 26000,
    kFirstOfCareers = 11191,
    kPeriod = 27423,
    kComesIn = 27424,
    kIsThere = 27468,
    kIsOff = 27469,
    kNotYet = 27470,
    kRules = 85000,
    kWait = 90039,
};

constexpr TextStyle kColumn = {.scale = 0.8f};
constexpr TextStyle kBossName = {.colour = 0xFFF3BD96, .scale = 1.5f, .foot = 0xFF9A2516};

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "DialogNormal"),
    dress::TitleBand(BAND),
    dress::Frame(WINDOW, "GroupBoxNormal"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(PERIOD, "StaticNormal6"),
    dress::Icon(SUBTITLE, 115, 18),
    dress::Text(TITLE, 27422, kBossName),
    dress::Text(SUBTITLE, 27421, {.colour = 0xFFFFFAEB, .foot = 0xFFF51700}),
    dress::Frame(RANKING, "StaticNormal3"),
    dress::Frame(HEADINGS, "StaticNormal6"),
    dress::Text(RANK, 10101, kColumn),
    dress::Text(NAME, 10109, kColumn),
    dress::Text(POWER, 10489, kColumn),
    dress::Text(CALLING, 10743, kColumn),
    dress::Text(SCORE, 27420, kColumn),
};

constexpr int kActivity = 200030;
constexpr int kCallings = 4, kMedals = 3;
constexpr int kTapSound = 28;

// "2015.06.01" for "2015-06-01 10:00:00".
std::string dateOf(const std::string& time)
{
    // Without a space find returns npos, and the whole text is kept.
    std::string date = time.substr(0, time.find(' '));
    // A text with fewer than two hyphens isn't taken for a date and stays as it is.
    if (std::ranges::count(date, '-') >= 2)
        std::ranges::replace(date, '-', '.');
    return date;
}

}  // namespace

void OpenBeatingMasterPlannerPage()
{
    OpenPage<CBeatingMasterPlannerPage>();
}

void GetBzzchBossTime(unsigned seconds)
{
    CallPage(&CBeatingMasterPlannerPage::SetSecondsToBoss, seconds);
}

// Each call brings the row of one player, not the whole ranking.
void SetBeatingMasterPlannerData(int occupation, int hasNewCareer, const char* name, int power, int playerId,
                                 int score, int unused, int rank)
{
    CallPage(&CBeatingMasterPlannerPage::UpdateRankingList, occupation, hasNewCareer, name, power, playerId,
             score, unused, rank);
}

void CBeatingMasterPlannerPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kNoSound);
    OnClick(HELP, [] { ShowHelp(std::string(GetStringByID(kRules))); });
    OnClick(REWARDS, kNoSound, [this] {
        Close();
        OpenPage<CBeatingPlannerRewardPage>();
    });
    OnClick(ENTER, kNoSound, [this] { enter(); });

    constexpr int kRowsAtTheEnd = 9;
    // The distance between rows is measured from the first two in the layout, so moving those
    // controls changes the whole list.
    m_list.Place(LIST, FIRST_ROW,
                 {.pitch = RectOf(FIRST_ROW).top - RectOf(SECOND_ROW).top,
                  .rowsInSight = kRowsAtTheEnd,
                  .swing = kNoSwing});
    m_list.OnTap(kTapSound, [](const PLAYERRANKINGINFO& row) {
        RequestPlayerInfoByIdAndType(row.playerId, row.name, 0);
    });
    m_list.Drive(SCROLLBAR);
    Enable(SCROLLBAR, false);
}

void CBeatingMasterPlannerPage::Open()
{
    CPlayer* player = GetMainPlayer();
    // A page that is already open is left alone, so its rows aren't cleared while they are being
    // read.
    if (!player || IsVisible())
        return;
    if (!IsActivityEnabled(kActivity))
        return TNotify(kIsOff);
    BeginPopup();
    // The old rows must go before the requests are sent, or rows that come in answer could be
    // wiped with them.
    m_list.Clear();
    m_list.Reset();
    AskAsPlayer(&CPlayer::BzzchBossTime);
    AskAsPlayer(&CPlayer::Baozhouzhucehua);
    // Those that come later stay as they come.
    std::ranges::stable_sort(m_list, {}, [](const PLAYERRANKINGINFO& row) { return unsigned(row.rank); });
    showPeriod();
}

void CBeatingMasterPlannerPage::showPeriod()
{
    const auto& activities = GetActivities().m_mapActivity;
    const auto found = activities.find(kActivity);
    // An activity that isn't in the map is replaced by a default one, so the line is written in
    // either case.
    const tagActivityC activity = found == activities.end() ? tagActivityC() : found->second;
    auto& line = Get<ga::ui::TextEx>(PERIOD);
    constexpr unsigned kColour = 0xFFA78D6D;
    line.SetTextColor(kColour, kColour, line.GetShadowColor());
    line.SetTextScale(0.8f);
    line.SetText(formatText(kPeriod, dateOf(activity.startTime), dateOf(activity.endTime)));
}

// Starts the count that drawCountdown shows and enter checks.
void CBeatingMasterPlannerPage::SetSecondsToBoss(unsigned seconds)
{
    m_untilBoss.Start(seconds);
}

void CBeatingMasterPlannerPage::UpdateRankingList(int occupation, int hasNewCareer, const char* name,
                                                  int power, int playerId, int score, int /*unused*/,
                                                  int rank)
{
    // The rows are changed in a copy, which then replaces the list as a whole.
    std::vector<PLAYERRANKINGINFO> rows(m_list.begin(), m_list.end());
    // A player who is already listed gives up his old row, so he doesn't appear twice. Both id and
    // name must match; the new row goes to the end, whatever its rank.
    std::erase_if(rows,
                  [&](const PLAYERRANKINGINFO& row) { return row.playerId == playerId && row.name == name; });
    // Occupations outside 1 to 4 are stored with a calling of 0, which drawRow leaves blank.
    const bool isKnown = occupation >= 1 && occupation <= kCallings;
    // The names of the callings follow each other from here: occupation 3 gives 26002, or 11193
    // with the new career.
    const int first = hasNewCareer == 1 ? kFirstOfCareers : kFirstOfCallings;
    rows.push_back({rank, name, isKnown ? first + occupation - 1 : 0, power, score, playerId});
    m_list.Set(std::move(rows));
}

void CBeatingMasterPlannerPage::enter() const
{
    constexpr int64_t kRest = 60;  // s
    const int64_t leftAt = GetRoleState().m_leftSceneAt;
    // What is left of a rest of 60 s since the player left: with leftAt 1000 and a clock of 1045
    // it is 15. A leftAt of 0 means no rest. More than 60 can only come from a time ahead of the
    // clock, and that doesn't hold him back either.
    const int64_t wait = leftAt + kRest - platform::gameClock().calendar();
    // The countdown to the boss is checked first, so its notice comes before that of the rest.
    if (m_untilBoss.GetSeconds() > 0)
        TNotify(kNotYet);
    else if (leftAt != 0 && wait > 0 && wait <= kRest)
        TNotify3(formatText(kWait, wait).c_str());
    else
        EnterScene(scene_id::kTimedBoss);
}

// Drawing

void CBeatingMasterPlannerPage::DrawUnder()
{
    drawCountdown();
    drawBoss();
    {
        // The braces end the life of the clip, so that it covers the medals alone and is gone
        // before the rows are drawn.
        const Clip clip = m_list.Show();
        // The first three rows get icons 9, 10 and 11, which move with the list. They belong to
        // the places and are drawn whether or not a player stands there.
        for (unsigned place = 0; place < kMedals; ++place)
            DrawIcon(m_list.Scrolled(RectOf(FIRST_ROW + place)), 36, 9 + place);
    }
    m_list.Draw([this](const PLAYERRANKINGINFO& entry, const ListCell& row) { drawRow(entry, row); });
}

void CBeatingMasterPlannerPage::drawCountdown()
{
    constexpr TextStyle kStyle = {.colour = 0xFF8B693E,
                                  .scale = 0.8f,
                                  .align = Align::Left,
                                  .level = Level::Lower,
                                  .outline = kBlack,
                                  .hasTags = true};
    // Once no seconds are left, the text says that the boss is there.
    const int seconds = m_untilBoss.GetSeconds();
    std::string time;
    ChangeUint2TimeStr(seconds, time);
    DrawText(seconds > 0 ? formatText(kComesIn, time) : formatText(kIsThere, 0), RectOf(COUNTDOWN), kStyle);
}

void CBeatingMasterPlannerPage::drawBoss()
{
    constexpr unsigned kModel = 565;
    // Eye and target are at the same height of 0.8, so the camera looks level at the model.
    constexpr StageCamera kAhead = {.width = 1, .eye = {0, 0.8f, 4}, .target = {0, 0.8f, 0}, .world = 512};
    constexpr float kTurn = -45;  // radians
    m_pose.m_matWorld = Placed({0.7f, 0.7f, 0.7f}, kTurn, {});
    ModelStage(RectOf(MODEL), kAhead).Draw(kModel, m_pose, "b001");
}

void CBeatingMasterPlannerPage::drawRow(const PLAYERRANKINGINFO& entry, const ListCell& row) const
{
    constexpr struct {
        unsigned colour, foot;
    } kColours[] = {{0xFFFFF190, 0xFFBF6300}, {0xFFDAEBFA, 0xFF445B91}, {0xFFF7AA6C, 0xFF932A1F}};
    constexpr unsigned kFirstMedal = 65;

    TextStyle style = kColumn;
    // Ranks 1 to 3 have their own colours and a medal in place of the number: rank 2 takes entry 1
    // and icon 65 + 2 - 1 = 66. The check also keeps the index within the three colours.
    if (entry.rank >= 1 && entry.rank <= kMedals) {
        style.colour = kColours[entry.rank - 1].colour;
        style.foot = kColours[entry.rank - 1].foot;
        DrawIcon(row[MEDAL], 5, kFirstMedal + static_cast<unsigned>(entry.rank) - 1);
    } else
        DrawText(std::to_string(entry.rank), row.InColumn(RANK), style);
    DrawText(entry.name, row.InColumn(NAME), style);
    DrawText(std::to_string(entry.power), row.InColumn(POWER), style);
    // 0 stands for an occupation that UpdateRankingList didn't know.
    if (entry.calling != 0)
        DrawText(entry.calling, row.InColumn(CALLING), style);
    DrawText(std::to_string(entry.score), row.InColumn(SCORE), style);
}
