// Signing in, achievements and gift bags.
#include "host/server/reward_answers.h"

#include <algorithm>
#include <utility>

#include "Classes/net/records/daily.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Plain numbers are used as ids: progress() gets them for the two signing achievements, while the
// standings have theirs in kStandings.
constexpr int kFirstSigning = 101, kWeekOfSigning = 102;  // achievements
constexpr const char* kLastSigning = "LAST_SGIN_TIME";    // the midnight before

// What clients are told. They keep the lowest byte, and announce the achievement each time that the whole is
// kReached.
enum AchievementState { kBegun = 1, kReached = 2, kReachedBefore = 0x102 };

int countLevels(const Role& role)
{
    return role.level;
}

// Empty places hold "", so the worn pieces are the size of the array less the empty ones: 10
// places with 7 empty give 3.
int countWorn(const Role& role)
{
    return static_cast<int>(std::ssize(role.equipment) - std::ranges::count(role.equipment, ""));
}

int countFriends(const Role& role)
{
    return static_cast<int>(role.friends.size());
}

// Achievements that count what a role has or is. The others count what he does.
constexpr std::pair<int, int (*)(const Role&)> kStandings[] = {
    {103, countLevels}, {104, countLevels}, {105, powerOf}, {301, countWorn}, {401, countFriends}};

// False when it hasn't moved.
bool advance(const Realm& realm, Role& role, int id, int count)
{
    // The target comes from the table each time; an achievement without a positive one never moves
    // and gets no entry in the role.
    const int target = realm.achievements().cellToInt32(id, "tarvalue1");
    if (target <= 0)
        return false;
    Role::Achievement& achievement = role.achievements[id];
    // A reached achievement is frozen. Before that, progress may also fall, as when a friend is
    // removed. An equal count passes only if it meets the target, so that isReached still gets
    // set.
    if (achievement.isReached || (achievement.progress == count && count < target))
        return false;
    // Capped for display: with a target of 7, a count of 3 stores 3, and a count of 9 stores 7 and
    // marks it as reached.
    achievement.progress = std::min(count, target);
    achievement.isReached = count >= target;
    return true;
}

void sendAchievement(Player& player, int id)
{
    // at() throws without an entry, so this may only follow advance() returning true or a
    // successful find.
    const Role::Achievement& achievement = player.role.achievements.at(id);
    Cmd::tagUpdateAchievement update;
    update.id = id;
    // The rewarded state is tested first, as such an achievement is reached too. The lowest byte
    // of 0x102 is 2, so clients see it as reached but don't announce it again.
    update.state = achievement.isRewarded ? kReachedBefore : achievement.isReached ? kReached : kBegun;
    update.rewardTaken = achievement.isRewarded;
    update.stepCount = 1;
    update.points = player.role.achievementPoints;
    Cmd::tagUpdateAchievement::Step step{1, achievement.progress, achievement.isReached};
    player.send(RecordWriter(update).add(step));
}

void rewardAchievement(Player& player, int id)
{
    const auto found = player.role.achievements.find(id);
    if (found == player.role.achievements.end() || !found->second.isReached || found->second.isRewarded)
        return;
    // Marked before anything is given, so that a repeated call ends at the test above. The points
    // are added before sending, since the record carries the new total.
    found->second.isRewarded = true;
    player.role.achievementPoints += player.realm.achievements().cellToInt32(id, "achpoint");
    for (const char* coin : {"money", "gold"})
        player.give(coin, player.realm.achievements().cellToInt32(id, coin));
    sendAchievement(player, id);
}

void signIn(Player& player)
{
    const zConfigTable& days = player.realm.table("data/signinrewardlist.csv");
    if (player.number("SIGN_DAY"))
        return;
    constexpr int kCycle = 28;
    const uint32_t now = player.now();
    // Both this and the run's length must be read before the variables are overwritten below.
    // std::cmp_equal compares the values correctly even if their signedness differs.
    const bool hasSignedYesterday = std::cmp_equal(player.number(kLastSigning), midnightOf(now, -1));
    // Goes round from 1 to 28: a stored 0 gives day 1, 27 gives 28, and 28 gives 1 again. A missed
    // day doesn't reset it, unlike the run.
    const int day = player.number("S_DAY") % kCycle + 1;
    const int inARow = hasSignedYesterday ? player.number("C_SIGN_DAY") + 1 : 1;
    player.set("S_DAY", day);
    player.set("GET_S_DAY_" + std::to_string(day), 1);
    player.set(kLastSigning, static_cast<int>(midnightOf(now)));
    player.set("SIGN_DAY", 1);
    player.set("FC_SIGN_DAY", 1);
    player.set("C_SIGN_DAY", inARow);
    // Two rewards from the same table: one from the row of the day in the cycle, one from the row
    // of the run's length.
    player.give(days.cell(day, "GOODSNAME"), days.cellToInt32(day, "REWARDNUMBER"));
    player.give(days.cell(inARow, "SIGNGOODS"), days.cellToInt32(inARow, "SIGNNUMBER"));
    progress(player, kFirstSigning, 1);
    progress(player, kWeekOfSigning, inARow);
}

void giveGift(Player& player, Cmd::tagGetGift request)
{
    const zConfigTable& gifts = player.realm.table("data/giftbaglist.csv");
    const int id = request.gift;
    const std::string taken = "GIFT_" + std::to_string(id) + "_NUM";
    // A refused request changes nothing and gets no answer. The count of gifts taken is kept per
    // gift id in a variable such as "GIFT_3_NUM".
    if (player.number(taken) >= gifts.cellToInt32(id, "MAXGETTIME") ||
        player.role.level < gifts.cellToInt32(id, "NEEDPLAYERLEVEL"))
        return;
    player.add(taken);
    player.giveAll(gifts.cell(id, "GOODSNAMEANDNUM"));
    Cmd::tagGetGift answer;
    answer.gift = id;
    answer.result = Cmd::tagGetGift::kGiven;
    player.send(answer);
}

}  // namespace

void progress(Player& player, int id, int count)
{
    // Clients hear only of changes, which makes it cheap to call this repeatedly with the same
    // count.
    if (advance(player.realm, player.role, id, count))
        sendAchievement(player, id);
}

void countStandings(const Realm& realm, Role& role)
{
    // Results are dropped and nothing is sent, as the role isn't in the game yet.
    for (const auto& [id, count] : kStandings)
        advance(realm, role, id, count(role));
}

int rewardFactor(const Player& player, const char* table, int row)
{
    // tm_wday counts Sunday as 0, but here the week runs from 1 for Monday to 7 for Sunday.
    const int weekday = localTime(player.now()).tm_wday, today = weekday == 0 ? 7 : weekday;
    return NextRewardDay(player.realm.table(table).cell(row, "double"), today) == today ? 2 : 1;
}

void addRewardAnswers(GameServer& server)
{
    server.onCall("rewardsign", signIn);
    server.onCall("rewardAchievement", rewardAchievement);
    server.on<Cmd::tagGetGift>(giveGift);
    // Standings are polled, so code that changes a level, equipment or friends needn't report it
    // here.
    server.every(1000, [](Player& player) {
        for (const auto& [id, count] : kStandings)
            progress(player, id, count(player.role));
    });
}

}  // namespace host
