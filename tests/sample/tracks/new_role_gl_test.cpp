// What a new role finds in the first town, and how she grows.
#include <gmock/gmock.h>

#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_list.h"
#include "Classes/world/rules/tasks/task_rewards.h"
#include "Classes/world/scene/scene.h"
#include "host/server/offer_answers.h"
#include "host/server/stage_wins.h"
#include "tests/support/played_track.h"

// Only named as a template argument to IsPageOpen, so this declaration is enough without the
// page's header.
class CHelpSystemPage;

using testing::ElementsAre;
using testing::Field;

namespace {

class NewRole : public PlayedTrack {
protected:
    // A failed ASSERT in SetUp makes gtest skip the test body, so no test below runs on a role the
    // track couldn't create.
    void SetUp() override { ASSERT_TRUE(playFile("new_role.track")); }

    // A function counts as hers once its variable is above zero.
    static bool has(const char* function) { return GetMainPlayer()->GetVarInt(function) > 0; }
};

TEST_F(NewRole, GainsPowerAndFunctionsWithHerLevel)
{
    const CPlayer& player = *GetMainPlayer();
    // Read before the experience arrives, so the test pins the rise and not the power a new role
    // starts with.
    const int before = player.GetVarInt("PLAYER_POWER");
    play("server give exp 1440\nwait 300");
    EXPECT_EQ(player.GetLevel(), 5);
    // Reaching level 5 must add 4 * 250 = 1000.
    EXPECT_EQ(player.GetVarInt("PLAYER_POWER"), before + 4 * 250);
    EXPECT_TRUE(has("mainbar_hicon_3") && has("mainbar_vicon_3")) << "friends and mail";
    // The same variable is checked again after the larger gift, which proves that it is the growth
    // that sets it.
    EXPECT_FALSE(has("mainbar_hicon_5"));
    play("server give exp 100000\nwait 300");
    EXPECT_TRUE(has("mainbar_hicon_5")) << "sprites";
}

TEST_F(NewRole, HasWinsCountedInHerFirstSevenDays)
{
    // The first three are task ids, while the last is a state, compared with the state field like
    // the taskItem constants.
    constexpr int kOnce = 290002, kTwice = 290004, kTomorrow = 290007, kNotYetOpen = 7;
    const auto& tasks = GetMainPlayer()->m_tasks.sevenDay;
    EXPECT_EQ(tasks.at(kOnce).state, taskItem::kAccepted);
    // No fight is played: the win is noted directly on the server's player, whose visited scene is
    // set first. That one win finishes kOnce, but leaves kTwice accepted with a progress of 1.
    server().forPlayers([](host::Player& player) {
        player.visit.scene = 1002;
        host::noteWin(player, 3);
    });
    play("wait 300");
    EXPECT_EQ(tasks.at(kOnce).state, taskItem::kFinished);
    EXPECT_EQ(tasks.at(kTwice).state, taskItem::kAccepted);
    EXPECT_EQ(tasks.at(kTwice).progress, 1);
    EXPECT_EQ(tasks.at(kTomorrow).state, kNotYetOpen);

    // Both are handed in, but only kOnce is finished. The request for kTomorrow must change
    // nothing, neither now nor for the day on which it opens.
    server().forPlayers([](host::Player& player) {
        host::handInSevenDaysTask(player, kOnce);
        host::handInSevenDaysTask(player, kTomorrow);
    });
    play("wait 300");
    EXPECT_EQ(tasks.at(kOnce).state, taskItem::kHandedIn);
    EXPECT_EQ(tasks.at(kTomorrow).state, kNotYetOpen);
    // No further win is noted, so kTomorrow has to turn up finished by the passing of 24 hours
    // alone.
    play("server later 24\nwait 2500");
    EXPECT_EQ(tasks.at(kTomorrow).state, taskItem::kFinished);
}

TEST_F(NewRole, IsAVipFromHerSecondDayOn)
{
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetVipLevel(), 0);
    // The levels expected after one, two and three days. The repeated 2 shows that the third day
    // raises it no further.
    for (const int level : {1, 2, 2}) {
        play("server later 24\nwait 2500");
        EXPECT_EQ(player.GetVipLevel(), level);
    }
}

