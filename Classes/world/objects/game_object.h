// The root of all that lives in the world, and the tree that gives a frame its order: a scene holds shapes, a
// shape its buffs and effects, a skill what it sends flying.
//
//     CEffect* spark = scene.AddObject(ReuseOrMake<CEffect>(kTypeEffect));
//     for (CMonster* monster : scene.Children<CMonster>(kTypeMonster))
//         monster->ScriptUpdate();  // may add and remove whatever it likes
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "Classes/lua/lua_script.h"
#include "Classes/world/world_types.h"

class CToLuaScript;
struct kmMat4;

template <class T>
class ChildRange;

struct tagGameObjectProperty {
    int type = kTypeNone;
    uint32_t id = 0;
    char name[64] = {};
    float x = 0;    // along the stage
    float y = 0;    // the row on the ground, -4 to 4; it rises while an actor is in the air
    float z = 0;    // depth
    float dir = 0;  // radians from +y towards +x
};

class CGameObject {
public:
    explicit CGameObject(ObjectType type = kTypeNone);
    virtual ~CGameObject();
    CGameObject(const CGameObject&) = delete;

    // Forgets what belongs to one life, and has the children do so.
    virtual void Reset();

    // --- Who it is

    tagGameObjectProperty* GetGameObjectProperty() { return &m_object; }
    const tagGameObjectProperty* GetGameObjectProperty() const { return &m_object; }
    int GetType() const { return m_object.type; }
    // For constructors: the type tells the class.
    void SetType(int type) { m_object.type = type; }
    bool IsActor() const { return GetType() == kTypePlayer || GetType() == kTypeMonster; }
    bool IsShape() const { return GetType() >= kTypePlayer && GetType() <= kTypeGoods; }
    uint32_t GetID() const { return m_object.id; }
    // Its parent goes on knowing it by the id under which it was added.
    void SetID(uint32_t id) { m_object.id = id; }
    uint64_t Get64ID() const { return MakeKey(GetType(), GetID()); }
    CGameObject* IsThisObject(int type, uint32_t id);
    const char* GetName() const { return m_object.name; }
    // Cut to 63 bytes.
    virtual void SetName(const char* name);
    // Ids for what the client makes itself, from 100001 on.
    static uint32_t GetClientInCreaseID();
    uint32_t AutoGetObjectID() { return GetClientInCreaseID(); }

    // --- Where it is

    float GetPosX() const { return m_object.x; }
    float GetPosY() const { return m_object.y; }
    float GetPosZ() const { return m_object.z; }
    void SetPosX(float x) { m_object.x = x; }
    void SetPosY(float y) { m_object.y = y; }
    void SetPosZ(float z) { m_object.z = z; }
    void SetPosXY(float x, float y) { m_object.x = x, m_object.y = y; }
    void SetPosXZ(float x, float z) { m_object.x = x, m_object.z = z; }
    void SetPosXYZ(float x, float y, float z) { m_object.x = x, m_object.y = y, m_object.z = z; }
    // Leaves a monster that never moves where it is.
    virtual void SetPosXYFix(float x, float y) { SetPosXY(x, y); }
    float GetDir() const { return m_object.dir; }
    void SetDir(float radians) { m_object.dir = radians; }
    float GetDirAngle() const { return m_object.dir * 57.29578f; }
    void SetDirAngle(float degrees) { m_object.dir = degrees * 0.017453292f; }
    // The direction from one point to another. Points above each other count as 1 apart in x.
    static float GetDestDir(float x1, float y1, float x2, float y2);
    // Whether its depth follows its row.
    void EnableAutoCalZ(bool enable) { m_autoZ = enable; }
    bool IsAutoCalZ() const { return m_autoZ; }

    // --- The tree. Children are in the order of their types, then of their ids.

    CGameObject* GetParent() const { return m_parent; }
    // A child with the same type and id makes room and goes to the pool. Null adds nothing.
    template <class T>
    T* AddObject(std::unique_ptr<T> child)
    {
        T* const added = child.get();
        if (added)
            link(*added, std::move(child));
        return added;
    }
    // Takes over the child of another parent. An object without a parent is only borrowed, as the main player
    // is: it's never pooled or destroyed here, and leaves when its owner destroys it.
    void AddObject(CGameObject* child);
    // Takes a child out of the tree. Gives it, unless it was only borrowed.
    std::unique_ptr<CGameObject> RemoveObject(CGameObject* child);

