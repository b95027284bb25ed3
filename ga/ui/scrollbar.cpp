/*
 * Keeps the slider's place as a distance along the bar and works the position out from it on
 * request, so a drag can rest between two positions. The distance has to stay within the track,
 * whose length follows from the bar's size and the maximum, so a new size or maximum clamps it
 * again. A touch either grabs the slider or moves it by a page; both leave a flag that the owner
 * reads through IsSliding.
 */
#include "ga/ui/scrollbar.h"

#include <algorithm>
#include <cmath>

#include "ga/graphics/quad.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"

namespace ga::ui {
namespace {

constexpr float kShortestSlider = 16;

// Where the images of each frame begin in the table below.
enum BarFrame {
    // Each value is an offset into the piece names, so the order must match that of the table
    // below.
    TRACK = 0,
    SLIDER = FRAME_PIECES,
    HELD_SLIDER = 2 * FRAME_PIECES,
    DISABLED_TRACK = 3 * FRAME_PIECES,
    DISABLED_SLIDER = 4 * FRAME_PIECES
};
constexpr const char* szConstScrollbarImageRect[] = {FRAME_NAMES("Frame"), FRAME_NAMES("Tick"),
                                                     FRAME_NAMES("TickPush"), FRAME_NAMES("FrameDisable"),
                                                     FRAME_NAMES("TickDisable")};

}  // namespace

Scrollbar::Scrollbar() : Control(CONTROL_SCROLLBAR)
{
    SetPieceNames(szConstScrollbarImageRect);
}

std::unique_ptr<Scrollbar> Scrollbar::MakeOwned()
{
    auto bar = std::make_unique<Scrollbar>();
    bar->ModifyStyle(HWS_SBS_VERTICAL, 0);
    bar->SetImageRect("ScrollbarNormal");
    bar->Window::SetActive(true);  // leaves the soft keyboard alone
    return bar;
}

bool Scrollbar::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Control::Create(element);
    SetMaxPos(10);
    SetPos(0);
    return created;
}

float Scrollbar::length() const
{
    return std::trunc(isVertical() ? GetRect().Height() : GetRect().Width());
}

// The slider gives up one unit of length per position until it is at its shortest: a bar of 200
// with maximum 50 has a slider of 150 and a track of 50, with maximum 300 a slider of 16 and a
// track of 184.
float Scrollbar::sliderLength() const
{
    return std::max(length() - static_cast<float>(maximum_), kShortestSlider);
}

float Scrollbar::GetTrackLength() const
{
    return std::max(length() - sliderLength(), 0.0f);
}

void Scrollbar::moveSlider(float offset)
{
    offset_ = std::clamp(offset, 0.0f, GetTrackLength());
}

void Scrollbar::SetPos(int position)
{
    if (maximum_ == 0)
        offset_ = 0;
    else
        offset_ = std::clamp(position, 0, maximum_) * GetTrackLength() / maximum_;
}

int Scrollbar::GetPos() const
{
    // The inverse of SetPos, rounded to the nearest position: 92 of 184 units at maximum 300 give
    // 150. A bar no longer than its slider has no track, and the check avoids dividing by zero.
    const double track = GetTrackLength();
    return track > 0 ? static_cast<int>(maximum_ * (offset_ / track) + 0.5) : 0;
}

void Scrollbar::SetMaxPos(int maximum)
{
    maximum_ = std::max(maximum, 0);
    moveSlider(offset_);
}

void Scrollbar::SetRect(const RECTF* rect)
{
    Control::SetRect(rect);
    moveSlider(offset_);
}

void Scrollbar::SizeWindow(int dx, int dy)
{
    Control::SizeWindow(dx, dy);
    moveSlider(offset_);
}

float Scrollbar::distanceTo(POINTF point) const
{
    // The bottom of a rectangle is its larger y here, and an upright bar starts there.
    return isVertical() ? GetRect().bottom - point.y : point.x - GetRect().left;
}

bool Scrollbar::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Control::TouchBegan(touch);
    if (!IsEnable() || !IsVisible() || IsEditMode() || !PtInRectF(&GetRect(), touch.current))
        return taken;
    const float touched = distanceTo(touch.current);
    if (touched >= offset_ && touched <= offset_ + sliderLength()) {
        // Remembers where on the slider the finger lies, or the slider would jump at the first
        // move: grabbed at 50 with the slider at 40, a move to 70 puts it at 60.
        if (!held_)
            grab_ = touched - offset_;
        held_ = true;
        return taken;
    }
    // The page size counts in units of the track, not in positions.
    moveSlider(offset_ + static_cast<float>(touched < offset_ ? -pageSize_ : pageSize_));
    sliding_ = true;
    ReportToScript(GetSliderSlidingCallBackHander());
    return taken;
}

bool Scrollbar::TouchMoved(const platform::Touch& touch)
{
    Control::TouchMoved(touch);
    if (held_) {
        moveSlider(distanceTo(touch.current) - grab_);
        sliding_ = true;
    }
    return true;
}

bool Scrollbar::TouchEnded(const platform::Touch& touch)
{
    Control::TouchEnded(touch);
    // A move that IsSliding hasn't been asked about by now is forgotten.
    held_ = sliding_ = false;
    return true;
}

bool Scrollbar::TouchCancelled(const platform::Touch& touch)
{
    held_ = sliding_ = false;
    return Control::TouchCancelled(touch);
}

RECTF Scrollbar::sliderRect() const
{
    RECTF slider = GetRect();
    if (isVertical()) {
        slider.bottom -= offset_;
        slider.top = slider.bottom - sliderLength();
    } else {
        slider.left += offset_;
        slider.right = slider.left + sliderLength();
    }
    return slider;
}

void Scrollbar::Render()
{
    Control::Render();
    ImageSet* images = GetImages();
    if (!images)
        return;
    const auto queue = [&](BarFrame frame, const RECTF& rect) {
        QueueFrame(*images, GetPieces().subspan(frame).first<FRAME_PIECES>(), rect, GetBgImageColor(),
                   {HasStyle(HWS_TILE)});
    };
    graphics::BeginUIQuad(images->GetImageTexture());
    queue(IsEnable() ? TRACK : DISABLED_TRACK, GetRect());
    queue(!IsEnable() ? DISABLED_SLIDER : held_ ? HELD_SLIDER : SLIDER, sliderRect());
    graphics::EndUIQuad();
}

}  // namespace ga::ui
