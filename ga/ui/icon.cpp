/*
 * Picks one image by the control's state and draws it, then the label and the effect on top. Being
 * disabled outranks the touch status, and blinking and the check mark show only in the normal
 * status.
 */
#include "ga/ui/icon.h"

#include <algorithm>

#include "ga/time/time.h"
#include "ga/ui/image_set.h"

namespace ga::ui {
namespace {

// Indexes into the names below, in the same order. NONE has no name and must not be used as an
// index.
enum IconPiece { NORMAL, PUSH, HOVER, CHECK, DISABLE, NONE };
constexpr const char* szConstIconImageRectName[] = {"Normal", "Push", "Hover", "Check", "Disable"};

}  // namespace

Icon::Icon() : Picture(CONTROL_ICON)
{
    SetPieceNames(szConstIconImageRectName);
}

int Icon::currentPiece() const
{
    if (!IsEnable())
        return DISABLE;
    switch (GetStatus()) {
        case STATUS_HOVER:
            return HOVER;
        case STATUS_NORMAL:
            // With a delay of 300, time 1000 gives 3, odd, and shows the hover image; 1300 gives 4
            // and falls through to the checked or normal one. The minimum of 1 prevents a division
            // by zero.
            if (blink_ && time::GetCurTime() / std::max(blinkDelay_, 1u) % 2)
                return HOVER;
            // Not every group has the image of a checked one.
            return checked_ && GetImages() && GetImages()->Validate(GetImageRectString(), "Check") ? CHECK
                                                                                                   : NORMAL;
        case STATUS_PUSHED:
            return PUSH;
        default:
            return NONE;
    }
}

void Icon::Render()
{
    Control::Render();
    if (!HasPicture())
        return;
    if (const int piece = currentPiece(); piece != NONE)
        DrawPicture(GetPieces()[piece], GetZoomedRect());
    label_.Draw(*this, GetRect());
    DrawEffect();
}

}  // namespace ga::ui
