// What the player does with his items: he uses, wears and takes them off.
#include <algorithm>
#include <istream>

#include "Classes/net/records/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "host/server/game_server.h"
#include "host/server/scenes.h"
#include "host/server/sprite_answers.h"

namespace host {

namespace {

// Lets a player use, wear, take off and combine items, and obeys an order to remove one. A used
// item is found by its uuid and its effect by its key in kEffects; the pieces are taken from the
// player first, then the effect runs with their count. Wearing and taking off both end in swap,
// which exchanges uuids between the bag and the equipment. addItemAnswers connects these functions
// with the server.
constexpr const char* kGiftWeapons[] = {"moon_sword", "cinnabar_charm", "eagle_bow", "crane_staff"};
constexpr char kInPlaceOfWeapon[] = "xingshi1";  // for whoever has it
constexpr int kGiftMoney = 2000;
// Goods in the form key:count, joined by @, as giveAll takes them. An array and not a pointer to a
// literal, because unpack has it as a template argument.
constexpr char kInMarketBox[] = "red_powder:2@blue_powder:2@plum_wine:1@dew:1@moonlight:1@ember:1@money:800";
constexpr char kBuried[] = "money:1500@xingshi1:1";

constexpr int kStoneUnicorn = 16;  // a sprite

enum Text { kIsOfNoUse = 60850, kIsUnhurt = 60851, kIsRefreshed = 60852, kUnicornJoins = 60897 };

// Zero for a uuid that findItem doesn't find, so swap can reckon with an empty place as well.
int powerOf(Role& role, const std::string& uuid)
{
    const Item* item = findItem(role, uuid);
    return item ? numberOf(*item, EGP_GOODS_POWER) : 0;
}

void openGift(Player& player, int count)
{
    // Occupations below 1 count as 1 and those above 4 as 4, so the index stays within 0 to 3.
    const std::string weapon = kGiftWeapons[std::clamp(player.role.occupation, 1, 4) - 1];
    for (int i = 0; i < count; ++i) {
        const bool hasWeapon = std::ranges::count(player.role.items, weapon, &Item::key) > 0;
        player.give(hasWeapon ? kInPlaceOfWeapon : weapon, 1);
        player.give("money", kGiftMoney);
    }
}

// The stamina is a template argument so that drinks of different strength fit the one signature of
// Effect. Three plum wines bring 20 * 3 = 60.
template <int stamina>
void drink(Player& player, int count)
{
    player.add("VIT_POINT", stamina * count);
    player.tell(kIsRefreshed, stamina * count);
}

void heal(Player& player, int)
{
    player.call("recovered");
}

template <const char* goods>
void unpack(Player& player, int count)
{
    for (int i = 0; i < count; ++i) {
        player.call("opened", goods);
        player.giveAll(goods);
    }
}

void callUnicorn(Player& player, int)
{
    callSprite(player, kStoneUnicorn);
    player.tell(kUnicornJoins);
}

// What so many pieces do.
using Effect = void (*)(Player&, int count);
constexpr std::pair<std::string_view, Effect> kEffects[] = {
    {"gift_box", openGift},
    {"market_box", unpack<kInMarketBox>},
    {"treasure_map", unpack<kBuried>},
    {"plum_wine", drink<20>},
    {"dew", drink<5>},
    {"red_powder", heal},
    {"blue_powder", heal},
    {"zunxiangjinling", callUnicorn},
};

// Goods without an effect stay in the bag.
void use(Player& player, Cmd::tagUseGoods request)
{
    const std::string uuid(Cmd::text(request.uuid));
    // Capped while still unsigned: a huge count could turn negative as an int.
    const int count = static_cast<int>(std::min(request.count, 9999u));
    const Item* item = findItem(player.role, uuid);
    if (!item || count < 1 || numberOf(*item, EGP_GOODSTYPE) != kUsable)
        return;
    const auto found = std::ranges::find(kEffects, item->key, &std::pair<std::string_view, Effect>::first);
    if (found == std::end(kEffects))
        return player.tell(kIsOfNoUse);
    const Effect effect = found->second;
    // This covers both powders, as they share the function, and it comes before takeItem so that
    // none is used up in a town.
    if (effect == heal && factsOf(player.visit.scene).isTown)
        return player.tell(kIsUnhurt);
    if (player.takeItem(uuid, count))
        effect(player, count);
}

// Puts what lies in the one place into the other.
void swap(Player& player, size_t slot, size_t place)
{
    // Reckoned before the exchange, while the uuids are still in their old places. Putting on 120
    // in place of 90 gains 30; taking off 90 into an empty place gains -90.
    const int gained =
        powerOf(player.role, player.role.bag[place]) - powerOf(player.role, player.role.equipment[slot]);
    std::swap(player.role.bag[place], player.role.equipment[slot]);
    player.sendEquipSlot(static_cast<int>(slot));
    player.sendBagPlace(static_cast<int>(place));
    player.add("PLAYER_POWER", gained);
}

void wear(Player& player, Cmd::tagTakeUpEquip request)
{
    const std::string uuid(Cmd::text(request.uuid));
    const Item* item = findItem(player.role, uuid);
    const auto place = std::ranges::find(player.role.bag, uuid);
    if (!item || place == player.role.bag.end() || !item->properties.contains(EGP_EQUIPPOS))
        return;
    // A negative number becomes a huge one here, and the comparison with the size refuses it.
    const auto slot = static_cast<size_t>(numberOf(*item, EGP_EQUIPPOS));
    if (slot < player.role.equipment.size())
        swap(player, slot, place - player.role.bag.begin());
}

void takeOff(Player& player, Cmd::tagTakeDownEquip request)
{
    const std::string uuid(Cmd::text(request.uuid));
    // Empty slots hold an empty uuid, so such a request would match one of them.
    if (uuid.empty())
        return;
    const auto slot = std::ranges::find(player.role.equipment, uuid);
    // The first free place of the bag; without one the item stays on.
    const auto place = std::ranges::find(player.role.bag, "");
    if (slot != player.role.equipment.end() && place != player.role.bag.end())
        swap(player, slot - player.role.equipment.begin(), place - player.role.bag.begin());
}

// So many star stones of a kind make a better one, for a price.
void combine(Player& player, const std::string& uuid, int times)
{
    const zConfigTable& recipes = player.realm.table("data/xscompound.csv");
    const Item* item = findItem(player.role, uuid);
    if (!item || times < 1 || times > 9999)
        return;
    // A copy, because the item may be gone after the take, and the better stone is looked up by
    // this key.
    const std::string key = item->key;
    const int needed = recipes.cellToInt32(key, "compundnum") * times;
    const unsigned money = recipes.cellToUInt32(key, "commoney") * times;
    const unsigned gold = recipes.cellToUInt32(key, "comgold") * times;
    // The take stands last because it already removes the stones: whoever is short of money or
    // gold keeps them. Three times a recipe of 4 stones needs 12.
    if (needed == 0 || player.role.purse.money < money || player.role.purse.gold < gold ||
        !player.take(key, needed))
        return;
    player.role.purse.gold -= gold;
    player.setAmount("money", player.role.purse.money - money);
    player.give(recipes.cell(key, "next"), times);
}

// "remove iron_sword": it is gone, whatever shows it.
bool obeyRemove(Player& player, std::istream& words)
{
    std::string key;
    words >> key;
    const auto item = std::ranges::find(player.role.items, key, &Item::key);
    return item != player.role.items.end() && player.takeItem(item->uuid);
}

}  // namespace

void addItemAnswers(GameServer& server)
{
    server.on<Cmd::tagUseGoods>(use);
    server.on<Cmd::tagTakeUpEquip>(wear);
    server.on<Cmd::tagTakeDownEquip>(takeOff);
    server.onCall("compundxs", combine);
    server.onOrder("remove", obeyRemove);
}

}  // namespace host
