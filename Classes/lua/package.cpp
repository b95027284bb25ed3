#include "Classes/lua/package.h"

#include "Classes/lua/calls.h"
#include "Classes/lua/handle_table.h"

// Lua leaves a function without running destructors when it raises an error. So nothing that runs for a
// script here has an object that needs one.

using namespace lua;

namespace {

// Its address is the key of a state's global scope.
char s_packageKey;

// The name under which an array's elements are a variable.
constexpr std::string_view kElements = "[]";

void pushPointer(lua_State* L, const void* pointer)
{
    lua_pushlightuserdata(L, const_cast<void*>(pointer));
}

template <class T>
const T* upvalue(lua_State* L, int number)
{
    return static_cast<const T*>(lua_touserdata(L, lua_upvalueindex(number)));
}

// Null in a state without a package.
const Scope* globalsOf(lua_State* L)
{
    pushPointer(L, &s_packageKey);
    lua_rawget(L, LUA_REGISTRYINDEX);
    const auto* globals = static_cast<const Scope*>(lua_touserdata(L, -1));
    lua_pop(L, 1);
    return globals;
}

// "" for a key that is no text.
std::string_view nameAt(lua_State* L, int index)
{
    size_t length = 0;
    const char* name = lua_type(L, index) == LUA_TSTRING ? lua_tolstring(L, index, &length) : "";
    return {name, length};
}

int callBound(lua_State* L)
{
    return callOverloads(L, *upvalue<Entry>(L, 1));
}

// Tables

void pushClassTable(lua_State* L, const Type& type)
{
    pushMetatable(L, type);
    lua_getfield(L, -1, "__metatable");
    lua_remove(L, -2);
}

void makeLazy(lua_State* L, const Scope& scope);

void pushEntry(lua_State* L, const Entry& entry)
{
    if (entry.inner && entry.inner->type) {
        pushClassTable(L, *entry.inner->type);
    } else if (entry.inner) {
        lua_newtable(L);
        makeLazy(L, *entry.inner);
    } else if (const Binding& binding = entry.rows.back()->binding; !binding.function.invoke) {
        lua_pushnumber(L, binding.constant);
    } else {
        pushPointer(L, &entry);
        lua_pushcclosure(L, callBound, 1);
    }
}

// Keeps the value on top of the stack in a table, and leaves it there.
void remember(lua_State* L, int table, std::string_view name)
{
    push(L, name);
    lua_pushvalue(L, -2);
    lua_rawset(L, table);
}

// The `__index` of the global table and of modules.
int bindName(lua_State* L)
{
    luaL_checktype(L, 1, LUA_TTABLE);
    const std::string_view name = nameAt(L, 2);
    const Entry* entry = upvalue<Scope>(L, 1)->find(name);
    if (!entry)
        return 0;
    pushEntry(L, *entry);
    remember(L, 1, name);
    return 1;
}

// Of the table on top of the stack.
void makeLazy(lua_State* L, const Scope& scope)
{
    lua_createtable(L, 0, 1);
    pushPointer(L, &scope);
    lua_pushcclosure(L, bindName, 1);
    lua_setfield(L, -2, "__index");
    lua_setmetatable(L, -2);
}

// Classes. A class table holds only what the script puts there. What was found among the rows of the class
// and its bases is kept beside it, until the script gives any class a member of that name.

// Nil before the state has the class.
void pushFound(lua_State* L, const Scope& scope)
{
    pushPointer(L, &scope);
    lua_rawget(L, LUA_REGISTRYINDEX);
}

// Whether the table on top of the stack has the key at 2. The value takes the table's place.
bool lookUp(lua_State* L)
{
    lua_pushvalue(L, 2);
    lua_rawget(L, -2);
    lua_remove(L, -2);
    return !lua_isnil(L, -1);
}

int getOfClass(lua_State* L)
{
    lua_settop(L, 2);
    const Scope& scope = *upvalue<Scope>(L, 1);
    pushFound(L, scope);
    const int found = lua_gettop(L);
    lua_pushvalue(L, found);
    if (lookUp(L))
        return 1;

    const std::string_view name = nameAt(L, 2);
    if (const Entry* entry = scope.find(name)) {
        pushEntry(L, *entry);
    } else if (const Scope* base = scope.base()) {
        pushClassTable(L, *base->type);
        lua_pushvalue(L, 2);
        lua_gettable(L, -2);
        pushFound(L, *base);
        const bool isOfRows = lookUp(L);
        lua_pop(L, 1);
        if (!isOfRows)
            return 1;  // the script's own, which it may change
    } else {
        return 0;
    }
    remember(L, found, name);
    return 1;
}

int setOfClass(lua_State* L)
{
    luaL_checktype(L, 1, LUA_TTABLE);
    lua_settop(L, 3);
    for (const auto& [type, scope] : upvalue<Scope>(L, 1)->root->classes) {
        pushFound(L, scope);
        if (lua_istable(L, -1)) {
            lua_pushnil(L);
            remember(L, 4, nameAt(L, 2));
        }
        lua_settop(L, 3);
    }
    lua_rawset(L, 1);
    return 0;
}

// Of the table on top of the stack.
void makeClass(lua_State* L, const Scope& scope)
{
    pushPointer(L, &scope);
    lua_newtable(L);
    lua_rawset(L, LUA_REGISTRYINDEX);

    lua_createtable(L, 0, 3);
    for (const luaL_Reg& method : {luaL_Reg{"__index", getOfClass}, luaL_Reg{"__newindex", setOfClass}}) {
        pushPointer(L, &scope);
        lua_pushcclosure(L, method.func, 1);
        lua_setfield(L, -2, method.name);
    }
    if (const Entry* constructor = scope.find(".call")) {
        pushEntry(L, *constructor);
        lua_setfield(L, -2, "__call");
    }
    lua_setmetatable(L, -2);
}

// Functions of Lua that would show that globals are bound late. Each knows Lua's own, the global scope and
// the global table.

bool isLazy(lua_State* L, int table)
{
    if (!luaL_getmetafield(L, table, "__index"))
        return false;
    const bool bindsNames = lua_tocfunction(L, -1) == bindName;
    lua_pop(L, 1);
    return bindsNames;
}

bool isAboutLazyGlobals(lua_State* L)
{
    return lua_rawequal(L, 1, lua_upvalueindex(3)) && isLazy(L, 1);
}

// `getmetatable` and `setmetatable`: the globals get all their names, and leave the metatable to the script.
int withAllGlobals(lua_State* L)
{
    if (isAboutLazyGlobals(L)) {
        for (const auto& [name, entry] : upvalue<Scope>(L, 2)->entries) {
            push(L, name);
            lua_gettable(L, 1);
            lua_pop(L, 1);
        }
        lua_pushnil(L);
        lua_setmetatable(L, 1);
    }
    return lua_tocfunction(L, lua_upvalueindex(1))(L);
}

// `rawget`
int withNamedGlobal(lua_State* L)
{
    if (lua_gettop(L) >= 2 && isAboutLazyGlobals(L)) {
        lua_pushvalue(L, 2);
        lua_gettable(L, 1);
        return 1;
    }
    return lua_tocfunction(L, lua_upvalueindex(1))(L);
}

constexpr luaL_Reg kWrapped[] = {
    {"getmetatable", withAllGlobals}, {"setmetatable", withAllGlobals}, {"rawget", withNamedGlobal}};

int getGlobal(lua_State* L)
{
    lua_gettable(L, LUA_GLOBALSINDEX);
    return 1;
}

// Handles. Their metamethods know the class table, its scope if it has one, and what was found there.

// The variable that the key names. Leaves the key on the stack only when it is an index.
const Row* takeVariable(lua_State* L)
{
    const Scope* scope = upvalue<Scope>(L, 2);
    if (!scope)
        return nullptr;
    if (const Row* elements = scope->findVariable(kElements)) {
        if (!lua_isnumber(L, 2))
            luaL_error(L, "invalid type in array indexing.");
        return elements;
    }
    const Row* variable = scope->findVariable(nameAt(L, 2));
    if (variable)
        lua_remove(L, 2);
    return variable;
}

int access(lua_State* L, const Row& variable, const Function& function)
{
    if (const Mismatch mismatch = check(L, variable, function, toHandle(L, 1)->type))
        return luaL_error(L, "invalid type in variable assignment.\n     value is '%s'; '%s' expected.\n",
                          typeName(L, mismatch.index), mismatch.expected);
    return invoke(L, variable, function, "accessing variable");
}

int getMember(lua_State* L)
{
    if (static_cast<const Handle*>(lua_touserdata(L, 1))->hasFields) {
        lua_getfenv(L, 1);
        lua_pushvalue(L, 2);
        lua_gettable(L, -2);
        if (!lua_isnil(L, -1))
            return 1;
    }
    for (const int table : {lua_upvalueindex(3), lua_upvalueindex(1)}) {
        lua_pushvalue(L, 2);
        lua_rawget(L, table);
        if (!lua_isnil(L, -1))
            return 1;
    }
    lua_settop(L, 2);
    if (const Row* variable = takeVariable(L))
        return access(L, *variable, variable->binding.function);
    lua_gettable(L, lua_upvalueindex(1));
    return 1;
}

int setMember(lua_State* L)
{
    if (const Row* variable = takeVariable(L))
        return access(L, *variable, *variable->binding.setter);
    if (!std::exchange(toHandle(L, 1)->hasFields, true)) {
        lua_newtable(L);
        lua_setfenv(L, 1);
    }
    lua_getfenv(L, 1);
    lua_insert(L, 2);
    lua_settable(L, 2);
    return 0;
}

}  // namespace

