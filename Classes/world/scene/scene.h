// A playable place, and the root of the world's tree: players, monsters, goods and effects are its children.
//
//     for (CMonster* monster : scene->Monsters())  // include the class that is walked
//         monster->Sleep(-1);
#pragma once

#include <cstdint>
#include <ctime>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/world/objects/game_object.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/world_types.h"
#include "ga/math/km.h"
#include "platform/clock.h"

class CMap;
struct MonsterCreate;

// How many there are.
extern int g_sceneNum;
// The shape that was tapped last.
extern int g_curSelectShapeType;
extern uint32_t g_curSelectShapeID;

// Whether no talk, guide or page keeps the player from touching players and NPCs.
bool CanTouchShapes();

class CScene : public CGameObject {
public:
    CScene();
    ~CScene() override;
    // One that the player enters.
    static std::unique_ptr<CScene> CreateScene(int id);

    // --- From its entry to the first frame, in this order

    // The server has let the player in: the stages begin anew.
    void ResetSceneInfo();
    // Reads the configuration of its id and level, loads the map, fills the lists to preload and starts its
    // script.
    void StartScene();
    // One frame of the loading screen: a model and a monster. True once all is loaded and what earlier
    // scenes left is freed.
    bool PreLoadNext();
    // From 0 to 1.
    float GetPreLoadProgress() const;
    void OnLoadingFinished();

    void AddPreLoadModelID(unsigned modelId);
    void AddPreLoadMonster(unsigned id, unsigned templateId, float x, float y, int sleepTime,
                           bool removeAfterLoad, unsigned firstAttack = 0);
    // The monsters of a floor of the endless tower, in place of those listed.
    void PreLoadTongtianta(int floor);
    const std::vector<uint32_t>& GetPreLoadModels() const { return m_preload.models; }
    const std::vector<tagMCreate>& GetPreLoadMonsters() const { return m_preload.monsters; }

    // --- The frame

    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void Display(CMainCamera* camera, ga::math::Frustum* frustum) override;
    // Also while an open screen holds the fight.
    bool IsSleep() const override;
    virtual void DisplayMap(CMainCamera* camera, ga::math::Frustum* frustum);
    void Display2DContent() override;
    // A tap, in design units.
    virtual void OnClickScene(float x, float y);

    // --- What happens to its shapes

    virtual void OnShapeDied(CShape* dead, CShape* killer, bool drops);
    virtual void OnShapeEnter(CShape* shape);
    virtual void OnShapeLeave(CShape*) {}
    virtual void OnPlayerUpdate(CShape*, int) {}
    virtual void OnPlayerHurt(CShape*) {}
    virtual void OnPlayerMove(CShape*) {}
    virtual void OnShapeUseSkill(unsigned /*id*/, int /*type*/, int /*skill*/) {}
    virtual void OnShapeSkillStop(unsigned /*id*/, int /*type*/, int /*skill*/) {}
    // Runs the function that its script has registered, else "DeadEffect".
    void OnPlayerDied();
    void regPlayerDieFunction(const char* name) { m_playerDieFunction = name ? name : ""; }
    const std::string& getPlayerDieFunction() const { return m_playerDieFunction; }

    // --- What it is

    // As configured; 0 before the start, when only GetID knows it.
    int GetSceneID() const { return m_sceneId; }
    ESCENELEVEL GetSceneLevel() const { return m_sceneLevel; }
    void SetSceneLevel(ESCENELEVEL level) { m_sceneLevel = level; }
    // The server's number for this instance of it.
    uint32_t GetSceneObjectID() const { return m_sceneObjectId; }
    void SetSceneObjectID(uint32_t id) { m_sceneObjectId = id; }
    // 0 for a town.
    int GetIsFightMap() const { return m_isFightMap; }
    bool IsPvp() const { return m_isPvp; }
    bool ShowsTeamHpHeads() const { return m_showTeamHpHeads; }
    bool GetIsSceneLoadFinish() const { return m_isSceneLoadFinish; }
    int GetSceneDifficult() const;
    bool IsCurSceneHaveTaskDoing(CPlayer* player) const;
    CMap* GetMap() const { return m_map.get(); }
    void PlayBgMusic() const;

