#include <gmock/gmock.h>

#include "Classes/screens/interface.h"
#include "Classes/screens/sprites/spritemainpage.h"
#include "Classes/screens/sprites/spritestorehousepage.h"
#include "Classes/session/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"
#include "tests/support/played_track.h"

namespace {

constexpr int kFox = 6, kRabbit = 5;  // of one style

TEST_F(PlayedTrack, DrawnSpritesJoinTheTeamOneOfAStyle)
{
    ASSERT_TRUE(playFile("sprites.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetGold(), 50'000u - 1680) << "the first draw was free";
    EXPECT_EQ(player.GetVarInt("FM_ADD_SRPITE_COUNT"), 11);

    const CSpirit* fox = player.GetSpriteByType(kFox);
    ASSERT_TRUE(fox);
    EXPECT_EQ(fox->m_state, 2);
    EXPECT_LT(std::abs(fox->m_pos.x - player.GetPosX()), 3) << "it follows him";
    EXPECT_EQ(player.GetSpriteByType(kRabbit)->m_state, 0) << "the fox is out already";
    const auto& sprites = realm().player()->sprites;
    EXPECT_EQ(std::ranges::find(sprites, kFox, &host::Role::Sprite::type)->state, 2);
}

}  // namespace
