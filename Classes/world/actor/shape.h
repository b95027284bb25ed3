// What has a body in the world: players, monsters, effects and goods. It walks, flies and falls, plays
// actions, uses skills and takes damage. Times are milliseconds of the game clock.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/world/actor/action_queue.h"
#include "Classes/world/actor/overlay/shape_overlay.h"
#include "Classes/world/actor/shape_types.h"
#include "Classes/world/combat/skill_info.h"
#include "Classes/world/objects/game_object.h"
#include "Classes/world/player/player_records.h"
#include "ga/types.h"

class CAAI;

// Every name that scripts call is a member. The sources are cut as the headings are.
class CShape : public CGameObject {
public:
    using tagAiInfo = ::tagAiInfo;

    explicit CShape(ObjectType type = kTypeNone);
    ~CShape() override;

    void Reset() override;
    // Fills it from what the server sent.
    virtual bool json_decode(const std::string& /*text*/) { return false; }
    bool IsMainPlayer() const;
    virtual bool IsHiredShape() const { return false; }
    // Null unless it is one.
    CMonster* AsMonster();
    CPlayer* AsPlayer();
    // Its parent, if that is a scene.
    CScene* GetParentScene() const;

    tagShapeProperty* GetShapeProperty() { return &m_property; }
    const tagShapeProperty* GetShapeProperty() const { return &m_property; }
    tagShapeExInfo* GetShapeExInfo() { return &m_exInfo; }
    ShapeLook& Look() { return m_look; }
    const ShapeLook& Look() const { return m_look; }
    ShapeTraits& Traits() { return m_traits; }
    const ShapeTraits& Traits() const { return m_traits; }
    AiSettings& Ai() { return m_ai; }
    const AiSettings& Ai() const { return m_ai; }

    // --- Values (shape.cpp)

    uint32_t GetHP() const { return m_property.m_hp; }
    uint32_t GetMP() const { return m_property.m_mp; }
    uint32_t GetNq() const { return m_property.m_Nq; }
    uint32_t GetMaxHP() const { return m_property.m_maxHP; }
    uint32_t GetMaxMP() const { return m_property.m_maxMP; }
    uint32_t GetMaxNq() const { return m_property.m_maxNq; }
    // At most the maximum.
    void SetHP(uint32_t hp);
    void SetMP(uint32_t mp);
    void SetNq(uint32_t nq);
    void SetMaxHP(uint32_t hp) { m_property.m_maxHP = hp; }
    void SetMaxMP(uint32_t mp) { m_property.m_maxMP = mp; }
    void SetMaxNq(uint32_t nq) { m_property.m_maxNq = nq; }
    // With a rising number.
    void AddHP(uint32_t hp);
    void AddMP(uint32_t mp);
    void SubMP(uint32_t mp);

    int GetLevel() const { return m_property.m_nLevel; }
    // A monster takes attack and defence of that level. Players add their stamina.
    virtual void SetLevel(int level);
    uint32_t GetCamp() const { return m_property.m_nCamp; }
    void SetCamp(int camp) { m_property.m_nCamp = camp; }
    uint32_t GetRMBNUM() const { return m_property.m_nRMBNUM; }
    void SetRMBNUM(uint32_t amount) { m_property.m_nRMBNUM = amount; }
    virtual uint32_t GetShanbi() const { return m_property.m_shanbi; }
    void SetShanbi(uint32_t dodge) { m_property.m_shanbi = dodge; }
    virtual uint32_t GetBaoji() const { return m_property.m_baoji; }
    void SetBaoji(uint32_t critical) { m_property.m_baoji = critical; }

    uint32_t GetBaseHP() const { return m_property.m_maxHP; }
    uint32_t GetBaseAttack() const { return m_property.m_attack; }
    uint32_t GetBaseDefense() const { return m_property.m_defense; }
    void SetBaseAttack(uint32_t attack) { m_property.m_attack = attack; }
    void SetFinalAttack(uint32_t attack) { SetBaseAttack(attack); }
    void SetBaseDefense(uint32_t defense) { m_property.m_defense = defense; }
    virtual uint32_t GetFinalHP() const;
    virtual uint32_t GetFinalAttack(bool withBuffs = true) const;
    virtual uint32_t GetFinalDefense(bool /*withBuffs*/ = true) const { return m_property.m_defense; }
    virtual uint32_t GetFightPowerValue() const { return 1; }
    virtual float GetSkillAttackAdd() const { return 0; }

