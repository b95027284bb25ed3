// What has been said since the player came: the newest lines of all, and of each channel.
#pragma once

#include <array>
#include <deque>
#include <map>
#include <memory>
#include <string>

#include "Classes/screens/social/chat/chat_line.h"

struct tagRedPacketInfo {
    int id = 0;
    std::string sender;
    int amount = 0;
    bool isGrabbed = false;
    bool isEmpty = false;
};

class ChatHistory {
public:
    using Line = std::shared_ptr<const tagMSGInfo>;

    struct List {
        std::deque<Line> lines;  // the oldest first
        int rows = 0;            // of them together
        int rowsGone = 0;        // of those that were dropped
    };

    // Keeps it among all lines and, unless that is 0, in a channel's list. The oldest lines make room, and
    // what was kept for them goes: voices and red packets.
    void Store(Line line, uint32_t channel);
    void Clear();

    // By a ChatType up to the team's. The system's channel has shouts and red packets, too.
    const List& Get(uint32_t channel) const { return m_lists[channel]; }
    // Those that lines tell of, by id.
    std::map<int, tagRedPacketInfo>& GetRedPackets() { return m_redPackets; }

private:
    void add(uint32_t channel, const Line& line, size_t limit);
    void forget(const tagMSGInfo& line);

    std::array<List, Cmd::kChatTeam + 1> m_lists;
    std::map<int, tagRedPacketInfo> m_redPackets;
};
