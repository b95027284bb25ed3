// A player who tries on a wing in the window of a screen.
#pragma once

class CPlayer;
namespace ga::model {
struct tagAnimInfo;
}

// Without weapons, and in any row of the table of wing levels: he needn't have it. The angle is in radians.
void DisplayInWing(CPlayer& player, int wingRow, ga::model::tagAnimInfo& body, ga::model::tagAnimInfo& wing,
                   float scale, float angle);
