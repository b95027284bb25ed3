/*
 * Shows a box with a tick and a text, and flips the tick as soon as a touch is taken. Render picks
 * the box image by state, lays the tick over it in the same batch and then draws the text.
 */
#include "ga/ui/check_box.h"

#include <cmath>

#include "ga/graphics/quad.h"
#include "ga/ui/image_set.h"

namespace ga::ui {
namespace {

// These index GetPieces(), so their order must be that of the names below.
enum CheckBoxPiece { NORMAL, HOVER, PUSH, CHECK, DISABLE };
constexpr const char* szConstCheckBoxImageRectName[] = {"Normal", "Hover", "Push", "Check", "Disable"};

}  // namespace

CheckBox::CheckBox() : Control(CONTROL_CHECKBOX)
{
    SetPieceNames(szConstCheckBoxImageRectName);
}

bool CheckBox::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Control::TouchBegan(touch);
    if (taken && !IsEditMode())
        checked_ = !checked_;
    return taken;
}

void CheckBox::Render()
{
    Control::Render();
    const RECTF& rect = GetRect();
    if (ImageSet* images = GetImages()) {
        const auto queue = [&](CheckBoxPiece piece) {
            RECTF source;
            images->GetRect(GetPieces()[piece], &source);
            graphics::SendUIQuadToCache(std::trunc(rect.left), std::trunc(rect.top), &source,
                                        GetBgImageColor());
        };
        // Has no entry for STATUS_DISABLED, which the test below keeps out.
        constexpr CheckBoxPiece kBoxes[] = {HOVER, NORMAL, PUSH};  // by status
        graphics::BeginUIQuad(images->GetImageTexture());
        if (!IsEnable())
            queue(DISABLE);
        else if (GetStatus() != STATUS_DISABLED)
            queue(kBoxes[GetStatus()]);
        // A disabled box hides its tick but keeps checked_.
        if (IsEnable() && checked_)
            queue(CHECK);
        graphics::EndUIQuad();
    }
    TextLook look = GetTextLook(*this);
    look.horAlign = ALIGN_HORI_LEFT;
    look.verAlign = ALIGN_VERT_CENTER;
    // A rectangle of no width: left-aligned text starts at the box's right edge.
    label_.Draw(GetFont(), GetWindowText(), look, {rect.right, rect.right, rect.top, rect.bottom});
}

}  // namespace ga::ui
