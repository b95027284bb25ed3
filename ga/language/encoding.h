// Converters between UTF-8, which all texts in memory are, UTF-16 units, which fonts and edit lines work
// with, and GBK, which some tables and the servers use.
#pragma once

#include <string>
#include <string_view>

namespace ga::language {

// Length of the UTF-8 sequence that begins with this byte; 0 when none does.
int GetUtf8Offset(const char* text);
// The same for UTF-16: 2 for a surrogate pair, else 1. The text mustn't be empty.
int GetUtf16Offset(std::u16string_view text);
// The first `length` units, one less when that would split a surrogate pair.
std::u16string_view CutText(std::u16string_view text, size_t length);

// Converts as much as there is room for. `inCount` is the length of the input, then what is left of it;
// `outCount` is the room, then the number written; no zero is added. Returns 0 for a malformed text, else 1.
int utf8_to_ucs2(const char* in, int* inCount, unsigned short* out, int* outCount);
int ucs2_to_utf8(const unsigned short* in, int* inCount, char* out, int* outCount);
// The first 255 characters of a wide text.
int ucs2_to_utf8(const wchar_t* in, char* out, int* outCount);

// The whole text, or "" when it is malformed.
std::u16string utf8_to_ucs2(std::string_view text);
std::string ucs2_to_utf8(std::u16string_view text);

// Converts between named encodings. `outRoom` is the room, then what is left of it; all of it is zeroed
// first. False for a malformed text and when the room is too small.
bool code_convert(const char* from, const char* to, const char* in, unsigned int size, char* out,
                  unsigned int* outRoom);
// The same for texts that end with a zero, as the result does, too.
bool utf8_to_gbk(const char* in, char* out, unsigned int* outRoom);
bool gbk_to_utf8(const char* in, char* out, unsigned int* outRoom);
// Bytes of a UTF-8 text in GBK, by which servers limit what players type. A character that GBK lacks counts
// like a Chinese one.
size_t GetGbkSize(std::string_view text);

}  // namespace ga::language
