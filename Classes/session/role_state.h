// What the session keeps about the role that plays, besides the player itself. All of it goes when the role
// leaves the game.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "Classes/session/game_types.h"

// A scene that the player may not enter for a while.
struct PunishData {
    int id;
    float seconds;
};

struct RoleState {
    // --- Scenes
    bool m_bEnteringScene = false;  // from the request until the scene has loaded
    int m_nPreSceneID = 0;          // the one that was left last
    FIGHTSCENESTATE m_eFightSceneState = FIGHTSCENESTATE_NONE;
    unsigned m_unPlayerAppearCoordType = 0;  // where the player appears in the next scene
    std::vector<PunishData> m_vecPunishData;

    // --- Fights
    int m_nKilledMonsters = 0;
    int m_nKilledMonstersMax = 0;
    bool m_bPlaySlowKillSound = false;
    std::optional<uint32_t> m_unRecoverMusicTime;  // when that sound began, by the game's clock
    bool m_bOnlineBaWang = false;

    // --- Talk, guides and rewards
    int m_eTalkState = 0;       // not 0 while somebody talks to the player
    bool m_bGetSignIn = false;  // a day's reward for signing in waits
};

RoleState& GetRoleState();
