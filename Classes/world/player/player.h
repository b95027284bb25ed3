// A player in the world: the one that the user steers, the others in a scene, and copies of absent ones.
#pragma once

#include <algorithm>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "Classes/world/actor/shape.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player_state.h"
#include "Classes/world/player/player_vars.h"

class CGoods;
class CMonster;
class CSpirit;
class Json;
namespace Cmd {
struct tagPlayerStateReport;
}
namespace protomsg {
class Playerinfo;
}

// An actor with all that the server keeps for a role. Each group of operations has a source file of its own.
class CPlayer : public CShape {
public:
    using SpiritList = std::vector<std::unique_ptr<CSpirit>>;

    CPlayer();
    ~CPlayer() override;
    // Takes over the other's properties, his id and name among them, and nothing else.
    CPlayer& operator=(const CPlayer& other);
    // Items, daily tasks, friends, titles, mails and variables stay.
    void Reset() override;

    tagPlayerProperty* GetPlayerProperty() { return &m_role; }
    const tagPlayerProperty* GetPlayerProperty() const { return &m_role; }

    // --- As the server describes him (player_decode.cpp)

    // False when the text is no JSON, or names no role.
    bool json_decode(const std::string& text) override;
    void proto_decode(const protomsg::Playerinfo& info);
    // Single parts of that JSON, which the server also sends by themselves.
    void json_decode_items(const Json& items);
    void json_decode_bags(const Json& bags);
    void json_decode_horcrux(const Json& horcrux);
    void json_decode_wing(const Json& wings);

    // --- Attributes (player_attributes.cpp)

    // Adds them up anew.
    void UpdatePlayerFinalProperty();
    tagPlayerFinalProperty* GetPlayerFinalProperty() { return &m_finalProperty; }
    const tagPlayerFinalProperty* GetPlayerFinalProperty() const { return &m_finalProperty; }

    unsigned GetFinalAttack(bool withBuffers = true) const override;
    unsigned GetFinalDefense(bool withBuffers = true) const override;
    unsigned GetFinalHP() const override;
    unsigned GetFinalMP() const;
    void SetFinalMP(unsigned mp) { m_finalProperty.mp = mp; }
    unsigned GetFinalHPRecover() const { return m_finalProperty.hpRecover; }
    unsigned GetFinalMPRecover() const { return m_finalProperty.mpRecover; }
    unsigned GetFinalBaoJi() const { return m_finalProperty.baoJi; }
    unsigned GetFinalSanBi() const { return m_finalProperty.sanBi; }
    unsigned GetFinalSuckHP() const { return m_finalProperty.suckHP; }
    float GetFinalReboundAddon() const { return m_finalProperty.reboundAddon; }
    float GetFinalRebound() const { return m_finalProperty.rebound; }
    float GetFinalBossHurt() const { return m_finalProperty.bossHurt; }
    float GetFinalRaceAdd() const { return m_finalProperty.raceAdd; }
    float GetFinalPenetrateAddon() const { return m_finalProperty.penetrateAddon; }
    float GetFinalPenetrate() const { return m_finalProperty.penetrate; }
    unsigned GetFinalLightHurt() const { return m_finalProperty.lightHurt; }
    unsigned GetFinalFireHurt() const { return m_finalProperty.fireHurt; }
    unsigned GetFinalIceHurt() const { return m_finalProperty.iceHurt; }
    unsigned GetFinalPoisonHurt() const { return m_finalProperty.poisonHurt; }
    unsigned GetBaoji() const override { return m_finalProperty.baoJi; }
    unsigned GetShanbi() const override { return m_finalProperty.sanBi; }
    unsigned GetKangBao() const { return m_finalProperty.kangBao; }
    unsigned GetFightPowerValue() const override;

    float GetBaojiRate() const override;
    float GetKangBaoRate() const;
    float GetMingZhongRate() const override;
    // Of his level alone.
    float GetShanBiRate() const;
    float GetRaceRate() const override;
    int GetBufferHPRecoverAdd() const;
    int GetBufferMPRecoverAdd() const;
    unsigned GetReHP() const { return GetFinalHPRecover() + GetBufferHPRecoverAdd(); }
    unsigned GetReMP() const { return GetFinalMPRecover() + GetBufferMPRecoverAdd(); }

