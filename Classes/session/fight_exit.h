// Fights that end with a message, after which the player goes back to his town.
#pragma once

// However the box is closed.
void ShowMessageAndLeaveFight(int textId);
// The one whom the player protects has got away: the monsters go too.
void NotifyProtecterEscape(int textId);
