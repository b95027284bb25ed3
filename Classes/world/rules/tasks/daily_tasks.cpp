/*
 * Builds the two lists of the daily pages anew on each call, from the tasks the player holds, the
 * task table, his variables and the server's clock. Each entry starts as its table row in taskOf;
 * then held tasks take over the player's state and progress, while cardOf and offerOf work out the
 * state of the fixed ones. Held tasks are added first, because an id that is already listed isn't
 * added again. The activity page also drops tasks by their groups before it sorts.
 */
#include "Classes/world/rules/tasks/daily_tasks.h"

#include <algorithm>
#include <map>

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/month_card.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/server_clock.h"
#include "ga/language/language.h"
#include "ga/resource/resource.h"

using ga::language::GetStringByID;

namespace {

constexpr int kNameless = 10167;
constexpr int kStaminaActivity = 10230;

// Hours of the server's day, both included.
struct Window {
    // Whole hours count: 12 to 15 is open from 12:00 until 15:59.
    int first;
    int last;
    const char* taken;  // a variable of the player
};
constexpr Window kNoon = {12, 15, "VIT_TAKE_FALGE_1"};
constexpr Window kEvening = {18, 21, "VIT_TAKE_FALGE_2"};

// While the time isn't known it is hour 0, at which the noon and evening offers are closed.
int hourOfServer()
{
    const tm* time = GetServerClock().localTime();
    return time ? time->tm_hour : 0;
}

// A progress of 1 suits the fixed entries, which have no counter; for held tasks the overload
// below replaces it.
DailyTask taskOf(int id)
{
    const TaskRow row{id};
    return {.id = id,
            .type = row.number("TTYPE"),
            .progress = 1,
            .total = row.number("TASKALLTIME"),
            .order = row.number("ADDORDER"),
            .points = row.number("TAYHYD"),
            .name = GetStringByID(row.number("TNAME")),
            .goal = GetStringByID(row.number("TDESTDESC")),
            .rewards = GetTaskRewards(id)};
}

DailyTask taskOf(const taskItem& held)
{
    DailyTask task = taskOf(held.id);
    task.state = held.state;
    task.progress = held.progress;
    // Without a name the goal is replaced too, even if the row has one.
    if (task.name.empty())
        task.name = task.goal = GetStringByID(kNameless);
    return task;
}

DailyTask cardOf(const CPlayer& player)
{
    const MonthCard card = GetMonthCard(player);
    DailyTask task = taskOf(DailyTask::kMonthCard);
    task.goal = card.Describe();
    // The order of the tests matters: a card that runs out is reported only once today's reward is
    // taken, since until then it can be collected.
    task.state = !card.isHeld          ? DailyTask::kNoCard
                 : !card.isTaken       ? DailyTask::kFinished
                 : card.IsRunningOut() ? DailyTask::kCardRunsOut
                                       : DailyTask::kCollected;
    return task;
}

DailyTask offerOf(const CPlayer& player, int id, const Window& window)
{
    const int hour = hourOfServer();
    DailyTask task = taskOf(id);
    // The hours come before the variable, so outside them an offer is closed even if he has taken
    // it.
    task.state = hour < window.first || hour > window.last ? DailyTask::kClosed
                 : player.GetVarInt(window.taken) > 0      ? DailyTask::kCollected
                                                           : DailyTask::kFinished;
    return task;
}

// In this one row the two cells hold the first and the last hour, not ids of tasks.
Window windowOfActivity()
{
    const TaskRow row{DailyTask::kActivity};
    return {row.number("NEXTTASKID"), row.number("PRETASKID"), "ACTIVITY_10230"};
}

// What can be collected comes first, and with `collectedLast` what has been collected is at the end.
void sort(std::vector<DailyTask>& tasks, bool collectedLast)
{
    // A finished task of order 50 comes before a running one of order 10, as the order counts only
    // within a rank.
    const auto rank = [=](const DailyTask& task) {
        const bool isLast = collectedLast && task.state == DailyTask::kCollected;
        return std::pair(task.state == DailyTask::kFinished ? 0 : isLast ? 2 : 1, task.order);
    };
    std::ranges::stable_sort(tasks, {}, rank);
}

// --- Tasks that follow each other

class TaskGroups {
public:
    explicit TaskGroups(const CPlayer& player) : m_held(player.m_tasks.daily) {}

    // The cell "KEY@id:id:id" of one of its tasks.
    void Add(std::string_view cell)
    {
        // "11,12@11:12" makes a group with the key "11,12" and the members 11 and 12, in this
        // order. A cell without a second part adds no group.
        std::vector<std::string> parts, texts;
        ga::resource::stringtok(parts, cell, "@");
        if (parts.size() < 2)
            return;
        ga::resource::stringtok(texts, parts[1], ":");
        std::vector<int>& ids = m_groups[parts[0]];
        // Several tasks can bring the same key, so the members are set anew; appending would list
        // them repeatedly.
        ids.clear();
        for (const std::string& id : texts)
            ids.push_back(std::atoi(id.c_str()));
    }