void Call::pushBorrowed(Object object) const
{
    const Handle* self = toHandle(L, 1);
    const auto liesInSelf = [&] {
        const Type* type = self->type;
        while (type->size == 0 && type->base)  // a class without rows is at least as large as its base
            type = type->base;
        return reinterpret_cast<uintptr_t>(object.address) - reinterpret_cast<uintptr_t>(self->address) <
               type->size;
    };
    if (self && self->life && (givesPart || liesInSelf()))
        pushPart(L, object, *self);
    else
        push(L, object);
}

Package::Package() : m_globals(std::make_unique<Scope>()) {}
Package::~Package() = default;

void Package::addGlobals(std::span<const Row> rows)
{
    m_globals->add(rows);
}

void Package::addModule(std::string_view path, std::span<const Row> rows)
{
    m_globals->module(path).add(rows);
}

void Package::addClass(const Type& type, std::string_view path, std::span<const Row> rows)
{
    Scope& scope = m_globals->classes[&type];
    scope.root = m_globals.get();
    scope.type = &type;
    scope.add(rows);
    if (!path.empty())
        m_globals->at(path).inner = &scope;
}

void Package::setBase(Type& type, Type& base)
{
    if (type.base)
        return;
    type.base = &base;
    type.nextDerived = std::exchange(base.firstDerived, &type);
}

