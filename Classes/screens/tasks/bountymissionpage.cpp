/*
 * Shows the player's hunt tasks, four in sight, with the goods and buttons of the chosen one, and
 * sends off what he decides as scripts and requests. The tasks stay in the player's map:
 * m_selected is a key of it, and the methods look the task up anew because the map can change in
 * between. init chooses on opening and choose on a tap, and both end in showDescription and
 * ButtonShowState. RefurbishButtonType repeats these two for the same choice, where playChange
 * compares the state with m_lastState. DrawOver words the accept button by the m_left that Update
 * stores.
 */
#include "Classes/screens/tasks/bountymissionpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/daily.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/rules/tasks/task_rewards.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    PANEL = 1000,
    ORNAMENT = 1001,
    EMBLEM = 1003,
    CLOSE = 1004,
    AREA = 1005,
    LIST_PANEL = 1006,
    REWARDS = 1007,
    TRACK = 1008,
    SCROLLBAR = 1009,
    NEXT_TASKS = 2000,
    TASKS_LEFT = 2001,
    FIRST_ROW = 2002,
    DESCRIPTION = 2005,
    REWARD = 2007,
    REWARD_STEP = 2008,
    UNUSED = 2011,
    ADVICE = 2012,
    EMPTY_PLACE = 3000,
    TASK_ICON = 3001,
    STAR = 3002,
    GOAL = 3003,
    STATE_ICON = 3004,
    REFRESH = 4001,
    ACCEPT = 4002,
    HAND_IN = 4003,
    GIVE_UP = 4004,
    GO = 4005,
    HELP = 5008,
    PURSE = 5009,
    TITLE = 5015,
};

enum Text {
    kOthers = 10504,
    kAdvice = 10788,
    kRefreshFor = 10928,
    kAccept = 10929,
    kLeftToday = 10934,
    kNextTasks = 10935,
    kNoneLeft = 10957,
    kNotOpenYet = 10958,
    kReallyGiveUp = 10959,
    kNoMoreTrials = 11333,
    kNoneLeftForAnybody = 16001,
    kAllTaken = 16003,
    kTitle = 41034,
    kHelp = 160023,
};

constexpr int kRefreshPrice = 50;  // gold
constexpr int kRefreshSeconds = 3600;
constexpr int kTopVipLevel = 20;
constexpr int kPlaces = 4;  // in sight
constexpr float kPitch = 100;
constexpr unsigned kOtherIcon = 22;

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "StaticNormal3"),  dress::Frame(LIST_PANEL, "DialogNormal3"),
    dress::Frame(ADVICE, "StaticNormal6"), dress::Frame(REWARDS, "StaticNormal3"),
    dress::Icon(ORNAMENT, 17, 0),
};

// As the server numbers them.
enum State { kOffered, kAccepted, kFinished, kOfferedAgain, kHandedIn, kGivenUp, kFailed };

bool isOffered(int state)
{
    return state == kOffered || state == kOfferedAgain;
}

// A failed task is neither offered nor over, so it still counts as active and keeps the next one
// from being accepted.
bool isOver(int state)
{
    return state == kHandedIn || state == kGivenUp;
}

// The live map, or a lasting empty one without a player, so that callers can go through it without
// a check.
const PlayerTasks::Map& getTasks()
{
    static const PlayerTasks::Map none;
    const CPlayer* player = GetMainPlayer();
    return player ? player->m_tasks.hunt : none;
}

// Points into the map, so it is good only as long as the entry is. Null for a place without a
// task.
const taskItem* findTask(int place)
{
    const auto found = getTasks().find(place);
    return found == getTasks().end() ? nullptr : &found->second;
}

// Only one at a time.
bool hasActiveTask()
{
    return std::ranges::any_of(getTasks(), [](const auto& entry) {
        return !isOffered(entry.second.state) && !isOver(entry.second.state);
    });
}

// 0 when he can do it, or what to tell him.
int whyNot(const CPlayer& player, TaskRow task)
{
    // These scenes go by level alone, except that the trial is refused first once its counter
    // stands at 3 or more.
    constexpr int kModes[] = {960, 973, 978, 994, 1110, 1113};
    constexpr int kTrial = 973;
    const int scene = task.number("TDESTREGIONID");
    const bool isOldEnough = player.GetRoleLevel() >= task.number("TMINLEVEL");
    if (std::ranges::count(kModes, scene)) {
        if (scene == kTrial && player.GetVarInt("DW_MUTONG_TODAY_NUM") > 2)
            return kNoMoreTrials;
        return isOldEnough ? 0 : kNotOpenYet;
    }
    if (IsSpiderCave(scene))
        return isOldEnough && player.GetzzdID() > 0 ? 0 : kNotOpenYet;
    if (IsMeInActivityScene(kOverlordActivity, scene))
        return isOldEnough ? 0 : kNotOpenYet;
    // The level isn't asked here. A task without a scene passes, and the others need a map score
    // other than -1.
    return scene <= 0 || player.GetMapScrore(task.number("TDESTMAPID"), scene) != -1 ? 0 : kNotOpenYet;
}

}  // namespace

void CBountyMissionPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseBoxes(PURSE)});
    Wear(kDress);
    MakeInert({LIST_PANEL});
    SetText(ADVICE, GetStringByID(kAdvice));
    m_list.Place(AREA, FIRST_ROW, {.pitch = kPitch, .rowsInSight = kPlaces});
    m_list.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    // A row is a position in the map, while m_selected is a key: with the keys 2, 5 and 9, row 1
    // chooses 5. A row beyond the map is ignored.
    m_list.OnTap(kButtonSound, [this](int row) {
        if (const PlayerTasks::Map& tasks = getTasks(); static_cast<size_t>(row) < tasks.size())
            choose(std::next(tasks.begin(), row)->first);
    });
    OnClick(REFRESH, [this] { refreshTasks(); });
    OnClick(ACCEPT, [this] { accept(); });
    OnClick(HAND_IN, [this] {
        if (const taskItem* task = findTask(m_selected))
            Me().ExcuteScriptFunction("s_shelloutquest", task->id);
    });
    OnClick(GIVE_UP, [this] { giveUp(); });
    OnClick(GO, [this] { goToTask(); });
    // Loaded here but stopped until playChange restarts it.
    m_burst.Load("particles_effect/dianji.plist");
    m_burst.Stop();
}

void CBountyMissionPage::Open(bool asksTeam)
{
    // The rest is handed over as an action that comes back here without asking a second time.
    if (asksTeam)
        return LeaveTeamThen([this] { Open(false); });
    PlayUiSoundEffect(kOpenSound);
    if (!GetTaskTable() || !GetHuntertaskaddonTable() || !GetMainPlayer())
        return;
    init();
    Show(UNUSED, false);
    Enable(UNUSED, false);
    BeginPopup();
}

void CBountyMissionPage::Close()
{
    FullPage::Close();
    m_rewards.Set({});
}

// Which task is chosen

void CBountyMissionPage::init()
{
    const PlayerTasks::Map& tasks = getTasks();
    m_list.Refill(tasks.size());
    m_list.Reset();
    auto task = tasks.end();
    // The task of the guide comes first, then one that is accepted or finished, and failing both
    // the first in the map.
    if (m_isGuided)
        task = std::ranges::find_if(tasks, [this](auto& entry) { return entry.second.id == m_guidedTask; });
    if (task == tasks.end())
        task = std::ranges::find_if(tasks, [](auto& entry) {
            return entry.second.state == kAccepted || entry.second.state == kFinished;
        });
    const bool isFound = task != tasks.end();
    if (!isFound)
        task = tasks.begin();
    // The guide's wish counts for one opening only.
    m_isGuided = false;
    m_guidedTask = -1;
    // With an empty map any place finds nothing, so the description is cleared and the buttons are
    // hidden.
    if (task == tasks.end()) {
        m_selected = 0;
        showDescription();
        return ButtonShowState();
    }
    choose(task->first);
    // Starting three rows above puts the task last of the four in sight: position 5 shows rows 2
    // to 5. Near the top it stops at 0.
    if (isFound)
        m_list.ScrollTo(std::max(static_cast<int>(std::distance(tasks.begin(), task)) - 3, 0));
}

void CBountyMissionPage::choose(int place)
{
    m_selected = place;
    const taskItem* task = findTask(place);
    // Set before ButtonShowState, so that playChange sees no change when only the choice is new.
    m_lastState = task ? task->state : kOffered;
    showDescription();
    ButtonShowState();
}

void CBountyMissionPage::showDescription()
{
    const taskItem* task = findTask(m_selected);
    SetText(DESCRIPTION, task ? GetStringByID(TaskRow{task->id}.number("TSUBDESC")) : "");
}

// Also notes the task for init. The count is renewed before a cell is asked for, and a task that
// isn't listed gives an empty rectangle.
RECTF CBountyMissionPage::GetTaskShowRect(int task)
{
    m_guidedTask = task;
    const PlayerTasks::Map& tasks = getTasks();
    m_list.SetCount(tasks.size());
    const auto found =
        std::ranges::find_if(tasks, [&](const auto& entry) { return entry.second.id == task; });
    return found == tasks.end() ? RECTF()
                                : m_list.GetCell(static_cast<int>(std::distance(tasks.begin(), found))).rect;
}

