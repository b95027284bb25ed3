// A role as the small server keeps it, and the forms in which clients learn of it.
//
// All that is his own and outlasts his visit lies here, in plain values that mean the same after a new start:
// ids, names, numbers and times. What may be lost when he leaves is in Realm::stay.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "Classes/net/record.h"

class Json;
struct EquipGrade;

namespace host {

struct Item {
    std::string uuid;
    std::string key;  // its row of the goods table
    std::map<int, int> properties;
};

struct Role {
    struct Purse {
        uint32_t money = 0;
        uint32_t gold = 0;
        uint32_t salary = 0;
        uint32_t hisSalary = 0;
        uint32_t critters = 0;
        uint32_t essence = 0;
        uint32_t achievement = 0;
        uint32_t exp = 0;
        uint32_t vipExp = 0;
    };
    struct Sprite {
        int type;
        int state = 0;  // its place in the team: 0 none, 1 to 3 out, 11 to 16 ready
        int level = 1;
        int star = 1;
        int colour = 1;
        int quality = 1;
        int starExp = 0;
        int levelExp = 0;
    };
    struct Horcrux {
        int step = 0;
        int level = 0;
        int experience = 0;
    };
    struct Guild {
        int id = 0;  // 0: in none
        std::string name;
        int logo = 0;
        int office = 0;
    };
    struct Task {
        int id = 0;     // 0: he has had none yet
        int state = 0;  // as the client's taskItem has it
    };
    // A daily task or a bounty.
    struct Errand {
        int id;
        int state = 0;  // as the client's taskItem has it
        int progress = 0;
        int stars = 0;  // of a bounty
        int goal = 1;
    };
    struct Achievement {
        int progress = 0;
        bool isReached = false;
        bool isRewarded = false;
    };
    struct Mail {
        int id;
        std::string title;
        std::string text;
        uint32_t time;
        bool isRead = false;
        std::vector<std::pair<std::string, int>> goods = {};  // that wait in it: their keys, and how many
    };
    // What others pay for his help, and whose help he has paid for.
    struct Hire {
        uint32_t roleId;
        uint32_t end;  // s since 1970, as all times here
    };
    struct Mercenaries {
        std::vector<Hire> hires = {};
        uint32_t price = 1000;
        uint32_t money = 2600;  // which he hasn't taken yet
        uint32_t gold = 12;
        uint32_t lastStarFight = 0;
    };
    // His salary's worth in goods: what he got, and when.
    struct Exchange {
        int commodity;
        uint32_t time;
    };
    // Carts with supplies: each set is offered after the one before.
    struct Carts {
        int set = 0;
        std::array<bool, 4> isGone = {};
        int star = 0;  // of the one that he escorts, or robs
    };
    // The treasure hunt.
    struct Hunt {
        int thrown = 0;
        std::optional<int> target = {};  // the cell to which he walks
        uint32_t freeAt = 0;             // when he can throw again
    };
    struct LadderFight {
        std::string challenger, defender;
        bool hasWon;
        int rankBefore, rank;
        uint32_t time;
    };
    // The ladder, as he finds it.
    struct Ladder {
        std::vector<uint32_t> ranks = {};  // ids, the best first
        uint32_t settledAt = 0;            // when the ranks were paid for last
        int rewardRank = 0;                // his own one then
        bool isRewardTaken = false;
        std::vector<LadderFight> fights = {};
    };
    // What he goes on with while he is out of the game.
    struct Work {
        uint32_t login;  // his last one before he began
        int64_t start;   // ms since 1970
    };
    struct Idling : Work {
        int seconds;  // it ends by itself
    };
    struct Mining : Work {
        uint32_t mine;
        uint32_t finds = 0;
        std::map<uint32_t, uint32_t> gains = {};  // by kind
    };
    // The friends whom he has brought into the game.
    struct Invites {
        enum State { kUnused, kUsed, kRewarded };

        uint32_t invited = 3;
        std::vector<uint32_t> taken = {};  // rewards for them
        State code = kUnused;              // the one that a friend has given to him
    };
    using Variable = std::variant<int, std::string>;