    virtual float GetMingZhongRate() const { return m_traits.hitRate; }
    void SetMingZhongRate(float rate) { m_traits.hitRate = rate; }
    virtual float GetBaojiRate() const { return m_traits.criticalRate; }
    void SetBaojiRate(float rate) { m_traits.criticalRate = rate; }
    float GetQteRate() const { return m_traits.qteRate; }
    void SetQteRate(float rate) { m_traits.qteRate = rate; }
    float GetReboundRate() const { return m_traits.reboundRate + GetBufferAddReboundRate(); }
    void SetReboundRate(float rate) { m_traits.reboundRate = rate; }
    float GetReboundValueScale() const { return m_traits.reboundValueScale; }
    void SetReboundValueScale(float scale) { m_traits.reboundValueScale = scale; }
    int GetRace() const { return m_traits.race; }
    virtual float GetRaceRate() const { return 0.2f; }
    virtual uint32_t GetNPTime() const { return 5000; }
    int GetHardStraight() const { return m_traits.hardStraight; }
    int GetKnockDownTime() const { return m_traits.knockDownHits; }
    bool GetCanBeHard() const { return m_traits.canBeHard; }
    bool CanBeAttack() const { return m_traits.canBeAttacked; }
    void EnableCanBeAttack(bool enable) { m_traits.canBeAttacked = enable; }
    bool CanBeCatch() const { return m_traits.canBeCaught; }
    bool GetIgnoreBuff() const { return m_traits.ignoresBuffs; }
    bool GetIsMining() const { return m_traits.isMining; }
    bool GetIsJuQingGuai() const { return m_traits.isStoryMonster; }
    void SetJuQingGuai(bool isStoryMonster = false) { m_traits.isStoryMonster = isStoryMonster; }
    // One at random; "" when it has none.
    const char* GetBeAttackSound() const;
    const char* GetDeadSound() const;

    // --- Timed states (shape_states.cpp). A length of -1 has no end.

    // Stuns, unless it's immune: skill and walk stop.
    void BeginHardStraight(int milliseconds);
    void CancelHardStraight() { m_states.hardStraight = {}; }
    bool IsInHardStraight() const { return m_states.hardStraight.holds(); }
    int GetHardStraightLastTime() const { return m_states.hardStraight.left(); }
    int GetBeginHardStraightTime() const { return m_states.hardStraight.length; }
    void BeginCannotHardStraight(int milliseconds);
    void CancelCannotHardStraight() { m_states.cannotHardStraight = {}; }
    bool IsInCannotHardStraight() const { return m_states.cannotHardStraight.holds(); }
    void BeginGeDang(int milliseconds) { m_states.parry.beginKeepingLonger(milliseconds); }
    bool IsInGeDang() const { return m_states.parry.holds(); }
    void BeginKnockDownTime(int milliseconds);
    bool IsInKnockDown() const { return m_states.knockDown.holds(); }
    void BeginGodTime(int milliseconds) { m_states.god.begin(milliseconds); }
    bool IsInGodTime() const { return m_states.god.holds(); }
    void BeginTaunt(int milliseconds, uint32_t enemyType, uint32_t enemyId, bool stopsSkill = true);
    bool IsInTauntState() const { return m_states.taunt.runs(); }
    void BeginCannotMove(int milliseconds);
    virtual bool IsInCannotMove() const { return m_states.cannotMove.runs(); }
    void BeginCannotUseSkill(int milliseconds) { m_states.cannotUseSkill.begin(milliseconds); }
    bool IsInCannotUseSkill() const { return m_states.cannotUseSkill.runs(); }
    // Also ends the step under way.
    void Sleep(int milliseconds) override;

    // --- Buffs, which are its children (shape_buffs.cpp)

    // One that it has already is renewed.
    CBuffer* AddBuffer(int buffId, uint32_t casterType = 0, uint32_t casterId = 0);
    // Values of 0 leave those of the table.
    CBuffer* AddBufferEx(int buffId, float hurtScale, int duration = 0, uint32_t casterType = 0,
                         uint32_t casterId = 0, uint32_t interval = 0, uint32_t value = 0,
                         uint32_t hurtOnce = 0);
    CBuffer* FindBuffer(int buffId) const;
    bool GetBuffer(int buffId) const { return FindBuffer(buffId) != nullptr; }
    void DelBuffer(int buffId);
    // Its effects go too.
    void DeleteAllBuffer();
    bool IsBufferNeedCompareHardStraight(int buffId) const;

