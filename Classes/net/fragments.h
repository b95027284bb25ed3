// Joins the fragments in which the game server sends long messages.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "Classes/net/record.h"

class FragmentJoiner {
public:
    using Bytes = std::vector<uint8_t>;

    // Keeps the fragment. Gives the whole message once nothing of it is missing, in whatever order it came.
    // The fixed part of the message, which all of them repeat, must be told: frames can end in padding.
    std::optional<Bytes> add(const RecordReader& fragment, size_t fixedLength);
    // Forgets what is incomplete.
    void clear() { m_messages.clear(); }

private:
    struct Message {
        uint32_t packetId;
        size_t count = 0;  // 0 until the last fragment came
        std::map<size_t, Bytes> fragments = {};
    };
    Message& find(uint32_t packetId);
    // Drops messages until what waits is within its limit: the others first, oldest first. False when this
    // one had to go too.
    bool makeRoomFor(uint32_t packetId);

    std::vector<Message> m_messages;  // the oldest first
};
