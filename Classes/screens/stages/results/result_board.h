// A table at the end of a fight: a title in a burst of sparks, and a row a line. It closes by itself.
#pragma once

#include <algorithm>
#include <string_view>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class ResultBoard : public Page {
protected:
    // Controls. The first row begins at the top of one, and the lines between the rows are as long as
    // another.
    struct Look {
        unsigned row;
        unsigned lines;
        unsigned title;
        unsigned sparks;        // in the middle of it
        float sparksShift = 0;  // upward from there
    };
    explicit ResultBoard(const Look& look) : m_look(look) {}

    // Opens it for so long.
    void begin(unsigned seconds);
    // Rounded down.
    int getSecondsLeft() const { return std::max(m_patience.GetSeconds() - 1, 0); }

    void Build() override;
    void Update() override;
    void Draw() override;
    void DrawOver() override;

    virtual size_t countRows() const = 0;
    virtual void drawRow(int row) = 0;
    // Of a column's control, in a row.
    RECTF placeIn(int row, unsigned column)
    {
        return Moved(RectOf(column), 0, -rowHeight() * static_cast<float>(row));
    }
    void write(int row, unsigned column, std::string_view text);
    void write(int row, unsigned column, int textId);

private:
    float rowHeight() { return RectOf(m_look.row).Height(); }

    const Look m_look;
    Countdown m_patience;
    ga::ui::Effect m_sparks;
};
