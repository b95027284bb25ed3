// Has the player wait before a turning wheel, perhaps with a text, until somebody closes it.
#pragma once

#include "ga/ui/dialog.h"

class CWaitingPage : public ga::ui::Dialog {
public:
    using Dialog::Open;
    // Runs the function, which may take long, once the player has seen the wheel. 0 for no text.
    void Open(void (*work)(), int textId);
    void SetWordText(int textId);

    bool Create(const char* file) override;
    void Render() override;

private:
    ga::ui::Control* m_wheel = nullptr;
    ga::ui::Control* m_text = nullptr;
    float m_angle = 0;  // degrees
    bool m_isSeen = false;
    void (*m_work)() = nullptr;
};
