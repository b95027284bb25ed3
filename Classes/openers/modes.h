// What others ask of the game modes without including their screens.
#pragma once

#include <string>

class CPlayer;

void OpenThousandKillPage();                                 // CThousandKillPage opens with the answer
void ShowJingJiChangHpPage(unsigned show);                   // opens or closes both bars of an arena
void SetArenaEnemyId(unsigned id);                           // CJingJiChangeEnemyHpPage::SetEnemyPlayerId
void ForgetForeverGuardLevel();                              // CForeverGuardPage::ForgetLevel
void EnterSummonedBoss(int sceneId);                         // CSummonBossPage::EnterFight
void OpenLimitKillOver(int level, int kills, int keyKills);  // CLimitKillOver::Open
// CGuaJiPage alone on the screen, with the seconds left today and of this run, and a figure of the server's.
void OpenIdleFight(unsigned today, unsigned run, unsigned figure);
void SetBasicExerciseScene(int sceneId);  // CBasicExercisePage
