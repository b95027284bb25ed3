// The player of a test world has no health until his attributes are added up from their table.
#pragma once

#include "Classes/world/player/player.h"
#include "tests/support/test_world.h"

inline TestWorld::File livingPlayer()
{
    return {"data/playerattribute.csv", table("ID,HP\n1,100")};
}

// For a world that has that file: he enters with 100 HP.
inline CScene& enterAlive(TestWorld& world, int scene = TestWorld::kStage)
{
    world.player().SetLevel(1);
    world.player().UpdatePlayerFinalProperty();
    return world.enter(scene);
}
