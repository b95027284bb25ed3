// What happens on the board of a treasure hunt, and what the player is asked there.
#pragma once

#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CXunbaoDialogPage : public Page {
public:
    enum EventType { kQuestion, kEvent };
    // What a question is about: one of the server's from 0 on, or
    enum Mode { kNone = -10, kNoThrows = -4, kBuyThrows = -3, kEndCoolDown = -2 };

    using Page::Open;
    // Keeps the mode.
    void Open(int event, const std::string& text);
    void Open(int event, const std::string& text, int mode);
    // A question of the server.
    void Open(int event, int textId, int mode, int value);
    void Close() override;

    // In gold.
    void SetCost(unsigned cost) { m_cost = cost; }

private:
    void Build() override;
    void DrawOver() override;

    bool yes();
    void no();
    void answer(bool isYes);
    void decideOnGold();
    bool buyThrows();
    bool endCoolDown();

    int m_textId = 0;
    int m_mode = kNone;
    int m_value = 0;
    unsigned m_cost = 0;
    SeqAnim m_light{28};
    SeqAnim m_hint{35};
};
