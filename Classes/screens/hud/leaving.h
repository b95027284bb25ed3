// The ways out of a scene that the player takes by himself. The usual one is TouchExistScene (openers/hud.h):
// it holds him, and the scene where he fights alone, until he has said whether the server is to take him out.
#pragma once

#include <functional>

enum class Hold;

// What every way out asks. What led him out follows only if he says yes.
void AskWhetherToLeave(int textId, std::function<void()> leave, std::function<void()> stay = {},
                       Hold hold = {});

// What the exit of a fight asks, also while a notice counts down.
void AskToLeaveFight();

// Back to his town at once. The timed boss lets him wait a while from now on.
void LeaveAndWait();
// Asks first. Yes closes the offer to relive, and leaves as above.
void AskToLeaveAndWait();

// The scene stays as it is while the server takes him out.
Hold GetHoldOfLeaving();

// For scripts: back to his town without a question.
void Escape();
