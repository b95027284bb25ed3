// Virtual-key codes, as the game gets them, from those of SDL.
#pragma once

#include <SDL_keycode.h>

namespace host {

enum Key : int {
    kBackspace = 8,
    kEnter = 13,
    kEscape = 27,
};

// 0 for keys that the game has no code for.
int virtualKey(SDL_Keycode key);

}  // namespace host
