/*
 * Looks up single values for callers that hold just numbers, such as a floor, a stage and an
 * index. In the tower and on the boards a lookup goes step by step from container to element. A
 * step that finds nothing yields a shared empty object, so the steps after it need no checks of
 * their own and end in 0. The table functions instead test the table's pointer first.
 */
#include "Classes/data/table_queries.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/road_map.h"
#include "Classes/data/tower_config.h"

namespace {

// An empty one where there is none.
template <class T>
const T& orEmpty(const T* found)
{
    // One for each type, and static so that the returned reference outlives the call. The braces
    // zero the numbers of structs without initializers, such as tagMonsterStage.
    static const T kEmpty{};
    return found ? *found : kEmpty;
}

template <class T>
const T& at(const std::vector<T>& list, int index)
{
    // The range is checked before the address is taken. In a list of int the empty element is 0.
    return orEmpty(index >= 0 && index < std::ssize(list) ? &list[index] : nullptr);
}

const tagTowerConfig::tagFloorInfo& floorOf(int floor)
{
    return orEmpty(GetFloorInfo(floor));
}

const tagTowerConfig::tagMonsterStage& stageOf(int floor, int stage)
{
    // An unknown floor has an empty map here, so the search just finds no stage.
    const auto& stages = floorOf(floor).mapStage;
    const auto found = stages.find(stage);
    return orEmpty(found == stages.end() ? nullptr : &found->second);
}

const tagRoadMap& boardOf(int scene)
{
    return orEmpty(CRoadMapManager::GetInstance()->GetRoadMap(scene));
}

}  // namespace

int cellNumber(const zConfigTable* table, const zConfigTable::Key& row, std::string_view column)
{
    return table ? table->cellToInt32(row, column) : 0;
}

const char* cellText(const zConfigTable* table, const zConfigTable::Key& row, std::string_view column)
{
    return table ? table->cell(row, column) : "";
}

const char* QueryPropertyValue(std::string_view table, const zConfigTable::Key& row, std::string_view column)
{
    return cellText(celldb(table), row, column);
}

int GetArticleBloodNum(int monster)
{
    return cellNumber(GetMonsterTable(), monster, "NUMOFBLOODBAR");
}

float GetYaoPinRecover(int vip)
{
    const zConfigTable* levels = GetVipListTable();
    return levels ? levels->cellToFloat(vip, "recoveradd") : 0.6f;
}

int GetReliveInfo(int row, std::string_view column)
{
    const zConfigTable* stages = GetCustomsPassInformationTable();
    // The row is tested by itself because a 0 in a cell is a valid answer. A missing table gives
    // -1 too.
    return stages && stages->row(row) ? stages->cellToInt32(row, column) : -1;
}

int GetFloorSatgeSize(int floor)
{
    return static_cast<int>(floorOf(floor).mapStage.size());
}

int GetFloorSatgeType(int floor, int stage)
{
    return stageOf(floor, stage).showType;
}

int GetFloorSatgeValue(int floor, int stage)
{
    return stageOf(floor, stage).showValue;
}

int GetFloorSatgeMonsterNumber(int floor, int stage)
{
    return static_cast<int>(stageOf(floor, stage).vecMonster.size());
}

int GetFloorSatgeMonsterObjectID(int floor, int stage, int index)
{
    return at(stageOf(floor, stage).vecMonster, index).objId;
}

int GetFloorSatgeNpcNumber(int floor)
{
    return static_cast<int>(floorOf(floor).vecNpc.size());
}

int GetFloorSatgeNpcObjectID(int floor, int index)
{
    return at(floorOf(floor).vecNpc, index).objId;
}

int GetRoadCellNum(int scene, int road)
{
    return static_cast<int>(at(boardOf(scene).roads, road).size());
}

int GetRoadCellIndex(int scene, int road, int index)
{
    // An unknown road becomes an empty list, in which no index is in range.
    return at(at(boardOf(scene).roads, road), index);
}

float GetHuntSceneOffsetX(int scene)
{
    return boardOf(scene).offsetx;
}

float GetHuntSceneOffsetY(int scene)
{
    return boardOf(scene).offsety;
}

float GetHuntSceneCellSize(int scene)
{
    // Asks for the board itself, since the result of boardOf doesn't tell a missing board from a
    // real one.
    const tagRoadMap* board = CRoadMapManager::GetInstance()->GetRoadMap(scene);
    return board ? board->cellsize : 2;
}
