/*
 * Drives the client's connection against a server run by the test itself, from login and token
 * check to lost links, slow readers and timeouts. Records come in only while client.Update() runs,
 * so the waiting helpers call it over and over; the callback copies each record into a list that
 * the tests index from the first login answer on. The session key changes on the way: the login
 * key first, then the token, once the token check has been sent. Tests of time use a clock moved
 * by hand instead of waiting.
 */
#include "Classes/net/client_connect.h"

#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstring>
#include <functional>
#include <thread>

#include "Classes/net/records/login.h"
#include "Classes/net/records/session.h"
#include "ga/console/console.h"
#include "host/server/game_server.h"
#include "platform/log.h"
#include "tests/support/hand_clock.h"

using namespace std::literals;

namespace {

using Bytes = std::vector<uint8_t>;

// Given to the server and installed in the client, as both ends must encipher the login with the
// same key.
constexpr char kLoginKey[] = "sixteen letters!";

// The condition may do work as well: callers pump the client in it. The limit turns a hang into a
// failed test.
bool waitUntil(const std::function<bool()>& done)
{
    const auto end = std::chrono::steady_clock::now() + 90s;
    while (!done()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        std::this_thread::sleep_for(1ms);
    }
    return true;
}

// The order of the members matters: the client is built after the server, the records and the
// handler that its callback uses, and so is destroyed before them.
struct ClientConnectTest : testing::Test {
    ClientConnectTest() { server.setScenario({.roles = "[]"}); }

    // Pumps until so many records have come in all.
    void await(size_t count)
    {
        // The count is a total since the start or the last clear(), not a number of new ones. A
        // failed ASSERT leaves only this helper, and the test goes on.
        ASSERT_TRUE(waitUntil([&] {
            client.Update();
            return records.size() >= count;
        })) << records.size()
            << " of " << count;
    }

    template <class Record>
    bool send(const Record& record)
    {
        // SendMsg takes bytes that it may change, such as the serial, so it gets a copy and the
        // caller's record stays constant.
        Record copy = record;
        return client.SendMsg({reinterpret_cast<uint8_t*>(&copy), sizeof copy});
    }

    // What the server received, as soon as it is there.
    Bytes request(size_t index)
    {
        // The index runs on across connections: after enterGame() the login is 0, the token check
        // 1 and the next message 2.
        EXPECT_TRUE(waitUntil([&] {
            client.Update();
            return server.requests().size() > index;
        }));
        return server.requests().at(index);
    }

    void connectTo(int port)
    {
        client.Disconnect();
        client.SetServerAddr("127.0.0.1", port, false);
        ASSERT_TRUE(client.ConnectServerBlock());
    }

    // The way into the game: log in, then show the token to the game server.
    void enterGame()
    {
        client.Disconnect();
        installSessionKey(kLoginKey);
        client.SetServerAddr("localhost", server.loginPort(), true);
        ASSERT_TRUE(client.ConnectServerBlock());
        Cmd::tagLoginMsgAccountLogin login{};
        Cmd::setText(login.account, "somebody");
        EXPECT_TRUE(send(login));
        // The size is read before the pumping starts, so this waits for exactly one record more,
        // the answer with port and token.
        await(records.size() + 1);
        const auto assigned = RecordReader(records.back()).as<Cmd::tagLoginMsgGameServer>();
        ASSERT_EQ(assigned.byParam, 6);

        connectTo(assigned.port);
        Cmd::tagMsgTokenCheck check{};
        Cmd::setText(check.token, Cmd::text(assigned.token));
        EXPECT_TRUE(send(check));
        token = Cmd::text(assigned.token);
        // Only now, as the check itself has to travel in clear. What follows it is enciphered with
        // the token, and two records are due: the check's result and the roles.
        installSessionKey(token);
        await(records.size() + 2);
    }

