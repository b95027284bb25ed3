/*
 * Keeps the tree of game objects and passes each frame down through it. A parent holds its
 * children twice: sorted by key for searching, and in a list for 2D drawing; link() and
 * RemoveObject() change both together. A child is either owned or only borrowed, and that decides
 * whether its removal also destroys it. AI runs an object's script when it is due, then its
 * children, and clears out those marked as deleted.
 */
#include "Classes/world/objects/game_object.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "Classes/lua/handles.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/record.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/objects/object_pool.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {
constexpr uint32_t kUsualThinkInterval = 100;  // of those without a parent always
constexpr uint32_t kDepthSortInterval = 500;

uint32_t g_lastObjectId = 100000;
}  // namespace

CGameObject::CGameObject(ObjectType type)
{
    m_object.type = type;
    m_object.id = GetClientInCreaseID();
}

CGameObject::~CGameObject()
{
    lua::forget(this);
    // A parent that owned this object has let go of it before, so one still set here only borrows
    // it and would be left with a dead pointer.
    leaveBorrower();
    releaseScript();
    DeleteAllChildObject();
}

void CGameObject::Reset()
{
    m_isSleeping = false;
    m_sleepStart = 0;
    m_sleepLength = 0;
    m_isDeleted = false;
    m_canAct = true;
    m_autoZ = true;
    m_lastThinkTime = 0;
    m_thinkInterval = kUsualThinkInterval;
    // The whole subtree starts afresh; ids, names and places in the tree stay.
    for (CGameObject* child : Children())
        child->Reset();
}

uint32_t CGameObject::GetClientInCreaseID()
{
    return ++g_lastObjectId;
}

CGameObject* CGameObject::IsThisObject(int type, uint32_t id)
{
    return GetType() == type && GetID() == id ? this : nullptr;
}

// Cut to one byte less than the field, which leaves room for the closing zero. Null gives an empty
// name.
void CGameObject::SetName(const char* name)
{
    // The new name may be a part of the old one.
    const std::string cut(ga::language::cutText(name ? name : "", sizeof m_object.name - 1));
    Cmd::setText(m_object.name, cut);
}

float CGameObject::GetDestDir(float x1, float y1, float x2, float y2)
{
    // Equal x counts as 1 to the right, so the length is never 0: the same point twice gives pi/2,
    // and a point 10 straight up gives about 0.1.
    const float dx = std::abs(x1 - x2) < 0.01f ? 1 : x2 - x1;
    const float dy = y2 - y1;
    // Measured from +y, with the sign of the side: (3, 0) seen from the origin gives pi/2, (-3, 0)
    // gives -pi/2.
    const float angle = std::acos(std::clamp(dy / std::hypot(dx, dy), -0.9999f, 0.9999f));
    return dx < 0 ? -angle : angle;
}

// --- The tree

size_t CGameObject::lowerBound(uint64_t key) const
{
    size_t low = 0;
    for (size_t high = m_children.size(); low < high;) {
        const size_t middle = (low + high) / 2;
        if (m_children[middle].key < key)
            low = middle + 1;
        else
            high = middle;
    }
    return low;
}

void CGameObject::AddObject(CGameObject* child)
{
    if (child)
        link(*child, nullptr);
}

void CGameObject::link(CGameObject& child, std::unique_ptr<CGameObject> owned)
{
    CGameObject* const holder = GetChildObjectByTypeId(child.GetType(), child.GetID());
    if (holder)
        ga::console::OutputEx(12, "ChildHas TYPE[%d] ID[%d]!-------\n", child.GetType(), child.GetID());

    const bool hadParent = child.m_parent != nullptr;
    // A child that is already here, with no ownership to hand over, stays put; only its time and
    // OnAdded follow.
    if (holder != &child || owned) {
        // Ownership moves along if the old parent had it; otherwise `owned` stays as it was
        // passed.
        if (std::unique_ptr<CGameObject> taken = hadParent ? child.m_parent->RemoveObject(&child) : nullptr)
            owned = std::move(taken);
        // Clears the place for the key, as two children can't share one. If the holder is the
        // child itself, the line above has already unlinked it and nothing goes to the garbage.
        AddToGarbage(RemoveObject(holder));
        child.m_parent = this;
        // The key is frozen at the adding. An id may change later, and RemoveObject finds the
        // entry only by this stored key.
        child.m_key = child.Get64ID();
        m_children.insert(m_children.begin() + lowerBound(child.m_key),
                          Child{child.m_key, &child, std::move(owned)});
        m_drawList.push_back(&child);
    }
    // Also for a child that was here before: the life of an effect counts from this moment.
    child.UpdateAddTime();
    child.OnAdded(hadParent);
}

// Gives the ownership back, or null for a borrowed child. An owned one dies at once if the caller
// drops the result.
std::unique_ptr<CGameObject> CGameObject::RemoveObject(CGameObject* child)
{
    if (!child || child->m_parent != this)
        return nullptr;
    const auto entry = m_children.begin() + lowerBound(child->m_key);
    std::unique_ptr<CGameObject> owned = std::move(entry->owned);
    m_children.erase(entry);
    // Erased without a test, which holds only while both lists have the same children.
    m_drawList.erase(std::ranges::find(m_drawList, child));
    child->m_parent = nullptr;
    return owned;
}

void CGameObject::leaveBorrower()
{
    if (m_parent)
        m_parent->RemoveObject(this);
}

