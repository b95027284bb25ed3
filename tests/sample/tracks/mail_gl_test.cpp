/*
 * Checks letters from both sides: the realm keeps the player's mails with their goods, while the
 * page keeps its own list of what it was told. Commands played as text drive the screen and the
 * server, and the waits after them let answers arrive before anything is compared. One case hands
 * made-up messages to the game through hear(), so that it can choose counts, bytes and dates
 * freely. Each case starts from a track.
 */
#include "Classes/net/records/mail.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/friends/maillistpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "host/server/game_link.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"

namespace {

using testing::SizeIs;

class MailTrack : public PlayedTrack {
protected:
    static CMailListPage& page() { return *GetPage<CMailListPage>(); }
    static std::string textOf(unsigned control)
    {
        return page().Get<ga::ui::Control>(control).GetWindowText();
    }
    // The head claims 4294967295 mails however few follow, so the reader has to stop at the end of
    // the message and not at the count.
    static void list(const std::vector<stMailTitle>& mails)
    {
        Cmd::tagQuestMail head{};
        head.count = 0xFFFFFFFF;
        RecordWriter message(head);
        for (const stMailTitle& mail : mails)
            message.add(mail);
        hear(message);
    }
};

TEST_F(MailTrack, ALetterIsReadItsGoodsAreTakenAndItIsDeleted)
{
    ASSERT_TRUE(playFile("mail.track"));
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("dew"), 33);
    EXPECT_THAT(realm().player()->mails, SizeIs(5));
    EXPECT_THAT(page().GetMails(), SizeIs(5));
    EXPECT_TRUE(CallPage(&CMailListPage::GetNewMailShow)) << "an older one still holds a gift";

    // All at once: those with goods stay until they are taken.
    play(
        "server mail ember 2 灯油\nwait 300\npress mainbarpage.xml 7004\nuntil maillistpage.xml\nwait 300\n"
        "press maillistpage.xml 2007\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 500\n"
        "shot build/tracks/mail/all_deleted.png");
    // Of six letters four are gone. Left are the older one with a gift and, behind it, the new one
    // with the ember.
    ASSERT_THAT(realm().player()->mails, SizeIs(2));
    EXPECT_EQ(realm().player()->mails[1].goods.front().first, "ember");
    EXPECT_TRUE(CallPage(&CMailListPage::GetNewMailShow));
    play("tap 234 507\nwait 300\npress maillistpage.xml 2009\nwait 500");
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("ember"), 32);
    EXPECT_FALSE(CallPage(&CMailListPage::GetNewMailShow));
}

TEST_F(MailTrack, AFullBagLosesNothing)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    // One sword fills one place, so giving as many as there are free places leaves exactly none.
    play("server give moon_sword " + std::to_string(player.GetFreePosCountInBags()) + "\nwait 2500");
    ASSERT_EQ(player.GetFreePosCountInBags(), 0);
    // Counted only now, after the bag has been filled and before the gifts, so that the difference
    // below comes from the feathers alone.
    const auto letters = realm().player()->mails.size();

    // Nothing is paid for what has no room.
    player.BuyGoodsCostGold(4, 1);
    play("wait 300");
    EXPECT_EQ(player.GetGold(), 50'000u);
    EXPECT_EQ(player.GetGoodsAmountInBags("qianghuafuwen"), 0);

    // Gifts come by letter, the same ones by one letter, and stay there until there is room.
    server().forPlayers([](host::Player& player) {
        player.give("feather", 2);
        player.give("feather", 1);
    });
    play("wait 300");
    ASSERT_THAT(realm().player()->mails, SizeIs(letters + 1));
    // The id is fixed when the lambda is made, so later calls ask for this same letter even if
    // others arrive. The request goes out directly, without the page and whatever it would check
    // first.
    const auto takeGoods = [this, id = realm().player()->mails.back().id] {
        Cmd::tagTakeMailGoods request{};
        request.mailId = id;
        GetMainPlayer()->SendCmdToMe(RecordWriter(request).bytes());
        play("wait 300");
    };
    // Defines the script function told, which prints what it is given. That puts the number of the
    // message into the log, where it is looked for below.
    play(
        "key 13 down\ntype function told(text) print('told ' .. text) end\nkey 13 down\nkey 13 down\nwait "
        "100");
    takeGoods();
    EXPECT_EQ(player.GetGoodsAmountInBags("feather"), 0);
    EXPECT_THAT(log_, testing::HasSubstr("told 30339")) << "the bag is full";
    play("server remove moon_sword\nwait 100");
    takeGoods();
    takeGoods();
    // The letter held 2 + 1 feathers. The second request after the swords are gone must add
    // nothing, or there would be 6.
    EXPECT_EQ(player.GetGoodsAmountInBags("feather"), 3);
}

