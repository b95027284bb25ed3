// Something larger than its window, which a finger drags along one axis and which swings on when it lets go.
// Rows of one size are a KineticList; this alone serves blocks of any size:
//
//     m_scroller.Place(WINDOW);        // in Build
//     m_scroller.SetLength(height);    // when the blocks change
//     ...
//     const Clip clip = m_scroller.Show();  // while drawing
//     for (const Block& block : m_blocks)
//         if (const RECTF place = m_scroller.Scrolled(block.rect); m_scroller.IsInSight(place))
//             ...
#pragma once

#include "Classes/kit/clip.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

namespace ga::ui {
class Scrollbar;
}

// Where the content goes on.
enum class Axis { Down, Up, Right };

// How it goes on when the finger lets go.
struct Swing {
    float strength = 2.5f;
    bool isBySpeed = false;  // of the whole stroke, instead of by its last move
};
inline constexpr Swing kNoSwing = {0};
inline constexpr Swing kSwingBySpeed = {0.25f, true};

class Scroller : public PagePiece {
public:
    using PagePiece::PagePiece;

    void Place(const RECTF& area, Axis axis = Axis::Down, Swing swing = {});
    void Place(unsigned area, Axis axis = Axis::Down, Swing swing = {});
    // Where a finger takes hold of it, when that isn't only where it is seen.
    void SetGrip(unsigned grip);
    // Has a scroll bar of the layout show where it is, and move it.
    void Drive(unsigned scrollbar, bool hidesWhenAllFits = false);
    // Whether a finger can move it.
    void Enable(bool enable) { m_isEnabled = enable; }

    // Of all the content; or how far it can be moved.
    void SetLength(float length) { SetMaxOffset(length - GetRoom()); }
    void SetMaxOffset(float offset);
    float GetMaxOffset() const { return m_maxOffset; }
    // From 0 at its start. Setting it ends a swing.
    float GetOffset() const { return m_offset; }
    void SetOffset(float offset);
    void Reset() { SetOffset(0); }
    // While a finger or a swing moves it, too.
    void MoveBy(float units);
    bool CanGoBack() const { return m_offset > 0; }
    bool CanGoOn() const { return m_offset < m_maxOffset; }

    const RECTF& GetArea() const { return m_area; }
    // Of the area, along the axis.
    float GetRoom() const { return Along(m_area); }
    // Where a place of the content is now.
    RECTF Scrolled(const RECTF& atRest) const { return Advanced(atRest, -m_offset); }
    bool IsInSight(const RECTF& place) const { return !IsEmpty(Overlap(place, m_area)); }

    // Draw the content while the result lives.
    [[nodiscard]] Clip Show();
    // Arrows amid two controls, each while there is more on its side; 0 for none.
    void DrawArrows(unsigned back, unsigned on, float scale = 0.7f);

protected:
    Axis GetAxis() const { return m_axis; }
    float Along(const RECTF& rect) const { return m_axis == Axis::Right ? rect.Width() : rect.Height(); }
    // Moved towards the content's end.
    RECTF Advanced(const RECTF& rect, float by) const;
    void MoveWithPage(float dx, float dy) override;

private:
    bool Press(const platform::Touch& touch) override;
    void Drag(const platform::Touch& touch) override;
    void Lift(const platform::Touch& touch) override;
    void Step(bool isHeld) override;

    // By how much a finger's way moves it on.
    float gain(POINTF from, POINTF to) const;
    void moveScrollbar();

    RECTF m_area;
    RECTF m_grip;
    Axis m_axis = Axis::Down;
    Swing m_swing;
    bool m_isEnabled = true;
    float m_offset = 0;
    float m_maxOffset = 0;

    unsigned m_pressedAt = 0;  // ms
    float m_lastMove = 0;
    int m_swingFrames = 0;
    float m_swingStep = 0;  // times the frames that remain

    ga::ui::Scrollbar* m_scrollbar = nullptr;
    bool m_hidesScrollbar = false;
    SeqAnim m_backArrow;
    SeqAnim m_onArrow;
};
