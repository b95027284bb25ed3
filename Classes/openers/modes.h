// What others ask of the game modes without including their screens.
#pragma once

#include <string>

class CPlayer;

void OpenTheChartsPage(int chart);          // CTheChartsPage::Open
void OpenThousandKillPage();                // CThousandKillPage opens with the answer
void ClearRewards();                        // CSorcePage
void CheckShowFightAgainBt();               // CSorcePage
void ClearWorldBossRank();                  // CWorldBossRankPage::ClearData
void OpenWorldBossRank();                   // CWorldBossRankPage: ClearData, Open
void OpenDuelHpBar();                       // CJingJiChangeMyHpPage: SetShowBar(true), Open
void ShowJingJiChangHpPage(unsigned show);  // opens or closes both bars of an arena
void ShowOwnArenaBar();                     // CJingJiChangeMyHpPage::SetShowBar(true)
void SetArenaEnemyId(unsigned id);          // CJingJiChangeEnemyHpPage::SetEnemyPlayerId
std::string GetArenaEnemyName();            // CJingJiChangeEnemyHpPage::GetEnemyName
bool HasEnteredPlunderScene();              // CSuppliesPlunderedPage::IsEnterScene
bool HasEnteredEscortScene();               // CSuppliesToEscortPage::IsEnterScene
void SetForeverGuardReset(bool reset);      // CForeverGuardPage::SetReset
void ForgetForeverGuardLevel();             // CForeverGuardPage::ForgetLevel
void OpenXunbaoDialogPage(int event, const std::string& text);  // CXunbaoDialogPage::Open
void AddArenaFight(bool isWon, const std::string& enemy);       // CTheArenaDirectPage::AddFightInfo
CPlayer* GetVsPlayerInfo();           // CTheArenaFightPreparePage: the opponent of the next bout, or null
void ClearVsPlayerInfo();             // the same
void OpenSpiderCavesPage();           // CSpiderCavesPage::Open
void OpenLimitKillPage();             // CLimitKill::Open
void OpenTestPlacePage();             // CTestPlacePage::Open
void OpenYundartPage();               // CSuppliesToEscortPage::Open
void OpenPlunderdartPage();           // CSuppliesPlunderedPage::Open
void ShowXunBaoPage();                // CXunBaoMainPage::Open
void OpenWorldBossPage();             // CWorldBossPage::Open
void EnterSummonedBoss(int sceneId);  // CSummonBossPage::EnterFight
void OpenLimitKillOver(int level, int kills, int keyKills);  // CLimitKillOver::Open
// CGuaJiPage alone on the screen, with the seconds left today and of this run, and a figure of the server's.
void OpenIdleFight(unsigned today, unsigned run, unsigned figure);
void UpdateMiningData();                                   // CMiningPage1::UpdateData, once a frame
void OpenExerciseBrowsePage(bool asksTeam);                // CExerciseBrowsePage::Open
void OpenDetalExerciseBrowsPage(int index, bool rereads);  // CExerciseBrowsePage::TouchVsByIndex
void OpenBasicExercisePage(int sceneId, bool popUp);       // CBasicExercisePage::Open
void SetBasicExerciseScene(int sceneId);                   // CBasicExercisePage
void ClearForeverGuardRewards();                           // CForeverGuardPage: both of its totals
