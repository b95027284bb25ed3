// Nine images that make a frame of any size: corners at their own size, edges and fill in between.
#pragma once

#include <cstdint>
#include <span>

#include "ga/types.h"

namespace ga::ui {

class ImageSet;

// The order of a frame's images in every table of names.
enum FramePiece {
    FRAME_FILL,
    FRAME_LEFT,
    FRAME_RIGHT,
    FRAME_TOP,
    FRAME_BOTTOM,
    FRAME_TOPLEFT,
    FRAME_TOPRIGHT,
    FRAME_BOTTOMLEFT,
    FRAME_BOTTOMRIGHT,
};
inline constexpr int FRAME_PIECES = 9;
// Indexes of the images in their set.
using FramePieces = std::span<const uint16_t, FRAME_PIECES>;

// The names of a frame's images: "FrameFill", "FrameLeft"... for "Frame".
#define FRAME_NAMES(prefix)                                                                        \
    prefix "Fill", prefix "Left", prefix "Right", prefix "Top", prefix "Bottom", prefix "TopLeft", \
        prefix "TopRight", prefix "BottomLeft", prefix "BottomRight"

// Of the plain frame, which most windows have.
inline constexpr const char* kFramePieceNames[FRAME_PIECES] = {FRAME_NAMES("Frame")};

enum class FrameFill {
    Blended,
    Opaque,  // covers what lies below
    None
};

struct FrameOptions {
    bool tile = false;  // repeat edges and fill at their own size instead of stretching them
    FrameFill fill = FrameFill::Blended;
};

// Nothing happens without a set.
void DrawFrame(ImageSet* set, FramePieces pieces, const RECTF& rect, unsigned colour,
               FrameOptions options = {});
// Only queues it, for callers that have begun quads on the set's texture; an opaque fill is left out.
void QueueFrame(const ImageSet& set, FramePieces pieces, const RECTF& rect, unsigned colour,
                FrameOptions options = {});

// Width and height of a corner, which is the space that a frame takes on each side; 0 without a set.
POINTF GetFrameBorder(const ImageSet* set, FramePieces pieces);
// What it leaves free of a rectangle.
RECTF GetFrameRoom(const ImageSet* set, FramePieces pieces, const RECTF& rect);

}  // namespace ga::ui
