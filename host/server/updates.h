// The updates of a world, served as its clients look for them: a list of the files with their digests, and
// the files themselves, packed.
//
// They are the files in the world's folder "updates/", each to replace the one with its path, and all
// scripts, because a client runs none that the list lacks.
#pragma once

#include <string>
#include <string_view>

namespace host {

class GameServer;
class HttpServer;

// Has the login server send its clients there; not when the world has nothing to update.
void serveUpdates(const std::string& world, HttpServer& server, GameServer& login);

// A packed file with this content; its name gets the ending ".gazpk".
std::string packFile(std::string_view content);

}  // namespace host
