// The tasks that a player holds: their states, the steps that go by themselves, and what NPCs show of them.
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/npc_names.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/language/language.h"
#include "ga/math/saturate.h"

using enum taskItem::State;

namespace {

constexpr int kCollectingUnionTask = 2;

// The return type follows the map: a const map gives a pointer to const. The pointer stays good
// until that entry is erased, since a `std::map` doesn't move its entries.
template <class Map>
auto findIn(Map& tasks, int id) -> decltype(&tasks.begin()->second)
{
    const auto found = tasks.find(id);
    return found == tasks.end() ? nullptr : &found->second;
}

// The main, the union or a circle task.
template <class Tasks>
auto findInChains(Tasks& tasks, int id) -> decltype(&tasks.main)
{
    // Ids alone are compared, so a main task that was handed in is still found here. Callers have
    // to look at its state.
    if (id == tasks.main.id)
        return &tasks.main;
    return id == tasks.unionTask.id ? &tasks.unionTask : findIn(tasks.circle, id);
}

bool isUnderWay(const taskItem& task)
{
    return task.state == kAccepted || task.state == kFinished;
}

// Reads a variable of the main player, whoever is being asked about: for id 210 it is
// "taskbranch210_var", and a value above 0 means done.
bool isBranchDone(int id)
{
    const CPlayer* player = GetMainPlayer();
    return player && player->GetVarInt("taskbranch" + std::to_string(id) + "_var") > 0;
}

bool comesBefore(int earlier, int task)
{
    return GetTaskChains().GetTaskPreTaskList(task).contains(earlier);
}

// `kFirstTask` stands in while the chains name no main task.
int firstMainTask()
{
    const auto& tasks = GetTaskChains().GetTasksOfType(kMainTask);
    return tasks.empty() ? kFirstTask : static_cast<int>(*tasks.begin());
}

// The task that is worked on, or after the last of them the main task to come. Id 0 when there is none.
taskItem currentTask(const PlayerTasks& tasks)
{
    // The coming task is taken to have the next id: after 1040 it is 1041, acceptable. A circle
    // task in the map prevents this step, whatever its state.
    if (tasks.circle.empty() && tasks.main.state == kHandedIn)
        return {.id = tasks.main.id + 1, .state = kAcceptable};
    if (isUnderWay(tasks.main))
        return tasks.main;
    // Runs backwards, so of several circle tasks under way the one with the highest id is taken.
    for (auto task = tasks.circle.rbegin(); task != tasks.circle.rend(); ++task)
        if (isUnderWay(task->second))
            return task->second;
    return {};
}

// --- Steps that go by themselves. Each tells whether it has called the script.

bool advanceByItself(CPlayer& player, const taskItem& task)
{
    // The state selects the column and the script together: an accepted task needs
    // "ACCEPTCANFINISH" and is updated, a finished one needs "AUTOSHELLOUT" and is handed in. In
    // other states the row isn't read at all.
    const bool isRunning = task.state == kAccepted;
    if (!isUnderWay(task) || TaskRow{task.id}.number(isRunning ? "ACCEPTCANFINISH" : "AUTOSHELLOUT") <= 0)
        return false;
    player.ExcuteScriptFunction(isRunning ? "updatequestmysel" : "s_shelloutquest", task.id);
    return true;
}

bool acceptByItself(CPlayer& player, int id)
{
    // Rejects just the value 0, besides a level that is too low. A caller who needs a positive
    // "AUTOACCEPT" has to test that first, as `accept` below does.
    if (TaskRow{id}.number("AUTOACCEPT") == 0 || !TaskRow{id}.isLevelReached())
        return false;
    player.ExcuteScriptFunction("s_addquest", id);
    return true;
}

// True when that is all for now.
bool serveTrackedTask(CPlayer& player)
{
    const auto accept = [&](int id) {
        return TaskRow{id}.number("AUTOACCEPT") > 0 && acceptByItself(player, id);
    };
    // A copy, because SetMinimapTask may change the tracked task while its former id and state are
    // still needed below.
    const TrackedTask tracked = GetTrackedTask();
    if (tracked.id == kNoTask || tracked.id == kLevelLocked) {
        GetTrackedTask().SetMinimapTask();
        if (player.m_tasks.main.state == kHandedIn)
            accept(TaskRow{player.m_tasks.main.id}.number("NEXTTASKID"));
        return false;
    }
    const taskItem* held = player.GetTask(tracked.id);
    // A handed-in task may still be found, as the main task keeps its record. Nothing is accepted
    // for it here; that happens only for a tracked task that he doesn't hold and that is
    // acceptable.
    if (!held || held->state == kHandedIn) {
        GetTrackedTask().SetMinimapTask();
        return !held && tracked.state == kAcceptable && accept(tracked.id);
    }
    return held->state == kAcceptable ? accept(tracked.id) : advanceByItself(player, *held);
}

// --- Texts for scripts

class TaskText {
public:
    void add(int state, int id)
    {
        // The state is the index, so this table has to follow the order of the enum.
        static constexpr const char* kWords[] = {"accept:", "running:", "finish:", "accept:"};
        // States outside the table add nothing. Entries are joined by a colon: two acceptable
        // tasks 12 and 30 give "accept:12:accept:30".
        if (state >= kUnavailable && state <= kAcceptable)
            text.append(text.empty() ? "" : ":").append(kWords[state]).append(std::to_string(id));
    }

