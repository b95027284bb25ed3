// What the role in the game has: variables, purse and goods.
#include <algorithm>
#include <charconv>
#include <climits>
#include <istream>
#include <map>
#include <numeric>

#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "Classes/net/records/role.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kCameByLetter = 60854, kOnlySoMany = 60855;

template <class Record>
void sendJson(GameLink& link, Record record, const Json& json)
{
    const std::string text = json.dumpCompact();
    record.length = static_cast<uint32_t>(text.size() + 1);
    link.send(RecordWriter(record).addText(text, record.length));
}

void sendPurse(GameLink& link, const Role& role, int scene)
{
    Cmd::tagMoneyChanged purse{};
    purse.salary = role.purse.salary;
    purse.hisSalary = role.purse.hisSalary;
    purse.essence = role.purse.essence;
    purse.critters = role.purse.critters;
    purse.gold = role.purse.gold;
    purse.money = role.purse.money;
    purse.achievement = role.purse.achievement;
    purse.exp = role.purse.exp;
    purse.vipExp = role.purse.vipExp;
    purse.occLevel = role.occupationLevel;
    purse.announce = true;
    purse.sceneid = scene;
    link.send(purse);
}

template <class Record>
void sendPlace(GameLink& link, Record record, int place, const std::string& uuid)
{
    record.count = 1;
    Cmd::tagGoodsPlace entry{};
    entry.place = place;
    Cmd::setText(entry.uuid, uuid);
    link.send(RecordWriter(record).add(entry));
}

void sendNewItem(GameLink& link, const Role& role, const Item& item, bool tells)
{
    Cmd::tagAddGoods add{};
    add.fromDrop = tells;
    sendJson(link, add, describe(item));
    sendBagPlace(link, role, static_cast<int>(std::ranges::find(role.bag, item.uuid) - role.bag.begin()));
}

// "set gold 500", "set VIT_POINT 0", "set motto 夜行"
bool obeySet(GameLink& link, Realm& realm, std::istream& words)
{
    std::string name, value;
    if (!realm.player() || !(words >> name >> value))
        return false;
    int number = 0;
    const auto [end, failure] = std::from_chars(value.data(), value.data() + value.size(), number);
    const bool isNumber = failure == std::errc() && end == value.data() + value.size();
    if (findAmount(realm.player()->purse, name))
        return isNumber && number >= 0 && setAmount(link, realm, name, number);
    return setVariable(link, realm, name, isNumber ? Role::Variable(number) : value);
}

// For new levels: power, and the functions that open with them.
void reward(GameLink& link, Realm& realm, int levels)
{
    constexpr int kPowerOfLevel = 250;
    addToVariable(link, realm, "PLAYER_POWER", levels * kPowerOfLevel);
    for (const std::string& function : openFunctions(*realm.player()))
        setVariable(link, realm, function, 1);
}

}  // namespace

void tell(GameLink& link, int text, int number)
{
    callClient(link, "told", std::to_string(text) + " " + std::to_string(number));
}

bool setVariable(GameLink& link, Realm& realm, const std::string& name, const Role::Variable& value)
{
    Role* role = realm.player();
    if (!role)
        return false;
    role->variables[name] = value;
    sendJson(link, Cmd::tagSetVar{}, Json::object({{"varsname", name}, {"varsvalue", describe(value)}}));
    return true;
}

bool addToVariable(GameLink& link, Realm& realm, const std::string& name, int by)
{
    const Role* role = realm.player();
    return role && setVariable(link, realm, name, std::max(numberOf(*role, name) + by, 0));
}

void setPowerOf(GameLink& link, Realm& realm, const std::string& name, int power)
{
    const Role& role = *realm.player();
    const int gain = role.variables.contains(name) ? power - numberOf(role, name) : 0;
    setVariable(link, realm, name, power);
    if (gain != 0)
        addToVariable(link, realm, "PLAYER_POWER", gain);
}

bool setAmount(GameLink& link, Realm& realm, const std::string& name, uint32_t value)
{
    Role* role = realm.player();
    uint32_t* amount = role ? findAmount(role->purse, name) : nullptr;
    if (!amount)
        return false;
    *amount = value;
    const int gained = std::max(realm.levelOf(role->purse.exp) - role->level, 0);
    role->level += gained;
    // A client rises by one level a record.
    for (int i = 0; i < std::max(gained, 1); ++i)
        sendPurse(link, *role, realm.visit.scene);
    if (gained > 0)
        reward(link, realm, gained);
    return true;
}

bool hasRoom(Realm& realm, const std::string& key, int count)
{
    Role* role = realm.player();
    return role && (findAmount(role->purse, key) || role->variables.contains(key) ||
                    realm.hasRoom(*role, key, count));
}

bool give(GameLink& link, Realm& realm, const std::string& key, int count, bool tells)
{
    Role* role = realm.player();
    if (!role || count < 1)
        return false;
    if (const uint32_t* amount = findAmount(role->purse, key))
        return setAmount(link, realm, key, ga::math::saturate<uint32_t>(int64_t{*amount} + count));
    if (role->variables.contains(key))
        return addToVariable(link, realm, key, count);

    if (!*realm.goods().cell(key, "index"))
        return false;
    if (!realm.hasRoom(*role, key, count)) {
        sendLeftOver(link, realm, *role, key, count);
        tell(link, kCameByLetter);
        return true;
    }
    const size_t itemsBefore = role->items.size();
    const std::vector<Item> items = realm.addToBag(*role, key, count);
    for (const Item& item : items) {
        if (role->items.size() > itemsBefore)
            sendNewItem(link, *role, item, tells);
        else
            sendItem(link, item, tells);
    }
    return true;
}