    int GetChildNumber() const { return static_cast<int>(m_children.size()); }
    int GetObjectNum() const { return GetChildNumber(); }
    CGameObject* GetChildObjectByIndex(int index) const;
    // By the type and id under which it was added.
    CGameObject* GetChildObjectByTypeId(uint32_t type, uint32_t id) const;
    // By those that it has now.
    CGameObject* FindChildObject(int type, uint32_t id) const;
    bool FindChildObject(const CGameObject* object) const;

    // Walks that stand any change of the tree: over all children, those of one type, or of types `first` to
    // `last`. T is their class. Children that are flagged for deletion come too.
    ChildRange<CGameObject> Children() const;
    template <class T>
    ChildRange<T> Children(ObjectType type) const;
    template <class T>
    ChildRange<T> Children(ObjectType first, ObjectType last) const;

    // Only flags it: its parent's next pass puts it into the pool.
    void Delete() { m_isDeleted = true; }
    bool IsDelete() const { return m_isDeleted; }
    void CancelDelete() { m_isDeleted = false; }
    // These leave the tree at once and are destroyed when the frame is over.
    void DeleteChildObject(uint32_t type, uint32_t id);
    void DeleteChildObject(CGameObject* child);
    // A borrowed child only leaves.
    void DeleteAllChildObject();
    void PutAllChildObjectToGarbage();

    uint32_t GetAddTime() const { return m_addTime; }
    void UpdateAddTime();

    // --- The pool; see object_pool.h

    // The oldest one of that type, reset and with a new id; null when there is none.
    static std::unique_ptr<CGameObject> FindFromGarbage(int type);
    // The same, set up for that skill.
    static std::unique_ptr<CSkill> FindSkillFromGarbage(uint32_t skillId);
    bool IsPooled() const { return m_isPooled; }

    // --- A frame

    // Thinks, if it may, then has the children do their pass and pools the flagged ones.
    virtual void AI(CMainCamera* camera, ga::math::Frustum* frustum);
    virtual void Display(CMainCamera* camera, ga::math::Frustum* frustum);
    virtual void DisplayforWindows(const kmMat4* view, const kmMat4* billboardZ, const kmMat4* billboardY,
                                   bool black);
    // The children's overlays; a scene draws the farthest first.
    virtual void Display2DContent();
    virtual void DisplayBloodText();
    virtual void DisplayShapeTip();

    // No thinking for so long, neither its own nor its children's.
    virtual void Sleep(int milliseconds);
    virtual bool IsSleep() const { return m_isSleeping; }
    // How long a monster waits between two thoughts.
    void SetUpdateScriptTimeElapse(uint32_t milliseconds) { m_thinkInterval = milliseconds & 0xFFFF; }
    uint32_t GetUpdateScriptTimeElapse() const { return m_thinkInterval; }

    // Other players that were drawn in this frame, and whether the main player was.
    static inline int m_scenePlayerNum = 0;
    static inline bool m_ismainplayerrender = false;

    // --- Its own script, which knows it as "this". Without one all of these do nothing and give 0.

    // "" leaves it without a script.
    void StartScript(const char* file, bool runStartHook = true);
    virtual void ReLoadScript();
    CToLuaScript* GetScript() const { return m_script.get(); }
    uint32_t GetScriptAIRunTimeLength() const;

    virtual int ScriptStart();
    virtual int ScriptUpdate();
    virtual int ScriptDeadEffect();
    virtual int ScriptOnHurt();
    virtual int ScriptStandUp();
    virtual int DispatchMsg(int /*message*/, int /*first*/, int /*second*/) { return 1; }

