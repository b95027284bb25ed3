/*
 * Keeps and animates the numbers that pop up at an actor, in a fixed array of slots. Adding one
 * takes the first free slot, picks a screen point near the actor and sets a start time, which may
 * be delayed. Each frame, draw skips the numbers still waiting, restarts the clock of those seen
 * for the first time, lets the motion of their style change scale, point and opacity, and paints
 * them. The style table ties a kind to its motion and icons; a kind without an entry still holds
 * its slot for the full life.
 */
#include "Classes/world/actor/overlay/floating_numbers.h"

#include <algorithm>

#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/game.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/math/util.h"
#include "ga/time/time.h"
#include "ga/ui/icons.h"

using ga::math::MathRandFloat;
using ga::time::GetCurTime;
using Number = FloatingNumbers::Number;

namespace {

// Longer than the longest motion, which ends at 1160, so a slot isn't freed while its number can
// still be seen.
constexpr uint32_t kLife = 1200;
constexpr int kCrowdedTime = 49;
constexpr uint32_t kCrowdedDelay = 200;

constexpr int kImageSet = 1;
constexpr int kCriticalLabel = 15;
constexpr int kNone = -1;

enum class Motion {
    Slams,   // large at first, then it shrinks and flies off
    Pulses,  // beside the actor
    Rises,
};

struct Style {
    E_BLOOD_TYPE kind;
    Motion motion;
    // kNone means that the sign is shown alone, without the value.
    int digits;  // digit d is this icon + d
    int sign;    // left of them
};

constexpr Style kStyles[] = {
    {BLOOD_SHANBI, Motion::Slams, kNone, 16},  {BLOOD_BAOJI, Motion::Slams, 120, 42},
    {BLOOD_PAIRATTACK, Motion::Slams, 50, 49}, {BLOOD_BEATTACK, Motion::Slams, 60, 44},
    {BLOOD_ATTACK, Motion::Slams, 70, 43},     {BLOOD_ADDEXP, Motion::Slams, 160, 173},
    {BLOOD_POISION, Motion::Pulses, 80, 45},   {BLOOD_LIGHT, Motion::Pulses, 90, 46},
    {BLOOD_ICE, Motion::Pulses, 100, 47},      {BLOOD_FIRE, Motion::Pulses, 110, 48},
    {BLOOD_ZHONGDU, Motion::Rises, 150, 171},  {BLOOD_LIUXUE, Motion::Rises, 150, 172},
    {BLOOD_FANTAN, Motion::Rises, 140, 34},    {BLOOD_ZHUOSHAO, Motion::Rises, 150, 35},
    {BLOOD_SUCK, Motion::Rises, 130, 33},      {BLOOD_ADDHP, Motion::Rises, 130, 120},
    {BLOOD_ADDMP, Motion::Rises, 160, 18},
};

// Null for the kinds that take a slot but show nothing.
const Style* styleOf(E_BLOOD_TYPE kind)
{
    const auto found = std::ranges::find(kStyles, kind, &Style::kind);
    return found == std::end(kStyles) ? nullptr : found;
}

// Where the critical 0 would be lies the sign of healing.
int digitIcon(const Style& style, uint32_t digit)
{
    return style.kind == BLOOD_BAOJI && digit == 0 ? 170 : style.digits + static_cast<int>(digit);
}

// --- A frame of each motion. `age` and `frame` are milliseconds; false once the number isn't seen any more.

// Changes a value by `amount` within `time`, but not beyond the limit.
void ease(float& value, float amount, float time, float frame, float limit)
{
    const float next = value + amount * frame / time;
    value = amount < 0 ? std::max(next, limit) : std::min(next, limit);
}

void drift(Number& number, float frame, float x, float y)
{
    // The step is per frame and not scaled by its length; a frame of no length moves nothing.
    if (frame > 0)
        number.point = {number.point.x + x, number.point.y + y};
}

bool slam(Number& number, uint32_t age, float frame)
{
    // The size drops in three hard steps of 50 ms, settles towards 1.5 until 560, then grows to
    // 2.5 while the number drifts up and right and fades. The fade takes 400 ms, hence the end at
    // 960.
    if (age < 150) {
        number.scale = age < 50 ? 4 : age < 100 ? 2.9f : 1.8f;
    } else if (age < 560) {
        number.scale = std::min(number.scale, 1.8f);  // slow frames skip the steps above
        ease(number.scale, -0.3f, 480, frame, 1.5f);
    } else {
        drift(number, frame, number.kind == BLOOD_SHANBI || number.kind == BLOOD_BAOJI ? 5 : 3, 5);
        ease(number.alpha, -255, 400, frame, 0);
        ease(number.scale, 1, 400, frame, 2.5f);
    }
    return age < 960;
}

bool pulse(Number& number, uint32_t age, float frame)
{
    // From its initial 1.5 the scale goes to 1.2, up to 2 and back to 1.2, with the limits
    // catching overshoot from long frames. The fade then fills the remaining 760 ms up to 1120.
    if (age < 40) {
        ease(number.scale, -0.3f, 40, frame, 1.2f);
    } else if (age < 80) {
        ease(number.scale, 0.8f, 40, frame, 2);
    } else if (age < 360) {
        ease(number.scale, -0.8f, 280, frame, 1.2f);
    } else {
        // Set outright, because slow frames may have left the scale short of its target.
        number.scale = 1.2f;
        drift(number, frame, 2, 0);
        ease(number.alpha, -255, 760, frame, 0);
    }
    return age < 1120;
}

bool rise(Number& number, uint32_t age, float frame)
{
    // Climbs in every frame. The scale goes from 1 to 0.9 between 360 and 760, then to 0.8 during
    // the 400 ms of fading.
    drift(number, frame, 0, 1);
    if (age >= 760) {
        ease(number.scale, -0.1f, 400, frame, 0.8f);
        ease(number.alpha, -255, 400, frame, 0);
    } else if (age >= 360) {
        ease(number.scale, -0.1f, 400, frame, 0.9f);
    }
    return age < 1160;
}

bool advance(Number& number, Motion motion)
{
    const auto step = motion == Motion::Slams ? slam : motion == Motion::Pulses ? pulse : rise;
    // The age is unsigned, so the start must not lie in the future; draw skips such numbers before
    // it gets here.
    return step(number, GetCurTime() - number.start, static_cast<float>(ga::time::GetTimeElapse()));
}

void paint(const Number& number, const Style& style)
{
    constexpr float kIconScale = 0.8f;
    const float scale = number.scale * (number.value > 999 ? 1.2f : 1) * kIconScale;
    const auto widthOf = [scale](int icon) { return overlay::Icon{kImageSet, icon}.size(scale).x; };
    // Opacity becomes the top byte of the colour. It starts at 255 and ease stops it at 0, so it
    // fits.
    const unsigned alpha = static_cast<unsigned>(number.alpha) << 24;
    const unsigned white = alpha | 0xFFFFFF;
    const auto [x, y] = number.point;
    const auto draw = [scale](float left, float lower, unsigned colour, int icon) {
        ga::ui::DrawIcon(POINTF{left, lower}, kImageSet, icon, {.colour = colour}, scale);
    };

    const float signWidth = widthOf(style.sign);
    if (style.digits == kNone) {
        draw(x - signWidth / 2, y + 10, white, style.sign);
        return;
    }

    const float digitWidth = widthOf(digitIcon(style, 0));
    const float labelWidth = style.kind == BLOOD_BAOJI ? widthOf(kCriticalLabel) : 0;
    float digitsWidth = digitWidth;
    // Adds one width for each digit after the first, so 0 still takes one and 345 takes three.
    for (uint32_t rest = number.value; rest >= 10; rest /= 10)
        digitsWidth += digitWidth;

    // This is the left edge of the last digit, as digits are drawn from right to left. With digits
    // 20 wide and no label, 345 is centred with the 5 at x + 30, the 4 at x + 10 and the 3 at x -
    // 10. Pulsing numbers are shifted right by their full width instead.
    float pen = x + (style.motion == Motion::Pulses ? digitsWidth + signWidth / kIconScale
                                                    : (digitsWidth + labelWidth) / 2);
    // Just the digits turn red; the sign stays white.
    const unsigned colour = style.kind == BLOOD_LIUXUE ? alpha | 0xFF0000 : white;
    for (uint32_t rest = number.value;; pen -= digitWidth) {
        draw(pen, y, colour, digitIcon(style, rest % 10));
        // Tested after drawing so that a value of 0 shows a digit. Leaving here skips the pen's
        // step, which keeps it on the leading digit for placing the sign.
        if ((rest /= 10) == 0)
            break;
    }
    draw(pen - signWidth, y, white, style.sign);
    if (style.kind == BLOOD_BAOJI)
        draw(pen - signWidth - labelWidth, y + 20, white, kCriticalLabel);
}

POINTF startPoint(const CShape& actor, Motion motion)
{
    constexpr float kMaxAside = 3;
    const RECTF body = actor.GetShapeBigRect();
    float aside = MathRandFloat(-body.Width() / 4, body.Width() / 4);
    const float height = 0.35f + (motion == Motion::Rises ? 0.3f : 0.8f) * body.Height() +
                         MathRandFloat(0, body.Height() * 0.2f);
    if (motion == Motion::Pulses) {
        aside += body.Width();
        // A wide body would push the number too far away. With a width of 4 it would land 3 to 5
        // aside, so a new offset between 0 and 3 is drawn on the same side.
        if (std::abs(aside) > kMaxAside)
            aside = std::copysign(MathRandFloat(0, kMaxAside), aside);
    }
    const POINTF point =
        GetGameView().Coordinate3DTo2D({actor.GetPosX() + aside, actor.GetPosY() + height, actor.GetPosZ()});
    // y grows upwards, so this keeps the number out of the top fifth of the screen.
    return {point.x, std::min(point.y, 0.8f * static_cast<float>(ga::graphics::GetDesignHeight()))};
}

}  // namespace

