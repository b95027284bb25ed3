/*
 * Does its whole setup in the constructor, which doesn't throw when a step fails; port() then
 * stays 0, so ask it before waiting in accept().
 */
#include "host/server/loopback.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace host {

Listener::Listener(uint16_t port) : socket_(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    const int reuse = 1;
    setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &reuse, sizeof reuse);

    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const auto generic = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof address;
    // getsockname comes last and overwrites address, which then holds the port the system picked
    // if 0 was asked for.
    if (bind(socket_, generic, size) == 0 && listen(socket_, SOMAXCONN) == 0 &&
        getsockname(socket_, generic, &size) == 0)
        port_ = ntohs(address.sin_port);
}

Listener::~Listener()
{
    close(socket_);
}

int Listener::accept() const
{
    return accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
}

}  // namespace host
