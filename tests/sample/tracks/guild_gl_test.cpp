/*
 * Checks guild life from both ends: the player acts through the pages, and records are handed to
 * the client as if the server had sent them. After a track has brought him into the world, scripts
 * press buttons while hear delivers events, member lists and guild lists directly. The results are
 * read from the pages' stored records, from the player and, where the server has to agree, from
 * the realm. Several records claim far more entries than they carry or hold extreme values, and
 * the pages must cope with them.
 */
#include "Classes/kit/wanted.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/unions/gameunionlistpage.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/social/unions/mytrainunioninfopage.h"
#include "Classes/screens/social/unions/unionbuildingpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"

namespace {

using testing::ElementsAre, testing::SizeIs;

class GuildTrack : public PlayedTrack {
protected:
    // The page object can be asked even while it is not shown, which the checks of IsVisible rely
    // on.
    static CMyGameUnionInfoPage& page() { return *GetPage<CMyGameUnionInfoPage>(); }
};

TEST_F(GuildTrack, HeAppointsGivesLeavesAndFoundsHisOwn)
{
    ASSERT_TRUE(playFile("guild.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetUnionName(), "归舟会");
    // Two payments leave 1,890,000.
    EXPECT_EQ(player.GetMoney(), 2'000'000u - 10'000 - 100'000);
    EXPECT_EQ(player.GetGold(), 50'000u - 50);
    // Office and badge are read on the server's side, so they prove that the requests arrived and
    // not just that the page changed.
    EXPECT_EQ(realm().player()->guild.office, 5);
    EXPECT_EQ(realm().player()->guild.logo, 4);
    EXPECT_THAT(page().GetRecords(), SizeIs(1));  // those of the first one went with it

    play("press mainbarpage.xml 7002\nuntil mygameunioninfopage.xml\nwait 300");
    EXPECT_THAT(page().GetMembers(), SizeIs(1));
    // He closes the page, lets a minute pass and opens it again, so the second count comes from a
    // newly opened page.
    play(
        "press mygameunioninfopage.xml 1000\nwait 60000\npress mainbarpage.xml 7002\n"
        "until mygameunioninfopage.xml\nwait 300");
    EXPECT_THAT(page().GetMembers(), SizeIs(2)) << "somebody has joined it";
    play("press mygameunioninfopage.xml 5903\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 500");
    EXPECT_EQ(player.GetUnionName(), "");
    EXPECT_FALSE(page().IsVisible());

    // An hour after he has left one he joins another that he is strong enough for.
    const std::string join =
        "press mainbarpage.xml 7002\nuntil gameunionlistpage.xml\nwait 300\npress gameunionlistpage.xml "
        "4205\npress gameunionlistpage.xml 7000\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\n";
    // A fixed wait instead of waiting for the guild page, because this attempt has to fail and the
    // page does not come.
    play(join + "wait 500\nshot build/tracks/guild/too_early.png");
    EXPECT_EQ(player.GetUnionName(), "");
    // Setting the time of leaving back to 0 on the server spares the test an hour of waiting; the
    // steps are otherwise the same as those refused above.
    play("server set UNION_LEFT_AT 0\n" + join +
         "until mygameunioninfopage.xml\nwait 300\npress mygameunioninfopage.xml 4001\nwait 300\n"
         "shot build/tracks/guild/joined.png");
    EXPECT_EQ(player.GetUnionName(), "沧浪社");
    // He starts again at 1, although he held office 5 in the guild that he founded.
    EXPECT_EQ(player.m_union.m_nUnionPosition, 1);
}

TEST_F(GuildTrack, WhoeverIsExpelledNoLongerWearsItsBadge)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const auto isMember = [](const host::Neighbour& other) { return other.role.guild.id == 1; };
    // The iterator points at the realm's own record of the neighbour, so the last check sees what
    // the server made of the request.
    const auto member = std::ranges::find_if(realm().neighbours, isMember);
    ASSERT_NE(member, realm().neighbours.end());
    Cmd::tagLeaveUnion request{};
    request.expelledId = member->role.id;
    SendMsgToServer(request);
    play("wait 300");
    EXPECT_EQ(member->role.guild.id, 0);
}

TEST_F(GuildTrack, ANewcomerTrains)
{
    ASSERT_TRUE(playFile("training.track"));
    // What he hears last comes first, whatever its time.
    Cmd::tagUnionEvent event{};
    event.kind = event.kNamed;
    event.textId = 197151;
    // The times are deliberately out of order, and each event is heard on its own.
    for (const auto& [name, time] : {std::pair{"甲", 9u}, {"乙", 5u}, {"丙", 7u}}) {
        Cmd::setText(event.name, name);
        event.time = time;
        hear(event);
    }
    std::vector<uint32_t> times;
    for (const auto& record : GetPage<CMyTrainUnionInfoPage>()->GetRecords())
        times.push_back(record.time);
    // Each event goes in front of those before it, so 9, 5, 7 becomes 7, 5, 9. Sorted by time it
    // would be 9, 7, 5.
    EXPECT_THAT(times, ElementsAre(7, 5, 9));
    play(
        "press mainbarpage.xml 7002\nuntil mytrainunioninfopage.xml\nwait 300\n"
        "press mytrainunioninfopage.xml 4002\nwait 100\nshot build/tracks/training/records.png\n"
        "press mytrainunioninfopage.xml 4000\npress mytrainunioninfopage.xml 5900\nwait 100\n"
        "press mytrainunioninfopage.xml 8002\ngone mytrainunioninfopage.xml\nwait 500");
}

TEST_F(GuildTrack, MembersAreSortedAndToldHowLongTheyAreAway)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // A month counts as 30 days here, so the 13 months of e are 390 days and the 48 months of f
    // are 1,440.
    constexpr uint32_t kHour = 3600, kDay = 24 * kHour, kMonth = 30 * kDay;
    const uint32_t now = GetServerClock().calendar();
    const struct {
        const char* name;
        uint32_t office, level, contribution;
        bool isOnline;
        uint32_t away;
    } people[] = {{"a", 1, 9, 5, false, 3601},        {"b", 1, 9, 5, false, kDay},
                  {"c", 1, 9, 5, false, 25 * kHour},  {"d", 1, 9, 5, false, 31 * kDay},
                  {"e", 1, 9, 5, false, 13 * kMonth}, {"f", 1, 9, 5, false, 48 * kMonth},
                  {"g", 2, 1, 0, false, now},         {"h", 7, 1, 0, true, 0},
                  {"i", 1, 10, 0, true, 0},           {"j", 1, 9, 9, true, 0}};
    std::vector<Cmd::UnionMember> members;
    for (const auto& person : people) {
        Cmd::UnionMember& member = members.emplace_back();
        // The member is already in the list when its size is read, so the ids run from 901 for a
        // to 910 for j.
        member.id = 900 + static_cast<uint32_t>(members.size());
        Cmd::setText(member.name, person.name);
        member.office = person.office;
        member.level = person.level;
        member.contribution = person.contribution;
        member.isOnline = person.isOnline;
        member.offlineSince = now - person.away;  // 0 for g
    }
    Cmd::tagUnionMembers list{};
    // The count is far beyond the ten members that follow; the number of rows has to come from
    // what was really received.
    list.count = 0xFFFFFFFF;
    hear(list, members);

    // Each row joins name and time away. Hours, days and months are rounded up: 3,601 seconds are
    // 2 hours, 25 hours are 2 days, 31 days are 2 months. A full day is still told as 24 hours.
    // Years are rounded down: 1,440 days are 3 years of 365 days. Whoever is online has no text.
    std::vector<std::string> rows;
    for (const auto& member : page().GetMembers())
        rows.push_back(member.name + member.placeText);
    // Those online come first, then the higher office, the higher level and the higher
    // contribution: h leads by office 7, i beats j by level 10 despite contributing less. Among
    // those away g leads by office 2. The members a to f tie in all of this, and whoever has been
    // away longest comes first.
    EXPECT_THAT(rows, ElementsAre("h", "i", "j", "g0小时前", "f3年前", "e1年前", "d2个月前", "c2天前",
                                  "b24小时前", "a2小时前"));
    // 908 is h, the eighth in the table.
    EXPECT_EQ(page().GetMemZhiWeiById(908), 7);
    // Nobody in the list has this id, and -1 says so.
    EXPECT_EQ(page().GetMemZhiWeiById(1), -1);

    // While he reads the second page it stays, whoever is appointed. When he comes back he begins anew.
    const auto pageNumber = [] { return std::string(page().Get<ga::ui::Control>(6301).GetWindowText()); };
    // Ten members fill two pages, and button 6302 turns to the second.
    play(
        "press mainbarpage.xml 7002\nuntil mygameunioninfopage.xml\nwait 300\n"
        "press mygameunioninfopage.xml 4001\npress mygameunioninfopage.xml 6302\nwait 100");
    // The same list arrives again while he reads; refreshing the rows must not turn the page back.
    hear(list, members);
    play("wait 100");
    EXPECT_EQ(pageNumber(), "2/2");
    // Going to another tab and back does start at the first page.
    play("press mygameunioninfopage.xml 4002\npress mygameunioninfopage.xml 4001\nwait 100");
    EXPECT_EQ(pageNumber(), "1/2");
}

TEST_F(GuildTrack, WhatOthersSendIsOnlyText)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The newest hundred events stay, by their time.
    page().ClearUnionRecord();
    // Three more than the page keeps.
    std::vector<Cmd::tagUnionEvent> events(103);
    for (uint32_t i = 0; i < events.size(); ++i) {
        events[i].kind = Cmd::tagUnionEvent::kCounted;
        events[i].textId = i == 102 ? 0xFFFFFFFF : i == 101 ? 197153 : 197154;
        // The whole array is filled, so there is no closing zero to stop at. A percent sign would
        // matter if the name were used as a format, and 0xE7 begins a UTF-8 character that is
        // never completed.
        std::fill_n(events[i].name, sizeof events[i].name, i % 2 ? '%' : '\xE7');
        events[i].value = 0xFFFFFFFF;
        // The last time is 4,080,000,000, which still fits into 32 unsigned bits. From i = 54 on
        // the values are beyond the signed range, so a signed comparison would take the newest for
        // the oldest.
        events[i].time = i * 40'000'000;
    }
    events[100].kind = 4;  // there is no such kind
    events[101].kind = Cmd::tagUnionEvent::kAppointed;
    Cmd::tagUnionEvents head{};
    head.count = 0xFFFFFFFF;
    hear(head, events);
    EXPECT_THAT(page().GetRecords(), SizeIs(100));
    EXPECT_GT(page().GetRecords().front().time, page().GetRecords().back().time);

    // Of two with the same place in the list the weaker one is shown.
    std::vector<Cmd::tagUnionList::Union> unions(12);
    for (uint32_t i = 0; i < unions.size(); ++i) {
        unions[i].id = i + 1;
        unions[i].power = 0xFFFFFFFF - i;
        // The twelfth guild claims place 0, which the first one has already.
        unions[i].order = i == 11 ? 0 : i;
        unions[i].hallLevel = 0xFFFFFFFF;
        std::fill_n(unions[i].name, sizeof unions[i].name, i % 2 ? 'w' : '#');
        std::fill_n(unions[i].declaration, sizeof unions[i].declaration, '<');
    }
    GetPage<CGameUnionListPage>()->Open();
    Cmd::tagUnionList list{};
    list.count = 0xFFFFFFFF;
    hear(list, unions);
    // Twelve guilds share eleven places. Guild 12 has 11 less power than guild 1, so it is the one
    // shown in front.
    EXPECT_THAT(GetPage<CGameUnionListPage>()->GetUnions(), SizeIs(11));
    EXPECT_EQ(GetPage<CGameUnionListPage>()->GetUnions().front().id, 12u);
    play("wait 100\nshot build/tracks/guild/hostile_list.png\npress gameunionlistpage.xml 1000\nwait 100");

    Cmd::tagUnionQuestInfo info{};
    for (char& letter : info.name)
        letter = '%';
    std::fill_n(info.declaration, sizeof info.declaration, '#');
    std::fill_n(info.roleName, sizeof info.roleName, '\xE7');
    info.level = info.exp = info.funds = info.memberCount = info.badge = 0xFFFFFFFF;
    info.hallLevel = INT32_MIN;
    info.shopLevel = INT32_MAX;
    // The same record is heard twice, and only whether the page wants it differs: unwanted, it
    // must not bring the page up.
    DontWant(page());
    hear(info);
    EXPECT_FALSE(page().IsVisible());  // another screen had asked
    Want(page());
    hear(info);
    play("wait 100\nshot build/tracks/guild/hostile.png\npress mygameunioninfopage.xml 20000\nwait 100");
    Cmd::tagUnionBuilding change{};
    // Runs through the operations from 0 to 11, each with the largest value and level, whether or
    // not such an operation exists.
    for (change.op = 0; change.op < 12; ++change.op) {
        change.value = change.level = 0xFFFFFFFF;
        hear(change);
    }
    // There is no building -1, and asking for one gives level 0 instead of reading outside the
    // levels.
    EXPECT_EQ(GetPage<CUnionBuildingPage>()->GetBuildingLevel(-1), 0);
    play("wait 100");
}

}  // namespace
