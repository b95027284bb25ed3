/*
 * Fills two Lua packages from one list of areas on first use, and opens either of them in a Lua
 * state.
 */
#include "Classes/lua/packages.h"

#include "Classes/lua/package.h"

#define AREA(bind) void bind(lua::Package&);
#define INTERFACE_AREA AREA
#include "Classes/script/areas.inc"
#undef AREA
#undef INTERFACE_AREA

namespace {

struct Packages {
    Packages()
    {
// The second expansion of the list makes calls instead of declarations: an AREA goes into both
// packages, an INTERFACE_AREA into interface alone.
#define AREA(bind) bind(scene), bind(interface);
#define INTERFACE_AREA(bind) bind(interface);
#include "Classes/script/areas.inc"
    }

    lua::Package scene;
    lua::Package interface;
};

// Never destroyed: scripts run until the program has ended.
const Packages& packages()
{
    static const Packages& packages = *new Packages;
    return packages;
}

}  // namespace

int tolua_LuaScene_open(lua_State* L)
{
    packages().scene.open(L);
    return 1;
}

int tolua_LuaInterface_open(lua_State* L)
{
    packages().interface.open(L);
    return 1;
}
