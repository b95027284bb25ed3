// The lucky draws, and the offers for new players. What he has taken of them are variables of the player.
#include "host/server/offer_answers.h"

#include <string>

#include "Classes/net/records/offers.h"
#include "Classes/net/records/quests.h"
#include "Classes/world/player/player_records.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Sells and gives away what new players are offered: draws, a plan with steps, level gifts, a box,
// and tasks and goods for the first days. Each offer keeps its progress in named variables of the
// player and its contents mostly in the realm's tables. The handlers check first, take the price
// last, and then mark the offer as used. greetWithOffers has to run before the others, as it sets
// the time of creation and the state of the box on which they rely.
constexpr int kDay = 86400;

// What is drawn for, with the prices that the language tells the player.
struct Lottery {
    const char* coin;
    int price;
    int priceOfTen;
    const char* freeFrom;
    int pause;  // s, between free draws
    const char* goods[5];
};
// The kind in a request is the index here. Within each row the goods stand from the easiest to the
// hardest to draw.
constexpr Lottery kLotteries[] = {
    {"money",
     2000,
     18'000,
     "DW_FREE_MONEY_PRAY_TIME",
     600,
     {"red_powder", "blue_powder", "plum_wine", "dew", "ember"}},
    {"gold", 100, 900, "DW_FREE_PRAY_TIME", kDay, {"dew", "moonlight", "ember", "qianghuafuwen", "xingshi1"}},
    {"gold",
     280,
     2520,
     "DW_FREE_GOLD_PRAY_TIME",
     2 * kDay,
     {"ember", "xingshi1", "xingshi2", "sun_stone2", "green_lantern"}},
};
constexpr int kFreeForMoney = 5;  // a day

constexpr int kPlanPrice = 888, kPlanVipLevel = 1, kPlanDays = 7;
constexpr int kBoxPrice = 188, kBoxAmount = 10;
// Starts at 1 because greetWithOffers takes 0 for a box that has not been set up.
enum BoxState { kClosed = 1, kOpened, kBought };
constexpr const char* kBoxState = "charge_box";

// It counts as used then.
bool isFree(Player& player, int kind, bool isTen)
{
    const Lottery& lottery = kLotteries[kind];
    const auto now = static_cast<int>(player.now());
    const int used = player.number("DW_FREE_MONEY_PRAY_NUM");
    // Ten draws at once are never free. For the first lottery two rules hold together: the pause
    // must be over, and fewer than five free draws may be used.
    if (isTen || player.number(lottery.freeFrom) > now || (kind == 0 && used >= kFreeForMoney))
        return false;
    // Stored is the time from which the next draw is free, so nothing has to be reset when the
    // pause ends.
    player.set(lottery.freeFrom, now + lottery.pause);
    if (kind == 0)
        player.set("DW_FREE_MONEY_PRAY_NUM", used + 1);
    return true;
}

void draw(Player& player, int kind, bool isTen)
{
    // The kind becomes an index into the table, so it is checked before isFree uses it.
    if (kind < 0 || kind >= std::ssize(kLotteries))
        return;
    const Lottery& lottery = kLotteries[kind];
    // The free draw is tried first and used up if there is one; only without it is the price
    // taken.
    if (!isFree(player, kind, isTen) &&
        !player.take(lottery.coin, isTen ? lottery.priceOfTen : lottery.price))
        return;
    Json goods = Json::array();
    for (int i = 0; i < (isTen ? 10 : 1); ++i) {
        int place = 0;
        // Each roll that succeeds moves one place on, and the first that fails settles the goods.
        // The fifth place needs four successes in a row.
        while (place + 1 < std::ssize(lottery.goods) && player.realm.roll(60))
            ++place;
        player.give(lottery.goods[place], 1, false);
        goods.append(Json::object({{"goodsname", lottery.goods[place]}, {"goodsnum", 1}}));
    }
    player.call("drawn", Json::object({{"goodsarray", goods}}));
}

// The plan for growing up

void buyPlan(Player& player)
{
    enum Result { kDone = 1, kLacksVipLevel = -1, kLacksGold = -2, kHasIt = -3, kIsOver = -4 };
    Cmd::tagBuyGrowUpPlan answer;
    // Every reason to refuse is looked at before the gold is taken, and the first that applies is
    // the answer.
    if (player.realm.vipLevelOf(player.role) < kPlanVipLevel)
        answer.result = kLacksVipLevel;
    else if (player.number("growupplan_0"))
        answer.result = kHasIt;
    else if (static_cast<int>(player.now()) > player.number("TEMP_ROLE_CREATE_TIME") + kPlanDays * kDay)
        answer.result = kIsOver;
    else
        answer.result = player.take("gold", kPlanPrice) ? kDone : kLacksGold;
    // Number 0 stands for the plan itself and the numbers above it for its steps; takeStep pays
    // nothing without this mark.
    if (answer.result == kDone)
        player.set("growupplan_0", 1);
    player.send(answer);
}