    int ExecuteString(const char* text);
    // Calls a global function. Scripts want a flag as 0 or 1: int{flag}.
    template <class Result = int, class... Arguments>
    Result ExcuteScriptFunction(const char* function, const Arguments&... arguments)
    {
        static_assert(!(std::is_same_v<Arguments, bool> || ...));
        return callIn<Result>(GetScript(), function, arguments...);
    }
    // The same for a rule that weighs one number against another.
    float ExecuteFunc(const char* function, int a, int b)
    {
        return ExcuteScriptFunction<float>(function, a, b);
    }

protected:
    // It has got a parent; `hadParent` when it came straight from another.
    virtual void OnAdded(bool /*hadParent*/) {}
    // It is about to be pooled or destroyed.
    virtual void OnLeaving() {}
    // It goes into the pool: so does what it owns beside its children.
    virtual void ReleaseOwned() {}
    virtual bool CanThink() const { return m_canAct; }
    // Its owner has other plans with it: it leaves a parent that had only borrowed it.
    void leaveBorrower();

    // Cleared while an actor is stiff, down or dead.
    bool m_canAct = true;

private:
    template <class T>
    friend class ChildRange;
    friend void AddToGarbage(std::unique_ptr<CGameObject> object);

    struct Child {
        uint64_t key;
        CGameObject* object;
        std::unique_ptr<CGameObject> owned;  // null for a borrowed one
    };

    static constexpr uint64_t MakeKey(uint32_t type, uint32_t id) { return uint64_t{type} << 32 | id; }
    // The place of the first child whose key isn't below this one.
    size_t lowerBound(uint64_t key) const;
    void link(CGameObject& child, std::unique_ptr<CGameObject> owned);
    void thinkIfDue();
    void sortByDepth();
    int callHook(const char* name);
    void runNewScript(const std::string& file);
    void bindScript();
    void releaseScript();

    tagGameObjectProperty m_object;
    CGameObject* m_parent = nullptr;
    uint64_t m_key = 0;
    std::vector<Child> m_children;
    std::vector<CGameObject*> m_drawList;
    std::unique_ptr<CToLuaScript> m_script;
    uint32_t m_addTime = 0;
    uint32_t m_sleepStart = 0;
    uint32_t m_sleepLength = 0;
    uint32_t m_scriptStartTime = 0;
    uint32_t m_lastThinkTime = 0;
    uint32_t m_lastSortTime = 0;
    uint32_t m_thinkInterval = 100;
    bool m_isDeleted = false;
    bool m_isPooled = false;
    bool m_isSleeping = false;
    bool m_autoZ = true;
};

// A walk over children. It goes on behind the key that it visited last.
template <class T>
class ChildRange {
public:
    struct End {};

    class Iterator {
    public:
        Iterator(const CGameObject& parent, uint64_t first, uint64_t end) : m_parent(parent), m_end(end)
        {
            moveTo(parent.lowerBound(first));
        }
        T* operator*() const { return static_cast<T*>(m_object); }
        bool operator!=(End) const { return m_object != nullptr; }
        void operator++()
        {
            const auto& children = m_parent.m_children;
            const bool isUnmoved = m_index < children.size() && children[m_index].key == m_key;
            moveTo(isUnmoved ? m_index + 1 : m_parent.lowerBound(m_key + 1));
        }

    private:
        void moveTo(size_t index)
        {
            m_index = index;
            m_object = nullptr;
            if (index >= m_parent.m_children.size())
                return;
            const auto& child = m_parent.m_children[index];
            m_key = child.key;
            if (m_key < m_end)
                m_object = child.object;
        }

        const CGameObject& m_parent;
        const uint64_t m_end;
        size_t m_index = 0;
        uint64_t m_key = 0;
        CGameObject* m_object = nullptr;
    };

    ChildRange(const CGameObject& parent, ObjectType first, ObjectType last)
        : m_parent(parent), m_first(CGameObject::MakeKey(first, 0)), m_end(CGameObject::MakeKey(last + 1, 0))
    {
    }
    Iterator begin() const { return {m_parent, m_first, m_end}; }
    End end() const { return {}; }

private:
    const CGameObject& m_parent;
    const uint64_t m_first;
    const uint64_t m_end;
};

template <class T>
ChildRange<T> CGameObject::Children(ObjectType first, ObjectType last) const
{
    return {*this, first, last};
}

template <class T>
ChildRange<T> CGameObject::Children(ObjectType type) const
{
    return {*this, type, type};
}

inline ChildRange<CGameObject> CGameObject::Children() const
{
    return {*this, kTypeScene, kTypeNone};
}
