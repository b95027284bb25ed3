/*
 * Connects keyboard and channel to the platform, starts the game on the surface and attaches its
 * own servers. The destructor undoes this: platform pointers first, then the servers, then the
 * game.
 */
#include "host/desktop_game.h"

#include "Classes/app/application.h"
#include "host/surface.h"
#include "platform/loop.h"

namespace host {

DesktopGame::DesktopGame(Surface& surface, bool fast) : runner(surface, keyboard, fast), surface_(surface)
{
    platform::setKeyboard(&keyboard);
    platform::setChannelSdk(&channel_);
}

DesktopGame::~DesktopGame()
{
    // The platform was given pointers to members, so it must let go before they are destroyed.
    platform::setChannelSdk(nullptr);
    platform::setKeyboard(nullptr);
    servers.reset();
    platform::end();
}

bool DesktopGame::launch()
{
    platform::end();
    platform::install(std::make_unique<CGameApplication>());
    const bool launched = platform::surfaceCreated(surface_.width(), surface_.height());
    if (servers)  // the launch has read the packaged address
        useLoginServer("127.0.0.1", servers->game.loginPort());
    return launched;
}

void DesktopGame::serve(const std::string& world, const std::string& roles)
{
    // Replaces and destroys earlier servers; the runner is given the new one below.
    GameServer& server = servers.emplace(world).game;
    if (!roles.empty())
        server.keepIn(roles);
    runner.setServer(&server);
}

}  // namespace host