    // --- Level, occupation, currencies and VIP (player_progress.cpp)

    int GetRoleLevel() const { return GetLevel(); }
    void SetRoleLevel(int level);
    // The level alone, and the stamina that goes with it.
    void SetLevel(int level) override;
    unsigned GetExp() const { return static_cast<uint32_t>(m_role.m_qwExp); }
    bool AddExp(int amount);
    // These two raise him by one level at most, and tell whether they did.
    bool SetExp(unsigned value, bool notify = true);
    bool CheckLevelUP();
    unsigned GetNextEXP() const { return m_expMarks.next; }
    unsigned GetPreEXP() const { return m_expMarks.previous; }
    unsigned GetCurEXP() const { return m_expMarks.current; }
    unsigned GetUpNeedEXP() const { return m_expMarks.needed; }
    int GetCurSceneGotExp() const { return m_nCurSceneGotExp; }
    void SetCurSceneGotExp(int amount) { m_nCurSceneGotExp = amount; }
    int GetCurSceneGotMoney() const { return m_nCurSceneGotMoney; }
    void SetCurSceneGotMoney(int amount) { m_nCurSceneGotMoney = amount; }

    int GetOcupation() const { return m_role.m_nOcc; }
    unsigned GetProQuealif() const { return m_role.m_nOccLevel; }
    void SetOccLevel(unsigned level) { m_role.m_nOccLevel = level; }
    // What he is called at a level of his occupation; -1 stands for the one he has.
    std::string GetOccName(int level = -1) const;
    std::string GetOccNameByOccAndOccLevel(int occupation, int level = 0) const;
    std::string GetFinalOccName() const;
    int GetDataInit() const { return m_role.m_nDataInit; }
    int GetRoleCreateTime() const { return m_role.m_nRoleCreateTime; }
    void SetRoleCreateTime(int time) { m_role.m_nRoleCreateTime = time; }

    unsigned GetMoney() const { return m_role.m_dwMoney; }
    unsigned GetGold() const { return m_role.m_dwGold; }
    unsigned GetCritters() const { return m_role.m_dwCritters; }
    unsigned GetEssence() const { return m_role.m_dwEssence; }
    unsigned GetSalary() const { return m_role.m_dwSalary; }
    unsigned GetHisSalary() const { return m_role.m_dwHisSalary; }
    unsigned GetAchievement() const { return m_role.m_dwAchievement; }
    // With `notify` a gain is shown.
    void SetMoney(unsigned value, bool notify = true);
    void SetGold(unsigned value, bool notify = true);
    void SetCritters(unsigned value, bool notify = true);
    void SetEssence(unsigned value, bool notify = true);
    void SetSalary(unsigned value) { m_role.m_dwSalary = value; }
    void SetHisSalary(unsigned value) { m_role.m_dwHisSalary = value; }
    void SetAchievement(unsigned value) { m_role.m_dwAchievement = value; }

    int GetVipLevel() const { return m_role.m_nVipLevel; }
    void SetVipExp(unsigned value);
    void CalVipLevel();
    // Whether a VIP level was lent to him that is above his own.
    bool GetIsTimeVip() const;
    float GetRecoverAddon() const;
    int GetVitBuyCost() const;

    // --- Variables (player_vars.cpp)

    // Null and 0 for one that he doesn't have.
    const char* GetVar(std::string_view name) const { return m_vars.text(name); }
    int GetVarInt(std::string_view name) const { return m_vars.number(name); }
    void SaveVarInt(std::string_view name, int value);
    void SaveVarString(std::string_view name, std::string text);
    void DelVar(std::string_view name);
    void SvarsSet(uint32_t hash, int value);
    void SvarsSet(uint32_t hash, std::string text);

    int GetCurActivityPoint() const { return GetVarInt("FM_ACTIVE_POINT"); }
    int GetUnionActivityVal() const { return GetVarInt("VIT_UNION_POINT"); }
    int GetBestLadderRank() const { return GetVarInt("FM_MAX_LADDER"); }
    bool GetIsLadderFightWinOneTime() const { return GetVarInt("LADDER_FIGHT_WINONETIME") > 0; }
    // The day to show when he signs in: of those in a row, and of the cycle of four weeks.
    int GetCSignNum() const;
    int GetSignNum() const;

