// What other areas, the session and scripts ask of a screen without including it. Each is defined with its
// screen; those of screens that aren't written yet stand, empty, in unwritten.cpp.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "ga/types.h"

class CPlayer;
class CScene;
class Json;
namespace Cmd {
struct tagCardSet;
struct tagSceneCalculate;
struct tagVChatMessageSegment;
}  // namespace Cmd
namespace ga::ui {
class Dialog;
}

// --- Common dialogs. `parent` is the page to come back to, or null.
void ShowHelp(int textId, ga::ui::Dialog* parent);  // CBossDescPage: Init, and Open if that has a text
void ShowHelp(const std::string& textIds, ga::ui::Dialog* parent);  // the same for "id@id"
// CSeekGoodsLockPage: LookUp with the mode, or with a text in place of the description; then Open.
void ShowGoodsTip(const std::string& key, ga::ui::Dialog* parent, int mode = -1, int textId = 0);
// Where to get the goods "a:b", or "a:2@b:1".
void OpenNotifyOutputPage(const std::string& keys, const std::string& title, ga::ui::Dialog* parent);
void OpenNotifyOutputPage2(const std::string& list, const std::string& title, ga::ui::Dialog* parent);
// CPhysicalBuying::Open; also TiLi_BuZu_GouMai, the yes of one who lacks the stamina for a scene.
void OpenPhysicalBuying(int sceneId, int level);

// The screen that a keyword names.
void OpenUI(const std::string& keyword);

// --- Start-up and roles
void CleanRoleInfo();         // CSelectRolePage
void ReShowSelectRolePage();  // CSelectRolePage::ReShow
void OpenSystemPageToExit();  // CSystemPage::Open(false, true)

// --- HUD
void BeginArenaBout();                           // CMainScenePage: its bout begins
void MarkBagAsNew(const std::string& uuid);      // CMainBarPage::setbag_new(true, uuid)
void ShowGotGoods(const std::string& origname);  // CMainScenePage::GetGoods
void SetEscapeState(bool show);                  // CNameBarPage
void OpenMainbarCotrol(bool open);               // CMainBarPage::OpenControl
void EndTalk();                                  // ends the talk that runs
void ResetFightChatMusic();                      // CFightSceneChatPage::ResetMusic
void ClearHudGuides();                           // the hint at a new skill, and the lock of the main bar
void RenderPublicNotify();                       // CPublicNotifyPage::RenderNotify
bool BinActivityControl(float x, float y);       // CLuaActivityPage: whether the point is on one of its icons
// CLuaActivityPage::OpenGuideNow
bool OpenActivityGuide(unsigned id, int textId, bool force, bool frame);
void ResetBossNameBar();                                    // CEnemyBossNameBarPage::Rest
void SetAutPathSeqAnim();                                   // CSimpleInfoPage
void RefreshSkillPrompt();                                  // CMainBarPage::SkillPrompt and Setshownumber1
void CheckTouchTeamBtn(float x, float y);                   // CMainBarPage
void RenderTeamInvite();                                    // CMainBarPage
void RenderBattleNum();                                     // CMainScenePage
void ResetMainBarPage();                                    // CMainBarPage::Reset
void ResetSimpleInfoPage();                                 // CSimpleInfoPage::Reset
void ResetMiniMapPage();                                    // CMiniMapPage::Reset
void ResetNameBarPage();                                    // CNameBarPage::Rest
void TouchExistScene();                                     // CNameBarPage
void TouchAddHPBt(bool isTouch);                            // CMainScenePage
bool HasGameNotify();                                       // CGameNotifyPage::m_bHasNotify
void ShowPublicNotify(const std::string& text, int times);  // CPublicNotifyPage::AddNotify

