/*
 * Draws buttons from frame images, one frame for each state. A button control picks the frame by
 * its status and puts its text inside the border; the static functions draw the same frames
 * without a control, through Static's batch. Both rely on one order of piece names, in which
 * frameOf finds the group for a status.
 */
#include "ga/ui/button.h"

#include <algorithm>

#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"

namespace ga::ui {
namespace {

constexpr const char* szConstButtonImageRectName[Button::kPieces] = {
    FRAME_NAMES("Normal"), FRAME_NAMES("Push"), FRAME_NAMES("Hover"), FRAME_NAMES("Disable")};

FramePieces frameOf(CONTROL_STATUS status, std::span<const uint16_t> pieces)
{
    // The names come in the order normal, push, hover, disable, so status 0, hover, picks the
    // third group.
    constexpr int kFrames[] = {2, 0, 1, 3};  // by status: hover, normal, pushed, disabled
    return pieces.subspan(kFrames[status] * FRAME_PIECES).first<FRAME_PIECES>();
}

}  // namespace

Button::Button() : PressControl(CONTROL_BUTTON)
{
    SetPieceNames(szConstButtonImageRectName);
}

void Button::Render()
{
    Control::Render();
    RECTF room = GetZoomedRect();
    ImageSet* images = GetImages();
    // A disabled button gets the disabled frame whatever its status. An enabled one with
    // STATUS_DISABLED gets none, and its text then has the whole rectangle.
    if (images && (!IsEnable() || GetStatus() != STATUS_DISABLED)) {
        const CONTROL_STATUS status = IsEnable() ? GetStatus() : STATUS_DISABLED;
        const FramePieces pieces = frameOf(status, GetPieces());
        DrawFrame(images, pieces, room, GetBgImageColor(), {HasStyle(HWS_TILE)});
        const POINTF border = GetFrameBorder(images, pieces);
        const float shift = status == STATUS_PUSHED ? 1 : 0;
        // Both edges move, so a pushed text keeps its room: from 0 to 100 with a border of 8 it
        // gets 9 to 93.
        room = {room.left + border.x + shift, room.right - border.x + shift, room.top + border.y + shift,
                room.bottom - border.y + shift};
    }
    label_.Draw(*this, room);
    DrawEffect();
}

void Button::QueryStyleImageRectIndex(int imageSet, const char* style, std::span<uint16_t, kPieces> pieces)
{
    if (ImageSet* images = Manager::GetInstance()->GetImageSet(imageSet))
        std::ranges::copy(images->QueryIndexes(style, szConstButtonImageRectName), pieces.begin());
}

void Button::DrawImageBegin(int imageSet)
{
    Static::DrawImageBegin(imageSet);
}

void Button::DrawImage(const RECTF& rect, Pieces pieces, CONTROL_STATUS status, bool tile, unsigned colour)
{
    Static::DrawImage(rect, frameOf(status, pieces), tile, colour);
}

void Button::DrawImageEnd()
{
    Static::DrawImageEnd();
}

void Button::DrawImage(const RECTF& rect, int imageSet, const char* style, CONTROL_STATUS status, bool tile,
                       unsigned colour)
{
    if (!Manager::GetInstance()->GetImageSet(imageSet))
        return;
    // Filled only when the set exists, hence the test above.
    uint16_t pieces[kPieces];
    QueryStyleImageRectIndex(imageSet, style, pieces);
    DrawImageBegin(imageSet);
    DrawImage(rect, pieces, status, tile, colour);
    DrawImageEnd();
}

}  // namespace ga::ui
