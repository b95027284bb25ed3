// All that the small server knows of its world: the players' roles, the made-up players, and who plays
// where.
//
// Each area of the game has a file of answers that reads and changes it; areas.inc lists them.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <random>
#include <set>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "Classes/data/config_db.h"
#include "host/server/role.h"
#include "host/server/union.h"

namespace host {

// A scene of the sample world.
inline constexpr int kUnionBattleScene = 1136;

// A variable: so often can he still throw the dice on the board of the treasure hunt.
inline constexpr const char* kThrows = "scenehunttimes";
// And so often today in all.
inline constexpr const char* kThrowsOfDay = "dj_totalhunttimes";

// And the town where he was last: there his next login begins.
inline constexpr const char* kTown = "SAVE_SCENE_ID";

// A file of the launched game's world, for a zConfigTable.
std::vector<uint8_t> readTable(const std::string& file);

// A made-up player.
struct Neighbour {
    Role role;
    int scene;  // 0: he is away
    int line;
    float x;
    float y;
    float stroll = 0;  // he walks so far to the right, and back
};

// The scene that the player was let into last.
struct Visit {
    int scene = 0;
    int line = 0;
    uint32_t since = 0;  // s since 1970
    int objectId = 0;
    bool isLoaded = false;
    bool isOver = false;  // a fight that has been judged
    int beats = 0;        // of the neighbours' walks
};

// Who goes into a scene together, the leader first; nobody while the player is in no team.
struct Team {
    uint32_t id = 0;
    int scene = 0;
    int level = 0;
    std::vector<uint32_t> members;
    int startsIn = 0;  // seconds, where another one leads; 0 while he waits for the player
};

// An object of any type, made of these values when it is first asked for: what only one area knows.
class Memory {
public:
    template <class Type>
    Type& get(const auto&... values)
    {
        std::shared_ptr<void>& object = objects_[typeid(Type)];
        if (!object)
            object = std::make_shared<Type>(values...);
        return *static_cast<Type*>(object.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> objects_;
};

class Realm {
public:
    // Reads the tables of the launched game's world, and makes the veteran and the neighbours.
    Realm();

    // Whoever comes gets the roles that are nobody's. If there are none, a new account gets a veteran.
    void welcome(const std::string& account, uint32_t now);
    // The role in the game; null before one is chosen.
    Role* player();
    Role* findRole(uint32_t id);
    // He plays from now on. Another one than before finds nothing of what that one was about.
    void enter(const Role& role);
    // One of the made-up players in the scenes, by his id, or by his name when that is 0. Null for others.
    const Neighbour* findNeighbour(uint32_t id, std::string_view name = {}) const;
    bool isNameTaken(const std::string& name) const;

    // One of the first level, with what a beginner wears and knows.
    Role makeRole(const std::string& name, int occupation);
    // The daily tasks, one of which is done by coming, the bounties when he has none, and throws on the board
    // of the treasure hunt.
    void beginDay(Role& role) const;
    // The first skills of the role's occupation, in the slots as far as those go.
    static void teach(Role& role, int count, int level);
    // Lays the anger skill, once he knows it, on its slot, as no page does. Gives it then, else 0.
    static constexpr int kAngerSlot = 5;
    int layAnger(Role& role) const;
    // Opens the stages that follow on those he has won, and those that follow on none. Gives the new ones.
    std::vector<int> openStages(Role& role) const;
    // Whether so many of them lie in one place of the bag.
    bool stacks(const std::string& key, int count) const;
    // False for unknown goods, too.
    bool hasRoom(Role& role, const std::string& key, int count) const;
    // Puts goods on their stack or into the first free place of the bag, what is worn one piece at a time.
    // Gives the items that are new or have grown: none when there is no room for all.
    std::vector<Item> addToBag(Role& role, const std::string& key, int count);
    // A table of the world. Those of the game are read at the start, as files are found on the render thread
    // only.
    const zConfigTable& table(std::string_view file) const;
    // Those of stages, of what they bring, of tasks, and of kinds of sprites.
    const zConfigTable& stages() const { return table("data/customspassinformation.csv"); }
    const zConfigTable& stageRewards() const { return table("data/scenerewrd.csv"); }
    const zConfigTable& tasks() const { return table("data/task.csv"); }
    const zConfigTable& vips() const { return table("data/viplist.csv"); }
    const zConfigTable& sprites() const { return table("data/sprite.csv"); }
    const zConfigTable& achievements() const { return table("data/achiment.csv"); }
    // True so often, in percent.
    bool roll(int odds);
    // All dice fall differently from now on. Comes before the first player.
    void shuffle(uint32_t seed);
    // So many of a kind, in nobody's bag.
    Item makeItem(const std::string& key, int count);
    // How strong a piece of equipment is, with all that has been done to it.
    int powerOf(const Item& piece) const;
    const zConfigTable& goods() const { return table("data/goods.csv"); }
    // What so much experience makes of a role.
    int levelOf(uint32_t exp) const;
    int earnedVipLevelOf(const Role& role) const;
    // With one that is lent.
    int vipLevelOf(const Role& role) const;

    // The last ones that were given out. An item's is its number.
    struct Ids {
        uint32_t role = 100;
        int item = 0;
    };
    // Goes on with what players have made of an earlier realm, in place of the roles with which this one
    // begins. The people around are made anew.
    void restore(std::vector<Role> kept, std::map<int, Union> keptUnions, Ids lastKept);

    std::vector<Role> roles;
    std::set<std::string> welcomed;  // accounts
    std::vector<Neighbour> neighbours;
    std::vector<Role> strangers;  // whom one meets only in the leaderboards
    Ids last;
    uint32_t luck = 0;  // for the seeds of further dice
    uint32_t playerId = 0;
    Visit visit;
    int destination = 0;  // a scene to which the player was sent and for which he hasn't asked yet
    Team team;
    std::map<int, Union> unions;  // by id; none before somebody asks for them
    Memory stay;                  // what the player is about: it ends with his stay, and with the program
    Memory memory;                // what the world remembers of nobody in particular, until the program ends

private:
    Item* findStack(Role& role, const std::string& key, int count) const;
    void wear(Role& role, const std::string& key);
    void raise(Role& role, int level) const;
    Role makeVeteran(uint32_t now);
    void addFriends(Role& veteran) const;
    void addNeighbours();
    void addStrangers();

    mutable std::map<std::string, zConfigTable, std::less<>> tables_;
    uint32_t lastPlayerId_ = 0;
    std::minstd_rand dice_;
};

}  // namespace host
