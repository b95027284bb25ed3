// Makes functions and classes of the game known to scripts, one row a name. Types are taken from the C++
// declarations. An area's file has its rows and one function, which areas.inc names:
//
//     using namespace lua;
//     constexpr Row kShape[] = {
//         {"GetHP", call<&CShape::GetHP>},
//         {"AddBuffer", call<&CShape::AddBuffer>, {0, 0}},         // the last two may be left out
//         {"SetVel", call<pick<float, float>(&CShape::SetVel)>},   // one of several
//         {"IsBig", call<[](const CShape& shape) { return shape.GetScale() > 2; }>},
//         {"GetLevel", getter<&CShape::m_level>},                  // and setter<>
//         {"m_vScale", field<&CShape::m_vScale>},                  // shape.m_vScale = ...
//         {"GetInstance", staticCall<&CShape::GetInstance>},       // CShape:GetInstance()
//         {"new", constructor<CShape, int>},                       // also new_local and CShape(7)
//         {"delete", destructor<CShape>},
//     };
//     constexpr Row kGlobals[] = {{"EnterScene", call<EnterScene>, {0}}, {"SHAPE_DOWN", SHAPE_DOWN}};
//
//     void bindShapes(Package& package)
//     {
//         package.addClass<CShape, CGameObject>("CShape", kShape);
//         package.addGlobals(kGlobals);
//     }
//
// Parameters
//   number, enum      a number or a text that is one. A negative one is 0 to an unsigned parameter
//   TextId            a number and no text: for a row behind one that takes texts
//   bool              a boolean; nil is false
//   text              a text or a number; nil is "". Only std::string_view goes on behind a zero
//   T*                an object of that class or a derived one; null for nil and for one that is gone
//   T&, T             the same, but never null. In a class, the first is the object whose method is called
//   int&, string&...  in and out: the value after the call is one more result
//   std::optional<>   empty when left out, a text also for nil. A row gives any other default; one that
//                     doesn't fit its parameter doesn't compile
// Results
//   T*, T&            the object itself. One that lies inside the method's object is gone with that; so is
//                     the result of a `part<>` row. Others need lua::forget (lua/handles.h)
//   T, const T&       a copy that belongs to the script, as does a std::unique_ptr<T>
//   std::optional<>   nil when empty. Mind that 0 is true in Lua: a yes or no must be a bool
//
// Other arguments, or too many, raise an error in the script, and so does a std::exception. Of several rows
// with one name the last that takes the arguments is called, then those of the base class. A class without
// rows is a handle to pass on. A member that a class has from a base needs that base among the class's bases
// here. Rows that only forward to a screen: page_binding.h.
#pragma once

#include <optional>
#include <stdexcept>
#include <utility>

#include "Classes/lua/handles.h"
#include "Classes/lua/package.h"

