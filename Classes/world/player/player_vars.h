// The variables that the server and the scripts keep for a role, by the hash of their names.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

// A VIP level that the role has for a while, and the second of the server at which that ends.
inline constexpr std::string_view kLentVipLevelVar = "DW_TIME_VIP_LEVEL";
inline constexpr std::string_view kLentVipEndVar = "DW_GET_VIP_TIME";

class PlayerVars {
public:
    static uint32_t hash(std::string_view name);

    // 0 and null for a variable that isn't there.
    int number(std::string_view name) const;
    const char* text(std::string_view name) const;
    // Of whichever type it is.
    void remove(uint32_t hash);

    std::map<uint32_t, int> numbers;
    std::map<uint32_t, std::string> texts;
};
