// Every monster and every figure of a scene that is no player. A row of the monster table makes it what it
// is.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Classes/world/actor/shape.h"
#include "ga/model/anim_info.h"

class MonsterRow;

enum MonsterKind : int {
    TYPE_MONSTER_NPC = 0,
    TYPE_MONSTER_NORMAL = 1,
    TYPE_MONSTER_BOSS = 2,
    TYPE_MONSTER_ELITE = 3,
    TYPE_MONSTER_PET = 4,
};

// How many there are, those in the pool included.
extern int g_monsterNum;

class CMonster : public CShape {
public:
    CMonster();
    ~CMonster() override;
    void Reset() override;

    // Fills it from its row; without one nothing happens. With `preload` its skills are loaded now.
    void CreateByID(unsigned id, bool preload = true);
    // As the server describes it. It gives the id too: decode first, then add it to the scene.
    bool json_decode(const std::string& text) override;

    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void Display(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void LoadCurGroupModelRes() override;
    // While off it does nothing at all.
    void EnableAI(bool on) { m_role.isAiOn = on; }

    // --- What it is

    // Its row of the monster table.
    unsigned GetOrigID() const { return m_row.id; }
    const char* GetOrigname() const { return m_row.origname.c_str(); }
    int GetMonsterType() const { return m_row.kind; }
    void SetMonsterType(int kind) { m_row.kind = kind; }
    bool IsBoss() const { return m_row.kind == TYPE_MONSTER_BOSS; }
    // Neither an NPC nor a pet.
    bool IsFighter() const { return m_row.kind >= TYPE_MONSTER_NORMAL && m_row.kind <= TYPE_MONSTER_ELITE; }
    // The server keeps its health.
    bool IsServerMonster() const { return m_row.serverMonster == 1; }
    unsigned GetShowNameId() const { return m_row.nameId; }
    void SetShowNameId(unsigned text) { m_row.nameId = text; }
    unsigned GetNameColor() const { return m_row.nameColor; }
    float GetNameScale() const { return m_row.nameScale; }
    float GetPower() const { return m_row.basePower; }
    float GetLevelScale() const { return m_row.levelScale; }
    int GetFinalPower() const { return m_row.power; }
    void SetFinalPower(int power) { m_row.power = power; }
    tagShapeProperty* GetMonsterProperty() { return GetShapeProperty(); }
    void SetFinalDefense(int defense) { GetMonsterProperty()->m_defense = defense; }
    void SetFinalShanBi(int dodge) { GetMonsterProperty()->m_shanbi = dodge; }
    void SetFinalBaoJi(int critical) { GetMonsterProperty()->m_baoji = critical; }

    // --- Its part in the scene

    // Of another camp than the main player's.
    bool IsHostile() const;
    bool IsSummoned() const { return GetSummonSrcShapeID() != 0 || GetSummonSource(); }
    // Dead or about to leave: another may come under its id.
    bool IsGone() const { return IsDelete() || GetHP() == 0; }
    // Automatic fighting goes for it first.
    bool IsFirstAttack() const { return m_role.firstAttack; }
    void SetFirstAttack(bool first) { m_role.firstAttack = first; }
    // It dies in slow motion.
    bool GetSlowEffect() const { return m_role.slowEffect; }
    void SetSlowEffect(bool slow) { m_role.slowEffect = slow; }
    // 1 keeps it out of the count of kills.
    int GetIgnoreOnStage() const { return m_role.ignoreOnStage; }
    // How long it sleeps once it is let begin.
    int GetActiveSleepTime() const { return m_role.activeSleepTime; }
    void SetActiveSleepTime(int milliseconds) { m_role.activeSleepTime = milliseconds; }
    bool IsMine() const { return m_role.isMine; }
    int GetMineIndex() const { return m_role.mineIndex; }
    CMonster* GetEnemy() const;
    // Tells the server of its first enemy.
    void RequestChangeFirstEnemy(CShape* unused);

    // 1: nobody walks through it.
    int GetBlock() const { return m_row.block; }
    // Has one of those block the ground around it, or free what it has blocked.
    void SetCellsBlocked(bool blocked);
    bool HasBlockedCells() const { return m_role.blockedArea.has_value(); }

    // The global function that runs when the player touches it. Without a name the last one stays.
    void SetTouchFunction(std::optional<std::string> name);
    bool HasTouchFunction() const { return m_role.touchFunction.has_value(); }
    void OnClickedByPlayer();

    // --- Values that only scripts give a meaning

    int GetSpecialType() const { return m_role.specialType; }
    void SetSpecialType(int type) { m_role.specialType = type; }
    bool GetIsUseSkill() const { return m_role.isUseSkill; }
    void SetIsUseSkill(bool uses) { m_role.isUseSkill = uses; }
    int GetPuppet() const { return m_role.puppet; }
    void SetPuppet(int puppet) { m_role.puppet = puppet; }
    int GetRank() const { return m_role.rank; }
    void SetRank(int rank) { m_role.rank = rank; }
    // 0 to 4.
    int GetExtraValue(int index) const;
    void SetExtraValue(int index, int value);

    // --- Skills

    void SetBossSkillID(unsigned id);
    // The first of its boss skills. Without any these give its normal skill.
    void SetBossDefaultSkillID(unsigned id);
    unsigned GetBossDefaultSkillID() const;
    unsigned GetRandBossSkillID() override;
    // The more it is hurt, the more often a boss skill.
    unsigned GetRandSkillID() override;

    // --- Its end

    // Takes all its health, and never in slow motion.
    void Kill(bool drops);
    void KillSelf() override;
    // It dies so long after it was added; -1 never.
    void SetMonsterLife(int milliseconds, const std::string& deathAction, const std::string& deathSound = "");
    void AutoDead();
    void OnDeadForServer() {}

    // --- What it wears

    // Both give 0.
    int OpenBackEffect(int modelId = 2696, int group = 0, int level = 0, const std::string& action = "s000",
                       E_ATTACHPOINT_TYPE point = kAttachChest);
    int CloseBackEffect();
    void MonsterSetWingID(int wingId);
    void RenderWing();
    void RenderBackEffect();

private:
    // A model that hangs on a joint.
    struct Ornament {
        int modelId;
        int group;
        int level;
        std::string action;  // "" for its first
        E_ATTACHPOINT_TYPE point;
    };

    // What its row of the table has given it, beside the shape's values.
    struct RowValues {
        unsigned id = 0;
        std::string origname;
        int kind = TYPE_MONSTER_NPC;
        int serverMonster = 0;
        unsigned nameId = 0;
        unsigned nameColor = 0;
        float nameScale = 0;
        float basePower = 0;
        float levelScale = 0;
        int power = 0;
        int block = 0;
        RECTF blockReach;                 // how far to each side; `top` is upward
        std::optional<float> lowHpEvent;  // the share of its health below which it fires; gone once it has
    };

    // What scene, server and scripts have made of it.
    struct Role {
        bool isAiOn = true;
        bool firstAttack = false;
        bool slowEffect = false;
        int ignoreOnStage = 0;
        int activeSleepTime = 0;
        bool isMine = false;
        int mineIndex = 0;
        uint32_t enemyId = 0;
        std::optional<RECTF> blockedArea;
        std::optional<std::string> touchFunction;
        unsigned taskState = 0;
        uint32_t taskCheckTime = 0;
        int specialType = 0;
        bool isUseSkill = false;
        int puppet = 0;
        int rank = 0;
        std::array<int, 5> extraValues{};
        int lifeTime = -1;
        std::string deathAction;
        std::string deathSound;
        std::optional<Ornament> backEffect;
    };

    struct Animations {
        ga::model::tagAnimInfo leftWeapon, rightWeapon, wing, backEffect, taskMark, qteMark;
    };

    void readStrength(const MonsterRow& row);
    void readLook(const MonsterRow& row);
    void readProfiles(const MonsterRow& row, bool preload);
    void readAi(const MonsterRow& row, bool preload);
    void readSkills(const MonsterRow& row, bool preload);
    void startAi(const MonsterRow& row);
    void readLateColumns(const MonsterRow& row);

    float healthShare() const;
    bool callGlobal(const std::string& function);
    void fireLowHpEvent();
    void standIfIdle();

    bool invitesToTalk() const;
    void renderMarks();
    void renderOrnament(const Ornament& ornament, ga::model::tagAnimInfo& anim, float turn);

    RowValues m_row;
    Role m_role;
    std::vector<uint32_t> m_bossSkills;
    Animations m_anims;
};
