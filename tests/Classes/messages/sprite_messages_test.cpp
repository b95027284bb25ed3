// What the server tells of the player's sprites.
#include <gmock/gmock.h>

#include "Classes/net/records/sprites.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"
#include "tests/support/messages.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

// The table gives styles only to the kinds 7, 8 and 9, so 66 stands for an unknown one in the
// tests below.
struct SpriteMessages : testing::Test {
    SpriteMessages() { world.enter(); }

    // In the order of his list, so ElementsAre also checks the order and finds doubles.
    std::vector<int> types()
    {
        std::vector<int> types;
        for (const auto& sprite : player.m_spirits)
            types.push_back(sprite->m_type);
        return types;
    }

    // Has to stand before the reference below, which is bound to its player when the fixture is
    // built.
    TestWorld world{{"data/sprite.csv", table("ID,TYPE,STYLE\n7,7,1\n8,8,2\n9,9,3")}};
    CPlayer& player = world.player();
};

TEST_F(SpriteMessages, TheFullListReplacesAllThatHeHad)
{
    using Data = Cmd::tagSpriteData;
    // He starts with 7 and 8, and the list names 8, 66 and 9: one must go, one be updated, one be
    // refused and one be new.
    player.UpdateSpriteData(7);
    player.UpdateSpriteData(8);
    Data data{};
    data.count = 1000;  // more than there are
    // Type, style, state, colour, quality, star, level, and the experience for the next of both.
    hear(data, std::vector<Data::Sprite>{
                   {8, 2, 12, 3, 1, 4, 9, 0, 0}, {66, 1, 1, 1, 1, 1, 1, 0, 0}, {9, 3, 2, 1, 1, 1, 1, 50, 0}});
    EXPECT_THAT(types(), ElementsAre(8, 9)) << "there is no kind 66";
    const CSpirit& known = *player.GetSpriteByType(8);
    EXPECT_EQ(std::tuple(known.m_posType, known.m_colour, known.m_star, known.m_level),
              std::tuple(SPRITE_POS_READY, 3, 4, 9));
    EXPECT_EQ(player.GetSpriteByType(9)->m_posType, SPRITE_POS_OUT);
    EXPECT_EQ(player.GetSpriteByType(9)->m_starExp, 50);

    // A negative count with no entries behind it means an empty list, which takes 8 and 9 from him
    // too.
    data.count = -1;
    hear(data);
    EXPECT_TRUE(types().empty());
}

TEST_F(SpriteMessages, NewOnesJoinHimWhereHeStands)
{
    using Data = Cmd::tagGetSpriteData;
    player.UpdateSpriteData(7);
    // Set by hand, so that a fresh sprite put in the place of the old one would show.
    player.GetSpriteByType(7)->m_star = 3;
    Data data{};
    data.count = 3;
    hear(data, std::vector<Data::Sprite>{{7, ""}, {9, ""}, {66, ""}});
    EXPECT_THAT(types(), ElementsAre(7, 9));
    EXPECT_EQ(player.GetSpriteByType(7)->m_star, 3) << "he keeps the one that he has";
    EXPECT_EQ(player.GetSpriteByType(9)->m_pos.x, player.GetPosX());

    // His companion is none of them.
    const auto hearOfCompanion = [&](const char* text) {
        // The JSON follows the fixed record as plain bytes. Text that doesn't parse leaves him
        // without a companion.
        RecordWriter message(Cmd::tagAddSpirit{});
        GameManager::GetInstance()->msgParse(message.addBytes(std::string_view(text)).bytes());
    };
    hearOfCompanion("no JSON");
    EXPECT_FALSE(player.GetSprit());
    hearOfCompanion(R"({"type":8,"state":12,"colour":2,"character":4,"star":5,"level":6,"levelexp":70})");
    ASSERT_TRUE(player.GetSprit());
    const CSpirit& companion = *player.GetSprit();
    EXPECT_EQ(std::tuple(companion.m_type, companion.m_posType, companion.m_colour, companion.m_character,
                         companion.m_star, companion.m_level, companion.m_levelExp),
              std::tuple(8, SPRITE_POS_READY, 2, 4, 5, 6, 70));
    // Still 7 and 9: the companion is held apart from the list, though he is of a kind that could
    // be in it.
    EXPECT_EQ(types().size(), 2u);
}

TEST_F(SpriteMessages, OneMovesOrGrows)
{
    player.UpdateSpriteData(7);
    // Held across all the messages below, so they must change this very object and not put another
    // in its place.
    const CSpirit& sprite = *player.GetSpriteByType(7);
    Cmd::tagSpriteChange change{};
    change.state = 3;
    change.chosen = 7;
    hear(change);
    EXPECT_EQ(sprite.m_state, 3);
    // Clears the state and the chosen one, so this message names 7 only as the one replaced, and
    // he ends in state 0.
    change = {};
    change.replaced = 7;
    hear(change);
    EXPECT_EQ(sprite.m_state, 0);

    Cmd::tagMsgSpriteFeed trained{};
    trained.kind = Cmd::tagMsgSpriteFeed::kAddStar;
    trained.type = 7;
    trained.star = 2;
    constexpr size_t kNeeded = 53;  // a server may send no list of food back
    GameManager::GetInstance()->msgParse(RecordWriter(trained).bytes().first(kNeeded - 1));
    EXPECT_NE(sprite.m_star, 2);
    GameManager::GetInstance()->msgParse(RecordWriter(trained).bytes().first(kNeeded));
    EXPECT_EQ(sprite.m_star, 2);
    // He has no such sprite. Nothing is compared afterwards; the handler only has to get through.
    trained.type = 66;
    hear(trained);
}

}  // namespace
