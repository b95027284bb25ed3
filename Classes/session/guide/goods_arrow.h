// The arrow by which a script points at something in the scene, with the text of an id.
#pragma once

#include <string>

// Without a name it points at nothing.
struct GoodsArrow {
    std::string origname;
    int textId = 0;
};

// Over all goods and NPCs of a name; over those of a row of the monster table; over a point in their place.
void ShowTakeInBagGoodsArrow(unsigned textId, const std::string& origname);
void ShowArrowInNpcHead(unsigned textId, int npcRow);
void ShowArrowInSceneByMyPos(float x, float y, float z, unsigned textId);
// In a fight the one over goods stays.
void CloseTakeInBagGoodsArrow();

// Whether it points at what has this name. Only then the text is set.
bool GetIsShowTakeUpGoodsInScene(int& textId, const char* origname);