// A touch beside an arrow waves it away, and still opens a talk. The arrow comes again after 15 seconds.
TEST_F(NewRole, IsLedToTasksOnlyAndNeverOverAQuestion)
{
    // Waits of 20 seconds outlast the 15 after which an arrow comes again. A shorter wait would
    // find no arrow even where one is due, and the check would prove nothing.
    play("wait 2500\ntap 970 390\nuntil npctalkboxpage.xml\nwait 20000");
    EXPECT_FALSE(GetTouchGuide().m_bGuideState) << "the storyteller only chats";

    play("press npctalkboxpage.xml 1000\ngone npctalkboxpage.xml\nwait 20000");
    play("tap 427 390\nuntil npctalkboxpage.xml\nwait 500\ntap 568 500\nwait 300");
    // The question is left open for the whole wait, so an arrow that ignored it would have had
    // time to show.
    play("key back\nuntil msgboxpage.xml\nwait 20000");
    EXPECT_FALSE(GetTouchGuide().m_bGuideState);

    // With the question answered and the system page left, the same wait must now bring the arrow.
    // This also shows that the checks before it didn't pass merely because guiding had stopped for
    // good.
    play("press msgboxpage.xml 1003\ngone msgboxpage.xml\npress systempage.xml 1000\nwait 20000");
    EXPECT_TRUE(GetTouchGuide().m_bGuideState) << "the lamp keeper still offers her task";

    play("server cut\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 5000");
    EXPECT_TRUE(GetTouchGuide().m_bGuideState) << "and still does on the next link";
}

TEST_F(NewRole, LearnsWhatToDoUntilTheNextTask)
{
    // ElementsAre allows no extra entries: task 1000 has to be the only one listed.
    EXPECT_THAT(ListTasks(*GetMainPlayer()), ElementsAre(Field(&ListedTask::id, 1000)));
    play("server call touch_activity 3\nwait 200\nserver call touch_activity 16\nwait 500");
    EXPECT_TRUE(IsPageOpen<CHelpSystemPage>());
}

TEST_F(NewRole, HearsNothingOfWhatWasSaidWhileSheWasMade)
{
    EXPECT_TRUE(GetPage<CChatRoomPage>()->GetHistory().Get(Cmd::kChatSystem).lines.empty());
}

TEST_F(NewRole, IsPaidForABountyWhatTheBoardAndTheTaskPageTell)
{
    // A reference into the server's own role, so the state written below is what the server sees
    // when the bounty is handed in. The index needs at least three bounties.
    host::Role::Errand& bounty = realm().player()->bounties[2];
    // The expected sum is taken from the reward rules by id and stars, then compared with the list
    // of goods and with what is really paid.
    const int money = GetBountyRewards(bounty.id, bounty.stars).money;
    EXPECT_STREQ(ListBountyGoods(bounty.id, bounty.stars).at(0).key, "money");
    EXPECT_EQ(ListBountyGoods(bounty.id, bounty.stars).at(0).count, money);

    // Finished by hand, since the test is about the payment and not about the errand.
    bounty.state = taskItem::kFinished;
    const unsigned before = GetMainPlayer()->GetMoney();
    GetMainPlayer()->ExcuteScriptFunction("s_shelloutquest", bounty.id);
    play("wait 300");
    EXPECT_EQ(GetMainPlayer()->GetMoney(), before + money);
}

TEST_F(NewRole, LearnsToFeedSpiritsFromTheHerbalist)
{
    constexpr int kRunning = 1006, kBeforeIt = 1009, kFeeding = 1100;
    CPlayer& player = *GetMainPlayer();
    // Experience and the branch variable are set before the talk, so that they have reached the
    // client when the herbalist is clicked.
    play("server give exp 100000\nserver set taskbranch1009_var 1\nwait 300");
    play("tap 568 100\nwait 300");  // waves the arrow away
    // The running main task is put on the client and the completed one on the server. Each side is
    // changed by itself here, as neither assignment sends anything.
    player.m_tasks.main = {.id = kRunning, .state = taskItem::kAccepted};
    realm().player()->doneTasks.insert(kBeforeIt);

    // The main task, which is hers too, is still running.
    GetCurrentScene()->FindNpcByOriname("herbalist")->OnClickedByPlayer();
    play(
        "until npctalkboxpage.xml\nwait 400\npress npctalkboxpage.xml 2000\ngone npctalkboxpage.xml\nwait "
        "300");
    // The talk alone finishes the feeding task. It is handed in afterwards by the script, and the
    // ten goods are counted only once the answer has had time to arrive.
    EXPECT_EQ(player.GetTaskState(kFeeding), taskItem::kFinished);
    player.ExcuteScriptFunction("s_shelloutquest", kFeeding);
    play("wait 300");
    EXPECT_EQ(player.GetTaskState(kFeeding), taskItem::kHandedIn);
    EXPECT_EQ(player.GetGoodsAmountInBags("jinglingkouliang1"), 10);
}

TEST_F(NewRole, IsLedToTheStagesForWhichAGiftWaits)
{
    OpenPage<CGiftBagListPage>(2, 2);
    // There is no EXPECT here: the track's last step, waiting for customsselectpage.xml, is what
    // the tap has to satisfy.
    play("until giftbaglistpage.xml\nwait 300\ntap 986 418\nuntil customsselectpage.xml");
}

}  // namespace