    // A factor; the others are sums.
    float GetSpeedAdd() const;
    int GetBufferHPAdd() const;
    int GetBufferMPAdd() const;
    int GetBufferAttackAddNum() const;
    int GetBufferDefenseAddNum() const;
    int GetBufferPosionAttackAdd() const;
    float GetBufferAttackAdd() const;
    float GetBufferDefenseAdd() const;
    float GetBufferBaojiAdd() const;
    float GetBufferAttackSub() const;
    float GetBufferDefenseSub() const;
    float GetBufferAddReboundRate() const;

    // --- Walking (shape_walk.cpp)

    // A straight step. Unless it's silent, the scene hears of it.
    void MoveStep(kmVec3 begin, kmVec3 end, float speed = 4, bool silent = false,
                  ENUM_RUN_STATE run = kRunOrWalk);
    void MoveStep(kmVec3 end, float speed = 4, bool silent = false, ENUM_RUN_STATE run = kRunOrWalk);
    void MoveStep(float x, float y, float speed = 4, bool silent = false, ENUM_RUN_STATE run = kRunOrWalk);
    void MoveStep(float x1, float y1, float x2, float y2, float speed, bool silent = false,
                  ENUM_RUN_STATE run = kRunOrWalk);
    // Along a path around what blocks the way.
    void AutoMoveTo(float x, float y, bool silent = false, ENUM_RUN_STATE run = kRunOrWalk);
    // A frame of that walk.
    virtual void AutoMoveAI();
    void StopMove(bool report = false);
    // Places an actor that this client commands, for all players.
    void AICSetPos(float x, float y, int direction);
    void SetPosXYFix(float x, float y) override;

    void AddPathPoint(float x, float y) { m_walk.path.emplace_back(x, y); }
    void ClearPathPoint() { m_walk.path.clear(); }
    void SetIsArrive(bool arrived) { m_walk.isArrived = arrived; }
    bool IsArrive() const { return m_walk.isArrived && m_walk.path.empty(); }
    kmVec3 GetBeginPos() const { return m_walk.begin; }
    kmVec3 GetEndPos() const { return m_walk.end; }
    void SetSpiritPosXY(float x, float y) { m_walk.begin = {x, y, m_walk.begin.z}; }
    void SetSpiritPosXYZ(float x, float y, float z) { m_walk.begin = {x, y, z}; }
    float GetXSpeed() const { return m_walk.speed; }
    void SetXSpeed(float speed) { m_walk.speed = speed; }
    void SetFinalXSpeed(float speed) { m_property.m_speed = speed; }
    float GetSkillRunMoveSpeed() const { return m_walk.skillRunSpeed; }
    void SetSkillRunMoveSpeed(float speed) { m_walk.skillRunSpeed = speed; }
    bool IsSkillRunningCanMove() const { return m_walk.canMoveInSkill; }
    void EnableSkillRunningCanMove(bool enable) { m_walk.canMoveInSkill = enable; }
    const char* GetRunAction() const { return m_walk.runAction.c_str(); }
    void SetRunAction(std::string_view action) { m_walk.runAction = action; }
    int IsFixPos() const { return m_traits.fixPos; }
    bool GetIgnoreBlock() const { return m_traits.ignoresBlocks; }
    void SetIgnoreBlock(bool ignore) { m_traits.ignoresBlocks = ignore; }
    virtual bool IsKeyMove() const { return false; }
    virtual bool GetKeyState(int /*key*/) const { return false; }
    virtual void ResetPlayerDir() {}

    // --- Pushes, flights and jumps (shape_motion.cpp)

    // Upwards it leaves the ground. In x it needs an acceleration; one that brakes ends it at a standstill.
    void MoveOffset(float vx, float ax, float vy, float ay, bool fallsOnLanding = true, int duration = -1,
                    float limit = -1);
    void MoveOffsetLimit(float vx, float ax, float vy, float ay, float limit);
    void StopXMoveOffect();
    void DropDownPos(float groundY, float vy, float ay, bool fallsOnLanding = true);
    // Slides over the ground.
    void NewMoveOffset(float vx, float ax, float vy, float ay, int duration);
    void JumpTo(float x, float y);
    // It rides on a point of another actor's model.
    void AttachToShape(uint32_t type, uint32_t id, int point);
    void EndShapeAttach() { m_carrier = {}; }

