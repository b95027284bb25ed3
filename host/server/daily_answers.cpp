// What each day holds: its tasks, the gifts for them, stamina at noon and in the evening, and the bounties.
#include "host/server/daily_answers.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/net/records/daily.h"
#include "Classes/net/records/quests.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/rules/tasks/task_rewards.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"

namespace host {

namespace {

// Runs the errands of the day and pays for them, along with stamina, gifts for activity points and
// help given to townspeople. Daily tasks and bounties are both lists of Role::Errand: wins advance
// the accepted ones, a reached goal finishes them, and handing them in pays through reward. Each
// change to a list is followed by sending the whole list again. Bounties are also renewed, for
// gold or once an hour. Flags among the player's variables keep gifts, stamina and help from being
// taken twice.
constexpr int kTaskForBounties = 300003;
constexpr int kFirstWin = 201, kManyWins = 202, kBountyAchievement = 501;  // achievements
constexpr int kRefreshPrice = 50;
constexpr uint32_t kRefreshSeconds = 3600;
constexpr int kStamina = 30;
constexpr int kEveningStarts = 17;
constexpr int kNoWorkLeft = 60853, kOneMoreBounty = 60860;  // texts

// The type of the record passed in tells the client which list this is; the entries are built
// alike for both.
template <class List>
void sendList(Player& player, List list, const std::vector<Role::Errand>& errands)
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
    player.sendList(list, entries);
}

void sendBounties(Player& player)
{
    sendList(player, Cmd::tagHuntTasks{}, player.role.bounties);
}

// Gives null for an unknown id. The pointer leads into the list itself, so it holds only while
// nothing is added or removed.
Role::Errand* find(std::vector<Role::Errand>& errands, int id)
{
    const auto found = std::ranges::find(errands, id, &Role::Errand::id);
    return found == errands.end() ? nullptr : &*found;
}

// True when that has changed it.
bool advance(Role::Errand& errand)
{
    // Errands not yet taken, finished or handed in don't count any further.
    if (errand.state != taskItem::kAccepted)
        return false;
    if (++errand.progress >= errand.goal)
        errand.state = taskItem::kFinished;
    return true;
}

// What the board has told, which the player's script reckons for it.
void payBounty(Player& player, const Role::Errand& bounty)
{
    const zConfigTable* stars = GetHuntertaskaddonTable();
    // Without the table the extra pay is left out; what reward has given before stays.
    if (!stars)
        return;
    const double level = std::max(player.role.level, kLowestBountyLevel);
    // The share is in ten-thousandths, so 5000 halves the pay.
    const double share = player.realm.tasks().cellToInt32(bounty.id, "TASKTYPENUM") / 10000.0;
    const auto grown = [&](double amount, const char* factor) {
        return static_cast<int>(amount * stars->cellToFloat(bounty.stars, factor) * share);
    };
    player.give("money", grown(level * 40, "money"));
    // The level is a double, so nothing is lost before the end: 23 / 5 is 4.6, and the product is
    // cut to a whole number only in grown.
    player.give("molijinghua", grown(level / 5, "mohun"));
    player.giveAll(stars->cell(bounty.stars, "reward"));
}

void reward(Player& player, const Role::Errand& errand)
{
    const zConfigTable& tasks = player.realm.tasks();
    player.give("money", tasks.cellToInt32(errand.id, "TAYMONEY"));
    player.give("exp", tasks.cellToInt32(errand.id, "TPAYEXP"));
    if (const int points = tasks.cellToInt32(errand.id, "TAYHYD"))
        player.add("FM_ACTIVE_POINT", points);
    // Stars mark a bounty, which is paid on top of the usual money and experience.
    if (errand.stars > 0)
        payBounty(player, errand);
}

void renewBounties(Player& player)
{
    Realm& realm = player.realm;
    for (Role::Errand& bounty : player.role.bounties) {
        // Bounties he is working on or could hand in are kept with their progress. The others keep
        // id and goal, get new stars, and start again from the default state and progress.
        if (bounty.state != taskItem::kAccepted && bounty.state != taskItem::kFinished)
            bounty = {.id = bounty.id,
                      .stars = 1 + realm.roll(60) + realm.roll(50) + realm.roll(40) + realm.roll(30),
                      .goal = bounty.goal};
    }
    // The hour starts anew after a paid refresh too.
    player.set("LAST_HUNT_TASK", static_cast<int>(player.now()));
    sendBounties(player);
}

void sellBounties(Player& player)
{
    // Nothing is renewed if the gold doesn't suffice.
    if (player.take("gold", kRefreshPrice))
        renewBounties(player);
}

void renewBountiesInTime(Player& player)
{
    // Called by a timer far more often than once an hour; this test makes most calls do nothing.
    if (player.now() >= player.number("LAST_HUNT_TASK") + kRefreshSeconds)
        renewBounties(player);
}

void sellBountyOfDay(Player& player)
{
    const int bought = player.number("HUNTTASK_BUY");
    // The table's rows count from 1, so the first purchase reads row 1 and each later one the next
    // row.
    if (!player.take("gold", player.realm.table("data/huntertaskbuy.csv").cellToInt32(bought + 1, "price")))
        return;
    player.set("HUNTTASK_BUY", bought + 1);
    player.tell(kOneMoreBounty);
}

void giveUpBounty(Player& player, Cmd::tagGiveUpHuntTask request)
{
    constexpr int kGivenUp = 5;
    Role::Errand* bounty = find(player.role.bounties, static_cast<int>(request.task));
    if (!bounty || (bounty->state != taskItem::kAccepted && bounty->state != taskItem::kFinished))
        return;
    // Once given up, a bounty is neither accepted nor finished, so the next renewal replaces it.
    bounty->state = kGivenUp;
    sendBounties(player);
}

void giveStamina(Player& player)
{
    // The day has two portions, each with its own flag: until 16:59 he takes the first, from 17:00
    // on the second.
    const char* taken =
        localTime(player.now()).tm_hour < kEveningStarts ? "VIT_TAKE_FALGE_1" : "VIT_TAKE_FALGE_2";
    if (player.number(taken))
        return;
    player.set(taken, 1);
    player.add("VIT_POINT", kStamina);
    player.call("collected");
}

void givePointGift(Player& player, Cmd::tagGetActivityPointGift request)
{
    const zConfigTable& gifts = player.realm.table("data/activepointreward.csv");
    const int id = request.gift;
    const std::string taken = "FM_ACITVE_REWARD_" + std::to_string(id);
    const int limit = gifts.cellToInt32(id, "activepointlimit");
    // The points are a threshold and are not spent, so one total can open several gifts. A limit
    // of 0 or less opens none.
    if (limit <= 0 || player.number("FM_ACTIVE_POINT") < limit || player.number(taken))
        return;
    player.set(taken, 1);
    player.give(gifts.cell(id, "giftgoodoriname"), 1);
    Cmd::tagGetActivityPointGift answer;
    answer.gift = id;
    player.send(answer);
}

// He gives somebody in a town a hand, once a day for each, for what the list of daily activities promises.
void help(Player& player, const std::string& npc)
{
    const zConfigTable& activities = player.realm.table("data/huodong.csv");
    const std::string id = activities.cellindex("goalnpc", npc);
    // Helping needs a row for this npc and the level it names; otherwise he gets no answer, not
    // even a text.
    if (id.empty() || player.role.level < activities.cellToInt32(id, "level"))
        return;
    const std::string hasHelped = "HELPED_" + npc;
    if (player.number(hasHelped) != 0)
        return player.tell(kNoWorkLeft);
    player.set(hasHelped, 1);
    std::string rewards;
    for (const auto& reward : cellItems(activities.cell(id, "jiangli"), 1)) {
        // Amounts of the purse grow with the level, 300 at level 10, while other goods come
        // singly.
        const bool isAmount = findAmount(player.role.purse, reward[0]);
        rewards += reward[0] + ":" + std::to_string(isAmount ? 100 + 20 * player.role.level : 1) + "@";
    }
    player.call("opened", rewards);
    player.giveAll(rewards, false);
}

}  // namespace

