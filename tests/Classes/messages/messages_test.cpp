/*
 * Hands records built by hand to GameManager::msgParse and checks which of them reach a handler,
 * how fragments are joined or dropped, and how the ServerClock follows answers and passing time.
 * Most tests first call keep(), which puts a collecting handler into the shared tables, and then
 * compare the collected bytes. Time is moved by a HandClock where it matters, so limits can be met
 * to the millisecond. The last test goes over a real local socket, where the link must be updated
 * by hand until the server has its requests.
 */
#include <chrono>
#include <thread>

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "ga/console/console.h"
#include "host/server/game_server.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "tests/support/hand_clock.h"

using namespace std::literals;

namespace {

using Bytes = std::vector<uint8_t>;

struct MessagesTest : testing::Test {
    void parse(RecordWriter& record) { manager->msgParse(record.bytes()); }
    template <Cmd::Packed Record>
    void parse(const Record& record)
    {
        RecordWriter writer(record);
        parse(writer);
    }

    // Keeps what comes for this number.
    void keep(MessageTables::Table& table, int number)
    {
        // The handler captures nothing and so finds the list through a static pointer. It is set
        // anew in each call, as the list of an earlier fixture is gone by then.
        static std::vector<Bytes>* kept;
        kept = &messages;
        // Replaces the row that the number had. The bytes are copied, since the reader just looks
        // at a record owned by the caller. The 21 is the least length: 17 for the header and four
        // for one number.
        table[number] = {
            [](const RecordReader& msg) { kept->emplace_back(msg.bytes().begin(), msg.bytes().end()); }, "",
            21};
    }