// --- Bag and equipment
void WashNewsDataReadR();                            // CWashRefinePage
void FreshTitleFromMsg();                            // CTitlePage
void OfferQuickUse(const std::string& uuid);         // CQuickGetGift::AddGoods
void OfferQuickEquip(const std::string& uuid);       // CQuickChangeEquip::AddGoods(uuid, true)
void MarkGoodsAsNew(const std::string& uuid);        // CPackagePage's map of new items
void FreshGoodsPos();                                // CPackagePage
void OpenPackagePage(int first, int second);         // CPackagePage
void UseMyNumGoods(unsigned count);                  // CGoodDesc2Page
void UseMyNumSpecialPLHeChengGoods(unsigned count);  // CGoodDesc2Page
void OpenCompareEquipGoodPage(const std::string& key, int mode, ga::ui::Dialog* parent);  // Open
RECTF GetBagCellRect(int position);  // CPackagePage: of that place in the bag; empty while it is out of sight
void SetPackPageNoticeEquipControlID(unsigned control, const std::string& uuid);  // CPackagePage
// Of an item that the main player has: in his bag (0), worn (1), or only to read (4).
void ShowGoodDesc(const std::string& uuid, int type);           // CGoodDesc2Page
void OpenEquipGoodDescPage(const std::string& uuid, int type);  // CEquipGoodDescPage::Open
void OpenEquipCombinPage(
    const std::string& uuid);  // CEquipCombinPage: SetEquipCombin, and Open if it succeeds
bool OpenEquipInheritPage(const std::string& uuid);  // CEquipInheritPage::Open; false: nothing to inherit
// These four take the type of the page that they come from.
void OpenChongXingPage(const std::string& uuid, int type);   // CChongXingPage::Open
void OpenQianghuaPage(const std::string& uuid, int type);    // CQianghuaPage::Open
void OpenXiangQianPage(const std::string& uuid, int type);   // CXiangQianPage::Open
void OpenWashRefinePage(const std::string& uuid, int type);  // CWashRefinePage::Open
void OpenGoodsSelectSellPage(ga::ui::Dialog* parent);        // CGoodsSelectSellPage: InitData, Open
void OpenEquipSetAttributePage(CPlayer* player, ga::ui::Dialog* parent, int type);  // Open

// --- Skills and sprites
void OpenWingInfoPage(int wing);  // CWingInfo::Open
bool GetCanCollectSpriteFree();   // CSpriteCollectPage
void BuyAndFeedSprite();          // CSpriteMetrailBuyPage, when the server has sold what it takes
void BuyAndUpStarSprite();        // the same

// --- Stages
void OpenFailPage(bool isSettled);                       // CFailPage::Open, unless it is visible
void SetRewardByMsg(const Cmd::tagSceneCalculate& end);  // CSorcePage
void SetFightScore(std::span<const int, 23> score);      // CSorcePage::SetSorce
void SetRewardCards(const Cmd::tagCardSet& cards);       // CSorcePage's eight cards, then SetPai
void OpenRewardCards();                                  // CSorcePage with its cards alone
void QueueHelpAfterFailure();                            // if CFailPage has asked for it
void EndSceneInformation();                              // marks CEssentialInformation as ended
void SetExerciseScore(int kind, const Json& data);       // CExerciseScorePage::JsonData
void SetExerciseFailure(const Json& data);               // CExerciseFailPage::JsonData
int SetGuardScore(const Json& data);                     // CYonghengshouweiscorePage::InitData
void UnbindLockData(int chapter, int stage, int score);  // CCustomsSelectPage
bool StartWujinshilianWaiting();               // if CWujinshilianwaitingPage is visible: its start flag
void SetBossBloodVisible(bool show);           // CEnemyBossNameBarPage::SetBloodVisible
void SetEnemyBossInfo(unsigned id, int type);  // CEnemyBossNameBarPage: Rest, then this
void SetNotifyStr(const std::string& text);    // CEssentialInformation
void SetSceneShowTime(bool show);              // CEssentialInformation
void SetSceneOutputInfo(int textId, int progress, int target);  // CEssentialInformation::UpDateSceneInfo
void OpenMaovingTargetPage(int title, int target, int value);   // CMovingTargetPage::Open
void ResetSceneFlash();                                         // CEssentialInformation's screen flash
void SetTeamCopyRoomNoticeRoom(int sceneId);                    // CEliteCheckpointPage::SetSellectSceneId
void OpenLittleMap(int chapter, int unused = -1);               // CCustomsSelectPage
bool OpenMapPartGuide(int chapter, int sceneId);                // the same, with a stage marked; 0 for none
void OpenSceneSelectPageBySceneID(int chapter, int sceneId);    // CSceneSelectPage
void OpenSweepPage(int sceneId, int kind);                      // CSceneSweepPage: InitData, Open
// CEliteCheckpointPage::Open; it selects the entry with these keys.
void OpenEliteCheckpointPage(unsigned first = -1, unsigned second = -1);
void UpdateMiningData();                              // CMiningPage1::UpdateData, once a frame
void SetBasicExerciseScene(int sceneId);              // CBasicExercisePage
void ClearMasterTestSkills();                         // CMasterTestPage forgets the chosen ones
void OpenExerciseBrowsePage(bool popUp);              // CExerciseBrowsePage::Open
void OpenBasicExercisePage(int sceneId, bool popUp);  // CBasicExercisePage::Open

