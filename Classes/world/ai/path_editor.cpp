// The editor of the walkable ground, a tool for those who build scenes.
#include <cmath>

#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "ga/input/input.h"
#include "ga/language/format_text.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"
#include "platform/gl/state.h"

namespace PathAStar {

namespace {

// The values are key codes as OnKeyDown and isHeld receive them; letters and digits arrive as
// their plain characters.
enum Key { kControl = 162, kPlus = 187, kMinus = 189 };

// In front of the whole scene.
constexpr float kDepth = -20;

// Coloured cells, drawn many at a time.
class CellBatch {
public:
    // Queues a cell as two triangles and draws nothing yet, unless the batch is full. Cells
    // outside the grid are dropped, so the -1, -1 of an empty search can be passed in without a
    // check.
    void DrawCellCache(Cell cell, uint32_t colour)
    {
        constexpr size_t kMostVertices = 4096;
        if (!cell.IsInGrid())
            return;
        // A batch holds 682 cells: with 4092 vertices queued, six more would pass 4096, so the
        // 683rd cell first sends the others off.
        if (m_vertices.size() + 6 > kMostVertices)
            EndDrawCell();
        const kmVec2 middle = cell.GetCenter();
        const float x0 = middle.x - kCellSize / 2, x1 = x0 + kCellSize;
        const float y0 = middle.y - kCellSize / 2, y1 = y0 + kCellSize;
        for (const kmVec2 corner : {kmVec2{x0, y0}, {x1, y0}, {x0, y1}, {x1, y0}, {x1, y1}, {x0, y1}})
            m_vertices.emplace_back(corner.x, corner.y, kDepth);
        // Only the six new entries get this colour, as resize leaves the earlier ones alone. Both
        // arrays must stay equally long, for they are drawn side by side.
        m_colours.resize(m_vertices.size(), SwapRedBlue(colour));
    }