void sendDailyTasks(Player& player)
{
    sendList(player, Cmd::tagFreshDailyTask{}, player.role.dailyTasks);
}

// Tells whether the id is a bounty at all, not whether it was accepted just now, so true can also
// mean that nothing changed.
bool acceptBounty(Player& player, int id)
{
    Role::Errand* bounty = find(player.role.bounties, id);
    if (!bounty)
        return false;
    if (bounty->state == taskItem::kUnavailable) {
        bounty->state = taskItem::kAccepted;
        // Counted only when the state really changes; asking twice for the same bounty doesn't
        // count twice.
        player.add("HUNAT_TASK_COUNT");
        sendBounties(player);
    }
    return true;
}

bool handInErrand(Player& player, int id)
{
    // Daily tasks are searched before bounties. As in acceptBounty, the result says that the id
    // was found, even if the errand wasn't finished.
    if (Role::Errand* task = find(player.role.dailyTasks, id)) {
        if (task->state == taskItem::kFinished) {
            // Set before paying, so a repeated request no longer finds it finished and isn't paid
            // again.
            task->state = taskItem::kHandedIn;
            reward(player, *task);
            sendDailyTasks(player);
        }
        return true;
    }
    Role::Errand* bounty = find(player.role.bounties, id);
    if (!bounty)
        return false;
    if (bounty->state == taskItem::kFinished) {
        bounty->state = taskItem::kHandedIn;
        reward(player, *bounty);
        sendBounties(player);
        player.set("bounty_done", 1);
        progress(player, kBountyAchievement, 1);
        // A bounty handed in is itself a step of one daily task, if the player has that task and
        // has accepted it.
        if (Role::Errand* task = find(player.role.dailyTasks, kTaskForBounties); task && advance(*task))
            sendDailyTasks(player);
    }
    return true;
}