    bool IsFloating() const { return m_flight.isFloating; }
    void SetFloating(bool floating) { m_flight.isFloating = floating; }
    bool IsPlayerFly() const { return m_flight.isPlayerFly; }
    void EnablePlayerFly(bool enable) { m_flight.isPlayerFly = enable; }
    float GetFloatingStartY() const { return m_flight.groundY; }
    void SetFloatingStaryY(float y) { m_flight.groundY = y; }
    // Its row, also while it is in the air.
    float GetGroundY() const { return IsFloating() ? m_flight.groundY : GetPosY(); }
    void SetVel(kmVec2 velocity) { m_flight.startVelocity = velocity; }
    void SetAcc(kmVec2 acceleration) { m_flight.acceleration = acceleration; }
    kmVec2 GetCurMoveOffsetVel() const { return m_flight.velocity; }
    void SetCurMoveOffsetVel(kmVec2 velocity) { m_flight.velocity = velocity; }
    kmVec2 GetCurMoveOffsetAcc() const { return m_flight.acceleration; }
    void SetCurMoveOffsetAcc(kmVec2 acceleration) { SetAcc(acceleration); }

    // --- Places (shape_positions.cpp). Rectangles have their smaller y as top.

    void CalculateShapeRect();
    RECTF GetShapeRect() const { return m_rect; }
    RECTF GetShapeBigRect() const { return m_bigRect; }
    float GetShapeWidth() const { return m_rect.right - m_rect.left; }
    float GetShapeHeight() const { return m_rect.bottom - m_rect.top; }
    float Distance(const CShape& other) const;
    // From where a skill reaches the target: on any side; on its own side; on its own side and in view.
    kmVec2 GetAttackShapePos(const CShape& target, uint32_t skillId) const;
    kmVec2 GetAttackShapePosEx(const CShape& target, uint32_t skillId) const;
    kmVec2 GetAttackShapePos2(const CShape& target, uint32_t skillId) const;
    // A free point on the way there.
    kmVec2 GetNearShapePos(const CShape* target, uint32_t skillId) const;
    kmVec2 GetRunAwayPos() const;
    // The first free point of a circle around it; the angle is in degrees.
    kmVec2 GetArroundPos(float radius, float angle = 1, bool useAngle = false) const;
    // 1 towards the main player, 2 away, 3 anywhere near.
    bool AI_GetMoveToPostionWithType(int type, float& x, float& y);

    void AddStrikeBox(E_ATTACHPOINT_TYPE point, float left, float right, float bottom, float top);
    void AddStrikeBox(E_ATTACHPOINT_TYPE from, E_ATTACHPOINT_TYPE to, float fromWidth, float toWidth);
    const std::vector<tagStrikeBox>& GetStrikeBoxes() const { return m_strikeBoxes; }

    // --- Actions (shape_actions.cpp)

    // After those that wait.
    void PlayAction(std::string_view action, int times = 1);
    // Without force, one that is playing so goes on.
    void PlayActionImmediately(std::string_view action, int times = 1, bool force = true);
    // With a state for so long: 1 knocked down, 2 invulnerable.
    void PlayActionEx(std::string_view action, int times = 1, int state = 0, int milliseconds = 0);
    void PlayActionImmediatelyEx(std::string_view action, int times = 1, int state = 0, int milliseconds = 0,
                                 bool force = true);
    // It falls and stays down.
    void PlayDeathActions();
    bool IsCurAnim(std::string_view action) const { return m_actions.current() == action; }
    const std::string& GetCurAction() const { return m_actions.current(); }
    void JumpToAnimElapse(uint32_t milliseconds) { m_actions.anim().m_nAnimTime = milliseconds; }
    float GetAnimScale() const { return m_look.animScale; }
    void SetAnimScale(float scale) { m_look.animScale = scale; }
    // How far its animations go in this frame.
    uint32_t GetAnimStep() const;
    // The body's animation, with its world matrix.
    ga::model::tagAnimInfo& GetAnimInfo() { return m_actions.anim(); }
    const kmMat4& GetWorldMatrix() const { return m_actions.anim().m_matWorld; }
    bool IsAutoResetAction() const { return m_ai.autoResetAction; }
    void EnableAutoResetAction(bool enable) { m_ai.autoResetAction = enable; }

    // --- Enemies and summons (shape_targets.cpp), all in the current scene

    void SetFirstEnemy(int type, uint32_t id) { m_firstEnemy = {type, id}; }
    void SetFirstEnemyByShape(const CShape* enemy);
    ShapeRef GetFirstEnemyRef() const { return m_firstEnemy; }
    // The one that was set; another when that is gone or dead.
    CShape* GetFirstEnemy();
    CShape* GetRandEnemy();
    CShape* AI_GetEnemy();
    CShape* AI_GetLockedEnemy();
    CShape* GetAimShape() const;
    // The enemy nearest to that player.
    CShape* GetFirstAtkTarget(const CPlayer* player) const;
    // The first monster, or actor, that the skill reaches.
    CShape* GetCanAttackEnemy(uint32_t skillId) const;
    CShape* GetCanAttackEnemyAndPlayer(uint32_t skillId) const;
    // Lists all monsters, or players, that it reaches, and gives their number.
    int GetAllAttackEnemy(uint32_t skillId);
    CMonster* GetAttackEnemyByID(int index) const;
    int GetCanAttackPlayerOnly(uint32_t skillId);
    CShape* CanAttackEnemyOnlyShape(int index) const;
    // Monsters in the skill's way, friend or foe.
    int GetSkillAttackNum(uint32_t skillId) const;

