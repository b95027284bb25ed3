/*
 * Builds the realm from the tables of its world and keeps the rules for roles and goods. Tables
 * are read through `table`, which remembers each one. Goods take one path into the bag: hasRoom
 * checks and widens it, findStack looks for a stack to fill, makeItem builds what is new from its
 * table row, and powerOf weighs it if it is equipment. `enter` decides whom `player` finds, and
 * restore swaps the starting roles for kept ones and fits those to the present tables.
 */
#include "host/server/realm.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "Classes/data/good_property.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/gear/upgrade_cost.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/math/util.h"
#include "host/server/scenes.h"
#include "platform/clock.h"
#include "platform/files.h"

namespace host {

namespace {

constexpr const char* kLevels = "data/levelexp.csv";
constexpr size_t kPlacesOfBagPage = 16;
constexpr int kLargestStack = 9999;
constexpr uint32_t kLastOfOurs = 1000;  // roles of players have higher ids, so that we can add people

// What an item has of its row of the goods table.
constexpr struct {
    EGoodProperty property;
    const char* column;
} kColumns[] =
    {
        {EGP_GOODSID_LOW32, "index"}, {EGP_GOODSTYPE, "goodstype"},   {EGP_ICONID, "iconid"},
        {EGP_DISPLAYNAME, "nameid"},  {EGP_IMAGESETID, "imagesetid"}, {EGP_PINZHI, "pinzhi"},
        {EGP_GOODSDESC, "descid"},    {EGP_PRICE, "price"},
},
  kColumnsOfEquipment[] = {
      {EGP_EQUIPPOS, "mountpos"},      {EGP_OCC, "occ"},
      {EGP_MODELID, "wornmodel"},      {EGP_BASEATTACKADD, "attack"},
      {EGP_BASEDEFENSEADD, "defence"}, {EGP_BASEHP, "hp"},
      {EGP_LEVELLIMIT, "levellimit"},  {EGP_QUALITY, "grade"},
      {EGP_TOTAL_ATTACK, "attack"},
};

// Descriptions tell these whenever an item has them.
constexpr int kOnlyIfAny[] = {EGP_BASEATTACKADD, EGP_BASEDEFENSEADD, EGP_BASEHP};

// 20 attack, 4 defence and 100 hp weigh 200 + 100 + 100 = 400.
constexpr int weigh(int attack, int defence, int hp)
{
    return attack * 10 + defence * 25 + hp;
}

int basePowerOf(const Item& item)
{
    return weigh(numberOf(item, EGP_BASEATTACKADD), numberOf(item, EGP_BASEDEFENSEADD),
                 numberOf(item, EGP_BASEHP));
}

// With what its levels and its stars add.
int grownPowerOf(const Item& piece)
{
    const PropertyGain level = GetCurPinZhiLevelAdd(numberOf(piece, EGP_GOODSLEVEL));
    const PropertyGain star = CalCulateUpStarInfo(gradeOf(piece), numberOf(piece, EGP_EUIP_STAR)).gain;
    // Both gains are taken of the bare value, so stars add nothing to what levels have added. The
    // stars count only if one of the EGP_MAIN_BASEPRO places names the property: with 100 attack
    // and gains of 30 and 20, a starred attack becomes 150, another one 130.
    const auto grown = [&](int property) {
        const int value = numberOf(piece, property);
        if (value == 0)
            return 0;
        int sum = value + level.Of(value);
        for (int place = EGP_MAIN_BASEPRO_1; place <= EGP_MAIN_BASEPRO_5; ++place)
            sum += numberOf(piece, place) == property ? star.Of(value) : 0;
        return sum;
    };
    return weigh(grown(EGP_BASEATTACKADD), grown(EGP_BASEDEFENSEADD), grown(EGP_BASEHP));
}

// One of the properties that washing changes.
int powerOfLine(int kind, int value)
{
    // A value of 12 is worth 120 in the first group, 300 in the second and 12 for other kinds. A
    // line with value 0 adds nothing.
    switch (kind) {
        case EGP_EXTRA_ATTACK:
        case EGP_EXTRA_HPRECOVER:
        case EGP_EXTRA_MPRECOVER:
            return weigh(value, 0, 0);
        case EGP_EXTRA_DEFFENCE:
        case EGP_EXTRA_CRITICAL:
        case EGP_EXTRA_DODGE:
            return weigh(0, value, 0);
        default:
            return value;
    }
}

// What the goods table says of a gem.
constexpr std::pair<EGoodProperty, std::string_view> kGemProperties[] = {
    {EGP_GEM_LEVEL, "EGP_GEM_LEVEL"}, {EGP_BASEATTACKADD, "EGP_BASEATTACKADD"},
    {EGP_BASEHP, "EGP_BASEHP"},       {EGP_GEM_THUNDER, "EGP_GEM_THUNDER"},
    {EGP_GEM_FIRE, "EGP_GEM_FIRE"},   {EGP_GEM_ICE, "EGP_GEM_ICE"},
};

size_t openPlaces(const Role& role)
{
    const auto pages = role.variables.find("BAG_COUNT");
    // A variable may hold something other than a number; then, as without one, no place is open. 3
    // pages open 48 places, and 20 count as 16, which open 256.
    const int* count = pages == role.variables.end() ? nullptr : std::get_if<int>(&pages->second);
    return count ? std::clamp(*count, 0, 16) * kPlacesOfBagPage : 0;
}

void readRow(Item& item, const zConfigTable& goods)
{
    for (const auto& [property, column] : kColumns)
        item.properties[property] = goods.cellToInt32(item.key, column);
    int place = EGP_MAIN_BASEPRO_1;
    for (const auto& starred : cellItems(goods.cell(item.key, "starred"), 1))
        item.properties[place++] = std::stoi(starred[0]);
}

// Critters once lay in the bag, where nothing uses them.
void moveToPurse(Role& role)
{
    std::erase_if(role.items, [&role](const Item& item) {
        uint32_t* amount = findAmount(role.purse, item.key);
        if (!amount)
            return false;
        *amount += static_cast<uint32_t>(countOf(item));
        // The place is emptied rather than removed, so that the other goods keep theirs.
        std::ranges::replace(role.bag, item.uuid, std::string());
        return true;
    });
}

// Some skills of the sword had higher numbers once, by which other worlds may have theirs.
void renumberSkills(Role& role, const zConfigTable& skills)
{
    for (int skill = 1; skill <= 4; ++skill) {
        const int earlier = skill + 11;
        // A row there means that this world has a skill of its own by that number, so it stays.
        if (skills.row(earlier))
            continue;
        // Skill 14 becomes 3. If he knows 3 as well, insert leaves that one as it is, and the
        // earlier one is dropped.
        if (auto known = role.skills.extract(earlier)) {
            known.key() = skill;
            role.skills.insert(std::move(known));
        }
        std::ranges::replace(role.skillSlots | std::views::values, earlier, skill);
    }
}

}  // namespace

std::vector<uint8_t> readTable(const std::string& file)
{
    return platform::files::read(file).value_or(std::vector<uint8_t>());
}

Realm::Realm()
{
#define DATA_TABLE(name, file, getter) table(file);
#include "Classes/data/data_tables.inc"
    loadScenes();
    roles.push_back(makeVeteran(static_cast<uint32_t>(platform::gameClock().calendar())));
    addNeighbours();
    addFriends(roles.back());
    addStrangers();
    // The count of ids starts at 100 and is moved to 1000 only here, after the starting people are
    // made.
    last.role = kLastOfOurs;
}

void Realm::restore(std::vector<Role> kept, std::map<int, Union> keptUnions, Ids lastKept)
{
    roles = std::move(kept);
    unions = std::move(keptUnions);
    // The greater counts go on, so that a new item can't get the name of a kept one: with 250 kept
    // and 80 made here, the next is "item-251".
    last = {std::max(last.role, lastKept.role), std::max(last.item, lastKept.item)};
    // The tables may have changed since.
    for (Role& role : roles) {
        openFunctions(role);
        openStages(role);
        renumberSkills(role, table("data/skill.csv"));
        layAnger(role);
        moveToPurse(role);
        for (Item& item : role.items)
            if (goods().row(item.key))
                readRow(item, goods());
        // A scene that is no town in this world is forgotten, as his next login would begin there.
        if (!factsOf(numberOf(role, kTown)).isTown)
            role.variables.erase(kTown);
        std::erase_if(role.ladder.ranks, [&](uint32_t id) { return id != role.id && !findNeighbour(id); });
    }
    // Whom a player has expelled is in no union.
    for (Neighbour& neighbour : neighbours) {
        const auto own = unions.find(neighbour.role.guild.id);
        if (!unions.empty() &&
            (own == unions.end() || std::ranges::find(own->second.members, neighbour.role.id,
                                                      &Cmd::UnionMember::id) == own->second.members.end()))
            neighbour.role.guild = {};
    }
}

std::vector<int> Realm::openStages(Role& role) const
{
    std::vector<int> opened;
    for (const zConfigTable::Row row : stages().rows()) {
        const int stage = std::atoi(row.key());
        const std::array before = {stages().cellToInt32(stage, "PRESCENEID"),
                                   stages().cellToInt32(stage, "OPENCORRESPONDING")};
        const auto isWon = [&](int other) { return hasWon(role, other); };
        const auto isStage = [&](int other) { return bool(stages().row(other)); };
        // One won stage of the two is enough, and a stage whose columns name no stage opens at
        // once. try_emplace comes last and leaves an existing score alone, so only newly opened
        // stages are given.
        if ((std::ranges::any_of(before, isWon) || std::ranges::none_of(before, isStage)) &&
            role.scores.try_emplace(stage, 0).second)
            opened.push_back(stage);
    }
    return opened;
}

void Realm::welcome(const std::string& account, uint32_t now)
{
    // The account is noted first, whether or not roles are waiting for it. Who comes a second time
    // therefore gets no further veteran, even if he has no role left.
    if (welcomed.insert(account).second && !std::ranges::count(roles, "", &Role::account))
        addFriends(roles.emplace_back(makeVeteran(now)));
    for (Role& role : roles)
        if (role.account.empty())
            role.account = account;
}

Role* Realm::player()
{
    // Looked up anew each time, as roles may move in memory when one is added.
    return findRole(playerId);
}

Role* Realm::findRole(uint32_t id)
{
    const auto role = std::ranges::find(roles, id, &Role::id);
    return role == roles.end() ? nullptr : &*role;
}

void Realm::enter(const Role& role)
{
    playerId = role.id;
    destination = 0;
    // The same role coming back keeps his visit, team and stay; only the destination is cleared.
    if (std::exchange(lastPlayerId_, role.id) == role.id)
        return;
    // The object id outlasts the change of roles, while the rest of the visit starts afresh.
    visit = {.objectId = visit.objectId};
    team = {};
    stay = {};
}

const Neighbour* Realm::findNeighbour(uint32_t id, std::string_view name) const
{
    const auto found = std::ranges::find_if(neighbours, [&](const Neighbour& neighbour) {
        return id != 0 ? neighbour.role.id == id : neighbour.role.name == name;
    });
    return found == neighbours.end() ? nullptr : &*found;
}

const zConfigTable& Realm::table(std::string_view file) const
{
    const auto known = tables_.find(file);
    if (known != tables_.end())
        return known->second;
    const std::string name(file);
    // The map never moves its entries, so a reference given out stays valid while other tables are
    // read. A file that can't be read is remembered too, without bytes, and isn't tried again.
    return tables_.try_emplace(name, readTable(name)).first->second;
}

bool Realm::isNameTaken(const std::string& name) const
{
    return std::ranges::count(roles, name, &Role::name) ||
           std::ranges::any_of(neighbours, [&](const Neighbour& other) { return other.role.name == name; });
}

Item Realm::makeItem(const std::string& key, int count)
{
    Item item{"item-" + std::to_string(++last.item),
              key,
              {{EGP_CURRENTACCOUNT, count}, {EGP_MAXACCOUNT, kLargestStack}}};
    readRow(item, goods());
    if (const int recipe = ga::math::str2int32(table("data/compund.csv").cellindex("blueprint", key)))
        item.properties[EGP_BULEPRINT] = recipe;
    for (const auto& cell : cellItems(goods().cell(key, "randomproperty"), 3)) {
        if (cell[0] == "EGP_SPIRIT_EXP")
            item.properties[EGP_SPIRIT_EXP] = std::stoi(cell[2]);
    }
    // Gems lie singly, and their values stand in the fourth part of a cell, not in the third as
    // above.
    if (IsGem(item.properties[EGP_GOODSTYPE])) {
        item.properties[EGP_MAXACCOUNT] = 1;
        for (const auto& cell : cellItems(goods().cell(key, "randomproperty"), 4))
            for (const auto& [property, name] : kGemProperties)
                if (cell[0] == name)
                    item.properties[property] = std::stoi(cell[3]);
    }
    if (!IsEquipment(item.properties[EGP_GOODSTYPE]))
        return item;
    for (const auto& [property, column] : kColumnsOfEquipment)
        item.properties[property] = goods().cellToInt32(key, column);
    item.properties[EGP_MAXACCOUNT] = item.properties[EGP_MODELGROUPID] = 1;
    std::erase_if(item.properties, [](const auto& property) {
        return property.second == 0 && std::ranges::count(kOnlyIfAny, property.first);
    });
    item.properties[EGP_HOLE_NUM] = item.properties[EGP_ORIGINAL_HOLE_NUM] =
        goods().cellToInt32(key, "holes");
    if (goods().cellToInt32(key, "crystalhole") != 0)
        item.properties[EGP_HOLE_WEAPEAN] = 0;
    int place = 0;
    for (const auto& extra : cellItems(goods().cell(key, "extras"), 3)) {
        item.properties[EGP_EXTRA_1 + place] = std::stoi(extra[0]);
        item.properties[EGP_EXTRA_VALUE_1 + place] = std::stoi(extra[1]);
        // The count goes up only with the third value, so that kind, value and colour of one line
        // share their place.
        item.properties[EGP_EXTRA_COLOR_1 + place++] = std::stoi(extra[2]);
    }
    // These come last, as both weigh what the lines above have set.
    item.properties[EGP_GOODS_BASE_POWER] = basePowerOf(item);
    item.properties[EGP_GOODS_POWER] = powerOf(item);
    return item;
}

int Realm::powerOf(const Item& piece) const
{
    int power = grownPowerOf(piece);
    // Kinds and values are two runs of consecutive properties, so one index serves both.
    for (int line = 0; line <= EGP_EXTRA_6 - EGP_EXTRA_1; ++line)
        power += powerOfLine(numberOf(piece, EGP_EXTRA_1 + line), numberOf(piece, EGP_EXTRA_VALUE_1 + line));
    GemValues gems;
    for (const EGoodProperty hole : kGemHoles) {
        // A hole holds the goods index of its gem, and 0 adds nothing.
        if (const int gem = numberOf(piece, hole))
            gems.CalculateStoneAddValueInfo(goods().cellindex("index", gem));
    }
    const int attack = gems.attack + gems.thunder + gems.fire + gems.ice + gems.poison;
    return power + weigh(attack, gems.defense, gems.hp);
}

bool Realm::stacks(const std::string& key, int count) const
{
    const int type = goods().cellToInt32(key, "goodstype");
    return count <= kLargestStack && !IsEquipment(type) && !IsGem(type);
}

// The one that takes so many more, if any.
Item* Realm::findStack(Role& role, const std::string& key, int count) const
{
    // A stack of 9990 takes 9 more but not 10, which then need a place of their own.
    const auto stack = std::ranges::find_if(
        role.items, [&](const Item& item) { return item.key == key && stacks(key, countOf(item) + count); });
    return stack != role.items.end() ? &*stack : nullptr;
}

bool Realm::hasRoom(Role& role, const std::string& key, int count) const
{
    if (!*goods().cell(key, "index") || count < 1)
        return false;
    // This changes the role: the bag grows to the places that are open and never shrinks, so
    // nothing that lies in it is lost. addToBag relies on it for its free places.
    role.bag.resize(std::max(role.bag.size(), openPlaces(role)));
    // Three swords need three free places; three hundred of something that stacks need one.
    return findStack(role, key, count) ||
           std::ranges::count(role.bag, "") >= (stacks(key, count) ? 1 : count);
}

std::vector<Item> Realm::addToBag(Role& role, const std::string& key, int count)
{
    if (!hasRoom(role, key, count))
        return {};
    if (Item* stack = findStack(role, key, count)) {
        stack->properties[EGP_CURRENTACCOUNT] += count;
        return {*stack};
    }
    const int pieces = stacks(key, count) ? 1 : count;
    std::vector<Item> added;
    for (int i = 0; i < pieces; ++i) {
        // hasRoom has made certain that there is an empty place for each piece, so the search
        // below always finds one.
        added.push_back(role.items.emplace_back(makeItem(key, count / pieces)));
        *std::ranges::find(role.bag, "") = added.back().uuid;
    }
    return added;
}

void Realm::wear(Role& role, const std::string& key)
{
    Item item = makeItem(key, 1);
    const auto slot = item.properties.find(EGP_EQUIPPOS);
    // Goods that aren't worn have no slot, and a negative slot turns into a huge number here, so
    // both are turned away.
    if (slot == item.properties.end() || static_cast<size_t>(slot->second) >= role.equipment.size())
        return;  // another world's table
    // The uuid is copied before the item is moved away.
    role.equipment[slot->second] = item.uuid;
    role.items.push_back(std::move(item));
}

void Realm::shuffle(uint32_t seed)
{
    luck = seed;
    dice_.seed(seed);
}

bool Realm::roll(int odds)
{
    // Odds of 30 hit on 1 to 30 out of 100; 0 never hits, and 100 always does.
    return std::uniform_int_distribution(1, 100)(dice_) <= odds;
}

int Realm::levelOf(uint32_t exp) const
{
    for (int level = 1;; ++level) {
        // Reaching a total is enough: if level 2 begins at 100 and level 3 at 300, then 99 gives
        // level 1 and 100 gives level 2. A total of 0 stands for the end of the table and ends the
        // loop.
        const uint32_t next = table(kLevels).cellToUInt32(level + 1, "EXPTOTAL");
        if (next == 0 || exp < next)
            return level;
    }
}

void Realm::beginDay(Role& role) const
{
    constexpr int kBounty = 3, kDaily = 4, kSalary = 12;  // types of tasks
    constexpr int kThrowsADay = 5;
    const int pending = role.hunt.target.has_value();  // thrown yesterday, and counted when he arrives
    // Saved throws aren't lost: with 2 left and one still on its way he gets 6, and with 8 left he
    // keeps 8.
    role.variables[kThrows] = role.variables[kThrowsOfDay] =
        std::max(numberOf(role, kThrows), kThrowsADay + pending);
    role.dailyTasks.clear();
    role.salaryTasks.clear();
    // Asked before the loop, which fills the list itself; asked within, it would let in only the
    // first bounty.
    const bool hasBounties = !role.bounties.empty();
    for (const zConfigTable::Row row : tasks().rows()) {
        const int type = tasks().cellToInt32(row.key(), "TTYPE");
        Role::Errand errand{.id = std::atoi(row.key()),
                            .goal = tasks().cellToInt32(row.key(), "TASKALLTIME")};
        if (type == kBounty && !hasBounties) {
            // The stars go round: the first five bounties have 1 to 5, the sixth has 1 again.
            errand.stars = static_cast<int>(role.bounties.size() % 5) + 1;
            role.bounties.push_back(errand);
        } else if (type == kSalary || (type == kDaily && tasks().cellToInt32(row.key(), "TAYHYD") > 0)) {
            const bool isDone = tasks().cellToInt32(row.key(), "ADDORDER") == 1;
            errand.state = isDone ? 2 : 1;
            errand.progress = isDone;
            (type == kSalary ? role.salaryTasks : role.dailyTasks).push_back(errand);
        }
    }
}

int Realm::earnedVipLevelOf(const Role& role) const
{
    int level = 0;
    while (vips().row(level + 1) && role.purse.vipExp >= vips().cellToUInt32(level + 1, "vipvalue"))
        ++level;
    return level;
}

int Realm::vipLevelOf(const Role& role) const
{
    return std::max(earnedVipLevelOf(role), numberOf(role, "DW_TIME_VIP_LEVEL"));
}

void Realm::raise(Role& role, int level) const
{
    role.level = level;
    // The least experience of the level, so that levelOf gives the same level back.
    role.purse.exp = table(kLevels).cellToUInt32(level, "EXPTOTAL");
}

}  // namespace host
