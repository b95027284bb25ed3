// Carts with supplies: which ones wait for an escort, which are on the road, and what becomes of them.
#include <algorithm>
#include <array>
#include <ctime>
#include <utility>

#include "Classes/net/records/escort.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/trial_answers.h"

namespace host {

namespace {

// Lets the player escort carts or rob those of others, and pays for either at the end. An offer or
// a list goes to the client, a choice stores the cart's stars in the role and moves the player to
// one of three scenes, and the win there is settled by that scene and those stars. Attempts,
// stamina and the fee for the safe road are therefore taken at the win and not at the start. What
// is left of a day is worked out from counters of bought and used attempts, which renewDay clears.
enum Scene { kRoadWithRobbers = 1141, kSafeRoad = 1142, kAmbush = 1143 };
enum Text { kDelivered = 199656, kRobbed = 199657, kNoRobberyLeft = 60857 };

constexpr int kEscortsADay = 2, kRobberiesADay = 5;
constexpr int kNewCarts = 50, kOneEscort = 50, kOneRobbery = 10, kPeace = 10;  // in gold
constexpr int kStamina = 6;                                                    // of an escort
constexpr int kExperienceOfStar = 800;

// Each row is one offer of four carts, given by their stars; the role's set number picks the row.
constexpr std::array<std::array<int, 4>, 3> kStars = {{{2, 1, 3, 1}, {3, 2, 4, 1}, {4, 5, 3, 2}}};

// Far more than the client shows at a time, so that another look finds others.
constexpr struct {
    const char* owner;
    int star;
} kOnRoad[] = {{"柳如烟", 2}, {"燕小七", 4}, {"白芷", 1},   {"陆青崖", 5}, {"江晚晴", 3}, {"顾长明", 2},
               {"孟九娘", 1}, {"石敢当", 3}, {"卖油郎", 2}, {"崔三更", 4}, {"阿蛮", 1},   {"老秤", 5},
               {"林听松", 3}, {"周照", 1},   {"温怀玉", 4}, {"霍三更", 2}, {"宋无咎", 5}, {"洛青", 1},
               {"唐若水", 3}, {"方远山", 2}, {"阮十一", 4}, {"沐春风", 1}, {"萧远山", 3}, {"晏殊同", 2}};
// An owner's id is this plus his position in kOnRoad. listRoad hands the ids out and rob turns
// them back, so both must use the same order.
constexpr int kFirstOwner = 5000;

// Never below 0: with 2 a day, 1 bought and 3 used, nothing is left.
int left(const Role& role, int aDay, const char* bought, const char* used)
{
    return std::max(aDay + numberOf(role, bought) - numberOf(role, used), 0);
}

int escortsLeft(const Role& role)
{
    return left(role, kEscortsADay, "zp_buy_protect_count", "zp_day_use_protect_count");
}

int robberiesLeft(const Role& role)
{
    return left(role, kRobberiesADay, "zp_buy_rob_count", "zp_day_use_rob_count");
}

// The overview of what there is to do takes only one number off what a day allows: the used ones, less those
// that were bought.
void countForOverview(Player& player)
{
    // Of 2 escorts a day with 1 bought and 1 used, 2 are left, so the count is 0. With more bought
    // than used it falls below 0, which lets the overview show more than the daily number.
    const std::pair<const char*, int> counts[] = {
        {"zp_day_net_protect_count", kEscortsADay - escortsLeft(player.role)},
        {"zp_day_net_rob_count", kRobberiesADay - robberiesLeft(player.role)}};
    for (const auto& [variable, count] : counts) {
        // This runs every second, so only a count that differs is set.
        if (player.number(variable) != count)
            player.set(variable, count);
    }
}

const auto& starsOf(const Role::Carts& carts)
{
    // The set number only grows, by one with each paid refresh, and the remainder leads it round
    // the rows again.
    return kStars[static_cast<size_t>(carts.set) % kStars.size()];
}

// Of the offered carts with so many stars one that is still there; null without any.
bool* findWaiting(Role::Carts& carts, int star)
{
    // Carts with equal stars stand in for each other: in the first set a wish for 1 star finds the
    // second cart, and once that is gone the fourth. The pointer leads into the role's own marks,
    // so writing through it takes the cart off the offer.
    const auto& stars = starsOf(carts);
    for (size_t cart = 0; cart < stars.size(); ++cart)
        if (stars[cart] == star && !carts.isGone[cart])
            return &carts.isGone[cart];
    return nullptr;
}

void offer(Player& player)
{
    const Role::Carts& carts = player.role.carts;
    const auto& stars = starsOf(carts);
    std::vector<Cmd::tagDartVehicleInfo::Cart> offered;
    for (size_t i = 0; i < stars.size(); ++i)
        offered.push_back({stars[i], carts.isGone[i]});
    Cmd::tagDartVehicleInfo list;
    list.escortsLeft = escortsLeft(player.role);
    player.sendList(list, offered);
}

void offerOfDay(Player& player)
{
    // A new day brings the same set back with all its carts; only a paid refresh moves on to
    // another.
    if (beginsPeriod(player.role, "carts", midnightOf(player.now())))
        player.role.carts.isGone = {};
    offer(player);
}

void offerNew(Player& player)
{
    if (!player.take("gold", kNewCarts))
        return;
    ++player.role.carts.set;
    player.role.carts.isGone = {};
    offer(player);
}

// What it costs is taken at its end, as of a stage.
void setOut(Player& player, Cmd::tagBeginEscort request)
{
    Role::Carts& carts = player.role.carts;
    // The fee for the safe road and the stamina are only checked here, so a lost escort costs
    // neither.
    if (!findWaiting(carts, request.star) || escortsLeft(player.role) == 0 ||
        player.number("VIT_POINT") < kStamina || (request.avoidsWar && player.role.purse.gold < kPeace))
        return;
    carts.star = request.star;
    player.goTo(request.avoidsWar ? kSafeRoad : kRoadWithRobbers);
}

void listRoad(Player& player)
{
    Cmd::tagRobberList list;
    list.robberiesLeft = robberiesLeft(player.role);
    std::vector<Cmd::tagRobberList::Cart> carts;
    for (const auto& [owner, star] : kOnRoad) {
        // Read before the cart is added, so that the first one gets kFirstOwner itself.
        const int id = kFirstOwner + static_cast<int>(carts.size());
        Cmd::tagRobberList::Cart& cart = carts.emplace_back();
        cart.star = star;
        cart.ownerId = id;
        Cmd::setText(cart.owner, owner);
    }
    player.sendList(list, carts);
}

void rob(Player& player, Cmd::tagRobCart request)
{
    const int cart = request.ownerId - kFirstOwner;
    // The id comes from the client and becomes an index below, so it must lie within the list.
    if (cart < 0 || std::cmp_greater_equal(cart, std::size(kOnRoad)))
        return;
    if (robberiesLeft(player.role) == 0)
        return player.tell(kNoRobberyLeft);
    // Takes the same place as the stars of an escort; pay tells the two apart by the scene.
    player.role.carts.star = kOnRoad[cart].star;
    player.goTo(kAmbush);
}

// As text 185030 has it.
bool isDoubleTime(uint32_t calendar)
{
    const std::tm day = localTime(calendar);
    // Minutes since midnight: 19:30 is 1170 and counts, 21:00 is 1260 and no longer does.
    const int minute = day.tm_hour * 60 + day.tm_min;
    return (minute >= 12 * 60 && minute < 14 * 60) || (minute >= 19 * 60 + 30 && minute < 21 * 60);
}

void payForEscort(Player& player)
{
    // Null when a refresh has meanwhile changed the offer and no such cart waits in it. The escort
    // is charged for all the same.
    if (bool* isGone = findWaiting(player.role.carts, player.role.carts.star))
        *isGone = true;
    player.countForDay("zp_day_use_protect_count", player.visit.since);
    player.add("VIT_POINT", -kStamina);
    if (player.visit.scene == kSafeRoad)
        player.take("gold", kPeace);
}

// All of the cart's income for an escort, half of it for a robber.
void pay(Player& player)
{
    const int star = player.role.carts.star;
    const bool isRobbed = player.visit.scene == kAmbush;
    if (isRobbed)
        player.countForDay("zp_day_use_rob_count", player.visit.since);
    else
        payForEscort(player);
    // An escort of 3 stars won at 12:30 brings 800 * 3 * 2 = 4800 experience and twice the base
    // income. A robbery of 3 stars brings 2400 at any hour, and half the income, rounded down.
    const int factor = !isRobbed && isDoubleTime(player.now()) ? 2 : 1;
    const int income = player.realm.table("data/dartVehicle.csv").cellToInt32(star, "baseIncome") * factor;
    winTrial(player, {.text = isRobbed ? kRobbed : kDelivered,
                      .exp = kExperienceOfStar * star * factor,
                      .money = isRobbed ? income / 2 : income});
}

// Sends how many are left, when he can pay.
template <class Answer>
void sellOne(Player& player, int price, std::initializer_list<const char*> counters, int (*left)(const Role&))
{
    if (!player.take("gold", price))
        return;
    // Counted before left is asked, so the answer includes the attempt just bought. Of the two
    // counters in each sale, left reads only the "zp_buy_" one.
    for (const char* counter : counters)
        player.add(counter);
    Answer answer;
    answer.times = left(player.role);
    player.send(answer);
}

void end(Player& player)
{
    // A win reported from any other scene is ignored, and judge lets a visit pay once, however
    // often it is reported.
    if (std::ranges::count(std::array{kRoadWithRobbers, kSafeRoad, kAmbush}, player.visit.scene) > 0)
        judge(player, [&] { pay(player); });
}

}  // namespace

void addEscortAnswers(GameServer& server)
{
    server.every(1000, countForOverview);
    server.on<Cmd::tagGetDartVehicles>(offerOfDay);
    server.on<Cmd::tagRefreshDartVehicles>(offerNew);
    server.on<Cmd::tagBeginEscort>(setOut);
    server.on<Cmd::tagGetRobberList>(listRoad);
    server.on<Cmd::tagRobCart>(rob);
    server.on<Cmd::tagBuyProtectTimes>([](Player& player) {
        sellOne<Cmd::tagBuyProtectTimes>(player, kOneEscort,
                                         {"zp_buy_protect_count", "zp_day_buy_protect_count"}, escortsLeft);
    });
    server.on<Cmd::tagBuyRobberTimes>([](Player& player) {
        sellOne<Cmd::tagBuyRobberTimes>(player, kOneRobbery, {"zp_buy_rob_count", "zp_day_buy_rob_count"},
                                        robberiesLeft);
    });
    server.onCall("cart_won", end);
}

}  // namespace host
