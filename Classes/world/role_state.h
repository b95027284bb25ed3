// What the session keeps about the role that plays, besides the player itself. All of it goes when the role
// leaves the game.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "Classes/world/awaited.h"
#include "Classes/world/game_types.h"
#include "Classes/world/player/tracked_task.h"
#include "Classes/world/team.h"
#include "platform/types.h"

class CPlayer;

// A scene that the player may not enter for a while.
struct PunishData {
    int id;
    float seconds;
};

// An arrow above a point of the scene.
struct SceneArrow {
    float x, y, z;
    int textId;
};

// Which kind of story talk runs. Scripts know the names and the numbers.
enum ETALKSTATE : int {
    ET_TALK_NONE = 0,
    ET_TALK_MAINPLAYER = 1,
    ET_TALK_NPC = 2,
    ET_TALK_FULLSCREEN = 3,
    ET_TALK_HEADTALK = 4,
    ET_TALK_FIXPOSTALK = 5,
};

struct RoleState {
    Awaited m_awaited;
    TrackedTask m_trackedTask;
    Team m_team;  // without members he is in none

    // --- Scenes
    std::optional<int> m_nNextSceneID;  // a script wants it built, once he is in a scene
    bool m_bEnteringScene = false;      // from the request until the scene has loaded
    int m_nPreSceneID = 0;              // the one that was left last
    FIGHTSCENESTATE m_eFightSceneState = FIGHTSCENESTATE_NONE;
    unsigned m_unPlayerAppearCoordType = 0;  // where the player appears in the next scene
    std::vector<PunishData> m_vecPunishData;
    std::function<void()> m_errand;  // what he leaves a fight for
    int64_t m_leftSceneAt = 0;       // by the calendar: the timed boss lets him in again a minute later

    // --- Fights
    std::unique_ptr<CPlayer> m_star;  // who has accepted his challenge, and waits for the arena
    int m_nKilledMonsters = 0;
    int m_nKilledMonstersMax = 0;
    bool m_bAutoFight = false;  // he fights by himself; CShape::InAAI tells whether he does just now
    bool m_bPlaySlowKillSound = false;
    std::optional<uint32_t> m_unRecoverMusicTime;          // when that sound began, by the game's clock
    std::array<platform::Point, 6> m_worldBossSkillPos{};  // where its great skill strikes
    bool m_bOnlineBaWang = false;

    // --- Talk, guides and rewards
    ETALKSTATE m_eTalkState = ET_TALK_NONE;
    std::optional<SceneArrow> m_arrowInScene;
    bool m_bFirstLoad = false;  // the role has just come into the game, and was not offered to sign in yet
    bool m_bGetSignIn = false;  // a day's reward for signing in waits
    int m_nBuyFlag = 0;         // scripts keep here what a purchase is for
};

RoleState& GetRoleState();

inline ETALKSTATE getTalkState()
{
    return GetRoleState().m_eTalkState;
}

inline void setTalkState(ETALKSTATE state)
{
    GetRoleState().m_eTalkState = state;
}

inline bool IsTalking()
{
    return getTalkState() != ET_TALK_NONE;
}

inline TrackedTask& GetTrackedTask()
{
    return GetRoleState().m_trackedTask;
}

inline Team& GetTeam()
{
    return GetRoleState().m_team;
}

inline bool IsAutoFight()
{
    return GetRoleState().m_bAutoFight;
}

// Whether the role is in a scene that runs.
constexpr bool IsInScene(E_GAMESTATE state)
{
    return state == E_MAINLOOP || state == E_FIGHTLOOP || state == E_JINGJICHANG || state == E_SPIDERCAVE;
}
