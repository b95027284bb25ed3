// What other areas, the session and scripts ask of a screen without including it. Each is defined with its
// screen; those of screens that aren't written yet stand, empty, in unwritten.cpp.
#pragma once

#include <cstdint>
#include <string>

// --- Start-up and roles
void ReShowSelectRolePage();                                     // CSelectRolePage::ReShow
void ReShowCreateRolePage();                                     // CCreateRolePage::ReShow
void SetRandNameFromSer(bool isTaken, const std::string& name);  // CCreateRolePage
void OpenSystemPageToExit();                                     // CSystemPage::Open(false, true)

// --- HUD
void ResetMainBarPage();                         // CMainBarPage::Reset
void ResetNameBarPage();                         // CNameBarPage::Rest
void TouchExistScene();                          // CNameBarPage
void TouchAddHPBt(bool isAutomatic);             // CMainScenePage
bool HasGameNotify();                            // CGameNotifyPage::m_bHasNotify
void ShowPublicNotify(const std::string& text);  // CPublicNotifyPage::AddNotify

// --- Bag and equipment

// --- Skills and sprites

// --- Stages
void OpenExerciseBrowsePage(bool popUp);              // CExerciseBrowsePage::Open
void OpenBasicExercisePage(int sceneId, bool popUp);  // CBasicExercisePage::Open

// --- Modes
bool HasEnteredPlunderScene();          // CSuppliesPlunderedPage::IsEnterScene
bool HasEnteredEscortScene();           // CSuppliesToEscortPage::IsEnterScene
void SetForeverGuardReset(bool reset);  // CForeverGuardPage::SetReset

// --- Tasks and rewards
void OpenBountyMissionPage(bool popUp);  // CBountyMissionPage::Open
bool HasLiBaoGoods();                    // CLiBaoOpenPage::HasGoods

// --- Chat, teams and unions
void AddNoticeToChat(const std::string& line);  // CChatRoomPage::decodechatcontent, on channel 3
void OpenMyTeamMiniPage(int teamId);            // CMyTeamMiniPage::Open
void ResetMercenaryNameBarPage();               // CMercenaryNameBarPage::Reset

// --- Shops
void OpenQIFUPage();  // CPrayPage::Open(nullptr)
