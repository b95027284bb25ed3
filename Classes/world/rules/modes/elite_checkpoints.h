// The stages that teams go through, and what keeps the main player from them.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct EliteCheckpoint {
    static constexpr int kLevel = 1;  // at which it is played

    int sceneId = 0;
    int mapId = 0;
    int name = 0;  // a text
    bool isOpen = false;
    std::string lock;  // what must be won first
    int triesLeft = 0;
    int triesADay = 0;
    unsigned headSet = 0;  // the picture of its boss
    unsigned headIcon = 0;
    int power = 0;  // that it asks for
    std::vector<Goods> drops;
    Goods prize;
};

// By scene.
using EliteCheckpoints = std::map<int, EliteCheckpoint>;
EliteCheckpoints GetEliteCheckpoints(const CPlayer& player);
