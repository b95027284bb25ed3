/*
 * Computes MD5 digests and HMAC-MD5 values. A digest takes MD5Init, any number of MD5Update calls
 * and one MD5Final, with everything between the calls kept in the context. MD5Update gathers bytes
 * into blocks of 64 and passes each full block to transform, which stirs it into the four state
 * words. digestOf runs these steps for data in memory, MD5File does so for a file read in chunks,
 * and hex turns the result into text.
 */
#include "ga/resource/md5.h"

#include <bit>
#include <cstring>

namespace ga::resource {

namespace {

// The fractional parts of the sines of 1 to 64.
constexpr uint32_t kSines[64] = {
    0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
    0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
    0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
    0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
    0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
    0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
    0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
    0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391,
};
// One row for each round; the four shifts of a row repeat through its 16 steps.
constexpr int kShifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
constexpr size_t kBlock = 64;

// Writes the lowest byte first, whatever the machine's byte order: 0x67452301 in four bytes
// becomes 01 23 45 67.
void store(uint8_t* out, uint64_t value, int bytes)
{
    for (int i = 0; i < bytes; ++i, value >>= 8)
        out[i] = static_cast<uint8_t>(value);
}

uint32_t load(const uint8_t* in)
{
    // The top byte is cast because a value from 0x80 on, shifted by 24, doesn't fit a signed int.
    return in[0] | in[1] << 8 | in[2] << 16 | static_cast<uint32_t>(in[3]) << 24;
}

void transform(std::array<uint32_t, 4>& state, const uint8_t* block)
{
    // Works on copies, as the old state is added to the result at the end.
    auto [a, b, c, d] = state;
    for (int i = 0; i < 64; ++i) {
        const int round = i / 16;
        uint32_t mixed = 0;
        int word = 0;
        // Each round mixes b, c and d in its own way and reads the 16 words of the block in its
        // own order. The word numbers run past 15 and are reduced below: step 17 gives 5 * 17 + 1
        // = 86, which is word 6.
        switch (round) {
            case 0:
                mixed = (b & c) | (~b & d);
                word = i;
                break;
            case 1:
                mixed = (d & b) | (~d & c);
                word = 5 * i + 1;
                break;
            case 2:
                mixed = b ^ c ^ d;
                word = 3 * i + 5;
                break;
            default:
                mixed = c ^ (b | ~d);
                word = 7 * i;
        }
        // Has to be computed before the four words change places, since it needs the old a and
        // mixed. Overflow wraps, as MD5 demands.
        const uint32_t sum = a + mixed + kSines[i] + load(block + 4 * (word % 16));
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, kShifts[round][i % 4]);
    }
    state[0] += a;
    state[1] += b;
    state[2] += c;
    state[3] += d;
}

std::string hex(std::span<const uint8_t> digest)
{
    constexpr char kDigits[] = "0123456789abcdef";
    std::string text;
    for (const uint8_t byte : digest) {
        text += kDigits[byte >> 4];
        text += kDigits[byte & 15];
    }
    return text;
}

using Digest = std::array<uint8_t, 16>;

// Digests two pieces as if they were joined, without copying them together. An empty second piece
// changes nothing.
Digest digestOf(std::span<const uint8_t> first, std::span<const uint8_t> second = {})
{
    CMd5 md5;
    MD5_CTX context;
    Digest digest;
    md5.MD5Init(&context);
    md5.MD5Update(&context, first.data(), first.size());
    md5.MD5Update(&context, second.data(), second.size());
    md5.MD5Final(digest.data(), &context);
    return digest;
}

std::span<const uint8_t> bytesOf(std::string_view text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

}  // namespace

void CMd5::MD5Init(MD5_CTX* context)
{
    *context = {{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476}, 0, {}};
}

void CMd5::MD5Update(MD5_CTX* context, const unsigned char* data, size_t size)
{
    // The fill level isn't stored but follows from the bit count. After 70 bytes, one block has
    // been transformed and bits is 560, so the next call finds 560 / 8 % 64 = 6 bytes waiting.
    size_t filled = context->bits / 8 % kBlock;
    context->bits += static_cast<uint64_t>(size) * 8;
    while (size > 0) {
        const size_t count = std::min(size, kBlock - filled);
        std::memcpy(context->buffer.data() + filled, data, count);
        data += count;
        size -= count;
        filled += count;
        // An incomplete block stays in the buffer for the next update or for MD5Final.
        if (filled < kBlock)
            return;
        transform(context->state, context->buffer.data());
        filled = 0;
    }
}

void CMd5::MD5Final(unsigned char digest[16], MD5_CTX* context)
{
    constexpr uint8_t kPadding[kBlock] = {0x80};
    uint8_t length[8];
    // The length must be saved before the padding goes in, because MD5Update counts the padding
    // too.
    store(length, context->bits, 8);
    const size_t filled = context->bits / 8 % kBlock;
    // Pads to 56 bytes in a block, which leaves 8 for the length. 3 waiting bytes get 53; 60 are
    // already too many, so they get 60 more and the length ends a second block. At least one byte
    // is added, the 0x80, and at most 64, the size of kPadding.
    MD5Update(context, kPadding, (filled < 56 ? 56 : 56 + kBlock) - filled);
    MD5Update(context, length, sizeof length);
    for (int i = 0; i < 4; ++i)
        store(digest + 4 * i, context->state[i], 4);
    *context = {};
}

std::string CMd5::MD5String(const char* text)
{
    return Md5(std::string_view(text));
}

std::string CMd5::MD5FromByteData(const unsigned char* data, unsigned int size)
{
    return Md5(std::span(data, size));
}

std::string CMd5::MD5File(FILE* file)
{
    // An empty text can't be mistaken for a digest, which has 32 digits.
    if (!file)
        return {};
    MD5_CTX context;
    MD5Init(&context);
    unsigned char chunk[1024];
    while (const size_t count = std::fread(chunk, 1, sizeof chunk, file))
        MD5Update(&context, chunk, count);
    std::rewind(file);
    Digest digest;
    MD5Final(digest.data(), &context);
    return hex(digest);
}

std::string CMd5::MD5File(const char* path)
{
    FILE* file = std::fopen(path, "rb");
    if (!file) {
        std::printf("%s  can't be opened", path);
        return {};
    }
    const std::string digest = MD5File(file);
    std::fclose(file);
    return digest;
}

std::string CMd5::MD5Hmac(const char* text, const char* key)
{
    const auto keyBytes = bytesOf(key);
    std::array<uint8_t, kBlock> inner{};
    // A key longer than a block is replaced by its digest: 70 bytes become 16, followed by 48
    // zeros. A key of up to 64 bytes is used as it is and filled up with zeros.
    if (keyBytes.size() > kBlock)
        std::ranges::copy(digestOf(keyBytes), inner.begin());
    else
        std::ranges::copy(keyBytes, inner.begin());
    // Copied before the XOR, since both pads start from the same key.
    auto outer = inner;
    for (size_t i = 0; i < kBlock; ++i) {
        inner[i] ^= 0x36;
        outer[i] ^= 0x5c;
    }
    // The inner digest covers the inner pad and the text; the outer one covers the outer pad and
    // the inner digest. The inner result is a temporary that lives until hex returns, so the span
    // to it stays valid.
    return hex(digestOf(outer, digestOf(inner, bytesOf(text))));
}

std::string Md5(std::span<const uint8_t> data)
{
    return hex(digestOf(data));
}

std::string Md5(std::string_view text)
{
    return Md5(bytesOf(text));
}

}  // namespace ga::resource
