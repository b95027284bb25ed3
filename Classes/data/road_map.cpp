/*
 * Reads the boards into one map by scene id, from which GetRoadMap hands out pointers. Lookups
 * find nothing until Init has run, and both Init and Destroy end the life of pointers handed out
 * earlier.
 */
#include "Classes/data/road_map.h"

#include "Classes/data/xml_list.h"
#include "ga/ui/xml_attr.h"

using ga::ui::FloatAttr;
using tinyxml2::XMLElement;

namespace {

tagRoadMap readRoadMap(const XMLElement* element)
{
    tagRoadMap map;
    map.offsetx = FloatAttr(element, "offsetx");
    map.offsety = FloatAttr(element, "offsety");
    map.cellsize = FloatAttr(element, "cellsize");
    forEachFrom(element, "road", [&](const XMLElement* road) {
        map.roads.push_back(integerList(road, "cells"));
        // A cell outside 0 to 1023 stays in its road but gets no flag: 1024 is kept in `roads`,
        // yet isOnRoad(1024) is false.
        for (const int cell : map.roads.back())
            if (cell >= 0 && cell < static_cast<int>(map.cells.size()))
                map.cells[cell] = true;
    });
    return map;
}

}  // namespace

CRoadMapManager* CRoadMapManager::GetInstance()
{
    static CRoadMapManager manager;
    return &manager;
}

int CRoadMapManager::Init()
{
    // Cleared before the file is opened, so a failed read doesn't leave the earlier boards behind.
    Destroy();
    tinyxml2::XMLDocument document;
    if (!ga::resource::OpenXMLDocument("data/roadmap.xml", &document) || !document.RootElement())
        return 0;
    forEachFrom(document.RootElement(), "sceneid", [this](const XMLElement* scene) {
        m_roadMaps[ga::ui::IntAttr(scene, "id")] = readRoadMap(scene);
    });
    return 1;
}

void CRoadMapManager::Destroy()
{
    m_roadMaps.clear();
}

const tagRoadMap* CRoadMapManager::GetRoadMap(int scene) const
{
    const auto found = m_roadMaps.find(scene);
    return found == m_roadMaps.end() ? nullptr : &found->second;
}
