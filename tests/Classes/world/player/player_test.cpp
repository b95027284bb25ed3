/*
 * Exercises a player's rules for levels, VIP, bags, skills, titles, friends, spirits and the
 * tower. Each test builds a TestWorld from small in-memory tables and Lua scripts and borrows the
 * player from it, so the world has to stay alive for the whole test. State goes in through setters
 * or through SaveVarInt on named variables that the getters read back. Tests about requests enter
 * a scene first, then decode the bytes of the records that the world collected.
 */
#include "Classes/world/player/player.h"

#include <ctime>

#include "Classes/net/records/player.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/server_clock.h"
#include "Classes/world/spirit/spirit.h"
#include "tests/Classes/world/player/items.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;
using testing::Field;
using testing::Key;
using testing::Pair;

namespace {

stUseTitle titleOf(const char* name, int state)
{
    stUseTitle title{.state = state};
    Cmd::setText(title.title, name);
    return title;
}

TEST(Player, RisesOneLevelAtATimeAndTellsHisScript)
{
    TestWorld world({{"data/levelexp.csv", table("ID,EXPTOTAL,EXPNEED\n1,0,100\n2,100,200\n3,300,400")},
                     {"data/rolevit.csv", table("ID,vitadd\n3,6")},
                     {"role.lua", "function role_levelup(text) this:SaveVarInt(text, 1) end"}});
    CPlayer& player = world.player();
    player.StartScript("role.lua");
    player.SetRoleLevel(1);

    EXPECT_FALSE(player.SetExp(99));
    EXPECT_TRUE(player.SetExp(350));
    // 350 is already past the 300 at which level 3 starts, yet one call gives one level. The rest
    // waits for CheckLevelUP below.
    EXPECT_EQ(player.GetRoleLevel(), 2);
    // The script uses the text it receives as the name of a variable, so this proves both that it
    // was called and what it was told.
    EXPECT_EQ(player.GetVarInt(R"({"level":2})"), 1);
    // At level 2 these are the EXPTOTAL of rows 1, 2 and 3, then the EXPNEED of row 2.
    EXPECT_EQ(std::tuple(player.GetPreEXP(), player.GetCurEXP(), player.GetNextEXP(), player.GetUpNeedEXP()),
              std::tuple(0u, 100u, 300u, 200u));
    EXPECT_TRUE(player.CheckLevelUP());
    EXPECT_FALSE(player.CheckLevelUP()) << "the table ends";
    EXPECT_EQ(player.GetPlayerProperty()->m_dwVitAdd, 6u);

    // Experience gained is 99 + 251 = 350, and the drop to 310 takes nothing away. Money gains 50,
    // loses 30 unseen, then gains 5, which makes 55.
    player.SetExp(310);
    player.SetMoney(50);
    player.SetMoney(20);
    player.SetMoney(25);
    EXPECT_EQ(player.GetCurSceneGotExp(), 350) << "losses don't count";
    EXPECT_EQ(player.GetCurSceneGotMoney(), 55);
}

TEST(Player, HasTheVipLevelThatHeEarnedOrWasLent)
{
    TestWorld world(
        {{"data/viplist.csv", table("ID,vipvalue,maxvit\n0,0,50\n1,100,60\n2,300,70\n3,900,80")}});
    GetServerClock().setCalendar(1000);
    CPlayer& player = world.player();
    player.SetVipExp(150);
    EXPECT_EQ(player.GetPlayerProperty()->m_dwMaxVit, 60u);

    // The clock stands at 1000 and 150 points earn level 1. A loan until 2000 counts, one until
    // 1000 has just ended, and a lent 25 is cut to 20.
    const struct {
        int lent, until, level;
    } kCases[] = {{0, 2000, 1}, {3, 2000, 3}, {3, 1000, 1}, {25, 2000, 20}};
    for (const auto& [lent, until, level] : kCases) {
        player.SaveVarInt("DW_TIME_VIP_LEVEL", lent);
        player.SaveVarInt("DW_GET_VIP_TIME", until);
        EXPECT_EQ(player.GetVipLevel(), level);
        EXPECT_EQ(player.GetIsTimeVip(), lent > 1);
    }
    player.DelVar("DW_TIME_VIP_LEVEL");
    EXPECT_EQ(player.GetVipLevel(), 1);
}

TEST(Player, CountsTheDaysOfSigningIn)
{
    TestWorld world;
    CPlayer& player = world.player();
    // The number shown is the day to sign next in a round of 28: after 27 comes 28, after 28 it
    // starts again at 1.
    for (const auto& [days, shown] : {std::pair{27, 28}, {28, 1}}) {
        player.SaveVarInt("S_DAY", days);
        EXPECT_EQ(player.GetSignNum(), shown);
    }

    tm day{};
    day.tm_year = 120, day.tm_mday = 15;
    // mktime reads the fields as local time, so the day boundary under test is the local midnight.
    const int midnight = static_cast<int>(mktime(&day));
    GetServerClock().setCalendar(midnight + 5000);
    player.SaveVarInt("C_SIGN_DAY", 4);
    // The last signing was yesterday or the day before. Yesterday continues the row, 4 + 1 = 5; a
    // day missed starts it again at 1.
    for (const auto& [daysAgo, shown] : {std::pair{1, 5}, {2, 1}}) {
        player.SaveVarInt("LAST_SGIN_TIME", midnight - daysAgo * 86400);
        EXPECT_EQ(player.GetCSignNum(), shown);
    }
}

TEST(Player, KnowsTheRoomInHisBag)
{
    TestWorld world;
    CPlayer& player = world.player();
    player.SaveVarInt("BAG_COUNT", 3);
    // Three bags of 16 places are filled exactly, each place with a stack of 2.
    for (int i = 0; i < 48; ++i)
        give(player, "herb", std::to_string(i), {{EGP_CURRENTACCOUNT, 2}});
    EXPECT_EQ(player.GetOneEmptyPosInBag(), -1);
    EXPECT_EQ(player.GetBagsEmptyPosNum(), 0);
    // In a full bag this answers 48, one past the last position, where GetOneEmptyPosInBag answers
    // -1.
    EXPECT_EQ(player.GetFreePosInBags(), 48);
    EXPECT_FALSE(player.GetGoodsInBagsByPos(256) || player.GetGoodsInMountByPos(10));

    give(player, "other", "7");
    EXPECT_STREQ(player.GetGoodsByID("7")->GetOrigName(), "herb") << "the uuid was taken";
    player.DelGoodsInBags(player.GetGoodsByID("7"));
    EXPECT_EQ(player.GetOneEmptyPosInBag(), 7);
    EXPECT_EQ(player.GetFreePosCountInBags(), 1);
    // This herb carries no EGP_CURRENTACCOUNT. The 47 stacks left make 94; the first count below
    // adds nothing for it, the second adds one.
    give(player, "herb", "uncounted");
    EXPECT_EQ(player.GetGoodsAmountInBags("herb"), 94);
    EXPECT_EQ(player.GetBackPackGoodsNum("herb"), 95);
    // A page holds 16 entries, so index 16 is the first on page 2.
    EXPECT_EQ(player.GetGoodsDrawList().at(16).page, 2);
    // With 17 bags the answer is -1 rather than a number of places, although only 48 items are
    // held.
    player.SaveVarInt("BAG_COUNT", 17);
    EXPECT_EQ(player.GetFreePosCountInBags(), -1);
}

TEST(Player, ChoosesAmongHisItems)
{
    TestWorld world(
        {{"data/inlayhole2stonetype.csv", table("ID,holeinlay_1,holeinlay_9,isarmor\n2,5:6,13,1")},
         {"data/goods.csv", table("ID,isfangyujingshi\nward,1")}});
    CPlayer& player = world.player();
    player.SetRoleLevel(10);
    player.GetPlayerProperty()->m_nOcc = 1;
    // Both pieces with 90 under 901 must lose: one has 203 at 2 while the player's m_nOcc is 1,
    // the other has 202 at 11 while his level is 10.
    give(player, "coat", "first", {{200, 2}, {901, 50}});
    give(player, "coat", "second", {{200, 2}, {901, 50}, {203, 1}});
    give(player, "robe", "another's", {{200, 2}, {901, 90}, {203, 2}});
    give(player, "mail", "too high", {{200, 2}, {901, 90}, {202, 11}});
    EXPECT_STREQ(player.GetBestGoodsByEquipPosInMyPackage(2)->GetUUID(), "second");
    // Asked by name, the two coats tie at 50 and the earlier one is kept.
    EXPECT_STREQ(player.GetBestGoodsInMyPackage("coat")->GetUUID(), "first");

    give(player, "ruby", "ruby", {{2, 5}, {210, 1}});
    give(player, "jade", "jade", {{2, 7}, {210, 2}});
    give(player, "star", "star", {{2, 6}, {210, 6}});
    give(player, "ward", "ward", {{2, 13}, {210, 1}});
    give(player, "fang", "fang", {{2, 13}, {210, 2}});
    std::map<std::string, CGoods*> gems, crystals;
    // The coat has 2 under 200, which picks row 2 of the hole table. Hole 1 takes 5 and 6, so jade
    // with 7 stays out. Hole 9 takes 13, which ward and fang both have, but the row is marked
    // isarmor and only ward is marked in goods.csv.
    player.GetBaoShiList("first", gems, 1);
    player.GetBaoShiList("first", crystals, 9);
    EXPECT_THAT(gems, ElementsAre(Key("ruby"), Key("star")));
    EXPECT_THAT(crystals, ElementsAre(Key("ward")));

    std::vector<tagStoneInfo> stones;
    player.GetStoneList(stones);
    EXPECT_EQ(stones.size(), 4u) << "level 6 is no gem";
    // The level given is the one that stays: ruby and ward, with 210 at 1, go, while jade and fang
    // remain. Removing type 13 then takes fang.
    player.DeleteInListByLevel(stones, 2);
    player.DeleteTypeInStoneList(stones, 13);
    EXPECT_THAT(stones, ElementsAre(Field(&tagStoneInfo::uuid, "jade")));
}

TEST(Player, AsksToUseAndPickUpItems)
{
    TestWorld world({{"role.lua", "function item_101(uuid, count) this:SaveVarInt(uuid, count) end"}});
    world.enter(TestWorld::kStage);
    CPlayer& player = world.player();
    player.StartScript("role.lua");
    give(player, "potion", "p", {{102, 101}});
    give(player, "elixir", "e", {{202, 1}});

    EXPECT_FALSE(player.UseGoods("e", 1) || player.UseGoods("p", 0) || player.UseGoods("none", 1));
    // The function called is item_ plus the value under 102. The script receives a count of 1,
    // while the record carries the 3 that was asked for.
    EXPECT_TRUE(player.UseGoods("p", 3));
    EXPECT_EQ(player.GetVarInt("p"), 1);
    // Outside a shared fight nothing is sent for this, which is why the use request remains the
    // only record.
    player.ReQuest2PickUpGoods("alone", 0, 0);
    ASSERT_EQ(world.sent().size(), 1u);
    const RecordReader use(world.sent()[0]);
    EXPECT_EQ(std::tuple(use.size(), use.as<uint8_t>(1), use.text(17), use.as<uint32_t>(81)),
              std::tuple(85u, 16, "p", 3u));

    world.enter(TestWorld::kSharedFight);
    player.ReQuest2PickUpGoods("shared", 0, 0);
    const RecordReader pick(world.sent().at(0));
    EXPECT_EQ(std::tuple(pick.size(), pick.as<uint8_t>(1), pick.text(81)), std::tuple(149u, 71, "shared"));

    const std::string herbs = itemJson("herb", "h", {{2, 1}, {101, 2}}).dump();
    const std::string coat = itemJson("coat", "c", {{2, 2}}).dump();
    // Herbs are merged into the entry that already holds them, 2 + 2 = 4, and return its index. A
    // second coat gets an entry of its own, and an item without data is refused with -1.
    for (const auto& [text, index] : {std::pair{herbs, 0}, {coat, 1}, {herbs, 0}, {coat, 2}, {"{}", -1}})
        EXPECT_EQ(player.AddGoods2PickUP(text), index);
    EXPECT_EQ(player.GetPickUPGoods(0)->getEGP(EGP_CURRENTACCOUNT), 4u);
    EXPECT_EQ(player.GetPickUPGoods(3), nullptr);
}

TEST(Player, KeepsEachSkillInOneSlot)
{
    TestWorld world;
    CPlayer& player = world.player();
    player.StudySkillID(1, 31);
    player.StudySkillID(2, 33);
    EXPECT_EQ(player.GetSkillFreePos(), -1) << "slot 0 is empty";
    player.StudySkillID(0, 20);
    EXPECT_EQ(player.GetSkillFreePos(), 3);
    // Skill 31 sat in slot 1. Moving it must also clear that slot, or it would appear twice.
    player.SetSkillPos(4, 31);
    EXPECT_THAT(player.m_skills.slots, ElementsAre(Pair(0, 20), Pair(2, 33), Pair(4, 31)));
    // 31 lies in slot 4, which is the third one filled, so index 2 finds it and index 3 finds
    // nothing. GetSkillID below goes by the slot number instead.
    EXPECT_EQ(player.GetSkillId(2), 31);
    EXPECT_EQ(player.GetSkillId(3), 0);
    player.SetNotShowSkill(33);
    EXPECT_EQ(player.GetSkillID(2), -1);
    EXPECT_FALSE(player.UpdateSkill(31, -1) || player.UpdateSkill(99, 1));

    player.GetPlayerProperty()->m_nOcc = 2;
    player.RemovePosSikll();
    EXPECT_THAT(player.m_skills.levels, ElementsAre(Key(20), Key(31)));
}

TEST(Player, ChoosesSkillsThatHeCanPay)
{
    // The consume type selects the cost column: 28 pays 60 from 1_NQ, 31 pays 150 from 2_MP and 32
    // pays 50 from 3_MP.
    TestWorld world({{"data/skill.csv", table("ID,CONSUMETYPR\n28,1\n31,2\n32,3")},
                     {"data/skillupgradeparam.csv", table("ID,1_NQ,2_MP,3_MP\n1,60,150,50")}});
    CPlayer& player = world.player();
    player.GetPlayerProperty()->m_nOcc = 2;
    player.StudySkillID(1, 28);
    EXPECT_EQ(player.GetRandSkillID(1), 28u);
    // One short of 60, so the choice falls back to skill 20.
    player.SetNq(59);
    EXPECT_EQ(player.GetRandSkillID(1), 20u);

    player.SetNq(100);
    player.StudySkillID(2, 31);
    player.StudySkillID(3, 32);
    // 150 just pays for 31, 149 only for 32, and 49 for neither, which leaves 20.
    for (const auto& [mp, skill] : {std::pair{150, 31u}, {149, 32u}, {49, 20u}}) {
        player.SetMP(mp);
        EXPECT_EQ(player.GetCanUseSkillID(), skill) << "never the one that takes anger";
    }
    player.SetChangeGroup(true);
    EXPECT_EQ(player.GetCanUseSkillID(), 29u);
}

TEST(Player, GetsHisOwnSkillsBackAfterTwoGhosts)
{
    TestWorld world(
        {{"data/ghostpossessed.csv", table("ID,ghost,model,skills\n1,wisp,700,5#6\n2,shade,701,7")}});
    CPlayer& player = world.player();
    // Position -1 teaches the skill without giving it a slot, so the slots must be empty again at
    // the end.
    player.StudySkillID(-1, 31);
    // Ending a possession that never began must change nothing, not even the model.
    player.SetGhostPossessed(false, 1020);
    EXPECT_EQ(player.GetModelID(), 0u);

    player.SetGhostPossessed(true, 1);
    EXPECT_THAT(player.m_skills.levels, ElementsAre(Pair(5, 0), Pair(6, 1)));
    EXPECT_EQ(player.GetSkillID(1), 6);
    // The second ghost comes while the first is still there. Skills 5 and 6 must not be saved as
    // the player's own here, or the next call would bring them back instead of 31.
    player.SetGhostPossessed(true, 2);
    EXPECT_EQ(player.GetModelID(), 701u);
    player.SetGhostPossessed(false, 1020);
    EXPECT_THAT(player.m_skills.levels, ElementsAre(Pair(31, 1)));
    EXPECT_TRUE(player.m_skills.slots.empty());
    EXPECT_EQ(player.GetModelID(), 1020u);
}

TEST(Player, TakesOffTheTitleOfTheSameTypeFirstAndTellsWhatIsWorn)
{
    TestWorld world({{"data/title.csv", table("ID,titletype\nold,1\nnew,1\nother,2")}});
    world.enter(TestWorld::kTown);
    CPlayer& player = world.player();
    for (const stUseTitle& title :
         {titleOf("old", 1), titleOf("other", 1), titleOf("new", 0), titleOf("rare", 2)})
        player.AddTitle(&title);
    player.ScreenShowTitle();

    player.TakeUpTitle("unowned");
    // Old is worn and shares type 1 with new, so it has to be taken off, code 2, before new is put
    // on, code 1. The unowned title sends nothing.
    player.TakeUpTitle("new");
    std::vector<std::pair<std::string, int>> requests;
    for (const TestWorld::Record& record : world.sent())
        requests.emplace_back(RecordReader(record).text(25 + 17), record.at(25 + 145));
    EXPECT_THAT(requests, ElementsAre(Pair("old", 2), Pair("new", 1)));

    player.syscTitle();
    const TestWorld::Record told = world.sentAround().at(0);
    // A head of 25 bytes precedes three entries of 140, with the names 4 bytes into each. The
    // requests above have not altered the titles held here: old is still told and new is not.
    EXPECT_EQ(std::tuple(told.size(), told[1], told[17], told[21]),
              std::tuple(25u + 3 * 140, 145, TestWorld::kPlayerId, 3));
    const RecordReader titles(told);
    EXPECT_THAT((std::vector{titles.text(29), titles.text(169), titles.text(309)}),
                ElementsAre("old", "other", "rare"));
}

TEST(Player, MayHaveOneFriendMoreThanTheLimitSays)
{
    TestWorld world({{"data/viplist.csv", table("ID,friendMaxNum\n0,1")}});
    CPlayer& player = world.player();
    player.SaveBlockedPlayer("Eve");
    player.AddFriend(false, 1, 8, 1, 0, "Cy", 0);
    EXPECT_FALSE(player.CheckCanAddFriend(true, "Eve"));
    // One friend at a limit of 1 still leaves room for another; with two the answer is no.
    EXPECT_TRUE(player.CheckCanAddFriend(true, "Di"));
    player.AddFriend(false, 1, 9, 1, 0, "Di", 0);
    EXPECT_FALSE(player.CheckCanAddFriend());
}

TEST(Player, NoticesSpiritsThatCouldJoinTheTeam)
{
    // One place to stand ready from level 5, and one to fight.
    std::string places = "ID,STYLE,POSTYPE,OPENCHECK,OPENLEVEL\n1,1,2,1,5";
    // Places 2 to 6 wait for level 99, and place 7 is open without a check.
    for (int place = 2; place <= 7; ++place)
        places += "\n" + std::to_string(place) + (place < 7 ? ",1,2,1,99" : ",1,1,0,0");
    TestWorld world(
        {{"data/spriteup.csv", table(places)}, {"data/sprite.csv", table("ID,TYPE,STYLE\n7,7,1\n8,8,1")}});
    CPlayer& player = world.player();
    player.UpdateSpriteData(7);
    // The code adds 1 for a free fighting place and 2 for a free ready place, provided an idle
    // spirit could fill it. Level 5 opens the ready place and gives 3, placing the only spirit
    // gives 0, and a second spirit gives 2 because the fighting place is taken.
    EXPECT_EQ(player.GetSpriteCanSetOutOrReadyCode(), 1);
    player.SetRoleLevel(5);
    EXPECT_EQ(player.GetSpriteCanSetOutOrReadyCode(), 3);
    player.GetSpriteByType(7)->SetStatePos(1);
    EXPECT_EQ(player.GetSpriteCanSetOutOrReadyCode(), 0);
    player.UpdateSpriteData(8);
    EXPECT_EQ(player.GetSpriteCanSetOutOrReadyCode(), 2);
}

TEST(Player, ClimbsTheTowerUpToItsTop)
{
    TestWorld world({{"role.lua", ""}});
    world.enter();
    CPlayer& player = world.player();
    EXPECT_FALSE(player.NextFloor()) << "without a script";
    player.StartScript("role.lua");

    player.SetMaxHP(900);
    player.SaveVarInt("T_SHOWFLOOR", 59);
    EXPECT_TRUE(player.NextFloor());
    EXPECT_EQ(std::tuple(player.GetPosX(), player.GetPosY(), player.GetHP()), std::tuple(4, -1, 900u));
    player.SaveVarInt("T_SHOWFLOOR", 60);
    EXPECT_TRUE(player.NextFloor());
    // Both climbs returned true, yet only one request was recorded for the two.
    EXPECT_EQ(world.sent<Cmd::tagNextFloor>().size(), 1u);
}

}  // namespace
