// A buff: a timed state on an actor, such as a bonus, a curse, a transformation, poison or an aura.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Classes/world/objects/game_object.h"
#include "ga/types.h"

extern int g_curBufferNum;

// A child of its carrier, which has at most one of a kind and sums their modifiers whenever it needs a
// figure. The kind is the row of the buffer table; what each kind does is in buffer_kinds.cpp.
class CBuffer : public CGameObject {
public:
    CBuffer();
    explicit CBuffer(int bufferID);
    ~CBuffer() override;

    void InitByBufferID(int bufferID);
    void Reset() override;
    // Whether only a hit that stuns gives this kind.
    static bool IsNeedCompareHardStraight(int bufferID);

    // --- Its life

    void StartBuffer();
    // Its kind was added again.
    void ReDoBuffer();
    // It is taken off. Few kinds do the same when their time is up.
    void OnBufferDel();
    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void StartScript(const char* file);

    int GetBufferID() const { return m_bufferID; }
    // All its timing counts from here.
    uint32_t GetBufferAddTime() const { return m_bufferAddTime; }
    void UpdateBufferAddTime();
    uint32_t GetBufferLastTime() const { return m_lastTime; }
    void SetBufferLastTime(uint32_t ms) { m_lastTime = ms; }
    // From tick to tick.
    uint32_t GetBufferElapse() const { return m_elapse; }
    void SetBufferElapse(uint32_t ms) { m_elapse = ms; }

    // --- Who gave it and who carries it; null when gone.

    void SetShiFangType(uint32_t type) { m_caster.type = type; }
    void SetShiFangID(uint32_t id) { m_caster.id = id; }
    CShape* GetShiFangShape() const { return m_caster.find(); }
    CShape* GetSrcShape() const;

    // --- Its strength

    // The main factor, which each kind reads in its own way.
    float GetHurtScale() const { return m_hurtScale; }
    float GetPreHurtScale() const { return m_preHurtScale; }
    void SetHurtScale(float scale);
    // The damage of a tick. The start works it out from the giver's attack, unless it was fixed.
    uint32_t GetBufferHurtOneTime() const { return m_hurtOneTime; }
    void SetBufferHurtOneTime(uint32_t hurt) { m_hurtOneTime = hurt; }
    void FixHurtOneTime(uint32_t hurt);
    // The amount of kinds that are given one.
    uint32_t GetFixNum() const { return m_extraValue; }
    void SetFixNum(uint32_t value) { m_extraValue = value; }
    // How often a fire was laid.
    int GetLayerCount() const { return m_progress.layerCount; }

    // --- Modifiers that keep the larger of the old and the new value, and tell whether that is the new

    bool AddAttack(float fraction);
    bool AddDefenseAdd(float fraction);
    bool AddBaoji(float rate);
    bool SubAttack(float fraction);
    bool SubDefense(float fraction);
    bool AddRebountRate(float rate);
    void AddPoisonAttack(uint32_t amount);
    void AddHPRecover(uint32_t amount);
    void AddMPRecover(uint32_t amount);

    // --- Modifiers that are simply set

    void AddAttackNum(int amount) { m_modifiers.attackAddNum = amount; }
    void AddHP(uint32_t amount) { m_modifiers.hpAdd = amount; }
    void SetSpeedScale(float scale) { m_modifiers.speedScale = scale; }

    float GetAttackAdd() const { return m_modifiers.attackAdd; }
    int GetAttackAddNum() const { return m_modifiers.attackAddNum; }
    float GetAttackSub() const { return m_modifiers.attackSub; }
    float GetDefenseAdd() const { return m_modifiers.defenseAdd; }
    int GetDefenseAddNum() const { return m_modifiers.defenseAddNum; }
    float GetDefenseSub() const { return m_modifiers.defenseSub; }
    float GetBaojiAdd() const { return m_modifiers.baojiAdd; }
    uint32_t GetPoisonAttackAdd() const { return m_modifiers.poison_attackAdd; }
    int GetHPAdd() const { return static_cast<int>(m_modifiers.hpAdd); }
    int GetMPAdd() const { return m_modifiers.mpAdd; }
    uint32_t GetHPRecover() const { return m_modifiers.hpRecover; }
    uint32_t GetMPRecover() const { return m_modifiers.mpRecover; }
    float GetRebountRate() const { return m_modifiers.fantanjilv; }
    float GetSpeedScale() const { return m_modifiers.speedScale; }

    // As an aura: hands regeneration to the friendly players in its range.
    void RefreshPlayerHPRecover();
    void RefreshPlayerMPRecover();

    // --- Its look

    uint32_t GetBufferLostHPColor() const { return m_lostHPColor; }
    // 0: it has no icon.
    uint32_t GetImageSetId() const { return m_imageSetID; }
    uint32_t GetIconId() const { return m_iconID; }
    // For developers: its figures, line below line from the rectangle's left and top.
    void RenderAttribute(RECTF rect, float lineHeight);
    std::vector<std::string> DescribeAttributes() const;

private:
    struct Kind;
    struct Steps;

    struct Modifiers {
        uint32_t poison_attackAdd = 0;
        float attackAdd = 0;
        float defenseAdd = 0;
        int defenseAddNum = 0;
        uint32_t hpAdd = 0;
        int mpAdd = 0;
        int attackAddNum = 0;
        float baojiAdd = 0;
        float attackSub = 0;
        float defenseSub = 0;
        float speedScale = 1;
        uint32_t hpRecover = 0;
        uint32_t mpRecover = 0;
        float fantanjilv = 0;  // the chance to throw a hit back
    };

    // What its kind notes while it lasts.
    struct Progress {
        uint32_t nextTick = 0;
        uint32_t effectId = 0;
        uint32_t lastRecoverTime = 0;
        uint32_t lastSoundLoop = 0;
        int layerCount = 0;
        uint32_t savedModelId = 0;
        uint32_t savedWeaponModelId = 0;
        float savedScale = 1;
        int savedGroupLevel = 0;
        std::array<float, 7> attackCurve{};  // the last is its limit
        std::array<float, 6> defenseCurve{};
    };

    uint32_t age() const;
    // As shapes take it: -1 has no end.
    int length() const { return static_cast<int>(m_lastTime); }
    void takeHurtFrom(const CShape* shape);
    void apply(bool isStart);
    void showEffect(CShape& carrier, E_ATTACHPOINT_TYPE point);
    CGameObject* keptEffect(const CShape& carrier) const;
    void runTicks(CShape& carrier);
    void expire();
    void handOut(int kind, void (CBuffer::*raise)(uint32_t));

    int m_bufferID = 0;
    const Kind* m_kind;
    uint32_t m_lastTime = 1000;
    uint32_t m_elapse = 500;
    float m_hurtScale = 1;
    float m_affectArround = 1;  // the range of an aura
    uint32_t m_lostHPColor = 0xFF00FF00;
    uint32_t m_imageSetID = 0;
    uint32_t m_iconID = 0;

    uint32_t m_bufferAddTime = 0;
    ShapeRef m_caster;
    float m_preHurtScale = 1;
    uint32_t m_hurtOneTime = 0;
    bool m_isHurtFixed = false;
    uint32_t m_extraValue = 0;
    Modifiers m_modifiers;
    Progress m_progress;
};
