/*
 * Decodes PNG and JPEG data into RGBA pixels, encodes such pixels as PNG and copies them from the
 * framebuffer. decodeImage() chooses the decoder by the first bytes, not by a file name. Both
 * decoders read the header first and let makeImage() check the size and allocate, so an oversized
 * picture is refused before its pixels are decoded. Failures come back as an empty result: libpng
 * returns them, while libjpeg's are brought back by a long jump inside JpegDecoder.
 */
#include "platform/gl/image.h"

#include <GLES2/gl2.h>
#include <png.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <string_view>

// clang-format off
#include <jpeglib.h>  // needs <cstdio> above it
#include <jerror.h>
// clang-format on

namespace platform::gl {

namespace {

// Bounds the memory too: 8192 x 8192 pixels of 4 bytes are 256 MiB.
constexpr int kMaxSide = 8192;
constexpr int kMaxJpegScans = 500;  // a small file can ask for thousands, each as slow as a whole picture

std::optional<Image> makeImage(uint32_t width, uint32_t height)
{
    if (width < 1 || height < 1 || width > kMaxSide || height > kMaxSide)
        return std::nullopt;
    Image image{static_cast<int>(width), static_cast<int>(height), {}};
    image.pixels.resize(size_t{4} * width * height);
    return image;
}

// Pixels are drawn as the file holds them, but libpng would convert them by its gamma chunk. Empty when there
// is none.
std::vector<uint8_t> withoutGamma(std::span<const uint8_t> file)
{
    constexpr size_t kSignature = 8;
    constexpr size_t kChunkFrame = 12;  // length, name and checksum
    for (size_t at = kSignature; at + kChunkFrame <= file.size();) {
        const size_t length = png_get_uint_32(&file[at]);
        // The loop's condition keeps this subtraction from going below zero, and the test keeps
        // `end` within the file. A damaged length ends the search, and libpng then judges the file
        // as it is.
        if (length > file.size() - at - kChunkFrame)
            break;
        // A gAMA chunk holds 4 bytes, so with its frame of 12 it ends 16 bytes after `at`.
        const size_t end = at + kChunkFrame + length;
        if (std::memcmp(&file[at + 4], "gAMA", 4) == 0) {
            std::vector<uint8_t> rest(file.data(), file.data() + at);
            rest.insert(rest.end(), file.data() + end, file.data() + file.size());
            return rest;
        }
        at = end;
    }
    return {};
}

std::optional<Image> decodePng(std::span<const uint8_t> file)
{
    // `file` may point into this copy from here on, so it has to live until the decoding is done.
    const std::vector<uint8_t> plain = withoutGamma(file);
    if (!plain.empty())
        file = plain;
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
        return std::nullopt;
    png.format = PNG_FORMAT_RGBA;
    // Without this flag libpng takes 16-bit samples of an unnamed colour space as linear and
    // converts them.
    png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    auto image = makeImage(png.width, png.height);
    const bool complete = image && png_image_finish_read(&png, nullptr, image->pixels.data(), 0, nullptr);
    // Needed for a picture refused by makeImage(), where no finishing read has freed libpng's
    // state.
    png_image_free(&png);
    return complete ? std::move(image) : std::nullopt;
}

// libjpeg reports through callbacks; every failure jumps back to where the decoding began.
class JpegDecoder {
public:
    JpegDecoder()
    {
        // Set before the decoder is created, since the creation itself can already fail through
        // it.
        jpeg_.err = jpeg_std_error(&errors_);
        jpeg_.client_data = this;
        errors_.error_exit = fail;
        errors_.emit_message = warn;
        errors_.output_message = [](j_common_ptr) {};
        progress_.progress_monitor = limitScans;
    }
    // Also right when the creation failed: jpeg_ starts zeroed, and the library skips what was
    // never allocated.
    ~JpegDecoder() { jpeg_destroy_decompress(&jpeg_); }
    // jpeg_ points to other members of this object, so a copy would point into the original.
    JpegDecoder(const JpegDecoder&) = delete;
    JpegDecoder& operator=(const JpegDecoder&) = delete;

