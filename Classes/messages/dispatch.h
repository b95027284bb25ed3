// Which handler gets what comes from the servers. An area's file in handlers/ has its handlers and one
// function, which areas.inc names:
//
//     void HandleTeamMemberList(const Cmd::tagTeamMemberList& list, const RecordReader& msg, CPlayer& me);
//     void HandleTeamChat(const Cmd::tagTeamChat& talk, CMyTeamPage& page);
//     void HandleCreateTeam(const Cmd::tagCreateTeam& answer);
//
//     void addTeamMessages(MessageTables& tables)
//     {
//         tables.on(HandleTeamMemberList, "MSG_TEAM_MEMBER_LIST");
//         tables.on(HandleTeamChat, "MSG_TEAM_CHAT");
//         tables.on(HandleCreateTeam, "MSG_CREATE_TEAM", &Cmd::tagCreateTeam::result);
//     }
//
// The record, of net/records/, has the message's number; GameMsg<85> and the like is one without fields to
// read. The reader is for the text or the list that follows it. Then a handler names what else it needs: the
// main player, the scene, any screen, or CInterface& for the screens at large. While that is missing, the
// message is ignored. A parameter without a name is one that only has to be there.
//
// The text is the message's name in the log. A message that is shorter than its record is ignored, too. Where
// the servers may leave out the end of a record, the last field that has to be there follows; one of the
// header for none. What is missing reads as 0.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <type_traits>
#include <unordered_map>
#include <utility>

#include "Classes/net/fragments.h"
#include "Classes/net/record.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"

// How a message reaches its handler.
struct MessageHandler {
    std::function<void(const RecordReader& msg)> handle;
    const char* loggedName;
    size_t leastLength;                // shorter ones are ignored
    size_t fixedLength = leastLength;  // of the record, which each fragment of a message repeats
};

class MessageTables {
public:
    using Table = std::unordered_map<int, MessageHandler>;

    MessageTables();

    template <class Record, class... Needs>
    void on(void (*handler)(const Record&, Needs&...), const char* loggedName)
    {
        add(handler, loggedName, sizeof(Record));
    }
    template <class Record, class... Needs, class Base, class Field>
    void on(void (*handler)(const Record&, Needs&...), const char* loggedName, Field Base::*last)
    {
        const Record record{};
        const auto* end = reinterpret_cast<const char*>(&(record.*last)) + sizeof(Field);
        add(handler, loggedName, end - reinterpret_cast<const char*>(&record));
    }

    // Takes a record as it came over the link with this number.
    void dispatch(std::span<const uint8_t> record, uint32_t link);

    Table game;      // by byParam
    Table extended;  // those with byParam 247, by sub-code
    Table login;     // from the login server, by byParam

private:
    // What a handler needs; null while it is missing.
    template <class Need>
    static Need* find(const RecordReader& msg)
    {
        using Thing = std::remove_const_t<Need>;
        if constexpr (std::is_same_v<Thing, RecordReader>)
            return &msg;
        else if constexpr (std::is_same_v<Thing, CPlayer>)
            return GetMainPlayer();
        else if constexpr (std::is_same_v<Thing, CScene>)
            return GetCurrentScene();
        else if constexpr (std::is_same_v<Thing, CInterface>)
            return findScreens();
        else
            return findScreens() ? GetPage<Thing>() : nullptr;
    }
    // Null until all are made: one by one, while the game loads.
    static CInterface* findScreens();

    template <class Record, class... Needs>
    void add(void (*handler)(const Record&, Needs&...), const char* loggedName, size_t leastLength)
    {
        const auto handle = [handler](const RecordReader& msg) {
            const auto call = [&](auto*... needs) {
                if ((needs && ...))
                    handler(msg.as<Record>(), *needs...);
            };
            call(find<Needs>(msg)...);
        };
        const Record record{};
        MessageHandler row{handle, loggedName, leastLength, sizeof record};
        if constexpr (std::is_base_of_v<Cmd::tagGameMsgEx, Record>)
            add(extended, record.subCode, std::move(row));
        else
            add(std::is_base_of_v<Cmd::tagLoginMsg, Record> ? login : game, record.byParam, std::move(row));
    }

    static void add(Table& table, int number, MessageHandler row);
    void joinFragment(const RecordReader& fragment, uint32_t link);

    FragmentJoiner m_fragments;
    uint32_t m_fragmentsLink = 0;
};

MessageTables& GetMessageTables();
