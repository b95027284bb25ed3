/*
 * Plays the mall, its payments, the blessings and the month card against the test server, with a
 * till in place of the platform's payment SDK. The fixture installs the till before a track
 * starts, so what the client wants paid ends up in a list. Records can also be handed straight to
 * the client's message tables, which lets a test send orders and answers that a sound server
 * wouldn't. The tests then look at three places: the pages that are open, the purchases in the
 * till, and the player's goods, gold and variables.
 */
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/shops.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/shop/praypage.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/screens/shop/vippage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "platform/channel_sdk.h"
#include "tests/support/played_track.h"

using ga::language::formatText;

// The tests just ask whether these two pages are open, so their names suffice.
class CInputNumOrTextPage;
class CMsgBoxPage;

namespace {

// Writes down what is to be paid, and answers nothing.
struct Till : platform::UBVexilProxy {
    void pay(const platform::Purchase& purchase, platform::UBPayListener*) override
    {
        // A copy, because the purchase is lent for the length of the call and the tests read it
        // much later.
        purchases.push_back(purchase);
    }
    std::vector<platform::Purchase> purchases;
};

// Gives the shop tests their till and ways to speak as the server does. Orders and answers built
// here skip the connection but go through the same bytes and dispatch as a received message.
class ShopsTrack : public PlayedTrack {
protected:
    // Done in the constructor, so that no track can play with another SDK in place.
    ShopsTrack() { platform::setChannelSdk(&till_); }

    // As the server sends it.
    template <class Record>
    void receive(const Record& record)
    {
        // The record is written to bytes first, so the client's own reading of it is tested along
        // with what it does.
        GetMessageTables().dispatch(RecordWriter(record).bytes(), 1);
    }
    // Gives the page whether it is open or not. The test of the lists fills it while it is closed.
    static CShoppingMallPage& mall() { return *GetPage<CShoppingMallPage>(); }
    static Cmd::tagReqBuyProduct order(uint32_t product, float price)
    {
        Cmd::tagReqBuyProduct order{};
        order.product = product;
        order.price = price;
        order.count = 1;
        Cmd::setText(order.order, "\"7\"\\");
        return order;
    }

    // The answer to a press for many blessings: one result, whatever it claims.
    static void bless(uint32_t claimed)
    {
        Cmd::tagBless answer{};
        answer.type = Cmd::tagBless::kOften;
        answer.count = claimed;
        // One result follows the record whatever the count in it says, so a large claim points
        // past the end of the data.
        GetMessageTables().dispatch(RecordWriter(answer).add(Cmd::tagBless::Result{700, 0, 1}).bytes(), 1);
    }