    // The first of the group that he holds decides whether this one is shown.
    bool Shows(const DailyTask& task) const
    {
        // The group is the first whose key contains the task's id as text; the members after the
        // "@" aren't searched for it. A task without a group is shown.
        const std::string id = std::to_string(task.id);
        const auto group = std::ranges::find_if(
            m_groups, [&](const auto& entry) { return entry.first.find(id) != std::string::npos; });
        if (group == m_groups.end())
            return true;
        // Take 11, 12 and 13 with 11 collected and 12 running. For task 12 the loop passes over
        // 11, reaches 12 and shows it; task 11 is hidden, as it is collected but not the last.
        // Once all three are collected, only 13 stays.
        for (const int member : group->second) {
            const int state = stateOf(member);
            const bool isUnderWay = state == DailyTask::kRunning || state == DailyTask::kFinished;
            if (!isUnderWay && state != DailyTask::kCollected)
                continue;
            if (task.state == DailyTask::kCollected)
                return !isUnderWay && task.id == group->second.back();
            if (isUnderWay)
                return task.id == member;
            if (task.state == DailyTask::kFinished)
                return task.id != member;
        }
        return true;
    }

private:
    // 0 is none of the states, so a member he doesn't hold is passed over.
    int stateOf(int id) const
    {
        const auto held = m_held.find(id);
        return held == m_held.end() ? 0 : held->second.state;
    }

    const PlayerTasks::Map& m_held;
    std::map<std::string, std::vector<int>> m_groups;
};

}  // namespace

std::vector<DailyTask> ListDailyTasks(const CPlayer& player)
{
    if (!GetTaskTable())
        return {};
    std::vector<DailyTask> tasks;
    for (const auto& [id, held] : player.m_tasks.daily) {
        if (held.id > 0 && (held.state == DailyTask::kRunning || held.state == DailyTask::kFinished))
            tasks.push_back(taskOf(held));
    }
    const auto add = [&](DailyTask task) {
        // A type of 0 or less keeps an entry out of the list.
        if (task.type > 0 && !std::ranges::count(tasks, task.id, &DailyTask::id))
            tasks.push_back(std::move(task));
    };
    add(cardOf(player));
    // One entry serves both times under the noon id. At 16 it still has the noon hours and is
    // closed; from 18 on it has those of the evening.
    add(offerOf(player, DailyTask::kNoonStamina, hourOfServer() < kEvening.first ? kNoon : kEvening));
    if (IsActivityEnabled(kStaminaActivity))
        add(offerOf(player, DailyTask::kActivity, windowOfActivity()));
    sort(tasks, false);
    return tasks;
}

std::vector<DailyTask> ListActivityTasks(const CPlayer& player)
{
    if (!GetTaskTable())
        return {};
    std::vector<DailyTask> tasks;
    const auto add = [&](DailyTask task) {
        const bool isListed = task.type > 0 && TaskRow{task.id}.number("ISDELETE") < 1;
        if (isListed && !std::ranges::count(tasks, task.id, &DailyTask::id))
            tasks.push_back(std::move(task));
    };
    TaskGroups groups(player);
    for (const auto& [id, held] : player.m_tasks.daily) {
        DailyTask task = taskOf(held);
        const bool isKnownState = task.state == DailyTask::kRunning || task.state == DailyTask::kFinished ||
                                  task.state == DailyTask::kCollected;
        if (task.id <= 0 || !isKnownState)
            continue;
        // Finished at 2 of 3 counts as running here, which keeps it from the top of the list.
        // TaskGroups still reads the held state of the members.
        if (task.state == DailyTask::kFinished && task.progress < task.total)
            task.state = DailyTask::kRunning;
        // Comes before add, so that a task which add rejects still makes its group known.
        groups.Add(TaskRow{task.id}.text("COMPAREAANDSHOWORDER"));
        add(std::move(task));
    }

    DailyTask card = cardOf(player);
    // 1 with a card and 0 without.
    card.progress = card.state != DailyTask::kNoCard;
    add(std::move(card));
    const auto addOffer = [&](int id, const Window& window, bool isDoneAfter) {
        DailyTask offer = offerOf(player, id, window);
        // Noon is closed both at 10 and at 16, but has progress 0 before its hours and 1 after
        // them. The activity's offer has 0 in either case.
        if (offer.state == DailyTask::kClosed)
            offer.progress = isDoneAfter && hourOfServer() > window.last;
        add(std::move(offer));
    };
    addOffer(DailyTask::kNoonStamina, kNoon, true);
    addOffer(DailyTask::kEveningStamina, kEvening, true);
    if (IsActivityEnabled(kStaminaActivity))
        addOffer(DailyTask::kActivity, windowOfActivity(), false);

    // Waits until all held tasks have been read, since any of them may add or replace a group.
    std::erase_if(tasks, [&](const DailyTask& task) { return !groups.Shows(task); });
    sort(tasks, true);
    return tasks;
}
