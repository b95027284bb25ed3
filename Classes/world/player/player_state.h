// The state of a player beside his bag and his variables, a small record for each subject.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Classes/world/player/player_bag.h"
#include "Classes/world/player/player_records.h"
#include "ga/model/anim_info.h"

class CSkill;

// --- What the server keeps

struct PlayerSkills {
    using Map = std::map<int, int>;

    Map levels;      // of the learned ones
    Map slots;       // the skill in each fight slot
    Map superSlots;  // 0 to 2
    int shift = 0;
    int hidden = -1;  // a skill that the slots don't show
};

// While a ghost possesses a player, he has its model and its skills.
struct PlayerGhost {
    struct Skills {
        PlayerSkills::Map levels;
        PlayerSkills::Map slots;
    };

    int id = 0;  // row of the ghost table
    std::string name;
    uint32_t model = 0;
    std::vector<uint32_t> skills;
    std::optional<Skills> own;  // the player's, meanwhile
};

struct PlayerTasks {
    using Map = std::map<int, taskItem>;

    taskItem main;
    taskItem unionTask;
    Map circle;  // by id, as the next two
    Map daily;
    Map sevenDay;
    Map hunt;  // by their place in the server's list
};

struct PlayerTitles {
    using Map = std::map<std::string, stUseTitle, std::less<>>;

    Map owned;
    Map shown;  // those that are worn
    stUseTitle current;
    std::map<int, stAchieveInfo> achievements;
    int achPoint = 0;
};

struct PlayerContacts {
    std::map<int, s_friend> friends;
    std::set<std::string, std::less<>> blockedNames;
    std::map<int, stMailTitle> mails;
};

// The experience at which the levels around the player's begin, and what his own takes.
struct LevelMarks {
    uint32_t previous = 0;
    uint32_t current = 0;
    uint32_t next = 0;
    uint32_t needed = 0;
};

struct PlayerArena {
    int rank = 0;
    int lev = 0;
    int fightLev = 0;  // the grade
    int point = 0;     // within the grade
    std::vector<sArenaReocrd> records;
    bool isResultSent = false;
};

struct PlayerLadder {
    bool rewardFlag = false;
    int rank = 0;
    int fightRank = 0;
    int historyRank = 0;  // yesterday's
};

// Of a copy that fights without its owner.
struct PlayerCopy {
    bool isOfflineCopy = false;  // its strength is measured against the main player's
    bool isDie = false;
    bool isTimeOut = false;
    bool isStarPlayer = false;
    uint32_t relivePrice = 0;
    uint32_t rehirePrice = 0;
};

// --- What happens in a scene

struct PlayerAnger {
    float coolTime = 0;           // ms between two points
    uint32_t continuousTime = 0;  // of the anger skill; without one there are no points
    float scale = 1;
};

// When a player last regained something, and when he gets the next point of anger.
struct PlayerRecovery {
    uint32_t lastHPTime = 0;
    uint32_t lastMPTime = 0;
    uint32_t nextAngerTime = 0;
};

// Steering by the four direction keys.
struct PlayerKeys {
    using State = std::array<uint8_t, 4>;

    State state{};
    State lastState{};  // at the frame before
    bool facedLeft = false;
    bool facedRight = false;
    // What the players around were told last.
    State reportedState{};
    float reportedDir = 0;
    float reportedXSpeed = 0;
};

// The way to an NPC in another scene.
struct PlayerRoute {
    std::string npc;  // "" while there is no route
    int mapId = -1;
    int regionId = -1;
    std::map<int, tagSCENETRAININFO> path;  // by the scene that each step leaves
    bool isPending = false;                 // a change of scene is queued
};

// What the frame step saw last, to notice changes.
struct PlayerSeen {
    int level = 0;
    const CSkill* skill = nullptr;  // only compared
    PlayerBag::Equipment equipUuid;
    PlayerBag::Equipment savedLookUuid;  // the equipment before its last change
    uint32_t lookChangeTime = 0;
    int spiritType = 0;
    int spiritLevel = 0;
    int spiritStar = 0;
};

struct PlayerAnims {
    ga::model::tagAnimInfo weapon;
    ga::model::tagAnimInfo leftWeapon;
    ga::model::tagAnimInfo wing;
    // For windows that bring none of their own.
    ga::model::tagAnimInfo windowWeapon;
    ga::model::tagAnimInfo windowWing;
};
