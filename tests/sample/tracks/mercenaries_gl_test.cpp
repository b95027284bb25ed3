// Partners, mercenaries and stars, played from the screen.
#include <gmock/gmock.h>

#include "Classes/data/json.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/bytes_stream.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/partners/mercenarylistpage.h"
#include "Classes/screens/social/partners/mercenarypage1.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

using testing::HasSubstr;

namespace {

// The played commands write these numbers out again, as in "server kill 9002" and "server scene
// 1005", so a change here has to be made there too.
constexpr int kPartner = 9002, kStage = 1005;

struct MercenaryTrack : PlayedTrack {
    // Asks the scene that is current at the moment of the call, so it means something only after
    // "arrive".
    static bool isPartnerThere() { return GetCurrentScene()->GetPlayerByID(kPartner); }
};

TEST_F(MercenaryTrack, APartnerComesAlongFallsAndReturns)
{
    ASSERT_TRUE(playFile("mercenaries.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_TRUE(player.CanBeAttack());
    ASSERT_TRUE(isPartnerThere());
    // The reference is used until after his fall and return, which works because he stays the same
    // object in the scene all the while.
    const CPlayer& partner = *GetCurrentScene()->GetPlayerByID(kPartner);
    EXPECT_GT(partner.GetHP(), partner.GetMaxHP() / 2);
    EXPECT_EQ(player.GetGold(), 50'000u - 2);
    EXPECT_EQ(player.GetVarInt("HIRE_RELIVE"), 1);

    // The next time he comes back by himself.
    play("server kill 9002\nwait 14000");
    // He is still down 14 seconds after the blow and up again after 16, so the return must fall
    // between the two.
    EXPECT_EQ(partner.GetHP(), 0u);
    play("wait 2000");
    EXPECT_GT(partner.GetHP(), 0u);

    // Half a day after his last help another one is free.
    for (const auto& [hours, cost] : {std::pair(1, 10u), std::pair(12, 0u)}) {
        const unsigned gold = player.GetGold();
        // HIRED_ID has to be set before the scene is entered, because the partner is looked for
        // right after the arrival. The hours add up: the second round is 12 hours after the first
        // one's call, and so costs nothing, while one hour after a call costs 10.
        play("server later " + std::to_string(hours) +
             "\nserver set HIRED_ID 9002\nserver scene 1005\narrive\nwait 300");
        EXPECT_TRUE(isPartnerThere());
        EXPECT_EQ(gold - player.GetGold(), cost);
    }
}

TEST_F(MercenaryTrack, APartnerMayBeOfAnyUnionAndCalling)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Puts the player into union 2, whose second member is the one that gets another calling
    // below.
    realm().player()->guild.id = 2;
    for (const uint32_t calling : {0, 1}) {
        constexpr uint32_t kMember = 10001;
        play("server set HIRED_ID 10001\nwait 100");
        // Changed before the scene is entered, so that the partner who arrives there already has
        // this calling.
        realm().unions[2].members[1].occupation = calling;
        play("server scene 1005\narrive\nwait 300");
        EXPECT_TRUE(GetCurrentScene()->GetPlayerByID(kMember)) << calling;
    }
}

// However the choice is left, the player can be hit afterwards.
TEST_F(MercenaryTrack, TheChoiceOfAPartnerLetsGoOfThePlayer)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const std::string entry = "arrive\nwait 300\n";
    const std::string home = "server scene 1000\n" + entry;
    // There is no line break at the end, so this piece can only be the last one of a way. The
    // others end with one and can be followed by more.
    const std::string closed =
        "press partnersystempage.xml 1003\nuntil sceneselectpage.xml\n"
        "press sceneselectpage.xml 1003\ngone sceneselectpage.xml";
    // Asks to leave and then thinks better of it. The choice is still open afterwards, which is
    // why this is played only in front of another way out.
    const std::string back =
        "key back\nuntil msgboxpage.xml\nwait 200\npress msgboxpage.xml 1003\ngone msgboxpage.xml\n"
        "press systempage.xml 1000\ngone systempage.xml\n";
    // Nobody has been picked, so the button asks first, and the answer leads into the stage
    // without a partner.
    const std::string alone =
        "press partnersystempage.xml 1009\nuntil msgboxpage.xml\nwait 200\npress msgboxpage.xml 1003\n";
    const std::string otherRole =
        "key back\nuntil msgboxpage.xml\nwait 200\npress msgboxpage.xml 1003\ngone msgboxpage.xml\n"
        "press systempage.xml 7000\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nuntil loginpage.xml\n"
        "wait 1000\npress loginpage.xml 8000\nuntil selectrolepage.xml\nwait 1500\n"
        "press selectrolepage.xml 2001\n" +
        entry;
    // Each way has to end where the page can be opened again, since the next round begins there.
    // That is why the one that goes on alone waits for the stage and then returns home.
    for (const std::string& way : {closed, back + closed, home, alone + entry + home, otherRole}) {
        OpenPage<CPartnerSystemPage>(kStage, 0, 1, CSceneSelectPage::kFromMap);
        play("until partnersystempage.xml\nwait 100");
        // Without this the check after the way would prove nothing, as the player might never have
        // been out of reach.
        EXPECT_FALSE(GetMainPlayer()->CanBeAttack()) << way;
        // The number is asked for through the script, as a page's script would do it.
        // ExecuteString gives 0 only if the assert holds.
        EXPECT_EQ(GetPublicScript()->ExecuteString("assert(GetMainPlayer():GetUnionMemberNum() == 14)"), 0);
        play(way);
        EXPECT_TRUE(GetMainPlayer()->CanBeAttack()) << way;
    }

    // In a fight, which waits for the choice that a guide explains. Then he comes at once.
    play("server set fightscene_chosehelper_guide 1\nserver scene 1005\n" + entry);
    play("press mercenarynamebarpage.xml 1000\nuntil partnersystempage.xml\nwait 200");
    // In a fight the whole scene stands still while the choice is open. When it is made, both must
    // be undone: the scene wakes and the player can be hit again.
    EXPECT_TRUE(GetCurrentScene()->IsSleep());
    play(
        "shot build/tracks/mercenaries/in_fight.png\ntap 500 380\nwait 100\npress partnersystempage.xml "
        "1009\nwait 500");
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    EXPECT_TRUE(GetMainPlayer()->CanBeAttack());
    EXPECT_TRUE(isPartnerThere());
    EXPECT_EQ(GetCurrentSceneID(), kStage);

    // Nobody pays twice for him, or calls another one.
    const unsigned gold = GetMainPlayer()->GetGold();
    OpenPage<CPartnerSystemPage>(kStage, 0, 0, CSceneSelectPage::kFromFight);
    play(
        "until partnersystempage.xml\nwait 300\ntap 500 380\nwait 300\npress partnersystempage.xml "
        "1009\nwait 500");
    // The same card and the same button as before, but with the partner already there the gold
    // stays as it is.
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold);
    play("press partnersystempage.xml 1003\ngone partnersystempage.xml");

    // Who has no union has nobody to call.
    realm().player()->guild = {};
    play("server scene 1005\n" + entry + "press mercenarynamebarpage.xml 1000\nuntil partnersystempage.xml");
    // With an empty list the button closes the page without a question. The player and the
    // sleeping scene must be let go here too, though nobody was chosen.
    play(
        "wait 200\nshot build/tracks/mercenaries/nobody.png\npress partnersystempage.xml 1009\n"
        "gone partnersystempage.xml\nwait 100");
    EXPECT_TRUE(GetMainPlayer()->CanBeAttack());
    EXPECT_FALSE(GetCurrentScene()->IsSleep());

    // An answer that never comes takes no other list away.
    server().setAnswer(host::Request::Game, 156, [](host::GameLink&, const RecordReader&) {});
    play(home);
    OpenPage<CPartnerSystemPage>(kStage, 0, 1, CSceneSelectPage::kFromMap);
    // Longer than the page is ready to wait for its list. After that it must have given up: the
    // player can be hit, and a list that comes later is no longer taken for a choice of partners.
    play("wait 11000");
    EXPECT_TRUE(GetMainPlayer()->CanBeAttack());
    EXPECT_FALSE(GetPage<CPartnerSystemPage>()->FromPartnerOpen());
}

TEST_F(MercenaryTrack, HiresAreManagedAndStarsChallenged)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const CPlayer& player = *GetMainPlayer();
    GetPage<CMercenaryPage1>()->Open();
    play("until mercenarypage1.xml\nwait 500\nshot build/tracks/mercenaries/own.png");
    // A million is too much.
    play("press mercenarypage1.xml 2010\ntype 000\nwait 300\nshot build/tracks/mercenaries/price.png");
    play("press mercenarypage1.xml 2019\nwait 300");
    // The price of a million was held back before it reached the server. Key 8 then deletes the
    // last zero, which makes it a hundred thousand, and this one is sent.
    EXPECT_EQ(sent<Cmd::tagHirePrice>().size(), 0u);
    play(
        "press mercenarypage1.xml 2018\nkey 8 down\nkey 8 up\npress mercenarypage1.xml 2019\nwait 300\npress "
        "mercenarypage1.xml 2016\nwait 300");
    EXPECT_EQ(sent<Cmd::tagHirePrice>().size(), 1u);
    play("shot build/tracks/mercenaries/taken.png");
    EXPECT_EQ(player.GetMoney(), 2'002'600u);
    play("press mercenarypage1.xml 2017\nwait 300\nshot build/tracks/mercenaries/history.png");
    play("press mercenarypage1.xml 2017\nwait 300");

