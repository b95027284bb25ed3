// Objects that have left the world wait here to be used again, or to be destroyed.
#pragma once

#include <memory>

#include "Classes/world/objects/game_object.h"

// With its script, its children and its skills, which are pooled each on its own. Null does nothing.
void AddToGarbage(std::unique_ptr<CGameObject> object);
// Destroys all of them later, or all but 99 effects, 149 goods and 49 buffs.
void CleanObjGarbage(bool all);
int CountGarbage(ObjectType type);

// Scripts may remove any object in the middle of its work, also the one that called them. So whatever is
// removed lasts until the frame, or its scene, is over. Null does nothing.
void DestroyLater(std::unique_ptr<CGameObject> object);
// Only where no object is at work.
void DestroyRemoved();

// CGameObject::FindFromGarbage for whoever knows the class of that type.
template <class T>
std::unique_ptr<T> TakeFromGarbage(ObjectType type)
{
    return std::unique_ptr<T>(static_cast<T*>(CGameObject::FindFromGarbage(type).release()));
}

// One from the pool, or else a new one.
template <class T>
std::unique_ptr<T> ReuseOrMake(ObjectType type)
{
    std::unique_ptr<T> pooled = TakeFromGarbage<T>(type);
    return pooled ? std::move(pooled) : std::make_unique<T>();
}
