#include "Classes/messages/dispatch.h"

#include <type_traits>

#include "Classes/net/records/activities.h"
#include "Classes/net/records/actor.h"
#include "Classes/net/records/chat.h"
#include "Classes/net/records/combat.h"
#include "Classes/net/records/daily.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/escort.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/growth.h"
#include "Classes/net/records/hunt.h"
#include "Classes/net/records/invites.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/mail.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/mining.h"
#include "Classes/net/records/modes.h"
#include "Classes/net/records/offers.h"
#include "Classes/net/records/overlord.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/quests.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/rewards.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/salary.h"
#include "Classes/net/records/scene.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/shapes.h"
#include "Classes/net/records/shops.h"
#include "Classes/net/records/social.h"
#include "Classes/net/records/sprites.h"
#include "Classes/net/records/sweeps.h"
#include "Classes/net/records/teams.h"
#include "Classes/net/records/union_battle.h"
#include "Classes/net/records/unions.h"
#include "Classes/net/records/voice.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "ga/console/console.h"

#define MESSAGE(handler, record, ...) void handler(const Cmd::record&);
#define LONG_MESSAGE(handler, record, ...) void handler(const Cmd::record&, const RecordReader&);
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

template <auto handler, class Record>
void callHandler(const RecordReader& msg)
{
    if constexpr (std::is_invocable_v<decltype(handler), const Record&>)
        handler(msg.as<Record>());
    else
        handler(msg.as<Record>(), msg);
}

// Where the messages of a record go: it bears their number.
template <class Record>
MessageHandler& placeOf(MessageTables& tables)
{
    const Record record{};
    if constexpr (std::is_base_of_v<Cmd::tagLoginMsg, Record>)
        return tables.login[record.byParam];
    else if constexpr (std::is_base_of_v<Cmd::tagGameMsgEx, Record>)
        return tables.extended[record.subCode];
    else
        return tables.game[record.byParam];
}

template <auto handler, class Record>
void add(MessageTables& tables, const char* loggedName, unsigned needs, size_t leastLength = sizeof(Record))
{
    placeOf<Record>(tables) = {callHandler<handler, Record>, loggedName, needs, leastLength, sizeof(Record)};
}

}  // namespace

MessageTables::MessageTables()
{
#define MESSAGE(handler, record, ...) add<handler, Cmd::record>(*this, __VA_ARGS__);
#define LONG_MESSAGE MESSAGE
#include "Classes/messages/message_list.inc"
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
    const auto row = table.find(isExtended ? header.subCode : header.byParam);
    if (row == table.end())
        return;
    if (const auto message = m_fragments.add(fragment, row->second.fixedLength))
        handle(game, header.byParam, RecordReader(*message));
}

void HandleMessageExt(const Cmd::GameMsg<Cmd::kExtendedMessage>&, const RecordReader& msg)
{
    handle(GetMessageTables().extended, msg.as<Cmd::tagGameMsgEx>().subCode, msg);
}
