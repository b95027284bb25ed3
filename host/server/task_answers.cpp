// The main tasks. Some ask for a won stage; the others are errands, which can be handed in where they lead as
// soon as they are accepted.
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

// 0 while he holds one, and after the last.
int nextTask(const Realm& realm, const Role& role)
{
    if (role.mainTask.id == 0)
        return kFirstTask;
    return role.mainTask.state == taskItem::kHandedIn
               ? realm.tasks().cellToInt32(role.mainTask.id, "NEXTTASKID")
               : 0;
}

void finish(GameLink& link, const Realm& realm, Role::Task& task)
{
    task.state = taskItem::kFinished;
    Cmd::tagUpdateQuest update{};
    update.task = task.id;
    update.add = realm.tasks().cellToUInt32(task.id, "TASKALLTIME");
    update.state = taskItem::kFinished;
    link.send(update);
}

void accept(GameLink& link, Realm& realm, int id)
{
    if (acceptBounty(link, realm, id))
        return;
    Role* role = realm.player();
    if (!role || id == 0 || id != nextTask(realm, *role) ||
        role->level < realm.tasks().cellToInt32(id, "TLEVEL"))
        return;
    role->mainTask = {id, taskItem::kAccepted};
    callClient(link, "addquest", std::to_string(id));
    if (stageOf(realm, id) == 0)
        finish(link, realm, role->mainTask);
}

void handIn(GameLink& link, Realm& realm, int id)
{
    if (handInErrand(link, realm, id) || handInSevenDaysTask(link, realm, id) ||
        handInSalaryTask(link, realm, id))
        return;
    Role* role = realm.player();
    if (!role || role->mainTask.id != id || role->mainTask.state != taskItem::kFinished)
        return;
    role->mainTask.state = taskItem::kHandedIn;
    give(link, realm, "money", realm.tasks().cellToInt32(id, "TAYMONEY"));
    give(link, realm, "exp", realm.tasks().cellToInt32(id, "TPAYEXP"));
    giveAll(link, realm, realm.tasks().cell(id, "REWARDGOODS"));
    callClient(link, "shelloutquest", std::to_string(id));
}

}  // namespace

void finishTaskOf(GameLink& link, Realm& realm, int stage)
{
    Role* role = realm.player();
    if (role && role->mainTask.state == taskItem::kAccepted && stageOf(realm, role->mainTask.id) == stage)
        finish(link, realm, role->mainTask);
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
