// What the game server can call in the game's scripts. Whoever runs the scripts implements it.
#pragma once

#include <string>

class ScriptCalls {
public:
    virtual ~ScriptCalls() = default;

    // Resumes the script that waits for what the server gave for this call.
    virtual void onRemoteCallReturn(int callId, const std::string& answer) = 0;
    // A global function of the shared script.
    virtual void callPublicScript(const std::string& function, const std::string& argument) = 0;
    // A function of the main player's script; there is a main player.
    virtual void callPlayerScript(const std::string& function, const std::string& argument) = 0;
};
