// Colours and texture coordinates that change in a loop, for icons that pulse and shimmer.
//
//     glow_.Create("uvcoloranim/2_color.xml");
//     ...
//     manager->DrawIcon(&rect, glow_.Calculate(ga::time::GetCurTime()), icon);
#pragma once

#include <cstdint>
#include <vector>

#include "ga/math/km.h"

namespace ga::ui {

class ColorAnim {
public:
    // The current colour, 0xAARRGGBB.
    unsigned color = 0xFFFFFFFF;

    // False when the file can't be read; the colour then stays as it is.
    bool Create(const char* file);
    // Sets the current colour to that of a time in ms, and gives it.
    unsigned Calculate(unsigned time);

private:
    struct Key {
        uint32_t time;
        uint32_t color;
    };
    std::vector<Key> keys_;
};

class UVAnim {
public:
    // The current values: a texture coordinate becomes coordinate * scale + offset.
    kmVec2 offset = {0, 0};
    kmVec2 scale = {1, 1};

    // False when the file can't be read; the values then stay as they are.
    bool Create(const char* file);
    // Sets the current values to those of a time in ms.
    void Calculate(unsigned time);

private:
    struct Key {
        uint32_t time;
        kmVec2 scale, offset;
    };
    std::vector<Key> keys_;
    bool interpolation_ = true;
};

}  // namespace ga::ui
