// All that one kind of script sees of the game. script/binding.h tells how its rows are written.
//
// A package is built once and serves any number of states. A state binds a name when it first uses it, so
// that opening costs the same however many rows there are.
#pragma once

#include <initializer_list>
#include <memory>
#include <span>
#include <stdexcept>

#include "Classes/lua/lua_values.h"

namespace lua {

struct Parameter {
    enum Kind : uint8_t { kNumber, kBool, kText, kPointer, kReference, kUserdata, kTextId };
    Kind kind;
    bool isOptional = false;
    const Type* type = nullptr;  // of a pointer or a reference

    constexpr bool mayBeNull() const { return kind == kText || kind == kPointer || kind == kUserdata; }
};

// What a script gave for a parameter, or a row in its place.
struct Argument {
    constexpr Argument() = default;
    constexpr Argument(std::nullptr_t) {}
    constexpr Argument(bool value) : number(value), isGiven(true), kind(Parameter::kBool) {}
    template <Number T>
    constexpr Argument(T value)
        : number(static_cast<lua_Number>(value)), isGiven(true), kind(Parameter::kNumber)
    {
    }
    constexpr Argument(const char* value)
        : text(value), length(__builtin_strlen(value)), isGiven(true), kind(Parameter::kText)
    {
    }

    lua_Number number = 0;
    const char* text = "";
    size_t length = 0;
    void* object = nullptr;
    bool isGiven = false;
    Parameter::Kind kind = Parameter::kPointer;  // of what a row gives
};

struct Call {
    lua_State* L;
    const void* target;  // the pointer to the function or method
    const Argument* arguments;
    bool givesPart;

    // Pushes an object that the function gave without giving it away.
    void pushBorrowed(Object object) const;
};

struct Function {
    static constexpr size_t kMostParameters = 24;

    // One for all functions of a signature. Gives the number of results.
    int (*invoke)(const Call&) = nullptr;
    const void* target = nullptr;
    std::span<const Parameter> parameters = {};
    bool isStatic = false;   // the class table or an object comes first, and is not passed on
    bool givesPart = false;  // the result belongs to the first argument, wherever it lies
};

// What a name stands for: a function, a variable of objects, or a constant.
struct Binding {
    constexpr Binding(const Function& function, const Function* setter = nullptr)
        : function(function), setter(setter)
    {
    }
    template <Number T>
    constexpr Binding(T constant) : constant(static_cast<lua_Number>(constant))
    {
    }

    Function function;  // of a variable, the getter
    const Function* setter = nullptr;
    lua_Number constant = 0;
};

// Whether these can stand for the last parameters. A wrong one would be read as 0 or "".
constexpr bool fit(std::initializer_list<Argument> defaults, const Function& function)
{
    return defaults.size() <= function.parameters.size() &&
           std::ranges::equal(defaults, function.parameters.last(defaults.size()),
                              [](const Argument& value, const Parameter& parameter) {
                                  return value.isGiven ? value.kind == parameter.kind : parameter.mayBeNull();
                              });
}

struct Row {
    const char* name;
    Binding binding;
    std::initializer_list<Argument> defaults = {};  // of the last parameters
    // So that a row whose defaults don't fit is no constant, and doesn't compile.
    bool isSound = fit(defaults, binding.function) ? true : throw std::invalid_argument(name);
};

struct Scope;

// Rows are not copied, and must last.
class Package {
public:
    Package();
    ~Package();

    void addGlobals(std::span<const Row> rows);
    // "ga.graphics"
    void addModule(std::string_view path, std::span<const Row> rows);

    // `path` is where scripts find the class table: "CShape", "ga.ui.Button"; "" for nowhere.
    template <class T, class Base = void>
    void addClass(std::string_view path, std::span<const Row> rows = {})
    {
        kType<T>->size = sizeof(T);
        if constexpr (!std::is_void_v<Base>) {
            static_assert(std::is_base_of_v<Base, T>);
            setBase(*kType<T>, *kType<Base>);
            if constexpr (std::is_polymorphic_v<Base>)
                kType<T>->holds = [](void* object) { return !!dynamic_cast<T*>(static_cast<Base*>(object)); };
        }
        addClass(*kType<T>, path, rows);
    }
    // More rows for a class that another area adds, before or after.
    template <class T>
    void addMembers(std::span<const Row> rows)
    {
        addClass(*kType<T>, "", rows);
    }
    // For a class that is only declared. The first base that a class is given holds.
    static void setBase(Type& type, Type& base);

    // The package must outlive the state.
    void open(lua_State* L) const;

private:
    void addClass(const Type& type, std::string_view path, std::span<const Row> rows);

    const std::unique_ptr<Scope> m_globals;
};

// A global of the script or of its package; nil when there is none. Raises no error, though the script's own
// metatable of the globals may be asked.
void pushGlobal(lua_State* L, const char* name);
bool isBoundFunction(lua_State* L, int index);
// That of all handles of a class. One that the state's package lacks has no members.
void pushMetatable(lua_State* L, const Type& type);

}  // namespace lua
