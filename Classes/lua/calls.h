// How the call of a script reaches a bound function: whether its arguments fit, and which overload takes
// them.
#pragma once

#include "Classes/lua/scope.h"

namespace lua {

// The argument that a function doesn't take.
struct Mismatch {
    int index = 0;
    const char* expected = nullptr;
    explicit operator bool() const { return index != 0; }
};
Mismatch check(lua_State* L, const Row& row, const Function& function, const Type* home);
// With arguments that `check` has let through. `doing` is for the error: "function".
int invoke(lua_State* L, const Row& row, const Function& function, const char* doing);
// The first overload that takes the arguments, those of the bases among them; else an error.
int callOverloads(lua_State* L, const Entry& called);

}  // namespace lua
