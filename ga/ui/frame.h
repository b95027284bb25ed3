// Nine images that make a frame of any size: corners at their own size, edges and fill in between.
#pragma once

#include <algorithm>
#include <array>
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

// The names of the plain frame, which most windows have.
inline constexpr const char* kFramePieceNames[FRAME_PIECES] = {
    "FrameFill",    "FrameLeft",     "FrameRight",      "FrameTop",         "FrameBottom",
    "FrameTopLeft", "FrameTopRight", "FrameBottomLeft", "FrameBottomRight",
};

// The names of a frame, of the one that it has while disabled, and of more images:
//
//     constexpr auto kNames = NamesWithFrames({"CursorFill"});
template <size_t more>
constexpr std::array<const char*, 2 * FRAME_PIECES + more> NamesWithFrames(const char* const (&names)[more])
{
    std::array<const char*, 2 * FRAME_PIECES + more> all = {"FrameFill",
                                                            "FrameLeft",
                                                            "FrameRight",
                                                            "FrameTop",
                                                            "FrameBottom",
                                                            "FrameTopLeft",
                                                            "FrameTopRight",
                                                            "FrameBottomLeft",
                                                            "FrameBottomRight",
                                                            "FrameDisableFill",
                                                            "FrameDisableLeft",
                                                            "FrameDisableRight",
                                                            "FrameDisableTop",
                                                            "FrameDisableBottom",
                                                            "FrameDisableTopLeft",
                                                            "FrameDisableTopRight",
                                                            "FrameDisableBottomLeft",
                                                            "FrameDisableBottomRight"};
    std::copy(names, names + more, all.begin() + 2 * FRAME_PIECES);
    return all;
}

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