    void SetHurtSrcShape(int type, uint32_t id) { m_hits.lastAttacker = {type, id}; }
    CShape* GetHurtSrcShape() const { return m_hits.lastAttacker.find(); }
    void SetSummonSourceShape(uint32_t type, uint32_t id) { m_summoner = {type, id}; }
    CShape* GetSummonSource() const { return m_summoner.find(); }
    // kTypeNone unless it was summoned.
    uint32_t GetSummonSrcShapeType() const { return m_summoner.type; }
    uint32_t GetSummonSrcShapeID() const { return m_summoner.id; }
    void SetSummonSrcSkillID(uint32_t skillId) { m_summonSkillId = skillId; }
    uint32_t GetSummonSrcSkillID() const { return m_summonSkillId; }
    void AddToAllSummonMonsters(uint32_t id) { m_summoned.push_back(id); }
    int GetCurSummonMonsterNumber() const { return static_cast<int>(m_summoned.size()); }
    // Forgets those that are gone.
    void UpdateAllSummonMonsters();
    // Kills them.
    void ClearAllSummonMonsters();

    // --- Skills (shape_skills.cpp). It keeps each skill that it has used; they are no children.

    // `length`, unless 0, is handed to the skill.
    bool UseSkill(int skillId, int length = 0);
    void StopSkill();
    virtual void ClearUseSkill();
    void PreLoadSkill(int skillId);
    CSkill* GetCurSkill() const { return m_skill; }
    bool IsSkillRunning() const;
    // Whether it can pay.
    bool MeetSkill(int skillId);
    // Valid until the next call.
    tagSkillInfo* GetSkillInfoByID(int skillId);
    uint32_t GetLastTouchUseSkillTime() const { return m_touchedSkillTime; }
    int GetLastTouchSkillID() const { return m_touchedSkillId; }

    CSkill* GetSkillFromCache(uint32_t skillId) const;
    const std::vector<std::unique_ptr<CSkill>>& GetSkillCache() const { return m_skillCache; }
    void ClearSkillCache();
    // The skills' own timers, which the buttons show.
    void ResetSkillCoolDownTime();
    // True when the AI may use it again.
    bool CheckSkillCooldown(int skillId) const;
    void ClearSkillCooldown() { m_skillUseTimes.clear(); }
    void ClearSkillUseTime(int skillId) { m_skillUseTimes[skillId] = 0; }

    // A key by its weight; -1 when there is none.
    static int PieChoose(const WeightMap& weights);
    // Among the skills that are ready, unless low HP calls for its own.
    int PieChooseSkill(const WeightMap& weights) const;
    int LowHPSkillChoose() const;
    // -1 when it has none.
    uint32_t GetStandUpSkillID() const;
    virtual uint32_t GetRandSkillID() { return 0; }
    virtual uint32_t GetRandBossSkillID() { return 0; }
    uint32_t GetNormalSkillID() const { return m_ai.normalSkillId; }
    void SetNormalSkillID(uint32_t skillId) { m_ai.normalSkillId = skillId; }

    // How often the skill in use has hit a target.
    void IncressAttackShapeInfo(const CShape* target, uint32_t skillId);
    int GetAttackShapeInfo(const CShape* target, uint32_t skillId) const;

    // --- Damage (shape_damage.cpp)

    // Where the server owns the HP, the loss is only shown and reported. `deathFlag` goes to the scene.
    void LostHP(uint32_t amount, bool isCritical = false, CShape* attacker = nullptr,
                E_BLOOD_TYPE kind = BLOOD_OTHER, bool deathFlag = true);
    // All of it, also from one that loses the same by every hit.
    void LoseAllHP(CShape* attacker = nullptr, bool deathFlag = true);
    virtual void KillSelf();
    // It falls and stays down. Of a death that the server or a script declares, only its own script hears,
    // not those that ScriptDeadEffect runs besides.
    enum class Death { kFought, kDeclared };
    void ShowDeath(Death death);
    // Nobody hears of this death.
    void KillSelfEx();
    // Whether the skill of its summoner may stun the target.
    bool CanBeHardStraight(int skillId, CShape* target) const;
    // Before the last hit.
    int GetMonsterCurrentHP() const { return m_hits.hpBeforeHit; }
    bool IsInBattle() const { return m_hits.isInBattle; }

