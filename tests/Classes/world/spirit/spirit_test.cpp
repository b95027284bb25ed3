/*
 * Checks how a spirit decoded from JSON or protobuf turns table rows into attributes, fight power,
 * texts and limits to its growth. The fixture builds a world of small tables and decodes one fox
 * against them, which the tests then grow, weaken or move to another state. Expected values are
 * mostly written as sums, so that the shares of colour, stars, character and level can be told
 * apart. Fight power is kept from the last calculation, so a new state doesn't show in it at once.
 */
#include "Classes/world/spirit/spirit.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Classes/net/playerinfo.pb.h"
#include "tests/Classes/world/player/items.h"
#include "tests/support/test_world.h"

namespace {

using Texts = CSpirit::AttributeTexts;

// The fox, as grown below, multiplies an amount by 2 + 1.5 + 1 + 0.5, and by 0.5 for being only ready.
constexpr const char* kFox =
    R"({"type": 7, "state": 15, "colour": 2, "character": 5, "star": 5, "level": 2.9, "starexp": 10})";

struct SpiritTest : testing::Test {
    // Decoding looks up type 7, so the tables must exist by now. They do, since members are built
    // before this body runs.
    SpiritTest() { EXPECT_TRUE(fox.json_decode(Json::parse(kFox))); }

