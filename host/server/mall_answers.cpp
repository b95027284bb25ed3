// The mall, whose products for real money are only ordered here; the blessing; and the gold of a month card.
#include <algorithm>
#include <string>

#include "Classes/net/records/shops.h"
#include "host/server/game_server.h"

namespace host {

namespace {

struct Product {
    const char* key;
    int nameId;
    double price;
    int gold;   // 1 for a card
    int bonus;  // with the first purchase
};
// The place in this table is what the client orders by, and describe derives two numbers from it.
// New products belong at the end, or the later ones change theirs.
constexpr Product kProducts[] = {
    {"monthcard", 60091, 30, 1, 0},    {"supermonthcard", 60092, 68, 1, 0}, {"gold1", 60093, 6.5, 65, 65},
    {"gold2", 60094, 30, 300, 300},    {"gold3", 60095, 68, 690, 680},      {"gold4", 60096, 128, 1320, 1280},
    {"gold5", 60097, 328, 3450, 3280}, {"gold6", 60098, 648, 6980, 6480},
};

enum Tab { kTower = 1, kVipGoods, kMaterials };
// The values of Sale and Coin go to the client as goodstype and costtype, so their order is part
// of the message.
enum Sale { kFullPrice, kForATime, kReduced };
enum Coin { kGold, kMoney };
// reduced counts only with a sale, and most only with a period. The gift_box, with 88, kReduced,
// 58, 1, 2, costs 58 instead of 88 and may be bought twice a day.
struct Ware {
    Tab tab;
    const char* key;
    int pieces;
    int vipLevel;
    Coin coin;
    int cost;
    Sale sale = kFullPrice;
    int reduced = 0;
    int period = 0;  // 1 a day, 2 a week, 3 a month, 4 for good
    int most = 0;
};
// Their numbers are their places, from 1 on.
constexpr Ware kWares[] = {
    {kTower, "gift_box", 1, 0, kGold, 88, kReduced, 58, 1, 2},
    {kTower, "plum_wine", 5, 0, kGold, 20},
    {kTower, "dew", 10, 0, kGold, 30, kForATime, 18},
    {kTower, "qianghuafuwen", 10, 0, kGold, 180, kReduced, 150},
    {kTower, "xingshi1", 3, 0, kGold, 90, kFullPrice, 0, 2, 10},
    {kTower, "moonlight", 5, 0, kGold, 60},
    {kTower, "ember", 5, 0, kGold, 80},
    {kTower, "green_lantern", 1, 0, kGold, 60'000'000, kFullPrice, 0, 4, 1},
    {kVipGoods, "sun_stone2", 1, 1, kGold, 120, kReduced, 88, 1, 1},
    {kVipGoods, "treasure_map", 1, 2, kMoney, 6000, kFullPrice, 0, 2, 3},
    {kVipGoods, "star_crystal", 1, 5, kGold, 360, kFullPrice, 0, 3, 1},
    {kVipGoods, "xingshi2", 2, 8, kGold, 140},
    {kMaterials, "wash_stone", 10, 0, kGold, 100},
    {kMaterials, "red_powder", 20, 0, kMoney, 4000},
    {kMaterials, "blue_powder", 20, 0, kMoney, 4000, kReduced, 3000},
    {kMaterials, "sword_blueprint", 1, 0, kMoney, 50'000, kFullPrice, 0, 3, 2},
    {kMaterials, "hunqicailiao_huoyan", 5, 0, kMoney, 6000},
    {kMaterials, "hunqicailiao_bingshuang", 5, 0, kMoney, 6000},
    {kMaterials, "hunqicailiao_judu", 2, 0, kMoney, 6000},
    {kMaterials, "hunqicailiao_leiting", 2, 0, kMoney, 6000},
    {kVipGoods, "molongjiejing", 1, 0, kGold, 30},
    {kMaterials, "feather", 5, 0, kMoney, 6000},
};

// The first is indexed by Tab, the second by Ware::period. Both are parts of the names under which
// purchases are counted, so a changed text starts the counts anew.
constexpr const char* kCounters[] = {"", "DW_GOLDTOWER", "DW_VIPTOWER", "DW_MATERIAL"};
constexpr const char* kPeriods[] = {"", "DAY", "WEEK", "MONTH", "CONST"};

Json describe(const Product& product)
{
    // The place comes from the address, so pass an element of kProducts itself and not a copy.
    // gold1 has place 2, which gives index 3 and peltoproductid "1003".
    const int place = static_cast<int>(&product - kProducts);
    return Json::object({{"origname", product.key},
                         {"index", place + 1},
                         {"sellcost", product.price},
                         {"firstimageid", 25},
                         {"firsticonid", 43},
                         {"sellnum", product.gold},
                         {"type", product.gold == 1 ? 2 : 1},
                         {"rewardper", 0},
                         {"buybacknum", product.bonus},
                         {"nameid", product.nameId},
                         {"appproductid", "yujing." + std::string(product.key)},
                         {"peltoproductid", std::to_string(1001 + place)},
                         {"liunumber", 1}});
}

Json describe(const Ware& ware, uint32_t secondsOfSale)
{
    Json json = Json::object({{"origname", ware.key},
                              {"index", &ware - kWares + 1},
                              {"viplevel", ware.vipLevel},
                              {"goodstype", ware.sale},
                              {"sellnum", ware.pieces},
                              {"costtype", ware.coin},
                              {"cost", ware.cost},
                              {"limittype", ware.period}});
    // The limit, the reduced price and the time left are sent only where they apply; a ware at
    // full price without a period has none of them.
    if (ware.period > 0)
        json.set("numlimit", ware.most);
    if (ware.sale != kFullPrice)
        json.set("costless", ware.reduced);
    if (ware.sale == kForATime)
        json.set("timelimite", secondsOfSale);
    return json;
}

// Sends the products and the wares of every tab, whichever was asked for; tab only goes back as
// shoptype.
void list(Player& player, int tab)
{
    // Tabs begin at 1 and index wares directly, so place 0 is a filler. A further tab needs a
    // further array here.
    Json products = Json::array(), wares[] = {{}, Json::array(), Json::array(), Json::array()};
    for (const Product& product : kProducts)
        products.append(describe(product));
    // What is cheaper for a time is so until Monday.
    const uint32_t now = player.now(), secondsOfSale = midnightOf(mondayOf(now), 7) - now;
    for (const Ware& ware : kWares)
        wares[ware.tab].append(describe(ware, secondsOfSale));
    player.call("listed", Json::object({{"shoptype", tab},
                                        {"sellgoldnum", products.size()},
                                        {"sellgold", products},
                                        {"sellitemnum", wares[kTower].size()},
                                        {"sellitem", wares[kTower]},
                                        {"sellvipnum", wares[kVipGoods].size()},
                                        {"sellvip", wares[kVipGoods]},
                                        {"sellmaterilnum", wares[kMaterials].size()},
                                        {"sellmaterial", wares[kMaterials]}}));
}

// One instance for each tab, so that a call sells only what lies on its own counter. The number
// comes from the client and is checked before it indexes the table.
template <Tab tab>
void sellAt(Player& player, int index, int times)
{
    if (index < 1 || index > std::ssize(kWares) || kWares[index - 1].tab != tab)
        return;
    const Ware& ware = kWares[index - 1];
    // The treasure_map gets "DW_VIPTOWER_WEEK_treasure_map". A ware without a period has no
    // counter, and its most is 0.
    const std::string counter =
        ware.period ? std::string(kCounters[tab]) + "_" + kPeriods[ware.period] + "_" + ware.key : "";
    player.sell({.price = ware.coin == kGold ? "gold" : "money",
                 .cost = ware.sale == kFullPrice ? ware.cost : ware.reduced,
                 .key = ware.key,
                 .pieces = ware.pieces,
                 .counter = counter,
                 .most = ware.most},
                times);
}

// The money of a blessing waits until the client asks for it.
constexpr const char* kWaitingMoney = "DW_CUR_PRAY_MONEY";

// Blessings are paid in gold at once, while their money gathers under kWaitingMoney until a
// request of type kTakeMoney. Any type but that and kOnce asks for ten.
void bless(Player& player, Cmd::tagBless request)
{
    const zConfigTable& blessings = player.realm.table("data/blessaddon.csv");
    const uint32_t type = request.type;
    constexpr int kMostAtOnce = 10, kOddsOfTwice = 20;
    if (type == Cmd::tagBless::kTakeMoney) {
        const int money = player.number(kWaitingMoney);
        // Cleared before the money is given, so a second request finds nothing to take.
        player.set(kWaitingMoney, 0);
        player.give("money", money);
        return;
    }
    Cmd::tagBless answer{};
    answer.type = type;
    const int had = player.number("PAY_BLESS_COUT");
    const int vip = player.realm.vipLevelOf(player.role);
    const int left = player.ofVip("paybless") - had;
    // Cut to what the VIP level still allows: with 8 allowed and 5 had, a request for ten gives 3.
    // With none left the loop doesn't run, and the empty results end the request without an
    // answer.
    const int wanted = std::min(type == Cmd::tagBless::kOnce ? 1 : kMostAtOnce, left);
    const float addition = 1 + player.realm.vips().cellToFloat(vip, "BlessAddition");
    std::vector<Cmd::tagBless::Result> results;
    int cost = 0, money = player.number(kWaitingMoney);
    for (int i = 1; i <= wanted; ++i) {
        const bool isTwice = player.realm.roll(kOddsOfTwice);
        // The row of the table is the number of the blessing, so each has its own percent and
        // price. At level 10, with a percent and an addition of 1, it brings 10 * 200 + 14000 =
        // 16000, or 32000 when doubled. Fractions are cut before the doubling.
        const float each = static_cast<float>(player.role.level * 200 + 14'000) *
                           blessings.cellToFloat(had + i, "percent") * addition;
        results.push_back({static_cast<uint32_t>(each) * (isTwice ? 2 : 1), 0, isTwice});
        cost += blessings.cellToInt32(had + i, "blesspay");
        money += static_cast<int>(results.back().money);
    }
    // The gold for all of them is taken in one go, before anything is stored: if it doesn't
    // suffice, neither the count nor the waiting money changes. Free blessings skip take.
    if (results.empty() || (cost > 0 && !player.take("gold", cost)))
        return;
    player.set("PAY_BLESS_COUT", had + wanted);
    player.set(kWaitingMoney, money);
    player.sendList(answer, results);
}

constexpr int kDay = 24 * 3600, kGoldADay = 100, kIsTakenToday = 199420;
// kCard is 1 while a card runs, and kCardEnd is the second at which it ends.
constexpr const char *kCard = "DW_MONTHCARD", *kCardEnd = "DW_MONTHCARD_LIMITETIME",
                     *kCardTaken = "DW_GET_MONTHCARD_REWARD";
constexpr const char *kLentLevel = "DW_TIME_VIP_LEVEL", *kLentUntil = "DW_GET_VIP_TIME";

// He begins with a card on trial.
void watchMonthCard(Player& player)
{
    constexpr int kTrial = 4 * kDay - 1;  // clients round that down to three days
    const int now = static_cast<int>(player.now());
    // kCardEnd stays after the card has run out, so its absence marks a player who never had one,
    // and the trial comes only once.
    if (!player.role.variables.contains(kCardEnd)) {
        player.set(kCard, 1);
        player.set(kCardEnd, now + kTrial);
    } else if (player.number(kCard) != 0 && player.number(kCardEnd) <= now) {
        player.set(kCard, 0);
    }
}

void showMonthCard(Player& player)
{
    // The whole trial is 345599 seconds, and divided by kDay that gives 3. On the last day the
    // division gives 0, which max raises to 1.
    const int left = player.number(kCardEnd) - static_cast<int>(player.now());
    if (left <= 0)
        return player.call("no_month_card");
    if (player.number(kCardTaken) != 0)
        return player.tell(kIsTakenToday);
    player.call("month_card", std::to_string(kGoldADay) + " " + std::to_string(std::max(left / kDay, 1)));
}

// For a day he is a VIP of the level above his own.
void lendVipLevel(Player& player)
{
    // An earlier loan ends before the level is asked for, so a second can't build on the first. It
    // stays ended if the table has no row for the next level.
    player.set(kLentLevel, 0);
    const int level = player.realm.vipLevelOf(player.role) + 1;
    if (!player.realm.vips().row(level))
        return;
    // The end goes in before the level, so the level never stands beside an end that has passed.
    player.set(kLentUntil, static_cast<int>(player.now()) + kDay);
    player.set(kLentLevel, level);
    player.call("vip_lent", std::to_string(level) + " 1");
}

// The client reckons his level only when one of the variables changes.
void takeBackVipLevel(Player& player)
{
    // The test for 0 keeps the variable from being set again at each tick once the loan is over.
    if (player.number(kLentLevel) != 0 && player.number(kLentUntil) <= static_cast<int>(player.now()))
        player.set(kLentLevel, 0);
}

void payMonthCard(Player& player)
{
    // Tests the same as showMonthCard, since the client can ask for the gold without having asked
    // to see the card.
    if (player.number(kCardTaken) || player.number(kCardEnd) <= static_cast<int>(player.now()))
        return;
    player.set(kCardTaken, 1);
    player.give("gold", kGoldADay);
    player.call("collected");
    lendVipLevel(player);
}

void order(Player& player, Cmd::tagReqBuyProduct order)
{
    if (order.product < 1 || order.product > std::size(kProducts))
        return;
    // Price and count come from here, whatever the client sent. The request then goes back as the
    // answer, with an order number made from the clock.
    order.price = static_cast<float>(kProducts[order.product - 1].price);
    order.count = 1;
    Cmd::setText(order.order, "order-" + std::to_string(player.link.time().ms()));
    player.send(order);
}

}  // namespace

// The three calls that buy wares share one numbering, that of kWares, and differ only in the tab
// they accept. The two watches run on a timer, so a card or a loan ends at the next tick and not
// on the second.
void addMallAnswers(GameServer& server)
{
    server.onCall("requestshoppinginfo", list);
    server.onCall("buygoodscostsgold", sellAt<kTower>);
    server.onCall("buyvipgood", sellAt<kVipGoods>);
    server.onCall("buymaterialgoods", sellAt<kMaterials>);
    server.onCall("showmonthcard", showMonthCard);
    server.onCall("notify_getmonthcardreward", payMonthCard);
    server.every(1000, watchMonthCard);
    server.every(1000, takeBackVipLevel);
    server.on<Cmd::tagReqBuyProduct>(order);
    server.on<Cmd::tagBless>(bless);
}

}  // namespace host