    // The SDK was given its address, so it has to stay in place for as long as a test plays.
    Till till_;
};

TEST_F(ShopsTrack, WhatIsPaidForArrivesAndNothingIsBoughtByAccident)
{
    ASSERT_TRUE(playFile("shops.track"));
    const CPlayer& player = *GetMainPlayer();
    ASSERT_EQ(till_.purchases.size(), 1u);
    EXPECT_EQ(till_.purchases[0].productId, "yujing.gold1");
    EXPECT_EQ(till_.purchases[0].price, 650);

    // Two gifts, then the blessings: the first is free, the next ten cost 10 to 60.
    EXPECT_EQ(player.GetGoodsAmountInBags("gift_box"), 1 + 2);
    const int blessings = player.GetVarInt("PAY_BLESS_COUT");
    EXPECT_EQ(blessings, 7) << "all of the third VIP level";
    // Six paid blessings cost 10 + 20 + 20 + 30 + 30 + 40 = 150 and two gifts 116, which leaves
    // 49,734. With the free one that makes the seven counted above.
    EXPECT_EQ(player.GetGold(), 50'000u - 2 * 58 - (10 + 20 + 20 + 30 + 30 + 40));
    // Seven blessings of at least 28,000 on top of 10 make 196,010. More is allowed, less isn't.
    EXPECT_GE(player.GetMoney(), 10u + 7 * 28'000);
    EXPECT_EQ(player.GetVarInt("DW_CUR_PRAY_MONEY"), 0);
    // Seven blessings make eight entries. In the same way one result makes two in the tests of
    // late answers below.
    EXPECT_EQ(GetPage<CPrayPage>()->GetResults().size(), 1u + 1 + 6);
    EXPECT_TRUE(IsPageOpen<CShoppingMallPage>()) << "the blessing leads back to it";
    EXPECT_EQ(GetPage<CVIPPage>()->GetShownLevel(), 4);
}

TEST_F(ShopsTrack, OnlyASoundOrderIsPaid)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenCShoppingMallPage(kRecharge);
    play("until shoppingmallpage.xml\nwait 300");
    // It sees just whether a message box is open, not which order opened it. So the orders to be
    // refused come first, and a box has to be answered before the next offer is tried.
    const auto offers = [&](uint32_t product, float price) {
        receive(order(product, price));
        play("wait 200");
        return IsPageOpen<CMsgBoxPage>();
    };
    EXPECT_FALSE(offers(999, 6.5f)) << "unknown";
    // Below zero, too large, and no number at all. In hundredths 3e7 would be 3,000,000,000, more
    // than a signed 32-bit number holds. NaN is false in every comparison, so a plain test against
    // two bounds would let it pass.
    for (const float price : {-1.0f, 3e7f, std::numeric_limits<float>::quiet_NaN()})
        EXPECT_FALSE(offers(3, price)) << price;

    EXPECT_TRUE(offers(4, 12.99f));
    play("press msgboxpage.xml 1003\nwait 200");
    EXPECT_TRUE(till_.purchases.empty()) << "he has said no";
    EXPECT_TRUE(offers(4, 12.99f));
    play("press msgboxpage.xml 1002\nwait 200");
    ASSERT_EQ(till_.purchases.size(), 1u);
    // The till counts in hundredths. As a float, 12.99 lies a shade lower, and cutting its exact
    // hundredfold would give 1298, so the price has to be rounded.
    EXPECT_EQ(till_.purchases[0].price, 1299);
    EXPECT_EQ(till_.purchases[0].productName, "元宝");
    // Compared as one string, so the order of the keys and the quotes around the numbers count
    // too. The order's text must come out escaped.
    EXPECT_EQ(till_.purchases[0].extra,
              R"({"AppStore":"yujing.gold2","peltoprodID":"1004","Type":"1","Order":"\"7\"\\",)"
              R"("playerID":")" +
                  std::to_string(GetMainPlayer()->GetID()) +
                  R"(","Multiple":"1","Productid":"yujing.gold2","serverId":"3"})");

    // The month card isn't sold anew before its last three days.
    const auto orders = [&] { return sent<Cmd::tagReqBuyProduct>().size(); };
    const unsigned now = GetServerClock().calendar();
    // Three days are 259,200 seconds. With 100 more left the tap sends nothing, with 100 less it
    // sends one order. The margin of 100 swallows the time that the track itself takes.
    play(formatText("server set DW_MONTHCARD_LIMITETIME %u\nwait 200\ntap 540 395\nwait 300", now + 259'300));
    EXPECT_EQ(orders(), 0u);
    play(formatText("server set DW_MONTHCARD_LIMITETIME %u\nwait 200\ntap 540 395\nwait 300", now + 259'100));
    EXPECT_EQ(orders(), 1u);
}

TEST_F(ShopsTrack, ListsShowWhatIsSound)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Wraps the wares in a list for the VIP tab and returns how many the page has kept. By default
    // it claims nine wares, so a shorter list is stored without opening the page. Each call starts
    // the list anew: one ware after three gives 1.
    const auto fill = [](const std::string& wares,
                         const char* counts = R"("sellvipnum":9,"sellmaterilnum":0)") {
        mall().InitItemTowerData((R"({"shoptype":2,"sellitemnum":0,"sellgoldnum":0,)" + std::string(counts) +
                                  R"(,"sellvip":[)" + wares + "]}")
                                     .c_str());
        return mall().GetGoods().GetCount(kVipGoods);
    };
    const std::string sound =
        R"({"origname":"dew","index":1,"viplevel":0,"goodstype":0,"sellnum":1,"costtype":0,"cost":7,"limittype":0})";

    EXPECT_EQ(fill("", R"("sellvipnum":9)"), 0) << "a count is missing";
    // The second ware has its index as text. Reading stops there, and the first one stays.
    EXPECT_EQ(fill(sound + R"(,{"origname":"ember","index":"2"})"), 1) << "what came before";
    EXPECT_EQ(fill(sound + ",7"), 1);
    EXPECT_FALSE(IsPageOpen<CShoppingMallPage>());
    mall().InitItemTowerData("no list");
    mall().InitItemTowerData(nullptr);
    EXPECT_FALSE(IsPageOpen<CShoppingMallPage>());

    // Nameless ones are passed over, numbers are cut to what fits, and a free one without a limit can be had
    // very often.
    EXPECT_EQ(fill(R"({"index":1},)" + sound + R"(,
        {"origname":"?","index":1e99,"viplevel":1e99,"goodstype":1,"sellnum":1e99,"costtype":9,"cost":-1e99,
         "limittype":99,"numlimit":-1,"costless":1e99,"timelimite":1e99},
        {"origname":"ember","index":3,"viplevel":0,"goodstype":2,"sellnum":1,"costtype":0,"cost":7,"costless":0,
         "limittype":0}, null)"),
              3);
    // Three wares are kept here: the sound one, the one with absurd numbers and the ember. The
    // nameless one is passed over, and the null at the end keeps the page shut.
    EXPECT_FALSE(IsPageOpen<CShoppingMallPage>()) << "the last one is none";
    EXPECT_EQ(fill(sound), 1);
    EXPECT_FALSE(IsPageOpen<CShoppingMallPage>()) << "eight are missing";
    // The same three wares, now with a count that claims three. As count and list agree, this is
    // the call that opens the page.
    EXPECT_EQ(fill(sound + R"(,
        {"origname":"?","index":1e99,"viplevel":-1e99,"goodstype":1,"sellnum":1e99,"costtype":9,"cost":-1e99,
         "limittype":99,"numlimit":-1,"costless":1e99,"timelimite":1e99},
        {"origname":"ember","index":3,"viplevel":0,"goodstype":2,"sellnum":1,"costtype":0,"cost":7,"costless":0,
         "limittype":0})",
                   R"("sellvipnum":3,"sellmaterilnum":0)"),
              3);
    play("until shoppingmallpage.xml\nwait 300\nshot build/tracks/shops/hostile.png\ntap 1005 395\nwait 300");
    EXPECT_FALSE(IsPageOpen<CInputNumOrTextPage>()) << "costs what nobody knows";
    // Among such neighbours a sound ware can still be bought. The number is asked for, confirmed,
    // and the mall stays open.
    play("tap 540 237\nuntil inputnumortextpage.xml\npress inputnumortextpage.xml 1001\nwait 200");
    EXPECT_TRUE(IsPageOpen<CShoppingMallPage>());
}

TEST_F(ShopsTrack, AGuideIsToldWhereTheButtonIs)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenShoppingMallPageByGoods("ember", kTower, nullptr);
    play("until shoppingmallpage.xml\nwait 300");
    // The place depends on both name and tab: the same ember asked for among the materials gives
    // an empty rectangle. A guide can tell from this that there is nothing to point at.
    const RECTF button = mall().GetButtonRectByOrgName("ember", kTower);
    EXPECT_FLOAT_EQ(button.Width(), 120);
    EXPECT_FLOAT_EQ(button.Height(), 49);
    EXPECT_TRUE(IsEmpty(mall().GetButtonRectByOrgName("ember", kMaterials)));
    // 60 and 25 are about half of the button's 120 by 49, so the tap lands in its middle.
    play(formatText("tap %d %d\nuntil inputnumortextpage.xml", static_cast<int>(button.left + 60),
                    static_cast<int>(button.top + 25)));
    play("press inputnumortextpage.xml 1001\npress shoppingmallpage.xml 1004\ngone shoppingmallpage.xml");

    // Set before the page opens, so that the guide is already waiting when the goods are shown.
    mall().SetGuidePending();
    OpenShoppingMallPageByGoods("monthcard", kRecharge, nullptr);
    // A limit of 1 is long past, so the rule of the last three days doesn't stand in the way and
    // the tap gets as far as the message box.
    play(
        "server set DW_MONTHCARD_LIMITETIME 1\nuntil shoppingmallpage.xml\nwait 500\n"
        "shot build/tracks/shops/guided.png\ntap 540 395\n"
        "until msgboxpage.xml");
}

