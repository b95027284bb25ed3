/*
 * Collects the objects given up during a pass and frees them together once the outermost pass
 * ends.
 */
#include "Classes/world/objects/world_pass.h"

#include <vector>

#include "Classes/world/objects/game_object.h"

namespace {
std::vector<std::unique_ptr<CGameObject>> g_doomed;
}

void WorldPass::Destroy(std::unique_ptr<CGameObject> object)
{
    // Without a pass the object dies with the parameter.
    if (!object || !IsRunning())
        return;
    g_doomed.push_back(std::move(object));
    s_hasDoomed = true;
}

void WorldPass::destroyDoomed()
{
    // Destructors may run passes of their own.
    s_hasDoomed = false;
    // Swapped out first, so that a nested pass can fill g_doomed while these die.
    std::vector<std::unique_ptr<CGameObject>> doomed;
    doomed.swap(g_doomed);
}
