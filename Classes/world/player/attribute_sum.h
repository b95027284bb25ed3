// Adds up a player's attributes, one source after the other. The order counts: percentages take what is
// there.
#pragma once

#include <vector>

#include "Classes/data/good_property.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/role/wings.h"

class CGoods;
class CSpirit;
struct SetTier;
struct tagPlayerBaseProperty;
struct tagTitleInfo;

class AttributeSum {
public:
    // Begins with what the level gives.
    explicit AttributeSum(const tagPlayerBaseProperty& base);

    void addCareer(const tagPlayerBaseProperty& base);
    void addTitle(const tagTitleInfo& title);
    void addItem(const CGoods& item);
    // Null adds nothing.
    void addSetTier(const SetTier* tier);
    void addSpirit(const CSpirit& spirit);
    void addWingValues(const WingValues& values);
    // Replaces the values that count in a fight by a multiple of another player's.
    void imitate(const tagPlayerFinalProperty& other, int64_t factor);

    tagPlayerFinalProperty total;
    tagPlayerFinalProperty specialGemHurt;
    std::vector<tagPlayerFinalProperty> gemEffects;
    float reboundRate = 0;    // how likely the items throw damage back
    float reboundScale = -1;  // and how much of it; below 0 when none does

private:
    // Rates are given in ten-thousandths.
    void add(EGoodProperty attribute, double value);
    void addExtraProperties(const CGoods& item);
    void addEnhancement(const CGoods& item);
    void addStars(const CGoods& item);
    void addGems(const CGoods& item);
};