    // --- Items (player_bag.cpp). Who asks for one that isn't there gets null, 0 or -1.

    CGoods* GetGoodsByID(std::string_view uuid) const { return m_bag.find(uuid); }
    CGoods* GetGoodsByPosInEquip(unsigned slot) const { return m_bag.inSlot(slot); }
    CGoods* GetGoodsByPosInBags(unsigned position) const { return m_bag.atPosition(position); }
    CGoods* GetGoodsByOriName(std::string_view name) const;
    bool IsHaveGoodsByOriname(std::string_view name) const { return GetGoodsByOriName(name); }
    bool GetGoodsInMountByPos(unsigned slot) const;
    bool GetGoodsInBagsByPos(unsigned position) const;
    int GetGoodsPosInEquip(std::string_view uuid) const;
    int GetGoodsPosInBags(std::string_view uuid) const;
    int GetGoodType(std::string_view uuid) const;
    // What he wears, or else what he wore before the last change.
    CGoods* GetNeckLace(bool current = true) const { return wornNowOrBefore(kNecklaceSlot, current); }
    CGoods* GetShoulder(bool current = true) const { return wornNowOrBefore(kShoulderSlot, current); }
    CGoods* GetClothes(bool current = true) const { return wornNowOrBefore(kClothesSlot, current); }
    CGoods* GetRing(bool current = true) const { return wornNowOrBefore(kRingSlot, current); }
    CGoods* GetWeapon(bool current = true) const { return wornNowOrBefore(kWeaponSlot, current); }
    // Both of the main player's weapon, whoever is asked.
    unsigned GetWeaponLevel() const;
    unsigned GetWeaponUpgradeLevel() const;

    // The first without a uuid, open or not.
    int GetFreePosInBags() const;
    // The first without an item, while the open pages have room.
    int GetOneEmptyPosInBag() const;
    // Of the open positions: those without an item, and those without a uuid.
    int GetBagsEmptyPosNum() const;
    int GetFreePosCountInBags() const;

    // Gives its position. -1 when its uuid is taken, and when he keeps it without a place in the bag.
    int AddGoods(std::unique_ptr<CGoods> goods, bool notify);
    // Null empties the place.
    void SetGoodsInBags(unsigned position, const CGoods* goods, bool notify);
    void SetGoodsInEquip(unsigned slot, const CGoods* goods);
    // Destroys it.
    void DelGoodsInBags(const CGoods* goods);
    // Asks the server. False when he can't.
    bool UseGoods(std::string_view uuid, int count);

    // In the first, an item without a count is one.
    int GetBackPackGoodsNum(std::string_view name) const;
    int GetGoodsAmountInBags(std::string_view name) const;
    CGoods* GetBestGoodsByEquipPosInMyPackage(int slot) const;
    CGoods* GetBestGoodsInMyPackage(std::string_view name) const;
    // How many of the worn items are at each level.
    std::map<int, int> GetAllEquipUpGradeLevel(int& required, int& lowest, int& counted) const;
    std::map<int, int> GetAllEquipStarLevel(int& required, int& lowest, int& counted) const;

    std::vector<GOODS> GetGoodsDrawList() const;
    void GetStoneList(std::vector<tagStoneInfo>& list) const;
    bool AddInStoneList(std::vector<tagStoneInfo>& list, std::string_view uuid) const;
    void DelInStoneList(std::vector<tagStoneInfo>& list, std::string_view uuid) const;
    void DeleteTypeInStoneList(std::vector<tagStoneInfo>& list, int type) const;
    // Keeps the gems of that level.
    void DeleteInListByLevel(std::vector<tagStoneInfo>& list, int level) const;
    // The gems in the bag by uuid: all or those of a name; then those that fit a hole of an item.
    void GetBaoShiList(std::map<std::string, CGoods*>& gems, std::string_view name) const;
    void GetBaoShiList(std::string_view equipUuid, std::map<std::string, CGoods*>& gems, int hole) const;

