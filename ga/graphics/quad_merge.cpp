#include "ga/graphics/quad_merge.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <span>
#include <utility>
#include <vector>

#include "ga/graphics/draw.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"

namespace ga::graphics {

namespace gl = platform::gl;

namespace {

// The screen in cells, in units: texts lie closer to what is above them than beside them. What lies outside
// of the screen counts to its edge.
constexpr int kCellWidth = 8, kCellHeight = 4, kRows = 256, kWords = 3, kColumns = 64 * kWords;

// Cells within a rectangle: some rows, and a bit a column that is the same in each.
struct Area {
    int lower, upper;  // including the last one
    std::array<uint64_t, kWords> columns;
};

int cellAt(float position, int size, int cells)
{
    return static_cast<int>(std::clamp(position, 0.0f, static_cast<float>(cells * size - 1))) / size;
}

Area areaOf(const tagRenderQuad* quads, unsigned count)
{
    float left = HUGE_VALF, right = -HUGE_VALF, lower = HUGE_VALF, upper = -HUGE_VALF;
    const auto include = [&](const tagRenderVertex& a, const tagRenderVertex& b) {
        left = std::min(left, std::min(a.x, b.x));
        right = std::max(right, std::max(a.x, b.x));
        lower = std::min(lower, std::min(a.y, b.y));
        upper = std::max(upper, std::max(a.y, b.y));
    };
    for (const tagRenderQuad& quad : std::span(quads, count)) {
        const auto& [upperLeft, lowerRight, upperRight, same, lowerLeft, last] = quad.vertices;
        include(upperLeft, lowerRight);
        if (upperLeft.y != upperRight.y)  // it is turned
            include(upperRight, lowerLeft);
    }
    Area area = {
        cellAt(lower, kCellHeight, kRows), cellAt(std::max(lower, upper - 1), kCellHeight, kRows), {}};
    const int first = cellAt(left, kCellWidth, kColumns),
              last = cellAt(std::max(left, right - 1), kCellWidth, kColumns);
    for (int word = first / 64; word <= last / 64; ++word) {
        const int from = std::max(first - word * 64, 0), to = std::min(last - word * 64, 63);
        area.columns[word] = ~uint64_t{0} >> (63 - to + from) << from;
    }
    return area;
}

// A quad without the corners that its triangles share: upper left, lower right, upper right, lower left.
using Corners = std::array<tagRenderVertex, 4>;

// Quads that look alike, and the cells they touch.
struct Batch {
    QuadLook look;
    std::vector<Corners> quads;  // keeps its room; `count` are in use
    size_t count = 0;
    std::array<std::array<uint64_t, kWords>, kRows> cells;

    bool touches(const Area& area) const
    {
        for (int row = area.lower; row <= area.upper; ++row)
            for (int word = 0; word < kWords; ++word)
                if (cells[row][word] & area.columns[word])
                    return true;
        return false;
    }