void takeStep(Player& player, Cmd::tagTakeGrowUpStep request)
{
    enum Result { kDone = 1, kTooYoung = -1, kHasIt = -2 };
    const int step = request.step;
    const std::string taken = "growupplan_" + std::to_string(step);
    const zConfigTable& plan = player.realm.table("data/growupplan.csv");
    const int level = plan.cellToInt32(step, "level");
    // A step whose level reads as 0, or a player without the plan, gets no answer at all.
    if (level == 0 || !player.number("growupplan_0"))
        return;
    Cmd::tagTakeGrowUpStep answer;
    answer.step = step;
    // Too low a level is told before a step that was already taken, and only kDone leads to a
    // payment.
    answer.result = player.role.level < level ? kTooYoung : player.number(taken) ? kHasIt : kDone;
    if (answer.result == kDone) {
        player.set(taken, 1);
        player.give("gold", plan.cellToInt32(step, "num"));
    }
    player.send(answer);
}

void buyLevelGift(Player& player, int id)
{
    const std::string bought = "LVGIFTGOODS_" + std::to_string(id);
    const zConfigTable& gifts = player.realm.table("data/lvgiftgoods.csv");
    const auto number = [&](const char* column) { return gifts.cellToInt32(id, column); };
    // Both limits belong to the range: a gift for levels 10 to 20 is sold at 10 and at 20. Each is
    // sold once.
    if (player.role.level < number("openlevel") || player.role.level > number("endlevel") ||
        player.number(bought))
        return;
    // The VIP level changes only the price; the goods are the same for everybody.
    const bool isForVip = player.realm.vipLevelOf(player.role) >= number("viplevel");
    if (!player.take("gold", number(isForVip ? "vipprice" : "saleprice")))
        return;
    player.giveAll(gifts.cell(id, "goods"));
    player.set(bought, 1);
}

// The box of the five gods

void sendBox(Player& player)
{
    Cmd::tagChargeBox box;
    box.id = 1;
    box.state = player.number(kBoxState);
    box.price = kBoxPrice;
    box.amount = kBoxAmount;
    box.endTime = player.number("charge_box_end");
    player.send(box);
}

// One body serves both steps: opening leads from 1 to 2 for nothing, buying from 2 to 3 for 188
// gold. In another state nothing is changed or charged, but the box is sent anyway, so the client
// sees how it stands.
template <BoxState from, BoxState to>
void changeBox(Player& player)
{
    if (player.number(kBoxState) == from && (to != kBought || player.take("gold", kBoxPrice))) {
        if (to == kBought)
            player.give(player.realm.table("data/chargebox.csv").cell(1, "goods"), kBoxAmount, false);
        player.set(kBoxState, to);
    }
    sendBox(player);
}

// The first seven days

const zConfigTable& sevenDays(const Player& player)
{
    return player.realm.table("data/7daysgift.csv");
}

// What each task asks for is to win at a stage so many times. Goods have none.
int progressOf(const Player& player, int row)
{
    // The row names a task, and the task names the stage whose wins count.
    const int stage =
        player.realm.tasks().cellToInt32(sevenDays(player).cell(row, "taskid"), "TDESTREGIONID");
    const auto& wins = player.role.wins;
    const auto won = wins.find(stage);
    // Held at the goal, so 5 wins for a goal of 3 count as 3. stateOf relies on this when it tests
    // for equality.
    return won == wins.end() ? 0 : std::min(won->second, sevenDays(player).cellToInt32(row, "goal"));
}

// Counted by the calendar, as the client does.
int daysSinceCreation(const Player& player)
{
    // Both times are cut to whole days before they are subtracted: created at second 86399, he is
    // on day 1 - 0 + 1 = 2 at second 86401.
    return static_cast<int>(player.now() / kDay) - player.number("TEMP_ROLE_CREATE_TIME") / kDay + 1;
}

int stateOf(const Player& player, int row)
{
    // Only what was handed in or sold has a stored state, and that goes before everything reckoned
    // below.
    if (const int state = player.number("seven_days_" + std::to_string(row)))
        return state;
    const int goal = sevenDays(player).cellToInt32(row, "goal");
    constexpr int kNotYetOpen = 7;
    if (goal > 0 && sevenDays(player).cellToInt32(row, "day") > daysSinceCreation(player))
        return kNotYetOpen;
    // A row without a goal stays kAccepted until it is sold, which is the state that
    // buySevenDaysGoods asks for.
    return goal > 0 && progressOf(player, row) == goal ? taskItem::kFinished : taskItem::kAccepted;
}

