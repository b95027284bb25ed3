// What each day holds: its tasks, the gifts for them, stamina at noon and in the evening, and the bounties.
#include <algorithm>
#include <ctime>
#include <memory>

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/net/records/daily.h"
#include "Classes/net/records/quests.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/rules/tasks/task_rewards.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kTaskForBounties = 300003;
constexpr int kFirstWin = 201, kManyWins = 202, kBountyAchievement = 501;  // achievements
constexpr int kRefreshPrice = 50;
constexpr uint32_t kRefreshSeconds = 3600;
constexpr int kStamina = 30;
constexpr int kEveningStarts = 17;
constexpr int kNoWorkLeft = 60853;  // a text

template <class List>
void sendList(GameLink& link, List list, const std::vector<Role::Errand>& errands)
{
    std::vector<Cmd::tagTaskEntry> entries;
    for (const Role::Errand& errand : errands) {
        Cmd::tagTaskEntry& entry = entries.emplace_back();
        entry.id = errand.id;
        entry.progress = errand.progress;
        entry.state = errand.state;
        entry.star = errand.stars;
        entry.maxProgress = errand.goal;
    }
    link.sendList(list, entries);
}

void sendBounties(GameLink& link, const Role& role)
{
    sendList(link, Cmd::tagHuntTasks{}, role.bounties);
}

Role::Errand* find(std::vector<Role::Errand>& errands, int id)
{
    const auto found = std::ranges::find(errands, id, &Role::Errand::id);
    return found == errands.end() ? nullptr : &*found;
}

// True when that has changed it.
bool advance(Role::Errand& errand)
{
    if (errand.state != taskItem::kAccepted)
        return false;
    if (++errand.progress >= errand.goal)
        errand.state = taskItem::kFinished;
    return true;
}

// What the board has told, which the player's script reckons for it.
void payBounty(GameLink& link, Realm& realm, const Role::Errand& bounty)
{
    const zConfigTable* stars = GetHuntertaskaddonTable();
    if (!stars)
        return;
    const double level = std::max(realm.player()->level, kLowestBountyLevel);
    const double share = realm.tasks().cellToInt32(bounty.id, "TASKTYPENUM") / 10000.0;
    const auto grown = [&](double amount, const char* factor) {
        return static_cast<int>(amount * stars->cellToFloat(bounty.stars, factor) * share);
    };
    give(link, realm, "money", grown(level * 40, "money"));
    give(link, realm, "molijinghua", grown(level / 5, "mohun"));
    giveAll(link, realm, stars->cell(bounty.stars, "reward"));
}

void reward(GameLink& link, Realm& realm, const Role::Errand& errand)
{
    const zConfigTable& tasks = realm.tasks();
    give(link, realm, "money", tasks.cellToInt32(errand.id, "TAYMONEY"));
    give(link, realm, "exp", tasks.cellToInt32(errand.id, "TPAYEXP"));
    if (const int points = tasks.cellToInt32(errand.id, "TAYHYD"))
        addToVariable(link, realm, "FM_ACTIVE_POINT", points);
    if (errand.stars > 0)
        payBounty(link, realm, errand);
}

void offerBounties(Realm& realm, Role& role)
{
    for (Role::Errand& bounty : role.bounties) {
        if (bounty.state != taskItem::kAccepted && bounty.state != taskItem::kFinished)
            bounty = {.id = bounty.id,
                      .stars = 1 + realm.roll(60) + realm.roll(50) + realm.roll(40) + realm.roll(30),
                      .goal = bounty.goal};
    }
}

void renewBounties(GameLink& link, Realm& realm)
{
    offerBounties(realm, *realm.player());
    setVariable(link, realm, "LAST_HUNT_TASK", static_cast<int>(link.time().calendar()));
    sendBounties(link, *realm.player());
}

void giveUpBounty(GameLink& link, Realm& realm, int id)
{
    constexpr int kGivenUp = 5;
    Role* role = realm.player();
    Role::Errand* bounty = role ? find(role->bounties, id) : nullptr;
    if (!bounty || (bounty->state != taskItem::kAccepted && bounty->state != taskItem::kFinished))
        return;
    bounty->state = kGivenUp;
    sendBounties(link, *role);
}

void giveStamina(GameLink& link, Realm& realm)
{
    const Role* role = realm.player();
    const std::time_t now = link.time().calendar();
    const char* taken =
        std::localtime(&now)->tm_hour < kEveningStarts ? "VIT_TAKE_FALGE_1" : "VIT_TAKE_FALGE_2";
    if (!role || numberOf(*role, taken))
        return;
    setVariable(link, realm, taken, 1);
    addToVariable(link, realm, "VIT_POINT", kStamina);
    callClient(link, "collected", "");
}

void givePointGift(GameLink& link, Realm& realm, const zConfigTable& gifts, int id)
{
    const Role* role = realm.player();
    const std::string taken = "FM_ACITVE_REWARD_" + std::to_string(id);
    const int limit = gifts.cellToInt32(id, "activepointlimit");
    if (!role || limit <= 0 || numberOf(*role, "FM_ACTIVE_POINT") < limit || numberOf(*role, taken))
        return;
    setVariable(link, realm, taken, 1);
    give(link, realm, gifts.cell(id, "giftgoodoriname"), 1);
    Cmd::tagGetActivityPointGift answer;
    answer.gift = id;
    link.send(answer);
}

