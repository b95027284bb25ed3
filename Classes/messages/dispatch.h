// Which handler gets what comes from the servers. An area's file in handlers/ has its handlers and one
// function, which areas.inc names:
//
//     void HandleTeamLeaderFlge(const Cmd::tagTeamLeaderFlag& flag);
//     void HandleTeamMemberList(const Cmd::tagTeamMemberList& list, const RecordReader& msg);
//
//     void addTeamMessages(MessageTables& tables)
//     {
//         tables.on(HandleTeamLeaderFlge, "MSG_TEAM_LEADER_FLGE", Scene);
//         tables.on(HandleTeamMemberList, "MSG_TEAM_MEMBER_LIST", MainPlayer | Pages);
//         tables.on(HandleCreateTeam, "MSG_CREATE_TEAM", Pages, 29);
//     }
//
// The record, of net/records/, has the message's number; GameMsg<85> and the like is one without fields to
// read. The reader is for the text or the list that follows it.
//
// The text is the message's name in the log. Without what the handler needs, the message is ignored, and so
// is one that is shorter than its record. Where the servers may leave out the end of a record, a length
// follows: up to the last field that the handler needs in any case. What is missing reads as 0.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <type_traits>
#include <unordered_map>
#include <utility>

#include "Classes/net/fragments.h"
#include "Classes/net/record.h"

// What a handler can need, joined by "|".
enum Needs : unsigned { Nothing = 0, MainPlayer = 1, Scene = 2, Pages = 4 };

// How a message reaches its handler.
struct MessageHandler {
    std::function<void(const RecordReader& msg)> handle;
    const char* loggedName;
    unsigned needs;
    size_t leastLength;                // shorter ones are ignored
    size_t fixedLength = leastLength;  // of the record, which each fragment of a message repeats
};

class MessageTables {
public:
    using Table = std::unordered_map<int, MessageHandler>;

    MessageTables();

    // `Reader` is const RecordReader&, or nothing.
    template <class Record, class... Reader>
    void on(void (*handler)(const Record&, Reader...), const char* loggedName, unsigned needs,
            size_t leastLength = sizeof(Record))
    {
        const Record record{};
        MessageHandler row{[handler](const RecordReader& msg) { handler(msg.as<Record>(), Reader(msg)...); },
                           loggedName, needs, leastLength, sizeof record};
        if constexpr (std::is_base_of_v<Cmd::tagGameMsgEx, Record>)
            add(extended, record.subCode, std::move(row));
        else
            add(std::is_base_of_v<Cmd::tagLoginMsg, Record> ? login : game, record.byParam, std::move(row));
    }

    // Takes a record as it came over the link with this number.
    void dispatch(std::span<const uint8_t> record, uint32_t link);

    Table game;      // by byParam
    Table extended;  // those with byParam 247, by sub-code
    Table login;     // from the login server, by byParam

private:
    static void add(Table& table, int number, MessageHandler row);
    void joinFragment(const RecordReader& fragment, uint32_t link);

    FragmentJoiner m_fragments;
    uint32_t m_fragmentsLink = 0;
};

MessageTables& GetMessageTables();
