// What the world tells and asks of the screens. Here nothing happens and nothing is open, so a fight runs
// without any screen; the game's own answers are in screens/world_screens.cpp.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "ga/types.h"

class CGoods;
class CMonster;
class CPlayer;
class CScene;
class CShape;

// clang-format off
class WorldUi {
public:
    virtual ~WorldUi() = default;

    // --- Actors

    virtual void PressAddHpButton() {}  // CMainScenePage::TouchAddHPBt(false)

    // --- Things, effects and spirits
    virtual void Setgoldnum(int /*amount*/, int /*imageSet*/, int /*icon*/) {}  // CPromptPage::Setgoldnum
    virtual bool GetIsShowTakeUpGoodsInScene(int& /*text*/, const char* /*origname*/) { return false; }  // GameManager::GetIsShowTakeUpGoodsInScene
    virtual bool GetGameUnionIconInfoSmall(int /*badge*/, int& /*imageSet*/, int& /*icon*/) { return false; }  // CCreateGameUnionPage::GetGameUnionIconInfoSmall

    // --- The player's bag and progress

    virtual void DoGamePromptGuide(const char* /*function*/, const char* /*text*/) {}  // CGamePromptPage::DoGamePromptGuide
    virtual void AddGoldPrompt(float /*x*/, float /*y*/) {}  // CPromptPage::Addgoldprompt, of an amount not yet known
    virtual void FreshBagList() {}  // CPackagePage::FreshGood2List
    virtual void ShowGoodsInBag(int /*page*/, int /*position*/, int /*quality*/) {}  // while CPackagePage is visible: ObtainGoodsOnPackEffect("packagepage.xml", position, quality, 4, 300)
    virtual bool IsGoodsDescribed(std::string_view /*uuid*/) { return false; }  // CGoodDesc2Page::GetCurSeeGoodsUUID, GetCurSeeGoodsUUID2
    virtual void ShowEquipUp(int /*slot*/) {}  // while CPackagePage is visible: Rect2RectTeXiao("packagepage.xml", slot + 20005, "simpleinfopage.xml", 1000, "particles_effect/feixing.plist", 11, 500), then its SetEquipUpEffect
    virtual void ShowEquipDown() {}  // SetEquipDownEffect of CPackagePage and CFreshRoleAttributePage, each while visible
    virtual void OnAddPickedGoods(int /*index*/, bool /*isNew*/) {}  // CGetItemPage::OnAddGoods
    virtual void OnInlargePickupItem(int /*slot*/) {}  // CGetItemPage::OnInlargePickupItem
    virtual void SetRewardByGoods(CGoods& /*goods*/) {}  // CSorcePage::SetRewardByGoods
    virtual void SetFourPorpertyChange(int /*kind*/, int /*difference*/) {}  // GameManager::SetFourPorpertyChange
    virtual void ShowLevelUp() {}  // GameManager::SetIsRenderLevelUp(true), CActivitiesOpenTipPage::DetectionActivitiesOpenTipShow
    virtual void SetNameBarFightPower(int /*power*/) {}  // CNameBarPage's fight power
    virtual void ResetMainScenePage() {}  // CMainScenePage::Reset
    virtual void OpneWujinshilianwaiting() {}  // the script API's OpneWujinshilianwaiting
    virtual void SetTowerReward(int /*floor*/) {}  // CEssentialInformation::SetReward
    virtual bool CanChallengeLadder() { return false; }  // CHighLadderChallengePage: FreshFightWaitTime isn't 0 and GetCurHaveFightTime is above 0
    virtual bool IsMeInTeam() { return false; }  // CMyTeamPage::IsMeInTeam(0)
    virtual int GetUnionMemberNum() { return 0; }  // the entries of the first visible of CPartnerSystemPage (+ 1), CMyGameUnionInfoPage, CMyTrainUnionInfoPage
    virtual bool GetFirstPlayerIsFree() { return false; }  // CPartnerSystemPage::GetFirstPlayerIsFree, while it is visible
    virtual RECTF GetFreePlayerRectf() { return {}; }  // CPartnerSystemPage::GetFreePlayerRectf

    // --- The player's tasks, roads and requests

    struct TrackedTask { int id = 0; int state = 3; };  // 0: none; -1: the next one needs a higher level
    struct SettledGoods { std::string origname; uint32_t count = 0; };

