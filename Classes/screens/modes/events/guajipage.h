// While the player fights by himself: how long he still may, and the ways to stop, to have it done at once,
// or to leave the game while he goes on.
#pragma once

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CGuaJiPage : public Page {
public:
    using Page::Open;
    void Open() override;
    // Seconds that are left today and of this run, and a figure of the server's.
    void SetParam(unsigned today, unsigned run, unsigned figure);

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;
    // Without it he couldn't stop, so he does.
    void OnHidden() override;

    unsigned elapsed() const;  // ms
    // Of having the rest of the run done at once.
    int findPrice() const;
    void offerSpeed();
    void drawTime(unsigned control, int textId, unsigned seconds, float scale);
    void drawOrb(float part);

    unsigned m_today = 0;  // s
    unsigned m_run = 0;
    unsigned m_figure = 0;
    unsigned m_openedAt = 0;  // ms
    bool m_offersSpeed = false;
    int m_price = 0;
    SecondTicker m_second;
    SeqAnim m_fighting{62};
    SeqAnim m_tired{56};
    ga::ui::Effect m_sparks;
};
