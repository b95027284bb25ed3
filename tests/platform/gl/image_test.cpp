/*
 * Checks that PNG pixels survive encoding and decoding unchanged and JPEG colours nearly so, and
 * that cut, oversized or endless files give no picture. Files are built in memory by encodePng and
 * progressiveJpeg, then cut, spliced or altered before decodeImage gets them.
 */
#include "platform/gl/image.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>

// clang-format off
#include <jpeglib.h>  // needs <cstdio> above it
// clang-format on

using namespace platform::gl;

namespace {

using Bytes = std::vector<uint8_t>;

// Every pixel differs from its neighbours in every channel.
Image gradient(int width, int height)
{
    Image image{width, height, {}};
    // Values beyond a byte wrap in the cast: at x = 52, x * 5 = 260 becomes 4.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            for (int value : {x * 5, y * 7, 255 - x * 3, 10 + y * 9 + x})
                image.pixels.push_back(static_cast<uint8_t>(value));
    return image;
}

// Encodes a single colour in several scans. The defaults depend on the input colour space, so that
// is set first; quality and progression then change the defaults.
Bytes progressiveJpeg(int width, int height, uint8_t red, uint8_t green, uint8_t blue)
{
    jpeg_compress_struct jpeg{};
    jpeg_error_mgr errors{};
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &data, &size);
    jpeg.image_width = width;
    jpeg.image_height = height;
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, 100, TRUE);
    jpeg_simple_progression(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    Bytes row;
    for (int x = 0; x < width; ++x)
        row.insert(row.end(), {red, green, blue});
    for (int y = 0; y < height; ++y) {
        JSAMPROW line = row.data();
        jpeg_write_scanlines(&jpeg, &line, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    // libjpeg allocates the buffer and may replace it as it grows, so pointer and size count only
    // after the finish. The caller has to free it.
    const Bytes file(data, data + size);
    std::free(data);
    return file;
}

}  // namespace

TEST(Image, PngKeepsItsPixelsWhateverGammaItNames)
{
    const Image image{1, 1, {128, 64, 32, 255}};
    const Bytes plain = encodePng(image);
    // Signature and header, a gamma of 1, and all from the pixels on.
    Bytes file(plain.begin(), plain.begin() + 33);
    // The signature takes 8 bytes and the header chunk 25, hence the 33 above. Gamma is stored
    // times 100,000, which is 0x000186A0 for 1. A decoder that applied it would change 128, 64 and
    // 32.
    file.insert(file.end(), {0, 0, 0, 4, 'g', 'A', 'M', 'A', 0, 1, 0x86, 0xA0, 0x31, 0xE8, 0x96, 0x5F});
    // A chunk's length stands in the four bytes before its name.
    file.insert(file.end(), std::ranges::search(plain, std::string_view("IDAT")).begin() - 4, plain.end());
    EXPECT_EQ(decodeImage(file).value().pixels, image.pixels);
}

TEST(Image, PngKeepsEveryPixelWithStraightAlpha)
{
    const Image image = gradient(23, 17);
    const auto decoded = decodeImage(encodePng(image));
    ASSERT_TRUE(decoded);
    EXPECT_EQ(decoded->width, 23);
    EXPECT_EQ(decoded->height, 17);
    EXPECT_EQ(decoded->pixels, image.pixels);

    // Without alpha the colours must stay as they were, not multiplied by the alpha that is
    // dropped.
    const auto opaque = decodeImage(encodePng(image, false));
    ASSERT_TRUE(opaque);
    Bytes expected = image.pixels;
    for (size_t i = 3; i < expected.size(); i += 4)
        expected[i] = 255;
    EXPECT_EQ(opaque->pixels, expected);
}

TEST(Image, JpegIsOpaque)
{
    // Neither side is a multiple of the 8 pixels of a JPEG block, so the blocks at the edge are
    // cut.
    const auto decoded = decodeImage(progressiveJpeg(19, 5, 200, 100, 50));
    ASSERT_TRUE(decoded);
    ASSERT_EQ(decoded->pixels.size(), 19u * 5 * 4);
    for (size_t i = 0; i < decoded->pixels.size(); i += 4) {
        EXPECT_NEAR(decoded->pixels[i], 200, 2);
        EXPECT_NEAR(decoded->pixels[i + 1], 100, 2);
        EXPECT_NEAR(decoded->pixels[i + 2], 50, 2);
        EXPECT_EQ(decoded->pixels[i + 3], 255);
    }
}

TEST(Image, JpegNeedsNoEndMarker)
{
    // The end marker is two bytes long. The third byte from the end belongs to the picture's data.
    const Bytes file = progressiveJpeg(40, 30, 1, 2, 3);
    EXPECT_TRUE(decodeImage(std::span(file).first(file.size() - 2)));
    EXPECT_FALSE(decodeImage(std::span(file).first(file.size() - 3)));
}

TEST(Image, DamagedFilesGiveNoPicture)
{
    for (const Bytes& file : {encodePng(gradient(40, 30)), progressiveJpeg(40, 30, 1, 2, 3)}) {
        // More than 16 bytes are missing each time. A PNG ends with a 4-byte checksum and a
        // 12-byte end chunk, so a smaller cut might lose no pixels.
        for (size_t length = 0; length + 16 < file.size(); length += 7)
            EXPECT_FALSE(decodeImage(std::span(file).first(length))) << length << " of " << file.size();
        for (size_t i = 0; i < file.size(); ++i) {
            Bytes damaged = file;
            damaged[i] ^= 0x5a;
            decodeImage(damaged);  // may show something, must not harm
        }
    }
}

TEST(Image, RefusesWhatWouldTakeTooLong)
{
    // 8192 is the longest side allowed, in either direction.
    EXPECT_TRUE(decodeImage(encodePng(gradient(8192, 1))));
    EXPECT_FALSE(decodeImage(encodePng(gradient(8193, 1))));
    EXPECT_FALSE(decodeImage(encodePng(gradient(1, 8193))));

    // Thousands of scans, each of which refines the whole picture.
    Bytes file = progressiveJpeg(64, 64, 9, 8, 7);
    const uint8_t scanMarker[] = {0xff, 0xda};
    // Inside a scan's data 0xff is followed by a zero or a restart marker, so this pair marks the
    // start of a scan. The copy leaves out the end marker, and the repeats go in before it.
    const auto lastScan = std::find_end(file.begin(), file.end(), scanMarker, scanMarker + 2);
    const Bytes scan(lastScan, file.end() - 2);
    for (int i = 0; i < 5000; ++i)
        file.insert(file.end() - 2, scan.begin(), scan.end());
    EXPECT_FALSE(decodeImage(file));
}