    // Rows of spriteup are found by a running number. Colour 2 follows the 5 stars and 10 levels
    // of colour 1, so five stars use row 10 and level 2 uses row 12. The PRO and RA columns count
    // in ten-thousandths, the rates of spriteconfig in percent: the star share is 0.5 * 2 * 1.5 =
    // 1.5 and the level share 0.125 * 8 * 0.5 = 0.5.
    TestWorld world{
        {"data/sprite.csv", table("ID,TYPE,STYLE,NAME,ROTANGLE,MAINAT,EXAT,HP,AT,RB,5STAR,BEST\n"
                                  "7,7,2,500,1.5,HP,HP:RB:AT,101,10,3,HP:3:50@RB:3:2@AT:1:7,RB:2:50@AT:1:3")},
        {"data/spriteup.csv", table("ID,COPRO,STPRO,CHPRO,LVPRO,FIPRO,WAPRO,STRA,CHRA,LVRA,STAR,LEVEL\n"
                                    "1,10000,5000,2500,1250,10000,5000\n"
                                    "5,,,,,,,,40000\n"
                                    "9,,,,,,,,,,30\n"
                                    "10,,,,,,,20000\n"
                                    "12,,,,,,,,,80000,,40")},
        {"data/spriteconfig.csv",
         table("ID,CORA,COSTRA,COCHRA,COLVRA,MSTAR,MLEVEL,EXATNUM,STARUPRA,LVUPRA,COST\n"
               "1,100,100,100,100,5,10,1,1,1,dust:2\n"
               "2,200,150,100,50,10,30,2,2,3,dust:3\n"
               "3,400,0,0,0,15,50,1,1,1,")},
        {"data/powerconfig.csv", table("ID,x_HP,x_attack,x_ftsh\n1,0.5,2.5,10")},
        {TestWorld::kTexts,
         "500,Fox\n30052,HP\n30050,Attack\n10531,Rebound\n31355,Plain \n31359,Rare \n41003, "
         "L%d\n31403,3\n31404,4\n"},
    };
    CSpirit fox;
};

// Screens draw each star, and count the steps up to a level.
TEST_F(SpiritTest, GrowsWithinReasonWhateverAServerSays)
{
    for (const int wrong : {INT_MIN, INT_MAX}) {
        // All six are wrong at once, so a limit that depends on another field is put to the test
        // with a wrong value there too.
        fox.m_star = fox.m_level = fox.m_colour = fox.m_character = fox.m_starExp = fox.m_levelExp = wrong;
        fox.UpDateSpriteBaseAttribute();
        EXPECT_THAT(fox.m_star, testing::AllOf(testing::Ge(0), testing::Le(1000)));
        EXPECT_THAT(fox.m_level, testing::AllOf(testing::Ge(0), testing::Le(100'000)));
        EXPECT_GE(fox.m_colour, 0);
        EXPECT_GE(fox.m_character, 0);
        EXPECT_GE(fox.m_starExp, 0) << "is taken from what a star needs";
        EXPECT_GE(fox.m_levelExp, 0);
    }
}

TEST_F(SpiritTest, HasTheSameAttributesFromJsonAndFromProtobuf)
{
    protomsg::Sprite message;
    message.set_type(7);
    message.set_state(15);
    message.set_color(2);
    message.set_character(5);
    message.set_star(5);
    // The fox's level of 2.9 loses its fraction when decoded, so its twin gets 2.
    message.set_level(2);
    CSpirit twin;
    ASSERT_TRUE(twin.proto_decode(message));

    for (const CSpirit* spirit : {&fox, &twin}) {
        EXPECT_EQ(spirit->m_style, 2);
        EXPECT_EQ(spirit->m_rotAngle, 1.5f);
        // Each share of the 101 HP is cut to a whole number before they are added. HP counts
        // twice, as the main attribute and as the first extra one.
        EXPECT_EQ(spirit->GetSpiritAppendHP(), 2 * (202 + 151 + 101 + 50) / 2);
        EXPECT_EQ(spirit->GetFinalAddHP(), 504 + 252);
        EXPECT_EQ(spirit->GetSpiritAppendRebound(), 7.5f);
        EXPECT_EQ(spirit->GetFinalAddRebound(), 7.5f + 15 + 1.25f);
        EXPECT_EQ(spirit->GetSpiritAppendAttack(), 0) << "its colour has two extra attributes";
        EXPECT_EQ(spirit->GetFinalAddAttack(), 3 + 7);
        // The weights come from powerconfig: 756 HP * 0.5 = 378, 10 attack * 2.5 = 25, and 23.75
        // rebound * 10 = 237.5, cut to 237.
        EXPECT_EQ(spirit->GetFightPower(), 378 + 25 + 237);
    }
}

TEST_F(SpiritTest, TellsWhatItWouldBe)
{
    EXPECT_EQ(fox.GetSpiritAppendHP(0, 0, SPRITE_POS_OUT), 1008);
    EXPECT_EQ(fox.GetSpiritAppendHP(0, 0, E_SPRITE_POSTYPE{4}), 0);
    // Four stars lead to row 9, which has no STRA, so the share of 151 falls away. 353 / 2 is cut
    // to 176 before it is doubled.
    EXPECT_EQ(fox.GetFinalAddHP(-1), 2 * ((202 + 101 + 50) / 2)) << "no rate for four stars, and no bonus";
    // The next colour has one extra attribute, and the factor 4.
    EXPECT_EQ(fox.GetFightPower(1), (404 + 202) / 2 + static_cast<int>((3 + 6) * 2.5) + 10);

    fox.SetStatePos(3);
    EXPECT_EQ(fox.GetFightPower(), 640) << "until it is calculated anew";
}

TEST_F(SpiritTest, ListsItsAttributes)
{
    Texts texts{{"stale", ""}};
    // The main attributes replace what the list held, while the extra ones below are appended to
    // it.
    fox.GetMainAttributeNameAndValue(SPRITE_POS_OWN, texts, 0, 0, 0);
    EXPECT_EQ(texts, (Texts{{"HP", "504"}}));
    fox.GetExAttributeNameAndValue(SPRITE_POS_OWN, texts, 0, 0, 0);
    EXPECT_EQ(texts, (Texts{{"HP", "504"}, {"Rebound", "7.50%"}}));
    fox.GetFiveStarAttributeNameAndValue(SPRITE_POS_OWN, texts, true, 0, 0, 0);
    // HP is 50 percent of 504 and rebound 2 percent of 7.5, while the attack of 7 is a plain
    // amount.
    EXPECT_EQ(texts, (Texts{{"HP", "252"}, {"Rebound", "0.15%"}, {"Attack", "7"}}));
    fox.GetBestAttributeNameAndValue(SPRITE_POS_OWN, texts, true, 0, 0, 0);
    EXPECT_EQ(texts, (Texts{{"Rebound", "1.56%"}, {"Attack", "9"}}));

    std::string name;
    unsigned colour = 0;
    fox.GetName(name, colour, 1, false, true);
    EXPECT_EQ(name, "Rare Fox L2");
    EXPECT_EQ(colour, 0xFFE300E6);
    fox.m_character = 4;
    fox.GetBestAttributeNameAndValue(SPRITE_POS_OWN, texts, true, 0, 0, 0);
    EXPECT_TRUE(texts.empty());
}

TEST_F(SpiritTest, GrowsAsFarAsThePlayerCanPay)
{
    EXPECT_EQ(fox.GetMaxStarLimit(), 5);
    // MSTAR and MLEVEL run on from colour to colour, so colour 2 allows 10 - 5 = 5 stars and 30 -
    // 10 = 20 levels.
    EXPECT_EQ(fox.GetMaxLevelLimit(), 20);
    EXPECT_EQ(fox.GetMaxColor(), 3);
    // Row 12 asks 40 for the level, times the LVUPRA of 3.
    EXPECT_EQ(fox.GetUpLevelNeedExp(), 120);
    EXPECT_EQ(fox.GetUpStarNeedExp(), 0);
    EXPECT_FALSE(fox.GetIsCanUpStar()) << "nobody plays";

    CPlayer& player = world.player();
    player.SetLevel(3);
    fox.m_star = 4;
    // Row 9 asks 30 for the star, times the STARUPRA of 2. The fox has 10 of these 60, so 50
    // essence is the least that will do.
    EXPECT_EQ(fox.GetUpStarNeedExp(), 60);
    player.SetEssence(49, false);
    EXPECT_FALSE(fox.GetIsCanUpStar());
    player.SetEssence(50, false);
    EXPECT_TRUE(fox.GetIsCanUpStar());

    fox.m_star = 5;
    fox.m_level = 20;
    // Stars and level are at their limits and the cost of colour 2, three dust, is at hand, which
    // leaves the player's level as the only obstacle.
    give(player, "dust", "d", {{EGP_CURRENTACCOUNT, 3}});
    EXPECT_FALSE(fox.GetIsCanJinJie()) << "not before level 4";
    player.SetLevel(4);
    EXPECT_TRUE(fox.GetIsCanJinJie());
    fox.SetStatePos(10);
    EXPECT_FALSE(fox.GetIsCanJinJie());
}

TEST_F(SpiritTest, StandsOddData)
{
    // Numbers out of range don't make decoding fail but are brought into range, unlike a type that
    // isn't in the table, which is refused below.
    EXPECT_TRUE(
        fox.json_decode(Json::parse(R"({"state": 100, "star": 1e99, "level": -1e99, "colour": -1e99})")));
    EXPECT_EQ(fox.m_posType, SPRITE_POS_READY);
    EXPECT_LE(fox.m_star, 100) << "each is drawn";
    EXPECT_EQ(fox.m_level, 0) << "the steps from there are counted";
    EXPECT_EQ(fox.m_colour, 0);
    EXPECT_EQ(fox.GetMaxLevelLimit(), 0);
    EXPECT_FALSE(fox.json_decode(Json::parse(R"({"type": 8})")));
    EXPECT_FALSE(fox.json_decode(Json()));
    EXPECT_FALSE(CSpirit::CreateSpirit(8));
}

}  // namespace
