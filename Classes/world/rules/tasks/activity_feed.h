// What the server announces for a while: activities that reward what players do, and notices. Each comes as
// an XML text. One that can't be read is left out, and so is one for higher levels.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct ActivityReward {
    int activity = 0;
    int id = 0;            // within the activity
    std::string variable;  // of the player: its state
    std::string title;
    int target = 0;  // of the progress in the activity; below 1 it has none
    std::vector<Goods> goods = {};
};

struct RewardingActivity {
    int id = 0;
    std::string name;
    std::string type;  // a short label
    std::string description;
    std::string range;
    std::string startDate;  // "2015-10-01"
    std::string endDate;
    int showLevel = 0;
    std::string guideText;
    std::string guideFunction;  // of the scripts; "" without a guide
    std::vector<ActivityReward> rewards;
};

// Those with a reward to claim first, then by their show level.
std::vector<RewardingActivity> ListActivities(const CPlayer& player);

// What charging on the day brings. Of several such activities it has all rewards, and the dates of the last
// one.
struct DailyCharge {
    bool isOn = false;
    std::string startDate;
    std::string endDate;
    std::vector<ActivityReward> rewards;  // by their ids
};
DailyCharge GetDailyCharge(const CPlayer& player);

struct GameNotice {
    struct Entry {
        std::string name;
        unsigned imageSet = 0;
        unsigned icon = 0;
        int count = 0;
        std::string function;  // of a button: one of the player's script, and what it is given
        std::string parameter;
    };
    struct Part {
        enum Kind { kText, kGoods, kButton };
        Kind kind;
        std::string text = {};
        std::vector<Entry> entries = {};
    };

    int id = 0;
    std::string title;
    unsigned imageSet = 0;
    unsigned icon = 0;
    std::string startDate;
    std::string endDate;
    int order = 0;
    std::vector<Part> parts;
};
// The greatest order first.
std::vector<GameNotice> ListNotices(const CPlayer& player);

// --- Rewards, as the server keeps them

enum RewardState { kRewardNotReached, kRewardToClaim, kRewardClaimed };
int GetRewardState(const CPlayer& player, const ActivityReward& reward);
bool HasRewardToClaim(const CPlayer& player, const std::vector<ActivityReward>& rewards);
