// Wings: their levels, what it takes to reach the next, and the advances for owning several.
#pragma once

#include <array>
#include <map>
#include <string>

class CPlayer;
struct tagAllWingInfo;

// What wings and the horcrux add. The last four are rates, in hundredths of a percent.
enum WingAttribute {
    kWingHP,
    kWingMP,
    kWingAttack,
    kWingDefense,
    kWingCritical,
    kWingCriticalResistance,
    kWingHPRecover,
    kWingMPRecover,
    kWingHit,
    kWingDodge,
    kWingPenetrate,
    kWingRefuge,
    kWingRebound,
    kWingBossHurt,
    kWingAttributes,
};
using WingValues = std::array<int, kWingAttributes>;

// The column of an attribute in the tables of wings, advances and the horcrux.
const char* WingColumn(int attribute);

struct tagWingListNode {
    int id = 0;
    int nameId = 0;
    int imageSet = 0;
    int imageId = 0;
};

struct tagWingLevelListNode {
    int modelId = 0;
    int groupId = 0;
    int groupLevel = 0;
    std::string action;
    int isOpen = 0;
    // What the next level takes.
    std::string openCondition;
    int openLevel = 0;
    std::string goodsName;
    int goodsNum = 0;
    int goodsType = 0;  // where to get them: 1 the score shop, 3 the mall
    int nextLevelRequire = 0;
    int nextId = 0;  // 0: there is none
    WingValues attr{};
    WingValues attrAd{};  // count at the top level only
};

struct tagWingAdvanceNode {
    int id = 0;
    int imageSet = 0;
    int iconId = 0;
    std::array<int, 4> wingId{};  // 0: none
    std::array<int, 4> wingLevel{};
    WingValues attr{};
};

class WingBook {
public:
    static constexpr int kTopLevel = 5;  // 0 is a wing that isn't opened

    // What stands between a wing and its next level. Scripts know the numbers.
    enum Lack { kMet = -1, kNoNextLevel, kVip, kAchievement, kTower, kHorcrux, kGoods };

    // The key of a wing's level in the table.
    static int LevelRow(int wing, int level);

    void Load(int wingCount, int advanceCount);
    const std::map<int, tagWingListNode>& wings() const { return m_wings; }
    const std::map<int, tagWingAdvanceNode>& advances() const { return m_advances; }
    // All zeros for a row that isn't there.
    const tagWingLevelListNode& level(int row) const;

    static bool IsLock(const CPlayer& player, int wing);
    Lack IsMeet(const CPlayer& player, int wing) const;
    bool HasWingMeet(const CPlayer& player) const;
    // Tells the user what the next level takes.
    std::string ConditionLine(const CPlayer& player, int wing) const;
    static unsigned CompPower(int row);

    // The advances that these wings earn, each id under itself as the server lists them.
    std::map<int, int> CalculateExAttributeActive(const tagAllWingInfo& owned) const;
    // What the wings and those advances add together.
    static WingValues ComputeAllAttributeValue(const tagAllWingInfo& owned, const std::map<int, int>& active);

private:
    int m_wingCount = 0;
    std::map<int, tagWingListNode> m_wings;
    std::map<int, tagWingLevelListNode> m_levels;
    std::map<int, tagWingAdvanceNode> m_advances;
};

// 0 for one that he doesn't have.
int WingLevelOf(const tagAllWingInfo& owned, int wing);

WingBook& GetWingBook();
