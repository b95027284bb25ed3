// What scripts can have a function called for; its name comes with its argument. Nothing happens while the
// game enters a scene or has lost the server. Times are in ms, -1 for two days.
#pragma once

#include <optional>
#include <string>

#include "ga/types.h"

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

// --- Talks (session/guide/talk.h). One whose wait is cancelled is ended.

// When none runs.
void g_waittalkfinish(const char* function, const char* argument, bool needsLink);
// Has somebody speak, without a name the main player: when the screen is touched after all of it has
// appeared.
void g_waitplayerormonstertalkend(int name, int text, int monster, const char* function, const char* argument,
                                  int time, int side);
void g_waitplayerormonstertalkendEx(int name, const char* text, int monster, const char* function,
                                    const char* argument, int time, int side);
void g_waitplayerormonstertalkendEx2(const char* name, const char* text, int monster, const char* function,
                                     const char* argument, int time, const char* side);

// --- Guides (session/guide/touch_guide.h, screens/hud/guide_pages.h). Each is opened, and closed when the
// player has touched it or the time is over.

// Never for a control that isn't shown now.
void g_waittouchguide(const char* page, int control, int text, int time, bool force, bool frame,
                      const char* function, const char* argument);
void g_waittouchrectguide(int left, int top, int right, int bottom, int text, int time, bool force,
                          bool frame, const char* function, const char* argument);
void g_waittouchrectguide2(const RECTF& rect, int text, int time, bool force, bool frame,
                           const char* function, const char* argument);
void g_waittouchpicguide(int imageSet, int icon, int time, const char* function, const char* argument);
void g_waittouchfunctionguide(int task, int text, int time, const char* function, const char* argument);
void g_waittouchgodgirlguide(const char* text, int time, const char* function, const char* argument);
void g_waittouchladdyguide(unsigned text, int time, bool, int side, bool flip, const char* page, int control,
                           const char* function, const char* argument, const char* picture,
                           unsigned dimColour, int);
