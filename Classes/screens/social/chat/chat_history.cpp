/*
 * Keeps the newest chat lines, up to 300 of all and 50 in each channel's list. Both lists share
 * one line object. When a list is full, add drops from its front, moves the row counts along and
 * lets forget clear what was kept for the line.
 */
#include "Classes/screens/social/chat/chat_history.h"

#include <algorithm>

#include "Classes/session/voice/voice_records.h"

namespace {

constexpr size_t kMostLines = 300;
constexpr size_t kMostLinesOfChannel = 50;

}  // namespace

void ChatHistory::Store(Line line, uint32_t channel)
{
    add(Cmd::kChatAll, line, kMostLines);
    if (channel != Cmd::kChatAll)
        add(channel, line, kMostLinesOfChannel);
}

void ChatHistory::Clear()
{
    m_lists = {};
    m_redPackets.clear();
}

void ChatHistory::add(uint32_t channel, const Line& line, size_t limit)
{
    List& list = m_lists[channel];
    while (list.lines.size() >= limit) {
        // Holds the line after it has left the list, for the counts and forget.
        const Line oldest = std::move(list.lines.front());
        list.lines.pop_front();
        list.rows -= oldest->rows;
        list.rowsGone += oldest->rows;
        forget(*oldest);
    }
    list.lines.push_back(line);
    list.rows += line->rows;
}

void ChatHistory::forget(const tagMSGInfo& line)
{
    if (line.IsVoice() && !line.contents.front().voiceId.empty())
        DeleteVoiceRecordByUuid(line.contents.front().voiceId);
    if (line.kind != Cmd::kChatRedPacket)
        return;
    // The dropped line is already out of its list and cannot find itself; the packet goes when
    // neither list has another line of it.
    const auto isOfPacket = [&](const Line& other) { return other->redPacket == line.redPacket; };
    if (std::ranges::none_of(Get(Cmd::kChatAll).lines, isOfPacket) &&
        std::ranges::none_of(Get(Cmd::kChatSystem).lines, isOfPacket))
        m_redPackets.erase(line.redPacket);
}
