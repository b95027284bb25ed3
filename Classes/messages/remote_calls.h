// Calls of the server's functions by name whose answers scripts get. False when a call couldn't go out.
//
// SendNotifyToServer, which nobody answers, stands in game.h.
#pragma once

#include <string>

// The answer calls a function of the shared script, if one is named.
bool rcall_NoBlock(const char* function, const std::string& text, const char* callback = "");
// For a script that waits: the answer bears the call's number.
bool SendRemoteCall(const char* function, int callId, const std::string& text);
