// What others ask of the endless tower and the master's test without including their screens.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// CEndlessTrialRankPage::ENDLESSTRIALDATA
struct TowerRank {
    int playerId = 0;
    int rank = 0;
    int value = 0;  // those with more come first
    int occupation = 0;
    int second = 0;
    std::string name = {};
};
void ShowTowerRanks(std::vector<TowerRank> ranks);  // CEndlessTrialRankPage: ObtainData, RelatedOperate

// The figures of the master: CMasterTestPage::SetMonsterData.
struct MasterFigures {
    int attack = 0;
    int health = 0;
    int power = 0;
    int defence = 0;
    int dodge = 0;
    int critical = 0;
};
void StartMasterTest(const MasterFigures& master);
