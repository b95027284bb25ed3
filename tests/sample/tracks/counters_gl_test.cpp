/*
 * Buys in the shops by scripted taps and compares the goods, money and counters with what each
 * deal should leave. Lists made by hand go straight into the pages' InitData, to show which rows
 * are kept and that absurd prices neither break the pages nor move any gold. Other tests ask a
 * page where the button of some goods is and tap there, as a guide would, and follow the gift
 * pages to the mall. Balances build on the tracks played first, so a change in a track's stock or
 * purchases changes the sums here.
 */
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/shop/newshouchongpage.h"
#include "Classes/screens/shop/shopconvertpage.h"
#include "Classes/screens/shop/shoppingblackpage.h"
#include "Classes/screens/shop/shoppingscorepage.h"
#include "Classes/screens/shop/shoppingunionpage.h"
#include "Classes/screens/shop/vip5wingpage.h"
#include "Classes/screens/shop/zhunxiangpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "tests/support/played_track.h"

// Declarations are enough for these three, as they only serve as template arguments of IsPageOpen.
class CMsgBoxPage;
class CSeekGoodsLockPage;
class CShoppingMallPage;

using ga::language::formatText;

namespace {

class CountersTrack : public PlayedTrack {
protected:
    // The centre is cut to whole pixels. An empty rectangle isn't refused but tapped like any
    // other, so a wrong name shows only in the checks that follow.
    void tapCentreOf(const RECTF& rect)
    {
        play(formatText("tap %d %d\nwait 300", static_cast<int>(Centre(rect).x),
                        static_cast<int>(Centre(rect).y)));
    }
};

TEST_F(CountersTrack, WhatIsBoughtIsPaidForAndArrives)
{
    ASSERT_TRUE(playFile("counters.track"));
    const CPlayer& player = *GetMainPlayer();
    // The pedlar's runes
    EXPECT_EQ(player.GetGoodsAmountInBags("qianghuafuwen"), 99);
    // 99 runes at 400 each cost 39,600, which leaves 1,960,400.
    EXPECT_EQ(player.GetMoney(), 2'000'000u - 99 * 400);
    // Dew for moonlight
    EXPECT_EQ(player.GetGoodsAmountInBags("dew"), 30 - 3 * 3);
    // Three exchanges at three dew each: the dew falls from 30 to 21 and the moonlight rises from
    // 30 to 33.
    EXPECT_EQ(player.GetGoodsAmountInBags("moonlight"), 30 + 3);
    // One crystal of the black market, and other goods for gold
    EXPECT_EQ(player.GetGoodsAmountInBags("star_crystal"), 1);
    EXPECT_EQ(player.GetGold(), 50'000u - 280 - 10);
    // Merit, and what he has given to the guild
    EXPECT_EQ(player.GetGoodsAmountInBags("xingshi1"), 2);
    EXPECT_EQ(player.GetVarInt("TOTALSCORES"), 800 - 40);
    // The day's counter stands at 1 while two pieces are in the bags, so it can't be read as the
    // amount he owns.
    EXPECT_EQ(player.GetVarInt("DW_SCORE_DAY_xingshi1"), 1);
    EXPECT_EQ(player.GetVarInt("UNION_CONTRIBUTE_VAL"), 2400 - 60);
}

// Of a thing that all shops could sell, with changes.
std::string offer(const std::string& changes = "")
{
    // The row carries the fields of all four shops at once, so that one answer can be given to
    // each of them.
    Json row = Json::object({{"orgname", "dew"},
                             {"index", 1},
                             {"sellnum", 1},
                             {"cost", 5},
                             {"costnum", 5},
                             {"costtype", 1},
                             {"issell", 0},
                             {"iscostless", 0},
                             {"limittype", 0},
                             {"limitnum", 0},
                             {"unionlev", 1},
                             {"blocked", 0},
                             {"costorgname", "ember"},
                             {"costimageid", 60},
                             {"costiconid", 30},
                             {"perbuynum", 1}});
    // The changes are the inside of a JSON object, without its braces. Each named field takes the
    // place of the default, and an empty string changes nothing.
    for (const auto& [name, value] : Json::parse("{" + changes + "}").members())
        row.set(name.c_str(), value);
    return row.dumpCompact();
}

// All lists that the servers send, with these rows.
Json lists(const std::string& rows, int count)
{
    // The same rows stand under each list name, so every page finds its own. The count is passed
    // separately and may differ from the number of rows, which is how a short list is made.
    const std::string list = "[" + rows + "]";
    return Json::parse(formatText(
        R"({"cellnum":%d,"totalnum":%d,"lasttime":90,"itemarry":%s,"goods":%s,"equiptable":%s,"goodstable":%s})",
        count, count, list, list, list, list));
}

TEST_F(CountersTrack, ListsShowWhatIsSound)
{
    ASSERT_TRUE(playFile("veteran.track"));
    auto& exchange = *GetPage<CShopConvertPage>();
    auto& black = *GetPage<CShoppingBlackPage>();
    auto& merit = *GetPage<CShoppingScorePage>();
    auto& guild = *GetPage<CShoppingUnionPage>();
    // InitData tells whether the whole list was sound, but false doesn't mean that nothing was
    // taken: the good rows are still offered. For the exchange only this result is checked, not
    // the number of its offers.
    const auto expect = [&](const Json& answer, bool isWhole, size_t count) {
        SCOPED_TRACE(answer.dumpCompact());
        EXPECT_EQ(exchange.InitData(answer), isWhole);
        EXPECT_EQ(black.InitData(answer), isWhole);
        EXPECT_EQ(merit.InitData(answer), isWhole);
        EXPECT_EQ(guild.InitData(answer), isWhole);
        for (const size_t shown :
             {black.GetOffers().size(), merit.GetOffers().size(), guild.GetOffers().size()})
            EXPECT_EQ(shown, count);
    };
    expect(lists(offer(), 1), true, 1);
    // One of three rows remains: the second gives its index as a string, and the third repeats
    // index 1.
    expect(lists(offer() + "," + offer(R"("index":"2")") + "," + offer(), 3), false, 1);
    expect(lists(offer() + "," + offer(R"("orgname":7)"), 2), false, 1);
    expect(lists(offer() + ",7", 2), false, 1);
    expect(lists("{}", 1), false, 0);
    EXPECT_FALSE(black.InitData(lists(offer(), 12))) << "eleven are missing";
    EXPECT_FALSE(black.InitData(Json()));
    EXPECT_FALSE(exchange.InitData(Json()));

    // What nobody can pay, count or draw.
    const std::string huge = offer(
        R"("orgname":"?","index":1e99,"sellnum":1e99,"cost":1e99,"costnum":1e99,"limittype":99,"limitnum":-1e99,
           "unionlev":-1e99,"costorgname":"?","costimageid":1e99,"costiconid":-1,"perbuynum":1e99)");
    const std::string free = offer(R"("cost":-1e99,"costnum":-1e99,"costtype":9,"perbuynum":-5)");
    // Values out of range don't make a row unsound: both rows are kept and the list counts as
    // whole.
    expect(lists(huge + "," + free, 2), true, 2);
    // Taken before any of the four pages is opened and compared after the last one. A negative
    // price, if it were subtracted, would raise the gold, so equality rules out a gain as well as
    // a loss.
    const unsigned gold = GetMainPlayer()->GetGold();
    exchange.Open();
    play(
        "wait 300\nshot build/tracks/counters/hostile_exchange.png\npress shopconvertpage.xml 3008\nwait "
        "100\n"
        "press shopconvertpage.xml 3009\nwait 300\npress shopconvertpage.xml 1004\nwait 300");
    // The 1e99 of the row ends up as the largest 32-bit signed number, and pressing the buttons
    // doesn't carry it past that.
    EXPECT_STREQ(exchange.Get<ga::ui::Control>(3006).GetWindowText(), "2147483647")
        << "the plus takes nothing from a pack";
    black.Open();
    play("wait 300\nshot build/tracks/counters/hostile_black.png\ntap 460 425\nwait 500");
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>()) << "too dear";
    play(
        "press msgboxpage.xml 1003\nwait 200\ntap 914 425\nwait 300\npress shoppingblackpage.xml 1004\nwait "
        "300");
    merit.Open();
    play(
        "wait 300\nshot build/tracks/counters/hostile_merit.png\ntap 482 390\nwait 300\ntap 170 420\nwait "
        "300\n"
        "press shoppingscorepage.xml 1004\nwait 300");
    guild.Open();
    play("wait 300\nshot build/tracks/counters/hostile_guild.png\ntap 482 390\nwait 300");
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold);
}

