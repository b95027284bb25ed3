// What a handle is made of. Only for the code that binds; the game needs handles.h.
#pragma once

#include "Classes/lua/lua_values.h"

namespace lua {

// What the handles of one object and of its parts share, in all scripts.
struct Life {
    void* object;                      // null when it is gone
    void (*destroy)(void*) = nullptr;  // while scripts own it
    int handles = 0;
};

// The only kind of userdata that the game gives to scripts.
struct Handle {
    void* address;
    const Type* type;
    Life* life;      // null once it is collected
    bool hasFields;  // the script hung some on it: they stand in its environment

    // Null when it is gone.
    void* object() const { return life && life->object ? address : nullptr; }
};

// Prepares a state for handles, and gives it the table `tolua`, by which scripts ask about them.
void openHandles(lua_State* L);

// Null when the value is something else.
inline Handle* toHandle(lua_State* L, int index)
{
    void* data = lua_touserdata(L, index);
    return data && lua_objlen(L, index) == sizeof(Handle) ? static_cast<Handle*>(data) : nullptr;
}

// Like `push`, for what is gone when the owner is, and keeps an owner alive that belongs to the script.
void pushPart(lua_State* L, Object part, const Handle& owner);
// The `__gc` of handles.
int collectHandle(lua_State* L);
// The class of a handle, else Lua's name for the type.
const char* typeName(lua_State* L, int index);

}  // namespace lua
