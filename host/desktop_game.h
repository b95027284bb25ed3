// The whole game on a computer: on a surface, with what a phone would give it, and with servers of its own.
#pragma once

#include <optional>
#include <string>

#include "host/desktop_channel.h"
#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/server/own_servers.h"

namespace host {

class DesktopGame {
public:
    // The runner says what a fast one is.
    DesktopGame(Surface& surface, bool fast);
    // Ends the game.
    ~DesktopGame();
    DesktopGame(const DesktopGame&) = delete;
    DesktopGame& operator=(const DesktopGame&) = delete;

    // Launches it, after the end of one that was launched before. False when it can't start.
    bool launch();
    // Gives the launched game servers of its own, with the world in this folder. Its roles are kept in the
    // other one; they end with the game when none is named.
    void serve(const std::string& world, const std::string& roles = "");

    DesktopKeyboard keyboard;
    Runner runner;
    std::optional<OwnServers> servers;

private:
    Surface& surface_;
    DesktopChannel channel_;
};

}  // namespace host
