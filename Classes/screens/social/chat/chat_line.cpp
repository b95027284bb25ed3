/*
 * Lays out chat lines in pieces and rows, and makes text from outside fit to show. LayOut builds
 * the prefix first, because its width decides where the pieces begin, then replaces the contents
 * by pieces that know their x and row. Single characters are measured with type font 0 and count
 * as 0 wide without it.
 */
#include "Classes/screens/social/chat/chat_line.h"

#include <algorithm>
#include <cmath>

#include "Classes/kit/page_art.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/vip_badge.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

using ga::language::GetStringByID;
using ga::language::ucs2_to_utf8;
using ga::language::utf8_to_ucs2;

namespace {

enum Text { kWorld = 30062, kPrivate = 30063, kMe = 30066, kUnion = 30406, kSystem = 30408, kTeam = 124022 };

constexpr size_t kLongestText = 1024;

const ga::ui::TypeFont* font()
{
    return ga::ui::Manager::GetInstance()->GetTypeFont(0);
}

float widthOf(char16_t character)
{
    return font() ? font()->GetWidthFromCharacter(character) : 0;
}

// The first unit of a UTF-16 surrogate pair, which is no character without the second.
bool isFirstHalf(char16_t unit)
{
    return unit >= 0xD800 && unit < 0xDC00;
}

// A row ends with the character that reaches the limit. The first one begins at `start`, the others at
// `next`.
std::vector<tagMsgContent> breakIntoRows(const std::vector<tagMsgContent>& contents, float start, float next,
                                         float limit)
{
    // With start 100, next 20, limit 300 and characters 30 wide, the seventh reaches 310 and ends
    // the row; the eighth stands at 20 in the next one. x and row run on across contents, so
    // pieces of several colours can share a row.
    std::vector<tagMsgContent> pieces;
    float x = start;
    int row = 0;
    for (const tagMsgContent& content : contents) {
        std::u16string text;
        float left = x;
        const auto endPiece = [&] {
            // Nothing is left when a content ends just where its row does, so no empty piece is
            // made.
            if (text.empty())
                return;
            tagMsgContent& piece = pieces.emplace_back(content);
            piece.text = ucs2_to_utf8(text);
            piece.x = left;
            piece.row = row;
            text.clear();
        };
        for (const char16_t character : utf8_to_ucs2(content.text)) {
            text += character;
            x += widthOf(character);
            // A pair is never parted: the row goes on until its second half is in.
            if (x < limit || isFirstHalf(character))
                continue;
            endPiece();
            left = x = next;
            ++row;
        }
        endPiece();
    }
    return pieces;
}

std::vector<tagMsgContent> splitWithTags(const tagMsgContent& content, float start, float limit)
{
    std::vector<std::string> rows;
    // Texts with tags are left to the font to split. Each row begins at start, so the width to
    // fill is limit - start. Without a font, or when it returns no rows, the text stays whole in
    // one row.
    if (font())
        font()->SplitText(content.text, limit - start, rows);
    if (rows.empty())
        rows.push_back(content.text);
    std::vector<tagMsgContent> pieces;
    for (std::string& text : rows) {
        tagMsgContent& piece = pieces.emplace_back(content);
        piece.text = std::move(text);
        piece.x = start;
        piece.row = static_cast<int>(pieces.size()) - 1;
    }
    return pieces;
}

void nameSpeaker(ChatPrefix& prefix, const tagMSGInfo& line, bool isFromMe)
{
    const std::string me = GetStringByID(kMe), sender = MakeReadable(line.sender);
    prefix.nameColour = isFromMe ? kChatFromMe : kChatFromOthers;
    // In these kinds the tag keeps its plain colour and the name has the speaker's; in the others
    // the tag takes the colour of the name.
    if (line.kind == Cmd::kChatWorld || line.kind == Cmd::kChatAll || line.kind == Cmd::kChatTeam) {
        prefix.nameColour = kChatSpeaker;
        prefix.name = sender + ":";
    } else {
        prefix.tagColour = prefix.nameColour;
        prefix.name = (isFromMe ? me : sender) + ":";
    }
    if (!isFromMe)
        prefix.player = line.sender;
    // In a private line of one's own, the name reads "me->receiver:" and a tap means the receiver.
    // playerX is for now the width of "me->" alone; makePrefix adds where the name begins.
    if (line.kind == Cmd::kChatPrivate && isFromMe) {
        prefix.name = me + "->" + MakeReadable(line.receiver) + ":";
        prefix.player = line.receiver;
        prefix.playerX = TextWidth(me + "->");
    }
}

// "[World]", a badge, "Name:".
ChatPrefix makePrefix(const tagMSGInfo& line)
{
    const CPlayer* player = GetMainPlayer();
    const bool isFromMe = player && line.sender == player->GetName();
    const auto first = line.contents.empty() ? tagMsgContent::kText : line.contents.front().kind;
    // Team pieces and battles differ here: a team piece makes any line the system's, while a
    // battle only has its sender named if the line is the system's already.
    const bool isSystem = line.kind == Cmd::kChatSystem || line.kind == Cmd::kChatShout ||
                          line.kind == Cmd::kChatRedPacket || first == tagMsgContent::kTeam ||
                          (line.kind == Cmd::kChatTeam && line.sender == GetStringByID(kSystem));
    const int tag = isSystem                         ? kSystem
                    : line.kind == Cmd::kChatPrivate ? kPrivate
                    : line.kind == Cmd::kChatUnion   ? kUnion
                    : line.kind == Cmd::kChatTeam    ? kTeam
                                                     : kWorld;
    ChatPrefix prefix;
    prefix.tag = std::string("[") + GetStringByID(tag) + "]";
    prefix.tagColour = kPlainText;
    if (!isSystem) {
        nameSpeaker(prefix, line, isFromMe);
    } else if (first == tagMsgContent::kBattle) {
        prefix.name = MakeReadable(line.sender);
        prefix.nameColour = kChatFromMe;
    }

    // Equal positions mean that there is no badge; DrawChatPrefix relies on it.
    prefix.nameX = prefix.badgeX = std::trunc(TextWidth(prefix.tag));
    if (!isSystem && line.vipLevel >= 1) {
        prefix.badgeSet = GetVipImagesetId(line.vipLevel);
        prefix.badge = GetVipIconId(line.vipLevel);
        if (prefix.badgeSet >= 0 && prefix.badge >= 0)
            prefix.nameX = std::trunc(prefix.badgeX + IconIn({}, prefix.badgeSet, prefix.badge).Width());
    }
    // Has to wait until the badge has settled nameX.
    prefix.playerX += prefix.nameX;
    prefix.width = std::trunc(prefix.nameX + TextWidth(prefix.name, {.hasTags = true}));
    return prefix;
}

}  // namespace

