// What the world tells and asks of the screens. Here nothing happens and nothing is open, so a fight runs
// without any screen; the game's own answers are in screens/world_screens.cpp.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class CGoods;
class CMonster;
class CPlayer;
class CScene;
class CShape;

// clang-format off
class WorldUi {
public:
    virtual ~WorldUi() = default;

    // --- Actors

    // --- Things, effects and spirits

    // --- The player's bag and progress

    // --- The player's tasks, roads and requests

    // --- Scenes and monsters

    // --- Skills and buffs

    // --- The running fight
};
// clang-format on

WorldUi& GetWorldUi();
// Null stands for no screens at all. Gives the one before.
WorldUi* SetWorldUi(WorldUi* ui);
