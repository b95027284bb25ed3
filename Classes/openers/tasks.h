// What others ask of tasks and rewards without including their screens.
#pragma once

void OpneAchievementPage(bool flag, int first, int second, int third);  // Open
void OpenHuodongPage();                                                 // CHuodongPage::Open(true)
bool OpenHuodongGuide(int id, int textId, bool force, bool frame);      // CHuodongPage::OpenGuideNow
void FreshTaskPage();  // what lists tasks, and is open, reads them anew
// These forget what they give; -1 for none.
int TakeHelpScene();                    // CHelpSystemPage's scene id: the stage that the map marks
void DetectionActivitiesOpenTipShow();  // CActivitiesOpenTipPage
// CAchievementGuidePage::RenderPic until it is done; forgets the picture where it isn't shown.
void DrawAchievementPicture(bool isShown);
// Set before something is opened whose content CLiBaoOpenPage shows; that clears it.
void SetIsLibaoOpen(bool on);
bool GetIsLibaoOpen();