POINTF GetChatButtonSize()
{
    const RECTF plate = IconIn({}, 0, 16);
    return {plate.Width() * 0.5f, plate.Height() * 0.6f};
}

void tagMSGInfo::LayOut(float listWidth)
{
    prefix = makePrefix(*this);
    const int buttons = kind == Cmd::kChatRedPacket ? 2 : kind == Cmd::kChatShout ? 1 : 0;
    const float limit = listWidth - kChatMargin;
    // A prefix 120 wide and no buttons give 20 + 120 + 5 = 145.
    const float start = kChatMargin + prefix.width + kChatGap +
                        static_cast<float>(buttons) * (GetChatButtonSize().x + kChatButtonGap);
    if (IsVoice()) {
        contents.front().x = start;
    } else if (hasTags && contents.size() == 1) {
        contents = splitWithTags(contents.front(), start, limit);
    } else {
        // Later rows of a text line up behind the prefix; other pieces go back to the left margin
        // and use the whole width.
        const bool isText = contents.empty() || contents.front().kind == tagMsgContent::kText;
        contents = breakIntoRows(contents, start, isText ? start : kChatMargin, limit);
    }
    // Rows only grow along the pieces, so the last one has the highest, counted from 0. A line
    // without pieces still takes one row.
    rows = contents.empty() ? 1 : contents.back().row + 1;
}

std::string tagMSGInfo::GetText() const
{
    std::string text;
    for (const tagMsgContent& content : contents)
        text += content.text;
    return text;
}

std::string MakeReadable(std::string_view text)
{
    std::u16string units = utf8_to_ucs2(text);
    if (units.empty()) {
        // Some of it is no UTF-8: the rest can still be read.
        const std::string ended(text);
        // Goes on character by character. What cannot be converted is passed over by a single
        // byte, so the loop moves on in any case and finds the next readable character: "a", a
        // stray 0xFF and "b" give "ab".
        for (size_t at = 0; at < ended.size() && units.size() < kLongestText;) {
            const auto length = static_cast<size_t>(ga::language::GetUtf8Offset(&ended[at]));
            const std::u16string character =
                length > 0 ? utf8_to_ucs2(std::string_view(ended).substr(at, length)) : std::u16string();
            units += character;
            at += character.empty() ? 1 : length;
        }
    }
    // Line breaks and tabs go too, which keeps it to a single line. This comes before the cut, so
    // they do not count towards the limit.
    std::erase_if(units, [](char16_t unit) { return unit < ' ' || unit == 0x7F; });
    return ucs2_to_utf8(ga::language::CutText(units, kLongestText));
}

std::string MakePlain(std::string_view text)
{
    std::string plain;
    // Going by bytes is enough: in UTF-8 neither sign occurs inside a longer character.
    for (const char character : MakeReadable(text)) {
        if (character == '#')
            plain += "＃";
        else if (character == '<')
            plain += "＜";
        else
            plain += character;
    }
    return plain;
}

std::string CutToWidth(std::string_view text, float width)
{
    constexpr size_t kDots = 3;
    const std::u16string whole = utf8_to_ucs2(text);
    size_t length = 0;
    // Eight characters 10 wide and a width of 35: the sum passes the width at 40, after four.
    // Three of those give way to dots, so one character and "..." remain.
    for (float x = 0; length < whole.size() && x <= width; ++length)
        x += widthOf(whole[length]);
    if (length == whole.size())
        return std::string(text);
    // With fewer than three characters counted, the smaller number keeps the unsigned subtraction
    // from wrapping, and only as many dots are added.
    const std::u16string_view kept = ga::language::CutText(whole, length - std::min(length, kDots));
    return ucs2_to_utf8(kept) + std::string(std::min(length, kDots), '.');
}
