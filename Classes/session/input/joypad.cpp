/*
 * Turns key events into key states, a few direct actions and a simulated finger. While the cursor
 * is on, IsKeyDown denies every key, Render moves the cursor by the direction keys, and the keys
 * from kSkill1 to kHealthPotion send touches through the same input object that GameManager holds
 * for fingers. The key states and the cursor are shared by all functions of the namespace.
 */
#include "Classes/session/input/joypad.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/time/time.h"

namespace joypad {

namespace {

constexpr float kCursorSize = 40;
constexpr unsigned kDarkGreen = 0xFF00A000;
constexpr unsigned kBrightGreen = 0xFF00FF00;
// The cursor crosses the screen in this time.
constexpr float kCrossingMs = 3000;

struct Key {
    bool isDown = false;
    bool isTouching = false;  // began a touch that it has to end
};
std::array<Key, kKeys> g_keys;
bool g_isCursorOn = false;
platform::Point g_cursor;

bool isKey(int key)
{
    return key >= 0 && key < kKeys;
}

// Relies on the order of the enum: 4 to 11 can touch, while the four directions and kCursorMode,
// 12, cannot.
bool canTouch(int key)
{
    return key >= kSkill1 && key <= kHealthPotion;
}

platform::Size designSize()
{
    return {static_cast<float>(ga::graphics::GetDesignWidth()),
            static_cast<float>(ga::graphics::GetDesignHeight())};
}

void touch(platform::TouchPhase phase)
{
    // The cursor is finger 0, and all three points are its present place. Only Began and Ended are
    // sent, no moves in between.
    const platform::Touch touch{0, g_cursor, g_cursor, g_cursor};
    GameManager::GetInstance()->m_input.touches(phase, {&touch, 1});
}

void endTouch(Key& key)
{
    // The exchange gives one Ended for each Began, so calling this for a key without a touch does
    // nothing.
    if (std::exchange(key.isTouching, false))
        touch(platform::TouchPhase::Ended);
}

void switchCursor()
{
    g_isCursorOn = !g_isCursorOn;
    if (g_isCursorOn)
        g_cursor = {designSize().width / 2, designSize().height / 2};
    else
        std::ranges::for_each(g_keys, endTouch);
}

// -1, 0 or 1.
float direction(int back, int forth)
{
    // Both keys down give 1 - 1 = 0, so opposite keys cancel each other.
    return static_cast<float>(g_keys[forth].isDown - g_keys[back].isDown);
}

void moveCursor()
{
    const platform::Size size = designSize();
    // After 30 ms the part is 0.01, which moves the cursor 10 units on a screen 1000 wide.
    const float part = static_cast<float>(ga::time::GetTimeElapse()) / kCrossingMs;
    g_cursor.x = std::clamp(g_cursor.x + direction(kLeft, kRight) * part * size.width, 0.0f, size.width);
    g_cursor.y = std::clamp(g_cursor.y + direction(kDown, kUp) * part * size.height, 0.0f, size.height);
}

}  // namespace

bool IsKeyDown(int key)
{
    return !g_isCursorOn && isKey(key) && g_keys[key].isDown;
}

void OnKeyDown(int key)
{
    if (!isKey(key))
        return;
    g_keys[key].isDown = true;
    if (key == kCursorMode)
        switchCursor();
    else if (key == kLeaveScene)
        TouchExistScene();
    else if (key == kHealthPotion)
        TouchAddHPBt(false);
    // Some pads press a key again and again while it is held.
    if (g_isCursorOn && canTouch(key) && !std::exchange(g_keys[key].isTouching, true))
        touch(platform::TouchPhase::Began);
}

void OnKeyUp(int key)
{
    if (!isKey(key))
        return;
    g_keys[key].isDown = false;
    endTouch(g_keys[key]);
}

void Render()
{
    if (!g_isCursorOn)
        return;
    // Moves by the time of one frame, so a second call in the same frame would double the speed.
    moveCursor();
    // Dark for the first 500 ms of each second, then bright.
    const bool isDark = ga::time::GetCurTime() % 1000 <= 500;
    ga::graphics::RenderSolidQuad(g_cursor.x - kCursorSize / 2, g_cursor.y - kCursorSize / 2, kCursorSize,
                                  kCursorSize, isDark ? kDarkGreen : kBrightGreen);
}

}  // namespace joypad
