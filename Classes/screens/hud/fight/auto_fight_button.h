// The switch that lets the main player fight by himself.
#pragma once

#include "Classes/kit/page_picture.h"
#include "ga/types.h"
#include "ga/ui/effect.h"

namespace ga::ui {
class Control;
}

class AutoFightButton {
public:
    AutoFightButton(Page& page, unsigned control);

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
    PagePicture m_off, m_on;
    ga::ui::Effect m_sparks{"particles_effect/zidongzhandou.plist"};
};
