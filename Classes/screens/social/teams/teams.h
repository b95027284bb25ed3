// What the screens about teams ask of the player's server.
#pragma once

#include <cstdint>
#include <string_view>

// Those that gather for a scene.
void RequestTeams(int sceneId);
void CreateTeam(int sceneId, int level, std::string_view name);
void JoinTeam(uint32_t teamId);

// True, with his team in place of what he wanted, for one who is in a team.
bool ShowOwnTeam();
