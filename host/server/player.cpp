/*
 * Keeps the player's role and his client in step: a change is made in the role and then sent as a
 * record. A key can name an amount in the purse, a variable or goods for the bag, and hasRoom,
 * give and take try them in that order. Amounts go through setAmount, where experience becomes
 * levels, and variables through set. sell builds on these and makes its checks before it takes the
 * price.
 */
#include "host/server/player.h"

#include <algorithm>
#include <climits>
#include <map>
#include <numeric>

#include "Classes/net/records/role.h"
#include "Classes/net/records/scene_entry.h"
#include "host/server/mail_answers.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kCameByLetter = 60854, kOnlySoMany = 60855;

// The record is a copy, so its length can be filled in here; it counts the closing zero of the
// text.
template <class Record>
void sendJson(Player& player, Record record, const Json& json)
{
    const std::string text = json.dumpCompact();
    record.length = static_cast<uint32_t>(text.size() + 1);
    player.send(RecordWriter(record).addText(text, record.length));
}

void sendPurse(Player& player, int scene)
{
    Cmd::tagMoneyChanged purse{};
    purse.salary = player.role.purse.salary;
    purse.hisSalary = player.role.purse.hisSalary;
    purse.essence = player.role.purse.essence;
    purse.critters = player.role.purse.critters;
    purse.gold = player.role.purse.gold;
    purse.money = player.role.purse.money;
    purse.achievement = player.role.purse.achievement;
    purse.exp = player.role.purse.exp;
    purse.vipExp = player.role.purse.vipExp;
    purse.occLevel = player.role.occupationLevel;
    purse.announce = true;
    purse.sceneid = scene;
    player.send(purse);
}

template <class Record>
void sendPlace(Player& player, Record record, int place, const std::string& uuid)
{
    record.count = 1;
    Cmd::tagGoodsPlace entry{};
    entry.place = place;
    Cmd::setText(entry.uuid, uuid);
    player.send(RecordWriter(record).add(entry));
}

// The item goes first and its place after it, because the place refers to it by uuid. It must
// already lie in the bag when this is called.
void sendNewItem(Player& player, const Item& item, bool tells)
{
    Cmd::tagAddGoods add{};
    add.fromDrop = tells;
    sendJson(player, add, describe(item));
    player.sendBagPlace(
        static_cast<int>(std::ranges::find(player.role.bag, item.uuid) - player.role.bag.begin()));
}

// For new levels: power, and the functions that open with them.
void reward(Player& player, int levels)
{
    constexpr int kPowerOfLevel = 250;
    player.add("PLAYER_POWER", levels * kPowerOfLevel);
    // openFunctions has already put these into the role; setting them again is what tells the
    // client.
    for (const std::string& function : openFunctions(player.role))
        player.set(function, 1);
}

}  // namespace

void Player::call(std::string_view function, std::string_view text)
{
    callClient(link, function, text);
}

void Player::callScene(std::string_view function, std::string_view text)
{
    notifyClient(link, Script::Scene, function, text);
}

void Player::goTo(int scene)
{
    realm.destination = scene;
    Cmd::tagChangeScene change{};
    change.sceneid = scene;
    link.sendOnce(change);
}

void Player::tell(int text, int number)
{
    call("told", std::to_string(text) + " " + std::to_string(number));
}

void Player::set(const std::string& name, const Role::Variable& value)
{
    role.variables[name] = value;
    sendJson(*this, Cmd::tagSetVar{}, Json::object({{"varsname", name}, {"varsvalue", describe(value)}}));
}

// Never goes below zero: 5 with -8 added becomes 0.
void Player::add(const std::string& name, int by)
{
    set(name, std::max(number(name) + by, 0));
}

void Player::countForDay(const std::string& variable, uint32_t begunAt)
{
    // What was begun before the current day's mark isn't counted, even if it ends today.
    if (begunAt >= role.periods["day"])
        add(variable);
}

void Player::setPowerOf(const std::string& name, int power)
{
    // Must be read before the new value is stored. A rise from 300 to 450 adds 150 to the player's
    // power; a name that is set for the first time leaves the total alone.
    const int gain = role.variables.contains(name) ? power - number(name) : 0;
    set(name, power);
    if (gain != 0)
        add("PLAYER_POWER", gain);
}

bool Player::setAmount(const std::string& name, uint32_t value)
{
    uint32_t* amount = findAmount(role.purse, name);
    if (!amount)
        return false;
    *amount = value;
    // Levels only rise here. At level 10 with experience enough for 12, two records go out and
    // reward adds 500 power; when no level is gained, one record still carries the new amount.
    const int gained = std::max(realm.levelOf(role.purse.exp) - role.level, 0);
    role.level += gained;
    // A client rises by one level a record.
    for (int i = 0; i < std::max(gained, 1); ++i)
        sendPurse(*this, visit.scene);
    if (gained > 0)
        reward(*this, gained);
    return true;
}

bool Player::hasRoom(const std::string& key, int count)
{
    // Amounts and variables take up no place, so only goods depend on the bag.
    return findAmount(role.purse, key) || role.variables.contains(key) || realm.hasRoom(role, key, count);
}

