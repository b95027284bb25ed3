/*
 * Converts texts by decoding one character at a time to its code point and encoding that anew;
 * only GBK goes through iconv. The functions with counters stop at the first character that is
 * malformed or lacks room and report how far they came. The ones that return strings size their
 * buffers for the worst case, so input left over there means a malformed text.
 */
#include "ga/language/encoding.h"

#include <iconv.h>

#include <algorithm>
#include <cstring>

namespace ga::language {

namespace {

// No real sequence has length 0, so one int can carry both the length and the failure.
constexpr int kMalformed = 0;

constexpr bool isHighSurrogate(char32_t unit)
{
    return unit >= 0xD800 && unit <= 0xDBFF;
}
constexpr bool isLowSurrogate(char32_t unit)
{
    return unit >= 0xDC00 && unit <= 0xDFFF;
}

// Both give the length of the sequence that begins here, or kMalformed.
int decodeUtf8(const char* in, int left, char32_t& point)
{
    // Indexed by length: the smallest code point that needs so many bytes. C0 80 would decode to 0
    // in two bytes, which is below 0x80 and so refused as overlong.
    constexpr char32_t kSmallest[] = {0, 0, 0x80, 0x800, 0x10000};
    const int length = GetUtf8Offset(in);
    if (length == 0 || length > 4 || length > left)
        return kMalformed;
    // Strips the length bits from the first byte: for three bytes 0x7F >> 3 leaves 0x0F, the four
    // bits that carry data.
    point = static_cast<unsigned char>(in[0]) & (length == 1 ? 0x7F : 0x7F >> length);
    for (int i = 1; i < length; ++i) {
        if ((in[i] & 0xC0) != 0x80)
            return kMalformed;
        point = point << 6 | (in[i] & 0x3F);
    }
    if (point < kSmallest[length] || point > 0x10FFFF || isHighSurrogate(point) || isLowSurrogate(point))
        return kMalformed;
    return length;
}

int decodeUtf16(const unsigned short* in, int left, char32_t& point)
{
    point = in[0];
    if (isLowSurrogate(point))
        return kMalformed;
    if (!isHighSurrogate(point))
        return 1;
    if (left < 2 || !isLowSurrogate(in[1]))
        return kMalformed;
    // Each half carries ten bits: D83D DE00 gives 0x10000 + (0x3D << 10) + 0x200 = 0x1F600.
    point = 0x10000 + ((point - 0xD800) << 10) + (in[1] - 0xDC00u);
    return 2;
}

int utf8Length(char32_t point)
{
    return point < 0x80 ? 1 : point < 0x800 ? 2 : point < 0x10000 ? 3 : 4;
}

void encodeUtf8(char32_t point, int length, char* out)
{
    constexpr unsigned char kLead[] = {0, 0, 0xC0, 0xE0, 0xF0};
    // Fills from the back, six bits a byte, until only the bits of the first byte are left: 0xE9
    // in two bytes gives A9, then C3.
    for (int i = length - 1; i > 0; --i, point >>= 6)
        out[i] = static_cast<char>(0x80 | (point & 0x3F));
    out[0] = static_cast<char>(kLead[length] | point);
}

}  // namespace

int GetUtf8Offset(const char* text)
{
    // Where char is signed, bytes from 0x80 up would be negative and pass for ASCII.
    const auto lead = static_cast<unsigned char>(*text);
    if (lead < 0x80)
        return 1;
    // 0x80 to 0xBF only continue a sequence. Lengths 5 and 6 are still reported below, though
    // decodeUtf8 refuses them.
    if (lead < 0xC0 || lead >= 0xFE)
        return 0;
    return lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : lead < 0xF8 ? 4 : lead < 0xFC ? 5 : 6;
}

int GetUtf16Offset(std::u16string_view text)
{
    return text.size() > 1 && isHighSurrogate(text[0]) && isLowSurrogate(text[1]) ? 2 : 1;
}

std::u16string_view CutText(std::u16string_view text, size_t length)
{
    if (length >= text.size())
        return text;
    // Looks at the last unit to be kept together with the one behind it. With a pair at 2 and 3
    // and a length of 3, unit 2 begins the pair, so two units stay.
    const bool splits = length > 0 && GetUtf16Offset(text.substr(length - 1)) == 2;
    return text.substr(0, length - splits);
}

int utf8_to_ucs2(const char* in, int* inCount, unsigned short* out, int* outCount)
{
    int room = *outCount;
    int length = 1;
    for (char32_t point = 0; *inCount > 0 && room > 0; in += length, *inCount -= length) {
        if (GetUtf8Offset(in) == 0 && static_cast<unsigned char>(*in) < 0xC0)
            break;  // the rest of a character whose beginning was cut off
        length = decodeUtf8(in, *inCount, point);
        if (length == kMalformed)
            break;
        if (point < 0x10000) {
            *out++ = static_cast<unsigned short>(point);
            --room;
            continue;
        }
        // A pair is written whole or not at all; without room its four bytes stay counted in
        // inCount and the result is still 1. The low half can use the point directly, as
        // subtracting 0x10000 leaves the lowest ten bits alone.
        if (room < 2)
            break;
        *out++ = static_cast<unsigned short>(0xD800 + ((point - 0x10000) >> 10));
        *out++ = static_cast<unsigned short>(0xDC00 + (point & 0x3FF));
        room -= 2;
    }
    *outCount -= room;
    return length != kMalformed;
}

int ucs2_to_utf8(const unsigned short* in, int* inCount, char* out, int* outCount)
{
    int room = *outCount;
    int length = 1;
    // Room isn't part of the condition, so a malformed unit is reported even when the output is
    // already full.
    for (char32_t point = 0; *inCount > 0; in += length, *inCount -= length) {
        length = decodeUtf16(in, *inCount, point);
        const int size = utf8Length(point);
        if (length == kMalformed || room < size)
            break;
        encodeUtf8(point, size, out);
        out += size;
        room -= size;
    }
    *outCount -= room;
    return length != kMalformed;
}

int ucs2_to_utf8(const wchar_t* in, char* out, int* outCount)
{
    unsigned short units[255];
    int count = 0;
    while (count < 255 && in[count]) {
        units[count] = static_cast<unsigned short>(in[count]);
        ++count;
    }
    return ucs2_to_utf8(units, &count, out, outCount);
}

std::u16string utf8_to_ucs2(std::string_view text)
{
    // One unit per byte is enough, since even four bytes become only two units.
    std::vector<unsigned short> units(text.size());
    int left = static_cast<int>(text.size());
    int count = left;
    utf8_to_ucs2(text.data(), &left, units.data(), &count);
    // The rest decides, not the return value, which stays 1 when a stray continuation byte ends
    // the loop.
    return left > 0 ? std::u16string() : std::u16string(units.begin(), units.begin() + count);
}

std::string ucs2_to_utf8(std::u16string_view text)
{
    const std::vector<unsigned short> units(text.begin(), text.end());
    // A unit takes three bytes at most, and a pair four for its two units.
    std::string utf8(text.size() * 3, '\0');
    int left = static_cast<int>(text.size());
    int count = static_cast<int>(utf8.size());
    ucs2_to_utf8(units.data(), &left, utf8.data(), &count);
    utf8.resize(left > 0 ? 0 : static_cast<size_t>(count));
    return utf8;
}

bool code_convert(const char* from, const char* to, const char* in, unsigned int size, char* out,
                  unsigned int* outRoom)
{
    std::memset(out, 0, *outRoom);
    const iconv_t converter = iconv_open(to, from);
    if (converter == reinterpret_cast<iconv_t>(-1))
        return false;
    char* source = const_cast<char*>(in);
    size_t left = size;
    size_t room = *outRoom;
    // Success may be a count above 0, of characters converted irreversibly, so only -1 is a
    // failure. iconv moves the local `out` and lowers `room` as it writes.
    const bool converted = iconv(converter, &source, &left, &out, &room) != static_cast<size_t>(-1);
    iconv_close(converter);
    *outRoom = static_cast<unsigned int>(room);
    return converted;
}

namespace {

// Keeps the last byte for the zero that ends the result.
bool convertText(const char* from, const char* to, const char* in, char* out, unsigned int* outRoom)
{
    if (*outRoom == 0)
        return false;
    // With a room of 16, 15 bytes are offered; a result of 6 leaves 9, and the last byte is added
    // back to make 10.
    out[--*outRoom] = '\0';
    const bool converted =
        code_convert(from, to, in, static_cast<unsigned int>(std::strlen(in)), out, outRoom);
    ++*outRoom;
    return converted;
}

}  // namespace

bool utf8_to_gbk(const char* in, char* out, unsigned int* outRoom)
{
    return convertText("utf-8", "gbk", in, out, outRoom);
}

bool gbk_to_utf8(const char* in, char* out, unsigned int* outRoom)
{
    return convertText("gbk", "utf-8", in, out, outRoom);
}

size_t GetGbkSize(std::string_view text)
{
    size_t bytes = 0;
    // ASCII takes one byte and other units count two, so "a中" gives 3. A malformed text converts
    // to nothing and gives 0.
    for (const char16_t character : utf8_to_ucs2(text))
        bytes += character < 0x80 ? 1 : 2;
    return bytes;
}

}  // namespace ga::language
