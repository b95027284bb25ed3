// How far the main player is from his next VIP level.
#pragma once

#include "ga/types.h"

struct VipProgress {
    int next = 1;  // the level that comes, at most the top one
    unsigned missing = 0;
    float part = 1;
};

VipProgress GetVipProgress();

// As digits, the first in a rectangle and each other so much further right.
void DrawVipLevel(const RECTF& first, float step);
