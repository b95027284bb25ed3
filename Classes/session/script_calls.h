// What the game server can call in the game's scripts.
#pragma once

#include <functional>
#include <string>

class CToLuaScript;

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

// The real ones.
class LuaScriptCalls final : public ScriptCalls {
public:
    // Told where to find the main player's script, which may be none.
    using PlayerScript = std::function<CToLuaScript*()>;
    explicit LuaScriptCalls(PlayerScript playerScript) : m_playerScript(std::move(playerScript)) {}

    void onRemoteCallReturn(int callId, const std::string& answer) override;
    void callPublicScript(const std::string& function, const std::string& argument) override;
    void callPlayerScript(const std::string& function, const std::string& argument) override;

private:
    const PlayerScript m_playerScript;
};
