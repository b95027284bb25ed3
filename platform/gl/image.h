// Pictures in memory: PNG and JPEG files in and PNG files out. Alpha is straight, never premultiplied.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace platform::gl {

// RGBA, 8 bits a channel, rows from the top without gaps.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;
};

// Nothing when the data is no PNG or JPEG picture, is damaged, or is larger than 8192 pixels a side.
std::optional<Image> decodeImage(std::span<const uint8_t> file);
std::vector<uint8_t> encodePng(const Image& image, bool withAlpha = true);

// What the current framebuffer shows; x and y from the lower left corner, rows from the top.
Image readPixels(int x, int y, int width, int height);

}  // namespace platform::gl
