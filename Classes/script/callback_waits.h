// What scripts can have a function called for; its name comes with its argument. Nothing happens while the
// game enters a scene or has lost the server. Times are in ms, -1 for two days.
#pragma once

#include <optional>
#include <string>

using OptionalText = std::optional<std::string>;

// When the time is over. Also without a server, unless it `needsLink`.
void g_wait(int time, OptionalText function, OptionalText argument, std::optional<bool> needsLink);
void g_settimeout(int time, OptionalText function, OptionalText argument);
// When a touch of the screen has ended, or the time is over.
void g_waittouch(int time, OptionalText function, OptionalText argument);
// Opens a message box and calls one of two functions by its answer; nothing when the time was over or the
// message gone first. The box has one button without a function for no.
void g_waitmsgboxtouchback(const std::string& message, std::optional<int> time, OptionalText yes,
                           OptionalText yesArgument, OptionalText no, OptionalText noArgument);

// When the skill of a shape is over. Never for one that isn't there now.
void g_waitskillfinish(unsigned id, unsigned type, OptionalText function, OptionalText argument,
                       std::optional<bool> needsLink);
// When that of the main player is, and slow motion ends with it.
void g_slowanimuntilskillend(OptionalText function, OptionalText argument);
// Shows the button over a monster: when that is pressed, the monster is gone or the player has walked away.
void g_ontouchfreeusebtn(unsigned monsterId, OptionalText function, OptionalText argument);
