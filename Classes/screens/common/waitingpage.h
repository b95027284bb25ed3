// Has the player wait before a turning wheel, perhaps with a text, until somebody closes it.
#pragma once

#include "Classes/kit/page.h"

class CWaitingPage : public Page {
public:
    using Page::Open;
    // Runs the function, which may take long, once the player has seen the wheel. 0 for no text.
    void Open(void (*work)(), int textId);
    void SetWordText(int textId);

private:
    void Update() override;
    void DrawOver() override;

    float m_angle = 0;  // degrees
    bool m_isSeen = false;
    void (*m_work)() = nullptr;
};
