#include "Classes/messages/dispatch.h"

#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/world_pass.h"
#include "ga/console/console.h"

#define MESSAGE(table, number, handler, name, needs, length) void handler(const RecordReader& msg);
#include "Classes/messages/message_list.inc"

namespace {

// What a handler can need.
enum Needs : unsigned { Nothing = 0, MainPlayer = 1, Scene = 2, Pages = 4 };

// One by one, while the game loads.
bool arePagesMade()
{
    const CInterface* pages = GetInterface();
    return pages && pages->AreAllMade();
}

unsigned present()
{
    return (GetMainPlayer() ? MainPlayer : Nothing) | (GetCurrentScene() ? Scene : Nothing) |
           (arePagesMade() ? Pages : Nothing);
}

void handle(const MessageTables::Table& table, int number, const RecordReader& msg)
{
    const auto row = table.find(number);
    if (row == table.end())
        return;
    const MessageHandler& handler = row->second;
    if (*handler.loggedName)
        ga::console::OutputEx(10, "%s\n", handler.loggedName);
    if (msg.size() >= handler.leastLength && (handler.needs & ~present()) == 0)
        handler.handle(msg);
}

}  // namespace

MessageTables::MessageTables()
{
#define MESSAGE(table, number, handler, name, needs, length) table[number] = {handler, name, needs, length};
#include "Classes/messages/message_list.inc"
}

MessageTables& GetMessageTables()
{
    static MessageTables tables;
    return tables;
}

void GameManager::msgParse(std::span<const uint8_t> record)
{
    {
        const WorldPass scriptsRun;
        GetMessageTables().dispatch(record, m_pClientConnect->linkNumber());
    }
    enterDeferredScene();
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
    const auto row = table.find(isExtended ? header.subCode : header.byParam);
    if (row == table.end())
        return;
    if (const auto message = m_fragments.add(fragment, row->second.leastLength))
        handle(game, header.byParam, RecordReader(*message));
}

void HandleMessageExt(const RecordReader& msg)
{
    handle(GetMessageTables().extended, msg.as<Cmd::tagGameMsgEx>().subCode, msg);
}
