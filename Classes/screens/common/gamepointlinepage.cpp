/*
 * Lists the lines of the current scene in two columns and moves the player to the one tapped. The
 * list is filled from outside by LineInfoClear and SetLineInfo, and Open shows what it holds. A
 * tap goes to choose, which either enters the line or says that the player is there already.
 */
#include "Classes/screens/common/gamepointlinepage.h"

#include "Classes/kit/questions.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum ControlId {
    CLOSE = 1000,
    MORE = 1002,
    AREA = 1003,
    ROW = 2000,
    LEFT_FRAME = 2001,  // each followed by the places of its icon and its text
    RIGHT_FRAME = 3001,
};

// The last three follow on from 11430 by their order, so a new entry among them would shift the
// texts.
enum Text { kLine = 11430, kSmooth, kCrowded, kAlreadyThere };

constexpr int kRowsInSight = 6;
constexpr unsigned kStateImages = 5;
constexpr unsigned kSmoothIcon = 25;
constexpr unsigned kCrowdedIcon = 42;

}  // namespace

void CGamePointLinePage::Build()
{
    OnClose(CLOSE, kCloseSound);
    // The layout holds just one left and one right frame; their distance gives the column pitch,
    // and the row's height the step downwards.
    m_lines.Place(AREA, LEFT_FRAME,
                  {.pitch = RectOf(ROW).Height(),
                   .columns = 2,
                   .columnPitch = RectOf(RIGHT_FRAME).left - RectOf(LEFT_FRAME).left,
                   .rowsInSight = kRowsInSight});
    m_lines.OnTap(kButtonSound, [this](const LINEINFO& line) { choose(line.number); });
}

void CGamePointLinePage::LineInfoClear()
{
    m_lines.Clear();
}

void CGamePointLinePage::SetLineInfo(int line, bool isSmooth)
{
    m_lines.Add({line, isSmooth,
                 formatText(kLine, line, ga::language::GetStringByID(isSmooth ? kSmooth : kCrowded))});
}

void CGamePointLinePage::Open(bool mindsTeam)
{
    // After the player agrees, the page opens with the flag off. The team is then not checked
    // again, so the question can't come twice.
    if (const CPlayer* player = GetMainPlayer(); mindsTeam && player && player->IsMeInTeam())
        return AskToLeaveTeam([this] { Open(false); });
    PlayUiSoundEffect(kOpenSound);
    m_lines.Reset();
    BeginPopup();
}

void CGamePointLinePage::choose(int line)
{
    // The page stays open here, so another line can be chosen.
    if (line == Me().GetLineId())
        return TNoastL({formatText(kAlreadyThere, line)});
    EnterLine(GetCurrentSceneID(), 0, line);
    Close();
}

void CGamePointLinePage::DrawOver()
{
    m_lines.Draw([this](const LINEINFO& line, const ListCell& cell) { drawLine(line, cell); });
    m_lines.DrawArrows(0, MORE);
}

void CGamePointLinePage::drawLine(const LINEINFO& line, const ListCell& cell)
{
    // Cells count across the rows: 4 is on the left, 5 beside it on the right.
    const unsigned frame = cell.index % 2 == 0 ? LEFT_FRAME : RIGHT_FRAME;
    // Only the vertical shift is applied, since the choice of frame already sets the column.
    const auto placeOf = [&](unsigned control) { return Moved(RectOf(control), 0, cell.shift.y); };
    DrawPanel(placeOf(frame), "StaticNormal3");
    DrawIcon(placeOf(frame + 1), kStateImages, line.isSmooth ? kSmoothIcon : kCrowdedIcon);
    DrawText(line.text, placeOf(frame + 2),
             {.colour = 0xFFD47C25, .scale = 1.1f, .align = Align::Left, .outline = kBlack});
    if (cell.isPressed)
        DrawFill(placeOf(frame), WithAlpha(kWhite, 0x80));
}