    // The first place is still empty, so its button leads to the list of those for hire. Once
    // somebody stands there, the same button is about him.
    play("press mercenarypage1.xml 3001\nuntil mercenarypage2.xml\nwait 500");
    play("drag 700 300 300 300 50\nwait 500\nshot build/tracks/mercenaries/hires.png");
    play(
        "press mercenarypage2.xml 5201\nuntil msgboxpage.xml\nwait 300\nshot "
        "build/tracks/mercenaries/hire.png");
    play("press msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 300");
    play("press mercenarypage2.xml 1003\nuntil mercenarypage1.xml\nwait 500");
    play("shot build/tracks/mercenaries/hired.png");
    play("press mercenarypage1.xml 3011\nwait 500\nshot build/tracks/mercenaries/dismissed.png");

    play("press mercenarypage1.xml 3004\nuntil mercenarypage2.xml\nwait 500");
    play("shot build/tracks/mercenaries/stars.png");
    play("press mercenarypage2.xml 2005\nwait 300\nshot build/tracks/mercenaries/rules.png");
    play("press mercenarypage2.xml 2007\nwait 500");
    // Buttons 4109 and 4009 belong to two entries of the list. The first is the player's own and
    // must not start a duel; the second one does.
    play("press mercenarypage2.xml 4109\nwait 300");
    EXPECT_EQ(GetCurrentSceneID(), 1000) << "that is the player himself";
    play("press mercenarypage2.xml 4009\narrive\nwait 1500");
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_STAR);
    play("server call autofight\nwait 3000\nshot build/tracks/mercenaries/duel.png");
    // One point of health is left to the star, so that the next blow ends the duel and the test
    // needn't wait for a full fight.
    GetCurrentScene()->GetPlayerByID(realm().strangers.front().id)->SetHP(1);
    play("until jingjichangrewardpage.xml 90\nwait 500\nshot build/tracks/mercenaries/beaten.png");
    play("press jingjichangrewardpage.xml 3000\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_NONE);

    // The next one has to wait for half an hour, or costs 5 gold for every five minutes of it.
    GetPage<CMercenaryPage2>()->Open(CMercenaryPage2::kStars);
    play("wait 500\npress mercenarypage2.xml 2006\nuntil msgboxpage.xml\nwait 300");
    play("shot build/tracks/mercenaries/cooldown.png");
    // Taken while the question is still open, so that the difference is just what the answer
    // costs.
    const unsigned gold = player.GetGold();
    play("press msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 300");
    // Half an hour has six times five minutes, at 5 gold each: 30.
    EXPECT_EQ(player.GetGold(), gold - 30);
    EXPECT_STREQ(GetPage<CMercenaryPage2>()->Get<ga::ui::Control>(2004).GetWindowText(), "00:00:00");

    // Who leaves has lost.
    play(
        "press mercenarypage2.xml 4009\narrive\nwait 1500\npress jingjichangmyhppage.xml 1004\n"
        "until msgboxpage.xml\nwait 200\npress msgboxpage.xml 1002\nwait 500");
    const uint32_t star = realm().strangers.front().id;
    const std::vector<Cmd::tagDuelResult> results = sent<Cmd::tagDuelResult>();
    // Both duels of this test are counted, and the lines below would read past the end if one were
    // missing.
    ASSERT_EQ(results.size(), 2u);
    EXPECT_EQ(std::pair(results[0].winnerId, results[0].loserId), std::pair(player.GetID(), star));
    // The second duel was left through the message box, and the game itself reports the star as
    // the winner.
    EXPECT_EQ(std::pair(results[1].winnerId, results[1].loserId), std::pair(star, player.GetID()));
}

