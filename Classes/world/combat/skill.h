// A skill of an actor: it plays its stages or its own script, finds whom it touches, and deals the damage.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Classes/data/skill_set.h"
#include "Classes/world/combat/skill_info.h"
#include "Classes/world/objects/game_object.h"
#include "ga/math/km.h"

extern int g_curSkillNum;

// Between the x axis and the way from the first point to the second, 0 to pi.
float GetAngleByTowVector(float x1, float y1, float x2, float y2);

// The main player has stopped charging a skill.
void EndXUProgressBar();

// Its user's cache owns it and starts it again and again; its children are its effects. While a hurt window
// is open it calls the skill script, which collects targets (CalculateDestShapes) and hits each (LostHP).
class CSkill : public CGameObject {
public:
    explicit CSkill(int skillId);
    ~CSkill() override;

    // Becomes another skill, or the same one as the tables have it now.
    void ReInit(int skillId);
    // Forgets the last use, and the random buffs until the next ReInit.
    void Reset() override;
    // Loads the models, sounds, monsters and skills that it will need.
    void PreLoadSkillScript();

    // --- Its run

    // Whether the user can pay for it.
    bool MeetSkill();
    void StartSkill();
    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void Display(CMainCamera* camera, ga::math::Frustum* frustum) override;
    // Brings the user back to its stance. With true the skill ends, with false it runs on or again.
    void EnableFinish(bool finish);
    // Ends it and leaves the user as it is.
    void StopSkill();
    // A newer skill takes its place.
    void OnBreakSkill();
    // Its user has blocked a hit.
    void OnGeDang();
    bool IsFinish() const { return m_finished; }

    // Milliseconds since the start: the time that stages count in.
    uint32_t GetSkillTimeElapse() const;
    uint32_t GetSkillStartTime() const { return m_startTime; }
    void ResetSkillStartTime() { m_startTime = 0; }
    uint32_t GetLastSkillEndTime() const { return m_finishTime; }
    // Ends it when its time passes this, whatever the stages say; below 0 never.
    void SetSkillLen(int ms) { m_forcedEndTime = ms; }
    float GetStartPosX() const { return m_startX; }
    float GetStartPosY() const { return m_startY; }
    // Whether another skill would be queued now; SetNextSkill queues it.
    bool GetCanBreakState() const { return m_break.isInWindow; }
    void SetNextSkill(int skillId) { m_break.queuedSkillId = skillId; }
    // The finger that keeps a charge skill going.
    static constexpr int kNoTouch = -2;
    int GetTouchID() const { return m_touchId; }
    void SetTouchID(int touchId) { m_touchId = touchId; }

    // Counts the cooldown down by this frame.
    void FreshCoolTime();
    uint32_t GetSkillCoolDownLen() const { return m_skillInfo.coolDown; }
    // What is left of it.
    int GetSkillLastCoolTime() const { return m_coolTime; }
    void ResetSkillElapseTime() { m_coolTime = 0; }

    // --- Its values

    int GetSkillID() const { return m_skillInfo.skillId; }
    int GetSkillLevel() const { return m_level; }
    void SetSkillLevel(int level) { m_level = level; }
    tagSkillInfo* GetSkillInfo() { return &m_skillInfo; }
    tagSkillStagesInfo* GetSkillStageInfo() { return &m_stages; }
    tagSkillExInfo* GetSkillExInfo() { return &m_exInfo; }
    float GetSkillHitDownRate() const { return m_skillInfo.hitDownRate; }
    // From the upgrade table, at its level.
    int GetSkillHP() const;
    float GetSkillPower() const;
    float GetAttachInfo() const;
    int GetSkillHardStraight(int skillId, int level) const;

    // --- Its user. Shapes are looked up in the current scene: null when they are gone.

    void SetSrcShape(int type, uint32_t id) { m_user = {type, id}; }
    int GetSrcType() const { return static_cast<int>(m_user.type); }
    uint32_t GetSrcID() const { return m_user.id; }
    CShape* GetSrcShape() const { return m_user.find(); }
    CMonster* GetSrcMonsterShape() const;
    // Who answers for the user: its summoner, if it was summoned.
    CShape* GetSummonSrcShape() const { return masterOf(GetSrcShape()); }
    void SetLockDestShape(uint32_t type, uint32_t id) { m_lockedTarget = {type, id}; }
    CShape* GetLockDestShape() const { return m_lockedTarget.find(); }

    // --- Its stages, counted from 0. Numbers that don't exist do nothing and give 0.

    int GetActionStageTimeFrom(int stage);
    // True keeps the stage from firing, false lets it fire again.
    void EnableActionExcute(int stage, bool done);
    void EnableSoundExcute(int stage, bool done);
    void EnableFixEffectExcute(int stage, bool done);
    void EnableMoveOffsetExcute(int stage, bool done);
    void EnableFlyEffectExcute(int stage, bool done);
    void SetHurtStageFrom(uint32_t stage, uint32_t time);
    void SetHurtInterval(int ms) { m_stages.intervalTime = ms; }
    // A new effect that ends with the skill.
    CEffect* AddEffect();
    CEffect* GetFlyEffect(int stage);
    void DeleteAllFlyEffect();
    // A sound that ends with the skill.
    void AddAutoStopSound(uint32_t sound) { m_autoStopSounds.push_back(sound); }

