// The activities that the server has announced, and what the main player's VIP level opens.
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

struct tagActivityC {
    uint32_t kind = 0;
    int id = 0;
    std::string title;
    unsigned imageSet = 0;
    unsigned icon = 0;
    std::string lockVariable;  // above 0 it takes the buttons from the notice
    std::string startTime;     // "2015-10-01 00:00:00"
    std::string endTime;
    std::string xml;
    bool isEnabled = false;
    int minLevel = 0;
    int order = 0;  // the greater comes first
};

struct Activities {
    std::set<int> m_setActivitySign;  // those that are switched on
    std::map<int, tagActivityC> m_mapActivity;
};

// Emptied when the role leaves the game.
Activities& GetActivities();
bool IsActivityEnabled(int id);

// Whether the main player may use, or see, a function of the VIP table. `level` becomes the one it takes.
bool CheckVipFunction(int id, int& level);
bool CheckVipShowFunction(int id, int& level);