TEST_F(ShopsTrack, AMonthCardPaysOnceADayUntilItEnds)
{
    ASSERT_TRUE(playFile("veteran.track"));
    EXPECT_EQ(GetMainPlayer()->GetVarInt("DW_MONTHCARD"), 1);
    SendNotifyToServer("showmonthcard", "");
    play(
        "until monthcardpage.xml\nwait 300\nshot build/tracks/shops/month_card.png\npress monthcardpage.xml "
        "2001\n"
        "until vipnotifypage.xml\nwait 300\nshot build/tracks/shops/vip_lent.png\npress vipnotifypage.xml "
        "2001\n"
        "until vippage.xml\nwait 300\nshot build/tracks/shops/vip_for_a_day.png\npress vippage.xml "
        "1005\nwait 300");
    // The card's reward has added 100 to his 50,000.
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50'100u);
    EXPECT_EQ(GetMainPlayer()->GetVipLevel(), 4);
    // The second request for the reward on the same day must bring nothing. The gold is compared
    // again below, after half a second for the answer.
    SendNotifyToServer("notify_getmonthcardreward", "");
    SendNotifyToServer("showmonthcard", "");
    play("wait 500");
    EXPECT_FALSE(IsPageOpen<CShoppingMallPage>()) << "he has a card, and needs no other";
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50'100u);

    // The level that it has lent him ends, and isn't his own when the card lends one again.
    play("server later 13\nwait 1500");
    // He takes the card's reward while time has moved on, and has level 4 again. When that loan
    // ends he must be back at 3. Had the lent level been taken for his own, he would stay at 4.
    SendNotifyToServer("notify_getmonthcardreward", "");
    play("wait 300");
    EXPECT_EQ(GetMainPlayer()->GetVipLevel(), 4);
    play("server later 24\nwait 1500");
    EXPECT_EQ(GetMainPlayer()->GetVipLevel(), 3);
    EXPECT_EQ(GetMainPlayer()->GetVarInt("DW_MONTHCARD"), 1);
    play("server later 60\nwait 1500");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("DW_MONTHCARD"), 0);
}

