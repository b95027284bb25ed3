/*
 * Finds a place beside a target for an arrow and its bubble, and draws both. DrawGuideArrow()
 * measures the text, has PlaceGuideArrow() work out the positions, then shifts arrow and bubble
 * over the target in a bobbing motion. A side named by the caller is used without a test for room;
 * otherwise sideWithRoom() tries the four sides in turn. Y grows upward here, so a rectangle's
 * bottom is its upper edge and its top the lower one.
 */
#include "Classes/session/guide/guide_arrow.h"

#include "Classes/kit/page_art.h"
#include "ga/time/time.h"

namespace {

constexpr unsigned kArrowIcon = 77;
constexpr float kGap = 8;

// By side: from the target outward, and how the arrow is turned.
struct Facing {
    POINTF outward;
    float angle;
};
// Indexed by ArrowSide, so the rows must keep the order of that enum. The empty first row stands
// for Any, which place() never returns.
constexpr Facing kFacings[] = {{}, {{0, 1}, 0}, {{0, -1}, 180}, {{-1, 0}, 270}, {{1, 0}, 90}};

// Beside the target a bubble is wider and flatter by `squash`.
GuideArrowPlace place(ArrowSide side, const RECTF& target, POINTF arrow, POINTF bubble, float squash = 0)
{
    const POINTF middle = Centre(target);
    const float width = bubble.x + squash;
    const float height = bubble.y - squash;
    // For example, a target from x 100 to 200 with its upper edge at 90, an arrow of 40 by 60 and
    // a bubble of 180 by 60 give, for Upper, the arrow at (130, 90) and the bubble at (60, 150).
    switch (side) {
        case ArrowSide::Lower:
            return {side,
                    {middle.x - arrow.x / 2, target.top - arrow.y},
                    RectAt(middle.x - width / 2, target.top - arrow.y - height - kGap, width, height)};
        case ArrowSide::Left:
            return {side,
                    {target.left - arrow.x, middle.y - arrow.y / 2},
                    RectAt(target.left - arrow.x - width - kGap, middle.y - height / 2, width, height)};
        case ArrowSide::Right:
            return {side,
                    {target.right, middle.y - arrow.y / 2},
                    RectAt(target.right + arrow.x, middle.y - height / 2, width, height)};
        // Any lands here as well and comes back as Upper, so callers can use the returned side as
        // an index.
        default:
            return {ArrowSide::Upper,
                    {middle.x - arrow.x / 2, target.bottom},
                    RectAt(middle.x - width / 2, target.bottom + arrow.y, width, height)};
    }
}

bool liesWithin(float middle, float size, float end)
{
    // Touching the edge still counts as inside. With middle 30 and size 80 the span starts at -10,
    // so it fails.
    return middle - size / 2 >= 0 && middle + size / 2 <= end;
}

// `Any` when there is none.
ArrowSide sideWithRoom(const RECTF& target, POINTF arrow, std::optional<POINTF> bubble)
{
    const RECTF screen = ScreenRect();
    const POINTF middle = Centre(target);
    const float height = arrow.y + (bubble ? bubble->y : kGap);
    const auto fitsAcross = [&](float arrowAlone) {
        return liesWithin(middle.x, bubble ? std::max(arrow.x, bubble->x) : arrowAlone, screen.Width());
    };
    const auto fitsUpright = [&](float arrowSize, float squash) {
        return liesWithin(middle.y, bubble ? std::min(arrowSize, bubble->y - squash) : 0, screen.Height());
    };
    // The first side that fits wins. On a screen 640 high, a target from 560 to 600 with an arrow
    // and a bubble of 60 each would need 720 above, so Upper fails; below, 560 - 120 leaves 440,
    // so Lower is taken if the width fits too.
    if (target.bottom + height <= screen.Height() && fitsAcross(arrow.y))
        return ArrowSide::Upper;
    if (target.top - height >= 0 && fitsAcross(arrow.x))
        return ArrowSide::Lower;
    if (target.left - arrow.y - (bubble ? bubble->x : 0) - kGap >= 0 && fitsUpright(arrow.x, kGap))
        return ArrowSide::Left;
    if (target.right + arrow.x + (bubble ? bubble->x + 2 * kGap : kGap) <= screen.Width() &&
        fitsUpright(arrow.y, 2 * kGap))
        return ArrowSide::Right;
    return ArrowSide::Any;
}

}  // namespace

GuideArrowPlace PlaceGuideArrow(const RECTF& target, POINTF arrow, std::optional<POINTF> bubble,
                                ArrowSide side)
{
    // Without a bubble the size is zero and the returned bubble rectangle means nothing;
    // DrawGuideArrow() returns before it would use it.
    const POINTF size = bubble.value_or(POINTF{});
    if (side >= ArrowSide::Upper && side <= ArrowSide::Right)
        return place(side, target, arrow, size, side >= ArrowSide::Left ? kGap : 0);

    switch (side = sideWithRoom(target, arrow, bubble)) {
        case ArrowSide::Upper:
        case ArrowSide::Lower:
            return place(side, target, arrow, size);
        case ArrowSide::Left:
            return place(side, target, {arrow.y, arrow.x}, size, kGap);
        default:
            return place(side, target, arrow, size, 2 * kGap);
    }
}

void DrawShadeAround(const RECTF& target, unsigned colour)
{
    const RECTF screen = ScreenRect();
    // Two strips span the full width, and the two beside the target have only its height. They
    // don't overlap, so a translucent colour isn't laid on twice.
    DrawFill({0, screen.right, target.bottom, screen.bottom}, colour);
    DrawFill({0, screen.right, 0, target.top}, colour);
    DrawFill({0, target.left, target.top, target.bottom}, colour);
    DrawFill({target.right, screen.right, target.top, target.bottom}, colour);
}

void DrawGuideArrow(const RECTF& target, std::span<const std::string> lines, ArrowSide side)
{
    constexpr TextStyle kStyle{.colour = 0xFF00CCFF, .scale = kGuideTextScale, .hasTags = true};
    const float lineHeight = TextHeight(kStyle);
    const POINTF text{lines.empty() ? 0 : TextWidth(lines.front(), kStyle),
                      lineHeight * static_cast<float>(lines.size())};
    const RECTF icon = IconIn({}, 0, kArrowIcon);
    const GuideArrowPlace at =
        PlaceGuideArrow(target, {icon.Width(), icon.Height()},
                        lines.empty() ? std::nullopt : std::optional(POINTF{text.x + 80, text.y + 28}), side);

    // Both reach over the target, and draw back from it again and again.
    const auto [outward, angle] = kFacings[static_cast<int>(at.side)];
    // Switches between 0 and 8 every 400 units of the clock. The arrow therefore sits 20 or 12
    // inside its computed place, and the bubble, further down, 30 or 22.
    const float bob = ga::time::GetCurTime() % 800 < 400 ? 8 : 0;
    DrawIcon(POINTF{at.arrow.x + outward.x * (bob - 20), at.arrow.y + outward.y * (bob - 20)}, 0, kArrowIcon,
             {.angle = angle});
    if (lines.empty())
        return;

    const RECTF bubble = Moved(at.bubble, outward.x * (bob - 30), outward.y * (bob - 30));
    DrawPanel(bubble, "StaticNormal7");
    const RECTF block = CentredIn(bubble, text.x, text.y);
    // Starts at the upper edge and steps down before each line is drawn, so the first line ends up
    // on top.
    float y = block.bottom;
    for (const std::string& line : lines)
        DrawText(line, block.left, y -= lineHeight, kStyle);
}
