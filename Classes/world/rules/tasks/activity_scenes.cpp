/*
 * Rebuilds a set of (activity, scene) pairs from the activity table and answers lookups from it;
 * before LoadActivityScenes has run, every lookup is false.
 */
#include "Classes/world/rules/tasks/activity_scenes.h"

#include <set>
#include <utility>

#include "Classes/data/data_tables.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::math::str2int32;

namespace {

std::set<std::pair<int, int>> g_activityScenes;

}  // namespace

void LoadActivityScenes()
{
    g_activityScenes.clear();
    const zConfigTable* table = GetActivityInfoTable();
    if (!table)
        return;
    const int column = table->rowIndex("sceneid");
    for (const zConfigTable::Row row : table->rows()) {
        const int activity = str2int32(row.key());
        if (activity <= 0 || !*row[column])
            continue;
        // A cell "101:102" in the row with key 5 gives the pairs (5, 101) and (5, 102).
        for (const std::string& scene : ga::resource::split(row[column], ":"))
            g_activityScenes.emplace(activity, str2int32(scene.c_str()));
    }
}

bool IsMeInActivityScene(int activity, int scene)
{
    return g_activityScenes.contains({activity, scene});
}