    std::string text;
};

}  // namespace

// --- Finding

taskItem* CPlayer::GetTask(int id)
{
    // The order of the searches decides if an id occurs twice: main, union, circle, the visible
    // hunt task, daily, seven-day. The result points into `m_tasks` and must not be used after its
    // entry was erased.
    if (taskItem* task = findInChains(m_tasks, id))
        return task;
    if (taskItem* hunt = GetVisalbeHuntTask(); hunt && hunt->id == id)
        return hunt;
    taskItem* daily = findIn(m_tasks.daily, id);
    return daily ? daily : findIn(m_tasks.sevenDay, id);
}

// One hunt task counts as visible: the first under way by its place in the list. GetTask finds no
// other.
taskItem* CPlayer::GetVisalbeHuntTask()
{
    for (auto& [place, task] : m_tasks.hunt)
        if (isUnderWay(task))
            return &task;
    return nullptr;
}

unsigned CPlayer::GetVisableHuntTaskState()
{
    const taskItem* task = GetVisalbeHuntTask();
    return task ? task->state : 0;
}

// Searches by id through all hunt tasks, including those that GetVisalbeHuntTask passes over.
int CPlayer::GetShangJinTaskState(int id) const
{
    for (const auto& [place, task] : m_tasks.hunt)
        if (task.id == id)
            return task.state;
    return kUnavailable;
}

// Covers the main, union and circle tasks; for others it gives -1, which differs from a task at
// progress 0.
int CPlayer::GetTaskPross(int id) const
{
    const taskItem* task = findInChains(m_tasks, id);
    return task ? task->progress : -1;
}

// A held task has its own state. For one that he doesn't hold, the state follows from the chains
// and the branch variables: first whether it lies behind him, then whether its predecessor does.
int CPlayer::GetTaskState(int id) const
{
    if (const taskItem* task = findInChains(m_tasks, id))
        return task->state;
    const taskItem& main = m_tasks.main;
    if (isBranchDone(id) || comesBefore(id, main.id))
        return kHandedIn;

    // If its predecessor is the present main task, the task opens when that one is handed in. Say
    // 13 names 12 as predecessor: while 12 runs 13 is unavailable, and afterwards it is
    // acceptable.
    const int previous = TaskRow{id}.number("PRETASKID");
    if (previous == main.id)
        return main.state == kHandedIn ? kAcceptable : kUnavailable;
    // The predecessor is done but the task itself was not found done above, so it branches off
    // from the chain and is open.
    if (comesBefore(previous, main.id) || isBranchDone(previous))
        return kAcceptable;

    // The same two questions follow for the circle tasks that he holds, as their chains may run
    // beside that of the main task.
    const auto comesBeforeCircleTask = [&](int earlier) {
        return std::ranges::any_of(m_tasks.circle,
                                   [&](auto& held) { return comesBefore(earlier, held.first); });
    };
    // Asked before the predecessor: for a task well back in the chain both tests hold, and it must
    // count as handed in.
    if (comesBeforeCircleTask(id))
        return kHandedIn;
    return comesBeforeCircleTask(previous) ? kAcceptable : kUnavailable;
}

