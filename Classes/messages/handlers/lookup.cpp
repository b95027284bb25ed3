/*
 * Turns the type and id in a message into a live object of the current scene, and gives null when
 * there is none. FindLivingShape builds on FindShape, while FindOtherPlayer asks the scene itself.
 * The two remaining functions change shapes already found: one moves a shape, the other switches
 * attackability for a whole scene.
 */
#include "Classes/messages/handlers/lookup.h"

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"

CShape* FindShape(uint32_t type, uint32_t id)
{
    return ShapeRef(type, id).find();
}

CShape* FindLivingShape(uint32_t type, uint32_t id)
{
    CShape* shape = FindShape(type, id);
    return shape && shape->GetHP() > 0 ? shape : nullptr;
}

CPlayer* FindOtherPlayer(uint32_t id)
{
    const CScene* scene = GetCurrentScene();
    CPlayer* player = scene ? scene->GetPlayerByID(id) : nullptr;
    // With no scene and no main player both sides are null, and the answer is still null.
    return player == GetMainPlayer() ? nullptr : player;
}

void PlaceShape(CShape& shape, float x, float y)
{
    shape.SetPosXY(x, y);
    if (CPlayer* player = shape.AsPlayer())
        player->PlaceSprit(x, y);
}

void AllShapeCanBeAttack(bool can)
{
    if (const CScene* scene = GetCurrentScene()) {
        for (CShape* actor : scene->Actors())
            actor->EnableCanBeAttack(can);
    }
}
