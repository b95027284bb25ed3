// A line of the chat as it is laid out for the chat room: who speaks, and where each of its pieces stands.
//
// What other players send is only ever text: colour tags count in names and in what the system says.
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
    // Once the fields above `prefix` are filled in: names the speaker, and breaks what he says into rows for
    // a list that is so wide.
    void LayOut(float listWidth);
    // All its texts in one.
    std::string GetText() const;
    bool IsVoice() const { return !contents.empty() && contents.front().kind == tagMsgContent::kVoice; }

    uint32_t kind = Cmd::kChatWorld;
    std::string sender;  // names are as the server has them: who is answered is no other
    int vipLevel = 0;
    std::string receiver;
    std::vector<tagMsgContent> contents;
    int redPacket = 0;     // its id
    bool hasTags = false;  // the game's and the server's own may have colours

    ChatPrefix prefix;
    int rows = 1;
};

inline constexpr uint32_t kChatFromMe = 0xFF4C8CCE;
inline constexpr uint32_t kChatFromOthers = 0xFFCE4C9E;
inline constexpr uint32_t kChatSpeaker = 0xFFDE56AE;  // in the world and in a team

inline constexpr float kChatRowGap = 20;  // what a row is higher than its text
inline constexpr float kChatMargin = 20;  // at both ends of a row
inline constexpr float kChatGap = 5;      // between a prefix and what follows

// A shout has one button behind its prefix, a red packet two, each of this size and so far apart.
POINTF GetChatButtonSize();
inline constexpr float kChatButtonGap = 4;

// What can be read of a text from outside, in a single line and at most 1024 characters.
std::string MakeReadable(std::string_view text);
// The same for boxes and notices, where "#" and "<" begin a tag: wide ones stand in their place.
std::string MakePlain(std::string_view text);
// The beginning that fits a width, with "..." in place of its last characters when there was more.
std::string CutToWidth(std::string_view text, float width);