    // Its kind says who hears of what happens in it.
    int GetSceneType() const { return m_sceneType; }
    void SetSceneType(int kind) { m_sceneType = kind; }
    // The server does. Else the stages run here.
    bool IsReported() const { return m_sceneType != 0; }
    // The players around do, too. Else monsters are summoned without asking.
    bool IsRelayed() const { return m_sceneType != 0 && m_sceneType != 9; }
    // Of every hit.
    bool ReportsHits() const { return IsOfKind({4, 5, 8, 9}); }
    // Of the main player's health.
    bool SyncsHP() const { return IsOfKind({1, 4, 5, 8}) && GetPlayerNumber() > 1; }

    // --- Its bounds

    float GetMinPosX() const { return m_minPosX; }
    void SetMinPosX(float x) { m_minPosX = x; }
    float GetMaxPosX() const { return m_maxPosX; }
    void SetMaxPosX(float x) { m_maxPosX = x; }
    float GetMinPosY() const { return m_minPosY; }
    void SetMinPosY(float y) { m_minPosY = y; }
    float GetMaxPosY() const { return m_maxPosY; }
    void SetMaxPosY(float y) { m_maxPosY = y; }
    // The left one of the next stage.
    float GetNextMinPosX() const { return m_nextMinPosX; }
    void SetNextMinPosX(float x) { m_nextMinPosX = x; }
    // On free ground; x is -10 when none was found.
    kmVec2 GetRandPos() const;
    float GetCurViewPosX() const;
    bool CheckPointInView(float x, float y) const;

    // --- Its timer, in ms

    void SetSceneTime(bool countsDown, unsigned time = 0);
    unsigned GetSceneTime() const { return m_sceneTime; }
    void SetStopSceneTime(bool stop) { m_stopSceneTime = stop; }
    // Real seconds since it was made.
    int GetTimeEscape() const;

    // --- Flags and values of scripts and the session

    unsigned GetActiveState() const { return m_activeState; }
    void SetActiveState(unsigned state) { m_activeState = state; }
    void AddScriptValue(const char* name, int value);
    int GetScriptValue(const char* name) const;
    // Whether a lost link is made again.
    bool GetConnect() const { return m_connect; }
    void SetConnect(bool connect) { m_connect = connect; }
    // The result that waits to be reported; -1 for none.
    int GetMsgState() const { return m_msgState; }
    void SetMsgState(int result) { m_msgState = result; }
    // The end of a fight waits for slow motion and the black screen.
    void SetSlow(bool slow) { m_slow = slow; }
    void SetBlack(bool black) { m_black = black; }
    // Starts both, for a blow that ends something.
    void BeginSlowKill();
    // Several players share its monsters: each thinks on one client, its commander, which tells the others.
    bool GetNeedSyncAIMessage() const { return m_needSyncAIMessage; }
    void SetNeedSyncAIMessage(bool shared) { m_needSyncAIMessage = shared; }
    // Their deaths and the main player's hits are told, too; that goes on when the others have left.
    bool GetNeedSyncDeaths() const { return m_needSyncDeaths; }
    void SetNeedSyncDeaths(bool told) { m_needSyncDeaths = told; }

    // --- Walks by id, which take nothing from the heap. Children may come and go meanwhile.

    ChildRange<CPlayer> Players() const { return {*this, kTypePlayer, kTypePlayer}; }
    ChildRange<CMonster> Monsters() const { return {*this, kTypeMonster, kTypeMonster}; }
    // Players, then monsters.
    ChildRange<CShape> Actors() const { return {*this, kTypePlayer, kTypeMonster}; }
    ChildRange<CEffect> Effects() const { return {*this, kTypeEffect, kTypeEffect}; }
    ChildRange<CGoods> Goods() const { return {*this, kTypeGoods, kTypeGoods}; }
    // All four.
    ChildRange<CShape> Shapes() const { return {*this, kTypePlayer, kTypeGoods}; }

    // --- Finding children; null for none

    CShape* FindShape(ShapeRef shape) const;
    CMonster* GetMonsterByID(unsigned id) const;
    CMonster* FindNpcByOriname(const char* name) const;
    CMonster* GetNearMonsterInScreen(float x, float y) const;
    CPlayer* GetPlayerByID(unsigned id) const;
    // Despite its name.
    CPlayer* FindMonsterById(unsigned id) const { return GetPlayerByID(id); }
    CPlayer* GetOtherPlayer() const;
    CPlayer* GetFirstPlayer(int camp) const;
    std::vector<unsigned> GetAllPlayerID() const;
    void GetPlayerByCamp(std::map<unsigned, unsigned>& ids, int camp) const;
    CShape* GetCanAttackNearestShape(CShape* attacker, float distance) const;
    // A point of the screen.
    bool PtInMonster(float x, float y) const;

