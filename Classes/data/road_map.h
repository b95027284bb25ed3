// The boards of treasure hunts: the roads on each and how its cells lie in the scene, from
// "data/roadmap.xml".
#pragma once

#include <array>
#include <map>
#include <vector>

struct tagRoadMap {
    // Whether a cell lies on any road.
    bool isOnRoad(int cell) const
    {
        return cell >= 0 && cell < static_cast<int>(cells.size()) && cells[cell];
    }

    float offsetx = 0;  // the board's origin in the scene
    float offsety = 0;
    float cellsize = 0;
    std::vector<std::vector<int>> roads;  // the cells of each road in their order
    std::array<bool, 1024> cells{};       // those on a road
};

class CRoadMapManager {
public:
    static CRoadMapManager* GetInstance();

    // 0 when the file is missing or no XML; there are no boards then.
    int Init();
    void Destroy();
    // Null for a scene without a board.
    const tagRoadMap* GetRoadMap(int scene) const;

private:
    std::map<int, tagRoadMap> m_roadMaps;
};