void FloatingNumbers::add(uint32_t value, E_BLOOD_TYPE kind, const CShape& actor)
{
    const auto slot = std::ranges::find(m_slots, false, &Number::isUsed);
    if (slot == m_slots.end())
        return;
    uint32_t start = GetCurTime();
    if (slot != m_slots.begin()) {
        // Compares with the neighbouring slot, which need not hold the latest number. The first
        // slot has no neighbour and doesn't wait.
        const uint32_t before = std::prev(slot)->start;
        // Unsigned arithmetic covers both directions in one test. At 1030, a neighbour started at
        // 1000 gives 79 and one at 1060 gives 19; both are within 98, so the new start is 1200 or
        // 1260.
        if (start - before + kCrowdedTime <= 2 * kCrowdedTime)  // on either side of now
            start = before + kCrowdedDelay;
    }
    const Style* style = styleOf(kind);
    const Motion motion = style ? style->motion : Motion::Rises;
    *slot = {.isUsed = true,
             .value = value,
             .kind = kind,
             .start = start,
             .point = startPoint(actor, motion),
             .scale = motion == Motion::Slams    ? 4
                      : motion == Motion::Pulses ? 1.5f
                                                 : 1};
}

void FloatingNumbers::draw()
{
    if (std::ranges::none_of(m_slots, &Number::isUsed))
        return;
    const uint32_t now = GetCurTime();
    const Render2D flat;
    for (Number& number : m_slots) {
        // The signed difference tells a start still to come from one that has passed, even when
        // the clock wraps.
        if (!number.isUsed || static_cast<int32_t>(now - number.start) < 0)
            continue;
        // The motion counts from the first frame that shows the number, so a late frame doesn't
        // cut off its beginning.
        if (!std::exchange(number.hasStarted, true))
            number.start = now;
        number.isUsed = now - number.start <= kLife;
        if (const Style* style = styleOf(number.kind); style && advance(number, style->motion))
            paint(number, *style);
    }
}
