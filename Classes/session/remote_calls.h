// Calls of the server's functions by name, each with a text. False when a call couldn't go out.
#pragma once

#include <string>

// Nobody waits for an answer. The target's meaning belongs to the function.
bool SendNotifyToServer(const char* function, const std::string& text, int target);
// The answer calls a function of the shared script, if one is named.
bool rcall_NoBlock(const char* function, const std::string& text, const char* callback = "");
// For a script that waits: the answer bears the call's number.
bool SendRemoteCall(const char* function, int callId, const std::string& text);