TEST_F(CountersTrack, AGuideIsToldWhereTheButtonIs)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenScoresShoppingPage(CShoppingScorePage::kMaterials);
    play("until shoppingscorepage.xml\nwait 300");
    auto& merit = *GetPage<CShoppingScorePage>();
    // An empty rectangle is the answer both for goods that belong to another tab and for a name
    // that isn't sold at all.
    EXPECT_TRUE(IsEmpty(merit.GetButtonRectByOrgName("ember", CShoppingScorePage::kEquipment)));
    EXPECT_TRUE(IsEmpty(merit.GetButtonRectByOrgName("no goods", CShoppingScorePage::kMaterials)));
    const RECTF button = merit.GetButtonRectByOrgName("ember", CShoppingScorePage::kMaterials);
    play("wait 300\nshot build/tracks/counters/guided.png");
    tapCentreOf(button);
    EXPECT_EQ(GetMainPlayer()->GetVarInt("TOTALSCORES"), 800 - 45);
    play("press shoppingscorepage.xml 1004\nwait 300");

    EXPECT_TRUE(OpenUnionShoppingPage(false, false, nullptr));
    play("until shoppingunionpage.xml\nwait 300");
    auto& guild = *GetPage<CShoppingUnionPage>();
    // The result is true for the goods kept for larger guilds and false for gift_box, which is
    // bought right below. Goods held back in this way still have a button.
    EXPECT_TRUE(guild.GetGoodsIsOpen("green_lantern")) << "for larger guilds";
    EXPECT_FALSE(guild.GetGoodsIsOpen("gift_box"));
    EXPECT_FALSE(IsEmpty(guild.GetButtonRectByOrgName("green_lantern")));
    tapCentreOf(guild.GetButtonRectByOrgName("gift_box"));
    // The second tap must change nothing: 2400 falls once by 200 to 2200, not to 2000.
    tapCentreOf(guild.GetButtonRectByOrgName("gift_box"));
    EXPECT_EQ(GetMainPlayer()->GetVarInt("UNION_CONTRIBUTE_VAL"), 2400 - 200) << "one a day";
    EXPECT_EQ(GetMainPlayer()->GetUnionContribute(), 2400 - 200) << "as the union's hall shows it";
    // The player leaves his union on the server, and the wait lets the client learn of it before
    // the shop is asked to open again.
    play("press shoppingunionpage.xml 1004\nserver set UNION_TYPE 0\nwait 300");
    EXPECT_FALSE(OpenUnionShoppingPage(false, false, nullptr));
}

