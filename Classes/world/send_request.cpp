/*
 * Sends requests to the server and logs their first two bytes with the result left to the caller.
 * What may be repeated is also put on the role state's awaited list as a callback. That callback
 * goes through the same function again, so a repeated request is itself awaited anew.
 */
#include "Classes/world/send_request.h"

#include <cstdarg>
#include <cstdio>

#include "Classes/world/role_state.h"
#include "ga/console/console.h"

namespace {

bool send(std::span<uint8_t> request, const char* more)
{
    const bool isSent = SendMsgToServer(request);
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d%s]\n", request[0], request[1], more);
    return isSent;
}

}  // namespace

bool SendRequest(RequestBytes request)
{
    return send(request, "");
}

bool SendRequest(RequestBytes request, const char* more, ...)
{
    // Longer text is cut to 1023 characters and still terminated.
    char text[1024];
    va_list arguments;
    va_start(arguments, more);
    std::vsnprintf(text, sizeof text, more, arguments);
    va_end(arguments);
    return send(request, text);
}

RequestBytes Repeatable(RequestBytes request)
{
    // The callback owns a copy, because the span only refers to the caller's record, which may be
    // gone by then.
    GetRoleState().m_awaited.add(Awaited::kHearing,
                                 [copy = std::vector(request.begin(), request.end())](bool) mutable {
                                     SendRequest(Repeatable(std::span(copy)));
                                 });
    return request;
}

void AskServer(const std::string& notification)
{
    GetRoleState().m_awaited.add(Awaited::kHearing, [notification](bool) { AskServer(notification); });
    SendNotifyToServer(notification, "");
}

void AskAsPlayer(std::function<void(CPlayer&)> ask)
{
    // The player is looked up at each attempt, not captured; without one nothing is asked now, but
    // the repeat stays registered.
    GetRoleState().m_awaited.add(Awaited::kHearing, [ask](bool) { AskAsPlayer(ask); });
    if (CPlayer* player = GetMainPlayer())
        ask(*player);
}