    // The combo: hits dealt without a pause.
    void IncreaseBatterNumber();
    void ResetBatterCount();
    int GetBatterNumber() const { return m_hits.combo; }
    uint32_t GetLastIncreaseBatterNumTime() const { return m_hits.comboTime; }
    // Hits taken without a pause.
    void IncreaseHurtNumber();
    void CancelHurtCount() { m_hits.hurtCount = 0; }
    int GetHurtNumber() const { return m_hits.hurtCount; }
    uint32_t GetLastHurtTime() const { return m_hits.hurtTime; }

    // --- A frame (shape_frame.cpp)

    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    // It isn't drawn before.
    bool HasAiRun() const { return m_hasAiRun; }
    bool IsInFrustum() const { return m_isInFrustum; }

    // --- Thinking (shape_hooks.cpp, shape_ai.cpp)

    int ScriptStart() override;
    int ScriptUpdate() override;
    int ScriptDeadEffect() override;
    int ScriptOnHurt() override;
    int ScriptStandUp() override;
    int DispatchMsg(int message, int first, int second) override;
    // To the scripts of all other monsters.
    bool SendMsgtoAround(int message, int unused = 0);
    bool OnAttackSuc();

    bool IsDefaultAI() const { return m_ai.isDefaultAI; }
    void SetIsDefaultAI(bool enable) { m_ai.isDefaultAI = enable; }
    bool IsCommander() const { return m_ai.isCommander; }
    void SetIsCommander(bool commands) { m_ai.isCommander = commands; }
    AiProgress::State GetAiState() const { return m_progress.state; }
    // Its birth has begun in view.
    bool HasAppeared() const { return m_progress.isBornStarted; }
    // The profile in force, or the defaults.
    const tagAiInfo& ActiveAi() const;
    uint32_t GetUseSkillTimeElapse() const { return m_ai.useSkillInterval; }
    void SetUseSkillTimeElapse(uint32_t milliseconds) { m_ai.useSkillInterval = milliseconds; }
    uint32_t GetStandTimeElapse() const { return m_ai.standInterval; }
    void SetStandTimeElapse(uint32_t milliseconds) { m_ai.standInterval = milliseconds; }
    float GetRunAwayRate() const { return m_ai.runAwayRate; }
    void SetRunAwayRate(float rate) { m_ai.runAwayRate = rate; }
    float GetWarnDistance() const { return m_ai.warnDistance; }
    void SetWarnDistance(float distance) { m_ai.warnDistance = distance; }

    // The automatic fight, which replaces all other thinking.
    void StartAAI(uint32_t aiId = 88);
    void StopAAI() { m_isInAai = false; }
    bool InAAI() const { return m_isInAai; }
    CAAI& GetAAI();
    // The main player drinks when less than half is left.
    void MonitorHP();
    void MonitorMP();

    // --- Looks

