// What scripts can do with every object of the world.
#include "Classes/script/binding.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/objects/game_object.h"

using namespace lua;

namespace {

// Tells whether the object is the other one or one of its ancestors. If A holds B and B holds C,
// then isAbove(A, C) climbs from C through B to A and is true, while isAbove(C, A) runs out of
// parents and is false.
bool isAbove(const CGameObject& object, const CGameObject* other)
{
    return other && (other == &object || isAbove(object, other->GetParent()));
}

// From the script that made it, or from its parent. Scenes, skills and the pool keep their owners.
void addChild(CGameObject& parent, CGameObject* child)
{
    // Refusing the parent itself and its ancestors keeps the tree free of loops, in which isAbove
    // would never come to an end.
    if (!child || child->IsPooled() || child->GetType() == kTypeScene || child->GetType() == kTypeSkill ||
        isAbove(*child, &parent))
        return;
    // A result means that the script still owned the child; that ownership moves to the parent, so
    // the script must not free it any more. Otherwise the object belongs elsewhere already and is
    // passed as a plain pointer.
    if (std::unique_ptr<CGameObject> made = takeFromScript(child))
        parent.AddObject(std::move(made));
    else
        parent.AddObject(child);
}

// Looks only among this parent's children, and does nothing when none has that type and id.
void deleteChild(CGameObject& parent, uint32_t type, uint32_t id)
{
    CGameObject* child = parent.GetChildObjectByTypeId(type, id);
    // The main player is spared, since the rest of the game relies on it. IsShape has to come
    // first, because the cast is valid only for shapes.
    if (child && !(child->IsShape() && static_cast<CShape*>(child)->IsMainPlayer()))
        parent.DeleteChildObject(child);
}

// The object is there only so that scripts can call this as a method; the direction depends on the
// four coordinates alone.
float destDir(CGameObject&, float x1, float y1, float x2, float y2)
{
    return CGameObject::GetDestDir(x1, y1, x2, y2);
}

// FindChildObject is overloaded, so pick names the form that takes an int and an id. StartScript
// receives true when a script gives no argument.
constexpr Row kObject[] = {
    {"SetUpdateScriptTimeElapse", call<&CGameObject::SetUpdateScriptTimeElapse>},
    {"GetUpdateScriptTimeElapse", call<&CGameObject::GetUpdateScriptTimeElapse>},
    {"EnableAutoCalZ", call<&CGameObject::EnableAutoCalZ>},
    {"IsAutoCalZ", call<&CGameObject::IsAutoCalZ>},
    {"AutoGetObjectID", call<&CGameObject::AutoGetObjectID>},
    {"DeleteChildObject", call<deleteChild>},
    {"StartScript", call<&CGameObject::StartScript>, {true}},
    {"GetChildNumber", call<&CGameObject::GetChildNumber>},
    {"GetChildObjectByTypeId", call<&CGameObject::GetChildObjectByTypeId>},
    {"GetClientInCreaseID", staticCall<&CGameObject::GetClientInCreaseID>},
    {"GetType", call<&CGameObject::GetType>},
    {"SetType", nothing<CGameObject&, int>},  // the type tells the class, which stays
    {"GetID", call<&CGameObject::GetID>},
    {"SetID", call<&CGameObject::SetID>},
    {"Get64ID", call<&CGameObject::Get64ID>},
    {"GetName", call<&CGameObject::GetName>},
    {"SetName", call<&CGameObject::SetName>},
    {"IsThisObject", call<&CGameObject::IsThisObject>},
    {"FindChildObject", call<pick<int, uint32_t>(&CGameObject::FindChildObject)>},
    {"AddObject", call<addChild>},
    {"Reset", call<&CGameObject::Reset>},
    {"IsDelete", call<&CGameObject::IsDelete>},
    {"Delete", call<&CGameObject::Delete>},
    {"Sleep", call<&CGameObject::Sleep>},
    {"IsSleep", call<&CGameObject::IsSleep>},
    {"GetPosX", call<&CGameObject::GetPosX>},
    {"GetPosZ", call<&CGameObject::GetPosZ>},
    {"SetPosY", call<&CGameObject::SetPosY>},
    {"GetPosY", call<&CGameObject::GetPosY>},
    {"SetPosX", call<&CGameObject::SetPosX>},
    {"SetPosZ", call<&CGameObject::SetPosZ>},
    {"SetPosXY", call<&CGameObject::SetPosXY>},
    {"SetPosXYFix", call<&CGameObject::SetPosXYFix>},
    {"SetPosXZ", call<&CGameObject::SetPosXZ>},
    {"SetPosXYZ", call<&CGameObject::SetPosXYZ>},
    {"GetDir", call<&CGameObject::GetDir>},
    {"SetDir", call<&CGameObject::SetDir>},
    {"GetDirAngle", call<&CGameObject::GetDirAngle>},
    {"SetDirAngle", call<&CGameObject::SetDirAngle>},
    {"CalculateDestDirByPos", call<destDir>},
};

}  // namespace

void bindObjects(Package& package)
{
    package.addClass<CGameObject>("CGameObject", kObject);
}
