#include "Classes/world/rules/tasks/activities.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/net/records/activities.h"
#include "Classes/openers/tasks.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

namespace {

// The only one that asks for a level.
constexpr int kLevelledActivity = 200010;

bool reachesVipLevel(int id, const char* column, int& level)
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* functions = GetVipFunctionTable();
    if (!player || !functions)
        return false;
    level = functions->cellToInt32(id, column);
    return player->GetVipLevel() >= level;
}

tagActivityC readActivity(const Cmd::tagUpdateGameActivity& update, const RecordReader& msg)
{
    const auto data = msg.as<Cmd::tagUpdateGameActivity::acData>(sizeof update);
    return {.kind = update.kind,
            .id = update.id,
            .title = std::string(Cmd::text(data.title)),
            .imageSet = data.imageSet,
            .icon = data.icon,
            .lockVariable = std::string(Cmd::text(data.lockVariable)),
            .startTime = std::string(Cmd::text(data.startTime)),
            .endTime = std::string(Cmd::text(data.endTime)),
            .xml = msg.text(sizeof update + sizeof data),
            .isEnabled = data.isEnabled != 0,
            .minLevel = data.minLevel,
            .order = data.order};
}

}  // namespace

Activities& GetActivities()
{
    static Activities activities;
    return activities;
}

bool IsActivityEnabled(int id)
{
    const auto& [enabled, known] = GetActivities();
    if (!enabled.contains(id))
        return false;
    const auto activity = known.find(id);
    if (id != kLevelledActivity || activity == known.end())
        return true;
    return GetMainPlayer() && GetMainPlayer()->GetRoleLevel() >= activity->second.minLevel;
}

bool CheckVipFunction(int id, int& level)
{
    return reachesVipLevel(id, "vip_level", level);
}

bool CheckVipShowFunction(int id, int& level)
{
    return reachesVipLevel(id, "show_vip_lev", level);
}

void HandleUpdateGameActivity(const RecordReader& msg)
{
    auto update = msg.as<Cmd::tagUpdateGameActivity>();
    const int id = update.id;
    auto& known = GetActivities().m_mapActivity;
    if (update.length == 0 && !known.contains(id)) {
        SendMsgToServer(update);
        return;
    }
    if (update.length >= sizeof(Cmd::tagUpdateGameActivity::acData))
        known[id] = readActivity(update, msg);
    LoadActivityPageFile();
    InitDailyChargeActivity();
}

void SyncGameActivitySign(const RecordReader& msg)
{
    const auto sync = msg.as<Cmd::tagGameActivitySign>();
    const auto ids = msg.entries<int32_t>(sizeof sync, sync.count);
    auto& [enabled, known] = GetActivities();
    for (const int id : std::exchange(enabled, {ids.begin(), ids.end()})) {
        if (!enabled.contains(id))
            known.erase(id);
    }
}
