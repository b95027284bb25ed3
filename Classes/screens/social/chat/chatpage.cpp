/*
 * Keeps the newest chat line, shows it for ten seconds beside the button that opens the chat room,
 * and counts unread private lines. AddChatContent() cuts the text once for both looks, so drawing
 * only has to pick one. Update() decides from the look and the line's age which controls show;
 * DrawGround() paints the ground and the button, DrawOver() the line and the count. The count also
 * decides with which channel the room opens.
 */
#include "Classes/screens/social/chat/chatpage.h"

#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

using ga::time::GetCurTime;

namespace {

enum Id { BACKGROUND = 6000 };

constexpr unsigned kButtonIcon = 19;
constexpr unsigned kBadgeIcon = 107;
constexpr unsigned kLineStays = 10'000;  // ms
constexpr unsigned kPulse = 500;         // ms

constexpr TextStyle kCount = {.colour = 0xFFF3CE9F, .outline = kBlack, .foot = 0xFFD47C25};

}  // namespace

const CChatPage::Look CChatPage::kLong = {6001, 6002, 6003, 1, {160, 400, 34, 0.8f}};
const CChatPage::Look CChatPage::kShort = {5000, 5001, 5002, 1.5f, {100, 100, 34, 0.8f}};

void CChatPage::Build()
{
    OnClick(kLong.button, kNoSound, [this] { openRoom(); });
    OnClick(kShort.button, kNoSound, [this] { openRoom(); });
}

void CChatPage::openRoom()
{
    CChatRoomPage* room = GetPage<CChatRoomPage>();
    if (!room)
        return;
    // Read before Open(), which sets the count back to 0. Open() also turns to the world's
    // channel, so TurnTo() has to follow it.
    const bool hasUnread = m_unread > 0;
    room->Open();
    room->TurnTo(hasUnread ? Cmd::kChatPrivate : Cmd::kChatAll);
}

// The newest line

void CChatPage::AddChatContent(ChatHistory::Line line)
{
    const CPlayer* player = GetMainPlayer();
    // His own private lines come back from the server too and are not counted. While the room is
    // open the count stays at 0.
    if (line->kind == Cmd::kChatPrivate && (!player || line->sender != player->GetName()))
        m_unread = IsPageOpen<CChatRoomPage>() ? 0 : m_unread + 1;
    // cutFor() reads m_line, so this comes before the cuts, and `line` is empty from here on.
    m_line = std::move(line);
    m_lineTime = GetCurTime();
    m_longText = cutFor(kLong);
    m_shortText = cutFor(kShort);
}

std::string CChatPage::cutFor(const Look& look)
{
    // A short text control 100 wide gives 150, as its reach is 1.5; the prefix and the gap are
    // taken off that.
    const float room = RectOf(look.text).Width() * look.reach - m_line->prefix.width - kChatGap;
    if (!m_line->hasTags)
        return CutToWidth(m_line->GetText(), room);
    // A line with tags is left to the font to split, and only its first row is kept.
    std::vector<std::string> rows;
    if (const ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0))
        font->SplitText(m_line->GetText(), room, rows);
    return rows.empty() ? "" : rows.front();
}

void CChatPage::Clear()
{
    // The cut texts may stay, since they are drawn only while there is a line.
    m_line.reset();
    m_unread = 0;
}

bool CChatPage::showsLine() const
{
    return m_line && GetCurTime() - m_lineTime < kLineStays;
}

// Drawing

void CChatPage::Update()
{
    // Without a line the ground below it can be touched.
    const bool hasText = showsLine();
    Show(kLong.button, m_isLong);
    Show({BACKGROUND, kLong.text}, m_isLong && hasText);
    // The badge depends on the line being there, not on its age, so it outlasts the text.
    Show(kLong.badge, m_isLong && m_line);
    Show(kShort.button, !m_isLong);
    Show(kShort.text, !m_isLong && hasText);
    Show(kShort.badge, !m_isLong && m_line);
}

void CChatPage::DrawGround()
{
    if (m_isLong && showsLine())
        DrawPanel(RectOf(BACKGROUND), "StaticNormal7", 0, WithAlpha(kWhite, 0x7F));
    const bool isHeld = Get<ga::ui::Control>(look().button).GetStatus() == ga::ui::STATUS_PUSHED;
    // With unread lines the button swells by 10 in turns; while it is held it stays large.
    const bool isLarge = isHeld || (m_unread > 0 && Blinks(kPulse));
    DrawIcon(Grow(RectOf(look().button), isLarge ? 10 : 0), 0, kButtonIcon);
}

void CChatPage::DrawOver()
{
    if (showsLine())
        drawLine();
    if (m_unread > 0) {
        const RECTF& badge = RectOf(look().badge);
        DrawIcon(badge, 0, kBadgeIcon);
        DrawText(std::to_string(m_unread), badge,
                 kCount.Scaled(Get<ga::ui::Control>(look().badge).GetTextScale()));
    }
}

void CChatPage::drawLine()
{
    const RECTF& area = RectOf(look().text);
    const float y = area.bottom - 24;
    DrawChatPrefix(m_line->prefix, area.left, y,
                   {.speakerColour = 0xFFD47C25, .outline = kBlack, .badgeDrop = 10});
    const float x = area.left + m_line->prefix.width + kChatGap;
    // A voice has no text to cut; its bubble is drawn in the size of the look.
    if (m_line->IsVoice()) {
        const tagMsgContent& voice = m_line->contents.front();
        // The room's ChatVoice knows what is being played. Without a room, -1 shows the voice as
        // not heard.
        CChatRoomPage* room = GetPage<CChatRoomPage>();
        DrawVoiceBubble(GetVoiceBubble({x, y + TextHeight() / 2}, voice.seconds, look().bubble),
                        voice.seconds, room ? room->GetVoice().GetPlayed(voice.voiceId) : -1,
                        look().bubble.speaker);
        return;
    }
    DrawText(m_isLong ? m_longText : m_shortText, x, y,
             {.colour = GetChatColour(m_line->kind), .outline = kBlack, .hasTags = m_line->hasTags});
}