void giveAll(GameLink& link, Realm& realm, const char* list, bool tells)
{
    for (const auto& goods : cellItems(list, 2))
        give(link, realm, goods[0], std::atoi(goods[1].c_str()), tells);
}

bool take(GameLink& link, Realm& realm, const std::string& key, int count)
{
    Role* role = realm.player();
    if (!role || count < 1)
        return false;
    if (const uint32_t* amount = findAmount(role->purse, key))
        return *amount >= static_cast<uint32_t>(count) && setAmount(link, realm, key, *amount - count);
    if (role->variables.contains(key))
        return numberOf(*role, key) >= count && addToVariable(link, realm, key, -count);

    std::map<std::string, int> stacks;
    for (const std::string& uuid : role->bag) {
        if (const Item* item = findItem(*role, uuid); item && item->key == key)
            stacks[uuid] = countOf(*item);
    }
    if (std::accumulate(stacks.begin(), stacks.end(), 0,
                        [](int sum, const auto& stack) { return sum + stack.second; }) < count)
        return false;
    for (const auto& [uuid, size] : stacks) {
        if (const int part = std::min(size, count); part > 0)
            takeItem(link, realm, uuid, part);
        count -= std::min(size, count);
    }
    return true;
}

bool sell(GameLink& link, Realm& realm, const Deal& deal, int times)
{
    const Role* role = realm.player();
    const int64_t cost = int64_t{deal.cost} * times, pieces = int64_t{deal.pieces} * times;
    if (!role || times < 1 || cost > INT_MAX || pieces > INT_MAX)
        return false;
    const int bought = deal.counter.empty() ? 0 : numberOf(*role, deal.counter);
    if (!deal.counter.empty() && times > deal.most - bought) {
        tell(link, kOnlySoMany, std::max(deal.most - bought, 0));
        return false;
    }
    if (!hasRoom(realm, deal.key, static_cast<int>(pieces))) {
        tell(link, kBagIsFull);
        return false;
    }
    if (cost > 0 && !take(link, realm, deal.price, static_cast<int>(cost)))
        return false;
    give(link, realm, deal.key, static_cast<int>(pieces));
    if (!deal.counter.empty())
        setVariable(link, realm, deal.counter, bought + times);
    return true;
}

bool takeItem(GameLink& link, Realm& realm, const std::string& uuid, int count)
{
    Role* role = realm.player();
    Item* item = role ? findItem(*role, uuid) : nullptr;
    if (!item || count < 0 || count > countOf(*item))
        return false;
    if (count > 0 && count < countOf(*item)) {
        item->properties[EGP_CURRENTACCOUNT] -= count;
        sendItem(link, *item);
        return true;
    }
    const std::string gone = uuid;  // the text may be the item's own
    std::ranges::replace(role->bag, gone, "");
    std::ranges::replace(role->equipment, gone, "");
    std::erase_if(role->items, [&](const Item& other) { return other.uuid == gone; });
    link.send(RecordWriter(Cmd::tagDelGoods{}).addText(gone, gone.size() + 1));
    return true;
}

void sendItem(GameLink& link, const Item& item, bool showGain)
{
    Cmd::tagRefreshGoodsProperty change{};
    change.showGain = showGain;
    Cmd::setText(change.uuid, item.uuid);
    sendJson(link, change, describe(item));
}

void sendPiece(GameLink& link, Realm& realm, Item& piece)
{
    fitHoles(piece);
    const int before = std::exchange(piece.properties[EGP_GOODS_POWER], realm.powerOf(piece));
    sendItem(link, piece);
    if (std::ranges::count(realm.player()->equipment, piece.uuid))
        addToVariable(link, realm, "PLAYER_POWER", numberOf(piece, EGP_GOODS_POWER) - before);
}

void sendBagPlace(GameLink& link, const Role& role, int place)
{
    sendPlace(link, Cmd::tagSetGoodsInBags{}, place, role.bag.at(place));
}

void sendEquipSlot(GameLink& link, const Role& role, int slot)
{
    sendPlace(link, Cmd::tagSetGoodsInEquip{}, slot, role.equipment.at(slot));
}

void addBelongingAnswers(GameServer& server, Realm& realm)
{
    server.setOrder("set", [&](GameLink& link, std::istream& words) { return obeySet(link, realm, words); });
    server.setOrder("give", [&](GameLink& link, std::istream& words) {
        std::string key;
        int count = 0;
        return words >> key >> count && hasRoom(realm, key, count) && give(link, realm, key, count);
    });
    for (const char* name : {"savevarint", "savecurvarforever"}) {
        server.setFunction(name, [&](GameLink& link, const std::string& text) {
            const Json arguments = Json::parse(text);
            if (arguments.at(0).isText())
                setVariable(link, realm, arguments.at(0).text(), arguments.at(1).number());
            return "";
        });
    }
}

}  // namespace host
