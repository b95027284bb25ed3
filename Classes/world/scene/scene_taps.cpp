// Which shape a tap on a scene means.
#include "Classes/data/user_options.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/ui/manager.h"

// Written together with the id by select(); a tap that hits nothing leaves both as they were.
int g_curSelectShapeType = 0;
uint32_t g_curSelectShapeID = 0;

namespace {

// Projects two opposite corners of the shape's world rectangle, at height 0, and tests the tap
// against the screen rectangle between them.
bool isUnder(const CShape& shape, POINTF point)
{
    const RECTF world = shape.GetShapeBigRect();
    const POINTF lower = GetGameView().Coordinate3DTo2D({world.left, world.top, 0});
    const POINTF upper = GetGameView().Coordinate3DTo2D({world.right, world.bottom, 0});
    const RECTF screen{lower.x, upper.x, lower.y, upper.y};
    return PtInRectF(&screen, point);
}

void select(const CShape& shape)
{
    g_curSelectShapeType = shape.GetType();
    g_curSelectShapeID = shape.GetID();
}

}  // namespace

bool CanTouchShapes()
{
    return !IsTalking() && !GetWorldUi().IsBusy();
}

// Neither loop stops at a hit, so overlapping shapes are all handled and the last one hit stays
// selected, a monster before a player.
void CScene::OnClickScene(float x, float y)
{
    if (IsTalking())
        return;
    const auto isCovered = [=] { return ga::ui::Manager::GetInstance()->HitTest({x, y}); };

    int playersLeft = options::shownPlayers();
    for (CPlayer* player : Players()) {
        // Every player looked at uses up one of the shown places, hit or not: with 3 shown, only
        // the first three in the list can be tapped.
        if (GetGameState() != E_MAINLOOP || !CanTouchShapes() || playersLeft-- <= 0)
            break;
        if (!isUnder(*player, {x, y}))
            continue;
        // A player under a window is still selected, just not clicked; a covered monster is
        // skipped altogether.
        select(*player);
        if (player != GetMainPlayer() && !isCovered()) {
            player->MainPlayerOnClickedPlayer({x, y});
            ga::console::OutputEx(10, "点击PLAYER_END\n");
        }
    }
    for (CMonster* monster : Monsters()) {
        if (!isUnder(*monster, {x, y}) || isCovered() || PathAStar::IsEditMode())
            continue;
        select(*monster);
        if (monster->HasTouchFunction()) {
            monster->OnClickedByPlayer();
            ga::console::OutputEx(10, "点击Monster\n");
        }
    }
}

// Ignores windows and leaves the selection alone.
bool CScene::PtInMonster(float x, float y) const
{
    for (CMonster* monster : Monsters()) {
        if (isUnder(*monster, {x, y}))
            return true;
    }
    return false;
}
