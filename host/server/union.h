// A union as the small server keeps it, for its members and those who would join it.
#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "Classes/net/records/unions.h"

namespace host {

struct Union {
    int id = 0;
    std::string name;
    std::string declaration;
    uint32_t badge = 1;
    uint32_t level = 1;
    uint32_t exp = 0;
    uint32_t funds = 0;
    uint32_t joinPower = 100;
    std::array<int, 2> buildings = {1, 1};       // levels of the hall and the shop
    std::vector<Cmd::UnionMember> members = {};  // without the player
    std::vector<Cmd::tagUnionEvent> events = {};
    std::set<uint32_t> expelled = {};
    uint32_t grownAt = 0;  // when it was founded, or somebody joined it last
};

}  // namespace host
