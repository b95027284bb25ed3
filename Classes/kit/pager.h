// Entries in pages, turned by buttons or by a swipe.
//
//     Pager m_pager{*this, 8};
//     m_pager.PlaceButtons(PREVIOUS, NEXT);  // in Build
//     m_pager.Refill(m_mails.size());
//     DrawText(m_pager.GetLabel(), RectOf(NUMBER));
//     for (int i = m_pager.GetFirst(); i < m_pager.GetEnd(); ++i) ...
//
// One that has a Place slides:
//
//     m_pager.Draw([&](int index, int slot, float dx) { DrawText(name(index), Moved(RectOf(ROWS + slot), dx,
//     0)); });
#pragma once

#include <string>

#include "Classes/kit/clip.h"
#include "Classes/kit/page.h"

struct Swipe {
    float reach = 0;     // how far a slow finger must go to turn the page; 0 for half its width
    float speed = 2.5f;  // units a ms with which it slides into place
    bool canFlick = true;
    bool endsWithin = false;     // a finger that leaves the place turns nothing
    bool ignoresHeight = false;  // only a finger that goes to the side lets go of what it has pressed
};

class Pager : public PagePiece {
public:
    Pager(Page& page, int perPage) : PagePiece(page), m_perPage(std::max(perPage, 1)) {}

    // Where it can be swiped.
    void Place(unsigned area, Swipe swipe = {});
    // They turn it.
    void PlaceButtons(unsigned previous, unsigned next);
    // Whether it can be.
    void Enable(bool enable) { m_isEnabled = enable; }
    // It keeps its page, as far as that is still there.
    void Refill(size_t count);

    // From 0. There is always one.
    int GetIndex() const { return m_index; }
    int GetPages() const { return m_count > 0 ? (m_count - 1) / m_perPage + 1 : 1; }
    // False when it stays where it is.
    bool TurnTo(int index);
    bool Turn(int by);
    // The entries of the page.
    int GetFirst() const { return m_index * m_perPage; }
    int GetEnd() const { return std::min(GetFirst() + m_perPage, m_count); }
    // "2/5"
    std::string GetLabel() const;
    // One for each page, in a row around the middle of a place; none without entries.
    void DrawDots(const RECTF& place) const;

    // Calls paint(entry, its place within its page, how far that page is moved) for those in sight.
    template <class Paint>
    void Draw(Paint paint)
    {
        MarkAsDrawn();
        const Clip clip(m_area, {m_slide, 0});
        for (int page = std::max(m_index - (m_slide > 0), 0); page <= m_index + (m_slide < 0); ++page) {
            const float dx = m_slide + static_cast<float>(page - m_index) * m_area.Width();
            for (int slot = 0; slot < m_perPage && page * m_perPage + slot < m_count; ++slot)
                paint(page * m_perPage + slot, slot, dx);
        }
    }

private:
    bool Press(const platform::Touch& touch) override;
    void Drag(const platform::Touch& touch) override;
    void Lift(const platform::Touch& touch) override;
    bool IsDrag(const platform::Touch& touch) const override;
    void Step(bool isHeld) override;
    void MoveWithPage(float dx, float dy) override { m_area = Moved(m_area, dx, dy); }

    const int m_perPage;
    int m_count = 0;
    int m_index = 0;

    RECTF m_area;
    Swipe m_swipe;
    bool m_isEnabled = true;
    float m_slide = 0;         // of the page, to the right
    unsigned m_pressedAt = 0;  // ms
};
