// The switch that lets the main player fight by himself.
#pragma once

#include "ga/graphics/texture_ref.h"
#include "ga/types.h"
#include "ga/ui/effect.h"

namespace ga::ui {
class Control;
}

class AutoFightButton {
public:
    explicit AutoFightButton(ga::ui::Control& button);

    static bool CheckShowAutoFight();

    void Open();
    void Show(bool show);
    bool Covers(POINTF point) const;
    // While he is angered it can only be switched off.
    void Click(bool isAngered);
    void Draw(bool isHeld);

    // Has the player's AI follow the switch.
    static void Apply();

private:
    ga::ui::Control& m_button;
    bool m_bShowAutoFightBtn = false;
    ga::graphics::TextureRef m_off, m_on;
    ga::ui::Effect m_sparks{"particles_effect/zidongzhandou.plist"};
};