// A collecting task that is accepted is judged by the bags at this moment. With 4 of 5 wanted
// goods it is still accepted, with 5 it is finished; the stored state isn't changed.
unsigned CPlayer::GetUnionCircleTaskState() const
{
    const taskItem& task = m_tasks.unionTask;
    if (task.id <= 0)
        return kUnavailable;
    if (task.state != kAccepted || TaskRow{task.id}.number("UNIONTASKTYPE") != kCollectingUnionTask)
        return task.state;
    // Every entry is a pair of goods and amount, and one that falls short decides the answer.
    for (const auto& wanted : cellItems(TaskRow{task.id}.text("UNIONTASKCOLLECTGOODS"), 2))
        if (GetGoodsAmountInBags(wanted[0]) < std::atoi(wanted[1].c_str()))
            return kAccepted;
    return kFinished;
}

bool CPlayer::GetIsHaveTaskCanShellout() const
{
    if (m_tasks.main.state == kFinished || GetUnionCircleTaskState() == kFinished)
        return true;
    return std::ranges::any_of(m_tasks.circle, [](const auto& held) {
        const TaskRow row{held.first};
        // A gift task counts as soon as he can pay for it, even if its state is still accepted;
        // the others must be finished.
        return row.isGift() ? isUnderWay(held.second) && row.isGiftAffordable()
                            : held.second.state == kFinished;
    });
}

// --- Changing

bool CPlayer::AddQuest(int id)
{
    const TaskRow row{id};
    const int type = row.number("TTYPE");
    if (row.number("ISDELETE") >= 1 || type < 1)
        return false;

    // A new main task takes the place of the former one, whatever its id was. For other types a
    // record found by GetTask is reused.
    taskItem* task = type == kMainTask ? &m_tasks.main : GetTask(id);
    if (!task && type == kCircleTask)
        task = &m_tasks.circle[id];
    if (!task && type == kUnionTask)
        task = &m_tasks.unionTask;
    // Such a task has no record to fill, but this isn't a failure.
    if (!task && type == kOtherHeldTask)
        return true;

    // Of the other types only the one that he follows counts.
    if (type <= kOtherHeldTask || type == kUnionTask) {
        // The steps above have found or made the record of a main, circle or union task, so `task`
        // may be used. A task taken again starts from zero.
        task->id = id;
        task->progress = 0;
        task->state = kAccepted;
    }
    // UpdateQuest takes its goal from this field when the row's "TSUBTYPE" isn't 0.
    if (type == kUnionTask)
        task->maxProgress = row.number("TASKALLTIME");
    if (type == kMainTask) {
        GetTrackedTask().SetMinimapTask();
        if (row.number("ADDISHAVEGUIDE") > 0)
            GetWorldUi().OnFunctionOpened(id, 0);
    }
    GetTrackedTask().SetQuestState(id, kAccepted);
    return true;
}