    // --- Counting them

    int GetPlayerNumber() const;
    int GetMonsterNumber() const;
    // Those of another camp than the main player's, alive or not.
    int GetMonsterCount() const;
    // Of the main player.
    int GetLeftSideMonsterNumber() const;
    int GetRightSideMonsterNumber() const;
    int GetCanAttackMonsterNum(CShape* attacker) const;
    bool IsThereSummonMonster() const;
    // True while the main player's wolf is there.
    bool IsWolfDead() const;
    // Whether any lie about.
    bool CheckIsGoodsPick() const;

    // These two collect the players and monsters in a circle or a box for the third, which gives null for
    // one that has gone since.
    int GetArroundShapeNum(float x, float y, float radius);
    int GetArroundShapeNumEx(float x, float y, float halfWidth, float halfHeight);
    CShape* GetArroundShape(int index) const;
    // Likewise all on the screen that the shape may hurt.
    int getAroundPlayerCount(CShape& attacker);
    CShape* getAroundPlayerWithIndex(int index) const;

    // --- Making and removing them

    unsigned AssignID();
    // Have CreateByID fill it.
    CMonster* CreateMonster(unsigned id, bool firstAttack = false);
    // At once, or by asking the server.
    bool CreateCallMonster(unsigned templateId, CShape* summoner, float x, float y);
    CEffect* AddEffect();
    // Goods on the ground. Null for what is no JSON, on blocked ground, and for an unknown name.
    CGoods* CreateGoods(const std::string& json, float x, float y);
    CGoods* CreateGoods(float x, float y, const char* name, int count);
    CGoods* CreateGoodsByName(const char* name, float x, float y, int count = 1);
    void PickupAllGoods();
    // They go with the next pass.
    void DeleteShape(int type, int id);
    void DeleteAll();
    void KillAll();
    // Without `all` friends and the story's monsters are spared.
    void KillAllMonster(bool all = false, bool drops = true);
    // The summoned ones.
    void KillZhaoHuanMonster(bool drops = true);

    // --- Commanding them

    void SleepChild();
    void SleepMonster();
    // The first so many within the bounds; -1 for all.
    void SleepCurStageMonster(int milliseconds, int count = -1);
    void SleepCurStagePlayer(int milliseconds, int count = -1);
    void SleepChildByCamp(int camp);
    void StopChild();
    void WakeUpChild();
    void StartChild();
    // Lets a preloaded monster begin.
    CMonster* ActiveMonster(int id);
    void HideAllMonster();
    void EnableCanBeAttackCurStageMonster(bool enable);
    void ResetAllMonsterCommander(bool commandedHere);
    // Push, or throw, the enemies near x away from it.
    void MonsterEffect(float x);
    void MonsterEffectEx(float x);
    // For those who work on scripts.
    void ReLoadSkillLua();

    // A quick-time event: only the main player and this shape are seen.
    void QTEBegin(unsigned shapeId);
    void QTEEnd();
    bool CheckQTE() const { return m_qteRunning; }
    unsigned GetQTEShapeID() const { return m_qteShapeId; }

    // --- The board of a treasure hunt

    bool IsRoad(int cell) const;
    bool IsMainRoad(int cell) const;
    int GetLastRoadIndex() const;
    float GetOffsetX() const;
    float GetOffsetY() const;
    float GetCellSize() const;
    // A model that stays there. The angles are in degrees.
    CEffect& AddEffectByCellIndex(int cell, unsigned modelId, float x, float y, float tilt, float dir);
    CEffect* GetEffectByCellIndex(int cell) const;
    void DeleteEffectByCellIndex(int cell);

    // --- Stages