    uint32_t GetModelID() const { return m_property.m_dwModelID; }
    void SetModelID(uint32_t id) { m_property.m_dwModelID = id; }
    virtual void SetScale(float scale) { m_property.m_vScale = {scale, scale, scale}; }
    virtual void SetScale(kmVec3 scale) { m_property.m_vScale = scale; }
    float GetScale() const { return m_property.m_vScale.x; }
    void GetScale(kmVec3& scale) const { scale = m_property.m_vScale; }
    void SetAngleX(float degrees) { m_look.angleX = degrees; }
    uint32_t GetModelColor() const { return m_look.modelColor; }
    void SetModelColor(uint32_t color) { m_look.modelColor = color; }
    void BeginFlashColor(uint32_t duration, uint32_t period, uint32_t color);
    void ShowGroup(int group, int level) { m_look.showGroup = group, m_look.showGroupLevel = level; }
    int GetShowGroupGroup() const { return m_look.showGroup; }
    int GetShowGroupLevel() const { return m_look.showGroupLevel; }
    void SetShowGroupLevel(int level) { m_look.showGroupLevel = level; }
    uint32_t GetClothesGroup() const { return m_look.clothesGroup; }
    void SetClothesGroup(uint32_t group) { m_look.clothesGroup = group; }
    uint32_t GetShoulderGroup() const { return m_look.shoulderGroup; }
    void SetShoulderGroup(uint32_t group) { m_look.shoulderGroup = group; }
    bool GetChangeGroup() const { return m_look.changeGroup; }
    void SetChangeGroup(bool change) { m_look.changeGroup = change; }
    bool GetGhostPossessed() const { return m_look.isGhostPossessed; }
    bool GetSpiritState() const { return m_look.showSpirit; }
    void SetSpiritState(bool show) { m_look.showSpirit = show; }
    uint32_t GetWeaponModelID() const { return m_look.weaponModelId; }
    void SetWeaponModelID(uint32_t id) { m_look.weaponModelId = id; }
    void SetWeaponLevel(int level) { m_look.weaponLevel = static_cast<int16_t>(level); }
    void SetWeaponUpgradeLevel(int level) { m_look.weaponUpgradeLevel = static_cast<int16_t>(level); }
    void SetWeaponFumo(int level) { m_look.weaponFumo = static_cast<int16_t>(level); }
    void SetXuLiWeaponLevel(int level) { m_look.xuLiWeaponLevel = level; }
    void EnableChangeWeaponeLevel(bool enable) { m_look.changeWeaponLevel = enable; }
    void EnableDouble(bool enable) { m_look.isDouble = enable; }
    int GetBaoShiType() const { return m_look.baoShiType; }
    void SetWingIdAndLevel(int wingId, int level);
    tagAllWingInfo* GetAllWingInfo() { return &m_wings; }
    const tagAllWingInfo* GetAllWingInfo() const { return &m_wings; }
    tagPlayerWing* GetWingInfo() { return &m_horcrux; }
    const tagPlayerWing* GetWingInfo() const { return &m_horcrux; }
    bool CheckVisible() const { return m_look.isVisible; }
    bool GetShowOutLine() const { return m_look.showOutLine; }
    void ShowShadow(bool show) { m_look.showShadow = show; }
    void SetIsShowName(bool show) { m_look.showName = show; }
    void Show2DContent(bool show) { m_look.show2DContent = show; }
    bool IsShowHP() const { return m_look.showHp; }
    void ShowHP(bool show) { m_look.showHp = show; }
    void ShowHpBar(bool show) { m_look.showHpBar = show; }
    int GetFaceNum() const { return m_look.faceNum; }
    virtual void LoadWeaponModel(int /*id*/) {}
    virtual void LoadCurGroupModelRes() {}

    // --- Its model (shape_model.cpp)

    // Its children, and what lies at its feet. The body is up to each kind of shape.
    void Display(CMainCamera* camera, ga::math::Frustum* frustum) override;
    // A monster that blocks the way does so only while it's seen.
    void SetVisible(bool visible);
    // The point's own matrix, and its place in the world. False while the model isn't loaded.
    bool CalculateAttachPoint(int point, kmMat4& matrix, kmVec3& position);
    // The weapon's first group shows a subset at a level, its second the subset `glow` unless that is -1.
    void RenderWeapon(ga::model::tagAnimInfo& anim, ga::model::ATTACHPOINT point, int glow, int subset,
                      int level, uint32_t color, bool forPage);
    // An icon that stands upright in the world.
    static void Render2DTexIcon(const kmVec3& foot, unsigned imageSet, unsigned icon, float width,
                                float height, float lift);
    uint32_t GetAnimTimeLength(std::string_view action) const;
    bool IsHaveAnim(std::string_view action) const;
    void PreLoadModel(int modelId);
    void PreLoadAnim(std::string_view action);
    CEffect* AddEffect(uint32_t modelId, int life, E_ATTACHPOINT_TYPE point);
    void DelAllEffect();

    // --- What is drawn over it (shape_signs.cpp)

    void Display2DContent() override;
    void DisplayBloodText() override;
    void AddBloodText(uint32_t value, E_BLOOD_TYPE kind);
    void SendMsgAddBloodText(uint32_t value, E_BLOOD_TYPE kind);
    void AddShapeTip(SHAPESTATE state);
    void ShowStateTip();
    void Talk(int textId, int milliseconds = 3000, uint32_t color = 0xFFD47C25);
    void TalkEx(std::string_view text, int milliseconds = 3000, uint32_t color = 0xFFD47C25);
    void ShowFreeUseBtn(bool show);
    bool checkFreeBtnShow() const;
    const ShapeOverlay& GetOverlay() const { return m_overlay; }

protected:
    void OnAdded(bool hadParent) override;
    void OnLeaving() override;
    void ReleaseOwned() override;
    bool CanThink() const override { return m_canAct && !(IsActor() && IsFloating()); }
    // Build the frames of a body that shows one group, and of the shadow.
    void buildModel(ga::model::Model& model, uint32_t color);
    void buildShadow(CMainCamera* camera, int level, const kmVec3& offset);

