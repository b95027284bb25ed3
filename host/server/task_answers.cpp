// The main and the side tasks. Some ask for a stage; the others are errands, which can be handed in where
// they lead as soon as they are accepted.
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/quests.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

int stageOf(const Realm& realm, int task)
{
    return realm.tasks().cellToInt32(task, "TDESTREGIONID");
}

// Whether his client may offer it to him.
bool isOpen(const Realm& realm, const Role& role, int id)
{
    const zConfigTable& tasks = realm.tasks();
    const int previous = tasks.cellToInt32(id, "PRETASKID");
    return tasks.row(id) && tasks.cellToInt32(id, "ISDELETE") == 0 && !role.doneTasks.contains(id) &&
           (previous == 0 || role.doneTasks.contains(previous)) &&
           role.level >= tasks.cellToInt32(id, "TLEVEL");
}

void finish(GameLink& link, const Realm& realm, int id, int& state)
{
    state = taskItem::kFinished;
    Cmd::tagUpdateQuest update{};
    update.task = id;
    update.add = realm.tasks().cellToUInt32(id, "TASKALLTIME");
    update.state = taskItem::kFinished;
    link.send(update);
}

void accept(GameLink& link, Realm& realm, int id)
{
    if (acceptBounty(link, realm, id))
        return;
    Role* role = realm.player();
    const int type = realm.tasks().cellToInt32(id, "TTYPE");
    if (!role || !isOpen(realm, *role, id))
        return;
    int* state = nullptr;
    if (type == kMainTask && role->mainTask.state != taskItem::kAccepted &&
        role->mainTask.state != taskItem::kFinished) {
        role->mainTask.id = id;
        state = &role->mainTask.state;
    } else if (type == kCircleTask && !role->sideTasks.contains(id)) {
        state = &role->sideTasks[id];
    } else {
        return;
    }
    *state = taskItem::kAccepted;
    callClient(link, "addquest", std::to_string(id));
    // The map leads to the first stage that he hasn't won, so none has to be won again.
    if (const int stage = stageOf(realm, id); stage == 0 || hasWon(*role, stage))
        finish(link, realm, id, *state);
}

// False when it isn't finished.
bool close(GameLink& link, Realm& realm, Role& role, int id)
{
    if (role.mainTask.id == id && role.mainTask.state == taskItem::kFinished) {
        role.mainTask.state = taskItem::kHandedIn;
        return true;
    }
    const auto side = role.sideTasks.find(id);
    if (side == role.sideTasks.end() || side->second != taskItem::kFinished)
        return false;
    role.sideTasks.erase(side);
    return setVariable(link, realm, "taskbranch" + std::to_string(id) + "_var", 1);
}

void handIn(GameLink& link, Realm& realm, int id)
{
    if (handInErrand(link, realm, id) || handInSevenDaysTask(link, realm, id) ||
        handInSalaryTask(link, realm, id))
        return;
    Role* role = realm.player();
    if (!role || !close(link, realm, *role, id))
        return;
    role->doneTasks.insert(id);
    give(link, realm, "money", realm.tasks().cellToInt32(id, "TAYMONEY"));
    give(link, realm, "exp", realm.tasks().cellToInt32(id, "TPAYEXP"));
    giveAll(link, realm, realm.tasks().cell(id, "REWARDGOODS"));
    callClient(link, "shelloutquest", std::to_string(id));
}

}  // namespace

void finishTaskOf(GameLink& link, Realm& realm, int stage)
{
    Role* role = realm.player();
    if (!role)
        return;
    const auto finishFor = [&](int id, int& state) {
        if (state == taskItem::kAccepted && stageOf(realm, id) == stage)
            finish(link, realm, id, state);
    };
    finishFor(role->mainTask.id, role->mainTask.state);
    for (auto& [id, state] : role->sideTasks)
        finishFor(id, state);
}

void addTaskAnswers(GameServer& server, Realm& realm)
{
    for (const auto& request : {std::pair("addquest", &accept), std::pair("shelloutquest", &handIn)}) {
        server.setFunction(request.first,
                           [&realm, answer = request.second](GameLink& link, const std::string& text) {
                               answer(link, realm, Json::parse(text).at(0).number());
                               return "";
                           });
    }
}

}  // namespace host