    host::GameServer server{kLoginKey};
    std::vector<Bytes> records;
    std::function<void()> onRecord = [] {};
    // The record is stored before the handler runs, so the handler may count it or even connect
    // anew.
    ga::net::ClientConnect client{[this](std::span<const uint8_t> record) {
        records.emplace_back(record.begin(), record.end());
        onRecord();
    }};
    std::string token;
};

TEST_F(ClientConnectTest, LogsInAndEntersTheGame)
{
    EXPECT_EQ(client.GetLocalIP(), "");
    enterGame();
    EXPECT_EQ(client.GetLocalIP(), "127.0.0.1");

    const auto accepted = RecordReader(records[1]).as<Cmd::tagMsgTokenCheck>();
    EXPECT_EQ(accepted.result, 1);
    const auto roles = RecordReader(records[2]).as<Cmd::tagRoleList>();
    EXPECT_EQ(RecordReader(records[2]).inflate(sizeof roles, roles.length), "[]");

    // Game messages are numbered, those to the login server aren't; the token check came in clear.
    EXPECT_EQ(request(0).size(), 332u);
    const Bytes check = request(1);
    EXPECT_EQ(check.size(), sizeof(Cmd::tagMsgTokenCheck));
    EXPECT_EQ(RecordReader(check).as<Cmd::t_NullCmd>().serial, 1u);
    // The counter is raised before it is written: set to 10, it gives the next message 11.
    g_externMsgIncresID = accepted.nextSerial;
    EXPECT_TRUE(send(Cmd::tagPing{}));
    EXPECT_EQ(RecordReader(request(2)).as<Cmd::t_NullCmd>().serial, accepted.nextSerial + 1);
    await(4);
}

TEST_F(ClientConnectTest, ReadsWhateverTheServerSends)
{
    enterGame();
    records.clear();
    Bytes longRecord(3000, 1);
    server.setScenario({.pieceSize = 7});
    server.forPlayers([&](host::GameLink& link) {
        link.send(Bytes{0, 0});  // keep-alive
        link.sendCompressed(longRecord);
        link.send(Bytes{1, 8, 9});
    });
    // Three were sent, but the client answers the keep-alive itself and doesn't hand it on.
    await(2);
    EXPECT_EQ(records[0], longRecord);
    // The last zero is padding: a header of 4 and a record of 3 make 7 bytes, filled up to 8, and
    // the length counts the filling.
    EXPECT_EQ(records[1], (Bytes{1, 8, 9, 0}));
    EXPECT_EQ(request(2), (Bytes{0, 0, 0, 0}));  // its answer
}

TEST_F(ClientConnectTest, NoticesABrokenLinkAndReconnects)
{
    enterGame();
    // Set by hand, since the test wants to see the lost link clear it.
    bIsConnect = true;
    server.setScenario({.cutAfter = 3});
    EXPECT_TRUE(send(Cmd::tagPing{}));
    // The first ping is still answered, as the fourth record after the login's one and the token
    // check's two. The second gets no answer, so the count stays at 4.
    await(4);
    EXPECT_TRUE(send(Cmd::tagPing{}));
    EXPECT_TRUE(waitUntil([&] {
        client.Update();
        return !client.isConnected();
    }));
    EXPECT_FALSE(bIsConnect);
    EXPECT_EQ(records.size(), 4u);

    server.setScenario({});
    int successes = 0;
    client.ConnectServerNoBlock([&] { ++successes; }, [] { FAIL(); });
    EXPECT_TRUE(send(Cmd::tagPing{}));  // too early: the token comes first
    EXPECT_TRUE(waitUntil([&] {
        client.Update();
        return successes == 1;
    }));
    Cmd::tagTokenReconnection reconnection{};
    Cmd::setText(reconnection.token, token);
    EXPECT_TRUE(send(reconnection));
    // From here on SendMsg refuses, so the reconnection had to go out before.
    ga::net::g_waitReconnectReponseState = true;
    installSessionKey(token);
    EXPECT_FALSE(send(Cmd::tagPing{}));
    await(5);
    // The fifth record is the reconnection's answer, so the early ping brought none ahead of it.
    EXPECT_EQ(RecordReader(records[4]).as<Cmd::tagTokenReconnection>().result, 1);

    // The next link isn't silenced by an answer that never came.
    connectTo(server.gamePort());
    EXPECT_TRUE(send(Cmd::tagPing{}));
}

// A handler that leaves for another server ends what the old one had sent.
TEST_F(ClientConnectTest, MayConnectAnewWhileItDispatches)
{
    enterGame();
    records.clear();
    // Runs inside Update(), so the link is replaced while four more records of the old one may be
    // waiting.
    onRecord = [&] { connectTo(server.gamePort()); };
    server.forPlayers([](host::GameLink& link) {
        for (uint8_t i = 0; i < 5; ++i)
            link.send(Bytes{1, i, 0, 0});
    });
    await(1);
    // That nothing comes can't be waited for with a condition, so leftovers get some twenty rounds
    // to show up.
    for (int i = 0; i < 20; ++i) {
        client.Update();
        std::this_thread::sleep_for(1ms);
    }
    EXPECT_EQ(records.size(), 1u);
    EXPECT_TRUE(client.isConnected());
}

TEST_F(ClientConnectTest, LosesNothingWhenTheServerReadsSlowly)
{
    const host::Listener listener;
    connectTo(listener.port());
    const int peer = listener.accept();

    // Until neither the system nor the connection takes more.
    uint32_t sent = 0;
    Bytes record(60000, 2);
    const auto sendNext = [&] {
        std::memcpy(&record[2], &sent, sizeof sent);
        return client.SendMsg(record);
    };
    // A refused record keeps its number and is tried again, so the accepted ones are numbered
    // without gaps. One refusal proves little, as Update() may make room again; hence three.
    for (int refusals = 0; refusals < 3;) {
        sendNext() ? ++sent : ++refusals;
        client.Update();
        ASSERT_TRUE(client.isConnected());
    }

    ga::net::FrameReader reader;
    uint32_t received = 0;
    Bytes buffer(1 << 20);
    pollfd readable{peer, POLLIN, 0};
    // Five seconds of silence end the loop, and the comparison below then tells how many are
    // lacking.
    while (received < sent && poll(&readable, 1, 5000) == 1) {
        reader.append(std::span(buffer).first(recv(peer, buffer.data(), buffer.size(), 0)));
        while (const auto frame = reader.next(nullptr))
            ASSERT_EQ(RecordReader(frame->payload).as<uint32_t>(2), received++);
        // Passes on what the client still holds, now that the peer has made room. Without it the
        // rest would never arrive.
        client.Update();
    }
    EXPECT_EQ(received, sent);

    // That nothing more comes is for the pings to find out.
    shutdown(peer, SHUT_WR);
    client.Update();
    EXPECT_TRUE(client.isConnected());
    close(peer);
}

TEST_F(ClientConnectTest, GivesUpAConnectAfterEightSeconds)
{
    HandClock clock;
    // The listener is gone at the end of this statement, which leaves a port where nobody listens.
    uint16_t closedPort = host::Listener().port();
    client.SetServerAddr("127.0.0.1", closedPort, false);
    EXPECT_FALSE(client.ConnectServerBlock());

    // Whoever hears of it may try again at once.
    std::vector<int> failures;
    // The new connect replaces the callback that is just running. Reading its own vector
    // afterwards shows that the callable outlives its call.
    const auto tryAgain = [&, own = std::vector{1}] {
        EXPECT_FALSE(client.isConnecting() || client.isConnected());
        client.ConnectServerNoBlock([] { FAIL(); }, [] { FAIL(); });
        failures = own;
    };
    EXPECT_FALSE(client.ConnectServerNoBlock([] { FAIL(); }, tryAgain));
    // 80 steps of 100 ms are exactly 8000, still within the limit; the one millisecond after them
    // passes it.
    for (int i = 0; i < 80; ++i) {
        clock.pass(100);
        client.Update();
        ASSERT_TRUE(client.isConnecting());
    }
    clock.pass(1);
    client.Update();
    EXPECT_EQ(failures.size(), 1u);
    EXPECT_TRUE(client.isConnecting());

    // Whoever disconnects doesn't want to hear of it.
    client.Disconnect();
    // Well past the limit of the second try, whose callbacks would fail the test if one were
    // called.
    clock.pass(9000);
    client.Update();
}

TEST_F(ClientConnectTest, WarnsOfMoreThanTwentySendsASecond)
{
    HandClock clock;
    std::vector<std::string> lines;
    platform::setLogSink([&](std::string_view line) { lines.emplace_back(line); });
    ga::console::EnableConsole(true);
    // At 75 ms apart no second holds more than 14, so even 21 sends in all bring no warning.
    for (int i = 0; i < 20; ++i, clock.pass(75))
        send(Cmd::tagPing{});
    clock.pass(2000);
    send(Cmd::tagPing{});
    EXPECT_THAT(lines, testing::IsEmpty());
    // 25 sends take 900 ms, and 200 more complete the second. The line says 26 and not 21, so it
    // isn't written as soon as twenty are passed.
    for (int i = 0; i < 25; ++i, clock.pass(36))
        send(Cmd::tagPing{});
    clock.pass(200);
    send(Cmd::tagPing{});
    EXPECT_THAT(lines, testing::ElementsAre("send message more than 20 times per second! times:26"));
    // The sink refers to the local lines and must not outlive them.
    platform::setLogSink({});
}

}  // namespace