namespace lua {

struct TextId {
    int id;
};

namespace detail {

template <class T>
inline constexpr bool kIsOptional = false;
template <class T>
inline constexpr bool kIsOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool kIsUnique = false;
template <class T>
inline constexpr bool kIsUnique<std::unique_ptr<T>> = true;

template <class T>
concept Text =
    std::is_same_v<T, const char*> || std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view>;
template <class T>
concept Plain = Number<T> || std::is_same_v<T, bool> || Text<T>;
template <class P>
concept InOut = std::is_lvalue_reference_v<P> && Plain<std::remove_reference_t<P>> &&
    !std::is_const_v<std::remove_reference_t<P>>;

template <class P>
constexpr Parameter describe()
{
    using T = std::remove_cvref_t<P>;
    if constexpr (kIsOptional<T>) {
        Parameter parameter = describe<typename T::value_type>();
        parameter.isOptional = true;
        return parameter;
    } else if constexpr (Plain<T>) {
        return {Number<T> ? Parameter::kNumber : Text<T> ? Parameter::kText : Parameter::kBool};
    } else if constexpr (std::is_same_v<T, TextId>) {
        return {Parameter::kTextId};
    } else if constexpr (std::is_same_v<T, void*>) {
        return {Parameter::kUserdata};
    } else if constexpr (std::is_pointer_v<T>) {
        static_assert(std::is_class_v<std::remove_pointer_t<T>>, "take a reference to a number, or a text");
        return {Parameter::kPointer, false, kType<std::remove_pointer_t<T>>};
    } else {
        return {Parameter::kReference, false, kType<T>};
    }
}

// `T` has neither const nor reference.
template <class T>
decltype(auto) take(const Argument& argument)
{
    if constexpr (kIsOptional<T>)
        return argument.isGiven ? T(take<typename T::value_type>(argument)) : T();
    else if constexpr (std::is_same_v<T, bool>)
        return argument.number != 0;
    else if constexpr (Number<T>)
        return toNumber<T>(argument.number);
    else if constexpr (std::is_same_v<T, TextId>)
        return T{toNumber<int>(argument.number)};
    else if constexpr (std::is_same_v<T, std::string_view>)
        return T(argument.text, argument.length);
    else if constexpr (Text<T>)
        return T(argument.text);
    else if constexpr (std::is_pointer_v<T>)
        return static_cast<T>(argument.object);
    else
        return *static_cast<T*>(argument.object);
}

// `R` is the type as the function declares it.
template <class R>
void give(const Call& call, R&& result)
{
    using T = std::remove_cvref_t<R>;
    if constexpr (kIsOptional<T>) {
        if (result)
            give<typename T::value_type>(call, typename T::value_type(*result));
        else
            lua_pushnil(call.L);
    } else if constexpr (Plain<T> || std::is_same_v<T, char*> || std::is_same_v<T, Object>) {
        push(call.L, result);
    } else if constexpr (std::is_same_v<T, void*>) {
        lua_pushlightuserdata(call.L, result);
    } else if constexpr (std::is_pointer_v<T>) {
        static_assert(std::is_class_v<std::remove_pointer_t<T>>);
        call.pushBorrowed(
            {const_cast<void*>(static_cast<const void*>(result)), kType<std::remove_pointer_t<T>>});
    } else if constexpr (kIsUnique<T>) {
        using Owned = typename T::element_type;
        pushOwned(call.L, {result.release(), kType<Owned>},
                  [](void* object) { delete static_cast<Owned*>(object); });
    } else if constexpr (std::is_same_v<R, T&>) {
        call.pushBorrowed({&result, kType<T>});
    } else if constexpr (std::is_polymorphic_v<T> && std::is_reference_v<R>) {
        give<const T*>(call, &result);
    } else {
        pushOwned(call.L, {new T(std::forward<R>(result)), kType<T>},
                  [](void* object) { delete static_cast<T*>(object); });
    }
}

// An argument while the call lasts.
template <size_t I, class P>
struct Slot {
    decltype(take<std::remove_cvref_t<P>>(std::declval<const Argument&>())) value;
};

template <class Pointer, class Indexes, class R, class... P>
struct Invoker;
template <class Pointer, size_t... I, class R, class... P>
struct Invoker<Pointer, std::index_sequence<I...>, R, P...> {
    static_assert(sizeof...(P) <= Function::kMostParameters);
    static constexpr Parameter kParameters[] = {describe<P>()..., {}};
    static constexpr size_t kCount = sizeof...(P);

    struct Slots : Slot<I, P>... {};

    template <class Self, class... Rest>
    static R onFirst(Pointer method, Self& self, Rest&... rest)
    {
        return (self.*method)(rest...);
    }

    static R run(Pointer target, [[maybe_unused]] Slots& slots)
    {
        if constexpr (std::is_member_pointer_v<Pointer>)
            return onFirst(target, static_cast<Slot<I, P>&>(slots).value...);
        else
            return target(static_cast<Slot<I, P>&>(slots).value...);
    }

    template <size_t J, class Q>
    static void giveBack([[maybe_unused]] lua_State* L, [[maybe_unused]] const Slot<J, Q>& slot)
    {
        if constexpr (InOut<Q>)
            push(L, slot.value);
    }

