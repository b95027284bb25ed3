// A player in a window, whom a finger turns.
//
//     m_role.Place(WINDOW, TURN_AREA, {.width = 3});  // in Build
//     m_role.SetYaw(-45);                             // in Open
//     m_role.Draw(*player);
#pragma once

#include "Classes/kit/model_stage.h"
#include "Classes/kit/page.h"

class TurningRole : public PagePiece {
public:
    using PagePiece::PagePiece;

    void Place(unsigned window, unsigned touchArea, const StageCamera& camera = {});
    // While a finger rests on this control he is a little larger: draw him last then.
    void EnlargeOn(unsigned area) { m_enlargeArea = area; }
    bool IsEnlarged() const { return m_isEnlarged; }
    // Degrees.
    void SetYaw(float yaw) { m_yaw = yaw; }
    // Degrees for a unit of the finger's way.
    void SetSpeed(float speed) { m_speed = speed; }
    // Turns one of this occupation to the viewer.
    void Face(int occupation);
    void Draw(CPlayer& player, const char* action = "s000", float scale = 1);
    // Without his weapons, in any row of the table of wing levels.
    void DrawInWing(CPlayer& player, int wingRow, float scale = 1);

private:
    bool Press(const platform::Touch& touch) override;
    void Drag(const platform::Touch& touch) override;
    void Step(bool isHeld) override { m_isEnlarged &= isHeld; }

    unsigned m_window = 0;
    unsigned m_touchArea = 0;
    unsigned m_enlargeArea = 0;
    bool m_isTurned = false;
    bool m_isEnlarged = false;
    StageCamera m_camera;
    RolePose m_pose;
    float m_yaw = -90;
    float m_speed = 1;
};
