/*
 * Calls C++ functions for Lua scripts and chooses among overloads by the arguments on the stack.
 * callOverloads tries the rows of a name, first in its own scope and then in the base scopes. Each
 * goes through check, which changes nothing, and the first that fits goes to invoke, which reads
 * the arguments and runs the target. The order matters: read casts without testing and relies on
 * check having accepted the types.
 */
#include "Classes/lua/calls.h"

#include <cstdio>
#include <memory>

#include "Classes/lua/handle_table.h"

// Lua leaves a function without running destructors when it raises an error. So nothing that runs for a
// script here has an object that needs one.

using namespace lua;

namespace {

// Null when the argument fits.
const char* expectedInstead(lua_State* L, int index, const Parameter& parameter, bool isSelf)
{
    const int given = lua_type(L, index);
    switch (parameter.kind) {
        case Parameter::kNumber:
            // Text that reads as a number, such as "12", passes here but not as a kTextId.
            return given == LUA_TNUMBER || lua_isnumber(L, index) ? nullptr : "number";
        case Parameter::kTextId:
            return given == LUA_TNUMBER ? nullptr : "number";
        case Parameter::kBool:
            return given == LUA_TBOOLEAN || given == LUA_TNIL ? nullptr : "boolean";
        case Parameter::kText:
            return given == LUA_TSTRING || given == LUA_TNUMBER || given == LUA_TNIL ? nullptr : "string";
        case Parameter::kUserdata:
            return lua_isuserdata(L, index) || given == LUA_TNIL ? nullptr : "userdata";
        default:
            break;
    }
    // An object that is missing as `self` has an error of its own.
    const bool mayBeNull = isSelf || parameter.kind == Parameter::kPointer;
    const Handle* handle = toHandle(L, index);
    // The handle's type must be the wanted one or derive from it. Nil or a handle without object
    // fits a pointer or `self`, but not another reference.
    const bool fits = handle ? handle->type->isA(*parameter.type) && (mayBeNull || handle->object())
                             : given == LUA_TNIL && mayBeNull;
    return fits ? nullptr : parameter.type->name;
}

Argument read(lua_State* L, int index, Parameter::Kind kind)
{
    Argument argument;
    argument.isGiven = true;
    if (kind == Parameter::kNumber || kind == Parameter::kTextId) {
        argument.number = lua_tonumber(L, index);
    } else if (kind == Parameter::kBool) {
        // Nil counts as a given false here, while for text and objects it clears isGiven.
        argument.number = lua_toboolean(L, index);
    } else if (lua_isnil(L, index)) {
        argument.isGiven = false;
    } else if (kind == Parameter::kText) {
        // Lua owns this text, and a number on the stack is turned into a string in place.
        argument.text = lua_tolstring(L, index, &argument.length);
    } else {
        void* data = lua_touserdata(L, index);
        argument.object = kind == Parameter::kUserdata ? data : static_cast<Handle*>(data)->object();
    }
    return argument;
}

}  // namespace

Mismatch lua::check(lua_State* L, const Row& row, const Function& function, const Type* home)
{
    int index = 1;
    // Here the first slot holds the class table or an object and is no parameter, so the
    // parameters start at 2.
    if (function.isStatic) {
        const Parameter self{Parameter::kReference, false, home};
        if (!lua_istable(L, index) && (!home || expectedInstead(L, index, self, true)))
            return {index, home ? home->name : "table"};
        ++index;
    }
    const int given = lua_gettop(L);
    size_t left = function.parameters.size();
    for (const Parameter& parameter : function.parameters) {
        // Defaults cover the last parameters: of three with one default, the third may be absent,
        // but an absent second has left = 2 > 1 and fails. A nil that is passed counts as given
        // and is checked.
        if (index <= given || (!parameter.isOptional && left > row.defaults.size())) {
            if (const char* expected = expectedInstead(L, index, parameter, home && index == 1))
                return {index, expected};
        }
        ++index;
        --left;
    }
    // One argument too many rules the row out, which keeps overloads of different length apart.
    return index <= given ? Mismatch{index, "[no object]"} : Mismatch{};
}

int lua::invoke(lua_State* L, const Row& row, const Function& function, const char* doing)
{
    union Arguments {
        Arguments() {}  // only those that are needed are set
        Argument at[Function::kMostParameters];
    } arguments;
    const int given = lua_gettop(L);
    const size_t count = function.parameters.size();
    bool lacksObject = function.isStatic && lua_isnil(L, 1);
    for (size_t i = 0; i < count; ++i) {
        const int index = static_cast<int>(i) + 1 + function.isStatic;
        const Parameter::Kind kind = function.parameters[i].kind;
        // Counted from the end to find the default: with three parameters and two defaults, an
        // absent second has left = 2 and takes the first default.
        const size_t left = count - i;
        // In place: a copy would wait for what was just written.
        new (&arguments.at[i]) Argument(index <= given                ? read(L, index, kind)
                                        : left <= row.defaults.size() ? *(row.defaults.end() - left)
                                                                      : Argument());
        lacksObject |= kind == Parameter::kReference && !arguments.at[i].object;
    }
    if (lacksObject)
        return luaL_error(L, "invalid 'self' in %s '%s'", doing, row.name);

    // Outlives the catch block, so that luaL_error jumps only after the exception has been
    // destroyed. Longer messages are cut to 127 characters.
    char failure[128];
    try {
        return function.invoke({L, function.target, arguments.at, function.givesPart});
    } catch (const std::exception& error) {
        snprintf(failure, sizeof failure, "%s", error.what());
    }
    return luaL_error(L, "%s", failure);
}

int lua::callOverloads(lua_State* L, const Entry& called)
{
    const char* name = called.rows.front()->name;
    Mismatch reported;
    for (const Scope* scope = called.home; scope; scope = scope->base()) {
        const Entry* entry = scope == called.home ? &called : scope->find(name);
        // Backwards, so of two rows that both fit the later one wins, and a fit in a derived scope
        // hides those of its bases.
        for (size_t i = entry ? entry->rows.size() : 0; i-- > 0;) {
            const Row& row = *entry->rows[i];
            const Mismatch mismatch = check(L, row, row.binding.function, scope->type);
            if (!mismatch)
                return invoke(L, row, row.binding.function, "function");
            // Base scopes don't change the report. As the rows run backwards, the error finally
            // names what the first row of the called entry expected.
            if (entry == &called)
                reported = mismatch;
        }
    }
    return luaL_error(L, "error in function '%s'.\n     argument #%d is '%s'; '%s' expected.\n", name,
                      reported.index, typeName(L, reported.index), reported.expected);
}