// What he can do with it

void CBountyMissionPage::RefurbishButtonType()
{
    if (!IsVisible())
        return;
    // Unlike choose, this leaves m_lastState alone, so that playChange can notice what became of
    // the chosen task.
    m_list.SetCount(getTasks().size());
    showDescription();
    ButtonShowState();
}

void CBountyMissionPage::ButtonShowState()
{
    const taskItem* task = findTask(m_selected);
    Show({ACCEPT, HAND_IN, GIVE_UP}, task);
    Show(GO, false);
    if (!task) {
        m_rewards.Set({});
        return;
    }
    m_rewards.Set(ListBountyGoods(task->id, task->star));
    const int state = task->state;
    const bool isFresh = isOffered(state);
    // An offered task shows only ACCEPT, off while another is active. An accepted one shows
    // GIVE_UP and GO, a finished one HAND_IN and GIVE_UP. After a failure HAND_IN is off and
    // GIVE_UP still works, and once the task is over both are off.
    Show(ACCEPT, isFresh || state > kFailed);
    Enable(ACCEPT, !isFresh || !hasActiveTask());
    Show(HAND_IN, !isFresh && state != kAccepted);
    Enable(HAND_IN, state == kFinished || state > kFailed);
    Show(GIVE_UP, !isFresh);
    Enable(GIVE_UP, !isOver(state));
    Show(GO, state == kAccepted);
    playChange(state);
}

void CBountyMissionPage::playChange(int state)
{
    const int last = m_lastState;
    if ((isOffered(last) && state == kAccepted) || (last == kFinished && isOver(state)) ||
        (last == kAccepted && state == kGivenUp)) {
        PlayUiSoundEffect(12);
        NoteNews(this);  // other buttons stand there now
        m_burst.Restart();
        m_lastState = state;
    } else if (last > kOfferedAgain && isOffered(state)) {
        // Back on offer, the state is only noted: going from 4 to 0 is silent, but the next step
        // from 0 to 1 plays.
        m_lastState = state;
    }
}

CBountyMissionPage::Quota CBountyMissionPage::getQuota()
{
    const CPlayer& player = Me();
    const zConfigTable* rights = GetVipListTable();
    if (!rights)
        return {};
    // Row 0 gives the free tasks, the row of the player's VIP level his upper limit. With 3 in row
    // 0, 5 in his own, 4 taken and 2 bought, free is -1, paid is 1 and left is 1.
    const int taken = player.GetVarInt("HUNAT_TASK_COUNT");
    const int free = rights->cellToInt32(0, "hunttask") - taken;
    return {.left = rights->cellToInt32(player.GetVipLevel(), "hunttask") - taken,
            .paid = free + player.GetVarInt("HUNTTASK_BUY"),
            .free = free};
}

// Only asks for new tasks; the map isn't touched here.
void CBountyMissionPage::refreshTasks()
{
    if (!MayPayGold(kRefreshPrice))
        return;
    Cmd::tagRefreshHuntTask request;
    SendRequest(request, " ,index:%d", request.place);
}

void CBountyMissionPage::accept()
{
    CPlayer& player = Me();
    const Quota quota = getQuota();
    // The limit of his VIP level is reached. Below the top level he gets another text than at it,
    // where no higher limit is to be had.
    if (quota.left <= 0)
        return player.GetVipLevel() < kTopVipLevel ? TNoastL(kNoneLeft) : Tell(kNoneLeftForAnybody);
    if (quota.paid > 0) {
        const taskItem* task = findTask(m_selected);
        // Tested again, as the tasks may have changed since the button was enabled.
        if (!task || hasActiveTask())
            return;
        const TaskRow row{task->id};
        const int kind = row.number("ICONTYPE");
        // Only kinds 1 to 4 are put to whyNot; the others go straight to the script.
        if (const int reason = kind >= 1 && kind <= 4 ? whyNot(player, row) : 0)
            return TNoastL(reason);
        player.ExcuteScriptFunction("s_addquest", task->id);
        return;
    }
    // His limit allows more, but what was free or bought is used up, so he buys. The row is the
    // number of the purchase: after two of them the price comes from row 3.
    const int price = cellNumber(GetHunterTaskBuyTable(), player.GetVarInt("HUNTTASK_BUY") + 1, "price");
    if (quota.free > 0 || MayPayGold(price))
        player.BuyHuntTask();
}

void CBountyMissionPage::giveUp()
{
    const taskItem* task = findTask(m_selected);
    if (!task)
        return;
    // The answer comes later, so the action keeps the id and not a pointer into the map.
    Ask(kReallyGiveUp, [id = task->id] {
        Cmd::tagGiveUpHuntTask request;
        request.task = id;
        SendRequest(request, " ,taskid:%d", id);
    });
}

