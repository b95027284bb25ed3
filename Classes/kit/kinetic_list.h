// Rows or a grid of equal cells that a finger scrolls and taps. The layout shows the first cell and its
// parts:
//
//     m_list.Place(AREA, FIRST_ROW, {.pitch = 98});  // in Build
//     m_list.OnTap([this](int row) { choose(row); });
//     ...
//     m_list.Refill(m_zones.size());  // when the rows have changed
//     ...
//     m_list.Draw([&](const ListCell& row) { DrawText(m_zones[row.index].name, row[NAME]); });
//
// It costs what its cells in sight cost.
#pragma once

#include <functional>

#include "Classes/kit/scroller.h"

struct ListShape {
    // For `rowsInSight`: it ends with the whole rows that fit, or when the last one has come fully into
    // sight.
    static constexpr int kWholeRows = 0;
    static constexpr int kToTheEdge = -1;

    Axis axis = Axis::Down;
    float pitch = 0;  // from row to row; 0 for the size of a cell
    int columns = 1;  // to the right; downward where the rows go to the right
    float columnPitch = 0;
    int rowsInSight = kWholeRows;  // at its end
    Swing swing = {};
};

// One cell, where it is now.
struct ListCell {
    int index;
    RECTF rect;
    bool isPressed;

    // A part of the first cell, moved into this one: a control or a rectangle.
    RECTF operator[](unsigned control) const { return (*this)[page.RectOf(control)]; }
    RECTF operator[](const RECTF& part) const { return Moved(part, shift.x, shift.y); }
    // What lies of it under a heading.
    RECTF InColumn(unsigned heading) const
    {
        return {page.RectOf(heading).left, page.RectOf(heading).right, rect.top, rect.bottom};
    }

    Page& page;
    POINTF shift;
};

class KineticList : public Scroller {
public:
    static constexpr int kNone = -1;

    using Scroller::Scroller;

    // Where cells are seen, and the first of them.
    void Place(const RECTF& area, const RECTF& firstCell, const ListShape& shape = {});
    void Place(unsigned area, unsigned firstCell, const ListShape& shape = {});
    // Buttons within a cell come before the cell itself.
    void OnTap(std::function<void(int index)> action) { OnTap(kNoSound, std::move(action)); }
    void OnTap(int sound, std::function<void(int index)> action, Fires when = Fires::OnTap);

    // The cells show something else now: a finger that is on one taps nothing, unless isSame says that this
    // one shows what it did. The offset stays, as far as it can.
    void Refill(size_t count, const std::function<bool(int index)>& isSame = nullptr);
    // The same if the count differs; for Update, where the cells come and go unannounced.
    void SetCount(size_t count);
    int GetCount() const { return m_count; }

    // Makes its row the first, as far as the end allows; or moves no more than it takes to show it.
    void ScrollTo(int index) { SetOffset(startOf(index)); }
    void BringIntoView(int index);
    // In sight or not; for guides and effects.
    ListCell GetCell(int index) const;

    // Calls paint(cell) for each one in sight.
    template <class Paint>
    void Draw(Paint paint)
    {
        const Clip clip = Show();
        for (auto [index, end] = inSight(); index < end; ++index)
            paint(offer(index));
    }

private:
    void MoveWithPage(float dx, float dy) override;

    float startOf(int index) const { return static_cast<float>(index / m_shape.columns) * m_shape.pitch; }
    // From the start of the area to that of the first cell.
    float margin() const;
    std::pair<int, int> inSight() const;
    // To the finger.
    ListCell offer(int index);
    void setEnd();

    RECTF m_first;
    ListShape m_shape = {.pitch = 1};
    int m_count = 0;
    std::function<void(int)> m_onTap;
    int m_sound = kNoSound;
    Fires m_when = Fires::OnTap;
};
