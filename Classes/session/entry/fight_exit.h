// How a fight ends for the player: with its result, or with a message after which he goes back to his town.
#pragma once

enum FIGHTRESULT : int { FIGHT_WIN, FIGHT_FAIL };

void OpenFightResultPage(FIGHTRESULT result);
// In the same scene, at the easiest level that it has.
void FightAgain();

// The server may keep him out of this scene for a while, because he gives up.
void CheckPunish();

// However the box is closed.
void ShowMessageAndLeaveFight(int textId);
// The boss of the world has fallen, by whomever: he dies here too, and the player may go home.
void WinWorldBoss(const char* text);
// The one whom the player protects has got away: the monsters go too.
void NotifyProtecterEscape(int textId);
