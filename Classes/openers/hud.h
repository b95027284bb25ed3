// What others ask of the HUD without including their screens.
#pragma once

#include <functional>
#include <string>

class ScriptState;
struct TalkBoxContent;

void StopAutoFight();                       // CMainScenePage::EndAutoFight
void ClearHudGuides();                      // the hint at a new skill, and the lock of the main bar
bool BinActivityControl(float x, float y);  // CLuaActivityPage: whether the point is on one of its icons
// CLuaActivityPage::OpenGuideNow
bool OpenActivityGuide(unsigned id, int textId, bool force, bool frame);
void CheckTouchTeamBtn(float x, float y);  // CMainBarPage
void ResetMainBarPage();                   // CMainBarPage::Reset
bool IsGuideLadyShown();                   // CLaddyGuidePage::IsArmed: touches only make her go on
void OpenTalkBox(const ScriptState* script, const TalkBoxContent& talk);  // NpcTalkBoxPage::TalkBoxEx
void OpenFunctionGuidePage(int taskId, int textId);                       // CFunctionGuidePage::Open
void TouchControlToTask(int task, int state);                             // CMiniMapPage
bool TouchGoTaskYongZheZhiZheng();  // to the first held task that is rewarded with the token of the brave
void TouchExistScene();             // CNameBarPage
// Whatever leads him to another scene asks this first, and leaves it at that when it's true: he is told why,
// or asked whether to leave a fight, and then `then` follows in the town (WorldUi::IsKeptHere).
bool IsKeptHere(std::function<void()> then);
void GoOn();                      // he has arrived: now it follows
void EndHolds();                  // what scripts have held of him and of the scene until now
void TouchAddHPBt(bool isTouch);  // CMainScenePage
