// Single values of the tables, the tower and the treasure hunts' boards. What isn't there is 0 or "", unless
// it says otherwise; indexes count from 0.
#pragma once

#include "Classes/data/config_db.h"

// Also for a table that is missing.
int cellNumber(const zConfigTable* table, const zConfigTable::Key& row, std::string_view column);
const char* cellText(const zConfigTable* table, const zConfigTable::Key& row, std::string_view column);
const char* QueryPropertyValue(std::string_view table, const zConfigTable::Key& row, std::string_view column);
// How many bars a monster's health fills.
int GetArticleBloodNum(int monster);
// The share of health that a potion gives back at a VIP level; 0.6 without the table.
float GetYaoPinRecover(int vip);
// -1 for a stage without a row.
int GetReliveInfo(int row, std::string_view column);

int GetFloorSatgeSize(int floor);
int GetFloorSatgeType(int floor, int stage);
int GetFloorSatgeValue(int floor, int stage);
int GetFloorSatgeMonsterNumber(int floor, int stage);
int GetFloorSatgeMonsterObjectID(int floor, int stage, int index);
int GetFloorSatgeNpcNumber(int floor);
int GetFloorSatgeNpcObjectID(int floor, int index);

int GetRoadCellNum(int scene, int road);
int GetRoadCellIndex(int scene, int road, int index);
float GetHuntSceneOffsetX(int scene);
float GetHuntSceneOffsetY(int scene);
// 2 for a scene without a board.
float GetHuntSceneCellSize(int scene);
