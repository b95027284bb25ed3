/*
 * Drives the pages that show another player, the main player's attributes, gem combining and
 * picked-up goods. Each test first plays a track to get a player into the world, then mixes screen
 * steps with direct calls to pages and checks the result on the client. For picked-up goods the
 * server's functions are replaced by recorders, so the test sees exactly what the page asks for.
 */
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/freshroleattributepage.h"
#include "Classes/screens/bag/gemcombining.h"
#include "Classes/screens/bag/getitempage.h"
#include "Classes/screens/bag/playersinfopage.h"
#include "Classes/screens/bag/propertycontrastpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "host/server/game_server.h"
#include "tests/support/played_track.h"

namespace {

using testing::_, testing::ElementsAre, testing::HasSubstr;

class OtherPlayerTrack : public PlayedTrack {
protected:
    // Searches by name alone, with 0 passed as the id.
    static void ask(const char* name) { RequestPlayerInfoByIdAndType(0, name, Cmd::tagSearchPlayer::kShow); }
    // Reads the name from the page's own control, so it tells what is on the screen and not what
    // was last asked for.
    static std::string shownName()
    {
        return GetPage<CPlayersinfoPage>()->Get<ga::ui::Control>(2001).GetWindowText();
    }
};

TEST_F(OtherPlayerTrack, HisCardLeadsToTheComparisons)
{
    ASSERT_TRUE(playFile("other_player.track"));
    EXPECT_FALSE(IsPageOpen<CPlayersinfoPage>());

    ask("没有此人");
    // Gives an answer time to arrive, as nothing visible would mark its coming.
    play("wait 500");
    EXPECT_FALSE(IsPageOpen<CPlayersinfoPage>());

    ask("燕小七");
    play("until playersinfopage.xml");
    ask("陆青崖");
    // The second answer is given time to arrive while the first card is still open. Reading the
    // name at once would prove nothing.
    play("wait 500");
    EXPECT_EQ(shownName(), "燕小七") << "whoever arrives meanwhile doesn't replace him";
}

// Three that nothing in the game opens, but other worlds' scripts can.
TEST_F(OtherPlayerTrack, ThePanelDescribesTheMainPlayer)
{
    ASSERT_TRUE(playFile("veteran.track"));
    auto& panel = *GetPage<CFreshRoleAttributePage>();
    panel.Open();
    play(
        "wait 500\nshot build/tracks/other_player/panel.png\npress freshroleattributepage.xml 3001\nwait "
        "200\n"
        "shot build/tracks/other_player/explained.png");
    // What he takes off leaves its slot.
    play("press freshroleattributepage.xml 2013\nuntil equipgooddescpage.xml");
    EXPECT_TRUE(panel.IsVisible());
}

TEST_F(OtherPlayerTrack, GemsOfAKindAreCombined)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server give red_stone 3\nwait 4500");
    const CPlayer& player = *GetMainPlayer();
    // Taken before the page opens, so only the cost of combining is measured.
    const unsigned money = player.GetMoney();
    GetPage<CGemcombiningpage>()->Open(player.GetGoodsByOriName("red_stone")->GetUUID());
    play(
        "wait 200\npress gemcombining.xml 3002\nwait 300\nshot build/tracks/other_player/gem_list.png\n"
        "press gemcombining.xml 3002\npress gemcombining.xml 6000\nwait 200\n"
        "shot build/tracks/other_player/gems.png\npress gemcombining.xml 6001\nwait 700\n"
        "shot build/tracks/other_player/combined.png\nwait 450\n"
        "shot build/tracks/other_player/flying_gem.png\nwait 1050\npress gemcombining.xml 1003\n"
        "gone gemcombining.xml");
    // All three stones are used up for one gongjishi1, at a price of 10,000.
    EXPECT_EQ(player.GetGoodsAmountInBags("red_stone"), 0);
    EXPECT_EQ(player.GetGoodsAmountInBags("gongjishi1"), 1);
    EXPECT_EQ(player.GetMoney(), money - 10'000);
}

TEST_F(OtherPlayerTrack, WhatWasPickedUpIsDraggedOut)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server set p_pickupnumber 4\nwait 200");
    std::vector<std::string> asked;
    // Each handler keeps its own copy of the function's name, since it is called long after its
    // turn of the loop. The name is put before the text, so one list shows both which function was
    // asked and with what.
    for (const std::string function : {"delpickupgoods", "inlargepickupgoods"})
        server().setFunction(function, [&asked, function](host::GameLink&, const std::string& text) {
            asked.push_back(function + text);
            return "";
        });
    CPlayer& player = *GetMainPlayer();
    auto& page = *GetPage<CGetItemPage>();
    page.Open();
    // The uuid is built from the key, so both moonlights are "dropped-moonlight". The second is
    // taken for the same thing, and three calls leave 2 goods.
    for (const char* key : {"iron_sword", "moonlight", "moonlight"})
        player.AddGoods2PickUP(
            std::string(R"({"origname": ")") + key + R"(", "uuid": "dropped-)" + key +
            R"(", "propertyarray": [{"pid": 2, "pvalue": 1}, {"pid": 101, "pvalue": 1}]})");
    EXPECT_EQ(player.GetPickUPGoodsNumber(), 2);
    play(
        "wait 400\nshot build/tracks/other_player/falling.png\nwait 1500\ndown 391 133\nmove 420 260\n"
        "wait 100\nshot build/tracks/other_player/dragged.png\nup\nwait 200");
    // Exactly one request may have been made, and for the moonlight, not for the sword that was
    // added before it.
    EXPECT_THAT(asked, ElementsAre(HasSubstr("dropped-moonlight")));
    // Held for a whole second to show that a long press doesn't repeat the request.
    play("down 601 133\nwait 1000\nup\nwait 200");
    EXPECT_THAT(asked, ElementsAre(_, HasSubstr("inlargepickupgoods"))) << "one slot a press";
}

}  // namespace