void sendSevenDays(Player& player)
{
    const zConfigTable& days = sevenDays(player);
    std::vector<Cmd::tagSevenDaysGifts::Entry> entries;
    for (int row = 1; row <= days.rowcount(); ++row)
        entries.push_back({.row = row,
                           .goal = days.cellToInt32(row, "goal"),
                           .progress = progressOf(player, row),
                           .day = days.cellToInt32(row, "day"),
                           .kind = days.cellToInt32(row, "kind"),
                           .state = stateOf(player, row)});
    player.sendList(Cmd::tagSevenDaysGifts(), entries);
}

void buySevenDaysGoods(Player& player, Cmd::tagBuySevenDaysGoods request)
{
    const int row = static_cast<int>(request.row);
    constexpr int kGold = 1;
    Cmd::tagBuySevenDaysGoods answer;
    answer.row = row;
    const char* coin = sevenDays(player).cellToInt32(row, "paytype") == kGold ? "gold" : "money";
    // Payment comes last here, too: a row without goods, or one already sold, costs nothing.
    if (*sevenDays(player).cell(row, "goodsname") && stateOf(player, row) == taskItem::kAccepted &&
        player.take(coin, sevenDays(player).cellToInt32(row, "costprice"))) {
        constexpr int kSold = 4;
        player.set("seven_days_" + std::to_string(row), kSold);
        player.giveAll(sevenDays(player).cell(row, "goodsname"));
        answer.result = Cmd::tagBuySevenDaysGoods::kBought;
    }
    // Sent after a refusal as well; the result is set only by a sale.
    player.send(answer);
}

}  // namespace

void tellSevenDays(Player& player)
{
    constexpr int kAllOfThem = 290075;
    std::vector<Cmd::tagTaskEntry> entries;
    Cmd::tagTaskEntry all{};
    all.id = kAllOfThem;
    all.state = taskItem::kAccepted;
    for (int row = 1; row <= sevenDays(player).rowcount(); ++row) {
        const int task = sevenDays(player).cellToInt32(row, "taskid"), state = stateOf(player, row);
        // Rows without a task are left out of the list and of the total.
        if (task == 0)
            continue;
        Cmd::tagTaskEntry entry{};
        entry.id = task;
        entry.state = state;
        entry.progress = progressOf(player, row);
        entry.maxProgress = sevenDays(player).cellToInt32(row, "goal");
        entries.push_back(entry);
        // The closing entry counts tasks, not wins: with 4 of 21 handed in it shows 4 of 21.
        ++all.maxProgress;
        all.progress += state == taskItem::kHandedIn;
    }
    entries.push_back(all);
    Cmd::tagSevenDaysTasks list;
    player.sendList(list, entries);
}

void greetWithOffers(Player& player)
{
    const auto now = static_cast<int>(player.now());
    // Who has come far already counts as two days old, so that he can see these offers, too.
    if (!player.number("TEMP_ROLE_CREATE_TIME"))
        player.set("TEMP_ROLE_CREATE_TIME", now - (player.role.level > 1 ? 2 * kDay : 0));
    // The day for the box runs from the first greeting; later ones leave its state and its end
    // alone.
    if (!player.number(kBoxState)) {
        player.set(kBoxState, kClosed);
        player.set("charge_box_end", now + kDay);
    }
    sendBox(player);
    tellSevenDays(player);
}

bool handInSevenDaysTask(Player& player, int task)
{
    // Empty when no row has this task. Otherwise it is the row's number as text, which also
    // completes the name of the variable that stateOf reads.
    const std::string key = sevenDays(player).cellindex("taskid", task);
    if (task == 0 || key.empty())
        return false;
    const int row = std::atoi(key.c_str());
    // True says that the task belongs here, not that it was paid: one that is unfinished or
    // already handed in changes nothing.
    if (stateOf(player, row) != taskItem::kFinished)
        return true;
    // Marked before the list is sent again, since tellSevenDays reads the state anew. The mark
    // also keeps the reward from being given twice.
    player.set("seven_days_" + key, taskItem::kHandedIn);
    player.giveAll(player.realm.tasks().cell(task, "REWARDGOODS"));
    tellSevenDays(player);
    Cmd::tagUpdateQuest update{};
    update.task = task;
    update.add = sevenDays(player).cellToUInt32(row, "goal");
    update.state = taskItem::kHandedIn;
    player.send(update);
    return true;
}

void addOfferAnswers(GameServer& server)
{
    server.onCall("prayreward", draw);
    server.onCall("BuyLvGiftBag", buyLevelGift);
    server.on<Cmd::tagOpenChargeBox>(changeBox<kClosed, kOpened>);
    server.on<Cmd::tagBuyChargeBox>(changeBox<kOpened, kBought>);
    server.on<Cmd::tagSevenDaysGifts>(sendSevenDays);
    server.on<Cmd::tagBuySevenDaysGoods>(buySevenDaysGoods);
    server.on<Cmd::tagBuyGrowUpPlan>(buyPlan);
    server.on<Cmd::tagTakeGrowUpStep>(takeStep);
}

}  // namespace host
