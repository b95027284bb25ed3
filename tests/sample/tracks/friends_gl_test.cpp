/*
 * Drives the friend, stranger and invitation pages by tracks and by records fed to the client with
 * hear(), then checks the lists on the pages and the messages that went out. The fed records are
 * hostile on purpose: counts far too high, names without an end, broken UTF-8, unknown ids. A test
 * first plays a track that brings a player into the world, since the pages and the player are used
 * without a check.
 */
#include "Classes/data/json.h"
#include "Classes/net/records/invites.h"
#include "Classes/net/records/social.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/friends/addfriendpage.h"
#include "Classes/screens/social/friends/friendpage.h"
#include "Classes/screens/social/friends/invitefriendspage.h"
#include "Classes/screens/social/friends/popuppage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/ui/edit_box.h"
#include "platform/shell.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"

namespace {

using testing::ElementsAre, testing::IsEmpty, testing::SizeIs;

// Adds nothing to its base; it gives these tests a suite of their own.
class FriendsTrack : public PlayedTrack {
protected:
};

TEST_F(FriendsTrack, OneAcceptsOneRefusesAndAPestFallsSilent)
{
    ASSERT_TRUE(playFile("friends.track"));
    CPlayer& player = *GetMainPlayer();
    // The lookup goes by name and gives a negative number when nobody of that name is a friend.
    EXPECT_GE(player.GetFrinedId("柳如烟"), 0);
    EXPECT_LT(player.GetFrinedId("白芷"), 0);
    EXPECT_THAT(realm().player()->friends, SizeIs(3));
    EXPECT_TRUE(player.IsPlayerBlocked("陆青崖"));
    EXPECT_THAT(GetPage<CChatRoomPage>()->GetHistory().Get(Cmd::kChatWorld).lines, SizeIs(1));

    // He is asked himself, accepts one and refuses the other.
    play(
        "server befriend 江晚晴\nwait 300\npress mainbarpage.xml 10000\nuntil msgboxpage.xml\nwait 300\n"
        "shot build/tracks/friends/asked.png\npress msgboxpage.xml 1002\nwait 500\n"
        "server befriend 白芷\nwait 300\npress mainbarpage.xml 10000\nuntil msgboxpage.xml\n"
        "press msgboxpage.xml 1003\nwait 500");
    EXPECT_GE(player.GetFrinedId("江晚晴"), 0);
    const auto answers = sent<Cmd::tagMsgRespondAddFriend>();
    ASSERT_THAT(answers, SizeIs(2));
    // The answers stand in the order of the presses: button 1002 accepted with 0, button 1003
    // refused with 1.
    EXPECT_EQ(answers[0].respond, 0u);
    EXPECT_EQ(answers[1].respond, 1u);
}

TEST_F(FriendsTrack, FriendsAreSortedAndToldWhereTheyAre)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    player.m_contacts.friends.clear();
    const std::string unended(32, 'w');
    // The names hold printf directives, colour and line break marks, a cut UTF-8 sequence and
    // nothing at all. Such text comes from other players and has to be shown as it is.
    const struct {
        int id, level;
        bool isOnline;
        std::string name;
    } friends[] = {{9, 10, false, "%s%n%d"}, {8, 10, false, "#FF0000x#BR#"},
                   {7, 3, true, unended},    {6, 90, false, "灯\xE7\x81\xFF\x80"},
                   {5, 10, true, ""},        {4, 10, true, "<BR>"}};
    for (const auto& known : friends) {
        Cmd::tagUpdateFriend update{};
        update.kind = update.kAdded;
        update.playerId = known.id;
        update.level = known.level;
        // Far from the 1 of the others; read as a signed 32-bit number it would even be
        // -294'967'296.
        update.occupation = known.id == 9 ? 4'000'000'000 : 1;
        update.isOnline = known.isOnline;
        // No closing zero is copied. A shorter name is ended by the zeros that update{} left
        // behind it.
        std::copy_n(known.name.data(), known.name.size(), update.name);
        hear(update);
    }
    GetPage<CFriendPage>()->Open();
    // Six friends have been announced, yet the page lists nobody right after it opens; the list is
    // looked at again once the server has told where they are.
    EXPECT_THAT(GetPage<CFriendPage>()->GetFriends(), IsEmpty());
    Cmd::tagFriendUpdateMsg where{};
    where.result = where.kValid;
    where.count = 0xFFFFFFFF;
    using Friend = Cmd::tagFriendUpdateMsg::Friend;
    // The count claims 0xFFFFFFFF entries where three follow, and 1234 is no friend of his.
    // Neither may add a row, as the order below shows.
    hear(where, std::vector<Friend>{{4, 1, 2000, 10, 0, 0}, {5, 1, 77, 10, 99, 0}, {1234, 1, 0, 0, 0, 0}});
    // The list is sorted anew under his finger.
    play("wait 100\ndown 330 487\nwait 50");
    // Friend 6 with level 90 comes online and leaves again between press and release. The row
    // under the finger changes meanwhile, so the release must not open a popup for anybody.
    hear(where, std::vector<Friend>{{6, 1, 0, 90, 0, 0}});
    hear(where, std::vector<Friend>{{6, 0, 0, 90, 0, 0}});
    play("up\nwait 200");
    EXPECT_FALSE(IsPageOpen<CPopUpPage>());
    play("tap 330 487\nuntil popuppage.xml\ntap 1080 300\ngone popuppage.xml");
    std::vector<int> order;
    for (const s_friend& known : GetPage<CFriendPage>()->GetFriends())
        order.push_back(known.roleId);
    // Those online come first, then the higher level, then the lower id: 4 and 5 with level 10
    // before 7 with level 3, then 6 with level 90 before 8 and 9 with level 10.
    EXPECT_THAT(order, ElementsAre(4, 5, 7, 6, 8, 9));
    player.SaveBlockedPlayer("\xFF%s#FF0000");
    play("wait 100\nshot build/tracks/friends/hostile.png\ntap 112 394\nwait 100\ntap 335 487\nwait 100");
    play("shot build/tracks/friends/hostile_blocked.png");

