/*
 * Gathers the player's main, circle, union and bounty tasks into one list for display. Each add
 * method filters its own source, turns what is held into a ListedTask by way of listed(), corrects
 * the fields that its kind reckons differently, and files it under a Kind. take() then joins the
 * kinds, drops repeated ids and moves finished tasks to the front. It moves the entries out, so it
 * comes last and once.
 */
#include "Classes/world/rules/tasks/task_list.h"

#include <algorithm>
#include <set>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "ga/language/format_text.h"

using enum taskItem::State;
using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kNameless = 10167,
    kNeedsLevelAtFirst = 30709,
    kNeedsLevel = 31425,
};

// In the order in which they are listed.
enum Kind { kMain, kGift, kCircle, kUnion, kBounty, kUnlisted };
// Indexed by Kind, so the order must match and a new kind before kUnlisted needs a title here.
// Each is a format that takes the task's name.
constexpr int kTitles[] = {10164, 11003, 10165, 11700, 11100};

Kind kindOf(const ListedTask& task)
{
    switch (task.type) {
        case kMainTask:
            return kMain;
        case kCircleTask:
            // Needs isGift to be set already, which addHeld does before it asks.
            return task.isGift ? kGift : kCircle;
        case kOtherHeldTask:
            return kBounty;
    }
    return kUnlisted;
}

ListedTask listed(const taskItem& held)
{
    const TaskRow row{held.id};
    ListedTask task{.id = held.id,
                    .type = row.number("TTYPE"),
                    .state = held.state,
                    .stars = held.star,
                    .title = GetStringByID(row.number("TNAME")),
                    .goal = GetStringByID(row.number("TDESTDESC")),
                    .progress = held.progress,
                    .total = row.number("TASKALLTIME"),
                    .order = row.number("ADDORDER"),
                    .rewards = GetTaskRewards(held.id)};
    // A task without a name shows the same substitute as title and goal.
    if (task.title.empty())
        task.title = task.goal = GetStringByID(kNameless);
    return task;
}

bool isUnderWay(const taskItem& task)
{
    return task.id > 0 && (task.state == kAccepted || task.state == kFinished);
}

// Its money and essence are those of its stars.
void addBountyRewards(ListedTask& task)
{
    // Food is replaced as well, while the goods join those of the task table. Gold, exp, honour
    // and stamina stay as the table has them.
    TaskRewards bounty = GetBountyRewards(task.id, task.stars);
    task.rewards.money = bounty.money;
    task.rewards.essence = bounty.essence;
    task.rewards.food = bounty.food;
    std::ranges::move(bounty.goods, std::back_inserter(task.rewards.goods));
}

class TaskList {
public:
    explicit TaskList(const CPlayer& player) : m_player(player) {}

    void addMain()
    {
        // A copy, since the next task may take its place below without touching the player's own
        // record.
        taskItem held = m_player.m_tasks.main;
        // A main task that is handed in makes way for its successor, shown as acceptable with no
        // progress. At the end of the chain NEXTTASKID is 0 and nothing is listed.
        if (held.state == kHandedIn) {
            held.id = TaskRow{held.id}.number("NEXTTASKID");
            held.state = kAcceptable;
            held.progress = 0;
        } else if (!isUnderWay(held)) {
            return;
        }
        if (held.id <= 0)
            return;
        ListedTask task = listed(held);
        if (const TaskRow row{held.id}; !row.isLevelReached()) {
            task.title = GetStringByID(row.number("TNAME"));
            task.goal = formatText(m_player.m_tasks.circle.empty() ? kNeedsLevelAtFirst : kNeedsLevel,
                                   row.number("TLEVEL"));
            // The goal is now the level, a single step: a successor with progress 0 reads as 0 of
            // 1.
            task.total = 1;
            task.order = 0;
        }
        // The arguments may be evaluated in either order. That does no harm, because kindOf reads
        // just type and isGift, and moving the task leaves these numbers as they were.
        add(kindOf(task), std::move(task));
    }

    void addHeld()
    {
        for (const auto& [id, held] : m_player.m_tasks.circle) {
            const TaskRow row{held.id};
            // A gift is listed even when it isn't under way, as long as it isn't handed in.
            if (held.id <= 0 || held.state == kHandedIn || !(isUnderWay(held) || row.isGift()))
                continue;
            ListedTask task = listed(held);
            if (row.isGift()) {
                task.isGift = true;
                // Gold decides, not the state that is held: with enough of it the gift sorts among
                // the finished tasks. Progress is set full either way.
                task.state = row.isGiftAffordable() ? kFinished : kAccepted;
                task.progress = task.total;
            }
            if (task.type == kOtherHeldTask)
                addBountyRewards(task);
            add(kindOf(task), std::move(task));
        }
    }

    void addUnion()
    {
        const taskItem& held = m_player.m_tasks.unionTask;
        if (!isUnderWay(held))
            return;
        ListedTask task = listed(held);
        // The player's own union state replaces the one in the held task, and the progress is
        // filled up to match it.
        task.state = static_cast<int>(m_player.GetUnionCircleTaskState());
        if (task.state == kFinished)
            task.progress = held.maxProgress;
        const zConfigTable* rewards = GetUnionCirCleTaskTable();
        // Replaces the goods of the task table with those of the row for UNIONCRICLE_TIME, whose
        // money grows with the level.
        task.rewards.goods =
            ParseRewards(cellText(rewards, m_player.GetVarInt("UNIONCRICLE_TIME"), "REWARD"), true);
        // The kind is given outright, because kindOf would make a union task kUnlisted and add()
        // would drop it.
        add(kUnion, std::move(task));
    }

    void addBounties()
    {
        for (const auto& [place, held] : m_player.m_tasks.hunt) {
            if (!isUnderWay(held))
                continue;
            ListedTask task = listed(held);
            // The goal's size comes from the held task here, not from TASKALLTIME.
            task.total = held.maxProgress;
            addBountyRewards(task);
            add(kindOf(task), std::move(task));
        }
    }

    std::vector<ListedTask> take()
    {
        const auto rank = [](const ListedTask& task) {
            // A finished task with order 9 gives (false, 9) and precedes a running one with order
            // 1, (true, 1).
            return std::pair(task.state != kFinished, task.order);
        };
        std::vector<ListedTask> tasks;
        std::set<int> ids;
        for (auto& kind : m_tasks) {
            for (ListedTask& task : kind) {
                // Of two entries with one id the first stays: that of the earlier kind or, within
                // a kind, the one added earlier. So a held task wins over the same one among the
                // bounties.
                if (ids.insert(task.id).second)
                    tasks.push_back(std::move(task));
            }
        }
        // Stable, so that tasks of equal rank keep the order of their kinds.
        std::ranges::stable_sort(tasks, {}, rank);
        return tasks;
    }

private:
    void add(Kind kind, ListedTask task)
    {
        // Must come first: neither kTitles nor m_tasks has a place for kUnlisted.
        if (kind == kUnlisted)
            return;
        task.title = formatText(kTitles[kind], task.title);
        m_tasks[kind].push_back(std::move(task));
    }

    const CPlayer& m_player;
    std::array<std::vector<ListedTask>, kUnlisted> m_tasks;
};

}  // namespace

std::vector<ListedTask> ListTasks(const CPlayer& player)
{
    if (!GetTaskTable())
        return {};
    TaskList list(player);
    list.addMain();
    list.addHeld();
    list.addUnion();
    list.addBounties();
    return list.take();
}