bool CPlayer::UpdateQuest(int id, int add, int state)
{
    taskItem* task = GetTask(id);
    if (!task)
        return false;
    WorldUi& ui = GetWorldUi();
    const TaskRow row{id};
    // Seven-day tasks are passed on to the screens and their progress isn't touched here. While
    // the gift is closed, the update is refused.
    if (row.number("TTYPE") == kSevenDayTask) {
        if (!IsSevenDaysGiftOpen())
            return false;
        ui.OnSevenDayTaskChanged(id, add, state);
    } else {
        // The goal comes from the task's record if the row has a subtype, otherwise from the row.
        const int goal = row.number("TSUBTYPE") ? task->maxProgress : row.number("TASKALLTIME");
        // Adds in 64 bits and saturates, so a huge `add` can't overflow, then caps at the goal:
        // progress 3, add 5 and goal 6 give 6. Because of the cap, the test for equality below is
        // enough.
        task->progress = std::min(goal, ga::math::saturate<int>(int64_t{task->progress} + add));
        if (task->progress == goal) {
            // `state` takes effect only when the goal is reached; until then the task keeps its
            // own.
            task->state = state;
            GetTrackedTask().SetQuestState(id, state);
            if (state == kFinished)
                ui.OnTaskFinished();
        }
    }

    if (IsMainPlayer()) {
        // The screens may have a script drop the task.
        const taskItem* updated = GetTask(id);
        // A task that is gone by now is shown as handed in.
        const int shownState = updated ? updated->state : kHandedIn;
        GetTrackedTask().SetQuestNameByQuestId(id, shownState);
        if (shownState == kHandedIn)
            GetTrackedTask().SetMinimapTask();
        ui.OnTasksUpdated();
    }
    return true;
}

bool CPlayer::SetQuestFinish(int id)
{
    // Changes the record alone: neither the tracked task nor the screens are told.
    taskItem* task = GetTask(id);
    if (task)
        task->state = kFinished;
    return task;
}

// The main task stays in its record as handed in, since the tasks that follow are derived from it.
// Others go to DelQuest, which erases circle tasks and leaves the rest with the new state.
bool CPlayer::ShellOutQuest(int id)
{
    taskItem* task = GetTask(id);
    if (!GetTaskTable() || !task)
        return false;
    task->state = kHandedIn;
    // DelQuest may free what `task` points to, so from here on only `id` is used.
    if (task == &m_tasks.main)
        GetTrackedTask().SetQuestState(id, kHandedIn);
    else
        DelQuest(id);

    GetWorldUi().OnTaskHandedIn(id);
    if (const TaskRow row{id}; row.number("FINISHISHAVEGUIDE") > 0)
        GetWorldUi().OnFunctionOpened(id, row.number("FINISHNOTICEID"));
    return true;
}

bool CPlayer::DelQuest(int id)
{
    // Finds circle tasks alone; for any other id nothing happens and the result is false.
    if (!m_tasks.circle.erase(id))
        return false;
    GetTrackedTask().SetQuestState(id, kHandedIn);
    // Comes after the erasure, so the search for the next step no longer sees the dropped task.
    CheckTasksAndSetCurTaskName();
    GetTrackedTask().SetMinimapTask();
    return true;
}

void CPlayer::ClearTask()
{
    // The map is emptied before the loop, which runs over the old entries. What SetQuestState sets
    // off thus finds no circle tasks and can't disturb the iteration.
    for (const auto& [id, task] : std::exchange(m_tasks.circle, {}))
        GetTrackedTask().SetQuestState(id, kHandedIn);
    CheckTasksAndSetCurTaskName();
    GetTrackedTask().SetMinimapTask();
}

// --- Steps that go by themselves

void CPlayer::CheckTasksAndSetCurTaskName()
{
    // The tracked task goes first, and if it has called a script, the rest waits for the next
    // call.
    if (!IsMainPlayer() || GetGameState() != E_MAINLOOP || serveTrackedTask(*this))
        return;

    // A copy, as the scripts called below may change the record.
    const taskItem main = m_tasks.main;
    if (IsHaveMainTask() && isUnderWay(main)) {
        advanceByItself(*this, main);
        return;
    }
    for (const auto& [id, task] : m_tasks.circle)
        if (isUnderWay(task)) {
            // Returning at once matters: the script may change the map that this loop runs over.
            // It also means that a task under way keeps new ones from being accepted, even if it
            // can't advance by itself.
            advanceByItself(*this, task);
            return;
        }

    int next = 0;
    // A main task that isn't under way or handed in is itself the one to accept.
    if (IsHaveMainTask())
        next = main.state == kHandedIn ? TaskRow{main.id}.number("NEXTTASKID") : main.id;
    // A branch is looked for only if the main chain offers nothing and he holds no circle task.
    if (!next && m_tasks.circle.empty()) {
        const auto& branches = GetTaskChains().GetTasksOfType(kCircleTask);
        const auto open =
            std::ranges::find_if(branches, [&](int id) { return GetTaskState(id) == kAcceptable; });
        next = open == branches.end() ? 0 : static_cast<int>(*open);
    }
    // With 0 nothing was found, and the first main task is tried. AcceptByItself still checks the
    // row and the level.
    acceptByItself(*this, next ? next : firstMainTask());
}