TEST_F(MercenaryTrack, AHireReturnsAndStaysForMoney)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CMercenaryPage1& page = *GetPage<CMercenaryPage1>();
    page.Open();
    play("until mercenarypage1.xml\nwait 300");

    // One has fallen, the other one's time is over. There is no place for a third.
    Cmd::tagHiredPlayerInterface offer;
    // The times below are on the same scale as this one: an end of 1090 leaves 90 seconds, and 999
    // is already over.
    offer.time = 1000;
    offer.hires = 7;
    offer.mostHires = 5;
    offer.place = 51;
    offer.count = 3;
    zBytesStream list;
    for (uint32_t i = 0; i < offer.count; ++i) {
        const host::Role& role = realm().strangers[i];
        Cmd::tagHireListedPlayer hire;
        hire.roleId = role.id;
        // The server has to know these hires, or it couldn't answer when one is revived or kept
        // for longer. What the page shows comes from the list made here.
        SendMsgToServer(hire);
        Cmd::HiredPlayer hired;
        hired.hp = i == 0 ? 0 : 100;
        hired.rehirePrice = 300;
        hired.relivePrice = 20;
        hired.end = i == 0 ? 1090 : 999;
        // Each entry is a fixed record followed at once by the description of the role as a
        // string. The order matters, as the stream has no other marks.
        list.Add(&hired, sizeof hired);
        list.AddString(host::describe(role).dumpCompact());
    }
    play("wait 300");
    // Sent after the wait, so that the answers to the three hires have come before and don't
    // replace this list.
    server().forPlayers([&](host::GameLink& link) { link.sendPacked(offer, list.GetContent()); });
    play("wait 500\nshot build/tracks/mercenaries/lost.png");
    const auto textOf = [&](unsigned id) { return page.Get<ga::ui::Control>(id).GetWindowText(); };
    EXPECT_THAT(textOf(4001), HasSubstr("00:00:00"));
    // 1090 - 1000 = 90 seconds, shown as 00:01:30 and running down, so the seconds are left out.
    EXPECT_THAT(textOf(4000), HasSubstr("00:01:"));

    play("press mercenarypage1.xml 3001\nwait 300\npress mercenarypage1.xml 3002\nwait 300");
    play("shot build/tracks/mercenaries/kept.png");
    EXPECT_EQ(sent<Cmd::tagReliveHiredPlayer>().size(), 1u);
    EXPECT_EQ(sent<Cmd::tagRehirePlayer>().size(), 1u);
    // The new time is two hours. It may have lost a second or more by now, so both forms are
    // right.
    EXPECT_THAT(textOf(4001), AnyOf(HasSubstr("02:00:00"), HasSubstr("01:59:")));
    // Who is there needs nothing.
    play("press mercenarypage1.xml 3001\nwait 300\npress mercenarypage1.xml 3002\nwait 300");
    // The same buttons were pressed again, and the sum is still the one request of each kind from
    // before.
    EXPECT_EQ(sent<Cmd::tagReliveHiredPlayer>().size() + sent<Cmd::tagRehirePlayer>().size(), 2u);

    // What a script asks for behind another page's back isn't shown.
    play("server scene 1000\narrive\nwait 300");
    BarHirePrompt();
    play("wait 500");
    EXPECT_FALSE(page.IsVisible());
}

