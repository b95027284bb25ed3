// Sends requests that the log tells of, and some again.
#pragma once

#include <functional>
#include <string>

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

// --- What only asks the server, or tells it what holds anyway. If the link breaks before the server has
// heard it, the next one carries it again. No other request is ever repeated: it might cost or give something
// twice.

// For a record that is about to go out: SendRequest(Repeatable(request)).
RequestBytes Repeatable(RequestBytes request);
template <class Request>
void AskServer()
{
    Request request{};
    SendRequest(Repeatable(request));
}
// A notification (SendNotifyToServer) without a text.
void AskServer(const std::string& notification);
// Through the player's script, for one: AskAsPlayer(&CPlayer::BossChouJiang).
void AskAsPlayer(std::function<void(CPlayer&)> ask);