TEST_F(CountersTrack, AGiftLeadsToTheMallUntilItIsReached)
{
    ASSERT_TRUE(playFile("gifts.track"));
    // The mall must be closed first, or the later check that the gift's button no longer leads
    // there would prove nothing.
    play(
        "press shoppingmallpage.xml 1004\ngone shoppingmallpage.xml\nserver set PLAYER_ALL_CHARGE_RMB_NUM "
        "300");
    play("wait 300");
    auto& page = *GetPage<CNewShouChongPage>();
    // IsReached is asked only if InitData accepts the tier, so the check holds both when there is
    // no such tier and when it isn't reached yet.
    EXPECT_FALSE(page.InitData(3) && page.IsReached());
    OpenNewShouChongPage(2);
    play(
        "until newshouchongpage.xml\nwait 300\nshot build/tracks/gifts/reached.png\n"
        "press newshouchongpage.xml 6001\nwait 500");
    // With the tier reached, the press keeps the gift page open instead of leading to the mall.
    EXPECT_TRUE(page.IsReached());
    EXPECT_TRUE(IsPageOpen<CNewShouChongPage>());
    EXPECT_FALSE(IsPageOpen<CShoppingMallPage>());
    tapCentreOf(page.GetRectfByOriname("jade_ring"));
    EXPECT_TRUE(IsPageOpen<CSeekGoodsLockPage>());
    // The button turns the page to tier 1, whose goods replace the former ones: the ring has no
    // rectangle any more, while first_r has one.
    play("press seekgoodslockpage.xml 5000\nwait 200\npress newshouchongpage.xml 7000\nwait 200");
    EXPECT_EQ(page.GetTier(), 1);
    EXPECT_TRUE(IsEmpty(page.GetRectfByOriname("jade_ring")));
    EXPECT_FALSE(IsEmpty(page.GetRectfByOriname("first_r"))) << "of his occupation";
    page.Close();

    GetPage<CZhunXiangPage>()->Open(false);
    play("wait 300\nshot build/tracks/gifts/total.png\npress zhunxiangpage.xml 1001\nwait 200");
    GetPage<CVip5WingPage>()->Open(false);
    // The last press leads from the wing's page to the mall, and the script waits until it is
    // there.
    play(
        "wait 300\nshot build/tracks/gifts/wing.png\npress vip5wingpage.xml 1011\nwait 300\n"
        "shot build/tracks/gifts/wing_worn.png\npress vip5wingpage.xml 1008\nuntil shoppingmallpage.xml");
}

}  // namespace
