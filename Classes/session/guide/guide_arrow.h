// The arrow that points at a control, with its bubble of text, on whichever side they have room.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "ga/types.h"

// Scripts know the numbers.
enum class ArrowSide { Any, Upper, Lower, Left, Right };

struct GuideArrowPlace {
    ArrowSide side;
    POINTF arrow;  // its lower left corner, before it is turned
    RECTF bubble;
};

// For an arrow and a bubble of these sizes, right beside the target.
GuideArrowPlace PlaceGuideArrow(const RECTF& target, POINTF arrow, std::optional<POINTF> bubble,
                                ArrowSide side = ArrowSide::Any);

// Covers all of the screen but the target.
void DrawShadeAround(const RECTF& target, unsigned colour);

inline constexpr float kGuideTextScale = 1.2f;
// Without lines it has no bubble. The first one gives the bubble its width.
void DrawGuideArrow(const RECTF& target, std::span<const std::string> lines, ArrowSide side = ArrowSide::Any);