void CPlayer::CheckTaskAutoState(unsigned id, unsigned state)
{
    // In the other states there is nothing to start, so no script is called.
    if (state == kAcceptable || state == kFinished)
        ExcuteScriptFunction(state == kAcceptable ? "checktaskautoaccept" : "checktaskautoshellout",
                             static_cast<int>(id), static_cast<int>(state), 0);
}

void CPlayer::CheckNowCanFinishCirTask()
{
    // Shows the finished circle task with the lowest id and stops there.
    for (const auto& [id, task] : m_tasks.circle)
        if (task.state == kFinished)
            return GetTrackedTask().SetQuestNameByQuestId(id, kFinished);
}

// --- What NPCs and scripts are told

std::string CPlayer::QueryTaskStateString(const CMonster& npc) const
{
    const CPlayer* mainPlayer = GetMainPlayer();
    // An NPC's name in the table may depend on the occupation, and that of the main player counts,
    // not this player's.
    const auto isAt = [&](int id, const char* column) {
        return IsSameTaskNpc(npc.GetOrigname(), TaskRow{id}.text(column),
                             mainPlayer ? mainPlayer->GetOcupation() : 0);
    };
    // Tasks that are accepted by themselves aren't offered, nor is id 0, which means that no task
    // follows.
    const auto offer = [&](TaskText& text, int id) {
        if (id && TaskRow{id}.number("AUTOACCEPT") <= 0 && isAt(id, "TACCEPTNPC"))
            text.add(kAcceptable, id);
    };
    // The state decides which NPC speaks of a task: once handed in, the one who gives the next
    // task; when finished, the one who takes it back, unless that goes by itself; otherwise the
    // one who gave it.
    const auto describe = [&](TaskText& text, int id, int state) {
        if (state == kHandedIn)
            offer(text, TaskRow{id}.number("NEXTTASKID"));
        else if (state == kFinished ? TaskRow{id}.number("AUTOSHELLOUT") <= 0 && isAt(id, "TFINISHNPC")
                                    : isAt(id, "TACCEPTNPC"))
            text.add(state, id);
    };

    // An entry of the union's task hides that of the main task.
    TaskText text;
    if (m_tasks.unionTask.id > 0 && isUnderWay(m_tasks.unionTask))
        describe(text, m_tasks.unionTask.id, m_tasks.unionTask.state);
    if (text.text.empty() && IsHaveMainTask())
        describe(text, m_tasks.main.id, m_tasks.main.state);
    else if (text.text.empty())
        offer(text, firstMainTask());

    for (const auto& [id, task] : m_tasks.circle)
        describe(text, id, task.state);
    // Adds the branches that are open but not held. A held one was described by the loop above and
    // would appear twice.
    for (const int id : GetTaskChains().GetTasksOfType(kCircleTask))
        if (!m_tasks.circle.contains(id) && GetTaskState(id) == kAcceptable)
            describe(text, id, kAcceptable);
    return text.text;
}

std::string CPlayer::QueryNowHaveTaskState() const
{
    TaskText text;
    // Without a main task the first one is named, also when no chains are loaded at all. If there
    // are chains but none of main tasks, nothing is said about it.
    if (IsHaveMainTask())
        text.add(m_tasks.main.state, m_tasks.main.id);
    else if (GetTaskChains().empty() || !GetTaskChains().GetTasksOfType(kMainTask).empty())
        text.add(kAcceptable, firstMainTask());
    if (m_tasks.unionTask.id > 0 && isUnderWay(m_tasks.unionTask))
        text.add(m_tasks.unionTask.state, m_tasks.unionTask.id);
    for (const auto& [id, task] : m_tasks.circle)
        if (task.id != 0)
            text.add(task.state, task.id);
    return text.text;
}