    static int invoke(const Call& call)
    {
        const Pointer target = *static_cast<const Pointer*>(call.target);
        Slots slots{{take<std::remove_cvref_t<P>>(call.arguments[I])}...};
        if constexpr (std::is_void_v<R>)
            run(target, slots);
        else
            give<R>(call, run(target, slots));
        if constexpr ((InOut<P> || ...))
            (giveBack<I, P>(call.L, slots), ...);
        return (int{!std::is_void_v<R>} + ... + int{InOut<P>});
    }
};

template <class Pointer, class R, class... P>
using InvokerOf = Invoker<Pointer, std::index_sequence_for<P...>, R, P...>;
template <class Pointer, class R, class... P>
InvokerOf<Pointer, R, P...> invokerOf(R (*)(P...));
template <class Pointer, class R, class T, class... P>
InvokerOf<Pointer, R, T&, P...> invokerOf(R (T::*)(P...));
template <class Pointer, class R, class T, class... P>
InvokerOf<Pointer, R, T&, P...> invokerOf(R (T::*)(P...) const);

template <class F>
constexpr auto pointerTo(F function)
{
    if constexpr (std::is_class_v<F>)
        return +function;  // of a lambda
    else
        return function;
}

template <auto F>
inline constexpr auto kTarget = pointerTo(F);

template <class Pointer>
constexpr Function functionAt(const Pointer& target, bool isStatic = false, bool givesPart = false)
{
    using Signature = decltype(invokerOf<Pointer>(target));
    return {Signature::invoke, &target, {Signature::kParameters, Signature::kCount}, isStatic, givesPart};
}

template <auto Member, class Pointer = decltype(Member)>
struct Access;
template <auto Member, class T, class M>
struct Access<Member, M T::*> {
    static M& get(T& object) { return object.*Member; }
    static void set(T& object, const M& value)
    {
        if constexpr (std::is_array_v<M>)
            std::ranges::copy(value, object.*Member);
        else
            object.*Member = value;
    }
};
// A text of fixed size is cut.
template <auto Member, class T, size_t N>
struct Access<Member, char (T::*)[N]> {
    static std::string_view get(T& object)
    {
        const std::string_view all(object.*Member, N);
        return all.substr(0, all.find('\0'));
    }
    static void set(T& object, const char* text)
    {
        (object.*Member)[std::string_view(text).copy(object.*Member, N - 1)] = 0;
    }
};
template <auto Variable, class M>
struct Access<Variable, M*> {
    static M& get() { return *Variable; }
    static void set(const M& value) { *Variable = value; }
};

template <class Array>
struct Elements {
    static auto& get(Array& array, int index)
    {
        if (index < 0 || index >= std::ssize(array))
            throw std::out_of_range("array indexing out of range.");
        return array[index];
    }
    using Element = std::remove_reference_t<decltype(std::declval<Array&>()[0])>;
    static void set(Array& array, int index, const Element& value) { get(array, index) = value; }
};

template <class T, class... P>
std::unique_ptr<T> make(P... arguments)
{
    return std::unique_ptr<T>(new T{arguments...});
}

template <class T>
void destroy(T& object)
{
    if (const std::unique_ptr<T> owned = takeFromScript(&object))
        forget(&object);
}

template <class... P>
void ignore(P...)
{
}

template <class... P>
struct Pick {
    template <class R>
    constexpr auto operator()(R (*function)(P...)) const
    {
        return function;
    }
    template <class R, class T>
    constexpr auto operator()(R (T::*method)(P...)) const
    {
        return method;
    }
    template <class R, class T>
    constexpr auto operator()(R (T::*method)(P...) const) const
    {
        return method;
    }
};

}  // namespace detail

// A function, a method or a lambda.
template <auto F>
inline constexpr Function call = detail::functionAt(detail::kTarget<F>);
// In a class, a function that needs no object: `CShape:F(...)` and `shape:F(...)` both call F(...).
template <auto F>
inline constexpr Function staticCall = detail::functionAt(detail::kTarget<F>, true);
// A method whose result its object keeps elsewhere, in a container for one.
template <auto F>
inline constexpr Function part = detail::functionAt(detail::kTarget<F>, false, true);
// The one of several functions of a name that has these parameters.
template <class... P>
inline constexpr detail::Pick<P...> pick;
// Takes these arguments and does nothing.
template <class... P>
inline constexpr Function nothing = call<&detail::ignore<P...>>;

// Functions that read and write a data member, or a global variable.
template <auto Member>
inline constexpr Function getter = call<&detail::Access<Member>::get>;
template <auto Member>
inline constexpr Function setter = call<&detail::Access<Member>::set>;

// A variable of objects: a data member, or two functions that take the object.
template <auto Member>
inline constexpr Binding field{getter<Member>, &setter<Member>};
template <auto Get, auto Set>
inline constexpr Binding property{call<Get>, &call<Set>};
// The rows of an array that is a field, counted from 0: addClass<kmVec2[5]>("", kArray<kmVec2[5]>).
template <class Array>
inline constexpr Row kArray[] = {
    {"[]", property<&detail::Elements<Array>::get, &detail::Elements<Array>::set>, {}}};

// The script owns what it makes, until the game takes it (lua::takeFromScript), and deletes nothing else.
template <class T, class... P>
inline constexpr Function constructor = staticCall<&detail::make<T, P...>>;
template <class T>
inline constexpr Function destructor = call<&detail::destroy<T>>;

}  // namespace lua
