// What others ask of the game modes without including their screens.
#pragma once

void OpenThousandKillPage();                // CThousandKillPage opens with the answer
void ShowJingJiChangHpPage(unsigned show);  // opens or closes both bars of an arena
void ForgetForeverGuardLevel();             // CForeverGuardPage::ForgetLevel
void SetBasicExerciseScene(int sceneId);    // CBasicExercisePage
