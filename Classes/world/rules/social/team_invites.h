// Whether a player may follow a team into its scene. The client decides that, not the server.
#pragma once

#include "Classes/world/world_types.h"

class CPlayer;

// The id of the text that says why he may not; 0 when he may.
int GetTeamInviteRefusal(const CPlayer& player, int sceneId, ESCENELEVEL level);
// Whether he may answer a team that looks for others to go to a scene with.
bool MayJoinTeamFor(const CPlayer& player, int sceneId);
