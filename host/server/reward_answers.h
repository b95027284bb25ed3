// Rewards by the day, and achievements, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

// 2 on the days on which a row of one of these tables promises it in its column "double", else 1.
inline constexpr const char* kModes = "data/fightstagelist.csv";
inline constexpr const char* kBossKinds = "data/fightbosslist.csv";
inline constexpr const char* kArenas = "data/activityinfo.csv";
int rewardFactor(const Player& player, const char* table, int row);

// An achievement has come so far.
void progress(Player& player, int achievement, int count);
// Before the role is in the game: counts what he has for those that go by that. Later they follow by
// themselves.
void countStandings(const Realm& realm, Role& role);

}  // namespace host
