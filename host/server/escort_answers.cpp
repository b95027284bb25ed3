// Carts with supplies: which ones wait for an escort, which are on the road, and what becomes of them.
#include <algorithm>
#include <array>
#include <ctime>
#include <memory>
#include <string>
#include <utility>

#include "Classes/net/records/escort.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

enum Scene { kRoadWithRobbers = 1141, kSafeRoad = 1142, kAmbush = 1143 };
enum Text { kDelivered = 199656, kRobbed = 199657, kNoRobberyLeft = 60857 };

constexpr int kEscortsADay = 2, kRobberiesADay = 5;
constexpr int kNewCarts = 50, kOneEscort = 50, kOneRobbery = 10, kPeace = 10;  // in gold
constexpr int kStamina = 6;                                                    // of an escort
constexpr int kExperienceOfStar = 800;

// Each set is offered after the one before.
constexpr std::array<std::array<int, 4>, 3> kStars = {{{2, 1, 3, 1}, {3, 2, 4, 1}, {4, 5, 3, 2}}};

// Far more than the client shows at a time, so that another look finds others.
constexpr struct {
    const char* owner;
    int star;
} kOnRoad[] = {{"柳如烟", 2}, {"燕小七", 4}, {"白芷", 1},   {"陆青崖", 5}, {"江晚晴", 3}, {"顾长明", 2},
               {"孟九娘", 1}, {"石敢当", 3}, {"卖油郎", 2}, {"崔三更", 4}, {"阿蛮", 1},   {"老秤", 5},
               {"林听松", 3}, {"周照", 1},   {"温怀玉", 4}, {"霍三更", 2}, {"宋无咎", 5}, {"洛青", 1},
               {"唐若水", 3}, {"方远山", 2}, {"阮十一", 4}, {"沐春风", 1}, {"萧远山", 3}, {"晏殊同", 2}};
constexpr int kFirstOwner = 5000;

struct Carts {
    size_t offer = 0;
    std::array<bool, 4> isGone{};
    int star = 0;  // of the one that he escorts, or robs

    const zConfigTable table{readTable("data/dartVehicle.csv")};
};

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

void offer(GameLink& link, const Role& role, const Carts& carts)
{
    const auto& stars = kStars[carts.offer % kStars.size()];
    Cmd::tagDartVehicleInfo list;
    list.count = stars.size();
    list.escortsLeft = escortsLeft(role);
    RecordWriter record(list);
    for (size_t i = 0; i < stars.size(); ++i)
        record.add(Cmd::tagDartVehicleInfo::Cart{stars[i], carts.isGone[i]});
    link.send(record);
}

void setOut(GameLink& link, Realm& realm, Carts& carts, const Cmd::tagBeginEscort& request)
{
    const auto& stars = kStars[carts.offer % kStars.size()];
    // Of several alike one that is still there.
    size_t cart = 0;
    while (cart < stars.size() && (stars[cart] != int{request.star} || carts.isGone[cart]))
        ++cart;
    const Role& role = *realm.player();
    if (cart == stars.size() || escortsLeft(role) == 0 || numberOf(role, "VIT_POINT") < kStamina ||
        (request.avoidsWar && !take(link, realm, "gold", kPeace)))
        return;
    carts.isGone[cart] = true;
    carts.star = request.star;
    addToVariable(link, realm, "zp_day_use_protect_count");
    addToVariable(link, realm, "VIT_POINT", -kStamina);
    sendToScene(link, request.avoidsWar ? kSafeRoad : kRoadWithRobbers);
}

void listRoad(GameLink& link, const Role& role)
{
    Cmd::tagRobberList list;
    list.count = std::size(kOnRoad);
    list.robberiesLeft = robberiesLeft(role);
    RecordWriter record(list);
    int id = kFirstOwner;
    for (const auto& [owner, star] : kOnRoad) {
        Cmd::tagRobberList::Cart cart;
        cart.star = star;
        cart.ownerId = id++;
        Cmd::setText(cart.owner, owner);
        record.add(cart);
    }
    link.send(record);
}

