// Sends requests that the log tells of.
#pragma once

#include "Classes/world/game.h"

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
