/*
 * Decides which task the tracker follows and in which state. SetMinimapTask picks a task from the
 * main one, and SetQuestNameByQuestId takes it over or turns it down, putting a level lock in its
 * place when the role's level is too low. Refresh looks for another task once the followed one is
 * handed in, missing or unlocked.
 */
#include "Classes/world/player/tracked_task.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_chains.h"

using enum taskItem::State;

namespace {

constexpr int kStateSound = 52;

}  // namespace

void TrackedTask::SetMinimapTask()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // The range test below relies on the order of the states in taskItem.
    const taskItem& main = player->m_tasks.main;
    if (!player->IsHaveMainTask())
        SetQuestNameByQuestId(kFirstTask, kAcceptable);
    else if (main.state >= kAccepted && main.state <= kAcceptable)
        SetQuestNameByQuestId(main.id, main.state);
    else if (main.state == kHandedIn)
        SetQuestNameByQuestId(TaskRow{main.id}.number("NEXTTASKID"), kAcceptable);
    else
        SetQuestNameByQuestId(kNoTask, kUnavailable);
}

void TrackedTask::SetQuestNameByQuestId(int task, int newState)
{
    const TaskRow row{task};
    const bool tracksMainTask = TaskRow{id}.number("TTYPE") == kMainTask;
    if (!GetTaskTable() || row.number("NOTSHOWINMINIMAP") >= 1 ||
        (tracksMainTask && row.number("TTYPE") != kMainTask))
        return;

    // A gift task counts as finished as soon as its cost can be met, whatever state was passed in.
    if (row.isGift() && row.isGiftAffordable())
        newState = kFinished;
    const bool isLocked = newState == kAcceptable && !row.isLevelReached();
    const int level = isLocked ? row.number("TLEVEL") : 0;
    // Keeps the lowest level among locked tasks in a row: 30 and then 25 gives 25, and a later 40
    // leaves it there. A task that isn't locked sets it back to 0.
    needLevel = isLocked && needLevel > 0 ? std::min(needLevel, level) : level;
    id = isLocked ? kLevelLocked : task;
    shown = task;
    setState(isLocked ? kAccepted : newState);
}

void TrackedTask::SetQuestState(int task, int newState)
{
    // While a level lock is followed, id is kLevelLocked, so the number of the task shown doesn't
    // match here. States outside the range become kHandedIn, which makes Refresh look further.
    if (task == id)
        setState(newState >= kAccepted && newState <= kAcceptable ? newState : kHandedIn);
}

void TrackedTask::setState(int newState)
{
    // The sound plays only when the state really differs from the old one.
    if (std::exchange(state, newState) != newState)
        PlayUiSoundEffect(kStateSound);
}

void TrackedTask::Refresh()
{
    CPlayer& player = Me();
    if (id == kLevelLocked)
        player.CheckNowCanFinishCirTask();
    // Read after the check above, so that a change of id made there counts.
    const bool isUnlocked = id == kLevelLocked && player.GetLevel() >= needLevel;
    if (id == kNoTask || state == kHandedIn || isUnlocked)
        player.CheckTasksAndSetCurTaskName();
    if (const TaskRow row{id}; state == kAccepted && row.isGift() && row.isGiftAffordable())
        SetQuestNameByQuestId(id, kFinished);
}
