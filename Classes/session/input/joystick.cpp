#include "Classes/session/input/joystick.h"

#include <numbers>

#include "ga/graphics/graphics.h"

using platform::Point;

namespace {

constexpr float kReach = 0.6f;             // of the design height, from the corner
constexpr float kLongestWay = 196 / 3.0f;  // from the middle to the finger
constexpr float kShortestWay = 20;         // closer to the middle a finger has no direction

// Counter-clockwise from the right, an eighth of a circle each.
constexpr Joystick::Directions kSectors[] = {
    {.right = true}, {.right = true, .up = true},  {.up = true},   {.left = true, .up = true},
    {.left = true},  {.left = true, .down = true}, {.down = true}, {.right = true, .down = true},
};

// A direction on the border of two sectors belongs to the one before it.
int sectorOf(float x, float y)
{
    constexpr float kSector = std::numbers::pi_v<float> / 4;
    const float angle = std::atan2(y, x);
    return static_cast<int>(std::ceil(angle / kSector - 0.5f) + 8) % 8;
}

}  // namespace

bool Joystick::isInReach(Point point)
{
    return std::hypot(point.x, point.y) < kReach * static_cast<float>(ga::graphics::GetDesignHeight());
}

void Joystick::take(const platform::Touch& touch)
{
    m_touchId = touch.id;
    m_centre = m_finger = touch.current;
}

void Joystick::release()
{
    m_touchId = kNoTouch;
    m_directions = {};
}

bool Joystick::drag(Point finger)
{
    m_finger = finger;
    float x = finger.x - m_centre.x;
    float y = finger.y - m_centre.y;
    const float way = std::hypot(x, y);
    if (way > kLongestWay) {
        x *= kLongestWay / way;
        y *= kLongestWay / way;
        m_centre = {finger.x - x, finger.y - y};
    }
    if (way <= kShortestWay)
        return false;
    m_directions = kSectors[sectorOf(x, y)];
    return true;
}