unsigned CPlayer::ChangeNpcTaskState(const CMonster* npc) const
{
    const TaskChains& chains = GetTaskChains();
    static TaskChains::IdPairs atNpc;  // keeps its memory: every NPC in sight asks again and again
    // Fills `atNpc` with the tasks of this NPC, for the last loop. The list is shared by all calls
    // and holds until the next one.
    if (!npc || !chains.IsHaveTaskOnNpc(npc->GetOrigname(), atNpc))
        return kUnavailable;
    // Gives the state to show above this NPC, or 0 if the task has nothing to do with him. A
    // handed-in task is replaced by its successor, as acceptable.
    const auto markOf = [&](unsigned id, int state) -> unsigned {
        if (state == kHandedIn) {
            id = chains.GetTaskNextTaskId(id);
            state = kAcceptable;
        }
        return chains.IsFindSameNpc(id, state, npc->GetOrigname()) ? state : kUnavailable;
    };

    // The first hit wins: the main task, a finished union task, the held circle tasks, then what
    // could be accepted. An open branch therefore shows only where nothing else does.
    const taskItem& main = m_tasks.main;
    if (const unsigned mark = markOf(main.id, main.state))
        return mark;
    // A union task that is still running gives no mark.
    if (m_tasks.unionTask.state == kFinished && markOf(m_tasks.unionTask.id, kFinished))
        return kFinished;
    for (const auto& [id, task] : m_tasks.circle)
        if (const unsigned mark = markOf(id, task.state))
            return mark;

    if (!IsHaveMainTask() ? markOf(firstMainTask(), kAcceptable)
                          : main.state == kUnavailable && markOf(main.id, kAcceptable))
        return kAcceptable;
    // Looks at the tasks of this NPC alone, and the plain lookups come before GetTaskState, which
    // has to search the chains.
    for (const auto& [id, previous] : atNpc) {
        const int branch = static_cast<int>(id);
        if (chains.GetTasksOfType(kCircleTask).contains(id) && !m_tasks.circle.contains(branch) &&
            GetTaskState(branch) == kAcceptable && markOf(id, kAcceptable))
            return kAcceptable;
    }
    return kUnavailable;
}

std::string CPlayer::GetTaskName(bool& found, bool queueTouch)
{
    found = false;
    const CPlayer* mainPlayer = GetMainPlayer();
    const CScene* scene = GetCurrentScene();
    if (!mainPlayer || !scene)
        return {};
    for (const CMonster* npc : scene->Monsters()) {
        // Takes the first NPC within 1.5 of the main player, not the nearest. Written as a negated
        // `<`, the test also passes over a distance that isn't a number.
        if (!(std::hypot(npc->GetPosX() - mainPlayer->GetPosX(), npc->GetPosY() - mainPlayer->GetPosY()) <
              1.5f))
            continue;
        found = true;
        if (queueTouch) {
            auto touch = std::make_unique<ACAutoTouchNpC>(npc->GetOrigname());
            DeleteSameTouchNpc(touch.get());
            pushAutoCommand(std::move(touch));
        }
        break;
    }
    // The name is that of the present task, whether or not an NPC was found; `found` reports the
    // NPC separately.
    const taskItem task = currentTask(m_tasks);
    return task.id ? ga::language::GetStringByID(TaskRow{task.id}.number("TNAME")) : "";
}

std::string CPlayer::GetTaskMapName() const
{
    const taskItem task = currentTask(m_tasks);
    const CScene* scene = GetCurrentScene();
    if (!task.id || !scene)
        return {};
    const TaskRow row{task.id};
    // The NPC depends on the task's state and on his occupation, so the answer may change as the
    // task advances.
    const std::string npc(ResolveTaskNpc(row.npcInState(task.state), GetOcupation()));
    const int map = row.number("TDESTMAPID");
    // The map is named only while that NPC stands in this scene and the map is one of 1 to 10. Map
    // 3 reads string 30184.
    return scene->FindNpcByOriname(npc.c_str()) && map >= 1 && map <= 10
               ? ga::language::GetStringByID(30181 + map)
               : "";
}