void CBountyMissionPage::goToTask()
{
    const taskItem* found = findTask(m_selected);
    if (!found)
        return;
    // A copy, since the calls below could change the map that found points into.
    const taskItem task = *found;
    GetTrackedTask().SetQuestNameByQuestId(task.id, task.state);
    TouchControlToTask(task.id, task.state);
    FullPage::Close();
}

// Drawing

void CBountyMissionPage::Update()
{
    m_left = getQuota().left;
    Enable(REFRESH, m_left > 0);
    Show(TRACK, m_list.GetCount() <= kPlaces);

    std::string time;
    // Added in 64 bits, so that a large time can't overflow. With 10000 in the variable and the
    // clock at 11200, 2400 seconds are left; a time already past shows as zero.
    const int64_t until = int64_t{Me().GetVarInt("LAST_HUNT_TASK")} + kRefreshSeconds;
    ChangeUint2TimeStr(static_cast<int>(std::max<int64_t>(until - GetServerClock().calendar(), 0)), time);
    SetText(NEXT_TASKS, formatText(kNextTasks, time));
    // A negative number leaves the former text standing.
    if (m_left >= 0)
        SetText(TASKS_LEFT, formatText(kLeftToday, m_left));
}

void CBountyMissionPage::DrawOver()
{
    const RECTF& first = RectOf(REWARD);
    // The width of REWARD_STEP is the distance from one cell to the next: 90 with cells of 80
    // makes a gap of 10.
    m_rewards.Draw(first, {.gap = RectOf(REWARD_STEP).Width() - first.Width(),
                           .cell = {.count = CountStyle::BigTimes, .tipSound = kButtonSound}});
    // The caption is drawn apart from its button, so it has to be left out when the button is
    // hidden.
    if (Get<ga::ui::Control>(ACCEPT).IsVisible())
        DrawText(m_left > 0 ? kAccept : kAllTaken, RectOf(ACCEPT),
                 {.colour = 0xFFFFFEF0, .scale = m_left > 0 ? 1.2f : 1});
    DrawRun(
        {{.text = formatText(kRefreshFor, kRefreshPrice)}, {.icon = 29}, {.text = GetStringByID(kOthers)}},
        RectOf(REFRESH));

    const PlayerTasks::Map& tasks = getTasks();
    // Renewed right before drawing, so that no row index runs past the map, where std::next would
    // be undefined.
    m_list.SetCount(tasks.size());
    m_list.Draw([&](const ListCell& row) { drawTask(std::next(tasks.begin(), row.index)->second, row); });
    // Fills up to four places: with one task, places 1 to 3 are drawn empty.
    for (int place = m_list.GetCount(); place < kPlaces; ++place)
        drawEmptyPlace(m_list.GetCell(place));
    // drawTask has just set the spot if it drew the chosen task; otherwise the former spot stands.
    m_burst.DrawAt(m_burstAt);
}

void CBountyMissionPage::drawTask(const taskItem& task, const ListCell& row)
{
    DrawPanel(row.rect, "StaticNormal6");
    // Compares addresses, which works because task is the map's own entry, like the one findTask
    // gives. A copy would never match.
    if (&task == findTask(m_selected)) {
        DrawPanel(row.rect, "StaticNormal7");
        m_burstAt = Centre(row[STATE_ICON]);
    }
    const TaskRow data{task.id};
    const int kind = data.number("ICONTYPE");
    // Kinds 2 to 6 give icons 23 to 27, all others 22.
    DrawIcon(row[TASK_ICON], 12, kind >= 2 && kind <= 6 ? kOtherIcon + kind - 1 : kOtherIcon);
    const RECTF star = row[STAR];
    // Ten stars at most, each one width further right, the first 5 from the edge of its place.
    for (int i = 0; i < std::min(task.star, 10); ++i)
        DrawIcon(Moved(star, static_cast<float>(i) * star.Width() + 5, 0), 0, 43);
    DrawText(formatText(data.number("TDESTDESC"), task.maxProgress, task.progress, task.maxProgress),
             row[GOAL], {.colour = kWhite, .align = Align::Left, .hasTags = true});
    // Accepted and finished tasks show icon 2, handed in 3 and given up 4. Offered and failed ones
    // show none.
    if (task.state == kAccepted || task.state == kFinished || isOver(task.state))
        DrawIcon(row[STATE_ICON], 13, isOver(task.state) ? task.state - 1 : 2);
}

void CBountyMissionPage::drawEmptyPlace(const ListCell& row)
{
    DrawPanel(row.rect, "StaticNormal", 16);
    DrawIcon(row[EMPTY_PLACE], 16, 7);
}
