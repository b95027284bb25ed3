// A player in a window, whom a finger turns.
//
//     m_role.Place(WINDOW, TURN_AREA, {.width = 3});  // in Build
//     m_role.SetYaw(-45);                             // in Open
//     m_role.Draw(*player);
#pragma once

#include "Classes/screens/kit/model_stage.h"
#include "Classes/screens/kit/page.h"

class TurningRole : public PagePiece {
public:
    using PagePiece::PagePiece;

    void Place(unsigned window, unsigned touchArea, const StageCamera& camera = {});
    // Degrees.
    void SetYaw(float yaw) { m_yaw = yaw; }
    void Draw(CPlayer& player, const char* action = "s000", float scale = 1);

private:
    bool Press(const platform::Touch& touch) override;
    void Drag(const platform::Touch& touch) override { m_yaw -= touch.current.x - touch.previous.x; }

    unsigned m_window = 0;
    unsigned m_touchArea = 0;
    StageCamera m_camera;
    RolePose m_pose;
    float m_yaw = -90;
};
