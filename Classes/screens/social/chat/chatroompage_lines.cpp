// The lines of the chat room as they are seen and tapped.
#include "Classes/kit/questions.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chat_art.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/friends/popuppage.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"

using ga::language::GetStringByID;

namespace {

enum Text { kGrab = 124032, kReceivers = 124033, kShout = 124034 };

constexpr float kUpperMargin = 6;   // above the first row
constexpr float kLowerMargin = 14;  // below the last one
constexpr float kTextInRow = 10;    // from its lower edge
// RenderChatContent() starts its shift anew after 4096 rows, so that the float stays small enough
// to be exact.
constexpr int kRowsThatRepeat = 1 << 12;

constexpr ButtonLook kBadge = {.icon = 109, .grow = 2.5f, .text = {.colour = 0xFFEAB98C, .scale = 0.8f}};
constexpr ButtonLook kSpentBadge = {.icon = 111, .grow = 0, .text = {.colour = 0xFF848484, .scale = 0.8f}};
constexpr ButtonLook kListBadge = {.icon = 16, .grow = 2.5f, .text = {.colour = 0xFFEAB98C, .scale = 0.8f}};

float pitch()
{
    return TextHeight() + kChatRowGap;
}

void underline(float x, float y, float width, uint32_t colour)
{
    DrawFill(RectAt(x, y - 1, width, 1), colour);
}

void leaveAndJoin(int teamId)
{
    // Joining stands in the callback so that it can't run ahead of leaving. The id is captured by
    // value, as the callback may outlive this call.
    LeaveTeamThen([teamId] {
        JoinTeam(static_cast<uint32_t>(teamId));
        ClosePage<CChatRoomPage>();
    });
}

void EnterBaWang(int first, int second)
{
    // In a team he can't accept, and the tap does nothing.
    if (first <= 0 || Me().IsMeInTeam())
        return;
    Cmd::tagBaWangInvitation request{};
    request.kind = request.kAnswer;
    // Crossed on purpose: the link holds the two values in the opposite order.
    request.first = static_cast<uint32_t>(second);
    request.second = static_cast<uint32_t>(first);
    SendMsgToServer(request);
}

template <class Request>
void askAboutRedPacket(int id)
{
    Request request{};
    request.id = id;
    SendMsgToServer(request);
}

}  // namespace

// The list follows its newest line unless the player has moved it away from that.
void CChatRoomPage::refill(bool toNewest)
{
    const ChatHistory::List& list = m_history.Get(m_tab);
    // Asked before SetLength(), since new rows would make a list that stood at its end look as if
    // it had been moved away.
    const bool follows = toNewest || !m_list.CanGoOn();
    // rowsGone counts up as old rows are dropped. From 40 to 43 gives 3, and the list moves back
    // by three rows so that the lines being read stay in place. After a change of tab the
    // difference compares two lists, which does no harm because TurnTo() asks for the newest.
    const int gone = list.rowsGone - std::exchange(m_rowsGone, list.rowsGone);
    m_list.SetLength(static_cast<float>(list.rows) * pitch() + kUpperMargin + kLowerMargin);
    if (follows)
        m_list.SetOffset(m_list.GetMaxOffset());
    else if (gone > 0)
        m_list.MoveBy(-static_cast<float>(gone) * pitch());
}

RECTF CChatRoomPage::rowOf(int row) const
{
    const RECTF& area = m_list.GetArea();
    // The y axis points up, so `bottom` is the upper edge. With the area's bottom at 500 and a
    // pitch of 30, row 0 lies from 464 to 494 and row 1 from 434 to 464.
    const float lower = area.bottom - kUpperMargin - static_cast<float>(row + 1) * pitch();
    return m_list.Scrolled({area.left, area.right, lower, lower + pitch()});
}

void CChatRoomPage::RenderChatContent()
{
    // Both clips are held by name so that they last until the whole list is drawn.
    const Clip window = m_list.Show();
    // A line stays the same to the finger when older ones go.
    const Clip clip(m_list.GetArea(), {0, static_cast<float>(m_rowsGone % kRowsThatRepeat) * pitch()});
    int row = 0;
    for (const ChatHistory::Line& line : m_history.Get(m_tab).lines) {
        const RECTF first = rowOf(row);
        // Counted on before the checks, so row - 1 is the line's last row: three rows from row 5
        // on end at row 7.
        row += line->rows;
        // Later lines lie further down, so once a first row is below the area the rest are too.
        if (first.bottom < m_list.GetArea().top)
            break;
        // The last row decides, so a line that is partly above the area is still drawn.
        if (rowOf(row - 1).top < m_list.GetArea().bottom)
            drawLine(*line, first);
    }
}