    // The clock is fixed because the texts depend on the time between it and offlineTime.
    GetServerClock().setCalendar(1'800'000'000);
    const auto state = [](uint32_t away) {
        s_friend known;
        known.offlineTime = 1'800'000'000 - away;
        return CFriendPage::GetStateData(known);
    };
    constexpr uint32_t kDay = 86'400;
    // Begun hours, days and months count as whole ones: 3601 seconds give 2 hours, 90'000 seconds
    // are 25 hours and give 2 days, 31 days give 2 months. A full day is still told in hours, and
    // 400 days are only 1 year.
    EXPECT_EQ(state(3601), "2小时前");
    EXPECT_EQ(state(kDay), "24小时前");
    EXPECT_EQ(state(90'000), "2天前");
    EXPECT_EQ(state(30 * kDay), "30天前");
    EXPECT_EQ(state(31 * kDay), "2个月前");
    EXPECT_EQ(state(400 * kDay), "1年前");
    // The unsigned subtraction wraps, so offlineTime becomes 1'800'000'005, five seconds ahead of
    // the clock.
    EXPECT_EQ(state(-5), "0小时前") << "his clock is ahead";
    // This makes offlineTime 0, which is shown as plainly offline and not as an age of decades.
    EXPECT_EQ(state(1'800'000'000), "离线");
    EXPECT_EQ(CFriendPage::GetStateData(*player.GetFriend(4)), "落梅渡");
    EXPECT_EQ(CFriendPage::GetStateData(*player.GetFriend(5)), "") << "nobody knows that scene";
}

TEST_F(FriendsTrack, StrangersAreListedOnceAndAskedOnce)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    OpenPage<CAddfriendPage>(GetPage<CFriendPage>());
    play("wait 300");
    using Player = Cmd::tagQuestNearby::Player;
    Cmd::tagQuestNearby nearby{};
    nearby.count = 0xFFFFFFFF;
    std::vector<Player> players;
    const int known = player.GetFrinedId("燕小七");
    // Ten entries: without the second 501, himself, his friend and 502 with its odd occupation,
    // six are left.
    for (const int id : {501, 502, 501, static_cast<int>(player.GetID()), known, 503, 504, 505, 506, 507}) {
        Player& stranger = players.emplace_back();
        stranger.id = id;
        stranger.level = id;
        stranger.occupation = id == 502 ? 9 : 2;
        // The whole field is filled, so no zero ends the name. It is all percent signs or all
        // first bytes of UTF-8 sequences that never go on.
        std::fill_n(stranger.name, sizeof stranger.name, id == 501 ? '%' : '\xE7');
    }
    hear(nearby, players);
    // Six are left: a drag moves them by one row and no more, and asks nobody.
    play(
        "wait 100\nshot build/tracks/friends/strangers.png\ndrag 1001 180 1001 480 300\nwait 500\n"
        "shot build/tracks/friends/strangers_end.png");
    EXPECT_THAT(sent<Cmd::tagAddFriend>(), IsEmpty());
    play("tap 1001 73\nwait 100\ntap 1001 73\nwait 100");
    const auto requests = sent<Cmd::tagAddFriend>();
    // Both taps hit the same spot, but the second one sends nothing more.
    ASSERT_THAT(requests, SizeIs(1));
    EXPECT_EQ(requests[0].playerId, 507u);
}

// A phone that keeps what it is told.
struct Phone : platform::Shell {
    Phone() { platform::setShell(this); }
    // The shell is a bare pointer to this object, so it is taken back before the object is gone.
    ~Phone() override { platform::setShell(nullptr); }
    std::string call(int command, const std::string& text) override
    {
        // A later call with the same command replaces the text of the earlier one.
        told[command] = text;
        return "";
    }
    std::map<int, std::string> told;
};

TEST_F(FriendsTrack, InvitationsAreRewarded)
{
    ASSERT_TRUE(playFile("invites.track"));
    CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetMoney(), 2'015'000u);
    EXPECT_EQ(player.GetGoodsAmountInBags("dew"), 33);
    EXPECT_EQ(player.GetGoodsAmountInBags("gift_box"), 2);

    CInviteFriendsPage& page = *GetPage<CInviteFriendsPage>();
    page.Open();
    play("wait 300");
    page.SetFaekBookString("\"%s\"", "来\"%s%n\\", "", std::string(2000, '"'));
    // Nine digits are set, but the texts checked below carry only the first seven.
    page.SetMyCode("123456789");
    Phone phone;
    play("tap 203 373\nwait 100\ntap 355 373\nwait 100");
    EXPECT_THAT(phone.told[24], testing::HasSubstr("1234567 "));
    // The quotes and the backslash come back unchanged only if they were escaped when the post was
    // put together.
    const Json post = Json::parse(phone.told[36]);
    EXPECT_STREQ(post["Name"].text(), player.GetName());
    EXPECT_STREQ(post["Caption"].text(), "\"%s\"");
    EXPECT_STREQ(post["Description"].text(), "来\"%s%n\\ 我的邀请码：1234567 ");

    // With nine friends the last reward is still ahead; one that was taken can't be taken again.
    const size_t before = sent<Cmd::tagInviteReward>().size();
    page.SetProgress({.invited = 9, .taken = {4, -7}, .state = 77});
    play("wait 100\nshot build/tracks/invites/nine.png\ntap 1004 101\nwait 100\ntap 1004 201\nwait 100");
    EXPECT_THAT(sent<Cmd::tagInviteReward>(), SizeIs(before));
    page.Get<ga::ui::EditBox>(1002).Clear();
    play(
        "tap 1004 301\nwait 300\ntap 77 362\nwait 100\npress invitefriendspage.xml 1002\ntype 一二三四\n"
        "tap 279 372\nwait 300\ntap 771 208\nwait 300");
    const auto rewards = sent<Cmd::tagInviteReward>();
    ASSERT_THAT(rewards, SizeIs(before + 2));
    EXPECT_EQ(rewards[before].index, 3u);
    EXPECT_EQ(rewards[before + 1].kind, Cmd::tagInviteReward::kForCode);
    // Four characters of three bytes each were typed and two were sent, so the cut falls between
    // characters and not inside one.
    EXPECT_EQ(Cmd::text(sent<Cmd::tagInviteCodeUse>().back().code), "一二") << "as much as fits";
}

}  // namespace
