// The stage from its first wave to the cards, played from the screen.
#include <gmock/gmock.h>

#include <algorithm>
#include <string_view>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/fight.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/screens/stages/results/copyactivitytallypage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "host/server/game_link.h"
#include "platform/files.h"
#include "tests/support/played_track.h"

using testing::ElementsAre;

// IsPageOpen takes the page as a template argument and nothing here touches its members, so the
// bare declaration is enough.
class CFailPage;

namespace {

using Settlement = PlayedTrack;

// The track plays the whole stage. The checks then hold the client's player against the server's
// role, so a reward that is shown but not booked, or booked but not shown, fails.
TEST_F(Settlement, PaysWhatItsCardsShow)
{
    ASSERT_TRUE(playFile("settlement.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);

    // Loot, the first win and a card have come; a relive was paid for, and no second card.
    constexpr int kPacked = 30;
    const CPlayer& player = *GetMainPlayer();
    const host::Role& role = *realm().player();
    EXPECT_EQ(player.GetGold(), 5u);
    EXPECT_EQ(role.purse.money, player.GetMoney());
    EXPECT_TRUE(role.variables.contains("DW_MONEY_RELIVE_NUM"));
    EXPECT_EQ(player.GetGoodsAmountInBags("plum_wine"), 1);
    // A lower bound: 32 or more will do, while gold, wine and moonlight have to match exactly.
    EXPECT_GE(player.GetGoodsAmountInBags("dew"), kPacked + 2);
    EXPECT_EQ(player.GetGoodsAmountInBags("moonlight"), kPacked);

    // These are the rows of all the pick requests the server got. ElementsAre(1) wants exactly one
    // request, for row 1, so a second card fails as much as a wrong one.
    std::vector<int> picks;
    for (const auto& pick : sent<Cmd::tagPickCard>())
        picks.push_back(pick.row);
    EXPECT_THAT(picks, ElementsAre(1));
}

// What the sample's stage doesn't use: counted things, large numbers, a trial's goals, and an enemy's bar.
TEST_F(Settlement, ShowsWhatServerAndScriptsCount)
{
    // Progress goes past its target on purpose, 12 of 10, and both records carry the same text, so
    // the second continues the count that the first began.
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 500");
    constexpr int kCoins = 60001;
    server().forPlayers([](host::GameLink& link) {
        Cmd::tagStartRecountingDown start{};
        start.seconds = 25;
        start.target = 10;
        start.textId = kCoins;
        link.send(start);
        Cmd::tagRefreshRecountingDown count{};
        count.progress = 12;
        count.target = 10;
        count.textId = kCoins;
        link.send(count);
    });
    // ExecuteString gives 0 when the script ran through, which turns an assert inside the Lua text
    // into a check of this test.
    const auto runs = [](const std::string& lua) { return GetPublicScript()->ExecuteString(lua) == 0; };
    // The count of 13000 must outlast the first two waits, 600 and 6000, and be over after the
    // third: 600 + 6000 + 7000 = 13600.
    ASSERT_TRUE(runs("SetTongTianTaTimeDaoShu(true, 13000, 1001) assert(not GetIsEndDaoShu())"));
    GetWorldUi().OnFoeMet(*GetMainPlayer());
    play("wait 600\nshot build/tracks/settlement/counted.png");
    // The server's 25 seconds less the 600 ms just played leave 24400. The 200 either way allow
    // for the time that commands and frames take.
    EXPECT_NEAR(GetCurrentScene()->GetSceneTime(), 24'400, 200);
    EXPECT_TRUE(runs("SetFlashScreen(500)"));
    play("wait 6000\nshot build/tracks/settlement/last_seconds.png\nwait 7000");
    EXPECT_TRUE(runs("assert(GetIsEndDaoShu())"));
}

// His friends win while he lies dead. That is his, too, whether he rises again or not.
TEST_F(Settlement, WaitsForWhoeverHasFallen)
{
    // Each round enters the stage afresh, and the server kills him there. The track goes on when
    // the page that offers a new life is open.
    constexpr const char* kFall =
        "server scene 1001\narrive\nwait 500\nserver kill\nuntil failpage.xml\nwait 400\n";
    const std::string rises = "press failpage.xml 2000\n", givesUp = "press failpage.xml 2001\n", saysNothing;
    // Written before the track starts, so that the client finds it when it reads its tables. Its
    // one row is for stage 1001, the one that kFall enters.
    ASSERT_TRUE(platform::files::write(
        platform::files::downloadFolder() + "data/relivecost.csv",
        "costs\nID,escapepunishtime,relivenum,freenum,moneynum,basemoney\n1001,60,-1,0,-1,50\n"));
    ASSERT_TRUE(playFile("veteran.track"));
    for (const std::string& answer : {rises, givesUp, saysNothing}) {
        SCOPED_TRACE(answer);
        play(kFall);
        // The victory comes while he is still dead and before he has answered. The countdown may
        // open after the answer, or, when he says nothing, by itself within the 40 that the track
        // allows.
        ASSERT_EQ(GetPublicScript()->ExecuteString("OpenDaoshuOver(3)"), 0);
        play(answer + "until daojishipage.xml 40\nwait 700\nshot build/tracks/settlement/won_by_friends.png");
        play("until scorepage.xml\nwait 7000\ntap 568 60\ntap 568 60\nwait 1500");
        play("press scorepage.xml 10001\nwait 3700\npress scorepage.xml 20000\narrive");
        // Every round has to end back in scene 1000, or the next one would not enter the stage
        // anew.
        EXPECT_EQ(GetCurrentSceneID(), 1000);
    }
    // The search goes over the raw bytes of all requests from the three rounds. An empty range
    // means that the text wasn't found.
    constexpr std::string_view kFled = "notifyCheckPunish";
    for (const auto& request : server().requests())
        EXPECT_TRUE(std::ranges::search(request, kFled).empty());

    // But not in the next fight.
    play(kFall);
    // This victory is left unanswered. He enters the stage again, falls and rises, and must then
    // be alive with no countdown left over from the fight before.
    ASSERT_EQ(GetPublicScript()->ExecuteString("OpenDaoshuOver(3)"), 0);
    play(kFall + rises + "gone failpage.xml\nwait 500");
    EXPECT_NE(GetMainPlayer()->GetHP(), 0u);
    EXPECT_FALSE(IsPageOpen<CDaojishiPage>());
}

TEST_F(Settlement, AsksNobodyToBuyALifeWhoFallsWhenAllIsWon)
{
    const auto falls = [] { GetMainPlayer()->LoseAllHP(nullptr, true); };
    // Waits nine seconds and clears the stage, again and again, until the number of waves reaches
    // the stage's total. It returns right after the last blow, before any page has opened, and the
    // cases below depend on that moment.
    const auto winsStage = [this] {
        play("server scene 1001\narrive\nwait 500");
        const CScene& stage = *GetCurrentScene();
        while (stage.GetCurRefreshNum() < stage.GetCurSceneRefresh()) {
            play("wait 9000");
            GetCurrentScene()->KillAllMonster();
        }
    };
    ASSERT_TRUE(playFile("veteran.track"));
    winsStage();
    falls();
    play("wait 100");
    EXPECT_FALSE(IsPageOpen<CFailPage>()) << "the last blow has just fallen";
    play("until scorepage.xml\nwait 8000");
    EXPECT_FALSE(IsPageOpen<CFailPage>());

    winsStage();
    play("until daojishipage.xml");
    falls();
    play("wait 100");
    EXPECT_FALSE(IsPageOpen<CFailPage>()) << "the seconds to the settlement are counted down";
    play("until scorepage.xml");

    // A script may let the fight go on.
    winsStage();
    // Here he falls after the win but no settlement follows. The offer is held back for more than
    // 9 seconds and must have come by 9 + 4 = 13.
    play("server deaf");
    falls();
    play("wait 9000");
    EXPECT_FALSE(IsPageOpen<CFailPage>());
    play("wait 4000");
    EXPECT_TRUE(IsPageOpen<CFailPage>());
}

// A script can open it without saying how the fight went.
TEST_F(Settlement, HidesNoDefeatWhenItSaysNothing)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 500");
    // Opened by itself, with no result given. The wait for failpage.xml is the whole check: his
    // death must still bring that page up.
    OpenPage<CCopyActivityTallyPage>();
    play("server kill\nuntil failpage.xml");
}

// Whoever lacks the money for a second card gets no other chance.
TEST_F(Settlement, DealsCardsWithoutAFight)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server set money 10");
    server().forPlayers([](host::GameLink& link) {
        Cmd::tagUpdateLottery lottery{};
        lottery.cards.priceKind = Cmd::tagCardSet::kForMoney;
        // One more than the 10 he has, so the second card is just out of reach.
        lottery.cards.price = 11;
        for (int i = 0; i < 4; ++i) {
            // The cards carry the largest 32-bit amount and names of goods that need not exist,
            // and the third of the first row differs in its flag. The page has to show them all
            // the same.
            lottery.cards.first[i] = {i != 2, 0xFFFFFFFF, "ember"};
            lottery.cards.second[i] = {1, 1, "nothing known"};
        }
        link.send(lottery);
    });
    play("until scorepage.xml\nwait 100\ntap 262 419\nwait 900\npress scorepage.xml 10003\nwait 2000");
    CSorcePage& page = *GetPage<CSorcePage>();
    EXPECT_TRUE(page.IsOpenPtCard());
    EXPECT_FALSE(page.IsOpenGoldCard());
    play("press scorepage.xml 10004\nwait 100\nshot build/tracks/settlement/lottery.png");
    EXPECT_TRUE(page.IsOpenGoldCard());
    // Now 100 would pay for a card at 11, but the second row has been turned over already. The
    // press must send nothing, which leaves the one pick from before.
    play("server set money 100\nwait 100\npress scorepage.xml 10005\nwait 500");
    EXPECT_EQ(sent<Cmd::tagPickCard>().size(), 1u);
}

}  // namespace
