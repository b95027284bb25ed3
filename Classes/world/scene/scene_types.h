// The scenes that the game treats in ways of their own, and the records that a scene keeps.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

struct SceneConfig;

namespace scene_id {

inline constexpr int kIdleHunt = 949;
inline constexpr int kFirstBarrels = 973;
inline constexpr int kLastBarrels = 977;
inline constexpr int kEternalGuard = 979;
inline constexpr int kEndlessTower = 994;
inline constexpr int kSpiderCaves = 997;  // also stands for all of them
inline constexpr int kFirstLesson = 998;  // where a new role learns to fight
inline constexpr int kPrologue = 999;
inline constexpr int kFirstTown = 1000;
inline constexpr int kLadder = 1109;
inline constexpr int kArena = 1110;
inline constexpr int kWorldBoss = 1111;
inline constexpr int kDuel = 1112;
inline constexpr int kMasterTest = 1114;
// In these two, pages show their models.
inline constexpr int kPage = 1130;
inline constexpr int kCareerPage = 1131;
inline constexpr int kTimedBoss = 1135;
inline constexpr int kUnionBattle = 1136;

}  // namespace scene_id

// Families of scenes

// The boards of the treasure hunt.
constexpr bool IsTreasureHunt(int scene)
{
    return scene >= 960 && scene <= 963;
}

constexpr bool IsCampBattle(int scene)
{
    return scene >= 965 && scene <= 967;
}

// Nobody leaves these by himself.
constexpr bool IsBeginning(int scene)
{
    return scene == scene_id::kFirstLesson || scene == scene_id::kPrologue;
}

// The easy and the hard place of trials.
constexpr bool IsTestPlace(int scene)
{
    return scene == 978 || scene == 972;
}

// Fights stage by stage for a grade.
constexpr bool IsTrial(int scene)
{
    return IsTestPlace(scene) || scene == 968;
}

// The player runs from flames, and can only strike.
constexpr bool IsBarrelTrial(int scene)
{
    return scene >= scene_id::kFirstBarrels && scene <= scene_id::kLastBarrels;
}

constexpr bool IsSpiderCave(int scene)
{
    return (scene >= 980 && scene <= 983) || scene == scene_id::kSpiderCaves;
}

// A monster that is made behind the loading screen.
struct tagMCreate {
    bool firstAttack = false;
    uint32_t id = 0;
    uint32_t templateId = 0;
    float x = 0;
    float y = 0;
    bool fullLoad = true;          // its skills are loaded too
    int sleepTime = 0;             // once it is let begin
    bool removeAfterLoad = false;  // only its models are wanted
};

struct PreLoads {
    std::vector<uint32_t> models;
    std::vector<tagMCreate> monsters;
    std::map<uint32_t, uint32_t> countByTemplate;
    size_t modelsDone = 0;
    size_t monstersDone = 0;
};

// Goods that a monster will drop.
struct tagSingleSceneData {
    bool taken = false;  // they were dropped
    std::string name;
    int count = 0;
};

// How far the fight has come through the stages. Monsters are named by their ids.
struct StageWaves {
    const SceneConfig* m_sceneConfig = nullptr;
    int m_curRefreshNum = 0;     // the stage
    int m_curSceneRefresh = 0;   // how many there are
    int m_remainMonsterNum = 0;  // to kill; what a stage leaves counts for the next
    int m_remainKeyMonsterNum = 0;
    bool m_keyMonstersDead = false;
    int m_curStageNum = 0;                   // placed and alive
    int m_createIndex = 0;                   // the stage's next entry
    int m_stageMaxMonster = 0;               // alive at once; 0 for any number
    std::vector<uint32_t> m_placedMonsters;  // the living ones
    std::vector<uint32_t> m_stageMonsters;   // the living ones that count; one may have left the scene
    int m_totalMonsterNum = 0;               // above 0: kills are counted
    int m_killNum = 0;
    std::set<uint32_t> m_killedMonsters;
    std::map<uint32_t, std::vector<tagSingleSceneData>> m_monsterDrops;
};

// How the fight can be lost, and how it ended.
struct BattleOutcome {
    bool HasTimeLimit() const { return m_failType == 1 || m_failType == 3; }
    bool HasProtectedObject() const { return m_failType == 2 || m_failType == 3; }

    int m_failType = 0;
    int m_timeLimit = 0;  // ms
    uint32_t m_protectObjectId = 0;
    bool m_battleRunning = false;
    bool m_winPending = false;                 // the last stage is cleared, and nobody was told yet
    uint32_t m_finishTime = 0;                 // on the scene's timer
    std::optional<uint32_t> m_clearedAt = {};  // ms; when the last stage was
    bool m_isDefeatPutOff = false;
};

// Something that the fight brings the main player.
struct Loot {
    std::string key;
    Goods goods;
    bool isMarked = false;
};

// What the main player did since the scene was loaded; the server judges by it whether the fight was fair.
struct BattleFigures {
    uint32_t loadFinishedTime = 0;
    uint32_t skills = 0;
    uint32_t specialSkills = 0;
    uint32_t mpSpent = 0;
    uint32_t damageTaken = 0;
    uint32_t kills = 0;
    uint32_t hits = 0;
    uint64_t largestHit = 0;
    uint32_t criticalHits = 0;
    uint32_t recoveries = 0;  // that were bought
    uint32_t directionChanges = 0;
    uint32_t mercenaryDamageTaken = 0;
    uint32_t mercenaryLargestHit = 0;
    uint32_t mercenaryDamage = 0;
};
