/*
 * Plays the drawing, raising, placing and taking apart of sprites, and the small shop for what
 * they eat. The tests need nothing beyond the common fixture: a track or the veteran sets the
 * scene, a page or a request does one thing, and the player's sprites, goods and variables are
 * counted afterwards. Several of them check that an answer reaches the sprite it was meant for and
 * leaves the one on the page alone.
 */
#include <gmock/gmock.h>

#include "Classes/net/records/sprites.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/screens/sprites/spritechangepage.h"
#include "Classes/screens/sprites/spritemetrailbuypage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/sprite_training.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/spirit/spirit.h"
#include "tests/support/played_track.h"

namespace {

constexpr int kFox = 6, kRabbit = 5;  // of one style
// Two sprites of the veteran that serve where one is trained while a page shows the other.
constexpr int kFirefly = 1, kTurtle = 3;

TEST_F(PlayedTrack, DrawnSpritesJoinTheTeamOneOfAStyle)
{
    ASSERT_TRUE(playFile("sprites.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetGold(), 50'000u - 1680) << "the first draw was free";
    EXPECT_EQ(player.GetVarInt("FM_ADD_SRPITE_COUNT"), 11);

    const CSpirit* fox = player.GetSpriteByType(kFox);
    ASSERT_TRUE(fox);
    // State 2 is a sprite that is out with him, 0 one that stays behind. The rabbit shares the
    // fox's style, so the two can't both be out.
    EXPECT_EQ(fox->m_state, 2);
    EXPECT_LT(std::abs(fox->m_pos.x - player.GetPosX()), 3) << "it follows him";
    EXPECT_EQ(player.GetSpriteByType(kRabbit)->m_state, 0) << "the fox is out already";
    const auto& sprites = realm().player()->sprites;
    // The server's role must have the fox out as well, or the team would differ after the next
    // login.
    EXPECT_EQ(std::ranges::find(sprites, kFox, &host::Role::Sprite::type)->state, 2);
}

TEST_F(PlayedTrack, AnActivityAdvertisesItsSpritesAndOneIsWon)
{
    constexpr int kFestival = 60;  // in the sprites' table
    ASSERT_TRUE(playFile("veteran.track"));
    // Put into the client's set by hand, since no activity runs on the test server. It has to be
    // there before the page opens.
    GetActivities().m_setActivitySign.insert(kFestival);
    // The price and the mark for a won sprite arrive while the page is already open, after its
    // adverts have been leafed through, so the page has to take them up as it stands.
    play(R"(press mainbarpage.xml 7005
until spritemainpage.xml
press spritemainpage.xml 7000
until spritecollectpage.xml
wait 500
shot build/tracks/sprites/advert.png
drag 700 300 440 300 200
wait 1000
shot build/tracks/sprites/advert_2.png
server set SPRITE_LOTTO_ONE_PRICE 180
server set jf_spritecollect 1
wait 200
shot build/tracks/sprites/won.png
press spritecollectpage.xml 6000
wait 3500)");
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetVarInt("FM_ADD_SRPITE_COUNT"), 1);
    // The mark was 1 and is used up, so one win can't be had twice.
    EXPECT_EQ(player.GetVarInt("jf_spritecollect"), 0);
    EXPECT_EQ(player.GetGold(), 50'000u) << "his script has asked for it, not the page";
}

TEST_F(PlayedTrack, AStripOffersWhoFitsIntoAPlace)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CSpriteChangePage& strip = *GetPage<CSpriteChangePage>();
    // With nobody to offer, Open refuses and leaves the strip hidden.
    EXPECT_FALSE(strip.Open(1, 1, E_SPRITE_TYPE(1))) << "he has no other one of this style";
    EXPECT_FALSE(strip.IsVisible());

    // His rabbit, his guardian, and one of each of their styles that he lacks.
    ASSERT_TRUE(strip.Open(2, -1, E_SPRITE_TYPE(0)));
    // This tap hits a sprite that he lacks, so the strip has to stay. The next one hits his
    // rabbit, which goes out and closes it.
    play("wait 300\nshot build/tracks/sprites/strip.png\ntap 568 290\nwait 300");
    EXPECT_TRUE(strip.IsVisible()) << "that one isn't his";
    play("tap 160 290\nwait 500");
    EXPECT_FALSE(strip.IsVisible());
    EXPECT_EQ(GetMainPlayer()->GetSpriteByType(kRabbit)->m_state, 2);
}

TEST_F(PlayedTrack, ASpriteIsRaisedAndTakenApart)
{
    ASSERT_TRUE(playFile("sprite_training.track"));
    const CPlayer& player = *GetMainPlayer();
    const CSpirit* sprite = player.GetSpriteByType(kFirefly);
    ASSERT_TRUE(sprite);
    EXPECT_EQ(std::tuple(sprite->m_colour, sprite->m_level, sprite->m_star), std::tuple(3, 1, 1));
    EXPECT_EQ(player.GetGoodsAmountInBags("jinglingkouliang3"), 0);
    EXPECT_EQ(player.GetGoodsAmountInBags("moonlight"), 27);
    // 2 × 300 + 6 × 20 = 720, which leaves 1,999,280.
    EXPECT_EQ(player.GetMoney(), 2'000'000u - 2 * 300 - 6 * 20) << "for its food";
    // 17 purchases for 170 are 10 gold each.
    EXPECT_EQ(player.GetGold(), 50'000u - 170) << "two stars take 17 purchases of essence";
    const int powerOfSprites = player.GetVarInt("SPRITE_ALL_POWER");
    const unsigned power = player.GetFightPowerValue();

    const unsigned essence = player.GetEssence();
    // The track ends with the question still on the screen. This press says yes, so the values to
    // compare had to be taken before it.
    play(
        "press msgboxpage.xml 1002\nuntil spritestorehousepage.xml\nwait 500\n"
        "shot build/tracks/sprite_training/house.png");
    // Looked up anew, not through the pointer from above: once taken apart, the sprite is no
    // longer his.
    EXPECT_FALSE(player.GetSpriteByType(kFirefly));
    EXPECT_LT(player.GetVarInt("SPRITE_ALL_POWER"), powerOfSprites);
    // His whole power has to fall by exactly what the sprites' share has lost, so nothing else
    // about him has changed.
    EXPECT_EQ(power - player.GetFightPowerValue(), powerOfSprites - player.GetVarInt("SPRITE_ALL_POWER"));
    EXPECT_GT(player.GetEssence(), essence);
    EXPECT_GT(player.GetGoodsAmountInBags("jinglingkouliang3"), 0);
}

TEST_F(PlayedTrack, ALateAnswerLeavesThePageWithItsSprite)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Just enough for the one piece that the firefly is fed below. When it is down to 0 the answer
    // has surely come, and the look at the page means something.
    play("server set essence 1\nwait 300");
    CSpriteAttributePage& page = *GetPage<CSpriteAttributePage>();
    page.Open(SPRITE_PAGE_NONE, SPRITE_PAGE_STARS, kTurtle);
    SendSpriteTraining(Cmd::tagMsgSpriteFeed::kAddStar, kFirefly, {}, 1);
    play("wait 500");
    EXPECT_EQ(GetMainPlayer()->GetEssence(), 0u) << "the firefly has had it";
    EXPECT_EQ(page.GetSprite()->m_type, kTurtle);
}

TEST_F(PlayedTrack, WhatWasBoughtForASpriteServesItOnce)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CSpriteMetrailBuyPage& shop = *GetPage<CSpriteMetrailBuyPage>();
    shop.Open(kFirefly, SPRITE_PAGE_STARS, "shengmingjinghua");
    play("press spritemetrailbuypage.xml 5000\nwait 500");
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetSpriteByType(kFirefly)->m_star, 4);

    shop.Open(kTurtle, SPRITE_PAGE_STARS, "shengmingjinghua");
    // Calls what follows a purchase, though nothing was bought for the turtle. The purchase before
    // has been used up by the firefly, so neither sprite may gain a star: they stay at 4 and 1.
    CallPage(&CSpriteMetrailBuyPage::BuyAndUpStarSprite);
    play("wait 500");
    EXPECT_EQ(player.GetSpriteByType(kFirefly)->m_star, 4);
    EXPECT_EQ(player.GetSpriteByType(kTurtle)->m_star, 1);
}

}  // namespace
