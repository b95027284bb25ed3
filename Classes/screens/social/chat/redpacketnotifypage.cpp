/*
 * Announces red packets one at a time. AddInfo queues a packet and opens the page; Update moves
 * the front one into m_packet, which DrawOver and the grab button then work with. When that
 * packet's time is over or it has been cleared from outside, Update takes the next one, or closes
 * the page if the queue is empty.
 */
#include "Classes/screens/social/chat/redpacketnotifypage.h"

#include <numeric>

#include "Classes/net/records/chat.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/world/game.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Id { BANNER = 1, GRAB = 2 };
enum Text { kFrom = 124028, kOf, kEnd };

constexpr unsigned kStays = 20'000;  // ms
constexpr uint32_t kStrong = 0xFFFB2117;

}  // namespace

void CRedPacketNotifyPage::AddInfo(const tagRedPacketInfo& packet)
{
    if (CChatRoomPage* room = GetPage<CChatRoomPage>())
        room->GetHistory().GetRedPackets()[packet.id] = packet;
    m_queue.push_back(packet);
    Open();
}

void CRedPacketNotifyPage::Open()
{
    // Without a main player a packet just added stays in the queue until a later call can show it.
    if (GetMainPlayer() && (m_packet || !m_queue.empty()))
        ShowWindow(true);
}

void CRedPacketNotifyPage::Reset()
{
    m_queue.clear();
    m_packet.reset();
}

void CRedPacketNotifyPage::Update()
{
    // A packet shown at 5000 goes at 25000. The rest runs on in the same call, so the next one
    // follows without a gap.
    if (m_packet && GetCurTime() - m_shownAt >= kStays)
        m_packet.reset();
    if (m_packet)
        return;
    if (m_queue.empty())
        return Close();
    m_packet = m_queue.front();
    m_queue.pop_front();
    m_shownAt = GetCurTime();
    m_canGrab = true;
    CallPage(&CChatRoomPage::decoderedpacket, m_packet->sender, m_packet->id, m_packet->amount);
}

void CRedPacketNotifyPage::DrawOver()
{
    if (!m_packet)
        return;
    // The views in words point into these two strings, which therefore have to outlive it.
    const std::string sender = MakeReadable(m_packet->sender), amount = std::to_string(m_packet->amount);
    const std::pair<std::string_view, uint32_t> words[] = {{GetStringByID(kFrom), kPlainText},
                                                           {sender, kStrong},
                                                           {GetStringByID(kOf), kPlainText},
                                                           {amount, kStrong},
                                                           {GetStringByID(kEnd), kPlainText}};
    const RECTF& banner = RectOf(BANNER);
    const RECTF& button = RectOf(GRAB);
    // The sentence ends at the button: with its left edge at 600 and words 250 wide in all, x
    // starts at 350.
    float x = std::accumulate(std::begin(words), std::end(words), button.left,
                              [](float left, const auto& word) { return left - TextWidth(word.first); });
    DrawIcon({x, button.left + 100, banner.top, banner.bottom}, 107, 0);
    for (const auto& [word, colour] : words) {
        DrawText(word, x, Centre(banner).y - TextHeight() / 2, {.colour = colour});
        x += TextWidth(word);
    }
    // m_canGrab is tested first, so once a request is sent this packet takes no more touches,
    // though its button is still drawn.
    const bool isHeld = m_canGrab && Touchable(button, [this] {
                            m_canGrab = false;
                            Cmd::tagGrabRedPacket request{};
                            request.id = m_packet->id;
                            SendMsgToServer(request);
                        });
    DrawIcon(Grow(button, isHeld ? 2.5f : 0), 39, 69);
}
