// The parts of an actor's state, each about one thing. Their initial values are those of a new life.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Classes/world/actor/timed_state.h"
#include "Classes/world/world_types.h"
#include "ga/math/figures.h"
#include "ga/math/km.h"

// Players are drawn so much larger than their models.
inline constexpr float kPlayerScale = 1.2f;

// The direction of a way; none for a way of no length.
inline kmVec2 UnitOrZero(kmVec2 way)
{
    const float length = kmVec2Length(&way);
    return length > 0 ? way / length : kmVec2{0, 0};
}

// Id, name and position are in tagGameObjectProperty.
struct tagShapeProperty {
    uint32_t m_dwModelID = 0;
    kmVec3 m_vScale{1, 1, 1};
    uint32_t m_hp = 0;
    uint32_t m_preHP = 0;  // as the last frame found it
    uint32_t m_mp = 0;
    uint32_t m_Nq = 0;  // anger
    uint32_t m_maxHP = 1;
    uint32_t m_maxMP = 1;
    uint32_t m_maxNq = 1;
    uint32_t m_attack = 0;
    uint32_t m_defense = 0;
    uint32_t m_shanbi = 1;  // dodge
    uint32_t m_baoji = 1;   // critical hits
    float m_speed = 4;      // units a second
    int m_nLevel = 0;
    uint32_t m_nRMBNUM = 0;  // premium currency
    uint32_t m_nMoney = 0;
    int m_nCamp = kCampPeaceful;
};

// Values that scripts keep with a shape.
struct tagShapeExInfo {
    unsigned int allTime = 0;
    unsigned int lastTime = 0;
    int scenetype = -1;
    bool bLock = false;
    bool bRequest = false;
    void* pCurFunction = nullptr;
};

// What one attacker has taken since the server was last told.
struct tagLoseHp {
    int losehp = 0;
    unsigned int id = 0;
    int type = 0;
};

// A part of the model that can be hit outside of the actor's rectangle.
struct tagStrikeBox {
    enum Kind { kAroundPoint, kBetweenPoints };

    Kind kind = kAroundPoint;
    E_ATTACHPOINT_TYPE from{};
    E_ATTACHPOINT_TYPE to{};
    // Around a point: left, right, bottom, top. Between two: half the width at each.
    float extents[4] = {};
    bool isValid = false;
    ga::math::tagQuad quad{};
};

// How it's drawn.
struct ShapeLook {
    uint32_t modelColor = 0xFFFFFFFF;
    int showGroup = 0;
    int showGroupLevel = 0;
    int clothesGroup = 1;
    int shoulderGroup = 1;
    bool changeGroup = false;
    bool isGhostPossessed = false;
    bool showSpirit = false;

    uint32_t weaponModelId = 0;
    int16_t weaponLevel = 1;
    int16_t weaponUpgradeLevel = 1;
    int16_t weaponFumo = -1;  // enchantment
    int xuLiWeaponLevel = 0;  // while it's charged
    bool changeWeaponLevel = false;
    bool isDouble = false;
    int baoShiType = -1;  // its gem: 0 fire, 1 thunder, 2 ice, 3 poison

    float animScale = 1;     // above 1 is slower
    uint32_t nextBlend = 0;  // a skill asks that the next action glides in for so long; used once
    float angleX = 0;        // degrees
    float angleZ = 0;        // radians
    bool isVisible = true;
    bool showShadow = true;
    bool showOutLine = false;
    float outLineWidth = 0.05f;
    bool showDeadEffect = false;
    bool showName = true;
    bool show2DContent = true;
    bool showHp = true;
    bool showHpBar = false;
    int faceNum = 0;
    bool isDrawnPlayer = false;  // in this frame; only then he has an overlay

    TimedState flash;
    uint32_t flashPeriod = 0;
    uint32_t flashColor = 0;
};

// How it fights, beside the numbers of its property record.
struct ShapeTraits {
    float hitRate = 1;
    float criticalRate = 0;
    float qteRate = 0.2f;
    float reboundRate = 0;
    float reboundValueScale = 0;
    int race = 0;
    float attackScale = 1;  // of a monster's level
    float defenseScale = 1;
    int hardStraight = 0;       // what a blow must exceed to stun it
    int knockDownHits = 60;     // it falls at the next one
    uint32_t fixedHitLoss = 0;  // unless 0, what every hit takes
    int fixPos = 0;             // unless 0, it never moves
    bool canBeAttacked = true;
    bool canBeCaught = false;
    bool canBeHard = true;
    bool ignoresBuffs = false;
    bool ignoresBlocks = false;
    bool isStoryMonster = false;
    bool isMining = false;
    float miningX = 0;
    bool countsForDuel = false;
    uint32_t auraHitTime = 0;  // when a contact aura hurt it last
    std::vector<std::string> hurtSounds;
    std::vector<std::string> deathSounds;
};

struct ShapeStates {
    TimedState hardStraight{.length = 1000};  // stunned; scripts are told this length of one that never was
    TimedState cannotHardStraight;
    TimedState parry;
    TimedState taunt;
    TimedState god;
    TimedState knockDown;
    bool isStandUpDue = false;  // its script hears of it once it can act again
    TimedState cannotMove;
    TimedState cannotUseSkill;
};

