/*
 * Keeps a window's rectangle, text and images, and turns touches into moves and resizes.
 * TouchBegan tests where the touch lies and, if the style or edit mode allows it, notes a drag or
 * the edges to pull. TouchMoved applies that in whole-unit steps through the virtual SizeWindow
 * and MoveWindow, and the end or cancelling of the touch clears it. The image lookup runs again
 * when the set or the group changes, since the indexes belong to both.
 */
#include "ga/ui/window.h"

#include <cmath>

#include "ga/graphics/quad.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/ui/image_set.h"
#include "ga/ui/lifetime.h"
#include "ga/ui/manager.h"

namespace ga::ui {
namespace {

// How far beyond its edges a window still feels a touch.
constexpr float kBand = 2;

// Bits, so that a touch on a corner can pull two edges. As y grows upward, kTop is the lower edge
// on the screen.
enum Edge : uint8_t { kLeft = 1, kRight = 2, kTop = 4, kBottom = 8 };

bool within(float value, float low, float high)
{
    return low <= value && value <= high;
}

// Each axis is tested alone, so the point must already be known to lie near the rectangle. With
// left 10 and bottom 50, the point (9, 51) gives kLeft | kBottom, which is 9.
uint8_t edgesAt(const RECTF& rect, POINTF point)
{
    uint8_t edges = 0;
    if (within(point.x, rect.left - kBand, rect.left))
        edges |= kLeft;
    if (within(point.x, rect.right, rect.right + kBand))
        edges |= kRight;
    if (within(point.y, rect.top - kBand, rect.top))
        edges |= kTop;
    if (within(point.y, rect.bottom, rect.bottom + kBand))
        edges |= kBottom;
    return edges;
}

}  // namespace

Window::~Window()
{
    g_onDestroyed(this);
}

void Window::Render()
{
    if (!editMode_)
        return;
    uint32_t color = GetOutlineColor();
    if (!active_)
        color = 0xFF00FF00;
    else if (resizeEdges_)
        color = 0xFFFFFF00;
    else if (Window::PtInWindowRect(touchPoint_) == POINT_INTERSECT)
        color = 0xFFFF00FF;
    graphics::RenderWireQuad(rect_.left - 1, rect_.top - 1, rect_.Width() + 2, rect_.Height() + 2, color);
}

void Window::SizeWindow(int dx, int dy)
{
    rect_.right += dx;
    rect_.bottom += dy;
}

void Window::MoveWindow(int dx, int dy)
{
    rect_.left += dx;
    rect_.right += dx;
    rect_.top += dy;
    rect_.bottom += dy;
}

void Window::MoveTo(int x, int y)
{
    const float left = x, top = y;
    rect_ = {left, left + std::trunc(rect_.Width()), top, top + std::trunc(rect_.Height())};
}

void Window::ShowWindow(bool show)
{
    if (show)
        ModifyStyle(HWS_VISIBLE, 0);
    else
        ModifyStyle(0, HWS_VISIBLE);
}

void Window::SetWindowText(std::string_view text)
{
    text_ = text;
}

void Window::SetTextOrigName(std::string_view id)
{
    // Kept because UpdateTemplate writes this number, not the text. It is also parsed from here,
    // as a string_view need not end in a zero.
    textId_ = id;
    SetWindowText(language::GetStringByID(static_cast<int>(math::str2uint32(textId_.c_str()))));
}

void Window::SetTextColor(uint32_t text, uint32_t gray, uint32_t shadow)
{
    textColor_ = text;
    grayTextColor_ = gray;
    shadowColor_ = shadow;
}

void Window::SetImageSetID(int id)
{
    imageSetId_ = id;
    findImages();
}

void Window::SetImageRect(std::string_view group)
{
    imageGroup_ = group;
    findImages();
}

TypeFont* Window::GetFont() const
{
    return Manager::GetInstance()->GetTypeFont(fontId_);
}

ImageSet* Window::GetImages() const
{
    return imageGroupValid_ ? Manager::GetInstance()->GetImageSet(imageSetId_) : nullptr;
}

void Window::SetPieceNames(std::span<const char* const> names)
{
    pieceNames_ = names;
    pieces_.assign(names.size(), 0);
}

void Window::findImages()
{
    ImageSet* images = Manager::GetInstance()->GetImageSet(imageSetId_);
    imageGroupValid_ = images && !imageGroup_.empty() && images->Validate(imageGroup_);
    if (!imageGroupValid_) {
        // Indexes of an earlier group must not outlive it.
        std::fill(pieces_.begin(), pieces_.end(), 0);
        return;
    }
    // The copy follows the length of the answer, which must not exceed the number of names.
    const std::span<const uint16_t> found = images->QueryIndexes(imageGroup_, pieceNames_);
    std::copy(found.begin(), found.end(), pieces_.begin());
}

PointHit Window::PtInWindowRect(POINTF point) const
{
    if (!IsVisible())
        return POINT_OUTSIDE;
    // With edges at 10 and 50, an x of 10.7 becomes 10 and counts as the band, 11 is inside, 52.9
    // is still the band and 53 is outside.
    const float x = std::trunc(point.x), y = std::trunc(point.y);
    if (rect_.left < x && x < rect_.right && rect_.top < y && y < rect_.bottom)
        return POINT_INSIDE;
    const bool near = within(x, rect_.left - kBand, rect_.right + kBand) &&
                      within(y, rect_.top - kBand, rect_.bottom + kBand);
    return near ? POINT_INTERSECT : POINT_OUTSIDE;
}

bool Window::TouchBegan(const platform::Touch& touch)
{
    if (!TakesInput())
        return false;
    touchPoint_ = touchStart_ = touch.current;
    const PointHit hit = Window::PtInWindowRect(touchPoint_);
    if (hit == POINT_INSIDE && (editMode_ || HasStyle(HWS_DRAG)))
        dragging_ = true;
    if (hit == POINT_INTERSECT && (editMode_ || HasStyle(HWS_SIZE)))
        resizeEdges_ = edgesAt(rect_, touchPoint_);
    return hit != POINT_OUTSIDE;
}

bool Window::TouchMoved(const platform::Touch& touch)
{
    if (!TakesInput())
        return false;
    touchPoint_ = touch.current;
    // Between whole points, so that many small moves come to the same as a large one.
    const int dx = static_cast<int>(touch.current.x) - static_cast<int>(touch.previous.x);
    const int dy = static_cast<int>(touch.current.y) - static_cast<int>(touch.previous.y);
    // SizeWindow moves only the right edge, so the move after it puts that edge back. From 10 to
    // 50 with dx 5: first 10 to 45, then 15 to 50.
    if (resizeEdges_ & kLeft)
        SizeWindow(-dx, 0), MoveWindow(dx, 0);
    if (resizeEdges_ & kRight)
        SizeWindow(dx, 0);
    if (resizeEdges_ & kTop)
        SizeWindow(0, -dy), MoveWindow(0, dy);
    if (resizeEdges_ & kBottom)
        SizeWindow(0, dy);
    if (dragging_)
        MoveWindow(dx, dy);
    return true;
}

bool Window::TouchEnded(const platform::Touch& touch)
{
    if (!TakesInput())
        return false;
    touchPoint_ = touch.current;
    dragging_ = false;
    resizeEdges_ = 0;
    return true;
}

bool Window::TouchCancelled(const platform::Touch&)
{
    // No test of TakesInput: a window hidden or disabled during the touch must still let go.
    dragging_ = false;
    resizeEdges_ = 0;
    return true;
}

}  // namespace ga::ui
