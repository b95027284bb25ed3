// A count that a minus and a plus change: by one when they are pressed, and fast once they have been held for
// a second.
//
//     m_count.Place(COUNT, MINUS, PLUS);  // in Build
//     m_count.Reset(1, most);             // when something is chosen
//     m_count.Draw();                     // in DrawOver
//     buy(m_count.Get());
#pragma once

#include "Classes/kit/page.h"

class CountStepper : public PagePiece {
public:
    using PagePiece::PagePiece;

    void Place(unsigned label, unsigned minus, unsigned plus);
    void Reset(int count, int most);
    int Get() const { return m_count; }
    // The page draws it; a finger on the place of a button presses that.
    void Draw() { MarkAsDrawn(); }

private:
    bool Press(const platform::Touch& touch) override;
    void Step(bool isHeld) override;

    // Down (-1) or up (1).
    void change(int direction, int by);
    void show(int count);

    unsigned m_label = 0;
    unsigned m_minus = 0;
    unsigned m_plus = 0;
    int m_count = 0;
    int m_most = 0;
    int m_direction = 0;  // of the button that was pressed last
    unsigned m_pressedAt = 0;
};