// Walking: a straight step, and the points to come.
struct ShapeWalk {
    kmVec3 begin{};
    kmVec3 end{};
    uint32_t startTime = 0;
    bool isArrived = true;
    std::vector<kmVec2> path;
    float speed = 4;
    float skillRunSpeed = 2.5f;
    bool canMoveInSkill = false;
    bool prefersRunning = true;
    ENUM_RUN_STATE runState = kRunOrWalk;  // as the AI chose it
    std::string runAction = "r000";
    std::string walkAction = "w000";
};

// Being pushed, thrown up and falling.
struct ShapeFlight {
    kmVec2 velocity{};
    kmVec2 startVelocity{};
    kmVec2 acceleration{};
    float groundY = 0;  // the row on which it will land
    float startX = 0;
    float limit = -1;   // when positive, how far it goes in x
    int duration = -1;  // -1 has no end
    uint32_t startTime = 0;
    bool fallsOnLanding = false;
    bool isFloating = false;
    bool isPlayerFly = false;
};

// Sliding over the ground.
struct ShapeSlide {
    kmVec2 velocity{};
    kmVec2 acceleration{};
    TimedState time;
};

struct ShapeJump {
    bool isActive = false;
    kmVec2 from{};
    kmVec2 to{};
    uint32_t startTime = 0;
};

// Hits dealt and taken.
struct ShapeHits {
    int combo = 0;
    uint32_t comboTime = 0;
    int hurtCount = 0;
    uint32_t hurtTime = 0;
    uint32_t hpBeforeHit = 0;
    uint32_t deathTime = 0;
    uint32_t battleTime = 0;
    bool isInBattle = false;
    ShapeRef lastAttacker;
    std::vector<tagLoseHp> unreported;  // by the attacker's id
    uint32_t reportTime = 0;
};

// A choice and its weight or its parameter.
using WeightMap = std::map<int, int>;

// What the built-in AI decides by. The comments name the columns of the monster tables.
struct tagAiInfo {
    float alertRange = 0;        // AI_ALERT_RANGE
    uint32_t thinkInterval = 0;  // AI_THINK_INTERVALS
    WeightMap firstSkills;       // AI_ACTION_SKILLCHOOSE_FIRST, by the ids in AI_MONSTER_SKILLS
    WeightMap secondSkills;      // ..._SECOND
    WeightMap hurtSkills;        // ..._BEATTACKED
    WeightMap runStates;         // AI_ACTION_MOVE_TYPE
    WeightMap enemyChoices;      // AI_ACTION_ENEMYCHOOSE_...
    WeightMap enemyChoiceParams;
    WeightMap firstActions;      // AI_FIRSTACTION_...: 0 move, else attack
    WeightMap moves;             // AI_ACTION_MOVE_TYPES
    float secondActionRate = 0;  // AI_SECONDACTIONRATE, in percent
    WeightMap secondActions;     // AI_SECONDACTION_...: 1 attack, else move
    WeightMap secondMoves;       // AI_SECONDACTION_MOVE_...
    WeightMap hurtActions;       // AI_BEATTACKEDACTION_...: 0 move, 2 taunt, else strike back
    WeightMap hurtMoves;         // AI_BEATTACKEDACTION_MOVE_...
};

// Who thinks for an actor, and by what. Monsters get it from their tables.
struct AiSettings {
    bool isDefaultAI = false;       // the built-in states
    bool usesSharedScript = false;  // "Update_%d" and its kin in the script of all monsters
    int scriptId = 0;               // that number; 0 stands for the monster's id
    std::string deathFunction;      // in the script of public functions
    bool isCommander = true;        // this client decides for it, and tells the others

    tagAiInfo defaults;
    // The one with the smallest alert range that reaches the target replaces the defaults.
    std::map<int, tagAiInfo> profiles;
    int activeProfile = -1;

    // How far a random move goes.
    float moveMinX = 0;
    float moveMaxX = 0;
    float moveMinY = 0;
    float moveMaxY = 0;
    uint32_t bornEffectId = 0;
    int firstSkill = 0;
    float secondActionInterval = 0;
    WeightMap taunts;               // the weights are also their lengths
    std::vector<float> lowHpSkill;  // share of HP, chance, skill
    std::vector<uint32_t> standUpSkills;

    // For scripts.
    uint32_t useSkillInterval = 1000;
    uint32_t standInterval = 2000;
    float runAwayRate = 0;
    float warnDistance = 0;
    uint32_t normalSkillId = 0;
    bool autoResetAction = true;
};

// Where the built-in AI stands.
struct AiProgress {
    enum State { kCheckBorn, kBorn, kStand, kUseSkill, kFollow, kRunAway };

    State state = kCheckBorn;
    uint32_t thinkTime = 0;
    uint32_t secondActionTime = 0;
    bool isBornStarted = false;
    TimedState born;
    ShapeRef aim;  // whom it fights
    // What it walks up for.
    int pendingSkill = 0;
    ShapeRef pendingTarget;
};
