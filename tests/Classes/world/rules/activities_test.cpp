// What the server announces, and when the day's activities are open.
#include "Classes/world/rules/tasks/activities.h"

#include <gmock/gmock.h>

#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activity_feed.h"
#include "Classes/world/rules/tasks/daily_activities.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;
using testing::Field;

namespace {

// Copies one member out of each entry, in list order, so that a matcher can compare the whole
// column. The reference and const are stripped because a vector needs a plain value type.
template <class List, class Member>
auto all(const List& list, Member member)
{
    std::vector<std::remove_cvref_t<decltype(list.front().*member)>> values;
    for (const auto& entry : list)
        values.push_back(entry.*member);
    return values;
}

// 1: noon to 14:00, and 19:00 to 21:30. 2: until after midnight. 3: only before 15:00, with an empty second
// span.
constexpr const char* kHelp =
    "ID,category,typeicon,activitytime,begintime,endtime,openlevel,star,power,howmaynumber\n"
    "1,1,7,1,12@30:19@0,14@0:21@30,1,1,0,\n"
    "2,1,8,1,8@0:22@0,9@0:1@15,1,1,0,\n"
    "3,1,9,1,6@0:0@0,7@0:0@0,1,1,0,\n"
    "4,1,10,1,,,30,1,0,";

TEST(DailyActivities, AreOpenByTheServersTimeToTheMinute)
{
    TestWorld world({{"data/helpfunction.csv", table(kHelp)}});
    // One level short of what entry 4 asks for, so type 10 is expected at no time below.
    world.player().SetRoleLevel(29);
    // The first and last minute both belong to a span: 14:00 is open, 14:01 is not. At 0:00 type 8
    // is open through its span from 22:00 to 1:15, while the empty second span of type 9, from
    // 0:00 to 0:00, opens nothing.
    const struct {
        int hour, minute;
        std::vector<int> open;  // types
    } kTimes[] = {
        {23, 59, {8}}, {0, 0, {8}},  {1, 15, {8}}, {1, 16, {}},   {5, 59, {}},   {6, 0, {9}},  {7, 0, {9}},
        {7, 1, {}},    {8, 0, {8}},  {12, 29, {}}, {12, 30, {7}}, {13, 10, {7}}, {14, 0, {7}}, {14, 1, {}},
        {15, 0, {}},   {18, 59, {}}, {19, 0, {7}}, {21, 30, {7}}, {21, 31, {}},  {22, 0, {8}},
    };
    for (const auto& time : kTimes) {
        tm now{};
        now.tm_hour = time.hour;
        now.tm_min = time.minute;
        std::vector<int> open;
        for (const HelpEntry& entry : ListHelpEntries(world.player(), &now)) {
            if (entry.isAvailable)
                open.push_back(entry.type);
        }
        EXPECT_EQ(open, time.open) << time.hour << ':' << time.minute;
    }
    // Without a time the first three entries count as open, and the one barred by level is sorted
    // behind them.
    EXPECT_EQ(ListHelpEntries(world.player(), nullptr).back().type, 10)
        << "while the time isn't known, only levels count";
}

TEST(DailyActivities, EndWithTheDaysTries)
{
    // The second one names its activity in GBK.
    TestWorld world({{"data/helpfunction.csv", table("ID,category,typeicon,howmaynumber\n1,1,7,赏金任务\n"
                                                     "2,1,8,\xBB\xFA\xB9\xD8\xB3\xC7\n3,1,30,\n4,1,31,")}});
    CPlayer& player = world.player();
    // Both helpers build the list anew on each call, so they see the variables saved just before.
    const auto types = [&] { return all(ListHelpEntries(player, nullptr), &HelpEntry::type); };
    const auto areAvailable = [&] { return all(ListHelpEntries(player, nullptr), &HelpEntry::isAvailable); };
    player.SaveVarInt("HUNTTASK_BUY", 2);
    player.SaveVarInt("HUNAT_TASK_COUNT", 11);
    player.SaveVarInt("DW_MUTONG_TODAY_NUM", 2);
    EXPECT_THAT(types(), ElementsAre(7, 8)) << "others have no group";
    EXPECT_THAT(areAvailable(), ElementsAre(true, true));
    // With 2 under HUNTTASK_BUY, 11 tries leave one and 12 leave none. The used-up entry then
    // moves behind the one still open.
    player.SaveVarInt("HUNAT_TASK_COUNT", 12);
    EXPECT_THAT(types(), ElementsAre(8, 7));
    EXPECT_THAT(areAvailable(), ElementsAre(true, false));
    // The other activity ends at its third try.
    player.SaveVarInt("DW_MUTONG_TODAY_NUM", 3);
    EXPECT_THAT(areAvailable(), ElementsAre(false, false));
}

// The announcements live in one object shared by the whole program. The destructor empties it, or
// those of one test would show up in the next.
class AnnouncedActivities : public testing::Test {
protected:
    ~AnnouncedActivities() override { GetActivities() = {}; }

