// What others ask of the fights between players without including their screens.
#pragma once

#include <string>

// CJingJiChangRewardPage::Open, of the arena.
void OpenJingJiChangRewardPage(bool isWon, int gained, int second);
// CHighLadderChallengeRewardPage: whom the player has just fought.
void SetLadderOpponent(int occupation, const std::string& name);

// --- The stars that one can challenge (CMercenaryPage2)

void RemoveStarOpponent();  // from the current scene
void ForgetStarOpponent();  // SetTiaoZhanMingXingPlayer with none

void SetPairing(bool isPairing);  // CTheArenaDirectPage
bool OpenOfflineArena();          // CJingJiChangPage2::Arrive
