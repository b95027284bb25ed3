// Who gets a touch. The joystick and the camera have it at once. All others have it when its turn in the
// queue comes, after what was touched before has acted: the guides, the scripts that wait for a touch, the
// scene, and last the screens. A finger that came down beside the picture can only steer.
#pragma once

#include <map>
#include <optional>
#include <span>

#include "Classes/session/input/joystick.h"
#include "ga/input/input.h"

namespace ga::ui {
class Dialog;
}

class TouchInput : public ga::input::InputSink {
public:
    TouchInput();
    ~TouchInput() override;

    void touches(platform::TouchPhase phase, std::span<const platform::Touch> touches);
    void keyBackClicked();
    void keyMenuClicked();
    void dispatchInput(const ga::input::tagTouchesEvent& event) override;

    // While input is off, touches reach nothing, and one that began before is cancelled when it ends.
    void SetCanInput(bool can);
    // Whether a touch can take hold of the joystick.
    void EnableOperation(bool enable) { m_canSteer = enable; }
    bool GetEnableOperation() const { return m_canSteer; }

    const Joystick& joystick() const { return m_joystick; }
    void releaseJoystick() { m_joystick.release(); }

private:
    void offerJoystick(const platform::Touch& touch);
    void drag(std::span<const platform::Touch> touches);
    bool maySteer(platform::Point point) const;
    // Whether one of them, which end now, has been down since before input went off.
    bool wereHeldBefore(std::span<const platform::Touch> touches);

    // Phones number the fingers that are down. While one of them steers, another one stays who it was.
    int fingerOf(const platform::Touch& touch, platform::TouchPhase phase);
    // Of a single finger that presses. False keeps it from the screens.
    bool began(ga::input::tagTouchesEvent& event);
    bool ended(const ga::input::tagTouchesEvent& event);
    // For a finger that has come too soon and ends now: whether it has stayed until it could tap what lay
    // there when it came.
    bool hasWaited(const ga::input::tagTouchesEvent& end) const;

    Joystick m_joystick;
    std::optional<int> m_steering;         // the touch that has taken hold of it, until it ends
    std::map<int, int> m_fingers;          // by the touches that have begun
    std::optional<platform::Touch> m_tap;  // as it began; it may become a tap on the scene
    struct Blind {
        platform::Point place;
        const ga::ui::Dialog* screen;  // that lay there; it may be gone
    };
    std::map<int, Blind> m_blind;  // fingers that press nothing, and where they came down
    bool m_canInput = true;
    std::map<int, platform::Point> m_heldBefore;  // the fingers that were down when input went off
    bool m_canSteer = true;
};
