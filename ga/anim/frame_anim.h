// A picture made of several icons that move, turn, grow, change colour and follow one another.
//
//     tagFrameAnimInfo info;
//     ...
//     info.time += ga::time::GetTimeElapse();
//     anim->Render(x, y, info);
//
// An animation file has one set of icons for each of three design resolutions.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "ga/math/km.h"

namespace tinyxml2 {
class XMLDocument;
}

namespace ga::anim {

// One animated icon.
struct tagQuadAnim {
    struct Key {
        uint32_t time = 0;            // ms
        kmVec2 position = {0, 0};     // from the point that is drawn at
        kmVec2 scale = {1, 1};        // about the icon's centre
        kmVec3 rotation = {0, 0, 0};  // degrees about the three axes
        uint32_t color = 0xFFFFFFFF;
        uint16_t imageSet = 0;
        uint16_t icon = 0;
    };
    std::vector<Key> keys;  // in the order of their times

    // Between two keys the icon is that of the nearer one. It stays as the last key has it; before the first
    // one it is as a plain key has it.
    Key GetKeyFrameDataByTime(unsigned time) const;
    unsigned GetLength() const { return keys.empty() ? 0 : keys.back().time; }
};

// How far an animation is, for each one who shows it.
struct tagFrameAnimInfo {
    uint32_t time = 0;  // ms
};

class FrameAnim {
public:
    // Null when the file can't be used.
    static std::unique_ptr<FrameAnim> Create(const char* file);
    bool LoadFromFile(const char* file);
    bool LoadFromDocument(const tinyxml2::XMLDocument& document);
    bool SaveToFile(const char* file) const;

    void Render(float x, float y, const tagFrameAnimInfo& info) const;

    // The icons for the design resolution at loading, the rear one first.
    std::vector<tagQuadAnim>& GetListQuadAnim() { return lists_[current_]; }
    // ms.
    unsigned GetTimeLength() const;

private:
    std::array<std::vector<tagQuadAnim>, 3> lists_;
    size_t current_ = 0;
};

}  // namespace ga::anim
