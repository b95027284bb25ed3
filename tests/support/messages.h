// Messages between the game and a server, in tests of either.
#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "Classes/net/record.h"

// The game takes it as its server's.
void hear(RecordWriter message);
template <Cmd::Packed Record, class Entry = char>
void hear(const Record& record, const std::vector<Entry>& entries = {})
{
    RecordWriter message(record);
    for (const Entry& entry : entries)
        message.add(entry);
    hear(std::move(message));
}

// Of what a server has got, the records with this one's number.
template <class Message>
std::vector<Message> only(const std::vector<std::vector<uint8_t>>& records)
{
    const Message wanted{};
    std::vector<Message> messages;
    for (const std::vector<uint8_t>& record : records) {
        const RecordReader reader(record);
        bool matches = reader.as<uint8_t>(1) == wanted.byParam;
        if constexpr (requires { wanted.subCode; })
            matches = matches && reader.as<Cmd::tagGameMsgEx>().subCode == wanted.subCode;
        if (matches)
            messages.push_back(reader.as<Message>());
    }
    return messages;
}
