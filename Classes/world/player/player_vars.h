// The variables that the server and the scripts keep for a role, by the hash of their names.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

class PlayerVars {
public:
    static uint32_t hash(std::string_view name);

    // 0 and null for a variable that isn't there.
    int number(std::string_view name) const;
    const char* text(std::string_view name) const;
    // Removes the number, or else the text. False when there is neither.
    bool remove(uint32_t hash);

    std::map<uint32_t, int> numbers;
    std::map<uint32_t, std::string> texts;
    std::map<uint32_t, std::string> documents;  // each value of the role's JSON, as JSON
};
