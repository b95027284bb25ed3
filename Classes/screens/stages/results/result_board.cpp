/*
 * Carries what boards at the end of a fight share: the panel, the title with its sparks, the
 * dividers and the closing by time. A derived class calls begin to open it, and supplies countRows
 * and drawRow, which DrawOver calls for each row and which can use write to place text.
 */
#include "Classes/screens/stages/results/result_board.h"

#include "Classes/world/game.h"
#include "ga/language/language.h"

void ResultBoard::Build()
{
    Center();
    Wear(std::array{dress::Icon(m_look.title, 10, 1).Over()});
    m_sparks.Load("particles_effect/sidoubiaoti.plist");
}

void ResultBoard::begin(unsigned seconds)
{
    PlayUiSoundEffect(kOpenSound);
    m_patience.Start(seconds);
    m_sparks.Restart();
    BeginPopup();
}

void ResultBoard::Update()
{
    if (m_patience.GetSeconds() == 0)
        Close();
}

// Drawing

void ResultBoard::Draw()
{
    DrawPanel(ScreenRect(), "StaticNormal9");
    Page::Draw();
}

void ResultBoard::DrawOver()
{
    const RECTF& lines = RectOf(m_look.lines);
    const auto count = static_cast<int>(countRows());
    // One divider more than there are rows, to frame them: three rows take four lines, and an
    // empty board still has one.
    for (int i = 0; i <= count; ++i) {
        const float y = placeIn(i, m_look.row).bottom;
        DrawDivider({lines.left, lines.right, y, y + 1});
    }
    for (int i = 0; i < count; ++i)
        drawRow(i);
    const POINTF middle = Centre(RectOf(m_look.sparks));
    m_sparks.DrawAt({middle.x, middle.y + m_look.sparksShift});
}

void ResultBoard::write(int row, unsigned column, std::string_view text)
{
    DrawText(text, placeIn(row, column), {.align = Align::Left, .hasTags = true});
}

void ResultBoard::write(int row, unsigned column, int textId)
{
    write(row, column, ga::language::GetStringByID(textId));
}