CGameObject* CGameObject::GetChildObjectByIndex(int index) const
{
    return index >= 0 && index < GetChildNumber() ? m_children[index].object : nullptr;
}

CGameObject* CGameObject::GetChildObjectByTypeId(uint32_t type, uint32_t id) const
{
    const uint64_t key = MakeKey(type, id);
    const size_t index = lowerBound(key);
    return index < m_children.size() && m_children[index].key == key ? m_children[index].object : nullptr;
}

CGameObject* CGameObject::FindChildObject(int type, uint32_t id) const
{
    // Few ids change after the adding.
    if (CGameObject* child = GetChildObjectByTypeId(type, id); child && child->IsThisObject(type, id))
        return child;
    for (const Child& child : m_children) {
        if (child.object->IsThisObject(type, id))
            return child.object;
    }
    return nullptr;
}

bool CGameObject::FindChildObject(const CGameObject* object) const
{
    // Compares addresses alone, and never looks into the object.
    return std::ranges::find(m_drawList, object) != m_drawList.end();
}

void CGameObject::DeleteChildObject(uint32_t type, uint32_t id)
{
    DeleteChildObject(GetChildObjectByTypeId(type, id));
}

void CGameObject::DeleteChildObject(CGameObject* child)
{
    std::unique_ptr<CGameObject> removed = RemoveObject(child);
    // Null for a borrowed child, which is unlinked but neither told nor destroyed.
    if (removed)
        removed->OnLeaving();
    DestroyLater(std::move(removed));
}

void CGameObject::DeleteAllChildObject()
{
    for (CGameObject* child : Children())
        DeleteChildObject(child);
}

void CGameObject::PutAllChildObjectToGarbage()
{
    for (CGameObject* child : Children())
        AddToGarbage(RemoveObject(child));
}

void CGameObject::UpdateAddTime()
{
    m_addTime = GetCurTime();
}

// --- A frame

void CGameObject::Sleep(int milliseconds)
{
    m_sleepStart = GetCurTime();
    m_sleepLength = milliseconds;
    m_isSleeping = true;
}

void CGameObject::thinkIfDue()
{
    const uint32_t now = GetCurTime();
    if (IsSleep() || !CanThink()) {
        // Waking takes up this pass; the script runs in the next one at the earliest.
        if (now - m_sleepStart >= m_sleepLength)
            m_isSleeping = false;
        return;
    }
    // A sleeping parent silences the scripts of its children, while their AI goes on.
    if (m_parent && m_parent->IsSleep())
        return;
    if (GetType() == kTypeMonster) {
        // Only monsters wait between thoughts; other types run their script in each pass. With 100
        // ms, one that thought at 1000 does so again from 1101 on.
        if (now - m_lastThinkTime <= (m_parent ? m_thinkInterval : kUsualThinkInterval))
            return;
        m_lastThinkTime = now;
    }
    ScriptUpdate();
}

void CGameObject::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    thinkIfDue();
    if (m_children.empty())
        return;
    for (CGameObject* child : Children()) {
        if (!child->IsDelete()) {
            child->AI(camera, frustum);
        } else if (!m_children[lowerBound(child->m_key)].owned) {
            child->CancelDelete();
        } else {
            AddToGarbage(RemoveObject(child));
        }
    }
}

void CGameObject::Display(CMainCamera* camera, ga::math::Frustum* frustum)
{
    for (CGameObject* child : Children())
        child->Display(camera, frustum);
}

void CGameObject::DisplayforWindows(const kmMat4* view, const kmMat4* billboardZ, const kmMat4* billboardY,
                                    bool black)
{
    for (CGameObject* child : Children())
        child->DisplayforWindows(view, billboardZ, billboardY, black);
}

// By insertion: it's nearly in order, equals keep theirs so that names don't flicker, and no depth that a
// script may have set can lead it astray.
void CGameObject::sortByDepth()
{
    for (size_t next = 1; next < m_drawList.size(); ++next) {
        // Greater z moves to the front and is drawn first, so nearer things cover those behind: 3,
        // 9, 3 becomes 9, 3, 3.
        for (size_t i = next; i > 0 && m_drawList[i]->GetPosZ() > m_drawList[i - 1]->GetPosZ(); --i)
            std::swap(m_drawList[i], m_drawList[i - 1]);
    }
}

void CGameObject::Display2DContent()
{
    if (m_children.empty())
        return;
    if (GetCurTime() - m_lastSortTime > kDepthSortInterval) {
        m_lastSortTime = GetCurTime();
        // Children of other types are drawn in the order of their adding.
        if (GetType() == kTypeScene)
            sortByDepth();
    }
    // By index, with the size read anew each time, so the loop stays in bounds if a child changes
    // the list while it draws.
    for (size_t i = 0; i < m_drawList.size(); ++i) {
        if (m_drawList[i]->IsShape())
            m_drawList[i]->Display2DContent();
    }
}

void CGameObject::DisplayBloodText()
{
    for (CGameObject* actor : Children<CGameObject>(kTypePlayer, kTypeMonster))
        actor->DisplayBloodText();
}

void CGameObject::DisplayShapeTip()
{
    // Fetched as CShape, so the types named here must be shapes.
    for (CShape* actor : Children<CShape>(kTypePlayer, kTypeMonster))
        actor->ShowStateTip();
}
