// What others ask of the fights between players without including their screens.
#pragma once

#include <string>

#include "Classes/world/game_types.h"

class CPlayer;

bool OpenOfflineArena();  // CJingJiChangPage2::Arrive
// CJingJiChangRewardPage::Open, of the arena and of other fights.
void OpenJingJiChangRewardPage(bool isWon, int gained, int second);
// The main player fights another one's copy: the scene's script lets it begin, and the bars of both are
// shown.
void StartBout(CPlayer& opponent, FIGHTSCENESTATE state);