    // Returns the stored entry itself, so a test can change a single field afterwards. Announcing
    // the same id again overwrites the first.
    static tagActivityC& announce(int id, const std::string& xml)
    {
        tagActivityC& activity = GetActivities().m_mapActivity[id];
        activity.id = id;
        activity.startTime = "2015-10-01 00:00:00";
        activity.xml = xml;
        activity.isEnabled = true;
        return activity;
    }
    // The id written here is the one that lists and reward variables use; it is separate from the
    // id under which the text is announced.
    static std::string rewarding(int id, int showLevel, const char* rewards = "")
    {
        return "<a><activity type='1' id='" + std::to_string(id) + "' showlevel='" +
               std::to_string(showLevel) + "'>" + rewards + "</activity></a>";
    }

    TestWorld world_{{"data/goods.csv", table("ID,index\ndew,1")}};
};

TEST_F(AnnouncedActivities, OneThatIsBrokenCostsNoOther)
{
    announce(1, rewarding(1, 5, "<reward rewardid='3'><rewardcontent name='dew' count='2'/></reward>"));
    // The map grows by one each time, so these ids run from 101 to 110 and none replaces another.
    for (const char* broken : {"", "<", "<a", "<a><activity type='1' id='2'>", "</a>", "<a/>", "\xFF\xFE<a/>",
                               "<a><other/></a>", "<a><activity/></a>", "<a><activity type='x'/></a>"})
        announce(100 + static_cast<int>(GetActivities().m_mapActivity.size()), broken);
    announce(900, rewarding(900, 9));
    // This one and the next have the highest showlevel, so either would head the list if it were
    // let through.
    announce(901, rewarding(901, 99)).isEnabled = false;
    announce(902, rewarding(902, 99)).minLevel = 99;

    EXPECT_THAT(all(ListActivities(world_.player()), &RewardingActivity::id), ElementsAre(900, 1));
    // The name is made of the activity's id and the reward's id. A reward to claim lifts activity
    // 1, with showlevel 5, above 900, with showlevel 9.
    world_.player().SaveVarInt("ACTIVITY_1_3_REWARDS", kRewardToClaim);
    const std::vector<RewardingActivity> list = ListActivities(world_.player());
    EXPECT_THAT(all(list, &RewardingActivity::id), ElementsAre(1, 900)) << "what can be claimed comes first";
    EXPECT_EQ(list[0].startDate, "2015-10-01");
    EXPECT_EQ(list[0].endDate, "");
    EXPECT_THAT(list[0].rewards[0].goods, ElementsAre(Field(&Goods::count, 2)));
}

TEST_F(AnnouncedActivities, EachRewardForChargingBelongsToItsOwn)
{
    // The ids inside the text, 7 and 8, differ from the announced 1 and 2, and the reward numbers
    // run against them. Sorting goes by reward, so activity 8 comes first, and each variable must
    // keep its own activity's id.
    announce(1, "<a><activity type='2' id='7'><reward rewardid='2'/></activity></a>");
    announce(2, "<a><activity type='2' id='8'><reward rewardid='1'/></activity></a>");
    const DailyCharge charge = GetDailyCharge(world_.player());
    EXPECT_THAT(all(charge.rewards, &ActivityReward::activity), ElementsAre(8, 7));
    EXPECT_THAT(all(charge.rewards, &ActivityReward::variable),
                ElementsAre("ACTIVITY_8_1_REWARDS", "ACTIVITY_7_2_REWARDS"));
}

TEST_F(AnnouncedActivities, NoticesEndAtAnotherKindAndMayLoseTheirButtons)
{
    using enum GameNotice::Part::Kind;
    // Each textcontent becomes a part of its own and the picture yields none, so a whole notice
    // has four parts.
    const std::string notice =
        "<activity><content type='str'><textcontent desc='a'/><textcontent desc='b'/></content>"
        "<content type='picture'/><content type='goods'><goods/></content><content "
        "type='button'/></activity>";
    // Reading stops at the activity of type 1, so the third notice is never listed.
    announce(1, "<a>" + notice + notice + "<activity type='1'/>" + notice + "</a>");
    tagActivityC& other = announce(2, "<a>" + notice + "</a>");
    // The higher order puts this one first, and its lock variable, set to 1 below, removes the
    // button.
    other.order = 7;
    other.lockVariable = "done";
    world_.player().SaveVarInt("done", 1);

    const std::vector<GameNotice> list = ListNotices(world_.player());
    EXPECT_THAT(all(list, &GameNotice::id), ElementsAre(2, 1, 1));
    EXPECT_THAT(all(list[0].parts, &GameNotice::Part::kind), ElementsAre(kText, kText, kGoods));
    EXPECT_THAT(all(list[1].parts, &GameNotice::Part::kind), ElementsAre(kText, kText, kGoods, kButton));
}

}  // namespace