void Package::open(lua_State* L) const
{
    pushPointer(L, &s_packageKey);
    pushPointer(L, m_globals.get());
    lua_rawset(L, LUA_REGISTRYINDEX);

    for (const auto& [name, wrapper] : kWrapped) {
        lua_getglobal(L, name);
        pushPointer(L, m_globals.get());
        lua_pushvalue(L, LUA_GLOBALSINDEX);
        lua_pushcclosure(L, wrapper, 3);
        lua_setglobal(L, name);
    }

    lua_pushvalue(L, LUA_GLOBALSINDEX);
    makeLazy(L, *m_globals);
    lua_pop(L, 1);
}

void lua::pushGlobal(lua_State* L, const char* name)
{
    lua_pushstring(L, name);
    lua_rawget(L, LUA_GLOBALSINDEX);
    if (!lua_isnil(L, -1))
        return;
    const Scope* globals = globalsOf(L);
    if (const Entry* entry = globals ? globals->find(name) : nullptr) {
        lua_pop(L, 1);
        pushEntry(L, *entry);
        remember(L, LUA_GLOBALSINDEX, name);
    } else if (!isLazy(L, LUA_GLOBALSINDEX)) {
        // The script may have given its globals a metatable that finds more of them.
        lua_pop(L, 1);
        lua_pushcfunction(L, getGlobal);
        lua_pushstring(L, name);
        if (lua_pcall(L, 1, 1, 0) != 0) {
            lua_pop(L, 1);
            lua_pushnil(L);
        }
    }
}

bool lua::isBoundFunction(lua_State* L, int index)
{
    return lua_tocfunction(L, index) == callBound;
}

void lua::pushMetatable(lua_State* L, const Type& type)
{
    pushPointer(L, &type);
    lua_rawget(L, LUA_REGISTRYINDEX);
    if (!lua_isnil(L, -1))
        return;
    lua_pop(L, 1);

    const Scope* globals = globalsOf(L);
    const Scope* scope = globals ? globals->ofClass(&type) : nullptr;
    lua_createtable(L, 0, 4);
    if (scope && scope->type != &type) {
        pushClassTable(L, *scope->type);
    } else {
        lua_newtable(L);
        if (scope)
            makeClass(L, *scope);
    }
    for (const luaL_Reg& method : {luaL_Reg{"__index", getMember}, luaL_Reg{"__newindex", setMember}}) {
        lua_pushvalue(L, -1);
        pushPointer(L, scope);
        if (scope)
            pushFound(L, *scope);
        else
            lua_pushvalue(L, -2);
        lua_pushcclosure(L, method.func, 3);
        lua_setfield(L, -3, method.name);
    }
    // Scripts that ask for the metatable get the class table, and never these functions.
    lua_setfield(L, -2, "__metatable");
    lua_pushcfunction(L, collectHandle);
    lua_setfield(L, -2, "__gc");

    pushPointer(L, &type);
    lua_pushvalue(L, -2);
    lua_rawset(L, LUA_REGISTRYINDEX);
}
