// Icons: the pictures of an image set that have a number.
#pragma once

#include <optional>

#include "ga/types.h"

namespace ga::ui {

struct IconLook {
    unsigned colour = 0xFFFFFFFF;  // 0xAARRGGBB
    bool gray = false;
    bool flipX = false;
    bool flipY = false;
    float angle = 0;                 // degrees, clockwise about its centre
    std::optional<RECTF> part = {};  // of its picture, from the corner; all of it without one
    bool tile = false;               // repeated at its own size instead of stretched
};

// Over the whole place; or from its lower left corner on, at the picture's own size times a scale, without
// fractions. An icon that the set lacks shows the set's first picture; without the set nothing is drawn.
void DrawIcon(const RECTF& place, unsigned imageSet, unsigned icon, const IconLook& look);
void DrawIcon(POINTF corner, unsigned imageSet, unsigned icon, const IconLook& look, float scale = 1);

}  // namespace ga::ui
