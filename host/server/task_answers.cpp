// The main and the side tasks. Some ask for a stage; the others are errands, which can be handed in where
// they lead as soon as they are accepted.
#include "host/server/task_answers.h"

#include "Classes/net/records/quests.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "host/server/daily_answers.h"
#include "host/server/game_server.h"
#include "host/server/offer_answers.h"
#include "host/server/salary_answers.h"

namespace host {

namespace {

// 0 means that the task asks for no stage and is an errand.
int stageOf(const Realm& realm, int task)
{
    return realm.tasks().cellToInt32(task, "TDESTREGIONID");
}

// Whether his client may offer it to him.
bool isOpen(const Player& player, int id)
{
    const zConfigTable& tasks = player.realm.tasks();
    const Role& role = player.role;
    // 0 when nothing has to be done before it; otherwise that task must have been handed in, not
    // just finished.
    const int previous = tasks.cellToInt32(id, "PRETASKID");
    return tasks.row(id) && tasks.cellToInt32(id, "ISDELETE") == 0 && !role.doneTasks.contains(id) &&
           (previous == 0 || role.doneTasks.contains(previous)) &&
           role.level >= tasks.cellToInt32(id, "TLEVEL");
}

// state refers to the entry in the role, so setting it here changes what is stored. The client
// gets the full count that the task asks for, whatever was counted before.
void finish(Player& player, int id, int& state)
{
    state = taskItem::kFinished;
    Cmd::tagUpdateQuest update{};
    update.task = id;
    update.add = player.realm.tasks().cellToUInt32(id, "TASKALLTIME");
    update.state = taskItem::kFinished;
    player.send(update);
}

void accept(Player& player, int id)
{
    // Bounties come by the same call, so they get the first look at the number.
    if (acceptBounty(player, id))
        return;
    const int type = player.realm.tasks().cellToInt32(id, "TTYPE");
    if (!isOpen(player, id))
        return;
    int* state = nullptr;
    // There is room for one main task. The next can't push it out while it is under way or waits
    // to be handed in.
    if (type == kMainTask && player.role.mainTask.state != taskItem::kAccepted &&
        player.role.mainTask.state != taskItem::kFinished) {
        player.role.mainTask.id = id;
        state = &player.role.mainTask.state;
    } else if (type == kCircleTask && !player.role.sideTasks.contains(id)) {
        // Creates the entry, which is why the test before it must find none: accepting twice would
        // set a finished task back.
        state = &player.role.sideTasks[id];
    } else {
        return;
    }
    *state = taskItem::kAccepted;
    // Has to go out before finish, or the client would hear of progress in a task that it doesn't
    // have yet.
    player.call("addquest", std::to_string(id));
    // The map leads to the first stage that he hasn't won, so none has to be won again.
    if (const int stage = stageOf(player.realm, id); stage == 0 || hasWon(player.role, stage))
        finish(player, id, *state);
}

// False when it isn't finished.
bool close(Player& player, int id)
{
    // The main task keeps its number and only changes its state, which makes room for the next in
    // accept.
    if (player.role.mainTask.id == id && player.role.mainTask.state == taskItem::kFinished) {
        player.role.mainTask.state = taskItem::kHandedIn;
        return true;
    }
    const auto side = player.role.sideTasks.find(id);
    if (side == player.role.sideTasks.end() || side->second != taskItem::kFinished)
        return false;
    // A side task is removed instead, and a variable such as "taskbranch12_var" remembers it.
    player.role.sideTasks.erase(side);
    player.set("taskbranch" + std::to_string(id) + "_var", 1);
    return true;
}

void handIn(Player& player, int id)
{
    // Each of these says whether the task was its own, and the first that does ends the search.
    if (handInErrand(player, id) || handInSevenDaysTask(player, id) || handInSalaryTask(player, id))
        return;
    // This changes the state as well, so handing in the same task again fails here and pays
    // nothing twice.
    if (!close(player, id))
        return;
    // Keeps isOpen from offering it again and opens those that name it as their previous one.
    player.role.doneTasks.insert(id);
    player.give("money", player.realm.tasks().cellToInt32(id, "TAYMONEY"));
    player.give("exp", player.realm.tasks().cellToInt32(id, "TPAYEXP"));
    player.giveAll(player.realm.tasks().cell(id, "REWARDGOODS"));
    player.call("shelloutquest", std::to_string(id));
}

}  // namespace

void finishTaskOf(Player& player, int stage)
{
    // Only accepted tasks count; a finished one would otherwise be told again at each win of the
    // stage.
    const auto finishFor = [&](int id, int& state) {
        if (state == taskItem::kAccepted && stageOf(player.realm, id) == stage)
            finish(player, id, state);
    };
    finishFor(player.role.mainTask.id, player.role.mainTask.state);
    // finish changes the state but leaves the entries in place, so the loop can go on.
    for (auto& [id, state] : player.role.sideTasks)
        finishFor(id, state);
}

void addTaskAnswers(GameServer& server)
{
    server.onCall("addquest", accept);
    server.onCall("shelloutquest", handIn);
}

}  // namespace host
