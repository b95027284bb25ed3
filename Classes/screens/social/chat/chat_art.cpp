/*
 * Draws the parts of a chat line that are more than plain text: the prefix with its badge, and
 * voice bubbles. GetVoiceBubble works out the rectangle from the length of the voice, and
 * DrawVoiceBubble then fills it.
 */
#include "Classes/screens/social/chat/chat_art.h"

#include <algorithm>
#include <iterator>

#include "Classes/kit/page_art.h"
#include "ga/language/format_text.h"

namespace {

constexpr uint32_t kSaid = 0xFFDBCAB4;

constexpr int kLongestVoice = 40;  // seconds, that make the bubble longer
constexpr unsigned kSilent = 9;
constexpr unsigned kWaves[] = {9, 10, 12};
constexpr int kWaveMs = 500;

}  // namespace

uint32_t GetChatColour(uint32_t kind)
{
    return kind == Cmd::kChatPrivate ? kChatFromOthers : kind == Cmd::kChatUnion ? kChatFromMe : kSaid;
}

void DrawChatPrefix(const ChatPrefix& prefix, float x, float y, const PrefixLook& look)
{
    DrawText(prefix.tag, x, y, {.colour = prefix.tagColour, .outline = look.outline});
    // makePrefix moves the name behind the badge only when it found one; with equal positions the
    // badge may be -1 and must not be cast.
    if (prefix.nameX > prefix.badgeX)
        DrawIcon(POINTF{x + prefix.badgeX, y - look.badgeDrop}, static_cast<unsigned>(prefix.badgeSet),
                 static_cast<unsigned>(prefix.badge), {});
    // kChatSpeaker also serves as a mark here: names in that colour take the one of the look.
    const uint32_t colour = prefix.nameColour == kChatSpeaker ? look.speakerColour : prefix.nameColour;
    DrawText(prefix.name, x + prefix.nameX, y, {.colour = colour, .outline = look.outline, .hasTags = true});
}

RECTF GetVoiceBubble(POINTF at, int seconds, const BubbleSize& size)
{
    // With the default size 20 seconds are half of the range, 160 + 240 * 0.5 = 280 wide. Beyond
    // 40 seconds it stays at 400.
    const float part = static_cast<float>(std::clamp(seconds, 0, kLongestVoice)) / kLongestVoice;
    return RectAt(at.x, at.y - size.height / 2, size.shortest + (size.longest - size.shortest) * part,
                  size.height);
}

void DrawVoiceBubble(const RECTF& bubble, int seconds, int played, float speakerScale)
{
    const unsigned colour = played < 0 ? kWhite : 0xFF999999;
    // Each picture lasts 500 ms: at 1200 ms it is the third, and at 1500 ms the first again.
    const unsigned speaker = played < 0 ? kSilent : kWaves[played / kWaveMs % std::size(kWaves)];
    DrawPanel(bubble, "StaticNormal11", 0, colour);
    const RECTF size = IconIn({}, 0, speaker, speakerScale);
    DrawIcon(RectAt(bubble.left + 20, Centre(bubble).y - size.Height() / 2, size.Width(), size.Height()), 0,
             speaker, colour);
    DrawText(ga::language::formatText("%d''", seconds),
             {bubble.left, bubble.right - 10, bubble.top, bubble.bottom},
             {.colour = kBlack, .align = Align::Right});
}
