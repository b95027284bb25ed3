// Which zone a login enters before the player has chosen one himself.
#pragma once

#include "Classes/session/login/login_info.h"

enum class ZoneChoice { None, LastOne, GoodOne };

struct ChosenZone {
    ZoneChoice choice = ZoneChoice::None;
    versionupdate::tagGameServerInfo zone;
};

// The last one while the server lists it, else one that is recommended, else one that is open.
ChosenZone ChooseZoneForAccounts();
// The same, but newcomers are spread over the recommended zones.
ChosenZone ChooseZoneForChannels();

// Null for a zone that the server doesn't list.
const versionupdate::tagGameServerInfo* FindZone(int id);
