/*
 * Each exec does its work or tests its condition, and gives true once the queue may drop the
 * command. step runs the front one, but lets an order pass a command that waits for an NPC. As
 * exec may change the queue, step holds its own pointer and finds the command again by it.
 */
#include "Classes/world/player/auto_command.h"

#include <cmath>

#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/time/time.h"

bool ACAutoMoveTo::exec(CPlayer* player)
{
    // The walk is started once; later frames only test the arrival.
    if (!std::exchange(started, true))
        player->AutoMoveTo(x, y);
    return player->IsArrive() && std::hypot(player->GetPosX() - x, player->GetPosY() - y) < 0.5f;
}

bool ACAutoTouchNpC::exec(CPlayer*)
{
    const CScene* scene = GetCurrentScene();
    CMonster* found = scene ? scene->FindNpcByOriname(npc.c_str()) : nullptr;
    // Gives false to try again next frame, until the NPC exists and can be touched.
    if (!found || !CanTouchShapes())
        return false;
    found->OnClickedByPlayer();
    return true;
}

bool ACAutoOpenMapGuild::exec(CPlayer*)
{
    GetWorldUi().OnGateReached(mapId, regionId);
    return true;
}

bool ACDelayedNotify::exec(CPlayer*)
{
    CPlayer* player = GetMainPlayer();
    // Without a main player the command ends unheard.
    return !player || player->OnNotify(function, data);
}

bool ACAutoChangeScene::exec(CPlayer*)
{
    // The signed difference also works when the clock wraps: at 0xFFFFFFFF with 5 due it is -6, so
    // it still waits.
    if (static_cast<int32_t>(ga::time::GetCurTime() - dueTime) < 0)
        return false;
    RequestEnterScene(sceneId, 0, 0, 1);
    return true;
}

bool ACAutoTranser2Map::exec(CPlayer*)
{
    const CScene* scene = GetCurrentScene();
    // Already being there counts as done, without loading the scene again.
    if (!scene || static_cast<int>(scene->GetID()) != mapId)
        EnterScene(mapId, 0);
    return true;
}

void AutoCommandQueue::push(std::unique_ptr<CShapeAutoCommandBase> command)
{
    if (command)
        m_commands.push_back(std::move(command));
}

void AutoCommandQueue::step(CPlayer* player)
{
    if (m_commands.empty())
        return;
    std::shared_ptr<CShapeAutoCommandBase> running = m_commands.front();
    bool isOver = running->exec(player);
    if (!isOver && running->kind == CShapeAutoCommandBase::kTouchNpc) {
        // He may wait before somebody for long. What the server orders doesn't.
        const auto order = std::ranges::find_if(m_commands, [](auto& command) { return command->isOrder(); });
        // Null when no order waits; then nothing is dropped.
        running = order == m_commands.end() ? nullptr : *order;
        isOver = running && running->exec(player);
    }
    // Erased by pointer, not as the front: exec may have cancelled or moved it.
    if (isOver)
        std::erase(m_commands, running);
}
