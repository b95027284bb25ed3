// The lucky draws, and the offers for new players. What he has taken of them are variables of the player.
#include <memory>
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/offers.h"
#include "Classes/net/records/quests.h"
#include "Classes/world/player/player_records.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kDay = 86400;
constexpr int kComesLater = 60856;  // a text

// What is drawn for, with the prices that the language tells the player.
struct Lottery {
    const char* coin;
    int price;
    int priceOfTen;
    const char* freeFrom;
    int pause;  // s, between free draws
    const char* goods[5];
};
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
enum BoxState { kClosed = 1, kOpened, kBought };
constexpr const char* kBoxState = "charge_box";

class Offers {
public:
    explicit Offers(Realm& realm) : m_realm(realm) {}

    void draw(GameLink& link, const Json& arguments);
    void buyPlan(GameLink& link);
    void takeStep(GameLink& link, int step);
    void buyLevelGift(GameLink& link, int id);
    void sendBox(GameLink& link);
    void changeBox(GameLink& link, BoxState from, BoxState to);
    void sendSevenDays(GameLink& link);
    void sendSevenDaysTasks(GameLink& link);
    void buySevenDaysGoods(GameLink& link, int row);
    bool handIn(GameLink& link, int task);

private:
    bool isFree(GameLink& link, int kind, bool isTen);
    int progressOf(int row) const;
    int stateOf(int row) const;

    Realm& m_realm;
    const zConfigTable m_plan{readTable("data/growupplan.csv")};
    const zConfigTable m_levelGifts{readTable("data/lvgiftgoods.csv")};
    const zConfigTable m_boxes{readTable("data/chargebox.csv")};
    const zConfigTable m_sevenDays{readTable("data/7daysgift.csv")};
};

// It counts as used then.
bool Offers::isFree(GameLink& link, int kind, bool isTen)
{
    const Role& role = *m_realm.player();
    const Lottery& lottery = kLotteries[kind];
    const auto now = static_cast<int>(link.time().calendar());
    const int used = numberOf(role, "DW_FREE_MONEY_PRAY_NUM");
    if (isTen || numberOf(role, lottery.freeFrom) > now || (kind == 0 && used >= kFreeForMoney))
        return false;
    setVariable(link, m_realm, lottery.freeFrom, now + lottery.pause);
    if (kind == 0)
        setVariable(link, m_realm, "DW_FREE_MONEY_PRAY_NUM", used + 1);
    return true;
}

void Offers::draw(GameLink& link, const Json& arguments)
{
    const int kind = arguments.at(0).number();
    const bool isTen = arguments.at(1).number() != 0;
    if (!m_realm.player() || kind < 0 || kind >= std::ssize(kLotteries))
        return;
    const Lottery& lottery = kLotteries[kind];
    if (!isFree(link, kind, isTen) &&
        !take(link, m_realm, lottery.coin, isTen ? lottery.priceOfTen : lottery.price))
        return;
    Json goods = Json::array();
    for (int i = 0; i < (isTen ? 10 : 1); ++i) {
        int place = 0;
        while (place + 1 < std::ssize(lottery.goods) && m_realm.roll(60))
            ++place;
        give(link, m_realm, lottery.goods[place], 1, false);
        goods.append(Json::object({{"goodsname", lottery.goods[place]}, {"goodsnum", 1}}));
    }
    callClient(link, "drawn", Json::object({{"goodsarray", goods}}).dumpCompact());
}

// The plan for growing up

void Offers::buyPlan(GameLink& link)
{
    enum Result { kDone = 1, kLacksVipLevel = -1, kLacksGold = -2, kHasIt = -3, kIsOver = -4 };
    const Role* role = m_realm.player();
    if (!role)
        return;
    Cmd::tagBuyGrowUpPlan answer;
    if (m_realm.vipLevelOf(*role) < kPlanVipLevel)
        answer.result = kLacksVipLevel;
    else if (numberOf(*role, "growupplan_0"))
        answer.result = kHasIt;
    else if (static_cast<int>(link.time().calendar()) >
             numberOf(*role, "TEMP_ROLE_CREATE_TIME") + kPlanDays * kDay)
        answer.result = kIsOver;
    else
        answer.result = take(link, m_realm, "gold", kPlanPrice) ? kDone : kLacksGold;
    if (answer.result == kDone)
        setVariable(link, m_realm, "growupplan_0", 1);
    link.send(answer);
}

