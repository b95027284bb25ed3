// The endless tower: what waits on each floor, from "data/tower.xml".
#pragma once

#include <map>
#include <vector>

struct tagTowerConfig {
    struct tagfpoint {
        float x;
        float y;
    };

    // A monster, or a figure at the floor's end.
    struct tagMonsterInfo {
        int objId;
        unsigned int origId;
        float x;
        float y;
        bool slowEffect;
    };

    enum ShowType { CREATE_SHOW = 1, PRE_SHOW, DELAY_SHOW, KILL_SHOW };

    // A wave of monsters.
    struct tagMonsterStage {
        int showType;   // a ShowType
        int showValue;  // what its type needs to know
        int formation;
        std::vector<tagMonsterInfo> vecMonster;
    };

    struct tagFloorInfo {
        std::map<int, tagMonsterStage> mapStage;
        std::vector<tagMonsterInfo> vecNpc;
    };

    static std::map<int, std::vector<tagfpoint>> m_mapFormation;
    static std::map<int, tagFloorInfo> m_mapLayerNum2FloorInfo;
};

// 0 when the file is missing or no XML; the tower then has no floors.
int LoadTowerConfig();
// Null for a floor that isn't configured.
const tagTowerConfig::tagFloorInfo* GetFloorInfo(int floor);