    uint32_t id = 0;
    std::string account;  // whose it is; "" while nobody has come who could have it
    std::string name;
    int occupation = 1;
    int occupationLevel = 0;
    int level = 1;
    uint32_t createdAt = 0;
    uint32_t knownSince = 0;  // to this server, which makes some that are older
    uint32_t lastLogin = 0;   // 0: never played

    Purse purse;
    std::map<std::string, Variable> variables;
    std::vector<Item> items;
    std::vector<std::string> bag;  // uuids by place, "" where nothing lies
    std::array<std::string, 10> equipment;
    std::map<int, int> skills;           // levels by id
    std::map<int, int> skillSlots;       // ids by slot
    std::map<std::string, bool> titles;  // whether each is worn
    std::vector<Sprite> sprites;
    std::map<int, int> wings;  // levels by id
    int wornWing = 0;
    Horcrux horcrux;
    Guild guild;
    Task mainTask;
    std::map<int, int> sideTasks;  // states by id
    std::set<int> doneTasks;       // of both kinds
    std::vector<Errand> dailyTasks;
    std::vector<Errand> bounties;
    std::vector<Errand> salaryTasks;
    std::map<int, Achievement> achievements;
    int achievementPoints = 0;
    std::map<int, int> scores;  // by scene, 0 for a stage that is open and not yet won
    std::map<int, int> wins;    // by scene
    std::set<uint32_t> friends;
    std::set<std::string> blockedNames;
    std::vector<Mail> mails;                  // the newest last
    std::map<std::string, uint32_t> periods;  // when each began in which he was here last; see beginsPeriod
    Mercenaries mercenaries;
    std::vector<Exchange> exchanges;  // the newest last
    Carts carts;
    Hunt hunt;
    Ladder ladder;
    std::optional<Idling> idling;
    std::optional<Mining> mining;
    Invites invites;
    int summonedBoss = 0;        // who waits for him, if any
    uint32_t barredUntil = 0;    // from the ranked arena, as he has given up a bout
    std::array<int, 2> cards{};  // which of each row he gets after the next fight
};

// Opens what his level allows, and gives the variables that were set for it.
std::vector<std::string> openFunctions(Role& role);
// Of a variable; 0 without it.
int numberOf(const Role& role, const std::string& name);
// Of a property; 0 without it.
int numberOf(const Item& item, int property);
// Null for a uuid that he doesn't have.
Item* findItem(Role& role, const std::string& uuid);
// How many an item stands for.
int countOf(const Item& item);
// What the prices of a piece depend on.
EquipGrade gradeOf(const Item& piece);
// Its row in the tables of prices, such as "10_purple".
std::string priceRowOf(const Item& piece);
// Opens the gem holes that a piece was made with and those that its level brings. The others close, but for
// those that hold a gem.
void fitHoles(Item& piece);
bool hasWon(const Role& role, int stage);
// How strong his fighting counts.
int powerOf(const Role& role);
// Something is settled or renewed each time when a period ends, as at midnight; the present one began at this
// time. True once in each period, but not in the one in which the role was made.
bool beginsPeriod(Role& role, const std::string& ofWhat, uint32_t start);
// How many of a kind lie in his bag.
int countInBag(Role& role, const std::string& key);

// The amount with this name, such as "gold" or "exp"; null for other names.
uint32_t* findAmount(Role::Purse& purse, const std::string& name);

// For the role's own client.
Json describe(const Role& role);
Json describe(const Item& item);
Json describe(const Role::Sprite& sprite);
Json describe(const Role::Variable& value);
// Fills in what a record tells of a player: his id, name, level and so on, as far as it has fields for them.
template <class Record>
void introduce(const Role& role, Record& record)
{
    Cmd::setText(record.name, role.name);
    record.level = role.level;
    record.occupation = role.occupation;
    if constexpr (requires { record.playerId; })
        record.playerId = role.id;
    else
        record.id = role.id;
    if constexpr (requires { record.occupationLevel; })
        record.occupationLevel = role.occupationLevel;
    if constexpr (requires { record.power; })
        record.power = powerOf(role);
}
// What the others in a scene see of it: a serialized protomsg::Playerinfo.
std::string describeToOthers(const Role& role);

}  // namespace host
