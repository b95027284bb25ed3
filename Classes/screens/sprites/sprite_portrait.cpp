#include "Classes/screens/sprites/sprite_portrait.h"

#include "Classes/kit/clip.h"
#include "Classes/kit/motion.h"
#include "ga/language/format_text.h"

namespace {

enum Text { kFull = 31244, kProgress = 31247, kMayAdvance = 31350, kIsLastColour = 31351 };

constexpr float kStarGap = 2;
constexpr int kBest = 5;  // quality

}  // namespace

void DrawPortrait(Page& page, CSpirit& sprite, const PortraitSpots& spots, POINTF shift)
{
    const auto at = [&](unsigned control) { return Moved(page.RectOf(control), shift.x, shift.y); };
    if (spots.model)
        DrawSpriteFigure(sprite, at(spots.model));
    if (spots.style)
        DrawSpriteStyle(sprite.m_style, at(spots.style));
    if (spots.stars)
        DrawSpriteStars(sprite.m_star, at(spots.stars), spots.flow);
    if (spots.best && sprite.m_character == kBest)
        DrawIcon(at(spots.best), 2, 37);
    if (spots.place) {
        constexpr unsigned kIcons[] = {27, 26, 25};  // out, ready, at rest
        DrawIcon(at(spots.place), 2, kIcons[sprite.m_posType - SPRITE_POS_OUT]);
    }
    if (spots.badge)
        DrawSpritePower(SpritePowerOf(sprite), at(spots.badge), at(spots.digit));
    if (spots.name) {
        std::string name;
        unsigned colour = 0;
        sprite.GetName(name, colour, 0, false, spots.namesLevel);
        DrawText(name, at(spots.name), {.colour = colour, .scale = spots.nameScale});
    }
}

void DrawSpriteFigure(CSpirit& sprite, const RECTF& rect, bool isGray)
{
    constexpr POINTF kMiddle = {0, 1.8f};  // what the sprite's camera looks at
    constexpr POINTF kPlace = {0, 0.5f};
    constexpr float kScale = 0.8f;
    constexpr float kUnits = 2;  // across the rectangle

    const RECTF seen = Clip::Seen(rect);
    if (IsEmpty(seen))
        return;
    const Clip clip(rect);
    // The camera fills what is seen of the rectangle, so what sticks out must be made up for.
    const float stretch = rect.Width() / seen.Width();
    const float unitsAPoint = kUnits / seen.Width();
    const POINTF middle = Centre(rect), seenMiddle = Centre(seen);
    sprite.DisplayForWindows(
        seen, (middle.x - seenMiddle.x) * unitsAPoint + kMiddle.x + (kPlace.x - kMiddle.x) * stretch,
        (middle.y - seenMiddle.y) * unitsAPoint + kMiddle.y + (kPlace.y - kMiddle.y) * stretch, 0,
        kScale * stretch, sprite.m_rotAngle, "s000", isGray, true);
}

void DrawSpriteStyle(int style, const RECTF& rect, bool isGray)
{
    if (style >= 1 && style <= 3)
        DrawIcon(rect, 2, 28 + style, kWhite, isGray);
}

void DrawSpriteStars(int stars, const RECTF& rect, StarFlow flow)
{
    const float size = rect.Height(), pitch = size + kStarGap;
    const RECTF first = RectAt(rect.left, rect.top, size, size);
    for (int i = 0; i < stars; ++i) {
        const float way = pitch * static_cast<float>(i);
        DrawIcon(flow == StarFlow::Centred ? InCentredRow(CentredIn(rect, size, size), kStarGap, i, stars)
                                           : Moved(first, 0, flow == StarFlow::Up ? way : -way),
                 0, 43);
    }
}

void DrawSpritePower(int power, const RECTF& badge, const RECTF& digit)
{
    DrawIcon(badge, 25, 69);
    DrawDigits(power, digit, {.step = 1});
}

void DrawSpriteProgress(const RECTF& rect, const CSpirit& sprite, int experience, int need)
{
    DrawIcon(rect, 3, 12);
    DrawBar(Grow(rect, -2), std::min(Ratio(experience, need), 1.0f), 3, 18);
    const std::string text =
        need > 0 ? ga::language::formatText(kProgress, experience, need)
                 : std::string(ga::language::GetStringByID(kFull)) +
                       ga::language::GetStringByID(sprite.m_colour >= sprite.GetMaxColor() ? kIsLastColour
                                                                                           : kMayAdvance);
    DrawText(text, rect, {.colour = kWhite, .scale = 0.7f, .outline = kBlack});
}

int SpritePowerOf(const CSpirit& sprite)
{
    return sprite.GetFightPower(0, sprite.m_posType == SPRITE_POS_FREE ? SPRITE_POS_READY : SPRITE_POS_OWN);
}

void SpriteBackdrop::Draw(const RECTF& rect, int colour)
{
    m_model.ShowGroup(true, 0, static_cast<unsigned>(std::max(colour - 1, 0)));
    Clip::Render(m_model, rect);
}
