// Who leads in what.
#include "Classes/net/records/ranks.h"
#include "Classes/screens/openers/tower.h"

void HandleLogicRankUpdate(const RecordReader& msg)
{
    const auto update = msg.as<Cmd::tagLogicRankUpdate>();
    // Updates of other lists are ignored, and the tower's display keeps what it had.
    if (update.list != update.kTower)
        return;
    std::vector<TowerRank> ranks;
    for (const auto& entry : msg.entries<Cmd::tagLogicRankUpdate::Entry>(sizeof update, update.count)) {
        // An entry with an empty name or the id 0 is skipped: ten entries with three such leave
        // seven ranks.
        if (entry.name[0] && entry.playerId != 0)
            ranks.push_back({.playerId = static_cast<int>(entry.playerId),
                             .rank = static_cast<int>(entry.rank),
                             .value = static_cast<int>(entry.value),
                             .occupation = static_cast<int>(entry.occupation),
                             .second = static_cast<int>(entry.second),
                             .name = std::string(Cmd::text(entry.name))});
    }
    // Also called with an empty list when no entry was usable.
    ShowTowerRanks(std::move(ranks));
}
