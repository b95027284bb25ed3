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

    // Once a frame: whether a finger has left and the screens have yet to hear of it, as they do of one event
    // a frame.
    bool isTapUnderway();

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

    // What a finger has pressed.
    struct Press {
        const ga::ui::Dialog* target = nullptr;  // null for the scene; it may be gone
        bool canBeFirst = false;                 // half of a double tap
        bool isSecond = false;
        // The first half has opened or closed a dialog: this one wasn't meant for what is there now.
        bool isStray = false;
    };
    Press follow(platform::TouchPhase phase, const platform::Touch& touch);

    Joystick m_joystick;
    std::optional<platform::Touch> m_tap;  // as it began; it may become a tap on the scene
    std::map<int, Press> m_presses;        // by finger
    struct Tap {
        const ga::ui::Dialog* target;
        platform::Point end;
        // In ms: when the frame began in which it ended, and when that was heard of.
        unsigned frame, heard;
    };
    std::optional<Tap> m_lastTap;
    std::optional<Tap> m_firstHalf;  // stays while others follow, so that of many quick taps some count
    int m_unheardEnds = 0;
    bool m_canInput = true;
    std::map<int, platform::Point> m_heldBefore;  // the fingers that were down when input went off
    bool m_canSteer = true;
};
