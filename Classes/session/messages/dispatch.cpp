// Messages on their way in and out: which handler gets what, and the envelope for players nearby.
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "ga/console/console.h"

namespace {

// What a handler can need.
enum Needs : unsigned { Nothing = 0, MainPlayer = 1, Scene = 2, Pages = 4 };

// Counts the envelope together with the record inside it.
constexpr size_t kLongestRelay = 60000;

// Wraps a member function in a plain one, so that handlers of the manager fit the same function
// pointer in the tables.
template <auto Handler>
void call(GameManager& manager, const RecordReader& msg)
{
    (manager.*Handler)(msg);
}

}  // namespace

void GameManager::InitMsgExHandleFun()
{
// Each MESSAGE line of the list becomes one assignment. A number listed twice in the same table
// keeps the later row.
#define MESSAGE(table, number, handler, name, needs, length) \
    m_messages.table[number] = {call<&GameManager::handler>, name, needs, length};
#include "Classes/session/messages/message_list.inc"
}

void GameManager::msgParse(std::span<const uint8_t> record)
{
    const RecordReader msg(record);
    const auto header = msg.as<Cmd::t_NullCmd>();
    // The test for fragments has to precede the one for whole game messages, or a piece would be
    // handled as if it were complete. Records with other commands are dropped.
    if (header.byCmd == Cmd::kLoginMessage)
        handle(m_messages.login, header.byParam, msg);
    else if (header.byCmd == Cmd::kGameMessage && header.fragment & 1)
        joinFragment(msg);
    else if (header.byCmd == Cmd::kGameMessage)
        handle(m_messages.game, header.byParam, msg);
}

void GameManager::joinFragment(const RecordReader& fragment)
{
    // Packet ids begin anew with every link.
    const uint32_t link = m_pClientConnect->linkNumber();
    // Pieces left from an earlier link are thrown away, since a new packet with the same id could
    // otherwise be joined with them.
    if (std::exchange(m_unFragmentsLink, link) != link)
        m_fragments.clear();
    // Nothing is handled until the last missing piece has come. That piece's byParam then picks
    // the handler.
    if (const auto message = m_fragments.add(fragment))
        handle(m_messages.game, fragment.as<Cmd::t_NullCmd>().byParam, RecordReader(*message));
}

void GameManager::handle(const MessageTables::Table& table, int number, const RecordReader& msg)
{
    const auto row = table.find(number);
    if (row == table.end())
        return;
    const MessageHandler& handler = row->second;
    // Logged before the checks below, so a message that is then dropped still shows in the log. An
    // empty name keeps it out.
    if (*handler.loggedName)
        ga::console::OutputEx(10, "%s\n", handler.loggedName);
    // Drops messages that are too short or lack something they need. With needs 3 (main player and
    // scene) and only the player present, 3 & ~1 leaves 2, so the handler isn't called.
    if (msg.size() >= handler.leastLength && (handler.needs & ~present()) == 0)
        handler.handle(*this, msg);
}

unsigned GameManager::present() const
{
    return (m_pMainPlayer ? MainPlayer : Nothing) | (m_pCurScene ? Scene : Nothing) |
           (m_pInterface ? Pages : Nothing);
}

void GameManager::HandleMessageExt(const RecordReader& msg)
{
    handle(m_messages.extended, msg.as<Cmd::tagGameMsgEx>().subCode, msg);
}

bool GameManager::SendMsgToServer(std::span<uint8_t> record)
{
    return m_pClientConnect->SendMsg(record);
}

bool GameManager::sendMsgAround(std::span<const uint8_t> record)
{
    Cmd::tagRelay envelope{};
    if (sizeof envelope + record.size() > kLongestRelay)
        return false;
    // The length of the inner record alone, without the envelope.
    envelope.length = static_cast<uint32_t>(record.size());
    envelope.sceneid = m_unCurSceneID;
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d ,num:%d]\n", envelope.byCmd,
                          envelope.byParam, envelope.length);
    return SendMsgToServer(RecordWriter(envelope).addBytes(record).bytes());
}

void GameManager::HandlePingServer(const RecordReader&)
{
    m_serverClock.pingAnswered();
}

void GameManager::HandleGetServerTime(const RecordReader& msg)
{
    m_serverClock.setCalendar(msg.as<Cmd::tagServerTime>().seconds);
}