// --- Modes
void OpenTheChartsPage(int chart);          // CTheChartsPage::Open
void ClearRewards();                        // CSorcePage
void ClearLadderChallenges();               // CHighLadderChallengePage: empties its lists
void CheckShowFightAgainBt();               // CSorcePage
void ClearWorldBossRank();                  // CWorldBossRankPage::ClearData
void OpenWorldBossRank();                   // CWorldBossRankPage: ClearData, Open
void OpenDuelHpBar();                       // CJingJiChangeMyHpPage: SetShowBar(true), Open
void ShowJingJiChangHpPage(unsigned show);  // opens or closes both bars of an arena
void ShowOwnArenaBar();                     // CJingJiChangeMyHpPage::SetShowBar(true)
void SetArenaEnemyId(unsigned id);          // CJingJiChangeEnemyHpPage::SetEnemyPlayerId
std::string GetArenaEnemyName();            // CJingJiChangeEnemyHpPage::GetEnemyName
void OpenArenaResult(bool isWon, const std::string& enemy, int kind);  // CJingJiChangRewardPage::Open
int GetMasterTestSkill(int index);      // CMasterTestPage::GetSkillByIndex; -1 for none
bool HasEnteredPlunderScene();          // CSuppliesPlunderedPage::IsEnterScene
bool HasEnteredEscortScene();           // CSuppliesToEscortPage::IsEnterScene
void SetForeverGuardReset(bool reset);  // CForeverGuardPage::SetReset

// --- Tasks and rewards
void OpenTaskPage(bool popUp);  // CTaskPage::Open
void OpneAchievementPage(bool flag, int first, int second, int third, ga::ui::Dialog* parent);  // Open
void InitDailyChargeActivity();                                     // CDailyChargeActivityPage::InitData
bool OpenHuodongGuide(int id, int textId, bool force, bool frame);  // CHuodongPage::OpenGuideNow
void ShowTaskInTaskPage(int task);  // CTaskPage: Open(false), then GetTaskRenderRect
int GetSevenDaysTask();             // CSevenDaysGiftPage's current one; 0 for none
// These forget what they give; -1 for none.
int TakeGiftBagDifficulty();  // CGiftBagListPage: of the stage map, less by 2 than the page has it
int TakeHelpScene();          // CHelpSystemPage's scene id: the stage that the map marks
void OpenHelpSystemChapter(int chapter);   // CHelpSystemPage
void QueueHelpPage();                      // CHelpSystemPage: sets its flag and queues it
void DetectionActivitiesOpenTipShow();     // CActivitiesOpenTipPage
void LoadActivityPageFile();               // ActivityPage::loadFile
void OpenBountyMissionPage(bool popUp);    // CBountyMissionPage::Open
void SetGiftBagListHighlight(bool on);     // CGiftBagListPage, while obtained goods are shown
void PushBackSpecialGuideIndex(int task);  // CSpecialGuidePage
void ClearSpecialGuides();                 // CSpecialGuidePage
bool HasLiBaoGoods();                      // CLiBaoOpenPage::HasGoods
void ClearGameActivityNotice();            // CGameActivityNotice forgets its activities
bool HasActivitiesOpenTip();               // CActivitiesOpenTipPage has something to tell
bool HasSalaryNotice();                    // CSalaryHome
bool CanReceiveSalary();                   // CSalaryExchangePage::isCanReceive
// CAchievementGuidePage::RenderPic until it is done; forgets the picture where it isn't shown.
void DrawAchievementPicture(bool isShown);

