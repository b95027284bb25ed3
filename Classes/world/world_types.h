// What all of the world shares: the kinds of its objects, how they refer to each other, and the numbers that
// scripts know.
#pragma once

#include <cstdint>

class CBuffer;
class CEffect;
class CGameObject;
class CGoods;
class CMainCamera;
class CMonster;
class CPlayer;
class CScene;
class CShape;
class CSkill;

namespace ga::math {
class Frustum;
}

// What GetType tells. The server and the scripts use these numbers.
enum ObjectType : int {
    kTypeScene = 0,
    kTypePlayer = 1,
    kTypeMonster = 2,
    kTypeEffect = 3,
    kTypeGoods = 4,
    kTypeCamera = 10,
    kTypeSkill = 20,
    kTypeBuffer = 30,
    kTypeNone = 256,
};

// Camps hurt each other when they differ.
enum Camp : int {
    kCampPeaceful = -1,  // fights only the neutral ones
    kCampNeutral = 0,    // fights everybody
    kCampPlayers = 1,
    kCampMonsters = 2,
};

// A shape of the current scene, for whoever remembers it longer than a call: shapes leave, and come back from
// the pool as somebody else.
struct ShapeRef {
    uint32_t type = 0;
    uint32_t id = 0;

    ShapeRef() = default;
    // Type codes come signed and unsigned.
    constexpr ShapeRef(int64_t type, uint32_t id) : type(static_cast<uint32_t>(type)), id(id) {}
    // Null gives the one that refers to nobody.
    explicit ShapeRef(const CGameObject* shape);

    bool isSet() const { return type != 0 || id != 0; }
    // Null when it is gone, or there is no scene.
    CShape* find() const;
    CShape* findIn(const CGameObject* parent) const;

    bool operator==(const ShapeRef&) const = default;
};

// How hard a scene is.
enum ESCENELEVEL : int { kLevelEasy = 0, kLevelHard = 1, kLevelDream = 2 };

// The look of a number that rises from an actor.
enum E_BLOOD_TYPE : int {
    BLOOD_SHANBI = 1,   // dodged
    BLOOD_ZHONGDU = 2,  // poisoned
    BLOOD_LIUXUE = 3,   // bleeding
    BLOOD_BAOJI = 4,    // a critical hit
    BLOOD_PAIRATTACK = 5,
    BLOOD_BEATTACK = 6,  // damage taken
    BLOOD_ATTACK = 7,    // damage dealt
    BLOOD_POISION = 8,
    BLOOD_LIGHT = 9,
    BLOOD_ICE = 10,
    BLOOD_FIRE = 11,
    BLOOD_FANTAN = 12,    // thrown back
    BLOOD_ZHUOSHAO = 13,  // burning
    BLOOD_SUCK = 14,      // stolen life
    BLOOD_ADDHP = 15,
    BLOOD_ADDMP = 16,
    BLOOD_ADDEXP = 17,
    BLOOD_SUBMP = 18,
    BLOOD_SUBHP = 19,
    BLOOD_OTHER = 20,
};

// An icon that tells of an actor's state; 0 to 7 have one.
enum SHAPESTATE : int { SHAPE_NORMAL = 0, SHAPE_DOWN = 1, SHAPE_GOD = 2, SHAPE_KNOWEN = 255 };

// A ga::model::ATTACHPOINT as scripts and tables give it: any number.
enum E_ATTACHPOINT_TYPE : int { kAttachHead = 0, kAttachChest = 11, kAttachDown = 22 };

// How an actor takes a step.
enum ENUM_RUN_STATE : int { kRunOrWalk = 0, kRun = 1, kWalk = 2 };

// The scene in which a screen draws models: it is the current one meanwhile. Else null.
inline CScene* g_renderForPage = nullptr;
