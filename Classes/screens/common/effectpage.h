// What scripts lay over the whole screen while they tell a story: fire, fades, a flash and a line of talk.
#pragma once

#include <bitset>

#include "Classes/kit/page.h"
#include "ga/ui/effect.h"

class CEffectPage : public Page {
public:
    // Scripts know the numbers.
    enum Effect { kFire = 1, kToBlack, kFlash, kFromBlack, kEffectsEnd };

    using Page::Open;
    // With no effect and no talk.
    void Open() override;
    // A change of the scene leaves it open.
    void ForgetRole() override { Close(); }
    // Shows an effect. A fade stands at its beginning until it is let run.
    void StartPageEffect(unsigned effect);
    void StartPageEffectChange(unsigned effect);
    void SetTalkContent(int textId);

private:
    struct State {
        std::bitset<kEffectsEnd> isShown;
        std::bitset<kEffectsEnd> isRunning;
        float toBlack = 0;  // alphas
        float fromBlack = 255;
    };

    void Build() override;
    void Update() override;
    void Draw() override;

    State m_state;
    int m_flashAlpha = 0;
    int m_flashStep = 0;
    ga::ui::Effect m_fire;
    ga::ui::Effect m_smoke;
    PagePicture m_flash{*this, "interfacetexture/quan_5.png"};
};
