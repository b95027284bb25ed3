// What partners, mercenaries and fights against stars cost, and in which order they are offered.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "Classes/net/records/unions.h"

class CPlayer;

// A member of the player's union who can fight beside him.
struct Partner {
    int id = 0;
    std::string name = {};
    int occupation = 0;
    int level = 0;
    uint32_t power = 0;
    bool isFree = false;
    int cost = 0;           // in gold
    uint32_t freeTime = 0;  // when he is free again, in seconds
};
Partner DescribePartner(const Cmd::UnionMember& member, const CPlayer& player);
// The two strongest come first, then who is free, then the others by their cost.
void SortPartners(std::vector<Partner>& partners);

// Gold for calling a fallen companion back at once, which grows with each time.
int GetCompanionRelivePrice(const CPlayer& player);

// After a fight against a star the player waits so many seconds for the next one, or pays.
inline constexpr int kStarCooldown = 1800;
int GetStarCooldownPrice(int64_t seconds);

// The greatest first. Equal ones may change places, by a rule that shows on the screen.
template <class List, class Value>
void SortByExchange(List& list, Value value)
{
    for (size_t i = 0; i < list.size(); ++i) {
        for (size_t k = i + 1; k < list.size(); ++k) {
            if (value(list[k]) > value(list[i]))
                std::swap(list[i], list[k]);
        }
    }
}
