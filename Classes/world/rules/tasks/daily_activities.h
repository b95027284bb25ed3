// What a player can do each day: the entries of the daily guide, and the list of daily activities, with how
// often he has done each today.
#pragma once

#include <ctime>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/tasks/opening_hours.h"

class CPlayer;

// Tables hold the names of activities as GBK; this one is UTF-8.
bool IsTableName(std::string_view cell, std::string_view name);

// --- The daily guide

struct HelpEntry {
    int chapter = 0;  // from 0 on
    int nameId = 0;
    int type = 0;  // its icon, by which the entries are grouped
    bool isTimed = false;
    OpeningHours hours;
    int openLevel = 0;
    int stars = 0;
    int extraStars = 0;
    int stamina = 0;
    std::string activity;    // its name in the table
    std::string goFunction;  // of the scripts: leads there

    bool isAvailable = false;
    std::string status = {};  // why it isn't
    int stage = -1;           // that the stage map shall mark
};

// Those that are available come first, then by type and stars. `now` is the server's local time, null while
// that isn't known.
std::vector<HelpEntry> ListHelpEntries(const CPlayer& player, const tm* now);
// Finds out anew whether one is available.
void CheckHelpEntry(HelpEntry& entry, const CPlayer& player, const tm* now);

// --- The list of daily activities

struct DailyActivity {
    int id = 0;
    unsigned imageSet = 0;
    unsigned icon = 0;
    int description = 0;  // a text
    std::vector<Goods> rewards;
    int limit = 0;  // a day
    int stamina = 0;
    std::string name;  // with how often he has done it
    int level = 0;
    int map = 0;
    std::string npc;
    std::string activity;  // its name in the table
    int order = 0;
    bool hasTriesLeft = false;
};

// Those that his level has reached.
std::vector<DailyActivity> ListDailyActivities(const CPlayer& player);