    // The way to the next monsters is open for so many seconds, unless it is already; 0 closes it. The
    // automatic fight takes it.
    void ShowGo(int seconds);
    bool InShowGoState() const;
    // When it was opened, in ms.
    unsigned GetGoStart() const { return m_goStart; }
    // Places monsters of a stage until `limit` of them live, 0 for no limit. Gives how many.
    int CreateMonsterByStage(ESCENELEVEL level, int stage, int limit);
    // Has the timer count down from so many ms, if they are more than 0. False below 0.
    bool SetBasicExerciseTime(int milliseconds);
    // Of the current stage.
    int CreateMonsterByStage();
    void SetAutoCreateMonster(bool create = true) { m_autoCreateMonster = create; }
    float GetSceneStageMinX(int stage) const;
    float GetSceneStageMaxX(int stage) const;
    int GetCurRefreshNum() const { return m_waves.m_curRefreshNum; }
    int GetCurSceneRefresh() const { return m_waves.m_curSceneRefresh; }
    int GetCurStageNum() const { return m_waves.m_curStageNum; }
    // Whether the last stage was cleared a moment ago: who falls now has lost nothing. If the fight isn't
    // settled soon, the screens hear of his defeat again.
    bool PutOffDefeat();

    // --- Reports to the server and the players around

    void CheckBattleCheat();
    void SendSceneCaculateMsg(int result = 0);
    // Tells of a death without a killer.
    void BottleSync(CShape& dead);
    void SysMainPlayerPos();
    void SyncMainPlayerHP();
    void SyncMainPlayerDown(int value);
    void SendAllCannotBeAttack();
    // What the fight has brought so far. The server is told of it at the end. More of the same adds up.
    void AddLoot(std::string_view key, int count, bool isMarked = false);
    // Keeps these players, and asks for those of them that it lacks.
    void UpdateListShow(std::span<const uint32_t> playerIds);

    StageWaves m_waves;
    BattleOutcome m_outcome;
    BattleFigures m_figures;
    std::vector<Loot> m_loot;
    // What getAroundPlayerCount has collected.
    std::vector<ShapeRef> m_aroundPlayer;

protected:
    std::string m_playerDieFunction;

private:
    bool IsOfKind(std::initializer_list<int> kinds) const;
    void ListPreLoads(const SceneConfig& config);
    void PreLoadMonster(tagMCreate entry);
    void StartMainPlayer(CPlayer& player, const SceneConfig& config);
    void RunTimer();
    void JudgeBattle();
    CMonster& PlaceStageMonster(const MonsterCreate& entry);
    void CountKill(const CMonster& dead);
    void AdvanceStage(CMonster& dead, bool drops);
    void DropLoot(const CMonster& dead);
    void StartNextStage();
    bool IsSettlementDue() const;
    void PreparePlayer(CPlayer& player);
    void ReportLoaded(CPlayer& player);

    int m_sceneId = 0;
    int m_sceneType = 0;
    ESCENELEVEL m_sceneLevel{};
    uint32_t m_sceneObjectId = 0;
    int m_isFightMap = 0;
    bool m_showTeamHpHeads = false;
    bool m_isPvp = false;
    bool m_isSceneLoadFinish = false;
    std::string m_bgMusic;
    std::unique_ptr<CMap> m_map;
    PreLoads m_preload;

    float m_minPosX = 0;
    float m_maxPosX = 15;
    float m_minPosY = -2.8f;
    float m_maxPosY = -1;
    float m_nextMinPosX = 0;

    uint32_t m_sceneTime = 0;
    bool m_sceneTimeDown = false;
    bool m_stopSceneTime = false;
    uint32_t m_goStart = 0;
    std::time_t m_goSince = 0;  // the same by the calendar, which slow motion doesn't hold up
    unsigned m_goSeconds = 0;
    std::time_t m_createTime = platform::gameClock().calendar();

    unsigned m_activeState = 1;
    std::map<std::string, int, std::less<>> m_scriptValues;
    bool m_connect = true;
    int m_msgState = -1;
    bool m_slow = false;
    bool m_black = false;
    bool m_needSyncAIMessage = false;
    bool m_needSyncDeaths = false;
    bool m_autoCreateMonster = true;

    bool m_qteRunning = false;
    unsigned m_qteShapeId = 0;
    std::vector<ShapeRef> m_aroundShapes;
};

// A scene that tells the server and the players around what happens in it.
class CPublicScene : public CScene {
public:
    ~CPublicScene() override;

    void OnShapeDied(CShape* dead, CShape* killer, bool drops) override;
    void OnPlayerMove(CShape* shape) override;
    void OnShapeUseSkill(unsigned id, int type, int skill) override;
    void OnShapeSkillStop(unsigned id, int type, int skill) override;
};
