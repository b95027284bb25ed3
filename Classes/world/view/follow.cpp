// What the view needs to know of the main player and his scene.
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"

namespace {

constexpr float kSlantedShare = 0.75f;

// Empty without a scene, which leaves the view's position unlimited.
std::optional<SceneRange> sceneRange()
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return std::nullopt;
    return SceneRange{scene->GetMinPosX(), scene->GetMaxPosX()};
}

float speedAlongScene(CPlayer& player)
{
    const auto& [left, right, up, down] = player.m_keys.state;
    // Moving up or down the scene costs speed along it: 4 becomes 3 until the player arrives. The
    // view must use the same share to keep pace with him.
    const bool isSlanted = std::abs(player.GetBeginPos().y - player.GetEndPos().y) > 0.02f || up || down;
    return player.GetXSpeed() * (!player.IsArrive() && isSlanted ? kSlantedShare : 1);
}

}  // namespace

void CameraLockPlayerPos()
{
    if (const CPlayer* player = GetMainPlayer())
        GetGameView().CameraLockPlayerPos(player->GetPosX(), player->GetPosY(), sceneRange());
}

void FollowMainPlayer()
{
    GameView& view = GetGameView();
    if (CPlayer* player = GetMainPlayer()) {
        // In the air the height of the take-off counts, so a jump doesn't lift the view.
        const bool isInAir = player->IsFloating() || player->IsPlayerFly();
        view.Follow(player->GetPosX(), isInAir ? player->GetFloatingStartY() : player->GetPosY(),
                    speedAlongScene(*player), sceneRange());
    }
    // Needed without a player too, as it moves slides on and loads the matrices.
    view.Update(sceneRange());
}
