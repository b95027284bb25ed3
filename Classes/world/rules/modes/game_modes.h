// The modes of play that the game's hubs list, with what the main player can still do of each today.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct GameMode {
    enum Limit { kPlays = 1, kIdleTime = 2 };  // others: a text tells how often
    enum Cost { kFree = 0, kStamina = 1, kMoney = 2, kGold = 3 };

    int key = 0;
    int name = 0;           // a text
    unsigned nameIcon = 0;  // in image set 16
    std::string picture;
    int level = 0;  // from which on it is open
    bool lacksGuild = false;
    bool isOpen = false;
    int limit = 0;
    int playsLeft = 0;
    int limitText = 0;
    unsigned idleTimeLeft = 0;  // in seconds
    bool hasVipBadge = false;
    int costKind = 0;
    int cost = 0;
    int rewardDay = 0;     // with double rewards, 1 to 7; 0 for none
    std::string function;  // of the player's script: leads there
    std::vector<Goods> rewards;
};

// Those of one type, by their keys.
std::vector<GameMode> ListGameModes(const CPlayer& player, int type);
// Of today's idle fights, in seconds.
unsigned GetIdleTimeLeft(const CPlayer& player);

// A mode of the list of bosses. Its key tells which bosses it is about.
struct BossMode {
    enum Kind { kElite = 1, kSummoned = 2, kWorld = 3 };

    int kind = 0;
    std::string picture;
    unsigned pictureColour = 0;
    int level = 0;
    bool isLimited = false;
    int fightsLeft = 0;
    int hours = 0;  // a text
    int rewardDay = 0;
    std::vector<Goods> rewards;
};
std::vector<BossMode> ListBossModes(const CPlayer& player);
// The texts that explain one, "id@id".
std::string GetBossHelp(BossMode::Kind kind);

// --- The bosses that are fought there

struct Boss {
    int id = 0;
    int sceneId = 0;
    int level = 0;  // that a player needs
    unsigned model = 0;
    unsigned headSet = 0;  // his portrait
    unsigned headIcon = 0;
    std::vector<Goods> rewards = {};
};
struct EliteBoss : Boss {
    int name = 0;  // texts
    int nickname = 0;
};
// One who is summoned, or whom the whole world fights.
struct CalledBoss : Boss {
    int title = 0;  // a text
    unsigned titleColour = 0;
    int hours = 0;  // a text, its lines divided by "@"
};

// Tables go by stretches of ten levels. Nobody below level 11 is in one.
constexpr int LevelBand(int level)
{
    return level > 0 ? (level - 1) / 10 : 0;
}
EliteBoss GetEliteBoss(int id);
// With what he gives to players of a band.
CalledBoss GetCalledBoss(int id, int band);
// Today's fights that still bring a reward. A text holds how many do, and a variable how many have.
int GetBossRewardsLeft(const CPlayer& player, int textId, const char* variable);
