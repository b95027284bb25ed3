// Monsters that several players share. One client, its commander, thinks for each; the others obey.
#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/records/actor.h"
#include "Classes/net/records/fight.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/console/console.h"

namespace {

CMonster* findMonster(uint32_t type, uint32_t id)
{
    // A shape that exists but is no monster also gives null, so an order can't move a player
    // through here.
    CShape* shape = FindShape(type, id);
    return shape ? shape->AsMonster() : nullptr;
}

// Puts the monster of an order where its commander has it. Null for one that doesn't obey.
template <class Order>
CMonster* placeObeying(const Order& order)
{
    CMonster* monster = findMonster(order.type, order.id);
    // A commander leads its monster itself, so an order for it is ignored, or the two would pull
    // it back and forth. A place that isn't a number fails AreSane too, as every comparison with
    // it is false.
    if (!monster || monster->IsCommander() || !AreSane(order.x, order.y))
        return nullptr;
    monster->SetPosXY(order.x, order.y);
    return monster;
}

void HandleRequestSetMonsterCommander(const Cmd::tagSetMonsterCommander& order, const CPlayer& player,
                                      CScene& scene)
{
    // With one player there is nobody to keep in step with, so the syncing of thoughts follows
    // each order, on or off.
    scene.SetNeedSyncAIMessage(order.players > 1);
    // Deaths are different: a single player doesn't switch their syncing off. Only the general
    // order below does.
    if (order.players > 1)
        scene.SetNeedSyncDeaths(true);
    // Type 0 with id 0 means all monsters: this client becomes commander of each. It has to come
    // after the lines above: with 3 players, deaths are first set to be synced and then end up
    // unsynced, while thoughts stay synced.
    if (order.type == 0 && order.id == 0) {
        scene.ResetAllMonsterCommander(true);
        scene.SetNeedSyncDeaths(false);
    } else if (CMonster* monster = findMonster(order.type, order.id)) {
        // The same order makes one client the commander and takes it from the others, as each
        // compares the id with its own player.
        monster->SetIsCommander(order.commanderId == player.GetID());
    }
}

void HandleRequestAICMOVETO(const Cmd::tagShapeMoveTo& order, CPlayer&)
{
    // Placing comes first and stands by itself: with a good place but a bad target, the monster is
    // still put there and just doesn't walk.
    if (CMonster* monster = placeObeying(order); monster && AreSane(order.targetX, order.targetY))
        monster->AutoMoveTo(order.targetX, order.targetY);
}

void HandleRequestAICMOVESTOP(const Cmd::tagShapeStopMove& order, CPlayer&)
{
    if (CMonster* monster = placeObeying(order))
        monster->StopMove(false);
}

void HandleRequestSetShapePos(const Cmd::tagShapeSetPos& order, CPlayer&)
{
    if (CMonster* monster = placeObeying(order))
        monster->SetDir(static_cast<float>(order.direction));
}

void HandleRequestAICUseSkill(const Cmd::tagShapeUseSkill& order, CPlayer&)
{
    if (CMonster* monster = placeObeying(order)) {
        // Turned before the skill starts, so that it goes off in the direction the commander saw.
        monster->SetDirAngle(static_cast<float>(order.angle));
        monster->UseSkill(static_cast<int>(order.skillId), 0);
    }
}

void HandleMonsterShapeDied(const Cmd::tagShapeKilled& killed, CPlayer&)
{
    // Doesn't go through placeObeying, so a death also counts for a monster that this client
    // commands. The killer is looked up among monsters only; if a player did it or the killer is
    // gone, null is passed.
    if (CMonster* monster = findMonster(killed.type, killed.id))
        monster->LoseAllHP(findMonster(kTypeMonster, killed.killerId));
}

void HandleActiveMonster(const Cmd::tagActiveMonster& order, CScene&)
{
    ga::console::OutputEx(14, "Rev server msg MSG_GM_ACTIVEMONSTER ActiveMonster[%d]\n", order.id);
    CMonster* monster = findMonster(kTypeMonster, order.id);
    // All numbers are checked before anything changes, so a bad order leaves the monster just as
    // it was.
    if (!monster || !AreSane(order.speed, order.x, order.y))
        return;
    monster->Sleep(0);
    monster->SetVisible(true);
    monster->SetFinalXSpeed(order.speed);
    monster->SetPosXY(order.x, order.y);
    monster->SetHP(order.hp);
    monster->SetMaxHP(order.maxHP);
    // The enemy is given by type and id rather than as a shape, and isn't looked up here.
    monster->SetFirstEnemy(static_cast<int>(order.enemyType), order.enemyId);
}

}  // namespace

void addMonsterMessages(MessageTables& tables)
{
    tables.on(HandleRequestSetMonsterCommander, "MSG_CG_INITMONSTERCOMMANDER");
    tables.on(HandleRequestAICMOVETO, "MSG_CG_AIMONSTERMOVETO");
    tables.on(HandleRequestAICMOVESTOP, "HandleRequestAICMOVESTOP");
    tables.on(HandleRequestSetShapePos, "MSG_CG_AICMOVESHAPEPOS");
    tables.on(HandleRequestAICUseSkill, "MSG_CGAICUSESKILL");
    tables.on(HandleMonsterShapeDied, "MSG_CG_AICSHAPEDIED", &Cmd::tagShapeKilled::killerId);
    tables.on(HandleActiveMonster, "MSG_GM_ACTIVEMONSTER");
}