    virtual TrackedTask GetTrackedTask() { return {}; }  // CMiniMapPage::m_trackedTask, m_trackedState
    virtual void SetMinimapTask() {}  // CMiniMapPage::SetMinimapTask
    virtual void SetQuestState(int /*task*/, int /*state*/) {}  // CMiniMapPage::SetQuestState
    virtual void SetQuestNameByQuestId(int /*task*/, int /*state*/) {}  // CMiniMapPage::SetQuestNameByQuestId
    virtual void SetTaskFinished() {}  // CMiniMapPage's task-finished flag
    virtual void TouchControlToTask(int /*task*/, int /*state*/) {}  // CMiniMapPage::TouchControlToTask
    virtual void FreshTaskPage() {}  // the script API's FreshTaskPage
    virtual void SetSevenDayTaskState(int /*task*/, int /*add*/, int /*state*/) {}  // CSevenDaysGiftPage::SetTaskState
    virtual bool HasDailyTaskToHandIn() { return false; }  // CDailyActivityPointPage::GetIsHavaTaskCanShellout
    virtual void OpenFunctionGuidePage(int /*task*/, int /*notice*/) {}  // the script API's OpenFunctionGuidePage
    virtual void SetIsRenderTaskOver(bool /*on*/) {}  // GameManager::SetIsRenderTaskOver
    virtual void SetIsRenderPopEffect(bool /*on*/, int /*variant*/, float /*clip*/, int /*model*/, int /*ms*/, float /*scale*/) {}  // GameManager::SetIsRenderPopEffect
    virtual void DoGamePromptGuide(int /*task*/, const char* /*function*/) {}  // CGamePromptPage::DoGamePromptGuide
    virtual void DelSpecialGuideIndex(int /*task*/) {}  // CSpecialGuidePage::DelSpecialGuideIndex
    virtual void ShowMainLoopPage() {}  // CInterface::ShowMainLoopPage
    virtual void SetSeqAnimShowType(int /*type*/) {}  // CCustomsSelectPage::SetSeqAnimShowType
    virtual void OpenMapPartGuide(int /*chapter*/, int /*scene*/, bool /*flag*/) {}  // the script API's OpenMapPartGuide
    virtual void SetCurGuideFigehtBgeinSceneId(int /*scene*/) {}  // CWorldMapPage::SetCurGuideFigehtBgeinSceneId
    virtual void SetHelpSceneId(int /*scene*/) {}  // CHelpSystemPage::SetSceneId
    virtual void OpenPlayerPopUp(const char* /*name*/, uint32_t /*id*/, int /*x*/, int /*y*/) {}  // CPopUp2Page: fill, open, move
    virtual void RefreshAttributes() {}  // GameManager's attribute-refresh flag, after a change of level
    virtual bool IsCareerChangeVisible() { return false; }  // CCareerChangePage
    virtual bool InShowGoState() { return false; }  // CMainScenePage::InShowGoState
    virtual void SetClickAngerState(bool /*on*/) {}  // CMainScenePage's click-anger flag
    virtual bool HasChallengedStarPlayer() { return false; }  // CMercenaryPage2::SetTiaoZhanMingXingPlayer was given one
    virtual void SetLadderOpponent(int /*value*/, const std::string& /*name*/) {}  // CHighLadderChallengeRewardPage keeps both
    virtual std::vector<SettledGoods> GetSettledGoods() { return {}; }  // CSorcePage's reward rows

    // --- Scenes and monsters

    virtual bool IsModelPageVisible() { return false; }  // the wing information, sprite main or sprite storehouse page
    virtual bool IsNpcPageVisible() { return false; }  // NpcTalkBoxPage or CShopPage
    virtual bool IsPlayerNotCanMovePageVisible() { return false; }  // CInterface::IsPlayerNotCanMovePageVisible
    virtual bool IsGuideRunning() { return false; }  // m_bGuideState, m_bIsDoingWaitTouchGuide, or CGodGirlGuidePage is visible
    virtual bool IsReadyGoShown() { return false; }  // GameManager::m_bShowReadyGo
    virtual bool CoversPoint(float /*x*/, float /*y*/) { return false; }  // any window does
    virtual bool IsOnActivityBar(float /*x*/, float /*y*/) { return false; }  // CLuaActivityPage::BinActivityControl
    virtual int GetSelectedOccupation() { return 0; }  // on CCreateRolePage or CSelectRolePage, by the game's state
    virtual void SetNpcHalfBodyPicName(uint32_t /*monsterRow*/) {}  // NpcTalkBoxPage::SetNpcHalfBodyPicName
    virtual void ShowGo(int /*seconds*/) {}  // CMainScenePage::ShowGo
    virtual void EnableQTE() {}  // CMainScenePage::EnableQTE
    virtual void ShowTimeCountDown(bool /*open*/) {}  // CTimeCountDownPage: Open, Close
    virtual void SetTimeCountDown(int /*seconds*/) {}  // CTimeCountDownPage::SetEndTime, so long from now
    virtual int GetTimeCountDown() { return 0; }  // CTimeCountDownPage::GetTimeCountDown

    // --- Skills and buffs

    virtual bool IsAutoFight() { return false; }  // CMainScenePage::m_bAutoFight
    virtual void EndXuli() {}  // CMainScenePage::EndXuli
    virtual void ShowBossNameBar(uint32_t /*id*/, int /*type*/) {}  // CEnemyBossNameBarPage: Rest, SetEnemyBossInfo, ShowWindow
    virtual void ShowEnemyNameBar(uint32_t /*id*/, int /*type*/) {}  // CEnemyNameBarPage: Rest, SetEnemyInfo, ShowWindow

    // --- The running fight

    // A scene has loaded: before anything else, once the player is ready, and after its script has heard of it.
    virtual void ClearForScene(const CScene& /*scene*/) {}
    virtual void OpenForScene(const CScene& /*scene*/) {}
    virtual void OnSceneLoaded(const CScene& /*scene*/) {}
    virtual void ShowTrialCountdown() {}  // CEssentialInformation::SetBasicExerciseTime, from the scene's timer
    virtual void ShowBossTip(int /*ms*/) {}  // CMainScenePage::ShowBossTip
    virtual void ShowFailPage() {}  // unless CFailPage is visible: CInterface::ShowFightFailPage, then its Open
    virtual void StopAutoFight() {}  // CMainScenePage: auto fight off, and the fighting AI with it
};
// clang-format on

WorldUi& GetWorldUi();
// Null stands for no screens at all. Gives the one before.
WorldUi* SetWorldUi(WorldUi* ui);
