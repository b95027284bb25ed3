// How values travel between the game and Lua: numbers, texts, and objects by the names of their classes.
#pragma once

#include <tolua++.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <limits>
#include <lua.hpp>
#include <string>
#include <string_view>
#include <type_traits>

namespace lua {

// An object with the class as which a script sees it, for classes known only while the game runs.
struct Object {
    void* address;
    const char* type;
};

namespace detail {
template <class T>
constexpr std::string_view nameOf()
{
    // "... [with T = CSkill; ...]" or "... [T = CSkill]"
    constexpr std::string_view function = __PRETTY_FUNCTION__;
    constexpr size_t start = function.find("T = ") + 4;
    return function.substr(start, function.find_first_of(";]", start) - start);
}

template <class T>
inline constexpr auto kEndedName = [] {
    std::array<char, nameOf<T>().size() + 1> text{};
    std::ranges::copy(nameOf<T>(), text.begin());
    return text;
}();
}  // namespace detail

// Scripts know a class by its C++ name: "CSkill", "ga::ui::Dialog". It may be incomplete.
template <class T>
inline constexpr const char* kClassName = detail::kEndedName<std::remove_cv_t<T>>.data();

template <class T>
concept Number = (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>;

// What a number argument becomes: fractions are dropped, what is too large becomes the largest, and types of
// 8 and 16 bits keep the low bits.
template <Number T>
T toNumber(lua_Number value)
{
    if constexpr (std::is_floating_point_v<T>) {
        return static_cast<T>(value);
    } else if constexpr (std::is_enum_v<T>) {
        return static_cast<T>(toNumber<std::underlying_type_t<T>>(value));
    } else {
        static_assert(sizeof(T) <= 4);
        using Wide = std::conditional_t<std::is_signed_v<T>, int32_t, uint32_t>;
        using Limits = std::numeric_limits<Wide>;
        if (std::isnan(value))
            return {};
        return static_cast<T>(static_cast<Wide>(std::clamp<lua_Number>(value, Limits::min(), Limits::max())));
    }
}

template <Number T>
void push(lua_State* L, T value)
{
    lua_pushnumber(L, static_cast<lua_Number>(value));
}
inline void push(lua_State* L, bool value)
{
    lua_pushboolean(L, value);
}
// Null is nil.
inline void push(lua_State* L, const char* text)
{
    lua_pushstring(L, text);
}
inline void push(lua_State* L, std::string_view text)
{
    lua_pushlstring(L, text.data(), text.size());
}
// Lua never owns it. Null is nil.
void push(lua_State* L, Object object);
template <class T>
requires std::is_class_v<T>
void push(lua_State* L, T* object)
{
    push(L, Object{const_cast<std::remove_cv_t<T>*>(object), kClassName<T>});
}

// The value at `index` as a number or text; 0 or "" when it is neither.
template <class T>
T get(lua_State* L, int index)
{
    if constexpr (std::is_same_v<T, std::string>) {
        size_t length = 0;
        const char* text = lua_tolstring(L, index, &length);
        return text ? std::string(text, length) : std::string();
    } else {
        return toNumber<T>(lua_tonumber(L, index));
    }
}

}  // namespace lua