// Nothing in the game leads to this page; its list comes by itself.
TEST_F(MercenaryTrack, HelpersOfferThemselvesInAFight)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1005\narrive\nwait 500");
    GetPage<CMercenaryListPage>()->Open();
    play("wait 200\nshot build/tracks/mercenaries/awaited.png");
    EXPECT_TRUE(GetCurrentScene()->IsSleep());

    // An entry that is no player takes no card.
    zBytesStream list;
    // The record is full of the same odd byte and the string isn't a description of a role. It
    // stands in front, so the reader must get past it to reach the others.
    list.Add(std::string(sizeof(Cmd::OfferedPlayer), '\x10').data(), sizeof(Cmd::OfferedPlayer));
    list.AddString("no player");
    Cmd::tagOfferedPlayers head;
    for (const host::Neighbour& neighbour : realm().neighbours) {
        Cmd::OfferedPlayer offer;
        offer.money = neighbour.role.level * 50;
        // Every other one asks for 10 gold as well, so that cards with and without it are seen.
        offer.gold = head.count % 2 * 10;
        offer.power = host::numberOf(neighbour.role, "PLAYER_POWER");
        list.Add(&offer, sizeof offer);
        list.AddString(host::describe(neighbour.role).dumpCompact());
        ++head.count;
    }
    // More than there are.
    head.count += 2;
    // The loop counted the neighbours but not the broken entry in front of them. With 2 more the
    // head promises one entry beyond those written, and the reader must stop at the end.
    server().forPlayers([&](host::GameLink& link) { link.sendPacked(head, list.GetContent()); });
    play(
        "wait 600\nshot build/tracks/mercenaries/sliding.png\nwait 1000\nshot "
        "build/tracks/mercenaries/helpers.png");
    play("tap 200 78\nwait 200");
    EXPECT_FALSE(IsPageOpen<CMercenaryListPage>());
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
    // Kept under a name because the iterator below points into it.
    const auto requests = server().requests();
    // The second byte of a request tells its kind, and 97 is the one that is read as tagHirePlayer
    // below. The first of them is taken.
    const auto hire = std::ranges::find(requests, 97, [](const auto& request) { return request[1]; });
    ASSERT_NE(hire, requests.end());
    // The price was set to 50 for each level, so 3000 belongs to a neighbour of level 60.
    EXPECT_EQ(RecordReader(*hire).as<Cmd::tagHirePlayer>().money, 60u * 50) << "of the strongest";
}

}  // namespace