void countWin(Player& player, int stage)
{
    progress(player, kFirstWin, 1);
    // progress is given the new total, not the step.
    progress(player, kManyWins, player.role.achievements[kManyWins].progress + 1);
    const auto isMeant = [&](const Role::Errand& errand) {
        // A bounty wants its own stage, but a daily task with any stage named accepts every win:
        // with 12 in the table and a win in stage 7, the task advances and the bounty doesn't.
        const int wanted = player.realm.tasks().cellToInt32(errand.id, "TDESTREGIONID");
        return wanted == stage ||
               (wanted && std::ranges::count(player.role.dailyTasks, errand.id, &Role::Errand::id));
    };
    bool hasChanged = false;
    for (Role::Errand& task : player.role.dailyTasks)
        hasChanged |= isMeant(task) && advance(task);
    // Sent once after the loop, however many tasks have moved.
    if (hasChanged)
        sendDailyTasks(player);
    hasChanged = false;
    for (Role::Errand& bounty : player.role.bounties)
        hasChanged |= isMeant(bounty) && advance(bounty);
    if (hasChanged)
        sendBounties(player);
}

void addDailyAnswers(GameServer& server)
{
    server.on<Cmd::tagRefreshHuntTask>(sellBounties);
    // The timer only gives the occasion; renewBountiesInTime decides whether the hour has passed.
    server.every(60'000, renewBountiesInTime);
    server.on<Cmd::tagGiveUpHuntTask>(giveUpBounty);
    server.on<Cmd::tagGetActivityPointGift>(givePointGift);
    server.onCall("takevit", giveStamina);
    server.onCall("help", help);
    server.onCall("buyhunttask", sellBountyOfDay);
}

}  // namespace host
