// Signing in, achievements and gift bags.
#include <algorithm>
#include <ctime>
#include <memory>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/net/records/daily.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kFirstSigning = 101, kWeekOfSigning = 102;  // achievements
constexpr const char* kLastSigning = "LAST_SGIN_TIME";    // the midnight before

void sendAchievement(GameLink& link, const Role& role, int id)
{
    const Role::Achievement& achievement = role.achievements.at(id);
    Cmd::tagUpdateAchievement update;
    update.id = id;
    update.state = achievement.isReached ? 2 : 1;
    update.rewardTaken = achievement.isRewarded;
    update.stepCount = 1;
    update.points = role.achievementPoints;
    Cmd::tagUpdateAchievement::Step step{1, achievement.progress, achievement.isReached};
    link.send(RecordWriter(update).add(step));
}

void rewardAchievement(GameLink& link, Realm& realm, int id)
{
    Role* role = realm.player();
    const auto found = role ? role->achievements.find(id) : std::map<int, Role::Achievement>::iterator();
    if (!role || found == role->achievements.end() || !found->second.isReached || found->second.isRewarded)
        return;
    found->second.isRewarded = true;
    role->achievementPoints += realm.achievements().cellToInt32(id, "achpoint");
    for (const char* coin : {"money", "gold"})
        give(link, realm, coin, realm.achievements().cellToInt32(id, coin));
    sendAchievement(link, *role, id);
}

void signIn(GameLink& link, Realm& realm, const zConfigTable& days)
{
    Role* role = realm.player();
    if (!role || numberOf(*role, "SIGN_DAY"))
        return;
    constexpr int kCycle = 28;
    const uint32_t now = link.time().calendar();
    const bool hasSignedYesterday = std::cmp_equal(numberOf(*role, kLastSigning), midnightOf(now, -1));
    const int day = numberOf(*role, "S_DAY") % kCycle + 1;
    const int inARow = hasSignedYesterday ? numberOf(*role, "C_SIGN_DAY") + 1 : 1;
    setVariable(link, realm, "S_DAY", day);
    setVariable(link, realm, "GET_S_DAY_" + std::to_string(day), 1);
    setVariable(link, realm, kLastSigning, static_cast<int>(midnightOf(now)));
    setVariable(link, realm, "SIGN_DAY", 1);
    setVariable(link, realm, "FC_SIGN_DAY", 1);
    setVariable(link, realm, "C_SIGN_DAY", inARow);
    give(link, realm, days.cell(day, "GOODSNAME"), days.cellToInt32(day, "REWARDNUMBER"));
    give(link, realm, days.cell(inARow, "SIGNGOODS"), days.cellToInt32(inARow, "SIGNNUMBER"));
    progress(link, realm, kFirstSigning, 1);
    progress(link, realm, kWeekOfSigning, inARow);
}

void giveGift(GameLink& link, Realm& realm, const zConfigTable& gifts, int id)
{
    const Role* role = realm.player();
    const std::string taken = "GIFT_" + std::to_string(id) + "_NUM";
    if (!role || numberOf(*role, taken) >= gifts.cellToInt32(id, "MAXGETTIME") ||
        role->level < gifts.cellToInt32(id, "NEEDPLAYERLEVEL"))
        return;
    addToVariable(link, realm, taken);
    giveAll(link, realm, gifts.cell(id, "GOODSNAMEANDNUM"));
    Cmd::tagGetGift answer;
    answer.gift = id;
    answer.result = Cmd::tagGetGift::kGiven;
    link.send(answer);
}

}  // namespace

void progress(GameLink& link, Realm& realm, int id, int count)
{
    Role* role = realm.player();
    const int target = realm.achievements().cellToInt32(id, "tarvalue1");
    if (!role || target <= 0)
        return;
    Role::Achievement& achievement = role->achievements[id];
    if (achievement.isReached)
        return;
    achievement.progress = std::min(count, target);
    achievement.isReached = count >= target;
    sendAchievement(link, *role, id);
}

int rewardFactor(const GameLink& link, const char* table, int row)
{
    const std::time_t now = link.time().calendar();
    const int weekday = std::localtime(&now)->tm_wday, today = weekday == 0 ? 7 : weekday;
    return NextRewardDay(zConfigTable(readTable(table)).cell(row, "double"), today) == today ? 2 : 1;
}

void addRewardAnswers(GameServer& server, Realm& realm)
{
    const auto days = std::make_shared<zConfigTable>(readTable("data/signinrewardlist.csv"));
    server.setFunction("rewardsign", [&realm, days](GameLink& link, const std::string&) {
        signIn(link, realm, *days);
        return "";
    });
    server.setFunction("rewardAchievement", [&](GameLink& link, const std::string& text) {
        rewardAchievement(link, realm, static_cast<int>(Json::parse(text).at(0).number()));
        return "";
    });
    const auto gifts = std::make_shared<zConfigTable>(readTable("data/giftbaglist.csv"));
    server.setAnswer(Request::Extended, 280, [&realm, gifts](GameLink& link, const RecordReader& request) {
        giveGift(link, realm, *gifts, request.as<Cmd::tagGetGift>().gift);
    });
}

}  // namespace host
