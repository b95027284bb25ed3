// Sends requests that the log tells of.
#pragma once

#include "Classes/world/game.h"

// The bytes of a request, or those that it was built of.
class RequestBytes : public std::span<uint8_t> {
public:
    RequestBytes(std::span<uint8_t> bytes) : span(bytes) {}
    template <Cmd::Packed Request>
    RequestBytes(Request& request) : span(reinterpret_cast<uint8_t*>(&request), sizeof request)
    {
    }
};

// False when it was dropped.
bool SendRequest(RequestBytes request);
// The same with more of what the log says: SendRequest(request, " ,id:%d", request.id).
[[gnu::format(printf, 2, 3)]] bool SendRequest(RequestBytes request, const char* more, ...);

// One that says nothing but its number: SendRequest<Cmd::tagServerTime>().
template <class Request>
void SendRequest()
{
    Request request{};
    SendRequest(request);
}
