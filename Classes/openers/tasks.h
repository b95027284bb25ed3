// What others ask of tasks and rewards without including their screens.
#pragma once

namespace ga::ui {
class Dialog;
}

void OpenTaskPage(bool popUp);  // CTaskPage::Open
void OpneAchievementPage(bool flag, int first, int second, int third, ga::ui::Dialog* parent);  // Open
void InitDailyChargeActivity();                                     // CDailyChargeActivityPage::InitData
void OpenHuodongPage();                                             // CHuodongPage::Open(true)
bool OpenHuodongGuide(int id, int textId, bool force, bool frame);  // CHuodongPage::OpenGuideNow
void FreshTaskPage();               // what lists tasks, and is open, reads them anew
void ShowTaskInTaskPage(int task);  // CTaskPage: Open(false), then GetTaskRenderRect
int GetSevenDaysTask();             // CSevenDaysGiftPage's current one; 0 for none
void OpenGiftBagListPage(int page, int chapter);
// These forget what they give; -1 for none.
int TakeGiftBagDifficulty();  // CGiftBagListPage: of the stage map, less by 2 than the page has it
int TakeHelpScene();          // CHelpSystemPage's scene id: the stage that the map marks
void OpenHelpSystemChapter(int chapter);   // CHelpSystemPage
void QueueHelpPage();                      // CHelpSystemPage: sets its flag and queues it
void DetectionActivitiesOpenTipShow();     // CActivitiesOpenTipPage
void LoadActivityPageFile();               // ActivityPage::loadFile
void OpenBountyMissionPage(bool popUp);    // CBountyMissionPage::Open
void PushBackSpecialGuideIndex(int task);  // CSpecialGuidePage
void DelSpecialGuideIndex(int task);       // CSpecialGuidePage
bool HasLiBaoGoods();                      // CLiBaoOpenPage::HasGoods
bool HasActivitiesOpenTip();               // CActivitiesOpenTipPage has something to tell
bool HasSalaryNotice();                    // CSalaryHome
bool CanReceiveSalary();                   // a task of the salary is done
// CAchievementGuidePage::RenderPic until it is done; forgets the picture where it isn't shown.
void DrawAchievementPicture(bool isShown);
// Set before something is opened whose content CLiBaoOpenPage shows; that clears it.
void SetIsLibaoOpen(bool on);
bool GetIsLibaoOpen();
