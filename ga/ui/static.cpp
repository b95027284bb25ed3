/*
 * Draws a framed text as a control, and lets screens draw bare frames in batches. A batch keeps
 * its image set in a variable shared by all callers from DrawImageBegin on, so batches can't be
 * nested: a second Begin would change the set for the frames that follow. A frame given by style
 * name is first turned into piece indexes and then drawn like one given by indexes.
 */
#include "ga/ui/static.h"

#include <algorithm>

#include "ga/graphics/quad.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

namespace ga::ui {
namespace {

int g_curStaticDrawImageSetID = 0;

}  // namespace

Static::Static() : Control(CONTROL_STATIC)
{
    SetPieceNames(kFramePieceNames);
    SetCanBeActive(false);
}

PointHit Static::PtInWindowRect(POINTF point) const
{
    return IsEditMode() ? Control::PtInWindowRect(point) : POINT_OUTSIDE;
}

void Static::Render()
{
    Control::Render();
    DrawStaticFrame();
}

void Static::DrawStaticFrame()
{
    RECTF room = GetRect();
    if (ImageSet* images = GetImages()) {
        const FramePieces pieces = GetPieces().first<FRAME_PIECES>();
        DrawFrame(images, pieces, room, GetBgImageColor(), {HasStyle(HWS_TILE)});
        // Moves the right edge in by the frame's border, so that right-aligned text doesn't end on
        // the frame.
        if (GetHorAlign() == ALIGN_HORI_RIGHT)
            room.right -= GetFrameBorder(images, pieces).x;
    }
    // Half a unit in the middle is rounded up here. Other windows cut it.
    constexpr float kHalf = 0.5f;
    label_.Draw(*this, {room.left + kHalf, room.right + kHalf, room.top + kHalf, room.bottom + kHalf});
}

// The names are looked up at each call. A caller that draws one style often can keep the indexes
// and hand them to DrawImage.
void Static::QueryStyleImageRectIndex(int imageSet, const char* style,
                                      std::span<uint16_t, FRAME_PIECES> pieces)
{
    if (ImageSet* images = Manager::GetInstance()->GetImageSet(imageSet))
        std::ranges::copy(images->QueryIndexes(style, kFramePieceNames), pieces.begin());
}

void Static::DrawImageBegin(int imageSet)
{
    g_curStaticDrawImageSetID = imageSet;
    if (ImageSet* images = Manager::GetInstance()->GetImageSet(imageSet))
        graphics::BeginUIQuad(images->GetImageTexture());
}

void Static::DrawImage(const RECTF& rect, FramePieces pieces, bool tile, unsigned colour)
{
    if (std::ranges::count(pieces, 0) == FRAME_PIECES)  // of a style that the set lacks
        return;
    if (const ImageSet* images = Manager::GetInstance()->GetImageSet(g_curStaticDrawImageSetID))
        QueueFrame(*images, pieces, rect, colour, {tile});
}

void Static::DrawImage(const RECTF& rect, const char* style, bool tile, unsigned colour)
{
    // The zeros remain if the image set is missing, and DrawImage skips a frame that has nothing
    // else.
    uint16_t pieces[FRAME_PIECES] = {};
    QueryStyleImageRectIndex(g_curStaticDrawImageSetID, style, pieces);
    DrawImage(rect, pieces, tile, colour);
}

void Static::DrawImageEnd()
{
    graphics::EndUIQuad();
}

}  // namespace ga::ui
