/*
 * Checks which moves of a sprite to a place in the team are allowed, and what is sent for one of
 * them. A small sprite table gives the player six sprites of two styles, which are then put into
 * one line-up. CheckSpriteMove is asked about single moves from that line-up and must leave it as
 * it is, since the cases share it. It answers 0 for a move that may be made, or the number of the
 * rule in its way.
 */
#include "Classes/screens/sprites/sprite_moves.h"

#include "Classes/net/records/sprites.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"
#include "tests/support/test_world.h"

namespace {

constexpr int kMay = 0, kStyleIsOut = 31314, kStyleIsReady = 31315, kIsThere = 31360;

TEST(SpriteMoves, OneOfAStyleIsOutAndTwoStandReady)
{
    // 11 to 14 are of the first style, 21 and 22 of the second.
    TestWorld world(
        {{"data/sprite.csv", table("ID,TYPE,STYLE\n11,11,1\n12,12,1\n13,13,1\n14,14,1\n21,21,2\n22,22,2")}});
    CPlayer& player = world.player();
    for (const int type : {11, 12, 13, 14, 21, 22})
        player.UpdateSpriteData(type);
    const auto check = [&](int type, int place) {
        return CheckSpriteMove(player, *player.GetSpriteByType(type), place);
    };
    EXPECT_EQ(check(11, 1), kMay) << "nobody is in the team";

    // Places 1 to 3 are for fighting, those from 11 on for standing ready. Type 14 is left without
    // a place. Moving 21 from 2 to 11 shows why exchanges need care: 12 would go to place 2 and
    // fight beside 11, which has the same style.
    for (const auto& [type, place] : {std::pair(11, 1), {12, 11}, {13, 12}, {21, 2}, {22, 13}})
        player.GetSpriteByType(type)->SetStatePos(place);
    constexpr struct {
        int type, place, expected;
        const char* why;
    } kCases[] = {
        {11, 1, kIsThere, "it is there"},
        {11, 3, kMay, "from one fighting place to another"},
        {14, 3, kStyleIsOut, "its style is out already"},
        {14, 1, kMay, "it replaces one of its style"},
        {14, 2, kStyleIsOut, "the one there is of another style"},
        {14, 14, kStyleIsReady, "two of its style stand ready"},
        {14, 11, kMay, "it replaces one of them"},
        {11, 13, kStyleIsReady, "its style is ready twice, whoever stands there"},
        {12, 2, kStyleIsOut, "its style is out"},
        {12, 1, kMay, "the two change places"},
        {21, 14, kMay, "only one of its style stands ready"},
        {21, 11, kStyleIsOut, "the other one would be the second of its style to be out"},
        {12, 16, kMay, "from one ready place to another"},
    };
    for (const auto& move : kCases)
        EXPECT_EQ(check(move.type, move.place), move.expected)
            << move.type << " to " << move.place << ": " << move.why;

    SendSpriteMove(player, *player.GetSpriteByType(14), 1);
    const auto sent = world.sent<Cmd::tagSpriteChange>();
    ASSERT_EQ(sent.size(), 1u);
    // Type 14 had no place, hence the former state 0, and 11 is named because it held place 1.
    EXPECT_EQ(std::tuple(sent[0].state, sent[0].formerState, sent[0].chosen, sent[0].replaced),
              std::tuple(1, 0, 14, 11));
}

}  // namespace
