// The smaller shops: townspeople's, where goods are exchanged, the black market, and those that take merit or
// what a member has given to the guild.
#include <algorithm>
#include <string>

#include "host/server/game_server.h"
#include "host/server/union_answers.h"

namespace host {

namespace {

// Lists the goods of several small shops and sells them, each from a table that both the listing
// and the sale read. The client names an offer by its place in that table, from 1 on, or by its
// key at the townspeople's. Payment, delivery and limits are left to the player's sell, which gets
// a filled-in offer. The black market also keeps its round, its end and what was bought in the
// role's variables. The merit and guild shops share their code and differ by a RewardShop.
constexpr const char* kEssence = "shengmingjinghua";  // so clients call it

void sellByTable(Player& player, const std::string& key, int count)
{
    const zConfigTable& shops = player.realm.table("data/shopgoods.csv");
    const std::string row = shops.cellindex("ORIGNAME", key);
    // Goods the table doesn't list are not sold. GOODSTYPE 0 asks for money, any other value for
    // gold.
    if (!row.empty())
        player.sell({.price = shops.cellToInt32(row, "GOODSTYPE") == 0 ? "money" : "gold",
                     .cost = shops.cellToInt32(row, "PRICE"),
                     .key = key},
                    count);
}

// The player gives cost pieces of price and gets key. The image set and icon are there for the
// client to draw the price.
struct Exchange {
    const char* key;
    const char* price;
    int imageSet;
    int icon;
    int cost;
};
// Their numbers are their places, from 1 on.
constexpr Exchange kExchanges[] = {
    {"cloud_boots", "ember", 60, 30, 20},    {"gift_box", kEssence, 0, 136, 500},
    {"moonlight", "dew", 60, 29, 3},         {"ember", "dew", 60, 29, 4},
    {"sun_stone2", "moonlight", 60, 31, 8},  {"star_crystal", "treasure_map", 60, 45, 1},
    {"wash_stone", "red_powder", 60, 24, 6},
};

void listExchanges(Player& player)
{
    Json rows = Json::array();
    // The distance from the start of the table gives the place: the first row is sent as 1, which
    // exchange turns back into 0.
    for (const Exchange& row : kExchanges)
        rows.append(Json::object({{"index", &row - kExchanges + 1},
                                  {"costorgname", row.price},
                                  {"costimageid", row.imageSet},
                                  {"costiconid", row.icon},
                                  {"costnum", row.cost},
                                  {"limitnum", 0},
                                  {"perbuynum", 1},
                                  {"orgname", row.key}}));
    player.call("InitConverShopData", Json::object({{"cellnum", rows.size()}, {"itemarry", rows}}));
}

void exchange(Player& player, int index, int count)
{
    // Checked before the table is touched, as the index comes from the client.
    if (index < 1 || index > std::ssize(kExchanges))
        return;
    const Exchange& row = kExchanges[index - 1];
    // Made a string so that the comparison below looks at the letters; two plain pointers would be
    // compared by address.
    const std::string price = row.price;
    // The client knows the essence by its own name, while sell is given "essence".
    player.sell({.price = price == kEssence ? "essence" : price, .cost = row.cost, .key = row.key}, count);
}

// The black market lays out so many at a time, and others every few minutes. The role's variables tell which
// he has bought.
enum Coin { kGold = 1, kMoney };
// A row's place is also its bit in kSold, so the table must not outgrow the bits of an int, and
// moving rows changes what counts as bought.
constexpr struct {
    const char* key;
    int pieces;
    Coin coin;
    int cost;
    bool isReduced = false;
} kSmuggled[] = {
    {"sun_stone1", 2, kMoney, 9000},
    {"xingshi1", 3, kGold, 60, true},
    {"moonlight", 5, kGold, 40, true},
    {"night_boots", 1, kMoney, 12'000},
    {"qianghuafuwen", 10, kGold, 120, true},
    {"ember", 3, kMoney, 6000},
    {"treasure_map", 1, kGold, 30},
    {"plum_wine", 5, kMoney, 1500},
    {"star_crystal", 1, kGold, 280, true},
    {"dew", 10, kMoney, 5000},
    {"xingshi2", 1, kGold, 75},
    {"wash_stone", 5, kMoney, 8000},
    {"gift_box", 1, kGold, 50, true},
    {"sun_stone2", 1, kGold, 90},
    {"red_powder", 20, kMoney, 2500},
    {"eagle_bow", 1, kMoney, 30'000},
};
constexpr int kLaidOut = 8;
constexpr int kMarketTime = 60;  // s
constexpr const char *kRound = "BLACK_MARKET_ROUND", *kSold = "BLACK_MARKET_SOLD", *kEnd = "BLACK_MARKET_END",
                     *kRefreshes = "DW_BLACK_SHOPPING_REFRESH_NUM";

// Sends the present goods, after starting a new round if the time is up or the player pays for
// one.
void layOut(Player& player, bool isPaid)
{
    const int now = static_cast<int>(player.now());
    if (isPaid) {
        const int refreshes = player.number(kRefreshes);
        // Each paid refresh costs 5 more: 10, 15, 20 and so on, up to 50 from the ninth. Without
        // enough gold nothing changes and no list is sent.
        if (!player.take("gold", std::min(10 + 5 * refreshes, 50)))
            return;
        player.set(kRefreshes, refreshes + 1);
    }
    if (isPaid || now >= player.number(kEnd)) {
        player.role.variables[kRound] = player.number(kRound) + 1;
        // The bits belong to one round; left standing, they would show goods as sold when their
        // rows come round again.
        player.role.variables[kSold] = 0;
        player.role.variables[kEnd] = now + kMarketTime;
    }
    Json goods = Json::array();
    for (int i = 0; i < kLaidOut; ++i) {
        // With 16 rows and 8 at a time, round 1 shows rows 8 to 15, and round 2 wraps round to
        // rows 0 to 7.
        const int row = (player.number(kRound) * kLaidOut + i) % static_cast<int>(std::size(kSmuggled));
        const auto& offer = kSmuggled[row];
        // The index is the place in the whole table, not among the eight shown, because
        // sellSmuggled looks it up there.
        goods.append(Json::object({{"index", row + 1},
                                   {"issell", player.number(kSold) >> row & 1},
                                   {"sellnum", offer.pieces},
                                   {"costtype", offer.coin},
                                   {"costnum", offer.cost},
                                   {"iscostless", offer.isReduced ? 1 : 0},
                                   {"orgname", offer.key}}));
    }
    player.call("InitShoppingBlackData",
                Json::object(
                    {{"lasttime", player.number(kEnd) - now}, {"totalnum", goods.size()}, {"goods", goods}}));
}

void sellSmuggled(Player& player, int index)
{
    // The range comes first, since the shift needs a valid place. A row whose bit is set has been
    // bought in this round.
    if (index < 1 || index > std::ssize(kSmuggled) || player.number(kSold) >> (index - 1) & 1)
        return;
    const auto& offer = kSmuggled[index - 1];
    if (!player.sell({.price = offer.coin == kGold ? "gold" : "money",
                      .cost = offer.cost,
                      .key = offer.key,
                      .pieces = offer.pieces},
                     1))
        return;
    // Index 3 sets bit 2, which adds 4. This comes after the sale, so a failed one leaves the
    // goods on offer.
    player.role.variables[kSold] = player.number(kSold) | 1 << (index - 1);
    // Sends the list again with the goods marked as sold, or a fresh round if the time has run out
    // meanwhile.
    layOut(player, false);
}

// Merit and what he has given to the guild are variables of the player.
struct Reward {
    // The name under which the client expects this group of goods.
    const char* list;
    const char* key;
    int pieces;
    int cost;
    int period = 0;  // 1 a day, 2 a week, 3 a month, 4 for good
    // How many he may buy in one period. Rows without a period leave it at 0.
    int most = 0;
    int shopLevel = 0;  // from which the union's shop has it
};
constexpr const char *kEquipment = "equiptable", *kMaterials = "materialtable", *kOfGuild = "goodstable";
// Their numbers are their places, from 1 on.
constexpr Reward kForMerit[] = {
    {kEquipment, "moon_sword", 1, 120},
    {kEquipment, "cinnabar_charm", 1, 120},
    {kEquipment, "eagle_bow", 1, 120},
    {kEquipment, "crane_staff", 1, 120},
    {kEquipment, "cloud_boots", 1, 300, 4, 1},
    {kEquipment, "dawn_sword", 1, 5000, 4, 1},
    {kMaterials, "xingshi1", 2, 40, 1, 3},
    {kMaterials, "qianghuafuwen", 5, 50, 1, 2},
    {kMaterials, "sun_stone2", 1, 90, 2, 5},
    {kMaterials, "wash_stone", 5, 60},
    {kMaterials, "treasure_map", 1, 30, 3, 2},
    {kMaterials, "dew", 10, 30},
    {kMaterials, "ember", 5, 45},
    {kMaterials, "feather", 5, 40},
};
// The last three numbers are period, limit and shop level: the green_lantern is sold once a month,
// from level 5 on.
constexpr Reward kForMembers[] = {
    {kOfGuild, "red_powder", 20, 60, 0, 0, 1},       {kOfGuild, "gift_box", 1, 200, 1, 1, 1},
    {kOfGuild, "sword_blueprint", 1, 1500, 4, 1, 4}, {kOfGuild, "xingshi", 5, 100, 1, 5, 1},
    {kOfGuild, "moonlight", 5, 150, 0, 0, 1},        {kOfGuild, "star_crystal", 1, 900, 2, 1, 3},
    {kOfGuild, "sun_stone2", 1, 3000, 0, 0, 2},      {kOfGuild, "green_lantern", 1, 5000, 3, 1, 5},
};

// The two shops are told apart by their address, so a RewardShop has to be passed by reference; a
// copy of the guild's would be taken for the other kind.
struct RewardShop {
    std::span<const Reward> rewards;
    const char* fill;     // the client's function
    const char* price;    // a variable
    const char* counter;  // the first part of its counters
};
constexpr RewardShop kMeritShop = {kForMerit, "InitShoppingScoreData", "TOTALSCORES", "DW_SCORE"},
                     kGuildShop = {kForMembers, "InitShoppingUnionData", "UNION_CONTRIBUTE_VAL", "DW_UNION"};

// A union's shop grows; the other one always has all, at full price.
UnionShop stateOf(const RewardShop& shop, Player& player)
{
    return &shop == &kGuildShop ? shopOfUnion(player) : UnionShop();
}

void listRewards(Player& player, const RewardShop& shop)
{
    const UnionShop state = stateOf(shop, player);
    Json lists = Json::object();
    for (const Reward& reward : shop.rewards) {
        // A group is made when its first reward turns up, so rows of one group needn't stand
        // together.
        if (!lists.has(reward.list))
            lists.set(reward.list, Json::array());
        // The index runs through all groups: xingshi1 opens the materials but is number 7. The
        // cost is rounded down, so 150 at 95 percent is 142. Goods above the shop's level are
        // listed too, but blocked.
        lists[reward.list].append(Json::object({{"index", &reward - shop.rewards.data() + 1},
                                                {"limittype", reward.period},
                                                {"limitnum", reward.most},
                                                {"sellnum", reward.pieces},
                                                {"cost", reward.cost * state.percent / 100},
                                                {"unionlev", reward.shopLevel},
                                                {"blocked", reward.shopLevel > state.level ? 1 : 0},
                                                {"orgname", reward.key}}));
    }
    player.call(shop.fill, lists);
}

void sellReward(Player& player, const RewardShop& shop, int index)
{
    constexpr const char* kPeriods[] = {"", "_DAY_", "_WEEK_", "_MONTH_", "_CONST_"};
    const UnionShop state = stateOf(shop, player);
    // The level is tested again here, because a blocked row is still in the client's list. The
    // index must be tested before the row is read.
    if (index < 1 || index > std::ssize(shop.rewards) || shop.rewards[index - 1].shopLevel > state.level)
        return;
    const Reward& reward = shop.rewards[index - 1];
    // The cost is reckoned as in listRewards, so he pays what he was shown. For xingshi1 in the
    // merit shop the counter is "DW_SCORE_DAY_xingshi1"; goods without a period get no counter.
    const bool isSold = player.sell(
        {.price = shop.price,
         .cost = reward.cost * state.percent / 100,
         .key = reward.key,
         .pieces = reward.pieces,
         .counter = reward.period ? std::string(shop.counter) + kPeriods[reward.period] + reward.key : "",
         .most = reward.most},
        1);
    // What he has given to the guild is the price there, so the client needs the new sum after a
    // sale.
    if (isSold && &shop == &kGuildShop)
        tellContribution(player);
}

}  // namespace

void addCounterAnswers(GameServer& server)
{
    server.onCall("buygoods", sellByTable);
    server.onCall("requestconvertshopinfo", listExchanges);
    server.onCall("convertgoods", exchange);
    // A second argument above 0 asks for a paid refresh; otherwise the goods are just shown.
    server.onCall("requestblackshoppinginfo",
                  [](Player& player, const Json& call) { layOut(player, call.at(1).number() > 0); });
    server.onCall("buyblackgood", sellSmuggled);
    // The handlers keep a reference to the shop long after this function has returned. That holds
    // because both shops are constants that last as long as the program.
    const auto addShop = [&](const char* list, const char* buy, const RewardShop& shop) {
        server.onCall(list, [&shop](Player& player) { listRewards(player, shop); });
        server.onCall(buy, [&shop](Player& player, int index) { sellReward(player, shop, index); });
    };
    addShop("requestscoreshoppinginfo", "buygoodscostscore", kMeritShop);
    addShop("requestunionshoppinginfo", "buyuniongood", kGuildShop);
}

}  // namespace host
