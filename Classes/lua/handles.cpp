/*
 * Gives scripts userdata that stand for game objects and may outlive them. A push looks the
 * address up in the state's weak table and reuses a fitting handle, or makes one of the most
 * derived class that claims the object. Handles of an object and its parts point to one shared
 * `Life`, kept in a map for all states: `forget` empties it when the object dies, and
 * `collectHandle` counts it down and destroys what a script still owns. `openHandles` must run
 * before the first push, since it makes the weak table.
 */
#include "Classes/lua/handles.h"

#include <unordered_map>

#include "Classes/lua/handle_table.h"
#include "Classes/lua/package.h"
#include "ga/ui/lifetime.h"

using namespace lua;

namespace {

// Its address is the key of a state's weak table from addresses to handles.
char s_handlesKey;

// Of the objects that have handles and are not gone. Never destroyed: objects die until the program has
// ended.
std::unordered_map<const void*, Life*>& lives()
{
    static auto& lives = *new std::unordered_map<const void*, Life*>;
    return lives;
}

// A new record counts no handles yet; the caller must add its own, since `collectHandle` frees the
// record by counting down.
Life& lifeOf(void* object)
{
    Life*& life = lives()[object];
    if (!life)
        life = new Life{object};  // its handles own it
    return *life;
}

// Descends into the first derived class whose `holds` accepts the address. A class without `holds`
// is passed over with all below it.
const Type& realType(Object object)
{
    for (const Type* derived = object.type->firstDerived; derived; derived = derived->nextDerived) {
        if (derived->holds && derived->holds(object.address))
            return realType({object.address, derived});
    }
    return *object.type;
}

// Of the handle on top of the stack.
void setType(lua_State* L, Handle& handle, const Type& type)
{
    handle.type = &type;
    pushMetatable(L, type);
    lua_setmetatable(L, -2);
}

void pushHandle(lua_State* L, Object object, const Handle* owner)
{
    if (!object.address) {
        lua_pushnil(L);
        return;
    }
    lua_checkstack(L, LUA_MINSTACK);
    lua_pushlightuserdata(L, &s_handlesKey);
    lua_rawget(L, LUA_REGISTRYINDEX);
    lua_pushlightuserdata(L, object.address);
    lua_rawget(L, -2);

    // A record and its first member share an address, but no handle.
    Handle* known = toHandle(L, -1);
    // A dead handle may still be listed under an address that a new object has taken; it isn't
    // reused, and the new handle replaces it.
    if (known && known->object() && (known->type->isA(*object.type) || object.type->isA(*known->type))) {
        // Pushed as a base before and as a derived class now: retyped in place, so the script
        // keeps its userdata and the fields on it.
        if (!known->type->isA(*object.type))
            setType(L, *known, realType(object));
    } else {
        lua_pop(L, 1);
        auto& handle = *static_cast<Handle*>(lua_newuserdata(L, sizeof(Handle)));
        handle = {object.address, nullptr, owner ? owner->life : &lifeOf(object.address), false};
        // Counted before `setType`, because with the metatable on, `__gc` may count it down.
        ++handle.life->handles;
        setType(L, handle, realType(object));
        lua_pushlightuserdata(L, object.address);
        lua_pushvalue(L, -2);
        lua_rawset(L, -4);
    }
    lua_remove(L, -2);
}

// The table `tolua`

int typeOfValue(lua_State* L)
{
    lua_pushstring(L, typeName(L, 1));
    return 1;
}

// A handle has its real class already, so all that is left of a cast is the question.
int cast(lua_State* L)
{
    std::string_view name = luaL_checkstring(L, 2);
    if (constexpr std::string_view kConst = "const "; name.starts_with(kConst))
        name.remove_prefix(kConst.size());
    const Handle* handle = toHandle(L, 1);
    const Type* type = handle && handle->object() ? handle->type : nullptr;
    while (type && type->name != name)
        type = type->base;
    // Not before the loop: `name` points into the string at index 2, which this drops.
    lua_settop(L, 1);
    if (!type)
        lua_pushnil(L);
    return 1;
}

int getFields(lua_State* L)
{
    const Handle* handle = toHandle(L, 1);
    // Lua gives a new userdata some environment anyway, so the flag must tell whether it holds
    // fields.
    if (!handle || !handle->hasFields)
        return 0;
    lua_getfenv(L, 1);
    return 1;
}

int setFields(lua_State* L)
{
    Handle* handle = toHandle(L, 1);
    luaL_argcheck(L, handle, 1, "userdata expected");
    lua_settop(L, 2);
    if ((handle->hasFields = lua_istable(L, 2)))
        lua_setfenv(L, 1);
    return 0;
}

// Who owns an object, and what it is, is not for scripts to say.
int ignore(lua_State*)
{
    return 0;
}

constexpr luaL_Reg kQuestions[] = {
    {"type", typeOfValue},     {"cast", cast},
    {"getpeer", getFields},    {"setpeer", setFields},
    {"takeownership", ignore}, {"releaseownership", ignore},
    {"inherit", ignore},       {nullptr, nullptr},
};

}  // namespace

void lua::openHandles(lua_State* L)
{
    ga::ui::g_onDestroyed = forget;

    lua_pushlightuserdata(L, &s_handlesKey);
    lua_newtable(L);
    lua_createtable(L, 0, 1);
    lua_pushliteral(L, "v");
    lua_setfield(L, -2, "__mode");
    lua_setmetatable(L, -2);
    lua_rawset(L, LUA_REGISTRYINDEX);

    luaL_register(L, "tolua", kQuestions);
    lua_pop(L, 1);
}

void lua::push(lua_State* L, Object object)
{
    pushHandle(L, object, nullptr);
}

void lua::pushPart(lua_State* L, Object part, const Handle& owner)
{
    pushHandle(L, part, &owner);
}

void lua::pushOwned(lua_State* L, Object object, void (*destroy)(void*))
{
    push(L, object);
    if (const Handle* handle = toHandle(L, -1))
        handle->life->destroy = destroy;
}

int lua::collectHandle(lua_State* L)
{
    Life* life = std::exchange(toHandle(L, 1)->life, nullptr);
    if (!life || --life->handles > 0)
        return 0;
    // Copied because `forget` clears `destroy`. The object goes last, so a `forget` from its
    // destructor finds nothing. With two handles the count goes 2, 1, 0, and this runs at 0.
    const Life last = *life;
    forget(last.object);
    delete life;
    if (last.destroy)
        last.destroy(last.object);
    return 0;
}

const char* lua::typeName(lua_State* L, int index)
{
    if (const Handle* handle = toHandle(L, index))
        return handle->type->name;
    return lua_isnone(L, index) ? "[no object]" : luaL_typename(L, index);
}

// The record outlives its map entry until the last handle is collected; with `destroy` cleared,
// that won't destroy the object again.
void lua::forget(const void* object)
{
    if (const auto entry = lives().extract(object)) {
        entry.mapped()->object = nullptr;
        entry.mapped()->destroy = nullptr;
    }
}

bool lua::disown(const void* object)
{
    const auto found = lives().find(object);
    return found != lives().end() && std::exchange(found->second->destroy, nullptr);
}