bool Player::give(const std::string& key, int count, bool tells)
{
    if (count < 1)
        return false;
    // Added in 64 bits and held at the largest amount, so a full purse can't wrap round to a small
    // one.
    if (const uint32_t* amount = findAmount(role.purse, key))
        return setAmount(key, ga::math::saturate<uint32_t>(int64_t{*amount} + count));
    if (role.variables.contains(key)) {
        add(key, count);
        return true;
    }

    if (!*realm.goods().cell(key, "index"))
        return false;
    // Goods that don't fit are passed to sendLeftOver, and this counts as given: callers get true.
    if (!realm.hasRoom(role, key, count)) {
        sendLeftOver(*this, key, count);
        tell(kCameByLetter);
        return true;
    }
    // Compared after the adding: a larger number means new items, which need a place too, and
    // otherwise a refresh of the item is enough.
    const size_t itemsBefore = role.items.size();
    const std::vector<Item> items = realm.addToBag(role, key, count);
    for (const Item& item : items) {
        if (role.items.size() > itemsBefore)
            sendNewItem(*this, item, tells);
        else
            sendItem(item, tells);
    }
    return true;
}

void Player::giveAll(const std::string& list, bool tells)
{
    // A count that can't be read becomes 0, which give refuses; the rest of the list is still
    // given.
    for (const auto& goods : cellItems(list.c_str(), 2))
        give(goods[0], std::atoi(goods[1].c_str()), tells);
}

// Takes all or nothing: the whole count must be there before anything is removed.
bool Player::take(const std::string& key, int count)
{
    if (count < 1)
        return false;
    // Compared before subtracting, since an unsigned amount would wrap below zero.
    if (const uint32_t* amount = findAmount(role.purse, key))
        return *amount >= static_cast<uint32_t>(count) && setAmount(key, *amount - count);
    if (role.variables.contains(key)) {
        const bool hasAll = number(key) >= count;
        if (hasAll)
            add(key, -count);
        return hasAll;
    }

    // Sizes are noted down first, because takeItem changes the bag and the items.
    std::map<std::string, int> stacks;
    for (const std::string& uuid : role.bag) {
        if (const Item* item = findItem(role, uuid); item && item->key == key)
            stacks[uuid] = countOf(*item);
    }
    if (std::accumulate(stacks.begin(), stacks.end(), 0,
                        [](int sum, const auto& stack) { return sum + stack.second; }) < count)
        return false;
    for (const auto& [uuid, size] : stacks) {
        // To take 7 from stacks of 5 and 4, 5 and then 2 are removed. Stacks after that get a part
        // of 0 and must be skipped, as takeItem reads 0 as the whole item.
        if (const int part = std::min(size, count); part > 0)
            takeItem(uuid, part);
        count -= std::min(size, count);
    }
    return true;
}

bool Player::sell(const Deal& deal, int times)
{
    // Multiplied in 64 bits, so that the limit below sees the true products before they are
    // narrowed to int.
    const int64_t cost = int64_t{deal.cost} * times, pieces = int64_t{deal.pieces} * times;
    if (times < 1 || cost > INT_MAX || pieces > INT_MAX)
        return false;
    const int bought = deal.counter.empty() ? 0 : number(deal.counter);
    // With at most 5 and 3 bought, asking for 4 is refused and the player is told that 2 are left.
    if (!deal.counter.empty() && times > deal.most - bought) {
        tell(kOnlySoMany, std::max(deal.most - bought, 0));
        return false;
    }
    if (!hasRoom(deal.key, static_cast<int>(pieces))) {
        tell(kBagIsFull);
        return false;
    }
    // The last step that can refuse, so a refused deal has changed nothing.
    if (cost > 0 && !take(deal.price, static_cast<int>(cost)))
        return false;
    give(deal.key, static_cast<int>(pieces));
    if (!deal.counter.empty())
        set(deal.counter, bought + times);
    return true;
}

// A count of 0, or of the full stack, removes the item altogether; a smaller one only shrinks the
// stack.
bool Player::takeItem(const std::string& uuid, int count)
{
    Item* item = findItem(role, uuid);
    if (!item || count < 0 || count > countOf(*item))
        return false;
    if (count > 0 && count < countOf(*item)) {
        item->properties[EGP_CURRENTACCOUNT] -= count;
        sendItem(*item);
        return true;
    }
    const std::string gone = uuid;  // the text may be the item's own
    // The place is emptied rather than erased, so the other items keep their places.
    std::ranges::replace(role.bag, gone, "");
    std::ranges::replace(role.equipment, gone, "");
    std::erase_if(role.items, [&](const Item& other) { return other.uuid == gone; });
    send(RecordWriter(Cmd::tagDelGoods{}).addText(gone, gone.size() + 1));
    return true;
}

void Player::sendItem(const Item& item, bool showGain)
{
    Cmd::tagRefreshGoodsProperty change{};
    change.showGain = showGain;
    Cmd::setText(change.uuid, item.uuid);
    sendJson(*this, change, describe(item));
}

void Player::sendBag()
{
    const Json all = describe(role);
    const std::string text = Json::object({{"bags", all["bags"]}, {"items", all["items"]}}).dumpCompact();
    Cmd::tagRefreshBag bag{};
    bag.length = static_cast<uint32_t>(text.size() + 1);
    link.sendCompressed(RecordWriter(bag).addText(text, bag.length).bytes());
}

void Player::sendPiece(Item& piece)
{
    fitHoles(piece);
    // Stores the new power and keeps the old one. For a worn piece that goes from 120 to 150, the
    // player's power rises by 30; a piece in the bag doesn't affect it.
    const int before = std::exchange(piece.properties[EGP_GOODS_POWER], realm.powerOf(piece));
    sendItem(piece);
    if (std::ranges::count(role.equipment, piece.uuid))
        add("PLAYER_POWER", numberOf(piece, EGP_GOODS_POWER) - before);
}

void Player::sendBagPlace(int place)
{
    sendPlace(*this, Cmd::tagSetGoodsInBags{}, place, role.bag.at(place));
}

void Player::sendEquipSlot(int slot)
{
    sendPlace(*this, Cmd::tagSetGoodsInEquip{}, slot, role.equipment.at(slot));
}

}  // namespace host