// He gives somebody in a town a hand, once a day for each, for what the list of daily activities promises.
void help(GameLink& link, Realm& realm, const zConfigTable& activities, const std::string& npc)
{
    const Role* role = realm.player();
    const std::string id = activities.cellindex("goalnpc", npc);
    if (!role || id.empty() || role->level < activities.cellToInt32(id, "level"))
        return;
    const std::string hasHelped = "HELPED_" + npc;
    if (numberOf(*role, hasHelped) != 0)
        return tell(link, kNoWorkLeft);
    setVariable(link, realm, hasHelped, 1);
    std::string rewards;
    for (const auto& reward : cellItems(activities.cell(id, "jiangli"), 1)) {
        const bool isAmount = findAmount(realm.player()->purse, reward[0]);
        rewards += reward[0] + ":" + std::to_string(isAmount ? 100 + 20 * role->level : 1) + "@";
    }
    callClient(link, "opened", rewards);
    giveAll(link, realm, rewards.c_str(), false);
}

}  // namespace

void sendDailyTasks(GameLink& link, const Role& role)
{
    sendList(link, Cmd::tagFreshDailyTask{}, role.dailyTasks);
}

bool acceptBounty(GameLink& link, Realm& realm, int id)
{
    Role* role = realm.player();
    Role::Errand* bounty = role ? find(role->bounties, id) : nullptr;
    if (!bounty)
        return false;
    if (bounty->state == taskItem::kUnavailable) {
        bounty->state = taskItem::kAccepted;
        addToVariable(link, realm, "HUNAT_TASK_COUNT");
        sendBounties(link, *role);
    }
    return true;
}

bool handInErrand(GameLink& link, Realm& realm, int id)
{
    Role* role = realm.player();
    if (!role)
        return false;
    if (Role::Errand* task = find(role->dailyTasks, id)) {
        if (task->state == taskItem::kFinished) {
            task->state = taskItem::kHandedIn;
            reward(link, realm, *task);
            sendDailyTasks(link, *role);
        }
        return true;
    }
    Role::Errand* bounty = find(role->bounties, id);
    if (!bounty)
        return false;
    if (bounty->state == taskItem::kFinished) {
        bounty->state = taskItem::kHandedIn;
        reward(link, realm, *bounty);
        sendBounties(link, *role);
        setVariable(link, realm, "bounty_done", 1);
        progress(link, realm, kBountyAchievement, 1);
        if (Role::Errand* task = find(role->dailyTasks, kTaskForBounties); task && advance(*task))
            sendDailyTasks(link, *role);
    }
    return true;
}

void countWin(GameLink& link, Realm& realm, int stage)
{
    Role* role = realm.player();
    if (!role)
        return;
    progress(link, realm, kFirstWin, 1);
    progress(link, realm, kManyWins, role->achievements[kManyWins].progress + 1);
    const auto isMeant = [&](const Role::Errand& errand) {
        const int wanted = realm.tasks().cellToInt32(errand.id, "TDESTREGIONID");
        return wanted == stage ||
               (wanted && std::ranges::count(role->dailyTasks, errand.id, &Role::Errand::id));
    };
    bool hasChanged = false;
    for (Role::Errand& task : role->dailyTasks)
        hasChanged |= isMeant(task) && advance(task);
    if (hasChanged)
        sendDailyTasks(link, *role);
    hasChanged = false;
    for (Role::Errand& bounty : role->bounties)
        hasChanged |= isMeant(bounty) && advance(bounty);
    if (hasChanged)
        sendBounties(link, *role);
}

void addDailyAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Game, 241, [&](GameLink& link, const RecordReader&) {
        if (take(link, realm, "gold", kRefreshPrice))
            renewBounties(link, realm);
    });
    server.every(60'000, [&](GameLink& link) {
        const Role* role = realm.player();
        if (role && link.time().calendar() >= numberOf(*role, "LAST_HUNT_TASK") + kRefreshSeconds)
            renewBounties(link, realm);
    });
    server.setAnswer(Request::Game, 242, [&](GameLink& link, const RecordReader& request) {
        giveUpBounty(link, realm, static_cast<int>(request.as<Cmd::tagGiveUpHuntTask>().task));
    });
    const auto gifts = std::make_shared<zConfigTable>(readTable("data/activepointreward.csv"));
    server.setAnswer(Request::Extended, 286, [&realm, gifts](GameLink& link, const RecordReader& request) {
        givePointGift(link, realm, *gifts, request.as<Cmd::tagGetActivityPointGift>().gift);
    });
    server.setFunction("takevit", [&](GameLink& link, const std::string&) {
        giveStamina(link, realm);
        return "";
    });
    const auto activities = std::make_shared<zConfigTable>(readTable("data/huodong.csv"));
    server.setFunction("help", [&realm, activities](GameLink& link, const std::string& npc) {
        help(link, realm, *activities, npc);
        return "";
    });
    const auto prices = std::make_shared<zConfigTable>(readTable("data/huntertaskbuy.csv"));
    server.setFunction("buyhunttask", [&realm, prices](GameLink& link, const std::string&) {
        const Role* role = realm.player();
        const int bought = role ? numberOf(*role, "HUNTTASK_BUY") : 0;
        if (role && take(link, realm, "gold", prices->cellToInt32(bought + 1, "price")))
            setVariable(link, realm, "HUNTTASK_BUY", bought + 1);
        return "";
    });
}

}  // namespace host
