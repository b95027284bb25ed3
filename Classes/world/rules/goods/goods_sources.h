// Where goods can be had, by the "output_" columns of their table.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct GoodsSource {
    bool isOpen;  // to the main player
    int placeText;
    int map;
    int scene;
    std::string guide;  // the function of the common page script that leads there
};

// As many as the table counts.
std::vector<GoodsSource> GetGoodsSources(std::string_view key);
// Up to the first place without a name, whatever the table counts.
std::vector<GoodsSource> GetNamedGoodsSources(std::string_view key);
