/*
 * Sorts incoming records into the tables for game, extended and login messages and calls the
 * handler found there. The tables are filled once, when they are first asked for. Fragments are
 * collected until a message is whole, which then takes the same way as one that came in one piece.
 */
#include "Classes/messages/dispatch.h"

#include <stdexcept>
#include <string>

#include "Classes/session/game_manager.h"
#include "ga/console/console.h"

// The list of areas is included twice: here it declares their functions, in the constructor it
// calls them.
#define AREA(addMessages) void addMessages(MessageTables& tables);
#include "Classes/messages/areas.inc"
#undef AREA

namespace {

void handle(const MessageTables::Table& table, int number, const RecordReader& msg)
{
    const auto row = table.find(number);
    if (row == table.end())
        return;
    const MessageHandler& handler = row->second;
    if (*handler.loggedName)
        ga::console::OutputEx(10, "%s\n", handler.loggedName);
    if (msg.size() >= handler.leastLength)
        handler.handle(msg);
}

// An ordinary handler of the game table that looks a second time, by sub-code.
void HandleMessageExt(const Cmd::GameMsg<Cmd::kExtendedMessage>&, const RecordReader& msg)
{
    handle(GetMessageTables().extended, msg.as<Cmd::tagGameMsgEx>().subCode, msg);
}

}  // namespace

MessageTables::MessageTables()
{
    on(HandleMessageExt, "MSG_CG_MESSAGEEXT");
#define AREA(addMessages) addMessages(*this);
#include "Classes/messages/areas.inc"
#undef AREA
}

CInterface* MessageTables::findScreens()
{
    CInterface* screens = GetInterface();
    return screens && screens->AreAllMade() ? screens : nullptr;
}

void MessageTables::add(Table& table, int number, MessageHandler row)
{
    // emplace keeps the row that is there, so a number registered twice would silently lose its
    // second handler without this.
    if (!table.emplace(number, std::move(row)).second)
        throw std::logic_error("two handlers for message " + std::to_string(number));
}

MessageTables& GetMessageTables()
{
    static MessageTables tables;
    return tables;
}

void GameManager::msgParse(std::span<const uint8_t> record)
{
    GetMessageTables().dispatch(record, m_pClientConnect->linkNumber());
    enterNextScene();
}

void MessageTables::dispatch(std::span<const uint8_t> record, uint32_t link)
{
    const RecordReader msg(record);
    const auto header = msg.as<Cmd::t_NullCmd>();
    if (header.byCmd == Cmd::kLoginMessage)
        handle(login, header.byParam, msg);
    else if (header.byCmd == Cmd::kGameMessage && header.fragment & 1)
        joinFragment(msg, link);
    else if (header.byCmd == Cmd::kGameMessage)
        handle(game, header.byParam, msg);
}

void MessageTables::joinFragment(const RecordReader& fragment, uint32_t link)
{
    // Packet ids begin anew with every link.
    if (std::exchange(m_fragmentsLink, link) != link)
        m_fragments.clear();
    const auto header = fragment.as<Cmd::tagGameMsgEx>();
    const bool isExtended = header.byParam == Cmd::kExtendedMessage;
    const Table& table = isExtended ? extended : game;
    // The row is needed before the message is whole, since its fixedLength tells the joiner how
    // much each fragment repeats. Fragments of an unknown message are dropped.
    const auto row = table.find(isExtended ? header.subCode : header.byParam);
    if (row == table.end())
        return;
    // An extended message goes through the game table too, where HandleMessageExt finds its
    // sub-code.
    if (const auto message = m_fragments.add(fragment, row->second.fixedLength))
        handle(game, header.byParam, RecordReader(*message));
}