void Offers::takeStep(GameLink& link, int step)
{
    enum Result { kDone = 1, kTooYoung = -1, kHasIt = -2 };
    const Role* role = m_realm.player();
    const std::string taken = "growupplan_" + std::to_string(step);
    const int level = m_plan.cellToInt32(step, "level");
    if (!role || level == 0 || !numberOf(*role, "growupplan_0"))
        return;
    Cmd::tagTakeGrowUpStep answer;
    answer.step = step;
    answer.result = role->level < level ? kTooYoung : numberOf(*role, taken) ? kHasIt : kDone;
    if (answer.result == kDone) {
        setVariable(link, m_realm, taken, 1);
        give(link, m_realm, "gold", m_plan.cellToInt32(step, "num"));
    }
    link.send(answer);
}

void Offers::buyLevelGift(GameLink& link, int id)
{
    const Role* role = m_realm.player();
    const std::string bought = "LVGIFTGOODS_" + std::to_string(id);
    const auto number = [&](const char* column) { return m_levelGifts.cellToInt32(id, column); };
    if (!role || role->level < number("openlevel") || role->level > number("endlevel") ||
        numberOf(*role, bought))
        return;
    const bool isForVip = m_realm.vipLevelOf(*role) >= number("viplevel");
    if (!take(link, m_realm, "gold", number(isForVip ? "vipprice" : "saleprice")))
        return;
    giveAll(link, m_realm, m_levelGifts.cell(id, "goods"));
    setVariable(link, m_realm, bought, 1);
}

// The box of the five gods

void Offers::sendBox(GameLink& link)
{
    Cmd::tagChargeBox box;
    box.id = 1;
    box.state = numberOf(*m_realm.player(), kBoxState);
    box.price = kBoxPrice;
    box.amount = kBoxAmount;
    box.endTime = numberOf(*m_realm.player(), "charge_box_end");
    link.send(box);
}

void Offers::changeBox(GameLink& link, BoxState from, BoxState to)
{
    if (!m_realm.player())
        return;
    if (numberOf(*m_realm.player(), kBoxState) == from &&
        (to != kBought || take(link, m_realm, "gold", kBoxPrice))) {
        if (to == kBought)
            give(link, m_realm, m_boxes.cell(1, "goods"), kBoxAmount, false);
        setVariable(link, m_realm, kBoxState, to);
    }
    sendBox(link);
}

// The first seven days

// What each task asks for is to win at a stage so many times. Goods have none.
int Offers::progressOf(int row) const
{
    const int stage = m_realm.tasks().cellToInt32(m_sevenDays.cell(row, "taskid"), "TDESTREGIONID");
    const auto& wins = m_realm.player()->wins;
    const auto won = wins.find(stage);
    return won == wins.end() ? 0 : std::min(won->second, m_sevenDays.cellToInt32(row, "goal"));
}

int Offers::stateOf(int row) const
{
    if (const int state = numberOf(*m_realm.player(), "seven_days_" + std::to_string(row)))
        return state;
    const int goal = m_sevenDays.cellToInt32(row, "goal");
    return goal > 0 && progressOf(row) == goal ? taskItem::kFinished : taskItem::kAccepted;
}

void Offers::sendSevenDays(GameLink& link)
{
    if (!m_realm.player())
        return;
    Cmd::tagSevenDaysGifts list;
    list.count = m_sevenDays.rowcount();
    RecordWriter record(list);
    for (int row = 1; row <= list.count; ++row) {
        record.add(Cmd::tagSevenDaysGifts::Entry{.row = row,
                                                 .goal = m_sevenDays.cellToInt32(row, "goal"),
                                                 .progress = progressOf(row),
                                                 .day = m_sevenDays.cellToInt32(row, "day"),
                                                 .kind = m_sevenDays.cellToInt32(row, "kind"),
                                                 .state = stateOf(row)});
    }
    link.send(record);
}

void Offers::sendSevenDaysTasks(GameLink& link)
{
    constexpr int kAllOfThem = 290075;
    std::vector<Cmd::tagTaskEntry> entries;
    Cmd::tagTaskEntry all{};
    all.id = kAllOfThem;
    all.state = taskItem::kAccepted;
    for (int row = 1; row <= m_sevenDays.rowcount(); ++row) {
        const int task = m_sevenDays.cellToInt32(row, "taskid"), state = stateOf(row);
        if (task == 0)
            continue;
        Cmd::tagTaskEntry entry{};
        entry.id = task;
        entry.state = state;
        entry.progress = progressOf(row);
        entry.maxProgress = m_sevenDays.cellToInt32(row, "goal");
        entries.push_back(entry);
        ++all.maxProgress;
        all.progress += state == taskItem::kHandedIn;
    }
    entries.push_back(all);
    Cmd::tagSevenDaysTasks list;
    link.sendList(list, entries);
}

