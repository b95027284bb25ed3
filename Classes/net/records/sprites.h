// The player's sprites: which he has, where they stand, how they are trained, and what he draws.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagSpiritMountSkill : GameMsgEx<7> {
    int32_t slot = 0;
    int32_t skill = 0;
    int32_t result = 0;  // above 0: it worked
};
ON_WIRE(tagSpiritMountSkill, 33, AT(21, slot), AT(25, skill), AT(29, result));

// A sprite as JSON follows.
struct [[gnu::packed]] tagAddSpirit : GameMsgEx<43> {
    uint32_t unused = 0;
};
ON_WIRE(tagAddSpirit, 25);

// So many Sprites follow.
struct [[gnu::packed]] tagGetSpriteData : GameMsgEx<259> {
    struct [[gnu::packed]] Sprite {
        int32_t type;
        char unused[48];
    };

    uint32_t unused = 0;
    int32_t count = 0;
};
ON_WIRE(tagGetSpriteData, 29, AT(25, count));
ON_WIRE(tagGetSpriteData::Sprite, 52, AT(0, type));

// Asks for one draw, or ten. The answer has as many Draws behind it.
struct [[gnu::packed]] tagSpriteLotto : GameMsgEx<314> {
    enum : uint32_t { kOnce, kTenTimes };
    enum Kind : int32_t {
        kNew,
        kBetter,                // than the copy that he has; 2 and 3 are the same
        kEssence = 4,           // turned into essence
        kStarExpAsEssence = 5,  // the same, and its star experience counts as essence, too
    };

    // What was drawn, what he had of it, and what he has now.
    struct [[gnu::packed]] Draw {
        int32_t kind;
        int32_t starExp;
        int32_t levelExp;
        int32_t amount;  // of essence
        int32_t type;
        int32_t unused;
        int32_t colour;
        int32_t character;
        int32_t unused2;
        int32_t formerColour;
        int32_t formerCharacter;
        int32_t formerStar;
        int32_t shownColour;
        int32_t shownCharacter;
        int32_t shownStar;
    };

    uint32_t kind = kOnce;
    int32_t count = 0;
};
ON_WIRE(tagSpriteLotto, 29, AT(21, kind), AT(25, count));
ON_WIRE(tagSpriteLotto::Draw, 60, AT(0, kind), AT(4, starExp), AT(8, levelExp), AT(12, amount), AT(16, type),
        AT(24, colour), AT(28, character), AT(36, formerColour), AT(40, formerCharacter), AT(44, formerStar),
        AT(48, shownColour), AT(52, shownCharacter), AT(56, shownStar));

// All that he has: so many Sprites follow.
struct [[gnu::packed]] tagSpriteData : GameMsgEx<315> {
    struct [[gnu::packed]] Sprite {
        int32_t type;
        int32_t style;
        int32_t state;
        int32_t colour;
        int32_t character;
        int32_t star;
        int32_t level;
        int32_t starExp;
        int32_t levelExp;
    };

    uint32_t unused = 0;
    int32_t count = 0;
};
ON_WIRE(tagSpriteData, 29, AT(25, count));
ON_WIRE(tagSpriteData::Sprite, 36, AT(0, type), AT(4, style), AT(8, state), AT(12, colour), AT(16, character),
        AT(20, star), AT(24, level), AT(28, starExp), AT(32, levelExp));

// Asks to train a sprite with so many Foods that follow, or with essence; the answer tells what has become of
// it.
struct [[gnu::packed]] tagMsgSpriteFeed : GameMsgEx<316> {
    enum : uint32_t { kFeed = 1, kAddStar, kAdvance };

    struct [[gnu::packed]] Food {
        char name[64];
        uint32_t count;
    };

    uint32_t kind = 0;
    int32_t type = 0;
    int32_t amount = 0;  // the essence to spend; in an answer the experience gained
    int32_t colour = 0;
    int32_t star = 0;
    int32_t level = 0;
    int32_t starExp = 0;
    int32_t levelExp = 0;
    uint32_t count = 0;
};
ON_WIRE(tagMsgSpriteFeed, 57, AT(21, kind), AT(25, type), AT(29, amount), AT(33, colour), AT(37, star),
        AT(41, level), AT(45, starExp), AT(49, levelExp), AT(53, count));
ON_WIRE(tagMsgSpriteFeed::Food, 68, AT(0, name), AT(64, count));

// Asks to put a sprite into a place of the team, or with place 0 to have one rest; and the same as an answer.
struct [[gnu::packed]] tagSpriteChange : GameMsgEx<317> {
    int32_t state = 0;
    int32_t formerState = 0;  // of the chosen one
    int32_t chosen = 0;
    int32_t replaced = 0;  // or the one that rests
};
ON_WIRE(tagSpriteChange, 37, AT(21, state), AT(25, formerState), AT(29, chosen), AT(33, replaced));

}  // namespace Cmd
