// Makes functions and classes of the game known to scripts. Types are taken from the C++ declarations:
//
//     constexpr lua::Function kWindow[] = {
//         {"IsVisible", lua::call<&Window::IsVisible>},
//         {"Center", lua::call<[](Window& window, std::optional<bool> both) { ... }>},
//     };
//     lua::addClass<Window>(L, "Window", kWindow);
//
// Arguments are numbers, bools, texts and pointers to objects; std::optional ones may be left out. A
// reference is the object whose method is called. Other arguments raise an error in the script. When a name
// is given to several functions, the last one that takes the arguments is called.
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <utility>

#include "Classes/session/lua/lua_values.h"

namespace lua {

struct Function {
    const char* name;
    lua_CFunction function;
};

// While it lives, everything is registered in this module; null for the global variables.
class Module {
public:
    Module(lua_State* L, const char* name) : m_L(L)
    {
        tolua_module(L, name, 0);
        tolua_beginmodule(L, name);
    }
    ~Module() { tolua_endmodule(m_L); }
    Module(const Module&) = delete;

private:
    lua_State* const m_L;
};

void addFunctions(lua_State* L, std::span<const Function> functions);

// Scripts never own such objects.
template <class T, class Base = void>
void addClass(lua_State* L, const char* name, std::span<const Function> functions)
{
    const char* base = "";
    if constexpr (!std::is_void_v<Base>)
        base = kClassName<Base>;
    tolua_usertype(L, kClassName<T>);
    tolua_cclass(L, name, kClassName<T>, base, nullptr);
    tolua_beginmodule(L, name);
    addFunctions(L, functions);
    tolua_endmodule(L);
}

namespace detail {

template <class T>
inline constexpr bool kIsOptional = false;
template <class T>
inline constexpr bool kIsOptional<std::optional<T>> = true;

template <class T>
concept Text = std::is_convertible_v<const char*, T> && !std::is_same_v<T, bool>;

template <class Parameter>
inline constexpr bool kIsObject = false;
template <class T>
inline constexpr bool kIsObject<T&> = std::is_class_v<T> && !Text<std::remove_cv_t<T>>;

// Whether the argument can become this parameter of a function.
template <class Parameter>
bool fits(lua_State* L, int index, tolua_Error* error, int isOptional = 0)
{
    using T = std::remove_cvref_t<Parameter>;
    if constexpr (kIsOptional<T>) {
        return fits<typename T::value_type>(L, index, error, 1);
    } else if constexpr (std::is_same_v<T, bool>) {
        return tolua_isboolean(L, index, isOptional, error);
    } else if constexpr (Number<T>) {
        return tolua_isnumber(L, index, isOptional, error);
    } else if constexpr (Text<T>) {
        return tolua_isstring(L, index, isOptional, error);
    } else {
        const char* type = kClassName<std::remove_pointer_t<T>>;
        if (!kIsObject<Parameter> || !lua_isnoneornil(L, index))
            return tolua_isusertype(L, index, type, isOptional, error);
        *error = {.index = index, .array = 0, .type = type};
        return false;
    }
}

template <class Parameter>
using Taken = std::conditional_t<kIsObject<Parameter>, Parameter, std::remove_cvref_t<Parameter>>;

template <class Parameter>
Taken<Parameter> take(lua_State* L, int index)
{
    using T = std::remove_cvref_t<Parameter>;
    if constexpr (kIsObject<Parameter>)
        return *static_cast<T*>(tolua_tousertype(L, index, nullptr));
    else if constexpr (kIsOptional<T>)
        return index <= lua_gettop(L) ? T(take<typename T::value_type>(L, index)) : std::nullopt;
    else if constexpr (std::is_same_v<T, bool>)
        return lua_toboolean(L, index);
    else if constexpr (Number<T>)
        return toNumber<T>(lua_tonumber(L, index));
    else if constexpr (Text<T>)
        return lua_isnil(L, index) ? "" : lua_tostring(L, index);
    else
        return static_cast<T>(tolua_tousertype(L, index, nullptr));
}

// Hands the call to the function that had the name before, or raises the error.
int refuse(lua_State* L, tolua_Error& error);

template <class Result, class... Parameters>
struct Signature {
    template <auto Function>
    static int call(lua_State* L)
    {
        return call<Function>(L, std::index_sequence_for<Parameters...>());
    }

private:
    template <auto Function, size_t... I>
    static int call(lua_State* L, std::index_sequence<I...>)
    {
        tolua_Error error{};
        if (!(fits<Parameters>(L, I + 1, &error) && ...) || !tolua_isnoobj(L, sizeof...(I) + 1, &error))
            return refuse(L, error);
        if constexpr (std::is_void_v<Result>) {
            std::invoke(Function, take<Parameters>(L, I + 1)...);
            return 0;
        } else {
            push(L, std::invoke(Function, take<Parameters>(L, I + 1)...));
            return 1;
        }
    }
};

template <class Result, class... Parameters>
Signature<Result, Parameters...> signatureOf(Result (*)(Parameters...));
template <class Result, class T, class... Parameters>
Signature<Result, T&, Parameters...> signatureOf(Result (T::*)(Parameters...));
template <class Result, class T, class... Parameters>
Signature<Result, const T&, Parameters...> signatureOf(Result (T::*)(Parameters...) const);

}  // namespace detail

template <auto Function>
int call(lua_State* L)
{
    if constexpr (std::is_class_v<decltype(Function)>)
        return call<+Function>(L);  // of a lambda
    else
        return decltype(detail::signatureOf(Function))::template call<Function>(L);
}

}  // namespace lua
