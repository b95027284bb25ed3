// Requests that the log tells of.
#pragma once

#include "Classes/world/game.h"

// Its line in the log.
void LogRequest(const Cmd::t_NullCmd& request);
// The same with more of what it says: LogRequest(request, " ,id:%d", id).
[[gnu::format(printf, 2, 3)]] void LogRequest(const Cmd::t_NullCmd& request, const char* more, ...);

// Sends one, and logs it.
template <class Request>
void SendRequest(Request request = {})
{
    SendMsgToServer(request);
    LogRequest(request);
}
