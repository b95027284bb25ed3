// The properties that goods of a kind may be made with, by the "randomproperty" column of their table.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct RandomProperty {
    std::string name;  // "EGP_BASEHP"
    int gate;          // every piece has it from 1000 on
    int low;
    int high;
};

// Those that name fewer fields than this are left out; a number that isn't named is 0.
std::vector<RandomProperty> GetRandomProperties(std::string_view key, size_t least = 4);
