// The main tasks. Each is an errand: as soon as it is accepted, it can be handed in where it leads.
#include <memory>
#include <string>

#include "Classes/net/records/quests.h"
#include "Classes/session/data/json.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/task_chains.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"
#include "platform/files.h"

namespace host {

namespace {

// 0 while he holds one, and after the last.
int nextTask(const Role& role, const zConfigTable& tasks)
{
    if (role.mainTask.id == 0)
        return kFirstTask;
    return role.mainTask.state == taskItem::kHandedIn ? tasks.cellToInt32(role.mainTask.id, "NEXTTASKID") : 0;
}

void accept(GameLink& link, Realm& realm, const zConfigTable& tasks, int id)
{
    Role* role = realm.player();
    if (!role || id == 0 || id != nextTask(*role, tasks) || role->level < tasks.cellToInt32(id, "TLEVEL"))
        return;
    role->mainTask = {id, taskItem::kFinished};
    callClient(link, "addquest", std::to_string(id));
    Cmd::tagUpdateQuest update{};
    update.task = id;
    update.add = tasks.cellToUInt32(id, "TASKALLTIME");
    update.state = taskItem::kFinished;
    link.send(update);
}

void handIn(GameLink& link, Realm& realm, const zConfigTable& tasks, int id)
{
    Role* role = realm.player();
    if (!role || role->mainTask.id != id || role->mainTask.state != taskItem::kFinished)
        return;
    role->mainTask.state = taskItem::kHandedIn;
    give(link, realm, "money", tasks.cellToInt32(id, "TAYMONEY"));
    give(link, realm, "exp", tasks.cellToInt32(id, "TPAYEXP"));
    callClient(link, "shelloutquest", std::to_string(id));
}

}  // namespace

void addTaskAnswers(GameServer& server, Realm& realm)
{
    const auto tasks = std::make_shared<zConfigTable>(
        platform::files::read("data/task.csv").value_or(std::vector<uint8_t>()));
    for (const auto& request : {std::pair("addquest", &accept), std::pair("shelloutquest", &handIn)}) {
        server.setFunction(request.first,
                           [&realm, tasks, answer = request.second](GameLink& link, const std::string& text) {
                               answer(link, realm, *tasks, Json::parse(text).at(0).number());
                               return "";
                           });
    }
}

}  // namespace host
