// What buttons, icons and images share: a press sets off their particle effect, and they may grow meanwhile.
#pragma once

#include "ga/ui/control.h"
#include "ga/ui/effect.h"

namespace ga::ui {

class PressControl : public Control {
public:
    bool Create(const tinyxml2::XMLElement* element) override;

protected:
    using Control::Control;

    void OnPushed() override { effect_.Restart(); }
    // The window's rectangle, larger by a tenth while it is pressed.
    RECTF GetZoomedRect() const;
    // In the middle of the window. Windows without a font have none.
    void DrawEffect();

private:
    Effect effect_;
};

}  // namespace ga::ui
