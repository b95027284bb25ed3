// What others ask of the stages without including their screens.
#pragma once

#include <string>

void OpenFailPage(bool isSettled);                             // CFailPage::Open, unless it is visible
void OpenMaovingTargetPage(int title, int target, int value);  // CMovingTargetPage::Open
void ResetSceneFlash();                                        // CEssentialInformation's screen flash
void OpenLittleMap(int chapter);                               // CCustomsSelectPage
bool OpenMapPartGuide(int chapter, int sceneId);               // the same, with a stage marked; 0 for none
void OpenSceneSelectPageBySceneID(int chapter, int sceneId);   // CSceneSelectPage
void OpenSweepPage(int sceneId, int kind);                     // CSceneSweepPage: InitData, Open
// CEliteCheckpointPage::Open; it selects the entry with these keys.
void OpenEliteCheckpointPage(unsigned first = -1, unsigned second = -1);
void OpenBawangCaculatePage(const std::string& fighters);  // CBaWangCaculatePage: InitData, Open
