// What the player does with his items: he uses, wears and takes them off.
#include <algorithm>
#include <istream>
#include <memory>

#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "Classes/net/records/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/scenes.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr const char* kGiftWeapons[] = {"moon_sword", "cinnabar_charm", "eagle_bow", "crane_staff"};
constexpr int kGiftMoney = 2000;
constexpr char kInMarketBox[] = "red_powder:2@blue_powder:2@plum_wine:1@dew:1@moonlight:1@ember:1@money:800";
constexpr char kBuried[] = "money:1500@xingshi1:1";

constexpr int kStoneUnicorn = 16;  // a sprite

enum Text { kIsOfNoUse = 60850, kIsUnhurt = 60851, kIsRefreshed = 60852, kUnicornJoins = 60897 };

int powerOf(Role& role, const std::string& uuid)
{
    const Item* item = findItem(role, uuid);
    return item ? numberOf(*item, EGP_GOODS_POWER) : 0;
}

void openGift(GameLink& link, Realm& realm, int count)
{
    for (int i = 0; i < count; ++i) {
        give(link, realm, kGiftWeapons[std::clamp(realm.player()->occupation, 1, 4) - 1], 1);
        give(link, realm, "money", kGiftMoney);
    }
}

template <int stamina>
void drink(GameLink& link, Realm& realm, int count)
{
    addToVariable(link, realm, "VIT_POINT", stamina * count);
    tell(link, kIsRefreshed, stamina * count);
}

void heal(GameLink& link, Realm&, int)
{
    callClient(link, "recovered", "");
}

template <const char* goods>
void unpack(GameLink& link, Realm& realm, int count)
{
    for (int i = 0; i < count; ++i) {
        callClient(link, "opened", goods);
        giveAll(link, realm, goods);
    }
}

void callUnicorn(GameLink& link, Realm& realm, int)
{
    callSprite(link, realm, kStoneUnicorn);
    tell(link, kUnicornJoins);
}

// What so many pieces do.
using Effect = void (*)(GameLink&, Realm&, int count);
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
void use(GameLink& link, Realm& realm, const std::string& uuid, int count)
{
    Role* role = realm.player();
    const Item* item = role ? findItem(*role, uuid) : nullptr;
    if (!item || count < 1 || numberOf(*item, EGP_GOODSTYPE) != kUsable)
        return;
    const auto found = std::ranges::find(kEffects, item->key, &std::pair<std::string_view, Effect>::first);
    if (found == std::end(kEffects))
        return tell(link, kIsOfNoUse);
    const Effect effect = found->second;
    if (effect == heal && factsOf(realm.visit.scene).isTown)
        return tell(link, kIsUnhurt);
    if (takeItem(link, realm, uuid, count))
        effect(link, realm, count);
}

// Puts what lies in the one place into the other.
void swap(GameLink& link, Realm& realm, size_t slot, size_t place)
{
    Role& role = *realm.player();
    const int gained = powerOf(role, role.bag[place]) - powerOf(role, role.equipment[slot]);
    std::swap(role.bag[place], role.equipment[slot]);
    sendEquipSlot(link, role, static_cast<int>(slot));
    sendBagPlace(link, role, static_cast<int>(place));
    addToVariable(link, realm, "PLAYER_POWER", gained);
}

void wear(GameLink& link, Realm& realm, const std::string& uuid)
{
    Role* role = realm.player();
    const Item* item = role ? findItem(*role, uuid) : nullptr;
    const auto place = role ? std::ranges::find(role->bag, uuid) : std::vector<std::string>::iterator();
    if (!item || place == role->bag.end() || !item->properties.contains(EGP_EQUIPPOS))
        return;
    const auto slot = static_cast<size_t>(numberOf(*item, EGP_EQUIPPOS));
    if (slot < role->equipment.size())
        swap(link, realm, slot, place - role->bag.begin());
}

void takeOff(GameLink& link, Realm& realm, const std::string& uuid)
{
    Role* role = realm.player();
    if (!role || uuid.empty())
        return;
    const auto slot = std::ranges::find(role->equipment, uuid);
    const auto place = std::ranges::find(role->bag, "");
    if (slot != role->equipment.end() && place != role->bag.end())
        swap(link, realm, slot - role->equipment.begin(), place - role->bag.begin());
}

// So many star stones of a kind make a better one, for a price.
void combine(GameLink& link, Realm& realm, const zConfigTable& recipes, const std::string& uuid, int times)
{
    Role* role = realm.player();
    const Item* item = role ? findItem(*role, uuid) : nullptr;
    if (!item || times < 1 || times > 9999)
        return;
    const std::string key = item->key;
    const int needed = recipes.cellToInt32(key, "compundnum") * times;
    const unsigned money = recipes.cellToUInt32(key, "commoney") * times;
    const unsigned gold = recipes.cellToUInt32(key, "comgold") * times;
    if (needed == 0 || role->purse.money < money || role->purse.gold < gold ||
        !take(link, realm, key, needed))
        return;
    role->purse.gold -= gold;
    setAmount(link, realm, "money", role->purse.money - money);
    give(link, realm, recipes.cell(key, "next"), times);
}

}  // namespace

void addItemAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Game, 16, [&](GameLink& link, const RecordReader& request) {
        const auto used = request.as<Cmd::tagUseGoods>();
        use(link, realm, std::string(Cmd::text(used.uuid)), static_cast<int>(std::min(used.count, 9999u)));
    });
    server.setAnswer(Request::Game, 17, [&](GameLink& link, const RecordReader& request) {
        wear(link, realm, std::string(Cmd::text(request.as<Cmd::tagTakeUpEquip>().uuid)));
    });
    server.setAnswer(Request::Game, 18, [&](GameLink& link, const RecordReader& request) {
        takeOff(link, realm, std::string(Cmd::text(request.as<Cmd::tagTakeDownEquip>().uuid)));
    });
    const auto recipes = std::make_shared<zConfigTable>(readTable("data/xscompound.csv"));
    server.setFunction("compundxs", [&realm, recipes](GameLink& link, const std::string& text) {
        const Json arguments = Json::parse(text);
        combine(link, realm, *recipes, arguments.at(0).text(), static_cast<int>(arguments.at(1).number()));
        return "";
    });
    // "remove iron_sword": it is gone, whatever shows it.
    server.setOrder("remove", [&](GameLink& link, std::istream& words) {
        std::string key;
        Role* role = realm.player();
        if (!role || !(words >> key))
            return false;
        const auto item = std::ranges::find(role->items, key, &Item::key);
        return item != role->items.end() && takeItem(link, realm, std::string(item->uuid));
    });
}

}  // namespace host
