// Short notices that float over the game, from anywhere. They are dropped while the game starts up.
//
//     TNotify(40040);
#pragma once

#include <string>
#include <vector>

#include "Classes/openers/message_box.h"
#include "Classes/world/game_types.h"

// The usual colour, as a number and as a tag.
inline constexpr unsigned kUsualNoticeColour = 0xD8CAB4;
inline constexpr const char* kUsualNoticeTag = "#D8CAB4";

// A text of the current language, filled with up to two texts. The colour is a tag such as "#D8CAB4", or ""
// for white; null shows nothing.
void TNotify(int textId, const char* colour = kUsualNoticeTag, const char* first = "",
             const char* second = "");
// Any text.
void TNotify3(const char* text, const char* colour = kUsualNoticeTag);
// Several texts in one line, in a colour 0xRRGGBB.
void TNoastL(const std::vector<std::string>& texts, unsigned colour = kUsualNoticeColour);
void TNoastL(int textId, unsigned colour = kUsualNoticeColour);
// A gain, or a loss of fight power, in a town, a fight or an arena.
void TNotify2(NOTIFYTYPE type, int amount);

// Shows a text in a box whose buttons only close it.
void MsgBox(const char* text, E_MSGBOXTYPE type);
// Has the player read a text in a box, and calls the function however that goes.
void ShowMessage(int textId, void (*read)());

// Has a text scroll across the screen and into the chat, as the server's announcements do.
void AddPublicNotify(const std::string& text);