    int ReQuest2PickUpGoods(std::string_view uuid, float x, float y);
    int ReQuest2PickUpGoods(CGoods& goods);
    // Notes what he has picked up, from its JSON. Gives its index.
    int AddGoods2PickUP(const std::string& text);
    CGoods* GetPickUPGoods(int index) const;
    int GetPickUPGoodsNumber() const { return static_cast<int>(m_bag.pickedUp.size()); }
    void CleanupPickUPGoods();

    // --- Skills (player_skills.cpp)

    bool IsHaveSkillId(int id) const { return m_skills.levels.contains(id); }
    bool CheckSkill(int id) const { return IsHaveSkillId(id); }
    int GetSkillLevel(int id) const;
    bool UpdateSkill(int id, int level);
    void StudySkillID(int slot, int id);
    void ForgetSkillID(int id);
    void CleanSkillID(int slot, int id);
    void RemovePosSikll();
    void CopySkill(std::map<int, int>& from, std::map<int, int>& to);

    // -1 stands for no skill and for no slot.
    int GetSkillID(int slot) const;
    int GetSuperSkillID(int slot) const;
    int GetSkillPosBySkillID(int id) const;
    int GetSkillFreePos() const;
    void SetSkillPos(int slot, int id);
    void SetSuperSkillID(int slot, int id);
    void SetNotShowSkill(int id) { m_skills.hidden = id; }
    // The filled slots, counted from 0.
    int GetSkillNum() const { return static_cast<int>(m_skills.slots.size()); }
    int GetSkillId(int index) const;
    void PreLoadAllSkill();

    // For fighting by himself: the first skill in a slot that he can use, or by that chance a random one.
    // Else the plain attack.
    unsigned GetCanUseSkillID();
    unsigned GetRandSkillID(float chance);
    using CShape::GetRandSkillID;
    unsigned GetNPTime() const override;
    int GetNPSkillScale() const { return static_cast<int>(m_anger.scale); }
    void SetXULI(bool isCharging) { m_bXuLi = isCharging; }

    // `id` is the ghost's row when it comes, and his own model when it goes.
    void SetGhostPossessed(bool isPossessed, unsigned id);
    unsigned GetGhostModelId() const { return m_nGhostModelId; }
    void SetGhostModelId(unsigned id) { m_nGhostModelId = id; }

    // --- Spirits and wings (player_spirits.cpp)

    // The single one that follows him, beside those of the list.
    CSpirit* GetSprit() const { return m_pSpirit.get(); }
    void NewSprit();
    void PlaceSprit(float x, float y);
    SpiritList* GetSpriteList() { return &m_spirits; }
    void AddSprite(std::unique_ptr<CSpirit> spirit);
    void DeleteSpriteById(int type);
    void ClearSpirit();
    // For the main player: recomputes his spirit of that kind, or gives him one.
    void UpdateSpriteData(int type);

    int GetSpriteNum() const { return static_cast<int>(m_spirits.size()); }
    int GetOutSpriteNum() const;
    int GetReadySpriteNum() const;
    // By their style, 1 to 3.
    void GetOutSpriteNumByType(int& first, int& second, int& third) const;
    void GetReadySpriteNumByType(int& first, int& second, int& third) const;
    int GetSpriteNumByType(int style) const;
    CSpirit* GetSpriteByPos(int state) const;
    CSpirit* GetSpriteByType(int type) const;
    int GetSpriteMaxLevel() const;
    int GetSpriteMaxStar() const;
    bool GetSpriteCanUpstar() const;
    bool GetSpriteCanJinJie() const;
    // 1: an idle spirit could go out; 2: one could stand ready; 3: both.
    int GetSpriteCanSetOutOrReadyCode() const;
    void InitSpritePos();
    void SetShowSpirit(bool isShown) { SetSpiritState(isShown); }
    // Those that are out play it, and don't follow him for `ms`.
    void SetSpiritPlayActionNow(const std::string& action = "b009", int loops = 1, int ms = 1200);

    void SetWingID(int id) { m_wings.curWingID = id; }
    tagAllWingAdvance* GetAllWingAdvance() { return &m_wingAdvance; }
    bool GetMyWinCanUpdate() const;

    // --- Titles and achievements (player_titles.cpp)

