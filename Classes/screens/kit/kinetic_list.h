// Rows of a page that a finger drags up and down, that swing on when it lets go, and that it can tap:
//
//     m_list.Place(m_area->GetRect(), m_row->GetRect());  // in Create
//     ...
//     m_list.SetCount(zones.size());  // in Render
//     const KineticList::Clip clip(m_list);
//     m_list.VisitRows([&](int row, const RECTF& place) { ... });
//     ...
//     if (const int row = m_list.TouchEnded(touch); row != KineticList::kNone)  // in TouchEnded
//         choose(row);
#pragma once

#include <algorithm>
#include <optional>

#include "ga/graphics/quad.h"
#include "ga/types.h"
#include "platform/types.h"

// Whether a finger has stayed where it touched the screen.
bool IsTap(const platform::Touch& touch);

// The finger that a page follows until it leaves; others don't count meanwhile.
class FirstFinger {
public:
    bool Begins(const platform::Touch& touch)
    {
        m_id = m_id.value_or(touch.id);
        return Is(touch);
    }
    bool Is(const platform::Touch& touch) const { return m_id == touch.id; }
    void Forget() { m_id.reset(); }

private:
    std::optional<int> m_id;
};

class KineticList {
public:
    static constexpr int kNone = -1;

    // Where rows are seen, and the first of them; the others hang below it.
    void Place(const RECTF& area, const RECTF& firstRow);
    // Once a frame, before drawing: moves the list on and keeps its end in sight.
    void SetCount(size_t rows);
    // Back to the first row, and nothing moves.
    void Reset();

    // Units that all rows take together.
    float GetLength() const { return static_cast<float>(m_count) * m_row.Height(); }
    // Units that it is dragged up by, and can be at most.
    float GetOffset() const { return m_offset; }
    void SetOffset(float offset) { m_offset = offset; }
    float GetMaxOffset() const
    {
        return static_cast<float>(std::max(m_count - rowsInArea(), 0)) * m_row.Height();
    }

    // Has drawing cut at the area's edges while it lives; its lower left corner is the origin then.
    class Clip {
    public:
        explicit Clip(const KineticList& list)
        {
            ga::graphics::BeginClipRectRender(&list.m_area, kRenderWorld);
        }
        ~Clip() { ga::graphics::EndClipRectRender(); }
        Clip(const Clip&) = delete;
    };
    // Calls visit(row, place) for each row in sight, from the same origin.
    template <class Visit>
    void VisitRows(Visit visit) const
    {
        const int first = static_cast<int>(m_offset / m_row.Height());
        for (int row = first; row < std::min(first + rowsInArea() + 1, m_count); ++row)
            visit(row, placeOf(row));
    }

    // The row under the finger, from its touch on until it leaves the row.
    int GetPressed() const { return m_pressed; }
    // False outside of the area.
    bool TouchBegan(const platform::Touch& touch);
    void TouchMoved(const platform::Touch& touch);
    // The row that was tapped, or kNone.
    int TouchEnded(const platform::Touch& touch);
    void TouchCancelled();

private:
    static constexpr int kRenderWorld = 220;

    int rowsInArea() const { return static_cast<int>(m_area.Height() / m_row.Height()); }
    RECTF placeOf(int row) const;
    int rowAt(platform::Point point) const;

    RECTF m_area;
    RECTF m_row;  // at least a unit high
    int m_count = 0;
    int m_pressed = kNone;

    float m_offset = 0;
    bool m_isHeld = false;
    float m_lastMove = 0;
    int m_swingFrames = 0;
    float m_swingStep = 0;
};
