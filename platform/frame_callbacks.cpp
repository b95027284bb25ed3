/*
 * Keeps the callbacks in a map by id; ids count upwards, so they run in the order in which they
 * were added.
 */
#include "platform/frame_callbacks.h"

#include <iterator>
#include <map>
#include <utility>

namespace platform {

namespace {
std::map<int, std::function<void(float)>> g_callbacks;
int g_lastId = 0;
}  // namespace

int addFrameCallback(std::function<void(float)> callback)
{
    g_callbacks.emplace(++g_lastId, std::move(callback));
    return g_lastId;
}

void removeFrameCallback(int id)
{
    g_callbacks.erase(id);
}

void runFrameCallbacks(float seconds)
{
    // A callback added during this run gets a larger id and so waits for the next one.
    const int newest = g_lastId;
    for (auto it = g_callbacks.begin(); it != g_callbacks.end() && it->first <= newest;) {
        const int id = it->first;
        const auto callback = it->second;  // may remove itself
        callback(seconds);
        // Searched anew by id, since the callback may have erased its own entry or the one after
        // it.
        it = g_callbacks.upper_bound(id);
    }
}

}  // namespace platform
