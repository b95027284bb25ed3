// What begins anew at midnight.
#pragma once

#include <string>
#include <vector>

#include "host/server/player.h"

namespace host {

// Once after each midnight: what a day allows and asks for. Gives the variables that have changed.
std::vector<std::string> renewDay(const Realm& realm, Role& role, uint32_t now);

}  // namespace host
