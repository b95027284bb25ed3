/*
 * Keeps objects in two lists: the pool, from which they are taken again by type, and the removed
 * ones, which wait for their destructors. An object is stripped of its script and children on its
 * way into the pool and again on its way out, where it is also reset and given a new ID.
 * CleanObjGarbage moves the surplus from the first list to the second, which DestroyRemoved
 * empties.
 */
#include "Classes/world/objects/object_pool.h"

#include <algorithm>
#include <map>
#include <vector>

#include "Classes/lua/handles.h"
#include "Classes/lua/lua_script.h"
#include "Classes/world/combat/skill.h"

namespace {

using Objects = std::vector<std::unique_ptr<CGameObject>>;

// Both outlive the program's end: destructors need the scripts, which may be gone by then.
Objects& pool()  // oldest first
{
    static auto* const objects = new Objects;
    return *objects;
}

Objects& removed()
{
    static auto* const objects = new Objects;
    return *objects;
}

}  // namespace

void AddToGarbage(std::unique_ptr<CGameObject> object)
{
    if (!object)
        return;
    CGameObject& pooled = *object;
    pooled.leaveBorrower();
    // Called while the object still has its script, which goes in the next step.
    pooled.OnLeaving();
    pooled.releaseScript();
    pooled.ReleaseOwned();
    pooled.m_isPooled = true;
    pool().push_back(std::move(object));
    // The reference is still good, because the pool moved only the pointer. The children follow
    // their parent into the pool.
    pooled.PutAllChildObjectToGarbage();
}

std::unique_ptr<CGameObject> CGameObject::FindFromGarbage(int type)
{
    const auto found = std::ranges::find(pool(), type, &CGameObject::GetType);
    if (found == pool().end())
        return nullptr;
    std::unique_ptr<CGameObject> object = std::move(*found);
    // Erased before the calls below: pooling the children appends to the same vector, which could
    // invalidate the iterator.
    pool().erase(found);
    lua::forget(object.get());
    // A script that still knew it may have given it children or a script.
    object->PutAllChildObjectToGarbage();
    object->releaseScript();
    object->m_isPooled = false;
    object->Reset();
    object->SetID(GetClientInCreaseID());
    return object;
}

std::unique_ptr<CSkill> CGameObject::FindSkillFromGarbage(uint32_t skillId)
{
    // Null when no skill is pooled; the caller must then make one. ReInit is needed because the
    // pooled skill was set up for an earlier ID.
    std::unique_ptr<CSkill> skill = TakeFromGarbage<CSkill>(kTypeSkill);
    if (skill)
        skill->ReInit(skillId);
    return skill;
}

void CleanObjGarbage(bool all)
{
    // How many of each type may stay. A type that isn't listed starts at 0 and falls to -1 at
    // once, so with all set, or for other types, nothing stays. Of 101 effects the 99 oldest stay
    // and the last two go.
    std::map<int, int> room;
    if (!all)
        room = {{kTypeEffect, 99}, {kTypeGoods, 149}, {kTypeBuffer, 49}};

    for (std::unique_ptr<CGameObject>& object : pool()) {
        if (--room[object->GetType()] < 0)
            DestroyLater(std::move(object));
    }
    // DestroyLater has left null pointers behind. They go after the loop, since erasing inside it
    // would break the iteration.
    std::erase(pool(), nullptr);
}

void DestroyLater(std::unique_ptr<CGameObject> object)
{
    if (object)
        removed().push_back(std::move(object));
}

// Each round swaps the list into a temporary that dies at the end of the statement. Destructors
// that call DestroyLater thus append to an empty list, not to the one being destroyed, and the
// loop runs again for them.
void DestroyRemoved()
{
    // The last words of a script may remove more.
    while (!removed().empty())
        Objects().swap(removed());
}

int CountGarbage(ObjectType type)
{
    return static_cast<int>(std::ranges::count(pool(), type, &CGameObject::GetType));
}
