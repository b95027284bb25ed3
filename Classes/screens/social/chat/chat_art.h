// How the chat room and the strip draw who speaks, and voices.
#pragma once

#include "Classes/screens/social/chat/chat_line.h"
#include "ga/types.h"

struct PrefixLook {
    uint32_t speakerColour = kChatSpeaker;  // of names in the world and in a team
    uint32_t outline = 0;
    float badgeDrop = 3;  // of the VIP badge, below the text
};
// From the lower left corner of its text.
void DrawChatPrefix(const ChatPrefix& prefix, float x, float y, const PrefixLook& look = {});
// Of what is said in a line of this kind.
uint32_t GetChatColour(uint32_t kind);

// A bubble with a speaker, which moves while it is heard, and the length.
struct BubbleSize {
    float shortest = 160;
    float longest = 400;
    float height = 44;
    float speaker = 1;  // its scale
};
// From the middle of its left end.
RECTF GetVoiceBubble(POINTF at, int seconds, const BubbleSize& size = {});
// `played` is in ms; less than 0 when it is silent.
void DrawVoiceBubble(const RECTF& bubble, int seconds, int played, float speakerScale = 1);
