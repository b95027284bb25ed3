// The horcrux grows by levels within steps; each step ends in a breakthrough.
#pragma once

#include <array>
#include <string_view>

#include "Classes/world/rules/role/wings.h"

class CPlayer;
struct tagPlayerWing;

// Fire, ice, poison and thunder: keys of the goods table.
inline constexpr std::array<const char*, 4> kHorcruxMaterials = {
    "hunqicailiao_huoyan", "hunqicailiao_bingshuang", "hunqicailiao_judu", "hunqicailiao_leiting"};

// One level, as the horcrux table has it. Without the table or the row everything is 0.
class HorcruxRow {
public:
    // The horcrux has the first nine of the wings' attributes.
    static constexpr int kAttributes = kWingHit + 1;

    struct Price {
        std::array<int, 4> materials{};
        unsigned money = 0;
    };

    explicit HorcruxRow(int key) : m_key(key) {}
    explicit HorcruxRow(const tagPlayerWing& horcrux);

    int key() const { return m_key; }
    // Counted from 1.
    int step() const;
    int number(std::string_view column) const;
    // Its key is 0 at the top.
    HorcruxRow next() const { return HorcruxRow(number("NEXTLEVEL")); }

    // An attribute has its value at every level, but counts only from some step on.
    int value(int attribute) const;
    int unlockStep(int attribute) const;
    WingValues attributes() const;

    // Whether, with that experience, the level is full and ends its step.
    bool isBreakthrough(int experience) const;
    Price price(bool ofBreakthrough) const;
    // False when he has used up today's ordinary upgrades.
    bool hasUpgradesLeft(const CPlayer& player) const;

private:
    int m_key;
};

// The key of the last level.
int GetMaxHorcruxRow();
void SetMaxHorcruxRow(int key);

// Whether he can upgrade it now. A breakthrough that waits doesn't count.
bool GetIsCanUptade(const CPlayer& player);
