/*
 * Keeps the roads between scenes as a directed graph with an NPC on each edge, finds the way with
 * the fewest steps through it, and holds some facts on each stage by its scene. Roads and stages
 * are loaded by separate calls, and each load replaces what was there. A search uses the roads
 * alone, so they must be loaded before it.
 */
#include "Classes/world/rules/modes/scene_route.h"

#include <tinyxml2.h>

#include <vector>

#include "Classes/data/data_tables.h"
#include "Classes/data/xml_list.h"
#include "ga/resource/resource.h"
#include "ga/ui/xml_attr.h"

using ga::ui::IntAttr;

SceneRoute& GetSceneRoute()
{
    static SceneRoute route;
    return route;
}

void SceneRoute::LoadWordTrainRoadFile(const char* path)
{
    m_roads.clear();
    tinyxml2::XMLDocument document;
    if (!ga::resource::OpenXMLDocument(path, &document) || !document.RootElement())
        return;
    forEachChild(document.RootElement(), "MAPID", [this](const tinyxml2::XMLElement* from) {
        forEachChild(from, "TOMAPID", [&](const tinyxml2::XMLElement* to) {
            AddFromScene2SceneInfo(IntAttr(from, "id"), IntAttr(to, "id"),
                                   ga::ui::Attr(to, "trainnpcorinam"));
        });
    });
}

void SceneRoute::AddFromScene2SceneInfo(int from, int to, const std::string& npc)
{
    // Checked before the map is touched, so a road without an NPC or a valid scene doesn't even
    // leave an empty departure behind.
    if (from > 0 && to > 0 && !npc.empty())
        m_roads[from].try_emplace(to, npc);
}

void SceneRoute::GetSceneToScenePath(int from, int to, Path& result) const
{
    result.clear();
    // For a search in breadth: each scene reached, with the one it was first reached from. It also
    // marks what has been visited. The start points to itself, so the loop doesn't run when from
    // equals to.
    std::map<int, int> reachedFrom{{from, from}};
    std::vector<int> scenes{from};
    // By index, because push_back may move the vector's elements while it is being walked through.
    for (size_t i = 0; i < scenes.size() && !reachedFrom.contains(to); ++i) {
        const auto roads = m_roads.find(scenes[i]);
        if (roads == m_roads.end())
            continue;
        for (const auto& [next, npc] : roads->second)
            if (reachedFrom.try_emplace(next, roads->first).second)
                scenes.push_back(next);
    }
    if (!reachedFrom.contains(to))
        return;
    // Goes back from the goal: with roads 1 to 2 and 2 to 5, it stores the step leaving 2, then
    // the one leaving 1. No scene is left twice, so the keys can't clash.
    for (int scene = to; scene != from; scene = reachedFrom[scene]) {
        const int before = reachedFrom[scene];
        result[before] = {before, scene, m_roads.at(before).at(scene)};
    }
}

void SceneRoute::LoadSceneIdSimpleInfo()
{
    m_stages.clear();
    const zConfigTable* table = GetCustomsPassInformationTable();
    if (!table)
        return;
    for (const zConfigTable::Row row : table->rows()) {
        const char* key = row.key();
        tagSceneIdToSimpleInfo stage{.sceneId = ga::math::str2int32(key),
                                     .chapter = table->cellToInt32(key, "INCHAPTER"),
                                     .transferNpc = table->cell(key, "TRAIN_NPC"),
                                     .difficulty = table->cellToInt32(key, "DIFFICULTY"),
                                     .isHard = table->cellToInt32(key, "SCENEDIFFICULTY") >= 1};
        if (stage.isHard)
            stage.preSceneId = table->cellToInt32(key, "PRESCENEID");
        // The stage before a hard one is taken to be in the same chapter; without one, both fields
        // stay 0.
        if (stage.preSceneId > 0)
            stage.preChapter = stage.chapter;
        m_stages[stage.sceneId] = stage;
    }
}
