// Who gets a touch: the scripts that wait for one, the joystick, the camera, and last the screens.
#pragma once

#include <span>

#include "Classes/session/input/joystick.h"
#include "platform/types.h"

class TouchInput {
public:
    void touches(platform::TouchPhase phase, std::span<const platform::Touch> touches);
    void keyBackClicked();
    void keyMenuClicked();

    // While input is off, touches reach nothing.
    void SetCanInput(bool can) { m_canInput = can; }
    // Whether a touch can take hold of the joystick.
    void EnableOperation(bool enable) { m_canSteer = enable; }

    const Joystick& joystick() const { return m_joystick; }

private:
    void began(const platform::Touch& touch);
    void moved(std::span<const platform::Touch> touches);

    Joystick m_joystick;
    bool m_canInput = true;
    bool m_canSteer = true;
};
