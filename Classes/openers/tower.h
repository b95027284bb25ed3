// What others ask of the endless tower and the master's test without including their screens.
#pragma once

#include <string>
#include <vector>

// Who has climbed how high.
struct TowerRank {
    int playerId = 0;
    int rank = 0;
    int value = 0;  // those with more come first
    int occupation = 0;
    int second = 0;
    std::string name = {};
};
void ShowTowerRanks(std::vector<TowerRank> ranks);
bool StartWujinshilianWaiting();  // if CWujinshilianwaitingPage is visible: its start flag

// --- The master's test (CMasterTestPage)

struct MasterFigures {
    int attack = 0;
    int health = 0;
    int power = 0;
    int defence = 0;
    int dodge = 0;
    int critical = 0;
};
void StartMasterTest(const MasterFigures& master);

// The skills that it allows, in slots from 1 on.
struct TrialSlot {
    bool isOpen = false;
    int skill = -1;
    int imageSet = 0;
    int icon = 0;
};
