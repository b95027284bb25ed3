/*
 * Holds the current WorldUi; while none is set, a do-nothing one answers.
 */
#include "Classes/world/world_ui.h"

#include <utility>

namespace {

WorldUi* g_ui = nullptr;

}  // namespace

WorldUi& GetWorldUi()
{
    static WorldUi none;
    return g_ui ? *g_ui : none;
}

WorldUi* SetWorldUi(WorldUi* ui)
{
    return std::exchange(g_ui, ui);
}
