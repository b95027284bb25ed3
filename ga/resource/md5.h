// MD5 digests as 32 lower-case hexadecimal digits.
#pragma once

#include <array>
#include <cstdint>
#include <cstdio>
#include <span>
#include <string>
#include <string_view>

namespace ga::resource {

struct MD5_CTX {
    std::array<uint32_t, 4> state;
    uint64_t bits;
    std::array<uint8_t, 64> buffer;
};

// Has no data of its own, so any thread may use one.
class CMd5 {
public:
    virtual ~CMd5() = default;

    // Of a text up to its first zero byte.
    std::string MD5String(const char* text);
    std::string MD5FromByteData(const unsigned char* data, unsigned int size);
    // Of an open file from its current position on; rewinds it. "" for none.
    std::string MD5File(FILE* file);
    // "" when the file can't be opened.
    std::string MD5File(const char* path);
    std::string MD5Hmac(const char* text, const char* key);

    // Digests of data that comes in pieces. MD5Final wipes the context.
    void MD5Init(MD5_CTX* context);
    void MD5Update(MD5_CTX* context, const unsigned char* data, size_t size);
    void MD5Final(unsigned char digest[16], MD5_CTX* context);
};

// The digest of all bytes, zero bytes too.
std::string Md5(std::span<const uint8_t> data);
std::string Md5(std::string_view text);

}  // namespace ga::resource
