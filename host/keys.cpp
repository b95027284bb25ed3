/*
 * Translates SDL's key codes into the game's through a table of ranges, in which a key lies
 * equally far from the start of its range on both sides.
 */
#include "host/keys.h"

#include <algorithm>
#include <iterator>

namespace host {

namespace {

// Runs of keys that follow each other in both codes.
struct KeyRun {
    SDL_Keycode first;
    SDL_Keycode last;
    int code;
};

// SDL orders the arrows differently and puts keypad 0 after 9, so these need runs of their own. No
// two runs overlap, so their order is free.
constexpr KeyRun kRuns[] = {
    {SDLK_BACKSPACE, SDLK_TAB, 8},
    {SDLK_RETURN, SDLK_RETURN, kEnter},
    {SDLK_HOME, SDLK_HOME, 27},  // Escape itself is the back key
    {SDLK_SPACE, SDLK_SPACE, 32},
    {SDLK_LEFT, SDLK_LEFT, 37},
    {SDLK_UP, SDLK_UP, 38},
    {SDLK_RIGHT, SDLK_RIGHT, 39},
    {SDLK_DOWN, SDLK_DOWN, 40},
    {SDLK_DELETE, SDLK_DELETE, 46},
    {SDLK_0, SDLK_9, '0'},
    {SDLK_a, SDLK_z, 'A'},
    {SDLK_KP_0, SDLK_KP_0, 96},
    {SDLK_KP_1, SDLK_KP_9, 97},
    {SDLK_KP_ENTER, SDLK_KP_ENTER, kEnter},
    {SDLK_F1, SDLK_F12, 112},
    {SDLK_LSHIFT, SDLK_LSHIFT, 160},
    {SDLK_LCTRL, SDLK_LCTRL, 162},
    {SDLK_LALT, SDLK_LALT, 164},
    {SDLK_SEMICOLON, SDLK_SEMICOLON, 186},
};

}  // namespace

int virtualKey(SDL_Keycode key)
{
    const auto run =
        std::ranges::find_if(kRuns, [key](const KeyRun& r) { return key >= r.first && key <= r.last; });
    // SDLK_c is 2 after SDLK_a and gives 'A' + 2 = 67; F5 gives 112 + 4 = 116.
    return run == std::end(kRuns) ? 0 : run->code + (key - run->first);
}

}  // namespace host
