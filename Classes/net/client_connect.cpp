/*
 * Keeps one non-blocking TCP socket to the server, driven by regular calls of Update. While a
 * connection is being made, Update polls it and calls back on success or timeout. Once connected,
 * it sends what SendMsg has buffered, reads what has come and dispatches each whole record.
 * SetServerAddr must come before either way of connecting. The global bIsEncypt decides whether
 * buffered sending and receiving use the key.
 */
#include "Classes/net/client_connect.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstddef>
#include <cstring>
#include <future>
#include <memory>
#include <thread>
#include <utility>

#include "Classes/net/limits.h"
#include "Classes/net/record.h"
#include "ga/console/console.h"
#include "platform/clock.h"
#include "platform/files.h"

bool bIsConnect = false;
uint32_t g_externMsgIncresID = 0;

namespace ga::net {

// While this is set SendMsg refuses every record. A new connection clears it.
bool g_waitReconnectReponseState = false;

namespace {

constexpr int kBlockingConnectMs = 5000;
constexpr uint32_t kConnectTimeoutMs = 8000;
constexpr size_t kSendBufferSize = 524288;
constexpr size_t kReadSize = 1024;
constexpr int kSendsPerSecond = 20;

uint32_t now()
{
    return platform::gameClock().realMs();
}

in_addr askSystem(const std::string& name)
{
    addrinfo wanted{};
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    // An in_addr has no room for an error, so the loopback address stands for a failed lookup,
    // here and in lookUp.
    if (getaddrinfo(name.c_str(), nullptr, &wanted, &found) != 0)
        return {htonl(INADDR_LOOPBACK)};
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owner(found, freeaddrinfo);
    return reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr;
}

// Without a network the system may take longer than the game can wait. It then finishes in its own thread.
in_addr lookUp(const std::string& name)
{
    if (in_addr dotted; inet_aton(name.c_str(), &dotted))
        return dotted;
    std::promise<in_addr> answer;
    auto address = answer.get_future();
    // The thread owns its copy of the name and the promise, so it can finish after lookUp has
    // returned. A future from std::async would wait for it in its destructor.
    std::thread([name, answer = std::move(answer)]() mutable { answer.set_value(askSystem(name)); }).detach();
    const bool isInTime =
        address.wait_for(std::chrono::milliseconds(kBlockingConnectMs)) == std::future_status::ready;
    return isInTime ? address.get() : in_addr{htonl(INADDR_LOOPBACK)};
}

bool wouldBlock()
{
    // EINTR counts too: the call was only interrupted, and the next Update tries again.
    return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR;
}

}  // namespace

ClientConnect::ClientConnect(Dispatch dispatch) : m_dispatch(std::move(dispatch)) {}

ClientConnect::~ClientConnect()
{
    Disconnect();
}

void ClientConnect::SetServerAddr(const std::string& host, int port, bool resolveByName)
{
    m_address.sin_family = AF_INET;
    m_address.sin_port = htons(static_cast<uint16_t>(port));
    m_address.sin_addr = resolveByName ? lookUp(host) : in_addr{inet_addr(host.c_str())};
}

// Waits up to five seconds and reports by its return value alone, without callbacks. A connection
// still pending after that counts as failed.
bool ClientConnect::ConnectServerBlock()
{
    reset();
    m_connecting = false;
    Attempt attempt = startConnect();
    if (attempt == Attempt::Pending)
        attempt = awaitConnect(kBlockingConnectMs);
    m_connected = attempt == Attempt::Done;
    return m_connected;
}

bool ClientConnect::ConnectServerNoBlock(Callback success, Callback failure)
{
    Disconnect();
    reset();
    m_success = std::move(success);
    m_failure = std::move(failure);
    m_connecting = true;
    m_connectStart = now();
    // False means only that the connection isn't there yet. Update carries on and calls one of the
    // callbacks later. On an immediate success the callback runs before this returns.
    if (startConnect() != Attempt::Done)
        return false;
    finishConnect();
    return true;
}

void ClientConnect::Disconnect()
{
    m_connected = false;
    m_connecting = false;
    bIsConnect = false;
    bIsEncypt = false;
    if (m_socket >= 0)
        close(m_socket);
    // Marks the socket as closed, so a second Disconnect can't close a descriptor that has since
    // been given to something else.
    m_socket = -1;
}

void ClientConnect::reset()
{
    ++m_linkNumber;
    // Parts of frames from the old connection would garble the new one, so both buffers start
    // empty.
    m_sendBuffer.clear();
    m_received.clear();
    m_sendCount = 0;
    m_closedByServer = false;
    g_waitReconnectReponseState = false;
}

// On a socket of its own, since one that failed can't connect again.
ClientConnect::Attempt ClientConnect::startConnect()
{
    if (m_socket >= 0)
        close(m_socket);
    m_socket = socket(AF_INET, SOCK_STREAM, 0);
    if (m_socket < 0)
        return Attempt::Failed;
    const int on = 1;
    setsockopt(m_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    // Without this, connect, send and recv could halt the game until the network answers.
    fcntl(m_socket, F_SETFL, fcntl(m_socket, F_GETFL) | O_NONBLOCK);
    if (connect(m_socket, reinterpret_cast<const sockaddr*>(&m_address), sizeof m_address) == 0)
        return Attempt::Done;
    // After either error the system goes on connecting in the background, and awaitConnect asks
    // for the outcome.
    return errno == EINPROGRESS || errno == EINTR ? Attempt::Pending : Attempt::Failed;
}

ClientConnect::Attempt ClientConnect::awaitConnect(int milliseconds) const
{
    const uint32_t start = platform::steadyMs();
    pollfd state{m_socket, POLLOUT, 0};
    int ready = 0;
    do {
        // After an interruption only the rest of the time is waited: of 5000 ms, 3800 remain after
        // 1200. It is kept from falling below zero, which poll would take as no limit.
        const int waited = static_cast<int>(platform::steadyMs() - start);
        ready = poll(&state, 1, std::max(0, milliseconds - waited));
    } while (ready < 0 && errno == EINTR);
    if (ready == 0)
        return Attempt::Pending;

    // A socket also becomes ready when its connection has failed. Only SO_ERROR tells the two
    // apart.
    int error = 0;
    socklen_t size = sizeof error;
    const bool known = ready > 0 && getsockopt(m_socket, SOL_SOCKET, SO_ERROR, &error, &size) == 0;
    return known && error == 0 ? Attempt::Done : Attempt::Failed;
}

void ClientConnect::pollConnect()
{
    // The limit covers all attempts since ConnectServerNoBlock, not each one. The unsigned
    // difference stays right when the clock wraps round.
    if (now() - m_connectStart > kConnectTimeoutMs) {
        m_connecting = false;
        // It may start the next attempt, and with it replace the callbacks.
        const Callback failure = std::move(m_failure);
        return failure();
    }
    // A zero wait only looks at the state. A failed attempt is followed at once by another on a
    // new socket, until the time is up.
    Attempt attempt = m_socket >= 0 ? awaitConnect(0) : Attempt::Failed;
    if (attempt == Attempt::Failed)
        attempt = startConnect();
    if (attempt == Attempt::Done)
        finishConnect();
}

void ClientConnect::finishConnect()
{
    m_connected = true;
    m_connecting = false;
    // Drops whatever was buffered while connecting. It has to happen before the callback, whose
    // own first records must stay.
    m_sendBuffer.clear();
    const Callback success = std::move(m_success);
    success();
}

std::string ClientConnect::GetLocalIP() const
{
    sockaddr_in local{};
    socklen_t size = sizeof local;
    if (!m_connected || getsockname(m_socket, reinterpret_cast<sockaddr*>(&local), &size) != 0)
        return {};
    return inet_ntoa(local.sin_addr);
}

// Only adds a frame to the buffer, and Update sends it. A game message gets the next serial
// written into the caller's own record, so the span can't be const.
bool ClientConnect::SendMsg(std::span<uint8_t> record)
{
    if (g_waitReconnectReponseState)
        return false;
    if (record.size() >= sizeof(Cmd::t_NullCmd) && record[0] == Cmd::kGameMessage) {
        const uint32_t serial = ++g_externMsgIncresID;
        std::memcpy(&record[offsetof(Cmd::t_NullCmd, serial)], &serial, sizeof serial);
    }
    // Kept so that a frame which overfills the buffer can be taken off whole, leaving the earlier
    // frames as they were.
    const size_t buffered = m_sendBuffer.size();
    if (!appendFrame(m_sendBuffer, record, bIsEncypt ? &key : nullptr))
        return false;
    if (m_sendBuffer.size() > kSendBufferSize) {
        m_sendBuffer.resize(buffered);
        return false;
    }
    watchSendRate();
    return true;
}

// Sends at once, past the buffer, and uses the key whatever bIsEncypt says.
bool ClientConnect::SetMsgDirect(std::span<const uint8_t> record)
{
    std::vector<uint8_t> frame;
    if (!m_connected || !appendFrame(frame, record, &key))
        return false;
    for (size_t sent = 0; sent < frame.size();) {
        const ssize_t count = send(m_socket, &frame[sent], frame.size() - sent, MSG_NOSIGNAL);
        if (count <= 0)
            return false;
        sent += count;
    }
    return true;
}

// A window opens with its first record and ends with the first one sent more than 1000 ms later,
// which is counted too. The warning only goes to the console and holds nothing back.
void ClientConnect::watchSendRate()
{
    if (m_sendCount == 0)
        m_sendWindowStart = now();
    ++m_sendCount;
    if (now() - m_sendWindowStart <= 1000)
        return;
    if (m_sendCount > kSendsPerSecond)
        ga::console::OutputEx(4, "send message more than 20 times per second! times:%d\n", m_sendCount);
    m_sendCount = 0;
}

void ClientConnect::Update()
{
    if (m_connecting)
        pollConnect();
    else if (m_connected) {
        // The three steps aren't cut short when the link is lost on the way, so records that have
        // already arrived are still dispatched.
        sendBuffered();
        receive();
        dispatchRecords();
    }
}

void ClientConnect::linkLost()
{
    m_connected = false;
    bIsConnect = false;
}

void ClientConnect::sendBuffered()
{
    if (m_sendBuffer.empty())
        return;
    const ssize_t count = send(m_socket, m_sendBuffer.data(), m_sendBuffer.size(), MSG_NOSIGNAL);
    // The system may take only part of the buffer. The rest moves to the front and waits for the
    // next Update.
    if (count > 0)
        m_sendBuffer.erase(m_sendBuffer.begin(), m_sendBuffer.begin() + count);
    else if (!wouldBlock())
        linkLost();
}

void ClientConnect::receive()
{
    std::array<uint8_t, kReadSize> bytes;
    const ssize_t count = recv(m_socket, bytes.data(), bytes.size(), 0);
    // recv gives zero when the server has closed its side in good order, which is noted apart from
    // errors.
    m_closedByServer = count == 0;
    if (count > 0)
        m_received.append(std::span(bytes).first(count));
    else if (count < 0 && !wouldBlock())
        linkLost();
}

void ClientConnect::dispatchRecords()
{
    // The key is chosen anew for each frame, since a record just dispatched may have switched
    // encryption on. An incomplete frame ends the loop and waits for more bytes.
    while (const auto frame = m_received.next(bIsEncypt ? &key : nullptr)) {
        const auto payload = frame->payload;
        if (frame->compressed) {
            // A record that can't be inflated within the size limit is skipped, and the loop goes
            // on with the next.
            if (const auto record = platform::files::inflate(payload, kLargestMessage))
                m_dispatch(*record);
        } else if (payload.size() >= 2 && payload[0] == Cmd::kKeepAlive && payload[1] == 0) {
            // A keep-alive is answered here with two zero bytes and never reaches the dispatch.
            // Plain payloads shorter than two bytes are ignored.
            std::array<uint8_t, 2> answer{};
            SendMsg(answer);
        } else if (payload.size() >= 2) {
            m_dispatch(payload);
        }
    }
}

}  // namespace ga::net