void rob(GameLink& link, Realm& realm, Carts& carts, const Cmd::tagRobCart& request)
{
    const int cart = request.ownerId - kFirstOwner;
    if (cart < 0 || std::cmp_greater_equal(cart, std::size(kOnRoad)))
        return;
    if (robberiesLeft(*realm.player()) == 0)
        return tell(link, kNoRobberyLeft);
    carts.star = kOnRoad[cart].star;
    addToVariable(link, realm, "zp_day_use_rob_count");
    sendToScene(link, kAmbush);
}

// As text 185030 has it.
bool isDoubleTime(uint32_t calendar)
{
    const time_t now = calendar;
    tm day{};
    localtime_r(&now, &day);
    const int minute = day.tm_hour * 60 + day.tm_min;
    return (minute >= 12 * 60 && minute < 14 * 60) || (minute >= 19 * 60 + 30 && minute < 21 * 60);
}

// All of the cart's income for an escort, half of it for a robber.
void pay(GameLink& link, Realm& realm, Carts& carts)
{
    const bool isRobbed = realm.visit.scene == kAmbush;
    const int factor = !isRobbed && isDoubleTime(link.time().calendar()) ? 2 : 1;
    const int income = carts.table.cellToInt32(carts.star, "baseIncome") * factor;
    winTrial(link, realm,
             {.text = isRobbed ? kRobbed : kDelivered,
              .exp = kExperienceOfStar * carts.star * factor,
              .money = isRobbed ? income / 2 : income});
}

// Sends how many are left, when he can pay.
template <class Answer>
void sellOne(GameLink& link, Realm& realm, int price, std::initializer_list<const char*> counters,
             int (*left)(const Role&))
{
    if (!take(link, realm, "gold", price))
        return;
    for (const char* counter : counters)
        addToVariable(link, realm, counter);
    Answer answer;
    answer.times = left(*realm.player());
    link.send(answer);
}

}  // namespace

void addEscortAnswers(GameServer& server, Realm& realm)
{
    const auto carts = std::make_shared<Carts>();
    // For a role in the game.
    const auto answer = [&](int number, auto act) {
        server.setAnswer(Request::Extended, number,
                         [&realm, act](GameLink& link, const RecordReader& request) {
                             if (realm.player())
                                 act(link, request);
                         });
    };
    answer(100, [=, &realm](GameLink& link, const RecordReader&) {
        if (beginsPeriod(*realm.player(), "carts", midnightOf(link.time().calendar())))
            carts->isGone = {};
        offer(link, *realm.player(), *carts);
    });
    answer(102, [=, &realm](GameLink& link, const RecordReader&) {
        if (!take(link, realm, "gold", kNewCarts))
            return;
        ++carts->offer;
        carts->isGone = {};
        offer(link, *realm.player(), *carts);
    });
    answer(103, [=, &realm](GameLink& link, const RecordReader& request) {
        setOut(link, realm, *carts, request.as<Cmd::tagBeginEscort>());
    });
    answer(104, [&realm](GameLink& link, const RecordReader&) { listRoad(link, *realm.player()); });
    answer(107, [=, &realm](GameLink& link, const RecordReader& request) {
        rob(link, realm, *carts, request.as<Cmd::tagRobCart>());
    });
    answer(108, [&realm](GameLink& link, const RecordReader&) {
        sellOne<Cmd::tagBuyProtectTimes>(link, realm, kOneEscort,
                                         {"zp_buy_protect_count", "zp_day_buy_protect_count"}, escortsLeft);
    });
    answer(109, [&realm](GameLink& link, const RecordReader&) {
        sellOne<Cmd::tagBuyRobberTimes>(link, realm, kOneRobbery,
                                        {"zp_buy_rob_count", "zp_day_buy_rob_count"}, robberiesLeft);
    });
    server.setFunction("cart_won", [=, &realm](GameLink& link, const std::string&) {
        if (std::ranges::count(std::array{kRoadWithRobbers, kSafeRoad, kAmbush}, realm.visit.scene) > 0)
            judge(link, realm, [&] { pay(link, realm, *carts); });
        return "";
    });
}

}  // namespace host
