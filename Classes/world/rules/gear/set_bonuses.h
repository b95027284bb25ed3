// What a player's equipment earns as a whole: by its lowest enhancement, its lowest stars, its gems, and by
// pieces of one colour that share a level or a quality.
#pragma once

#include <map>
#include <vector>

#include "Classes/data/good_property.h"

class CGoods;
class CPlayer;

// One gain of a tier. Penetration and avoided damage have their value in ten-thousandths.
struct tagAllEquipUpgradeOrStarAddProDetal {
    EGoodProperty kind{};
    int value = 0;
    int percent = 0;  // counts from 1
};

struct SetTier {
    int key = 0;  // of enhancement and stars: the level from which the tier applies
    int levelLimit = 0;
    // What the pieces must have, as far as the tier's kind asks for it.
    int color = 0;
    int equipLevel = 0;
    int quality = 0;
    int gemLevel = 0;
    int gemCount = 0;
    std::vector<tagAllEquipUpgradeOrStarAddProDetal> gains;
};

// Where a player stands among the tiers of enhancement or stars.
struct SetProgress {
    bool isOpen = true;                // false while he is below the first tier's level
    bool isReached = false;            // false: `current` is the first tier, still ahead of him
    const SetTier* current = nullptr;  // null without tiers
    const SetTier* next = nullptr;
};

class SetBonuses {
public:
    enum Kind { kEnhancement, kStars, kInlay, kLevel, kQuality, kKinds };
    using Tiers = std::map<int, SetTier>;  // by key

    static constexpr int kPiecesOfASet = 7;

    void LoadAllEquipUpgradeOrStarAddProTable();
    const Tiers& tiers(Kind kind) const { return m_tiers[kind]; }

    // `level` is the lowest among his pieces.
    SetProgress GetAllEquipUpgradeAddProByLevel(const CPlayer& player, int level) const;
    SetProgress GetAllEquipStarAddProByLevel(const CPlayer& player, int level) const;

    // The first tier that he has reached, or null.
    const SetTier* GetXiangQianPro(const CPlayer& player) const { return firstReached(kInlay, player); }
    const SetTier* GetLevelPro(const CPlayer& player) const { return firstReached(kLevel, player); }
    const SetTier* GetQualityPro(const CPlayer& player) const { return firstReached(kQuality, player); }

    // For a tier of these three kinds: how many of his gems or pieces fit it, and how many must.
    static int matched(Kind kind, const SetTier& tier, const CPlayer& player);
    static int needed(Kind kind, const SetTier& tier);
    // The gems of exactly that level in an item.
    static int CheckXiangQianBaoShi(const CGoods* item, int gemLevel);

private:
    bool isOpen(Kind kind, const CPlayer& player) const;
    SetProgress progress(Kind kind, const CPlayer& player, int level) const;
    const SetTier* firstReached(Kind kind, const CPlayer& player) const;

    Tiers m_tiers[kKinds];
};

SetBonuses& GetSetBonuses();
