/*
 * Picks the zone to log in to: the last one if it is still listed, else the first that a row of
 * ways leads to. Both public choosers share choose and differ only in their rows, one for players
 * with a stored zone and one for newcomers. The result holds a copy of the zone.
 */
#include "Classes/screens/startup/zone_choice.h"

#include <algorithm>
#include <span>

#include "ga/math/util.h"
#include "platform/settings.h"

using namespace versionupdate;

namespace {

constexpr int kFree = 1;
constexpr int kFull = 2;

using Zones = std::vector<tagGameServerInfo>;

const tagGameServerInfo* first(const Zones& zones, int state)
{
    const auto found = std::ranges::find(zones, state, &tagGameServerInfo::state);
    return found == zones.end() ? nullptr : &*found;
}

// Ways to a zone. Each gives null when it leads to none.
using Way = const tagGameServerInfo* (*)();

const tagGameServerInfo* freeRecommended()
{
    return first(GetRecommendServerListInfo(), kFree);
}
const tagGameServerInfo* fullRecommended()
{
    return first(GetRecommendServerListInfo(), kFull);
}
const tagGameServerInfo* anyRecommended()
{
    const Zones& zones = GetRecommendServerListInfo();
    // With three zones the bounds are 0 and 2. An empty list would make the upper one -1, so it is
    // turned away first.
    return zones.empty() ? nullptr : &zones[ga::math::MathRandNumber(0, static_cast<int>(zones.size()) - 1)];
}
const tagGameServerInfo* freeListed()
{
    return first(GetServerListInfo(), kFree);
}
const tagGameServerInfo* fullListed()
{
    return first(GetServerListInfo(), kFull);
}
const tagGameServerInfo* lastListed()
{
    const Zones& zones = GetServerListInfo();
    return zones.empty() ? nullptr : &zones.back();
}

ChosenZone choose(std::span<const Way> forReturning, std::span<const Way> forNewcomers)
{
    const int lastId = platform::settings::getInt("lastzoneid");
    // An id of 0 counts as no last zone. A listed one is taken whatever its state, even when it is
    // full.
    if (const auto* zone = lastId ? FindZone(lastId) : nullptr)
        return {ZoneChoice::LastOne, *zone};
    // A player whose last zone is gone from the list still counts as returning.
    for (const Way way : lastId ? forReturning : forNewcomers) {
        if (const auto* zone = way())
            return {ZoneChoice::GoodOne, *zone};
    }
    return {};
}

}  // namespace

const tagGameServerInfo* FindZone(int id)
{
    const Zones& zones = GetServerListInfo();
    const auto found = std::ranges::find(zones, id, &tagGameServerInfo::id);
    return found == zones.end() ? nullptr : &*found;
}

ChosenZone ChooseZoneForAccounts()
{
    // Full recommended zones are left out here, so a returning player gets a free listed zone
    // before a full one.
    static constexpr Way kReturning[] = {freeRecommended, freeListed, fullListed, lastListed};
    static constexpr Way kNewcomers[] = {freeRecommended, fullRecommended, freeListed, fullListed,
                                         lastListed};
    return choose(kReturning, kNewcomers);
}

ChosenZone ChooseZoneForChannels()
{
    static constexpr Way kReturning[] = {freeRecommended, fullRecommended, freeListed, fullListed,
                                         lastListed};
    // anyRecommended ignores the state, so the other ways matter only when nothing is recommended.
    static constexpr Way kNewcomers[] = {anyRecommended, freeListed, fullListed, lastListed};
    return choose(kReturning, kNewcomers);
}