    // Has to follow the last DrawCellCache of a series, or the rest stays queued and turns up with
    // the next batch.
    void EndDrawCell()
    {
        if (m_vertices.empty())
            return;
        platform::gl::setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
        ga::graphics::RenderTriangleArray(ga::graphics::kStreamColour,
                                          static_cast<unsigned>(m_vertices.size()), m_vertices.data(),
                                          nullptr, m_colours.data(), false);
        m_vertices.clear();
        m_colours.clear();
    }

private:
    std::vector<kmVec3> m_vertices;
    std::vector<unsigned> m_colours;
};

bool g_bEditMode = false;
bool g_bOpenBlockBrush = false;  // else a tap sends the player
int g_brushSize = 1;
float g_weight = 1;
bool g_bShowGrid = true;
// Filled by handleTap and drawn by RenderPath, which takes the start from g_lastSearch.
std::vector<kmVec2> g_listPathPoint;
CellBatch g_cells;
std::vector<kmVec3> g_gridLines;

bool isHeld(unsigned char key)
{
    return ga::input::Manager::GetInstance().GetKeyState(key);
}

kmVec3 worldAt(float x, float y)
{
    return GetGameView().Coordinate2DTo3D(x, y);
}

// Calls paint for a square of g_brushSize cells a side. Half is rounded down: size 3 reaches from
// -1 to 1 around the middle, size 4 from -2 to 1. The cells may lie outside the grid.
template <class Paint>
void forEachUnderBrush(kmVec3 point, Paint paint)
{
    const Cell middle = CellAt(point.x, point.y);
    const int half = g_brushSize / 2;
    for (int i = 0; i < g_brushSize; ++i) {
        for (int j = 0; j < g_brushSize; ++j)
            paint(Cell{middle.column + i - half, middle.row + j - half});
    }
}

void paint(kmVec3 point)
{
    // Holding C paints free ground of weight 1 whatever weight is chosen.
    const float weight = isHeld('C') ? 1 : g_weight;
    // Weight 10 means blocked: 9 gives a walkable cell, 10 one that is not.
    forEachUnderBrush(point, [=](Cell cell) { SetCell(cell, weight < 9.9999f, weight); });
}

void handleTap()
{
    const auto& event = *ga::input::Manager::GetInstance().GetCurTouchesEvent();
    // Only the start of a touch with a single finger counts, so a drag or a second finger neither
    // paints nor sends the player off.
    if (event.eTouchEventType != ga::input::TET_TOUCHES_BEGIN || event.count != 1)
        return;
    const kmVec3 point = worldAt(event.touches[0].current.x, event.touches[0].current.y);
    if (g_bOpenBlockBrush) {
        paint(point);
    } else if (CPlayer* player = GetMainPlayer()) {
        player->AutoMoveTo(point.x, point.y, false, kRunOrWalk);
        // The walk itself is left to AutoMoveTo; this path is searched for the drawing alone.
        FindPath(player->GetPosX(), player->GetPosY(), point.x, point.y, g_listPathPoint);
    } else {
        // Forgets the old search: found turns false and both cells fall outside the grid, so
        // neither its path nor its ends are drawn.
        g_lastSearch = {};
    }
}

void DrawCell(Cell cell, uint32_t colour)
{
    g_cells.DrawCellCache(cell, colour);
    g_cells.EndDrawCell();
}

void RenderPath()
{
    if (!g_lastSearch.found)
        return;
    const kmVec2 start = g_lastSearch.start.GetCenter();
    // The points of the path leave out the start, so the first line begins at the middle of the
    // start cell.
    kmVec3 from{start.x, start.y, 0};
    for (const kmVec2& point : g_listPathPoint) {
        const kmVec3 to{point.x, point.y, 0};
        ga::graphics::RenderLine(&from, &to, 0xFFFFFF00, false);
        from = to;
    }
}

uint32_t colourOfWeight(float weight)
{
    // The limits lie a little above 1, 9 and 10 to allow for rounding. Anything beyond gets 0,
    // which is wholly transparent.
    return weight <= 1.01 ? 0x88FFFFFF : weight <= 9.01 ? 0x88666600 : weight <= 10.01 ? 0x88FF0000 : 0;
}

void RenderBlock()
{
    for (int column = 0; column < kColumns; ++column) {
        for (int row = 0; row < kRows; ++row) {
            // Free ground (1) and lifted blocks (0) stay uncoloured, so of the 102400 cells
            // visited only the costly and the blocked ones are queued.
            if (const float weight = GetCellWeight({column, row}); weight > 1)
                g_cells.DrawCellCache({column, row}, colourOfWeight(weight));
        }
    }
    g_cells.EndDrawCell();
}

void drawGridLines()
{
    // The lines never change, so they are built at the first drawing and kept until Destory.
    if (g_gridLines.empty()) {
        for (int row = 0; row <= kRows; ++row) {
            const float y = static_cast<float>(row) * kCellSize - 3.99f;
            g_gridLines.insert(g_gridLines.end(), {{0.01f, y, kDepth}, {128, y, kDepth}});
        }
        for (int column = 0; column < kColumns; ++column) {
            const float x = static_cast<float>(column) * kCellSize + 0.01f;
            g_gridLines.insert(g_gridLines.end(), {{x, -3.99f, kDepth}, {x, 3.99f, kDepth}});
        }
    }
    glLineWidth(2);
    // Two points make a line, hence half the size as the count.
    ga::graphics::RenderLineArray(g_gridLines.data(), static_cast<int>(g_gridLines.size() / 2), 0xFF666666,
                                  false);
    // The line width is state of GL and would otherwise carry over to whatever is drawn next.
    glLineWidth(1);
}

void drawHelp()
{
    using ga::language::GetStringByID;
    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (!font)
        return;
    const std::string lines[] = {GetStringByID(190004), GetStringByID(190003), GetStringByID(190002),
                                 ga::language::formatText("%s%d", GetStringByID(190005), g_brushSize)};
    const Render2D flat;
    auto y = static_cast<float>(ga::graphics::GetDesignHeight());
    font->BeginRenderText();
    for (const std::string& line : lines) {
        // Moved before drawing, so the first line lies one font size below the upper edge.
        y -= std::trunc(font->GetFontSize());
        font->RenderText(0, y, line, 0xFF00FF00, 1);
    }
    font->EndRenderText();
}

}  // namespace

void EnableEditMode(bool enable)
{
    g_bEditMode = enable;
}

bool IsEditMode()
{
    return g_bEditMode;
}

void OnKeyDown(int key)
{
    if (!g_bEditMode)
        return;
    switch (key) {
        case 'N':
            g_bOpenBlockBrush = !g_bOpenBlockBrush;
            break;
        case kPlus:
            ++g_brushSize;
            break;
        case kMinus:
            // Below 1 the brush would cover no cell.
            g_brushSize = std::max(g_brushSize - 1, 1);
            break;
        case '0':
        case '8':
        case '9':
            // The digit plus one: 0 gives weight 1, 8 gives 9, and 9 gives 10, which paint turns
            // into a block.
            g_weight = static_cast<float>(key - '0' + 1);
            break;
        case 'G':
            g_bShowGrid = !g_bShowGrid;
            break;
        case 'S':
            if (isHeld(kControl))
                SaveBlock();
            break;
    }
}

void OnMouseMove(int x, int y)
{
    if (g_bEditMode && g_bOpenBlockBrush)
        paint(worldAt(static_cast<float>(x), static_cast<float>(y)));
}

// Covers the same square as the brush, but doesn't ask whether the editor is on.
void SetWeight(int x, int y, float weight)
{
    forEachUnderBrush(worldAt(static_cast<float>(x), static_cast<float>(y)),
                      [=](Cell cell) { SetCell(cell, IsCellWalkable(cell), weight); });
}

void AI()
{
    if (!g_bEditMode)
        return;
    // Before the drawing, so that a tap shows its result in the same frame.
    handleTap();
    if (GetMainPlayer()) {
        DrawCell(g_lastSearch.start, 0xFF00FF00);
        DrawCell(g_lastSearch.target, 0xFF0000FF);
        RenderPath();
        RenderBlock();
    }
    if (g_bShowGrid)
        drawGridLines();
    drawHelp();
}

void Destory()
{
    // Assigning fresh vectors gives the memory back, which clear would keep. The mode and the
    // brush settings stay as they are.
    g_listPathPoint = std::vector<kmVec2>();
    g_gridLines = std::vector<kmVec3>();
    g_cells = {};
}

}  // namespace PathAStar