bool Offers::handIn(GameLink& link, int task)
{
    const std::string key = m_sevenDays.cellindex("taskid", task);
    if (task == 0 || key.empty() || !m_realm.player())
        return false;
    const int row = std::atoi(key.c_str());
    if (stateOf(row) != taskItem::kFinished)
        return true;
    const auto dayOf = [](uint32_t time) { return static_cast<int>(time / kDay); };
    const int created = numberOf(*m_realm.player(), "TEMP_ROLE_CREATE_TIME");
    const int today = dayOf(link.time().calendar()) - dayOf(static_cast<uint32_t>(created)) + 1;
    if (const int day = m_sevenDays.cellToInt32(row, "day"); day > today) {
        tell(link, kComesLater, day);
        return true;
    }
    setVariable(link, m_realm, "seven_days_" + key, taskItem::kHandedIn);
    giveAll(link, m_realm, m_realm.tasks().cell(task, "REWARDGOODS"));
    sendSevenDaysTasks(link);
    Cmd::tagUpdateQuest update{};
    update.task = task;
    update.add = m_sevenDays.cellToUInt32(row, "goal");
    update.state = taskItem::kHandedIn;
    link.send(update);
    return true;
}

void Offers::buySevenDaysGoods(GameLink& link, int row)
{
    constexpr int kGold = 1;
    if (!m_realm.player())
        return;
    Cmd::tagBuySevenDaysGoods answer;
    answer.row = row;
    const char* coin = m_sevenDays.cellToInt32(row, "paytype") == kGold ? "gold" : "money";
    if (*m_sevenDays.cell(row, "goodsname") && stateOf(row) == taskItem::kAccepted &&
        take(link, m_realm, coin, m_sevenDays.cellToInt32(row, "costprice"))) {
        constexpr int kSold = 4;
        setVariable(link, m_realm, "seven_days_" + std::to_string(row), kSold);
        giveAll(link, m_realm, m_sevenDays.cell(row, "goodsname"));
        answer.result = Cmd::tagBuySevenDaysGoods::kBought;
    }
    link.send(answer);
}

}  // namespace

void greetWithOffers(GameLink& link, Realm& realm)
{
    const auto now = static_cast<int>(link.time().calendar());
    Role& role = *realm.player();
    // Who has come far already counts as two days old, so that he can see these offers, too.
    if (!numberOf(role, "TEMP_ROLE_CREATE_TIME"))
        setVariable(link, realm, "TEMP_ROLE_CREATE_TIME", now - (role.level > 1 ? 2 * kDay : 0));
    if (!numberOf(role, kBoxState)) {
        setVariable(link, realm, kBoxState, kClosed);
        setVariable(link, realm, "charge_box_end", now + kDay);
    }
    Offers offers(realm);
    offers.sendBox(link);
    offers.sendSevenDaysTasks(link);
}

void tellSevenDays(GameLink& link, Realm& realm)
{
    Offers(realm).sendSevenDaysTasks(link);
}

bool handInSevenDaysTask(GameLink& link, Realm& realm, int id)
{
    return Offers(realm).handIn(link, id);
}

void addOfferAnswers(GameServer& server, Realm& realm)
{
    const auto offers = std::make_shared<Offers>(realm);
    server.setFunction("prayreward", [offers](GameLink& link, const std::string& text) {
        offers->draw(link, Json::parse(text));
        return "";
    });
    server.setFunction("BuyLvGiftBag", [offers](GameLink& link, const std::string& text) {
        offers->buyLevelGift(link, std::atoi(Json::parse(text).at(0).text()));
        return "";
    });
    const auto answer = [&](int number, auto act) {
        server.setAnswer(
            Request::Extended, number,
            [offers, act](GameLink& link, const RecordReader& request) { act(*offers, link, request); });
    };
    answer(442,
           [](Offers& all, GameLink& link, const RecordReader&) { all.changeBox(link, kClosed, kOpened); });
    answer(443,
           [](Offers& all, GameLink& link, const RecordReader&) { all.changeBox(link, kOpened, kBought); });
    answer(444, [](Offers& all, GameLink& link, const RecordReader&) { all.sendSevenDays(link); });
    answer(445, [](Offers& all, GameLink& link, const RecordReader& request) {
        all.buySevenDaysGoods(link, static_cast<int>(request.as<Cmd::tagBuySevenDaysGoods>().row));
    });
    answer(450, [](Offers& all, GameLink& link, const RecordReader&) { all.buyPlan(link); });
    answer(451, [](Offers& all, GameLink& link, const RecordReader& request) {
        all.takeStep(link, static_cast<int>(request.as<Cmd::tagTakeGrowUpStep>().step));
    });
}

}  // namespace host
