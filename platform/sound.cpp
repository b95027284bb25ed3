/*
 * Hands out the sound that was set, else a silent one.
 */
#include "platform/sound.h"

namespace platform {

namespace {
Sound g_silent;
Sound* g_sound = &g_silent;
}  // namespace

void setSound(Sound* sound)
{
    g_sound = sound ? sound : &g_silent;
}

Sound& sound()
{
    return *g_sound;
}

}  // namespace platform
