// What a sprite adds to its player, as rows: the main attribute, the extra ones, and those that come with
// five stars and with the best quality.
//
//     m_now = ReadSpriteRows(*sprite, SPRITE_POS_READY);
//     m_next = ReadSpriteRows(*sprite, SPRITE_POS_READY, {.levels = 1});
//     for (const SpriteRow& row : m_now) {
//         const bool counts = IsReached(row, *sprite);
//         DrawRowName(row, counts, name);
//         DrawRowValue(row, counts, value);
#pragma once

#include <string>
#include <vector>

#include "Classes/world/spirit/spirit.h"

struct SpriteRow {
    enum Kind { kMain, kExtra, kFiveStars, kBest };

    Kind kind;
    std::string name;
    std::string value;
};
using SpriteRows = std::vector<SpriteRow>;

// By how much more it would have grown.
struct SpriteGrowth {
    int stars = 0;
    int colours = 0;
    int levels = 0;
};

SpriteRows ReadSpriteRows(const CSpirit& sprite, CSpirit::Place place, const SpriteGrowth& more = {});

// Rows that don't count yet are gray. `moreStars` is for those of its next star.
bool IsReached(const SpriteRow& row, const CSpirit& sprite, int moreStars = 0);
void DrawRowName(const SpriteRow& row, bool isReached, const RECTF& rect, float scale = 0.9f);
void DrawRowValue(const SpriteRow& row, bool isReached, const RECTF& rect, float scale = 0.9f);
