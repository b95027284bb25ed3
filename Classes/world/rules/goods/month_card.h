// What the main player has of a month card.
#pragma once

#include <string>

class CPlayer;

struct MonthCard {
    bool isHeld = false;
    bool isTaken = false;  // today's reward
    int days = 0;          // that are left, at least one

    // It can be renewed.
    bool IsRunningOut() const { return days <= 3; }
    // How long it lasts; without one, that there is none.
    std::string Describe() const;
};

MonthCard GetMonthCard(const CPlayer& player);
// Asks the server for it.
void TakeMonthCardReward();
