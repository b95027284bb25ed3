/*
 * Draws a border without its middle image and lays a plain colour inside it. Outside the layout
 * editor it is never hit, so it does not catch touches meant for the controls on it.
 */
#include "ga/ui/group_box.h"

#include <cmath>

#include "ga/graphics/quad.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"

namespace ga::ui {
namespace {

RECTF inset(const RECTF& rect, float margin)
{
    return {rect.left + margin, rect.right - margin, rect.top + margin, rect.bottom - margin};
}

}  // namespace

GroupBox::GroupBox() : Control(CONTROL_GROUPBOX)
{
    SetPieceNames(kFramePieceNames);
}

bool GroupBox::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Control::Create(element);
    // The text colour is known only after the base class has read the element. A colour set before
    // Create() is therefore overwritten.
    fillColour_ = GetTextColor();
    return created;
}

void GroupBox::Render()
{
    constexpr float kMargin = 5;
    Control::Render();
    // Without images the fill is left out too, not just the border.
    if (!HasImageGroup())
        return;
    DrawFrame(GetImages(), GetPieces().first<FRAME_PIECES>(), GetRect(), GetBgImageColor(),
              {HasStyle(HWS_TILE), FrameFill::None});
    if (!fills_)
        return;
    const RECTF fill = inset(GetRect(), kMargin);
    graphics::RenderSolidQuad(&fill, fillColour_);
}

PointHit GroupBox::PtInWindowRect(POINTF point) const
{
    if (!IsEditMode())
        return POINT_OUTSIDE;
    float border = 4;
    if (const ImageSet* images = GetImages())
        border = std::trunc(GetFrameBorder(images, GetPieces().first<FRAME_PIECES>()).x);
    // With a corner 16.5 wide the border is 16, so in a panel 200 wide x = 8 can be grabbed, but x
    // = 100 at mid-height belongs to whatever stands on the panel.
    const RECTF middle = inset(GetRect(), border);
    return PtInRectF(&middle, point) ? POINT_OUTSIDE : Control::PtInWindowRect(point);
}

}  // namespace ga::ui