    // No object with a destructor may live in here: a failure jumps over it.
    bool decode(std::span<const uint8_t> file, std::optional<Image>& image)
    {
        // Returns 0 at first. When fail() jumps, control comes back here with 1.
        if (setjmp(failed_))
            return false;
        jpeg_create_decompress(&jpeg_);
        // Only now, because the creation clears all of jpeg_ but err and client_data.
        jpeg_.progress = &progress_;
        jpeg_mem_src(&jpeg_, file.data(), file.size());
        jpeg_read_header(&jpeg_, TRUE);
        image = makeImage(jpeg_.image_width, jpeg_.image_height);
        if (!image)
            return false;
        // Makes the library give 3 bytes a pixel, also for a grey picture. Colours it can't
        // convert to RGB, such as CMYK, end in fail().
        jpeg_.out_color_space = JCS_RGB;
        jpeg_start_decompress(&jpeg_);
        while (jpeg_.output_scanline < jpeg_.output_height)
            readRow(&image->pixels[size_t{4} * image->width * jpeg_.output_scanline]);
        return true;
    }

private:
    void readRow(uint8_t* row)
    {
        jpeg_read_scanlines(&jpeg_, &row, 1);
        // The library has put 3 bytes a pixel at the start of a row with room for 4. Going from
        // the right, no pixel is overwritten before it has moved: in a row of two, pixel 1 goes
        // from bytes 3-5 to 4-6 with its alpha at 7, then pixel 0 gets its alpha at 3.
        for (size_t x = jpeg_.output_width; x-- > 0;) {  // from RGB to RGBA in place
            row[4 * x + 3] = 255;
            std::copy_backward(row + 3 * x, row + 3 * x + 3, row + 4 * x + 3);
        }
    }

    [[noreturn]] static void fail(j_common_ptr jpeg)
    {
        std::longjmp(static_cast<JpegDecoder*>(jpeg->client_data)->failed_, 1);
    }

    // Whether every colour is there to its last bit, so that only the end marker can follow.
    static bool isWhole(const jpeg_decompress_struct& jpeg)
    {
        // Only progressive files have coef_bits. For others the picture is whole when the current
        // scan holds all components.
        if (!jpeg.coef_bits)
            return jpeg.comps_in_scan == jpeg.num_components;
        // 64 values for each component, one after the other: -1 for a coefficient not seen yet,
        // else the number of low bits still missing.
        const int* const bits = jpeg.coef_bits[0];
        return std::all_of(bits, bits + jpeg.num_components * DCTSIZE2,
                           [](int missing) { return missing == 0; });
    }

    // The library would fill what is missing with grey.
    static void warn(j_common_ptr jpeg, int level)
    {
        // Warnings have the level -1, traces 0 and more. A marker amid the data means a cut
        // picture. An early end of the file is let pass when only the end marker is lacking, and
        // other warnings don't stop the decoding.
        const int code = jpeg->err->msg_code;
        const bool isCut = code == JWRN_HIT_MARKER ||
                           (code == JWRN_JPEG_EOF && !isWhole(*reinterpret_cast<j_decompress_ptr>(jpeg)));
        if (level < 0 && isCut)
            fail(jpeg);
    }

    static void limitScans(j_common_ptr jpeg)
    {
        if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > kMaxJpegScans)
            fail(jpeg);
    }

    jpeg_decompress_struct jpeg_{};
    jpeg_error_mgr errors_{};
    jpeg_progress_mgr progress_{};
    std::jmp_buf failed_{};
};

std::optional<Image> decodeJpeg(std::span<const uint8_t> file)
{
    std::optional<Image> image;
    JpegDecoder decoder;
    return decoder.decode(file, image) ? std::move(image) : std::nullopt;
}

std::vector<uint8_t> withoutAlpha(const std::vector<uint8_t>& rgba)
{
    std::vector<uint8_t> rgb(rgba.size() / 4 * 3);
    for (size_t i = 0; i < rgba.size() / 4; ++i)
        std::copy_n(&rgba[4 * i], 3, &rgb[3 * i]);
    return rgb;
}

}  // namespace

std::optional<Image> decodeImage(std::span<const uint8_t> file)
{
    const std::string_view start(reinterpret_cast<const char*>(file.data()), file.size());
    if (start.starts_with("\x89PNG"))
        return decodePng(file);
    if (start.starts_with("\xff\xd8\xff"))
        return decodeJpeg(file);
    return std::nullopt;
}

std::vector<uint8_t> encodePng(const Image& image, bool withAlpha)
{
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(image.width);
    png.height = static_cast<png_uint_32>(image.height);
    png.format = withAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    const std::vector<uint8_t> pixels = withAlpha ? image.pixels : withoutAlpha(image.pixels);

    // An upper bound, so one call is enough. That call sets `size` to the bytes really written.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<uint8_t> file(size);
    if (!png_image_write_to_memory(&png, file.data(), &size, 0, pixels.data(), 0, nullptr))
        return {};
    file.resize(size);
    return file;
}

Image readPixels(int x, int y, int width, int height)
{
    Image image{width, height, std::vector<uint8_t>(size_t{4} * width * height)};
    // Rows without padding, whatever was set before; the setting stays after the call.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    const ptrdiff_t row = ptrdiff_t{4} * width;
    auto& pixels = image.pixels;
    // GL delivers the lowest row first. Rows are swapped in pairs from the outside in; with 3
    // rows, 0 and 2 change places and 1 stays.
    for (int top = 0, bottom = height - 1; top < bottom; ++top, --bottom)
        std::swap_ranges(pixels.begin() + top * row, pixels.begin() + (top + 1) * row,
                         pixels.begin() + bottom * row);
    return image;
}

}  // namespace platform::gl