// --- Chat, teams and unions
void ShowChatText(bool show);                // CChatPage::ShowText
bool GetNewMailShow();                       // CMailListPage
bool IsMyFrined(unsigned playerId);          // CFriendPage
void AddFoundPlayer(const CPlayer& player);  // CAddfriendPage::addplayer: occupation, name, level, id
// CFriendPage asks the player.
void IsAgreeAddFriend(unsigned key, unsigned playerId, const std::string& text, const std::string& name);
bool IsUnionBattleRankLive();                   // CUnionBattlePage is shown, with its live ranking
void SetMercenaryId(const CPlayer& mercenary);  // CMercenaryNameBarPage, which copies what it shows
void NoteUnionBattleScene(bool isInIt);    // CUnionBattlePage: gets ready in its scene, and opens after it
bool HasStarOpponent();                    // CMercenaryPage2
CPlayer* AddStarOpponent(CScene&);         // CMercenaryPage2 hands its opponent to the scene, if he is ready
void ClearChatMessages();                  // CChatRoomPage::ClearMsg
void ClearMails();                         // CMailListPage::DeletMailInfo
void ResetRedPacketNotifyPage();           // CRedPacketNotifyPage::Reset
void ClearMyTeam();                        // CMyTeamPage and CMyTeamMiniPage show an empty team
void ClearUnionRecords();                  // the lists of CMyGameUnionInfoPage and CMyTrainUnionInfoPage
void ResetUnionBattlePage();               // CUnionBattlePage::Reset
void AskToLeaveTeamFor(int sceneId);       // CMyTeamMiniPage::MsgBox
bool IsTeamScene(int sceneId, int level);  // CMyTeamPage
void ReceiveChatVoice(const Cmd::tagVChatMessageSegment& voice);  // CChatRoomPage::OnRecieveVoice
void AddNoticeToChat(const std::string& line);     // CChatRoomPage::decodechatcontent, on channel 3
void OpenMyTeamPage();                             // CMyTeamPage::Open(-1)
void SetTeamListScene(int sceneId, bool isElite);  // CTeamListPage
// CPartnerSystemPage::Open; it comes back to the stage selection with the same values.
void OpenPartnerSystemPage(int sceneId, int state, int chapter, int openedFrom);
void CloseMyTeamPage();                  // CMyTeamPage::Close(true), if it is shown
void OpenMyTeamMiniPage(int teamId);     // CMyTeamMiniPage::Open
void ResetMercenaryNameBarPage();        // CMercenaryNameBarPage::Reset
void PlayReLiveSuccEffect(unsigned id);  // CMercenaryNameBarPage

// --- Shops
void OpenQIFUPage(ga::ui::Dialog* parent);  // CPrayPage::Open
void ClearPrayShowData();                   // CPrayPage::ClearShowData
void OpenCShoppingMallPage(int shop, ga::ui::Dialog* parent);
void OpenVipPage(ga::ui::Dialog* parent);
void SetMallDiscountNotice();                                                 // CShoppingMallPage
void BuyGoodsByGold(unsigned count);                                          // CShoppingMallPage
bool OpenUnionShoppingPage(bool first, bool second, ga::ui::Dialog* parent);  // false without a guild
