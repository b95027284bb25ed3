#include "ga/ui/frame.h"

#include <GLES2/gl2.h>

#include <cmath>

#include "ga/graphics/quad.h"
#include "ga/ui/image_set.h"

namespace ga::ui {

namespace {

// The lower edge of each row of a frame and the left edge of each column, and where the last one ends.
struct Grid {
    float x[4];
    float y[4];
};

// Whole units, so that neighbours meet exactly.
Grid makeGrid(const RECTF& rect, POINTF border)
{
    const float left = std::round(rect.left), right = std::round(rect.right);
    const float lower = std::round(rect.top), upper = std::round(rect.bottom);
    return {{left, left + border.x, right - border.x, right},
            {lower, lower + border.y, upper - border.y, upper}};
}

struct Cell {
    int column, row;
};
constexpr Cell kCells[FRAME_PIECES] = {{1, 1}, {0, 1}, {2, 1}, {1, 2}, {1, 0},
                                       {0, 2}, {2, 2}, {0, 0}, {2, 0}};

// Keeps half a pixel off the ends, where a stretched image would show what lies beside it in the picture.
void shrink(float& from, float& to, float size)
{
    if (to - from == size)
        return;
    from += 0.5f;
    to -= 0.5f;
}

void queuePiece(const ImageSet& set, unsigned image, const Grid& grid, Cell cell, unsigned colour, bool tile)
{
    RECTF source;
    set.GetRect(image, &source);
    const float x = grid.x[cell.column], y = grid.y[cell.row];
    if (cell.column != 1 && cell.row != 1) {
        graphics::SendUIQuadToCache(x, y, &source, colour);
        return;
    }
    const float width = grid.x[cell.column + 1] - x, height = grid.y[cell.row + 1] - y;
    if (width <= 0 || height <= 0)
        return;
    if (tile) {
        graphics::SendUIQuadToCacheTile(x, y, width, height, &source, colour);
        return;
    }
    shrink(source.left, source.right, width);
    shrink(source.top, source.bottom, height);
    graphics::SendUIQuadToCache(x, y, width, height, &source, colour);
}

}  // namespace

void QueueFrame(const ImageSet& set, FramePieces pieces, const RECTF& rect, unsigned colour,
                FrameOptions options)
{
    const Grid grid = makeGrid(rect, GetFrameBorder(&set, pieces));
    for (int piece = options.fill == FrameFill::Blended ? FRAME_FILL : FRAME_LEFT; piece < FRAME_PIECES;
         ++piece)
        queuePiece(set, pieces[piece], grid, kCells[piece], colour, options.tile);
}

void DrawFrame(ImageSet* set, FramePieces pieces, const RECTF& rect, unsigned colour, FrameOptions options)
{
    if (!set)
        return;
    graphics::BeginUIQuad(set->GetImageTexture());
    QueueFrame(*set, pieces, rect, colour, options);
    graphics::EndUIQuad();
    if (options.fill != FrameFill::Opaque)
        return;
    graphics::BeginSelfAlphaBlendMode(GL_ONE, GL_ZERO);
    queuePiece(*set, pieces[FRAME_FILL], makeGrid(rect, GetFrameBorder(set, pieces)), kCells[FRAME_FILL],
               colour, options.tile);
    graphics::EndUIQuad();
    graphics::EndSelfAlphaBlendMode();
}

POINTF GetFrameBorder(const ImageSet* set, FramePieces pieces)
{
    RECTF corner;
    if (set)
        set->GetRect(pieces[FRAME_TOPLEFT], &corner);
    return {corner.Width(), corner.Height()};
}

}  // namespace ga::ui
