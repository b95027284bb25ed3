/*
 * Keeps a named arrow in the shared overlays, where GetIsShowTakeUpGoodsInScene() matches it
 * against an object's name, and hands arrows over a point to the scene's marks.
 */
#include "Classes/session/guide/goods_arrow.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/session/overlays/world_marks.h"
#include "Classes/world/game.h"

void ShowTakeInBagGoodsArrow(unsigned textId, const std::string& origname)
{
    GetOverlays().goodsArrow = {origname, static_cast<int>(textId)};
}

void ShowArrowInNpcHead(unsigned textId, int npcRow)
{
    ShowTakeInBagGoodsArrow(textId, cellText(GetMonsterTable(), npcRow, "ORGName"));
}

void ShowArrowInSceneByMyPos(float x, float y, float z, unsigned textId)
{
    // The named arrow is dropped first, so that only the point is marked.
    GetOverlays().goodsArrow = {};
    ShowArrowInScene({x, y, z}, static_cast<int>(textId));
}

void CloseTakeInBagGoodsArrow()
{
    HideArrowInScene();
    if (GetGameState() != E_FIGHTLOOP)
        GetOverlays().goodsArrow = {};
}

bool GetIsShowTakeUpGoodsInScene(int& textId, const char* origname)
{
    const GoodsArrow& arrow = GetOverlays().goodsArrow;
    // The test for an empty name matters: without it, an object with an empty name would match
    // while no arrow is set.
    if (!origname || arrow.origname.empty() || arrow.origname != origname)
        return false;
    textId = arrow.textId;
    return true;
}
