// A count that the player types, or changes by a minus and a plus.
//
//     m_count.Place(BOX, MINUS, PLUS);  // in Build
//     m_count.Reset(1, owned);          // in Open
//     use(m_count.Get());
#pragma once

#include "Classes/kit/page.h"

namespace ga::ui {
class EditBox;
}

class CountBox : public PagePiece {
public:
    using PagePiece::PagePiece;

    void Place(unsigned box, unsigned minus, unsigned plus);
    void Reset(unsigned count, unsigned most);
    // What the box says now, but no more than the most; 0 while that is no count.
    unsigned Get() const;

private:
    void Step(bool isHeld) override;

    void show(unsigned count);

    ga::ui::EditBox* m_box = nullptr;
    unsigned m_most = 0;
};
