/*
 * Marks are placed by projecting points of the scene to the screen anew at each draw, so they
 * follow the view. The arrow is kept in the role's state, where ShowArrowInScene and
 * HideArrowInScene change it and DrawWorldMarks reads it; the spotlight depends on a buffer of the
 * main player. The road grid is separate: it draws its lines in the world and its numbers on the
 * screen, from the same board and the same slant.
 */
#include "Classes/session/overlays/world_marks.h"

#include <numbers>

#include "Classes/data/road_map.h"
#include "Classes/kit/page_art.h"
#include "Classes/session/guide/guide_arrow.h"
#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/debug_switches.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/primitives.h"
#include "ga/language/language.h"
#include "platform/gl/state.h"

using platform::Point;

namespace {

constexpr unsigned kBlindness = 82;

void drawArrow(const SceneArrow& arrow)
{
    const Point target = GetGameView().Coordinate3DTo2D({arrow.x, arrow.y, arrow.z});
    overlay::DrawPointer({target.x + 0.5f, target.y + 93}, ga::language::GetStringByID(arrow.textId), kWhite);
}

// The light is a square five times as wide as the player's projected shape and centred on it
// across. A shape from 100 to 140 gives side 200 and a left edge of 100 + (40 - 200) / 2 = 20.
// Everything around the square is shaded black.
void drawSpotlight(CPlayer& player)
{
    GameView& view = GetGameView();
    const RECTF shape = player.GetShapeRect();
    const Point first = view.Coordinate3DTo2D({shape.left, shape.top + 1, 0});
    const float width = view.Coordinate3DTo2D({shape.right, shape.top, 0}).x - first.x;
    const float side = 5 * width;
    const RECTF light = RectAt(first.x + (width - side) / 2, first.y - side / 2, side, side);
    DrawPicture(light, view.spotlight());
    DrawShadeAround(light, kBlack);
}

// The board has five rows of slanted cells.
constexpr int kRows = 5;
// Each row is shifted right by this much, and a cell is twice as wide. Lines and numbers must both
// use it, or the numbers leave their cells.
constexpr float kSlant = std::numbers::inv_sqrt3_v<float>;
constexpr float kGridDepth = -20;

void drawGridLines(const tagRoadMap& board)
{
    const float x = board.offsetx + 0.01f;
    const float y = board.offsety;
    // Two neighbouring points make one line, so points have to be added in pairs; the number of
    // lines is half the size.
    std::vector<kmVec3> ends;
    for (float row = 0; row <= kRows; ++row) {
        ends.emplace_back(x + row * kSlant, y + row * board.cellsize, kGridDepth);
        ends.emplace_back(board.offsetx + 128 - row * kSlant, y + row * board.cellsize, kGridDepth);
    }
    for (float column = 0; column < 69; ++column) {
        ends.emplace_back(x + column * 2 * kSlant, y, kGridDepth);
        ends.emplace_back(x + (column * 2 + kRows) * kSlant, y + kRows * board.cellsize, kGridDepth);
    }
    const platform::gl::KeepState state;
    glLineWidth(2);
    ga::graphics::RenderLineArray(ends.data(), static_cast<int>(ends.size() / 2), 0xFFFFFF00, false);
    // Back to the GL default width, so that later lines aren't drawn thick.
    glLineWidth(1);
}

// Cells are numbered along a column first, five to each. Cell 12 is column 2, row 2: its sides lie
// 6 and 8 slants from the offset, and the number stands at 7.
void drawCellNumbers(const tagRoadMap& board)
{
    const Render2D flat;
    for (int cell = 0; cell < 64 * kRows; ++cell) {
        const auto column = static_cast<float>(cell / kRows);
        const auto row = static_cast<float>(cell % kRows);
        const Point place =
            GetGameView().Coordinate3DTo2D({board.offsetx + (column * 2 + 1 + row) * kSlant,
                                            board.offsety + row * board.cellsize, kGridDepth});
        const std::string number = std::to_string(cell);
        DrawText(number, place.x - TextWidth(number) / 2, place.y, {.colour = kWhite});
    }
}

}  // namespace

// There is one arrow at a time: a second call replaces the first.
void ShowArrowInScene(const kmVec3& point, int textId)
{
    GetRoleState().m_arrowInScene = {point.x, point.y, point.z, textId};
}

void HideArrowInScene()
{
    GetRoleState().m_arrowInScene.reset();
}

void DrawWorldMarks()
{
    if (const auto& arrow = GetRoleState().m_arrowInScene)
        drawArrow(*arrow);
    if (CPlayer* player = GetMainPlayer(); player && player->GetBuffer(kBlindness))
        drawSpotlight(*player);
}

// Draws nothing unless g_showBattleInfo is on and the current scene has a board.
void DrawRoadGrid()
{
    if (!g_showBattleInfo)
        return;
    if (const tagRoadMap* board = CRoadMapManager::GetInstance()->GetRoadMap(GetCurrentSceneID())) {
        drawGridLines(*board);
        drawCellNumbers(*board);
    }
}
