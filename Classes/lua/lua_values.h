// How values travel between the game and Lua: numbers, texts, and objects by their handles.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <lua.hpp>
#include <string>
#include <string_view>
#include <type_traits>

#include "ga/math/saturate.h"

namespace lua {

// A class as scripts see it. All but the name is filled in when the class gets its rows.
struct Type {
    const char* name;
    size_t size = 0;
    Type* base = nullptr;
    bool (*holds)(void* objectOfBase) = nullptr;  // whether that is really one of this class
    Type* firstDerived = nullptr;
    Type* nextDerived = nullptr;  // of the same base

    bool isA(const Type& other) const
    {
        for (const Type* type = this; type; type = type->base) {
            if (type == &other)
                return true;
        }
        return false;
    }
};

struct Object {
    void* address;
    const Type* type;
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

template <class T>
inline constinit Type g_type{kEndedName<T>.data()};
}  // namespace detail

// Scripts know a class by its C++ name: "CSkill", "ga::ui::Dialog". It may be incomplete.
template <class T>
inline constexpr Type* kType = &detail::g_type<std::remove_cv_t<T>>;

template <class T>
concept Number = (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>;

// What a number argument becomes: fractions are dropped, what is too large becomes the largest, and types of
// 8 and 16 bits keep the low bits.
template <Number T>
T toNumber(lua_Number value)
{
    if constexpr (std::is_enum_v<T>)
        return static_cast<T>(ga::math::saturate<int32_t>(value));
    else if constexpr (sizeof(T) < 4)
        return static_cast<T>(toNumber<std::conditional_t<std::is_signed_v<T>, int32_t, uint32_t>>(value));
    else
        return ga::math::saturate<T>(value);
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
// The same object is the same handle, of its most derived class that has rows. Null is nil.
void push(lua_State* L, Object object);
template <class T>
requires std::is_class_v<T>
void push(lua_State* L, T* object)
{
    push(L, Object{const_cast<std::remove_cv_t<T>*>(object), kType<T>});
}

// The script owns it: it is deleted when the last handle is collected.
void pushOwned(lua_State* L, Object object, void (*destroy)(void*));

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