    void AddTitle(const stUseTitle* title);
    void DelTitle(std::string_view name);
    void ClearTitle();
    stUseTitle* GetTitle(std::string_view name);
    stUseTitle* GetShowTitleByName(std::string_view name);
    PlayerTitles::Map* GetALLTitle() { return &m_titles.owned; }
    PlayerTitles::Map* GetShowTitle() { return &m_titles.shown; }
    stUseTitle* GetCurTitle() { return &m_titles.current; }
    void SetCurTitle(const stUseTitle* title);
    // Finds the worn ones anew.
    void ScreenShowTitle();
    // Asks the server to put it on in place of those of its type.
    void TakeUpTitle(std::string_view name);
    void syscTitle();

    std::map<int, stAchieveInfo>* GetAchMap() { return &m_titles.achievements; }
    void AddAchievement(const stAchieveInfo* achievement);
    int GetAchState(int id) const;
    bool IsHaveAchCanGet() const;
    int GetAchpoint() const { return std::max(m_titles.achPoint, 0); }
    void SetAchpoint(int points) { m_titles.achPoint = points; }

    // --- Friends, mails, team and union (player_contacts.cpp)

    bool AddFriend(bool online, int level, int id, int occupation, unsigned occLevel, std::string_view name,
                   int power);
    void RemoveFriend(unsigned id);
    s_friend* GetFriend(int id);
    int GetFrinedId(std::string_view name) const;
    bool OnlineUpdate(int level, int id, bool online);
    void OnLineFirendUpDate(int level, bool online, int id, int sceneId, unsigned occLevel,
                            unsigned offlineTime);
    // Tells the user why not.
    bool CheckCanAddFriend(bool unused = true, std::string_view name = {}) const;
    bool IsPlayerBlocked(std::string_view name) const { return m_contacts.blockedNames.contains(name); }
    void SaveBlockedPlayer(const std::string& name) { m_contacts.blockedNames.insert(name); }
    void DeleteSavedBlockedPlayer(const std::string& name) { m_contacts.blockedNames.erase(name); }
    void addmail(const stMailTitle* mail);
    bool IsMeInTeam() const;
    client_tagInviteCode* GetInviteFriendsInfo() { return &m_invites; }

    // "" without a union.
    std::string GetUnionName() const;
    // A training union is called by its degree and class.
    void SetUnionMyInfo(const stUnionPlayerInfo& info);
    int GetUnionContribute() const { return m_nUnionContribute; }
    void SetUnionContribute(int value) { m_nUnionContribute = value; }

    // --- Stages and modes of play (player_modes.cpp)

    // Keeps the best one.
    bool SaveMapScore(int map, int stage, int score);
    int GetMapScrore(int map, int stage) const;
    // Sets him up for the next floor of the endless tower, and asks for it.
    bool NextFloor(bool showReward = false);
    // The first spider cave that his level opens.
    int GetzzdID() const;

    void BeginMining();
    void StopMining();
    // Hunting while the user is away.
    void BeginGuaJi();
    void StopGuaJi();
    bool InGuaJi() const { return m_bGuaJi; }
    // He mines or hunts by himself, and can do nothing else meanwhile.
    bool IsAtWork() const { return GetIsMining() || InGuaJi(); }
    unsigned GetGuaJiLastTime() const { return m_dwGuaJiLastTime; }
    void SetGuaJiLastTime(unsigned time) { m_dwGuaJiLastTime = time; }

    bool IsGetTodayLadderReward() const { return m_ladder.rewardFlag; }
    bool IsHaveLadderRewardCanGet() const { return m_ladder.rank <= 0 || m_ladder.rewardFlag; }
    bool GetIsCanChallengeLadder() const;
    int GetCurLadderRank() const { return m_ladder.rank; }
    void SetCurLadderRank(int rank) { m_ladder.rank = rank; }
    int GetCurFightRank() const { return m_ladder.fightRank; }
    void SetCurFightRank(int rank) { m_ladder.fightRank = rank; }
    int GetYestadayLadderRank() const { return m_ladder.historyRank; }
    int GetFightLevel() const { return m_arena.fightLev; }
    int ResetFight(int) { return 0; }
    void ResetCamp() { SetCamp(1); }

