// What the game tells the channel's SDK about the player's role, and how the player leaves through the SDK.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

// A role as the channel gets to know it.
struct ChannelRole {
    uint32_t id = 0;
    std::string name;
    int level = 0;
    int32_t createTime = 0;  // Unix seconds
    int gold = 0;
    int vipLevel = 0;
    int zoneId = 0;
    std::string unionName;  // "" without a union
};

namespace UBUserGameDateImpl {

enum RoleEvent { kRoleCreated = 1001, kLevelUp = 1002, kEnteredGame = 1003, kExitsGame = 1004 };

// Describes the main player, or gives nothing when there is none. Whoever knows the players sets it.
void SetRoleSource(std::function<std::optional<ChannelRole>()> source);

// Reports the main player's role; nothing happens without one.
void SetRoleDate(RoleEvent event);

}  // namespace UBUserGameDateImpl

// Has the SDK ask whether the player wants to leave the game, when he is in a town or a fight.
void AskToExit();
