// What the player has chosen in the settings, for whoever acts on it.
#pragma once

#include "platform/settings.h"

namespace options {

inline constexpr const char* kMusic = "isplaybackmusic";
inline constexpr const char* kEffects = "isplaysoundeffect";
inline constexpr const char* kNoDuels = "notfreepk";
inline constexpr const char* kShownPlayers = "showplayernum";
inline constexpr int kUsualShownPlayers = 10;

inline bool isMusicOn()
{
    return platform::settings::getInt(kMusic, 1) != 0;
}
inline bool areEffectsOn()
{
    return platform::settings::getInt(kEffects, 1) != 0;
}
// Whether invitations to a duel are declined at once.
inline bool declinesDuels()
{
    return platform::settings::getInt(kNoDuels) != 0;
}
// How many other players are drawn in a scene.
inline int shownPlayers()
{
    return platform::settings::getInt(kShownPlayers, kUsualShownPlayers);
}

// Whether health potions are drunk without asking; for each role of each zone.
inline std::string autoPotionsKey(int roleId)
{
    return std::to_string(platform::settings::getInt("lastzoneid")) + "_" + std::to_string(roleId) +
           "_autoaddhp";
}
inline bool drinksPotions(int roleId)
{
    return platform::settings::getInt(autoPotionsKey(roleId)) != 0;
}

}  // namespace options
