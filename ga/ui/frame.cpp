/*
 * Builds a frame from nine images on a grid of three columns and three rows. DrawFrame() fetches
 * the finished quads from a cache, which QueueFrame() fills on a miss, and draws them in one go.
 * An opaque fill is kept out of the cached quads and drawn afterwards with its own blending.
 * Borders and rooms come from the size of the top-left corner, so the other corners must match it
 * to fit.
 */
#include "ga/ui/frame.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <span>
#include <unordered_map>
#include <vector>

#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/math/saturate.h"
#include "ga/ui/image_set.h"

namespace ga::ui {

namespace {

// The lower edge of each row of a frame and the left edge of each column, and where the last one ends.
struct Grid {
    float x[4];
    float y[4];
};

float whole(float position)
{
    return static_cast<float>(math::saturate<int>(position + 0.5f));
}

// Whole units, so that neighbours meet exactly.
Grid makeGrid(const RECTF& rect, POINTF border)
{
    // A rectangle from 0 to 100 with a border of 16 gives 0, 16, 84, 100. At a width of 20 it
    // gives 0, 16, 4, 20: the corners overlap and the middle column is -12 wide.
    const float left = whole(rect.left), right = whole(rect.right);
    const float lower = whole(rect.top), upper = whole(rect.bottom);
    return {{left, left + border.x, right - border.x, right},
            {lower, lower + border.y, upper - border.y, upper}};
}

struct Cell {
    int column, row;
};
// In the order of FramePiece. Row 0 is the lowest, so the top pieces are in row 2.
constexpr Cell kCells[FRAME_PIECES] = {{1, 1}, {0, 1}, {2, 1}, {1, 2}, {1, 0},
                                       {0, 2}, {2, 2}, {0, 0}, {2, 0}};

// Keeps half a pixel off the ends, where a stretched image would show what lies beside it in the picture.
void shrink(float& from, float& to, float size)
{
    // At its own size an image maps pixel to pixel and needs no margin. One 16 wide that is
    // stretched to 68 is read from 0.5 to 15.5.
    if (to - from == size)
        return;
    from += 0.5f;
    to -= 0.5f;
}

void queuePiece(const ImageSet& set, unsigned image, const Grid& grid, Cell cell, unsigned colour, bool tile)
{
    RECTF source;
    set.GetRect(image, &source);
    if (source.Width() <= 0 || source.Height() <= 0)
        return;
    const float x = grid.x[cell.column], y = grid.y[cell.row];
    // Corners keep their own size, so only their position comes from the grid.
    if (cell.column != 1 && cell.row != 1) {
        graphics::SendUIQuadToCache(x, y, &source, colour);
        return;
    }
    const float width = grid.x[cell.column + 1] - x, height = grid.y[cell.row + 1] - y;
    // In a frame narrower than its corners the middle lies where they overlap, mirrored.
    if (width == 0 || height == 0 || (tile && (width < 0 || height < 0)))
        return;
    if (tile) {
        graphics::SendUIQuadToCacheTile(x, y, width, height, &source, colour);
        return;
    }
    shrink(source.left, source.right, width);
    shrink(source.top, source.bottom, height);
    graphics::SendUIQuadToCache(x, y, width, height, &source, colour);
}

// All that a frame's quads depend on.
struct Look {
    // Whatever QueueFrame() starts to depend on must be added here, or frames that differ would
    // share quads.
    RECTF rect;
    uint32_t set;
    uint32_t colour;
    std::array<uint16_t, FRAME_PIECES> pieces;
    // These two bytes fill up the last word after nine 16-bit indexes. LookHash reads the struct
    // as 32-bit words, so it must stay free of padding and a multiple of four bytes long.
    uint8_t tile;
    uint8_t fill;

    bool operator==(const Look&) const = default;
};

struct LookHash {
    size_t operator()(const Look& look) const
    {
        uint64_t hash = 0;
        for (const uint32_t word : std::bit_cast<std::array<uint32_t, sizeof look / 4>>(look))
            hash = (hash ^ word) * 0x9E3779B97F4A7C15;
        // The multiplication carries differences upwards, so the upper half is mixed best; the
        // lowest bits depend on nothing but the lowest bits of the words.
        return static_cast<size_t>(hash >> 32);
    }
};

// Most frames look as they did a moment ago, and copying one is a lot faster than building it.
std::span<const graphics::tagRenderQuad> build(const ImageSet& set, FramePieces pieces, const RECTF& rect,
                                               unsigned colour, FrameOptions options)
{
    constexpr size_t kMostKept = 2000;
    static std::unordered_map<Look, std::vector<graphics::tagRenderQuad>, LookHash> frames;
    Look look = {rect, set.GetSerial(), colour, {}, options.tile, static_cast<uint8_t>(options.fill)};
    std::ranges::copy(pieces, look.pieces.begin());
    const auto known = frames.find(look);
    if (known != frames.end())
        return known->second;
    // Starting afresh bounds the memory without tracking which frames are still in use. It also
    // ends the life of every span handed out before, so callers must use theirs before the next
    // call.
    if (frames.size() == kMostKept)
        frames.clear();
    // The caller must have begun quads on the set's texture, since this only queues them and the
    // next line takes them out for keeping.
    QueueFrame(set, pieces, rect, colour, options);
    return frames[look] = graphics::TakeUIQuads();
}

}  // namespace

void QueueFrame(const ImageSet& set, FramePieces pieces, const RECTF& rect, unsigned colour,
                FrameOptions options)
{
    const Grid grid = makeGrid(rect, GetFrameBorder(&set, pieces));
    // Leaving out the fill works by starting one piece later, which relies on FRAME_FILL being the
    // first.
    for (int piece = options.fill == FrameFill::Blended ? FRAME_FILL : FRAME_LEFT; piece < FRAME_PIECES;
         ++piece)
        queuePiece(set, pieces[piece], grid, kCells[piece], colour, options.tile);
}

void DrawFrame(ImageSet* set, FramePieces pieces, const RECTF& rect, unsigned colour, FrameOptions options)
{
    const unsigned texture = set ? set->GetImageTexture() : 0;
    const auto* picture = graphics::GetTexture(texture);
    if (!picture)
        return;
    graphics::BeginUIQuad(texture);
    const auto quads = build(*set, pieces, rect, colour, options);
    graphics::RenderQuadArray(graphics::kStreamTexture, picture->name(), quads.data(),
                              static_cast<unsigned>(quads.size()));
    if (options.fill != FrameFill::Opaque)
        return;
    // GL_ONE with GL_ZERO replaces what lies below, even where the fill is translucent.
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

RECTF GetFrameRoom(const ImageSet* set, FramePieces pieces, const RECTF& rect)
{
    const POINTF border = GetFrameBorder(set, pieces);
    // RECTF takes left, right, top, bottom. The room of a rectangle narrower than two corners has
    // a negative width, which callers must expect: 20 wide with a border of 16 leaves -12.
    return {rect.left + border.x, rect.right - border.x, rect.top + border.y, rect.bottom - border.y};
}

}  // namespace ga::ui
