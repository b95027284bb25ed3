/*
 * Reads the tower's formations and floors into two static maps, and finds floors in them. A
 * formation is a numbered list of points, and a stage names the one its monsters stand on, so
 * formations have to be read before floors. Each monster gets a copy of its point, while the
 * figures at a floor's end bring their own coordinates. Loading again replaces all floors.
 */
#include "Classes/data/tower_config.h"

#include <optional>

#include "Classes/data/xml_list.h"
#include "ga/ui/xml_attr.h"

using ga::ui::Attr;
using ga::ui::FloatAttr;
using ga::ui::IntAttr;
using ga::ui::UintAttr;
using tinyxml2::XMLElement;

std::map<int, std::vector<tagTowerConfig::tagfpoint>> tagTowerConfig::m_mapFormation;
std::map<int, tagTowerConfig::tagFloorInfo> tagTowerConfig::m_mapLayerNum2FloorInfo;

namespace {

// 0 for an unknown name.
int showTypeOf(std::string_view name)
{
    // The place in this list is the ShowType, so both must keep the same order: "DELAY_SHOW" is at
    // 3, as in the enum. The empty name fills place 0.
    constexpr std::string_view kNames[] = {"", "CREATE_SHOW", "PRE_SHOW", "DELAY_SHOW", "KILL_SHOW"};
    const auto found = std::ranges::find(kNames, name);
    return found == std::end(kNames) ? 0 : static_cast<int>(found - kNames);
}

void readFormation(const XMLElement* element)
{
    auto& points = tagTowerConfig::m_mapFormation[IntAttr(element, "zhengxing")];
    // A number that comes again replaces the earlier points instead of adding to them.
    points.clear();
    forEachChild(element, "pos", [&](const XMLElement* point) {
        points.push_back({FloatAttr(point, "posx"), FloatAttr(point, "posy")});
    });
}

// Nothing when its kind or its formation is unknown. Monsters beyond the formation's points are left out.
std::optional<tagTowerConfig::tagMonsterStage> readStage(const XMLElement* element)
{
    tagTowerConfig::tagMonsterStage stage{};
    stage.showType = showTypeOf(Attr(element, "showtype"));
    stage.formation = IntAttr(element, "zhengxing");
    const auto formation = tagTowerConfig::m_mapFormation.find(stage.formation);
    // Without its formation a stage would have no places for its monsters, so it is given up
    // before any is read.
    if (stage.showType == 0 || formation == tagTowerConfig::m_mapFormation.end())
        return {};
    // Stages of CREATE_SHOW keep a value of 0, whatever the file says.
    if (stage.showType != tagTowerConfig::CREATE_SHOW)
        stage.showValue = IntAttr(element, "value");
    forEachFrom(element, "monster", [&, &points = formation->second](const XMLElement* monster) {
        // The count so far picks the point: the first monster takes point 0, the second point 1.
        // With 3 points, a fourth monster finds place 3 and is skipped.
        const size_t place = stage.vecMonster.size();
        if (place < points.size())
            stage.vecMonster.push_back({IntAttr(monster, "objid"), UintAttr(monster, "origid"),
                                        points[place].x, points[place].y,
                                        monster->BoolAttribute("sloweffect")});
    });
    return stage;
}

tagTowerConfig::tagFloorInfo readFloor(const XMLElement* element)
{
    tagTowerConfig::tagFloorInfo floor;
    forEachChild(element, "fstart", [&](const XMLElement* start) {
        // A rejected stage gets no entry, so GetFloorSatgeSize doesn't count it. Of two with the
        // same number the later one stays.
        if (auto stage = readStage(start))
            floor.mapStage[IntAttr(start, "stage")] = std::move(*stage);
    });
    // A floor without "fover" passes null here, which forEachFrom takes as an empty list.
    forEachFrom(element->FirstChildElement("fover"), "npc", [&](const XMLElement* npc) {
        floor.vecNpc.push_back({IntAttr(npc, "objid"), UintAttr(npc, "origid"), FloatAttr(npc, "posx"),
                                FloatAttr(npc, "posy"), false});
    });
    return floor;
}

}  // namespace

int LoadTowerConfig()
{
    // Cleared before the file is opened, so a failed load leaves no old floors behind. Pointers
    // from GetFloorInfo end here.
    tagTowerConfig::m_mapLayerNum2FloorInfo.clear();
    tinyxml2::XMLDocument document;
    if (!ga::resource::OpenXMLDocument("data/tower.xml", &document) || !document.RootElement())
        return 0;
    const XMLElement* const root = document.RootElement();
    // Must come before the floors, since readStage drops stages whose formation it can't find.
    forEachChild(root, "postype", readFormation);
    forEachFrom(root, "floorconfig", [](const XMLElement* floor) {
        tagTowerConfig::m_mapLayerNum2FloorInfo[IntAttr(floor, "floor")] = readFloor(floor);
    });
    return 1;
}

const tagTowerConfig::tagFloorInfo* GetFloorInfo(int floor)
{
    const auto found = tagTowerConfig::m_mapLayerNum2FloorInfo.find(floor);
    return found == tagTowerConfig::m_mapLayerNum2FloorInfo.end() ? nullptr : &found->second;
}