    tagShapeProperty m_property;
    ShapeLook m_look;
    ShapeTraits m_traits;
    ShapeWalk m_walk;
    ShapeFlight m_flight;
    ShapeHits m_hits;
    AiSettings m_ai;
    ActionQueue m_actions;
    kmMat4 m_localMatrix;  // applies before scale, turn and place
    tagAllWingInfo m_wings;
    tagPlayerWing m_horcrux;

private:
    struct HitCount {
        ShapeRef target;
        uint32_t skillId;
        int count;
    };

    // Overlays
    void resetOverlay();
    // A touch that begins on the free-use button presses it.
    void pollFreeUseButton();
    // How far its action has carried the body from where it stands.
    kmVec3 strideOffset();

    // A frame
    void showIdleHuntGain();
    void endTaunt();
    void settleLife();
    void forgetOldHits();
    void removeCorpseIfDue();
    void runSkill(CMainCamera* camera, ga::math::Frustum* frustum);
    void endKnockDown();
    void decideCanAct();
    bool isHeldByQte() const;
    bool placeOnCarrier();
    void placeModel(CMainCamera* camera);
    void animate(const ga::math::Frustum* frustum);
    void refreshStrikeBoxes();
    void freeCells();
    // An effect of the scene that stays where the shape is now; null without a scene.
    CEffect* leaveEffect(uint32_t modelId) const;

    // Motion
    void stepJump();
    bool stepFlight();
    void land();
    void findLowerGround();
    void unstick();
    void stepSlide();
    void keepInScene();
    void keepMainPlayerInBounds();
    void yieldToMapModels();
    bool isFree(float x, float y) const;
    ENUM_RUN_STATE resolve(ENUM_RUN_STATE run) const;
    kmVec2 pickMoveTarget(int type) const;
    void playMoveAction(ENUM_RUN_STATE run);
    void stepToNextPoint(bool silent, ENUM_RUN_STATE run);
    bool commandsMonster() const;

    // Skills and damage
    CSkill* cacheSkill(int skillId);
    bool makeWayForSkill(int skillId);
    void announceSkill(const tagSkillInfo& skill);
    void paySkill(const tagSkillInfo& skill);
    void die(CScene* scene, CShape* attacker, bool deathFlag);
    void fallIfBattered();
    void noteLoss(CShape& attacker, uint32_t amount);
    void flushLosses();

    // Thinking
    bool usesSharedScript() const;
    int callSharedScript(const char* hook);
    void think();
    void chooseProfile();
    bool waitsForCommander() const;
    void ChangeToStandState();
    void CheckBornState();
    void BornState();
    void StandState();
    void UseSkillState();
    void FollowPlayerState();
    void RunAwayState();
    void joinFight();
    void takeSecondAction(const CShape& target);
    void reactToHurt();
    void standUpStriking();
    void face(const CShape& target);
    void strike(int skillId);
    void strikeOrApproach(const CShape* target, int skillId);
    void wander(int moveType);
    void walkTo(kmVec2 place);

    ShapeOverlay m_overlay;
    ga::model::tagAnimInfo m_shadowAnim;
    ShapeStates m_states;
    ShapeSlide m_slide;
    ShapeJump m_jump;
    AiProgress m_progress;
    tagShapeExInfo m_exInfo;
    RECTF m_rect;
    RECTF m_bigRect;
    std::vector<tagStrikeBox> m_strikeBoxes;
    ShapeRef m_carrier;
    int m_carrierPoint = 0;
    uint32_t m_hurtActionCount = 0;
    bool m_hasAiRun = false;
    bool m_isInFrustum = true;

    ShapeRef m_firstEnemy;
    std::vector<ShapeRef> m_reachedMonsters;
    std::vector<ShapeRef> m_reachedPlayers;
    ShapeRef m_summoner;
    uint32_t m_summonSkillId = 0;
    std::vector<uint32_t> m_summoned;

    std::vector<std::unique_ptr<CSkill>> m_skillCache;
    CSkill* m_skill = nullptr;
    std::map<int, uint32_t> m_skillUseTimes;
    int m_touchedSkillId = 0;
    uint32_t m_touchedSkillTime = 0;
    std::vector<HitCount> m_hitCounts;
    tagSkillInfo m_skillInfo;

    std::unique_ptr<CAAI> m_aai;  // made when first asked for
    bool m_isInAai = false;
};
