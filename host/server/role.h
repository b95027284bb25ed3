// A role as the small server keeps it, and the two forms in which clients learn of it.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <variant>
#include <vector>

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
    using Variable = std::variant<int, std::string>;

    uint32_t id = 0;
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
// What the others in a scene see of it: a serialized protomsg::Playerinfo.
std::string describeToOthers(const Role& role);

}  // namespace host
