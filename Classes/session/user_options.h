// What the player has chosen in the settings, for whoever acts on it.
#pragma once

#include "platform/settings.h"

namespace options {

inline constexpr const char* kMusic = "isplaybackmusic";
inline constexpr const char* kEffects = "isplaysoundeffect";

inline bool isMusicOn()
{
    return platform::settings::getInt(kMusic, 1) != 0;
}
inline bool areEffectsOn()
{
    return platform::settings::getInt(kEffects, 1) != 0;
}

}  // namespace options
