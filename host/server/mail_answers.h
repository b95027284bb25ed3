// The player's mail, for other areas.
#pragma once

#include <string>

#include "host/server/player.h"

namespace host {

// Tells the client of a letter that is unread or still holds goods, if there is one.
void announceMail(Player& player);
// Letters with this title bring a code, and are kept as those with goods are.
inline constexpr const char* kCodeTitle = "俸禄兑换";

// A letter with goods such as "dew:1@money:800", which wait in it until the bag has room for them. Further
// ones bring what is more than a letter holds.
void sendMail(Player& player, const std::string& title, const std::string& text, const std::string& goods);
// The same for what has found no room in the bag. One letter keeps what comes again and again.
void sendLeftOver(Player& player, const std::string& key, int count);

}  // namespace host
