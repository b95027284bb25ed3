/*
 * Reads the scenes of the launched world into a map and answers lookups from it. loadScenes() has
 * to run first: until then factsOf() returns only defaults, and townAt() falls back on kFirstTown.
 * Loading again replaces the former scenes.
 */
#include "host/server/scenes.h"

#include <map>

#include "Classes/data/xml_list.h"
#include "Classes/world/scene/scene_types.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int kSharedScene = 1;  // the type of a town

std::map<int, SceneFacts> g_scenes;  // by id

}  // namespace

void loadScenes()
{
    const std::vector<uint8_t> file = readTable("data/sceneconfig.xml");
    tinyxml2::XMLDocument document;
    document.Parse(reinterpret_cast<const char*>(file.data()), file.size());
    g_scenes.clear();
    forEachChild(document.RootElement(), "Scene", [](const tinyxml2::XMLElement* scene) {
        g_scenes[scene->IntAttribute("id")] = {.chapter = scene->IntAttribute("mapid"),
                                               .isTown = scene->IntAttribute("SceneType") == kSharedScene,
                                               .lowestLevel = scene->IntAttribute("restrictionlevel")};
    });
}

SceneFacts factsOf(int scene)
{
    const auto found = g_scenes.find(scene);
    return found == g_scenes.end() ? SceneFacts{} : found->second;
}

int townAt(unsigned place)
{
    // Stands if the world has no town at all.
    int town = scene_id::kFirstTown;
    for (const auto& [id, facts] : g_scenes) {
        if (!facts.isTown)
            continue;
        // Noted before the count is checked, so that the last town remains when place is too high.
        // With two towns, place 0 gives the first, and 1 or anything above it the second.
        town = id;
        if (place-- == 0)
            break;
    }
    return town;
}

}  // namespace host