    bool GetIsWinInCopy() const { return m_bIsWinInCopy; }
    void SetIsWinInCopy(bool isWon) { m_bIsWinInCopy = isWon; }
    bool GetIsWinInMasterTest() const { return m_bIsWinInMasterTest; }
    void SetIsWinInMasterTest(bool isWon) { m_bIsWinInMasterTest = isWon; }
    // He is on his way into a scene. True for the first who asks.
    bool GetIsNewEnterIn();
    void MarkAsEntering() { m_bIsNewEnterIn = true; }
    unsigned Get973Time() const { return m_n973Time; }
    void Set973Time(unsigned time) { m_n973Time = time; }
    void Add973Time(unsigned time) { m_n973Time += time; }
    int GetLineId() const { return m_nLineID; }
    void SetLineId(int line) { m_nLineID = line; }
    ChargeBoxInfo* GetChargeBoxInfo() { return &m_chargeBox; }

    bool GetHandleCanBeAttack() const { return m_bHandleCanBeAttack; }
    void SetHandleCanBeAttack(bool can) { m_bHandleCanBeAttack = can; }
    void SetIsDie(bool isDie) { m_copy.isDie = isDie; }
    void SetIsTimeOut(bool isTimeOut) { m_copy.isTimeOut = isTimeOut; }
    void SetIsStarPalyer(bool isStar) { m_copy.isStarPlayer = isStar; }
    void SetReLivePrice(unsigned price) { m_copy.relivePrice = price; }
    void SetReHirePrice(unsigned price) { m_copy.rehirePrice = price; }

    // --- Moving by keys, and looking around (player_move.cpp)

    bool GetKeyState(int key) const override;
    bool IsKeyMove() const override;
    // The main player also while an open screen holds him.
    bool IsInCannotMove() const override;
    // Once a frame: runs, only turns, or stands.
    virtual void PlayerMove();
    // Turns as the keys say; with `move` he takes a frame's step, and slides along what is in his way.
    void KeyMove(bool playAction, bool move);
    void ResetPlayerDir() override { KeyMove(false, true); }
    // What another player's client has told. Ignored when a number is not finite.
    void KeyMoveFromForOthers(char left, char right, char up, char down, float x, float y, float dir);
    void KeyMoveClear();
    // Ends an automatic walk, and its route.
    void SetPlayerStand();
    // Also faces left or right, and shows him.
    bool UseSkill(int id);
    bool UseSkill(int id, int length) { return CShape::UseSkill(id, length); }

    // These three look at x alone, the last only at the right edge of the view.
    bool checkShapeInViewPoint(const CShape& shape) const;
    bool CheckShapeInAround(const CShape& shape, float distance) const;
    bool checkPointInView(float x, float y) const;
    // Of the first monster that he may hurt, and that attacks the main player or `id`, or is so near; else 0.
    unsigned GetAttackMonsterID(unsigned id);
    unsigned GetNearMonsterID(float distance);
    // The nearest that he may hurt in the view; with `all` also those that ignore buffs.
    CMonster* FindDesMonster(bool all = false);
    CGoods* FindScenePickUp() const;
    CPlayer* GetEnemy() const;
    // The user has tapped him at this point of the screen.
    void MainPlayerOnClickedPlayer(POINTF point);

    // --- His frame (player_frame.cpp) and his looks (player_display.cpp)

    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void Display(CMainCamera* camera, ga::math::Frustum* frustum) override;
    // Which version of a part of the body shows with this armour, or without any.
    static int CostumeOf(const CGoods* armour);
    // Loads what his weapon shows at this enhance level.
    void LoadWeaponModel(int level) override;
    // Puts the wing on his body in the scene; or draws it at once, on the body that a window has drawn.
    void RenderWing(ga::model::tagAnimInfo& wing, ga::model::tagAnimInfo* windowBody = nullptr);
    // Draw him at once through the caller's matrices: as he is, and with his occupation's weapon in some
    // look.
    void DisplayForRoleWindow(ga::model::tagAnimInfo& body, float x, float y, float z, float scale,
                              float angle, const char* action, float speed = 1,
                              ga::model::tagAnimInfo* weapon = nullptr,
                              ga::model::tagAnimInfo* wing = nullptr);
    void DisplayForRoleWindowWeapon(ga::model::tagAnimInfo& body, float x, float y, float z, float scale,
                                    float angle, const char* action, bool shown, int group, int part,
                                    int level, float speed = 1);