TEST_F(ShopsTrack, ABlessingWithoutAnAnswerEnds)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The server takes the request and leaves it without an answer. Whatever the page shows
    // afterwards comes from bless.
    server().setAnswer(host::Request::Extended, 90, [](host::GameLink&, const RecordReader&) {});
    OpenQIFUPage(nullptr);
    play(
        "until praypage.xml\nwait 300\npress praypage.xml 3000\nwait 1000\npress praypage.xml 3000\nwait "
        "5000");
    CPrayPage& page = *GetPage<CPrayPage>();
    EXPECT_TRUE(page.GetResults().empty());

    // It comes late, and claims more than it holds.
    bless(0xFFFFFFFF);
    play("wait 200\nshot build/tracks/shops/late.png");
    EXPECT_EQ(page.GetResults().size(), 2u);
    // The connection is cut while a blessing is under way. Nothing is checked after it: the client
    // has to live through the next three seconds.
    play("press praypage.xml 3000\nwait 200\nserver cut\nwait 3000");
}

TEST_F(ShopsTrack, WhatABlessingBroughtIsToldToTheRoleThatHadIt)
{
    ASSERT_TRUE(playFile("veteran.track"));
    server().setAnswer(host::Request::Extended, 90, [](host::GameLink&, const RecordReader&) {});
    const CPrayPage& page = *GetPage<CPrayPage>();
    // Hides the window right after the answer has come, before the page has shown its results to
    // the end. The server keeps quiet, so the one result is that of bless.
    const auto prayAndHide = [&] {
        OpenQIFUPage(nullptr);
        play("until praypage.xml\nwait 300\npress praypage.xml 3000\nwait 100");
        bless(1);
        GetPageDialog<CPrayPage>()->ShowWindow(false);
    };
    prayAndHide();
    OpenQIFUPage(nullptr);
    EXPECT_EQ(page.GetResults().size(), 2u) << "the page was hidden before it could tell";
    prayAndHide();
    // From here the next opening counts as that of another role. Without this call the results
    // would still be there, as they were the first time.
    ForgetLastRole();
    OpenQIFUPage(nullptr);
    EXPECT_TRUE(page.GetResults().empty()) << "another role's";
}

}  // namespace