    void add(const Area& area, const tagRenderQuad* added, unsigned addedCount)
    {
        for (int row = area.lower; row <= area.upper; ++row)
            for (int word = 0; word < kWords; ++word)
                cells[row][word] |= area.columns[word];
        if (count + addedCount > quads.size())
            quads.resize(std::max(quads.size() * 2, count + addedCount));
        for (const tagRenderQuad& quad : std::span(added, addedCount)) {
            Corners& corners = quads[count++];
            std::memcpy(&corners, quad.vertices, 3 * sizeof *quad.vertices);
            corners[3] = quad.vertices[4];
        }
    }
};

constexpr unsigned kMaxBatches = 64;

int g_merging = 0;
std::vector<Batch> g_batches;  // keep their room
unsigned g_used = 0;
// The matrices under which all of them were collected.
gl::Matrix g_matrix;
unsigned g_matrixVersion = 0;

bool useProgram(const QuadLook& look, const gl::Matrix* matrix)
{
    const bool bright = look.type == kStreamTexture && std::abs(look.bright - 1) > 0.0001f;
    gl::Program* program =
        bright ? gl::program("ShaderPositionTextureColor_Bright") : GetShaderProgramByMST(look.type);
    if (!program)
        return false;
    matrix ? program->use(*matrix) : program->use();
    if (bright)
        program->set("Ga_bright_value", look.bright);
    return true;
}

// With the current matrices unless others are given. False when there is no program.
bool setLook(const QuadLook& look, const gl::Matrix* matrix)
{
    if (!useProgram(look, matrix))
        return false;
    if (look.type == kStreamGlyph)
        gl::uploadTextureChanges();
    if (look.type != kStreamColour)
        gl::bindTexture(0, look.texture);
    gl::setBlend(look.sourceBlend, look.destinationBlend);
    gl::setDepthTest(false);
    gl::setCulling(false);
    return true;
}

VertexArrays arraysFrom(const tagRenderVertex& first, const QuadLook& look)
{
    return {.position = &first.x,
            .dimensions = 2,
            .colour = &first.colour,
            .texCoord = look.type == kStreamColour ? nullptr : &first.u,
            .stride = sizeof first};
}

// As many quads as 16 bits can number the corners of.
constexpr size_t kQuadsACall = 0x10000 / 4;

const std::vector<uint16_t>& quadIndices()
{
    static const std::vector<uint16_t> indices = [] {
        std::vector<uint16_t> all;
        for (size_t corner = 0; corner < kQuadsACall * 4; corner += 4)
            for (const int offset : {0, 1, 2, 0, 3, 1})
                all.push_back(static_cast<uint16_t>(corner + offset));
        return all;
    }();
    return indices;
}

void drawBatch(const Batch& batch, const gl::Matrix* matrix)
{
    if (!setLook(batch.look, matrix))
        return;
    for (size_t i = 0; i < batch.count; i += kQuadsACall) {
        const size_t count = std::min(batch.count - i, kQuadsACall);
        DrawIndexedTriangles(arraysFrom(batch.quads[i][0], batch.look), quadIndices().data(),
                             static_cast<int>(count * 6));
    }
}

// The lowest batch of this look with nothing above it where the quads go; else a new one.
Batch& findBatch(const QuadLook& look, const Area& area)
{
    Batch* found = nullptr;
    for (unsigned i = g_used; i > 0; --i) {
        Batch& batch = g_batches[i - 1];
        if (batch.look == look)
            found = &batch;
        if (batch.touches(area))
            break;
    }
    if (found)
        return *found;
    if (g_used == g_batches.size())
        g_batches.emplace_back();
    Batch& added = g_batches[g_used++];
    added.look = look;
    added.cells = {};
    added.count = 0;
    return added;
}

void collect(const QuadLook& look, const tagRenderQuad* quads, unsigned count)
{
    if (g_used == kMaxBatches || (g_used > 0 && g_matrixVersion != gl::matrixVersion()))
        FlushQuads();
    if (g_used == 0) {
        g_matrix = gl::modelViewProjection();
        g_matrixVersion = gl::matrixVersion();
    }
    const Area area = areaOf(quads, count);
    findBatch(look, area).add(area, quads, count);
}

}  // namespace

MergeQuads::MergeQuads()
{
    ++g_merging;
}

MergeQuads::~MergeQuads()
{
    if (--g_merging == 0)
        FlushQuads();
}

void FlushQuads()
{
    if (g_used == 0)
        return;
    const gl::KeepState keep;
    const gl::Matrix* matrix = g_matrixVersion == gl::matrixVersion() ? nullptr : &g_matrix;
    for (const Batch& batch : std::span(g_batches).first(std::exchange(g_used, 0)))
        drawBatch(batch, matrix);
}

void DrawQuads(const QuadLook& look, const tagRenderQuad* quads, unsigned count)
{
    if (count == 0 || gl::isUnseen())
        return;
    if (g_merging > 0)
        collect(look, quads, count);
    else if (setLook(look, nullptr))
        DrawVertices(GL_TRIANGLES, arraysFrom(quads->vertices[0], look), static_cast<int>(count * 6));
}

}  // namespace ga::graphics
