// What others ask of the stages without including their screens.
#pragma once

#include <span>
#include <string>

class Json;
namespace Cmd {
struct tagCardSet;
struct tagSceneCalculate;
}  // namespace Cmd

void OpenFailPage(bool isSettled);                       // CFailPage::Open, unless it is visible
void SetRewardByMsg(const Cmd::tagSceneCalculate& end);  // CSorcePage
void SetFightScore(std::span<const int, 23> score);      // CSorcePage
void SetRewardCards(const Cmd::tagCardSet& cards);       // CSorcePage's eight cards
void OpenRewardCards();                                  // CSorcePage with its cards alone
void EndSceneInformation();                              // marks CEssentialInformation as ended
void SetExerciseScore(int kind, const Json& data);       // CExerciseScorePage::JsonData
void SetExerciseFailure(const Json& data);               // CExerciseFailPage::JsonData
int SetGuardScore(const Json& data);                     // CYonghengshouweiscorePage::InitData
void UnbindLockData(int chapter, int stage, int score);  // CCustomsSelectPage
void SetEnemyBossInfo(unsigned id, int type);            // CEnemyBossNameBarPage: Rest, then this
void ShowBossNameBar(unsigned id, int type);             // the same, and shows it
void SetNotifyStr(const std::string& text);              // CEssentialInformation
void AddBaWangLine(const std::string& text);             // CEssentialInformation: OverlordPart::AddOtherInfo
void SetSceneShowTime(bool show);                        // CEssentialInformation
void SetSceneOutputInfo(int textId, int progress, int target);  // CEssentialInformation::UpDateSceneInfo
void OpenMaovingTargetPage(int title, int target, int value);   // CMovingTargetPage::Open
void ResetSceneFlash();                                         // CEssentialInformation's screen flash
// CCustomsSelectPage: whose stage it marks.
enum class StageMark { None, TrackedTask, HuntTask, FirstWeekTask };
void SetSeqAnimShowType(StageMark mark);
void OpenLittleMap(int chapter);                              // CCustomsSelectPage
bool OpenMapPartGuide(int chapter, int sceneId);              // the same, with a stage marked; 0 for none
void OpenSceneSelectPageBySceneID(int chapter, int sceneId);  // CSceneSelectPage
void OpenSweepPage(int sceneId, int kind);                    // CSceneSweepPage: InitData, Open
// CEliteCheckpointPage::Open; it selects the entry with these keys.
void OpenEliteCheckpointPage(unsigned first = -1, unsigned second = -1);
void OpenBawangCaculatePage(const std::string& fighters);  // CBaWangCaculatePage: InitData, Open
