// What the game plays against when no server is named.
#pragma once

#include <string>

#include "host/server/game_server.h"
#include "host/server/http_server.h"
#include "host/server/realm.h"

namespace host {

struct OwnServers {
    // Has the launched game log in here, and update itself from the world in this folder.
    explicit OwnServers(const std::string& world);

    Realm realm;
    GameServer game;
    HttpServer updates;
};

// Has the launched game log in there.
void useLoginServer(const std::string& host, uint16_t port);

}  // namespace host
