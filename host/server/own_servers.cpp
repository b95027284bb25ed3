/*
 * Sets up a game server and an update server over one world folder, then points the client's login
 * settings at this machine.
 */
#include "host/server/own_servers.h"

#include "Classes/data/client_defaults.h"
#include "host/server/updates.h"

namespace host {

#define AREA(addAnswers) void addAnswers(GameServer& server);
#include "host/server/areas.inc"
#undef AREA

OwnServers::OwnServers(const std::string& world)
    : game(PublicDefineConfig::getInstance()->LoginKey), updates(world)
{
    serveUpdates(world, updates, game);
    game.setRealm(realm);
// The same list as above, read now as calls: an entry in areas.inc is both declared and
// registered.
#define AREA(addAnswers) addAnswers(game);
#include "host/server/areas.inc"
#undef AREA
    useLoginServer("127.0.0.1", game.loginPort());
}

void useLoginServer(const std::string& host, uint16_t port)
{
    PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
    settings.loginServerListURL.clear();
    settings.DefineIP = host;
    settings.LoginPort = port;
}

}  // namespace host