    // --- Tasks (player_tasks.cpp)

    bool IsHaveMainTask() const { return m_tasks.main.id > 0; }
    int GetCurMainTaskId() const { return m_tasks.main.id; }
    int GetUnionCircleTaskID() const { return m_tasks.unionTask.id; }
    void ClearDailyTask() { m_tasks.daily.clear(); }

    // Null for one that he doesn't hold. Of the hunts only the one that runs counts.
    taskItem* GetTask(int id);
    taskItem* GetVisalbeHuntTask();
    unsigned GetVisableHuntTaskState();
    int GetShangJinTaskState(int id) const;
    // Also of one that he doesn't hold, by its place in its chain.
    int GetTaskState(int id) const;
    // -1 unless it is the main, the union or a circle task.
    int GetTaskPross(int id) const;
    // One that collects is finished when the bag has it all.
    unsigned GetUnionCircleTaskState() const;
    bool GetIsHaveTaskCanShellout() const;

    bool AddQuest(int id);
    void AddDailyTask(const taskItem& task) { m_tasks.daily[task.id] = task; }
    // Adds to its progress; at the goal it gets `state`.
    bool UpdateQuest(int id, int add, int state);
    bool SetQuestFinish(int id);
    bool ShellOutQuest(int id);
    // One circle task, and all of them.
    bool DelQuest(int id);
    void ClearTask();

    // Has his script take the next step of a task that goes by itself: accept, finish or hand in.
    void CheckTasksAndSetCurTaskName();
    void CheckTaskAutoState(unsigned id, unsigned state);
    void CheckNowCanFinishCirTask();

    // For scripts, as "running:1001:finish:2003": his tasks at an NPC, and all of them.
    std::string QueryTaskStateString(const CMonster& npc) const;
    std::string QueryNowHaveTaskState() const;
    // The mark above an NPC: 2 to hand in, 3 to accept, else 0.
    unsigned ChangeNpcTaskState(const CMonster* npc) const;
    // Of the current task. `found` tells whether an NPC is at hand, which he may then touch.
    std::string GetTaskName(bool& found, bool queueTouch = false);
    std::string GetTaskMapName() const;

    // --- Walking by himself (player_route.cpp)

    // To the NPC that a task needs in this state, through other scenes if need be.
    void GoToTask(int id, int state);
    void GoToNpcByQuestId(unsigned id);
    void CheckAndUpdateTaskTip(int id = 0);
    // At the gate of stages he also opens the map at this place.
    void AutoGotoNpc(std::string name, int mapId = -1, int regionId = -1);
    // -1 is his mentor.
    void AutoGotoNpcByID(int id);
    // Goes on with the route once a scene has loaded.
    void CheckAutoCommands();
    bool GerIsAutoXunLu() const { return m_route.isPending; }

    void pushAutoCommand(std::unique_ptr<CShapeAutoCommandBase> command);
    // Delayed notices stay.
    void CancelAutoCommands(bool keepHelpScene = false);
    // Take the queued commands away that do the same.
    void DeleteSameMoveTo(const ACAutoMoveTo* command);
    void DeleteSameTouchNpc(const ACAutoTouchNpC* command);
    void DeleteSameOpenMapGuide(const ACAutoOpenMapGuild* command);

    // --- Requests (player_requests.cpp). Most go through his script, and do nothing without one.

#define PLAYER_REQUEST(Type, result, name, parameters, ...) Type name parameters;
#include "Classes/world/player/player_requests.inc"

    // Refused while he lives.
    bool ReLiveMercenary(int id);
    // Only at the first floor of a group of five.
    bool StartTower(int floor);
    bool AngerEliminateCooling();
    // False for null.
    bool InheritPage(const char* sourceUuid, const char* targetUuid);
    bool UplevelGoods(const char* uuid);
    bool LockGoodsPropery(const CGoods* goods, int property);
    bool UnlockGoodsPropery(const CGoods* goods, int property);
    bool CleanGoodsPropertyLock(const CGoods* goods);
    // False while his script waits: call again later.
    bool OnNotify(const std::string& function, const std::string& text);
    int OnBattleWin(int value);

