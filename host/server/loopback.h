// A TCP port on loopback that listens while the object lives.
#pragma once

#include <cstdint>

namespace host {

class Listener {
public:
    // Port 0 picks a free one.
    explicit Listener(uint16_t port = 0);
    ~Listener();
    Listener(const Listener&) = delete;

    int socket() const { return socket_; }
    // 0 when it couldn't listen.
    uint16_t port() const { return port_; }
    // Waits for a client; the caller closes the socket.
    int accept() const;

private:
    int socket_;
    uint16_t port_ = 0;
};

}  // namespace host
