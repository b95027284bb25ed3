// A count that a minus and a plus change: by one when they are pressed, and fast once they have been held for
// a second.
//
//     m_count.Place(COUNT, MINUS, PLUS);  // in Build
//     m_count.Reset(1, most);             // when something is chosen
//     buy(m_count.Get());
#pragma once

#include "Classes/kit/page.h"

class CountStepper : public PagePiece {
public:
    using PagePiece::PagePiece;

    void Place(unsigned label, unsigned minus, unsigned plus);
    void Reset(int count, int most);
    int Get() const { return m_count; }

private:
    void Step(bool isHeld) override;

    // Down (-1) or up (1).
    void change(int direction, int by);
    void show(int count);

    unsigned m_label = 0;
    ga::ui::Control* m_minus = nullptr;
    ga::ui::Control* m_plus = nullptr;
    int m_count = 0;
    int m_most = 0;
    int m_held = 0;  // the direction of the button that is held
    unsigned m_heldSince = 0;
};
