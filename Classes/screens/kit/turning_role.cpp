/*
 * Draws a player at the yaw that dragging changes. The area that takes the finger is separate from
 * the window he is drawn in.
 */
#include "Classes/screens/kit/turning_role.h"

void TurningRole::Place(unsigned window, unsigned touchArea, const StageCamera& camera)
{
    m_window = window;
    m_touchArea = touchArea;
    m_camera = camera;
}

void TurningRole::Draw(CPlayer& player, const char* action, float scale)
{
    MarkAsDrawn();
    DrawRole(player, GetOwner().RectOf(m_window), m_pose, m_yaw, action, scale, m_camera);
}

bool TurningRole::Press(const platform::Touch& touch)
{
    return PtInRectF(&GetOwner().RectOf(m_touchArea), touch.current);
}
