// Fills the printf-like conversions of a text with typed arguments. Language texts are downloaded, so the
// text is never trusted: what it asks for beyond the arguments is copied as it stands.
//
//   formatText(30136, player->GetName(), level)     a language text by id
//   formatText("%d/%d", count, total)               any other text
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "ga/language/language.h"

namespace ga::language {

// One argument; refers to the caller's text.
using FormatArg = std::variant<int64_t, uint64_t, double, std::string_view>;

inline FormatArg formatArg(std::string_view text)
{
    return text;
}
inline FormatArg formatArg(const std::string& text)
{
    return std::string_view(text);
}
inline FormatArg formatArg(const char* text)
{
    return std::string_view(text ? text : "");
}
template <typename Number>
requires std::is_arithmetic_v<Number> || std::is_enum_v<Number> FormatArg formatArg(Number value)
{
    if constexpr (std::floating_point<Number>)
        return static_cast<double>(value);
    else if constexpr (std::unsigned_integral<Number>)
        return static_cast<uint64_t>(value);
    else
        return static_cast<int64_t>(value);
}

// The longest text that filling gives, in bytes; longer ones are cut between two characters.
inline constexpr size_t kMaxFormattedText = 16 * 1024;

// Conversions take the arguments in order. One that meets the wrong kind of argument shows its value all the
// same; one without an argument, or unknown, is copied.
std::string fillText(std::string_view format, std::span<const FormatArg> arguments);

template <typename... Arguments>
std::string formatText(std::string_view format, const Arguments&... arguments)
{
    return fillText(format, std::array<FormatArg, sizeof...(Arguments)>{formatArg(arguments)...});
}

template <typename... Arguments>
std::string formatText(int id, const Arguments&... arguments)
{
    return formatText(std::string_view(GetStringByID(id)), arguments...);
}

// The longest beginning of a UTF-8 text that fits into so many bytes and splits no character.
std::string_view cutText(std::string_view text, size_t maxBytes);

}  // namespace ga::language
