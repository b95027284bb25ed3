// Keyboards and game pads: the state of 20 logical keys, and a cursor that they can move and touch with, so
// that every screen can be used without a finger.
#pragma once

namespace joypad {

enum Key {
    kUp = 0,
    kDown = 1,
    kLeft = 2,
    kRight = 3,
    kSkill1 = 4,  // to kSkill1 + 5
    kLeaveScene = 10,
    kHealthPotion = 11,
    kCursorMode = 12,  // switches the cursor on and off
    kKeys = 20
};

// False for all keys while they move the cursor, and for numbers that are no key.
bool IsKeyDown(int key);
void OnKeyDown(int key);
void OnKeyUp(int key);

// Moves the cursor and draws it, last in every frame.
void Render();

}  // namespace joypad