    // Sends a record in the envelope for the server that keeps the role. Nothing for one that is too long.
    void SendCmdToMe(std::span<const uint8_t> record);
    void SendMail(const char* receiver, const char* title, const char* content,
                  std::span<const accessinfo> attachments = {});
    void TakeDownTitle(std::string_view name);
    void syscUnion();
    void ReQuestGetBuffer(int monsterId, int bufferId);
    // Reports a duel, an arena or a ladder fight against the role `id`. Always false.
    bool OnFight(int result, int id, int rank, int value = 0, const std::string& name = {});
    void SendMsgRequireMyLadderRank();
    void SendMsgRequireMyLadderRecord();
    // For the server: his maxima, and how he recovers.
    Cmd::tagPlayerStateReport StateReport(uint32_t kind) const;
    // Tells the server his health and how it recovers.
    void ResetServerPlayer();
    // The ends of the spider cave, and of the slaying of beasts.
    void zzd_sceneover();
    void slaybeast_sceneover(int first, int second, int third);

    // --- State, which the handlers of the server's messages and the screens share

    int m_nServerID = 0;
    std::string m_szAccountID;
    int m_nTeamID = 0;
    int m_nTeamLeader = 0;     // his own id while he leads it
    int m_nReturnSceneID = 0;  // the last scene without fights that he left
    unsigned m_nTowerExp = 0;  // gained in the endless tower, floor after floor
    int m_nEnemyID = 0;
    int m_nDuelOpponentID = 0;  // the copy whose hits count in the statistics of a duel

    PlayerBag m_bag;
    PlayerVars m_vars;
    PlayerSkills m_skills;
    PlayerGhost m_ghost;
    PlayerTasks m_tasks;
    PlayerTitles m_titles;
    PlayerContacts m_contacts;
    PlayerArena m_arena;
    PlayerLadder m_ladder;
    PlayerCopy m_copy;
    PlayerKeys m_keys;
    PlayerRoute m_route;
    stUnionPlayerInfo m_union;
    std::unique_ptr<CSpirit> m_pSpirit;
    SpiritList m_spirits;  // none is null
    AutoCommandQueue m_autoCommands;

    // Of the special gems: the damage of their elements together, and the buff of each.
    tagPlayerFinalProperty m_specialGemHurt;
    std::vector<tagPlayerFinalProperty> m_gemEffects;

private:
    friend class PlayerDecoder;

    CGoods* wornNowOrBefore(unsigned slot, bool current) const;
    void onVarChanged(uint32_t hash);
    void takeAlong(CSpirit& spirit);
    void refreshStamina();
    void nameUnion(std::string name, bool mayBeTraining);
    void showAttributeChanges(const tagPlayerFinalProperty& before) const;

    void reportKeys();
    void noticeChanges();
    bool noticeEquipment();
    void recover();
    void takeLooks();
    unsigned weaponModelOf(const CGoods* weapon) const;
    bool claimPlaceInView();
    void leadSpirits();

    tagPlayerProperty m_role;
    tagPlayerFinalProperty m_finalProperty;
    LevelMarks m_expMarks;
    PlayerAnger m_anger;
    PlayerRecovery m_recovery;
    PlayerSeen m_seen;
    PlayerAnims m_anims;
    ChargeBoxInfo m_chargeBox;
    tagAllWingAdvance m_wingAdvance;  // the server tells only the main player's
    client_tagInviteCode m_invites;
    std::map<int64_t, tagMapFinishItem> m_mapScores;

    int m_nCurSceneGotExp = 0;
    int m_nCurSceneGotMoney = 0;
    int m_nLineID = 1;
    int m_nUnionContribute = 0;
    int m_nSpiritAction = 0;  // ms until the spirits follow him again
    unsigned m_nGhostModelId = 0;
    unsigned m_n973Time = 0;
    uint32_t m_dwGuaJiLastTime = 0;
    bool m_bGuaJi = false;
    bool m_bXuLi = false;  // he charges a skill
    bool m_bHandleCanBeAttack = false;
    bool m_bIsWinInCopy = false;
    bool m_bIsWinInMasterTest = false;
    bool m_bIsNewEnterIn = true;
};