    GameManager* manager = GameManager::GetInstance();
    std::vector<Bytes> messages;
};

TEST_F(MessagesTest, ReachTheirHandlerOrNobody)
{
    keep(GetMessageTables().game, 200);
    keep(GetMessageTables().extended, 312);
    keep(GetMessageTables().login, 4);

    // Of these, game has 21 bytes and is just long enough, while shortGame has 18 and is dropped.
    RecordWriter game(Cmd::tagGameMsg(200)), shortGame(Cmd::tagGameMsg(200)), unknown(Cmd::tagGameMsg(8));
    parse(game.add(1));
    parse(shortGame.add(uint8_t{1}));
    parse(unknown.add(1));
    // An extended header alone has the 21 bytes that the row asks for. The sub-codes 0 and -1
    // after it have no handler and must lead nowhere.
    parse(Cmd::tagGameMsgEx(312));
    parse(Cmd::tagGameMsgEx(0));
    parse(Cmd::tagGameMsgEx(-1));
    RecordWriter login(Cmd::tagLoginMsg(4));
    parse(login.addBytes("a list of zones, long enough"));
    // Too short for a header, or even for a number, and yet they must do no harm.
    manager->msgParse({});
    manager->msgParse(Bytes{1});
    manager->msgParse(Bytes{9, 200});

    ASSERT_EQ(messages.size(), 3u);
    // Byte 1 holds the number, a sub-code lies at 17, and byte 0 tells a login message, 2, from a
    // game message, 1.
    EXPECT_EQ(messages[0][1], 200);
    EXPECT_EQ(RecordReader(messages[1]).as<int32_t>(17), 312);
    EXPECT_EQ(messages[2][0], 2);
}

TEST_F(MessagesTest, AreLoggedByName)
{
    std::vector<std::string> lines;
    platform::setLogSink([&](std::string_view line) { lines.emplace_back(line); });
    ga::console::EnableConsole(true);
    parse(Cmd::tagPing{});
    // The sink refers to a local list, so it has to be taken out before the test ends.
    platform::setLogSink({});
    EXPECT_THAT(lines, testing::ElementsAre("MSG_PING_SERVER"));
}

// A fragment of a message whose body is a number that is summed, and then text.
RecordWriter fragment(int index, bool last, uint32_t id, uint32_t count, std::string_view payload)
{
    Cmd::tagGameMsg header(200);
    // Bit 0 marks a fragment, bits 1 to 6 hold its index and bit 7 marks the last. Index 2 as the
    // last one gives 1 + 4 + 128 = 133.
    header.fragment = static_cast<uint8_t>(1 | index << 1 | last << 7);
    header.packetId = id;
    header.payloadLength = static_cast<uint32_t>(payload.size());
    // Tells where the number to be summed lies, here right behind the header. The payload then
    // starts at 21.
    header.countOffset = 17;
    RecordWriter record(header);
    record.add(count).addBytes(payload);
    return record;
}

TEST_F(MessagesTest, AreJoinedFromFragmentsInAnyOrder)
{
    keep(GetMessageTables().game, 200);
    RecordWriter first = fragment(0, false, 5, 10, "one,"), second = fragment(1, false, 5, 20, "two,"),
                 third = fragment(2, true, 5, 30, "three"), again = fragment(0, false, 5, 1, "ONE,"),
                 only = fragment(0, true, 6, 7, "alone");
    parse(third.addBytes({"\0\0\0", 3}));  // padding of its frame
    // Has the index and id of first, which comes after it and takes its place. Otherwise the text
    // would begin with ONE and the sum would be 51.
    parse(again);
    parse(first);
    // Both first and last, so it is delivered at once, while message 5 still waits for its middle.
    parse(only);
    EXPECT_EQ(messages.size(), 1u);
    parse(second);
    parse(second);  // begins another message
    ASSERT_EQ(messages.size(), 2u);

    const RecordReader alone(messages[0]), joined(messages[1]);
    EXPECT_EQ(alone.text(21), "alone");
    EXPECT_EQ(joined.text(21), "one,two,three");
    // The header and the summed number appear once, 21 bytes, and then the three payloads of 4 + 4
    // + 5. The padding of the third is gone.
    EXPECT_EQ(joined.size(), 34u);
    EXPECT_EQ(joined.as<Cmd::t_NullCmd>().payloadLength, 13u);
    EXPECT_EQ(joined.as<uint32_t>(17), 60u);
}

TEST_F(MessagesTest, AreJoinedWhenEveryFrameIsPadded)
{
    keep(GetMessageTables().game, 200);
    // The second pair has zeros of its own at the end. They must survive, so the payload has to be
    // told from padding by its stated length and not by its zeros.
    const std::pair<std::string, std::string> cases[] = {{"one,", "three"}, {"a\0\0"s, "bc\0\0\0"s}};
    for (const auto& [start, end] : cases) {
        RecordWriter first = fragment(0, false, 5, 1, start), last = fragment(1, true, 5, 2, end);
        for (RecordWriter* record : {&first, &last})
            parse(record->addText("", 28 - record->bytes().size()));  // with the frame's header, four blocks
        // With an empty list the index wraps round and at() throws, so a message that fails to
        // arrive fails the test and reads nothing wild.
        const Bytes& joined = messages.at(messages.size() - 1);
        EXPECT_EQ(std::string(joined.begin() + 21, joined.end()), start + end);
    }
}

TEST_F(MessagesTest, AreJoinedBehindAllThatTheirFragmentsRepeat)
{
    keep(GetMessageTables().game, 200);
    // The first 25 bytes are the same in each fragment: the header, the summed number and four
    // more. They should appear once in the joined message.
    GetMessageTables().game[200].fixedLength = 25;
    const std::string repeated(4, '\0'), entry = "\3\0\0\0"s;
    for (const bool last : {false, true}) {
        RecordWriter record = fragment(last, last, 5, 1, repeated + entry);
        // fragment() has counted the repeated bytes too and written 8. The stated length covers
        // just the entry, which is 4; one byte is enough for so small a number.
        record.bytes()[offsetof(Cmd::t_NullCmd, payloadLength)] = static_cast<uint8_t>(entry.size());
        parse(record);
    }
    EXPECT_EQ(std::string(messages.at(0).begin() + 25, messages.at(0).end()), entry + entry);
}

TEST_F(MessagesTest, AreDroppedWhenTheirFragmentsPileUp)
{
    keep(GetMessageTables().game, 200);
    const auto receive = [this](int index, bool last, uint32_t id, size_t megabytes) {
        RecordWriter record = fragment(index, last, 100 + id, 1, std::string(megabytes << 20, 'x'));
        parse(record);
    };
    receive(0, false, 1, 2);
    receive(1, true, 1, 2);  // too long with its headers
    EXPECT_EQ(messages.size(), 0u);
    // Two messages of two megabytes each don't fit together, so the start of 102 goes when 103
    // begins. 103 is then completed with three megabytes, while the end of 102 finds no start.
    receive(0, false, 2, 2);
    receive(0, false, 3, 2);  // takes the room of the older one
    receive(1, true, 3, 1);
    receive(1, true, 2, 1);
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(RecordReader(messages[0]).as<Cmd::t_NullCmd>().packetId, 103u);
}

TEST_F(MessagesTest, AreDroppedWhenTheirFragmentsLie)
{
    keep(GetMessageTables().game, 200);
    auto lying = [](int index, bool last, uint32_t length, uint16_t countOffset) {
        RecordWriter record = fragment(index, last, 9, 1, "payload");
        // The payload's length lies at 7 and the offset of the summed number at 11, both within
        // the header.
        std::memcpy(&record.bytes()[7], &length, sizeof length);
        std::memcpy(&record.bytes()[11], &countOffset, sizeof countOffset);
        return record;
    };
    // The payload really has 7 bytes. 12 reaches beyond the record, 0xFFFFFFFF added to the 7 of
    // the first fragment wraps to 6 in 32 bits, and 0x80000000 is negative as a signed number.
    for (const uint32_t length : {12u, 0xFFFFFFFFu, 0x80000000u}) {
        RecordWriter first = lying(0, false, 7, 17), last = lying(1, true, length, 17);
        parse(first);
        parse(last);
    }
    // An index of 5 lies behind the one that says it is the last, and index 0 doesn't come at all.
    RecordWriter beyond = lying(5, false, 7, 17), last = lying(1, true, 7, 17);
    parse(beyond);
    parse(last);
    EXPECT_THAT(messages, testing::IsEmpty());

    // An offset outside the record doesn't cost the message, which is complete in one fragment.
    RecordWriter noCount = lying(0, true, 7, 0xFFFF);
    parse(noCount);
    EXPECT_EQ(messages.size(), 1u);
}

TEST_F(MessagesTest, AreForgottenWhenTheyStayIncomplete)
{
    keep(GetMessageTables().game, 200);
    const auto receive = [this](int index, bool last, uint32_t id) {
        RecordWriter record = fragment(index, last, id, 1, "part");
        parse(record);
    };
    // The seventeenth unfinished message makes the first one go. The end of 1 therefore completes
    // nothing, while 17 still has its start.
    for (uint32_t id = 1; id <= 17; ++id)
        receive(0, false, id);
    receive(1, true, 1);
    EXPECT_EQ(messages.size(), 0u);
    receive(1, true, 17);
    EXPECT_EQ(messages.size(), 1u);

    // The next link has ids of its own.
    receive(0, false, 50);
    // The listener is gone by the next line, and the result of connecting isn't looked at.
    // Beginning another link is enough to forget the start of 50.
    manager->m_pClientConnect->SetServerAddr("127.0.0.1", host::Listener().port(), false);
    manager->m_pClientConnect->ConnectServerBlock();
    receive(1, true, 50);
    EXPECT_EQ(messages.size(), 1u);
}

TEST_F(MessagesTest, HaveOneHandlerEach)
{
    MessageTables tables;
    const auto ignore = [](const Cmd::tagPing&) {};
    // A new set of tables already has a handler for the ping, so a second one is refused loudly
    // and doesn't replace it. The plus turns the lambda into a plain function pointer.
    EXPECT_THROW(tables.on(+ignore, ""), std::logic_error);
}

TEST_F(MessagesTest, KeepTheServersTime)
{
    // Keeps the texts of the time from depending on the zone of the machine.
    setenv("TZ", "UTC", 1);
    HandClock clock;
    ServerClock& server = manager->m_serverClock;
    server.restartWatch();
    clock.pass(60001);
    EXPECT_FALSE(server.isLinkDead()) << "this server may answer no pings at all";
    server.pingSent();
    clock.pass(120);
    parse(Cmd::tagPing{});
    EXPECT_EQ(server.pingDelay(), 120u);

    // Of two questions under way the first answer doesn't speak for what was sent between them.
    server.timeAsked();
    // Counts the questions up to something sent between the first and the second. The first answer
    // was perhaps given before that reached the server, so hasHeard() waits for the second.
    const uint32_t between = server.timesAsked();
    server.timeAsked();
    parse(Cmd::tagServerTime{});
    EXPECT_FALSE(server.hasHeard(between));
    parse(Cmd::tagServerTime{});
    EXPECT_TRUE(server.hasHeard(between));

    parse(Cmd::tagPing{});
    // After an answered ping, 60000 milliseconds of silence are still allowed, and one more makes
    // the link dead.
    clock.pass(60000);
    EXPECT_FALSE(server.isLinkDead());
    clock.pass(1);
    EXPECT_TRUE(server.isLinkDead());

    // The second text is what is left of the day. 32703 is 9 hours, 5 minutes and 3 seconds, and
    // 86400 - 32703 = 53697 is 14:54:57. At midnight a whole day is left, not none.
    const struct {
        uint32_t seconds;
        const char *time, *left;
    } cases[] = {
        {0, "00:00:00", "24:00:00"}, {32703, "09:05:03", "14:54:57"}, {86398, "23:59:58", "00:00:02"}};
    for (const auto& [seconds, time, left] : cases) {
        Cmd::tagServerTime answer{};
        answer.seconds = seconds;
        parse(answer);
        EXPECT_EQ(manager->GetServiceTimeString(), time);
        EXPECT_EQ(manager->GetServiceLastTimeString(), left);
    }
    clock.pass(1000);
    EXPECT_EQ(manager->GetServiceTimeUN(), 86399u);
}

TEST(ServerClock, RunsOnFromWhereItWasSet)
{
    HandClock time;
    // The two steps add up to 1001 short of 2^32, and the 4999 after them pass that mark. The
    // clock must count the time that went by, even if a 32-bit counter of milliseconds starts
    // over.
    time.pass(INT32_MAX);
    time.pass(INT32_MAX - 999);
    ServerClock clock;
    clock.set(50000);
    time.pass(4999);
    EXPECT_EQ(clock.now(), 54999u);
}

TEST(ServerClock, AsksForAPingEveryFiveSeconds)
{
    HandClock time;
    ServerClock clock;
    // The second round shows that pingSent() starts the five seconds afresh.
    for (int i = 0; i < 2; ++i) {
        time.pass(4999);
        EXPECT_FALSE(clock.isPingDue());
        time.pass(1);
        EXPECT_TRUE(clock.isPingDue());
        clock.pingSent();
    }
    platform::gameClock().skipNextStep();  // as after a while in the background
    // The game's clock is told to leave this step out, but the ping is due all the same.
    time.pass(600'000);
    EXPECT_TRUE(clock.isPingDue());
}

TEST_F(MessagesTest, GoOutWithASerialAndAroundInAnEnvelope)
{
    host::GameServer server("sixteen letters!");
    auto& link = *manager->m_pClientConnect;
    link.SetServerAddr("127.0.0.1", server.gamePort(), false);
    ASSERT_TRUE(link.ConnectServerBlock());
    Cmd::tagPing ping{};
    EXPECT_TRUE(SendMsgToServer(ping));
    EXPECT_EQ(ping.serial, 1u);
    // Bytes for the other players travel behind an envelope of 29 bytes. 59972 of them would make
    // 60001, which is refused before it is sent.
    EXPECT_TRUE(sendMsgAround(Bytes(40, 7)));
    EXPECT_FALSE(sendMsgAround(Bytes(59972, 7)));

    // The link moves its data in Update(), so it is called here until both requests are there, for
    // about five seconds at the least. The assertion below then tells a timeout from success.
    for (int i = 0; i < 5000 && server.requests().size() < 2; ++i) {
        link.Update();
        std::this_thread::sleep_for(1ms);
    }
    ASSERT_EQ(server.requests().size(), 2u);
    const Bytes relayed = server.requests()[1];
    const auto envelope = RecordReader(relayed).as<Cmd::tagRelay>();
    EXPECT_EQ(envelope.byParam, 35);
    // Plain and relayed messages share one row of serials, and the ping took 1.
    EXPECT_EQ(envelope.serial, 2u);
    EXPECT_EQ(envelope.length, 40u);
    EXPECT_EQ(envelope.sceneid, 0u);
    EXPECT_EQ(relayed.size(), 69u);
}

}  // namespace
