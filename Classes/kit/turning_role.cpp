/*
 * Shows a player model in a window and turns it by the finger's way. Press decides what a touch
 * does, Drag then changes the yaw, and both ways of drawing read it.
 */
#include "Classes/kit/turning_role.h"

#include "Classes/world/player/fitting.h"

void TurningRole::Place(unsigned window, unsigned touchArea, const StageCamera& camera)
{
    m_window = window;
    m_touchArea = touchArea;
    m_camera = camera;
}

void TurningRole::Face(int occupation)
{
    m_yaw = occupation == 1 ? -45 : occupation == 2 ? -85 : occupation == 4 ? -77 : -90;
}

void TurningRole::Draw(CPlayer& player, const char* action, float scale)
{
    constexpr float kEnlarged = 2.8f / 3;
    MarkAsDrawn();
    // A copy, or the view would narrow further with each frame. A width of 3 becomes 2.8, which
    // makes him larger.
    StageCamera camera = m_camera;
    if (m_isEnlarged)
        camera.width *= kEnlarged;
    DrawRole(player, GetOwner().RectOf(m_window), m_pose, m_yaw, action, scale, camera);
}

void TurningRole::DrawInWing(CPlayer& player, int wingRow, float scale)
{
    MarkAsDrawn();
    const ModelStage stage(GetOwner().RectOf(m_window), m_camera);
    DisplayInWing(player, wingRow, m_pose.body, m_pose.wing, scale, m_yaw * 0.017453292f);
}

bool TurningRole::Press(const platform::Touch& touch)
{
    // Area 0 matches nothing; one touch may both turn and enlarge.
    const auto isOn = [&](unsigned area) {
        return area && PtInRectF(&GetOwner().RectOf(area), touch.current);
    };
    m_isTurned = isOn(m_touchArea);
    m_isEnlarged = isOn(m_enlargeArea);
    return m_isTurned || m_isEnlarged;
}

void TurningRole::Drag(const platform::Touch& touch)
{
    // With speed 1, 10 units to the right lead from -90 to -100.
    if (m_isTurned)
        m_yaw -= (touch.current.x - touch.previous.x) * m_speed;
}
