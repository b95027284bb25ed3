// What the small server knows of the launched world's scenes.
#pragma once

namespace host {

struct SceneFacts {
    int chapter = 0;  // the map to which a client counts its score
    bool isTown = false;
    int lowestLevel = 0;
};

// Reads them from the launched game's world.
void loadScenes();
// All 0 for a scene that the world doesn't have.
SceneFacts factsOf(int scene);
// The towns in the order of their ids, from 0 on; the last one stands in for those that are missing.
int townAt(unsigned place);

}  // namespace host
