// A line of the chat as it is laid out for the chat room: who speaks, and where each of its pieces stands.
//
// What other players send is only ever text: colour tags count in names and in the game's own notices.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/net/records/chat.h"
#include "ga/types.h"

// A piece in one colour, or a voice.
struct tagMsgContent {
    enum Kind { kText = 0, kVoice = 4, kTeam = 5, kBattle = 6, kRedPacket = 7 };

    Kind kind = kText;
    std::string text = {};
    uint32_t colour = 0;
    std::string voiceId = {};
    int seconds = 0;
    int teamId = 0;  // a tap joins it; 0 for none
    int firstLink = 0;
    int secondLink = 0;

    float x = 0;  // from the left edge of the line
    int row = 0;
};

// What stands before the pieces: "[World]", the speaker's VIP badge and his name.
struct ChatPrefix {
    std::string tag;
    uint32_t tagColour = 0;
    int badgeSet = -1;
    int badge = -1;
    std::string name;
    uint32_t nameColour = 0;
    std::string player;  // whom a tap on the name means; "" for nobody

    // From its own left edge.
    float badgeX = 0;
    float nameX = 0;
    float playerX = 0;
    float width = 0;
};

struct tagMSGInfo {
    // With the line's pieces and its prefix filled in: breaks it into rows for a list that is so wide.
    void LayOut(float listWidth);
    // All its texts in one.
    std::string GetText() const;
    bool IsVoice() const { return !contents.empty() && contents.front().kind == tagMsgContent::kVoice; }
    // Where the pieces or the buttons behind the prefix begin.
    float GetBadgesX() const;

    uint32_t kind = Cmd::kChatWorld;
    std::string sender;
    int vipLevel = 0;
    std::string receiver;
    std::vector<tagMsgContent> contents;
    int redPacket = 0;     // its id
    bool hasTags = false;  // the game's own, whose texts may have colours

    ChatPrefix prefix;
    int rows = 1;
};

// The rest of a row around its text, and the left margin.
inline constexpr float kChatRowGap = 20;
inline constexpr float kChatMargin = 20;
// Between a prefix and what follows.
inline constexpr float kChatGap = 5;

// Of the buttons that a line can have.
struct ChatBadge {
    float width = 0;
    float height = 0;
};
ChatBadge GetChatBadge();

ChatPrefix MakeChatPrefix(const tagMSGInfo& line);
// At its lower left corner. Names may have another colour than in the chat room, and an outline.
struct PrefixLook {
    uint32_t speakerColour = 0xFFDE56AE;
    uint32_t outline = 0;
    float badgeDrop = 3;
};
void DrawChatPrefix(const ChatPrefix& prefix, float x, float y, const PrefixLook& look = {});
// Of the texts in a line of this kind.
uint32_t GetChatColour(uint32_t kind);

// A bubble with a speaker, which moves while it is heard, and the length. `at` is the middle of its left end.
struct BubbleSize {
    float shortest = 160;
    float longest = 400;
    float height = 44;
    float speaker = 1;  // its scale
};
RECTF GetVoiceBubble(POINTF at, int seconds, const BubbleSize& size = {});
// `played` is in ms; less than 0 when it is silent.
void DrawVoiceBubble(const RECTF& bubble, int seconds, int played, float speakerScale = 1);

// What can be read of a text from outside, in a single line and at most 1024 characters.
std::string MakeReadable(std::string_view text);
// The beginning that fits a width, with "..." in place of its last characters when there was more.
std::string CutToWidth(std::string_view text, float width);
