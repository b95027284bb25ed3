// The roads between scenes: which NPC leads from where to where, and the shortest way through them.
#pragma once

#include <map>
#include <string>

#include "Classes/world/player/player_records.h"

// A stage and its place in the chapters.
struct tagSceneIdToSimpleInfo {
    int sceneId = 0;
    int chapter = 0;
    std::string transferNpc;
    int difficulty = 0;
    bool isHard = false;
    int preSceneId = 0;  // of a hard stage
    int preChapter = 0;
};

class SceneRoute {
public:
    // The steps of a way, by the scene that each leaves.
    using Path = std::map<int, tagSCENETRAININFO>;

    // Replaces all roads; an unreadable file leaves none.
    void LoadWordTrainRoadFile(const char* path = "data/wordtrainroad.xml");
    // Of two roads between the same scenes the first counts.
    void AddFromScene2SceneInfo(int from, int to, const std::string& npc);
    // The fewest steps; among equals the way through the lower scene. Empty when there is none, or no need.
    void GetSceneToScenePath(int from, int to, Path& result) const;

    void LoadSceneIdSimpleInfo();
    const std::map<int, tagSceneIdToSimpleInfo>& stages() const { return m_stages; }

private:
    std::map<int, std::map<int, std::string>> m_roads;  // the NPC, by departure and arrival
    std::map<int, tagSceneIdToSimpleInfo> m_stages;
};

SceneRoute& GetSceneRoute();
