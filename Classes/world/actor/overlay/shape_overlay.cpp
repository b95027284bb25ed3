/*
 * Handles three short-lived things over an actor: icons for a change of state, a speech bubble and
 * a button that pulses. The icons are projected to the screen once when added, then grow and
 * expire by age. The bubble measures its text when it is set and is placed anew with each draw,
 * provided that isShown holds. The button alternates between two sizes, and its drawing and its
 * touch test share one function for the current rectangle.
 */
#include "Classes/world/actor/overlay/shape_overlay.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/game.h"
#include "Classes/world/view/view.h"
#include "ga/input/input.h"
#include "ga/math/util.h"
#include "ga/time/time.h"
#include "ga/ui/text_ex.h"

using ga::math::MathRandFloat;
using ga::time::GetCurTime;

void StateTips::add(SHAPESTATE state, const CShape& actor)
{
    const kmVec3 place{actor.GetPosX() + MathRandFloat(-0.5f, 0.5f),
                       actor.GetPosY() + 2 + MathRandFloat(-0.2f, 0.5f), 0};
    // States 0 to 7 map to icons 25 to 32, and others fall back to icon 0.
    m_tips.push_back(
        {state >= 0 && state <= 7 ? 25 + state : 0, GetGameView().Coordinate3DTo2D(place), GetCurTime()});
}

void StateTips::draw()
{
    constexpr int kImageSet = 113;
    constexpr uint32_t kLife = 1500;
    constexpr float kGrowth = 0.015f;  // a millisecond
    // Expired tips go first, so the list needs no other upkeep and an empty one skips the 2D
    // setup.
    std::erase_if(m_tips, [](const Tip& tip) { return GetCurTime() - tip.start > kLife; });
    if (m_tips.empty())
        return;
    const Render2D flat;
    for (Tip& tip : m_tips) {
        const overlay::Icon icon{kImageSet, tip.icon};
        icon.draw(tip.point, icon.size(tip.scale));
        // Grown after drawing, so the first frame shows the initial size. A frame of 16 ms adds
        // 0.24, up to the natural size at 1.
        tip.scale = std::min(tip.scale + static_cast<float>(ga::time::GetTimeElapse()) * kGrowth, 1.0f);
    }
}

TalkBubble::TalkBubble() = default;
// Defaulted here, where TextEx is a complete type and can be destroyed.
TalkBubble::~TalkBubble() = default;

void TalkBubble::say(std::string_view text, uint32_t milliseconds, uint32_t colour)
{
    constexpr RECTF kRoom{0, 200, 0, 200};
    constexpr int kMargin = 5;
    const ga::ui::TypeFont* font = overlay::Font();
    m_start = GetCurTime();
    // A length of 0 hides the bubble, including one still on show, and skips the layout. The font
    // is therefore known to exist below.
    m_length = font && !text.empty() ? milliseconds : 0;
    if (m_length == 0)
        return;
    m_text = std::make_unique<ga::ui::TextEx>();
    m_text->ShowWindow(true);
    m_text->SetImageRect("Talk");
    m_text->SetTextColor(colour, colour, m_text->GetShadowColor());
    m_text->SetLineHeight(static_cast<int>(font->GetFontSize() + ga::ui::TypeFont::kLineGap));
    m_text->SetRect(&kRoom);
    m_text->SetText(text);
    // Measured once the text is set within the room of 200 by 200. The borders count on both sides
    // and the margin once.
    m_size = {static_cast<float>(m_text->GetWidth() + 2 * m_text->GetBorderWidth() + kMargin),
              static_cast<float>(m_text->GetHeight() + 2 * m_text->GetBorderHeight() + kMargin)};
}

bool TalkBubble::isShown() const
{
    // The unsigned difference survives a wrap of the clock, and a length of 0 is false at any
    // time.
    return GetCurTime() - m_start < m_length;
}

void TalkBubble::draw(POINTF foot)
{
    // On whole units, or the frame would cut off a line that just fits.
    const POINTF corner{std::floor(foot.x - m_size.x / 2), std::floor(foot.y)};
    const RECTF rect{corner.x, corner.x + m_size.x, corner.y, corner.y + m_size.y};
    // Needs a text made by say, so ask isShown before drawing.
    m_text->SetRect(&rect);
    m_text->Render();
}

namespace {

RECTF pulsing(const FreeUseButton& button)
{
    if (button.isSmall)
        return button.rect;
    const RECTF& rect = button.rect;
    // The large size adds a twelfth on each side, cut to whole units. A button of 78 by 79 gains 6
    // all round and becomes 90 by 91.
    const POINTF more{std::trunc(rect.Width() / 12), std::trunc(rect.Height() / 12)};
    return {rect.left - more.x, rect.right + more.x, rect.top - more.y, rect.bottom + more.y};
}

}  // namespace

void FreeUseButton::placeOver(POINTF foot)
{
    rect = {foot.x - 39, foot.x + 39, foot.y, foot.y + 79};
}

void FreeUseButton::draw()
{
    const RECTF shown = pulsing(*this);
    overlay::Icon{0, 12}.draw({shown.left, shown.top}, {shown.Width(), shown.Height()});
    // The size flips at the first draw after more than 250 ms, so the pulse rests while the button
    // isn't drawn.
    if (GetCurTime() - pulseTime > 250) {
        pulseTime = GetCurTime();
        isSmall = !isSmall;
    }
}

bool FreeUseButton::isPressed() const
{
    const ga::input::tagTouchesEvent& event = *ga::input::Manager::GetInstance().GetCurTouchesEvent();
    // Counts the moment a touch begins; holding or moving a finger onto the button doesn't press
    // it.
    if (!isShown || event.eTouchEventType != ga::input::TET_TOUCHES_BEGIN)
        return false;
    const RECTF shown = pulsing(*this);
    // One finger inside is enough, and only the first `count` entries of the event are looked at.
    return std::ranges::any_of(
        std::span(event.touches).first(event.count),
        [&](const platform::Touch& touch) { return PtInRectF(&shown, touch.current); });
}
