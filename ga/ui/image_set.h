// A picture full of small images that have names, in groups, and icons that have numbers.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "ga/types.h"

namespace tinyxml2 {
class XMLElement;
}

namespace ga::ui {

class ImageSet {
public:
    static constexpr unsigned kIcons = 1024;

    ImageSet() = default;
    ~ImageSet();
    ImageSet(const ImageSet&) = delete;
    ImageSet& operator=(const ImageSet&) = delete;

    // Loads the names; the picture comes with its first use. False when the file can't be read.
    bool Create(const char* path);
    void Destroy();
    // Another number for every set that was ever loaded.
    unsigned GetSerial() const { return serial_; }

    bool Validate(std::string_view group) const;
    bool Validate(std::string_view group, std::string_view name) const;
    // An image is known by its index from then on. 0, the first image, for a name that the set lacks.
    uint16_t QueryIndex(std::string_view group, std::string_view name) const;
    // The same for all names of a table, in its order. Valid while the set is loaded; asking again costs
    // little.
    std::span<const uint16_t> QueryIndexes(std::string_view group, std::span<const char* const> names);
    // Icons are the images "0000" to "1023" of the group "Icon". 0 for one that the set lacks.
    uint16_t GetIndexByIconID(unsigned icon) const { return icon < kIcons ? icons_[icon] : 0; }

    // In pixels of the picture; `rect` stays as it is for an index beyond the images.
    void GetRect(unsigned index, RECTF* rect) const;
    void GetIconRect(unsigned icon, RECTF* rect) const { GetRect(GetIndexByIconID(icon), rect); }

    // Loads the picture when it isn't there. 0 when that fails; it is tried again a second later.
    unsigned GetImageTexture();
    int GetTextureWidth() const { return textureWidth_; }
    int GetTextureHeight() const { return textureHeight_; }
    bool HasTexture() const { return texture_ != 0; }
    // Until its next use.
    void DeleteImageSetTexture();
    // Game time of the last use, ms.
    void SetLastUseTime(unsigned time) { lastUse_ = time; }
    unsigned GetLastUseTime() const { return lastUse_; }

private:
    struct Image {
        int16_t x, y, width, height;
    };
    // Where a table of names lies, and its length.
    using NameTable = std::pair<const void*, size_t>;

    bool addImage(std::string_view group, const tinyxml2::XMLElement& element);

    unsigned serial_ = 0;
    std::string file_;  // the picture
    std::vector<Image> images_;
    std::set<std::string, std::less<>> groups_;
    std::unordered_map<std::string, uint16_t> indexes_;  // by "group/name" in lower case
    std::map<NameTable, std::map<std::string, std::vector<uint16_t>, std::less<>>> resolved_;  // by group
    std::array<uint16_t, kIcons> icons_ = {};
    unsigned texture_ = 0;
    int textureWidth_ = 0;
    int textureHeight_ = 0;
    unsigned lastUse_ = 0;
    unsigned lastTry_ = 0;  // to load the picture
    bool failed_ = false;
};

}  // namespace ga::ui
