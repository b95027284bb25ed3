// What the game tells the channel's SDK about the player's role, and how the player leaves through the SDK.
#pragma once

namespace UBUserGameDateImpl {

enum RoleEvent { kRoleCreated = 1001, kLevelUp = 1002, kEnteredGame = 1003, kExitsGame = 1004 };

// Reports the main player's role; nothing happens without one.
void SetRoleDate(RoleEvent event);

}  // namespace UBUserGameDateImpl

// Has the SDK ask whether the player wants to leave the game, when he is in a town or a fight.
void AskToExit();