    // --- Its targets. Each hit list, 0 to 15, takes 16 in one use of the skill; with `once` none twice.

    // Those in the skill's own area.
    void CalculateDestShapes(int list, bool once = true);
    // Those in the area of another attack type.
    void CalculateDestShapes(int list, int attackType, float left, float right, float up, float down,
                             bool once = true);
    // Those in the skill's area around a point, the nearest first.
    void CalculateDestShapes(int list, kmVec3 point, bool once = true);
    // The monsters that another shape's body touches.
    void CalculateDestShapes(int list, uint32_t type, uint32_t id, bool once = true);
    bool AddInBeAttachList(int list, CGameObject* target, bool once);
    int GetDestCount() const { return m_destCount; }
    int GetDestType(int index) const;
    uint32_t GetDestID(int index) const;
    CShape* GetDestShape(int index) const;

    // Puts the middles of up to four enemies ahead of the user into m_vPos and tells how many.
    int GetPosByAngleLength(float angle, float length);
    kmVec2* GetDestPosByIndex(int index);
    kmVec2 m_vPos[5] = {};

    // --- Its hits

    // One hit with all that follows from it. False when it missed or was refused.
    bool LostHP(CShape* hitter, CShape* target, float factor = 1, bool forceCritical = false);
    // Rolls whether it stuns the shape; its buffs need that too.
    bool CanBeHardStraight(CShape* shape, int unused = 0);
    void RandBufferAdd(CShape* attacker, CShape* target);
    // The effect that goes with the gem buff of the last hits; 0 for none.
    int GetCurGemBufferID() const;

    // --- What the other players in the scene learn. All but the first only after a hit that was reported.

    void SendJumpToFangMsgArround();
    void SendBeginHardStraightMsgArround(CShape* shape, int ms);
    void SendMoveOffsetMsgArround(CShape* shape, float velX, float accX, float velY, float accY,
                                  float limit = 0);
    void SendAddBufferArround(CShape* shape, int bufferId, uint8_t hasDetails = 0, float hurtScale = 1,
                              int lastTime = 0, uint32_t giverType = 0, uint32_t giverId = 0, int elapse = 0,
                              uint32_t hurtOneTime = 0);

private:
    class Hit;
    class Timeline;

    static constexpr int kHitLists = 16;
    static constexpr int kHitListLength = 16;
    static constexpr int kMaxTargets = 64;

    // In a break window another skill may be queued, which starts at the window's own time.
    struct Break {
        bool isInWindow = false;
        int fireTime = -1;
        int queuedSkillId = -1;
    };

    // What its hits leave behind.
    struct Hits {
        int dynamicCount = 0;  // a dynamic hurt window pauses after each
        uint32_t dynamicNextTime = 0;
        bool isReported = false;  // the last one
        int gemBuffId = 0;
        std::vector<int> elementBuffs;  // of all the gems that have fired
        int elementBuffId = 0;
    };

    // Up to two summoners above a monster; any other shape itself.
    static CShape* masterOf(CShape* shape);
    bool hasDynamicHurt() const { return m_stages.isDynamicHurtStage == 1; }
    // By value: the scripts of monsters run meanwhile.
    void preload(tagSkillStagesInfo stages) const;
    // The function of its own script, or that of the shared script with its id appended.
    void runHook(const char* name);
    void callShared(const std::string& function);
    void callHurtFunction(int window);
    // Takes back its sounds and effects.
    void clearStages();
    void releaseUser();
    CEffect* findEffect(uint32_t id) const;
    template <class Offer>
    void search(int list, const CShape* hitter, Offer offer);
    void offerToEffects(int list, int attackType, const CShape& user, CShape& target, bool once);
    bool reportsOn(const CShape* shape) const;

    tagSkillInfo m_skillInfo;
    tagSkillStagesInfo m_stages;
    tagSkillExInfo m_exInfo;
    std::string m_updateHook;  // called in every frame
    bool m_isBasicAttack = false;
    int m_level = 1;
    ShapeRef m_user{kTypeNone, 0};
    int m_touchId = kNoTouch;

    bool m_finished = true;
    uint32_t m_startTime = 0;
    uint32_t m_finishTime = 0;
    int m_coolTime = 0;
    int m_forcedEndTime = -1;
    float m_startX = 0;
    float m_startY = 0;
    Break m_break;
    std::vector<uint32_t> m_autoStopSounds;

    ShapeRef m_lockedTarget;
    std::array<ShapeRef, kMaxTargets> m_targets;
    int m_destCount = 0;
    std::array<std::array<uint64_t, kHitListLength>, kHitLists> m_hitLists = {};
    Hits m_hits;
};
