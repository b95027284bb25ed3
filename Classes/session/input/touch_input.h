// Who gets a touch: the scripts that wait for one, the guides, the joystick, the camera, the scene, and last
// the screens.
#pragma once

#include <map>
#include <optional>
#include <span>

#include "Classes/session/input/joystick.h"
#include "platform/types.h"

namespace ga::ui {
class Dialog;
}

class TouchInput {
public:
    void touches(platform::TouchPhase phase, std::span<const platform::Touch> touches);
    void keyBackClicked();
    void keyMenuClicked();

    // While input is off, touches reach nothing, and one that began before is cancelled when it ends.
    void SetCanInput(bool can);
    // Whether a touch can take hold of the joystick.
    void EnableOperation(bool enable) { m_canSteer = enable; }
    bool GetEnableOperation() const { return m_canSteer; }
    // Whether the last touch is the second half of a double tap. Where the first one has moved something else
    // below the finger, this one wasn't meant for that.
    bool IsSecondTap() const { return m_isSecondTap; }

    const Joystick& joystick() const { return m_joystick; }
    void releaseJoystick() { m_joystick.release(); }

private:
    // Of a single finger. False keeps it from the screens.
    bool began(const platform::Touch& touch);
    bool ended(const platform::Touch& touch);
    void moved(std::span<const platform::Touch> touches);
    bool maySteer(platform::Point point) const;
    // Whether one of them, which end now, has been down since before input went off.
    bool wereHeldBefore(std::span<const platform::Touch> touches);
    // Whether it belongs to the second half of a double tap whose first one has closed a dialog: it wasn't
    // meant for what that has covered.
    bool isStray(platform::TouchPhase phase, const platform::Touch& touch);

    Joystick m_joystick;
    std::optional<platform::Touch> m_tap;  // as it began; it may become a tap on the scene
    struct {
        const ga::ui::Dialog* dialog = nullptr;  // that took it; it may be gone
        platform::Point place{};
        unsigned end = 0;  // ms
    } m_lastTap;
    bool m_isSecondTap = false;
    std::optional<int> m_strayFinger;
    bool m_canInput = true;
    std::map<int, platform::Point> m_heldBefore;  // the fingers that were down when input went off
    bool m_canSteer = true;
};
