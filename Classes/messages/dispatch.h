// Which handler gets what comes from the servers. The handlers are listed in message_list.inc.
#pragma once

#include <cstdint>
#include <span>
#include <unordered_map>

#include "Classes/net/fragments.h"
#include "Classes/net/record.h"

// How a message reaches its handler.
struct MessageHandler {
    void (*handle)(const RecordReader& msg);
    const char* loggedName;
    unsigned needs;
    size_t leastLength;                // shorter ones are ignored
    size_t fixedLength = leastLength;  // of what stands before a text or a list: fragments are joined behind it
};

class MessageTables {
public:
    using Table = std::unordered_map<int, MessageHandler>;

    MessageTables();

    // Takes a record as it came over the link with this number.
    void dispatch(std::span<const uint8_t> record, uint32_t link);

    Table game;      // by byParam
    Table extended;  // those with byParam 247, by sub-code
    Table login;     // from the login server, by byParam

private:
    void joinFragment(const RecordReader& fragment, uint32_t link);

    FragmentJoiner m_fragments;
    uint32_t m_fragmentsLink = 0;
};

MessageTables& GetMessageTables();