void CChatRoomPage::drawLine(const tagMSGInfo& line, const RECTF& firstRow)
{
    const ChatPrefix& prefix = line.prefix;
    const float x = firstRow.left + kChatMargin, y = firstRow.top + kTextInRow;
    DrawChatPrefix(prefix, x, y);
    if (!prefix.player.empty()) {
        const RECTF name = {x + prefix.playerX, x + prefix.width, firstRow.top, firstRow.bottom};
        // The name in a private line isn't underlined, but it can be tapped all the same.
        if (line.kind != Cmd::kChatPrivate)
            underline(name.left, y, name.Width(), prefix.nameColour);
        // Name and place are captured by value, as the line may have left the history by the time
        // of the tap.
        Touchable(name, [this, player = prefix.player, name] {
            openMenuOf(player, {name.right + 40, name.top + kTextInRow - 80});
        });
    }
    if (line.kind == Cmd::kChatShout)
        drawShout(line, x + prefix.width, y);
    else if (line.kind == Cmd::kChatRedPacket)
        drawRedPacket(line.redPacket, x + prefix.width, y);
    // Content in row 2 is drawn two pitches below the first row.
    for (const tagMsgContent& content : line.contents)
        drawContent(line, content, Moved(firstRow, 0, -static_cast<float>(content.row) * pitch()));
}

void CChatRoomPage::drawContent(const tagMSGInfo& line, const tagMsgContent& content, const RECTF& row)
{
    const float x = row.left + content.x, y = row.top + kTextInRow;
    if (content.kind == tagMsgContent::kVoice) {
        const RECTF bubble = GetVoiceBubble({x, Centre(row).y}, content.seconds);
        DrawVoiceBubble(bubble, content.seconds, m_voice.GetPlayed(content.voiceId));
        // The id is copied for the same reason as the player's name above.
        Touchable(bubble, [this, id = content.voiceId, length = content.seconds] {
            m_voice.PlayVoiceData(id, length);
        });
        return;
    }
    const bool isText = content.kind == tagMsgContent::kText;
    // Plain text takes the colour of its channel; other pieces bring their own.
    const uint32_t colour = isText ? GetChatColour(line.kind) : content.colour;
    DrawText(content.text, x, y, {.colour = colour, .hasTags = line.hasTags});
    const bool isBattle = content.firstLink > 0 || content.secondLink > 0;
    // Without a team or a value to accept, the piece is only text.
    if (content.teamId <= 0 && !isBattle)
        return;
    const RECTF link = {x, x + TextWidth(content.text), row.top, row.bottom};
    underline(x, y, link.Width(), colour);
    Touchable(link, [team = content.teamId, first = content.firstLink, second = content.secondLink] {
        // A piece with a team is a request to join; the other two values count only without one.
        team > 0 ? leaveAndJoin(team) : EnterBaWang(first, second);
    });
}

// It calls to an activity: the player can shout the same.
void CChatRoomPage::drawShout(const tagMSGInfo& line, float x, float y)
{
    const POINTF size = GetChatButtonSize();
    // The whole text is kept, and prepareShout() finds the word in it when the button is tapped.
    Button(RectAt(x, y - 7, size.x, size.y), kBadge, GetStringByID(kShout),
           [this, text = line.GetText()] { prepareShout(text); });
}

void CChatRoomPage::drawRedPacket(int packetId, float x, float y)
{
    const POINTF size = GetChatButtonSize();
    const RECTF grab = RectAt(x, y - 7, size.x, size.y);
    const auto& packets = m_history.GetRedPackets();
    const auto packet = packets.find(packetId);
    // A packet that the history doesn't know is treated like one that is grabbed or empty: its
    // button is only drawn and takes no tap.
    if (packet != packets.end() && !packet->second.isGrabbed && !packet->second.isEmpty)
        Button(grab, kBadge, GetStringByID(kGrab),
               [packetId] { askAboutRedPacket<Cmd::tagGrabRedPacket>(packetId); });
    else
        DrawButton(grab, kSpentBadge, ButtonState::Normal, GetStringByID(kGrab));
    // Works in either case, so the receivers can be seen after the packet is gone. It stands one
    // button and a gap further right.
    Button(Moved(grab, size.x + kChatButtonGap, 0), kListBadge, GetStringByID(kReceivers),
           [packetId] { askAboutRedPacket<Cmd::tagRedPacketReceivers>(packetId); });
}

void CChatRoomPage::openMenuOf(const std::string& player, POINTF at)
{
    CPopUpPage* menu = GetPage<CPopUpPage>();
    if (!menu)
        return;
    menu->Open(player, 0, CPopUpPage::kFromChat);
    // Follows Open(), so that the place beside the name is the one that counts.
    menu->MoveTo(static_cast<int>(at.x), static_cast<int>(at.y));
}