// Those that hold nothing new go first, and none that holds goods.
TEST_F(MailTrack, SoManyLettersAreKeptAsCanBeListed)
{
    constexpr int kMost = 200, kWithGift = 4;
    ASSERT_TRUE(playFile("veteran.track"));
    // This is the server's own list and not a copy, so what is added or changed here is what the
    // server works with.
    std::vector<host::Role::Mail>& mails = realm().player()->mails;
    while (mails.size() < 600)
        mails.push_back({.id = mails.back().id + 1, .title = "灯", .text = "", .time = 1});
    play("press mainbarpage.xml 7004\nuntil maillistpage.xml\nwait 2000");
    EXPECT_THAT(page().GetMails(), SizeIs(kMost));
    play("server mail dew 1 灯油\nwait 100");
    EXPECT_THAT(mails, SizeIs(kMost));
    // From 601 letters 401 have gone, all of those before number 4 among them. It is the oldest
    // one left because it holds a gift.
    EXPECT_EQ(mails.front().id, kWithGift);

    for (host::Role::Mail& mail : mails)
        mail.goods = {{"dew", 1}};
    play("server mail dew 1 灯油\nwait 100");
    // Now all 200 hold goods, so none may go for the new one and the list grows past its limit to
    // 201.
    EXPECT_THAT(mails, SizeIs(kMost + 1));
}

TEST_F(MailTrack, WhatOthersWriteIsOnlyText)
{
    ASSERT_TRUE(playFile("veteran.track"));
    page().Open();
    play("wait 300");
    std::vector<stMailTitle> mails(9);
    for (uint32_t i = 0; i < mails.size(); ++i) {
        mails[i].id = 100 + i;
        mails[i].readState = 1;
        // The whole field is filled, which leaves no zero at its end. Each beginning is three
        // bytes long: "%s%", or the one character 灯 in UTF-8. The \xE7 bytes after 灯 start
        // characters that never end, and the title shown must drop them.
        std::fill_n(mails[i].title, sizeof mails[i].title, i % 2 ? '%' : '\xE7');
        std::copy_n(i % 2 ? "%s%" : "灯", 3, mails[i].title);
        mails[i].firstTime = i % 2 ? 0 : 0x80000000;  // before 1970
    }
    page().DeletMailInfo();
    list(mails);
    // Mail 100 has the date 0x80000000, negative as a signed 32-bit number, and mail 101 has 0.
    // Both must be listed alike.
    EXPECT_EQ(page().GetMails().at(100).listDate, page().GetMails().at(101).listDate);
    EXPECT_EQ(page().GetMails().at(100).title, "灯");
    play("wait 100");
    EXPECT_EQ(textOf(2003), "1/3");
    play("tap 378 100\nwait 100\ntap 378 100\nwait 100\nshot build/tracks/mail/hostile_list.png");
    EXPECT_EQ(textOf(2003), "3/3");
    page().DeleteMail(100);
    play("wait 100");
    // Four letters fit on a page: 9 make three pages, and the 8 that remain make two. The last
    // page was open, so the page has to step back as well.
    EXPECT_EQ(textOf(2003), "2/2");

    // Mail 104 is read. An answer for another one doesn't show.
    play("tap 234 507\nwait 300");
    Cmd::tagMailContent content{};
    content.mailId = 104;
    content.goodsState = 1;  // but not read, it says
    const struct {
        std::string text;
        std::string goods;
    } cases[] = {
        {"%s%n%d", "no JSON"},
        {"#FF0000红#BR#<FONT color=#ff0000>", "[1, null, {}, [[]], {\"origname\": 7}]"},
        {"灯\xE7\x81\xFF\x80", "{\"a\": 1}"},
        {"沈兄：\r\n\r\n灯市的灯都挂好了，从渡口一直到城门。今晚戌时三刻开张，记得早些来，别又让大家等你。\n"
         "燕小七",
         ""},
        {std::string(288, '\xE7'), ""},
        {std::string(288, 'w'), R"([{"origname":"dew","uuid":"a","propertyarray":[{"pid":101,"pvalue":-1}]},
            {"origname":"?%s","uuid":"b","propertyarray":[]}, {"origname":"gold","uuid":"c"}, {}])"},
    };
    for (const auto& [text, goods] : cases) {
        SCOPED_TRACE(text.substr(0, 20));
        // Clears what a longer text left behind. The copy below takes the length from the case, so
        // no text may be longer than the field.
        std::fill_n(content.text, sizeof content.text, '\0');
        std::copy_n(text.data(), text.size(), content.text);
        hear(RecordWriter(content).addBytes(goods));
        play("wait 60\nshot build/tracks/mail/letter" + std::to_string(text.size()) + ".png");
    }
    // The content came with the mark of an unread letter, but a letter that was read stays read.
    EXPECT_EQ(page().GetMails().at(104).readState, 1);
    play(
        "shot build/tracks/mail/hostile.png\ntap 520 122\nuntil seekgoodslockpage.xml\n"
        "press seekgoodslockpage.xml 5000\ngone seekgoodslockpage.xml");
    const std::string date = textOf(4004);
    content.mailId = 105;
    content.goodsState = 0;
    hear(RecordWriter(content));
    // The answer was for mail 105 while 104 is open, so the date on the screen must not move.
    EXPECT_EQ(textOf(4004), date);
    EXPECT_EQ(page().GetMails().at(105).goodsState, 0);
    EXPECT_EQ(page().GetMails().at(104).goodsState, 1);
    // This one names mail 0, which isn't in the list. Only the next message, with kAllMails,
    // empties it.
    hear(RecordWriter(Cmd::tagDelMail{}));
    Cmd::tagDelMail all{};
    all.mailId = Cmd::kAllMails;
    hear(RecordWriter(all));
    EXPECT_THAT(page().GetMails(), SizeIs(0));
    // Nothing is compared after this: the buttons only have to bear being pressed with an empty
    // list.
    play("wait 100\npress maillistpage.xml 2006\nwait 100\npress maillistpage.xml 2007\nwait 100");
}

}  // namespace
