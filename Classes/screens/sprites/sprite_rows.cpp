#include "Classes/screens/sprites/sprite_rows.h"

#include "Classes/kit/page_art.h"
#include "ga/language/format_text.h"

namespace {

constexpr unsigned kGray = 0xFF848484;
constexpr int kFiveStarLabel = 31237, kBestLabel = 31238, kValue = 31239;
constexpr int kFiveStarLabelGray = 31274, kBestLabelGray = 31275, kValueGray = 31276;

TextStyle styleOf(bool isReached, float scale)
{
    return {.colour = isReached ? kBlueText : kGray, .scale = scale, .align = Align::Left, .hasTags = true};
}

}  // namespace

SpriteRows ReadSpriteRows(const CSpirit& sprite, CSpirit::Place place, const SpriteGrowth& more)
{
    SpriteRows rows;
    CSpirit::AttributeTexts texts;
    const auto take = [&](SpriteRow::Kind kind) {
        for (const auto& [name, value] : texts)
            rows.push_back({kind, name, value});
        texts.clear();
    };
    sprite.GetMainAttributeNameAndValue(place, texts, more.stars, more.colours, more.levels);
    take(SpriteRow::kMain);
    sprite.GetExAttributeNameAndValue(place, texts, more.stars, more.colours, more.levels);
    take(SpriteRow::kExtra);
    sprite.GetFiveStarAttributeNameAndValue(place, texts, false, more.stars, more.colours, more.levels);
    take(SpriteRow::kFiveStars);
    sprite.GetBestAttributeNameAndValue(place, texts, false, more.stars, more.colours, more.levels);
    take(SpriteRow::kBest);
    return rows;
}

bool IsReached(const SpriteRow& row, const CSpirit& sprite, int moreStars)
{
    switch (row.kind) {
        case SpriteRow::kFiveStars:
            return sprite.m_star + moreStars >= 5;
        case SpriteRow::kBest:
            return sprite.m_character >= 5;
        default:
            return true;
    }
}

void DrawRowName(const SpriteRow& row, bool isReached, const RECTF& rect, float scale)
{
    std::string name = row.name;
    if (row.kind == SpriteRow::kFiveStars)
        name = ga::language::formatText(isReached ? kFiveStarLabel : kFiveStarLabelGray, row.name);
    else if (row.kind == SpriteRow::kBest)
        name = ga::language::formatText(isReached ? kBestLabel : kBestLabelGray, row.name);
    DrawText(name, rect, styleOf(isReached, scale));
}

void DrawRowValue(const SpriteRow& row, bool isReached, const RECTF& rect, float scale)
{
    DrawText(ga::language::formatText(isReached ? kValue : kValueGray, row.value), rect,
             styleOf(isReached, scale));
}
