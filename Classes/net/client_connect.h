// The TCP link to the login server and then to the game server. It moves records, whatever they say.
#pragma once

#include <netinet/in.h>

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "Classes/net/frames.h"

// The game server has accepted this client; a broken link clears it.
extern bool bIsConnect;
// The serial of the last game message sent.
extern uint32_t g_externMsgIncresID;

namespace ga::net {

// Every send is dropped while the game server examines a reconnection.
extern bool g_waitReconnectReponseState;

class ClientConnect {
public:
    // Gets every received record but keep-alives. It may send, disconnect and connect anew.
    using Dispatch = std::function<void(std::span<const uint8_t> record)>;
    using Callback = std::function<void()>;

    explicit ClientConnect(Dispatch dispatch);
    ~ClientConnect();
    ClientConnect(const ClientConnect&) = delete;
    ClientConnect& operator=(const ClientConnect&) = delete;

    // Where the next connect goes. A name is looked up now, for 5 seconds at most, and an unknown one gives
    // the loopback address; otherwise the host is a dotted address.
    void SetServerAddr(const std::string& host, int port, bool resolveByName);

    // Connects and waits for it, 5 seconds at most. Disconnect first.
    bool ConnectServerBlock();
    // Closes the link and starts a new one. True when it is up at once; else Update tries for 8 seconds.
    // Either way one of the callbacks tells the outcome.
    bool ConnectServerNoBlock(Callback success, Callback failure);
    // Closes the link, or gives up connecting without a callback, and switches the cipher off.
    void Disconnect();

    bool isConnected() const { return m_connected; }
    bool isConnecting() const { return m_connecting; }
    // Whether no answer can come any more. The game itself leaves a link that the server has closed to its
    // pings.
    bool isOver() const { return !m_connected || m_closedByServer; }
    // Grows with every connect: what was learned on an earlier link is stale.
    uint32_t linkNumber() const { return m_linkNumber; }
    // The socket's own address, "" while the link is down.
    std::string GetLocalIP() const;

    // Puts the record into the next Update's bytes, enciphered once a key is installed, and writes its serial
    // into a game message. False when it was dropped.
    bool SendMsg(std::span<uint8_t> record);
    // Sends at once and always enciphered, past what is buffered. False unless all of it went out.
    bool SetMsgDirect(std::span<const uint8_t> record);

    // Once a frame: sends what is buffered, reads up to 1024 bytes and dispatches the records they complete.
    void Update();

private:
    enum class Attempt { Pending, Done, Failed };

    void reset();
    Attempt startConnect();
    Attempt awaitConnect(int milliseconds) const;
    void pollConnect();
    void finishConnect();
    void linkLost();
    void sendBuffered();
    void receive();
    void dispatchRecords();
    void watchSendRate();

    Dispatch m_dispatch;
    Callback m_success;
    Callback m_failure;
    sockaddr_in m_address{};
    int m_socket = -1;
    bool m_connected = false;
    bool m_connecting = false;
    bool m_closedByServer = false;
    uint32_t m_connectStart = 0;
    uint32_t m_linkNumber = 0;
    std::vector<uint8_t> m_sendBuffer;
    FrameReader m_received;
    int m_sendCount = 0;  // since m_sendWindowStart
    uint32_t m_sendWindowStart = 0;
};

}  // namespace ga::net
