// The stages that are made for teams, and how far the player has come with them.
#pragma once

#include <vector>

class CPlayer;
struct SceneConfig;

struct TeamRoom {
    int sceneId = 0;
    int mapId = 0;
    int name = 0;          // a text
    unsigned headSet = 0;  // the picture of its boss
    unsigned headIcon = 0;
    int triesLeft = 0;
    int triesADay = 0;
    int score = 0;  // his best, from 1 to 3; 0 before he has won
    bool isOpen = false;
};
// By scene.
std::vector<TeamRoom> ListTeamRooms(const CPlayer& player);

// He has been through it, or has scored in the stage before it.
bool HasReached(const CPlayer& player, const SceneConfig& scene);
// Nobody has reached any before the icon of the stage map has come.
bool IsTeamRoomOpen(const CPlayer& player, int sceneId);
