// What others ask of the fights between players without including their screens.
#pragma once

#include <string>

class CPlayer;
class CScene;

bool OpenOfflineArena();  // CJingJiChangPage2::Arrive
// CJingJiChangRewardPage::Open, of the arena and of other fights.
void OpenJingJiChangRewardPage(bool isWon, int gained, int second);

// --- The star whom the player has challenged (CMercenaryPage2)

bool HasStarOpponent();
CPlayer* AddStarOpponent(CScene&);  // to the scene; null if he isn't ready
