// Gets the player back to the game server after the link broke: asks, connects without holding up the game,
// and shows the server the token again. After three failures the start-up begins anew.
#pragma once

#include <cstdint>

// Gets a player whose link broke back into the game, as long as no question about it is open.
void CheckAndConnnectLogin();
// Starts to connect; also the answer of the message box.
void OnReconnectGameLogic();

// Once a frame: a server that doesn't answer for 8 seconds counts as a failure.
void WatchReconnection();

// The game server has taken the player back.
void OnReconnected(uint32_t serverTime);
