#include "ga/graphics/quad_merge.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

#include "ga/graphics/draw.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/state.h"

namespace ga::graphics {

namespace gl = platform::gl;

namespace {

// Quads that look alike.
struct Batch {
    QuadLook look;
    std::vector<tagRenderQuad> quads;
};

// The screen in cells of 8 units. Each knows the last batch that drew there, from 1 on. What lies outside of
// the screen counts to its edge.
class Cells {
public:
    struct Area {
        int left, right, lower, upper;  // including the last ones
    };

    static Area covered(const tagRenderQuad* quads, unsigned count)
    {
        float left = HUGE_VALF, right = -HUGE_VALF, lower = HUGE_VALF, upper = -HUGE_VALF;
        for (unsigned i = 0; i < count; ++i)
            for (const int corner : {0, 1, 2, 4}) {
                const tagRenderVertex& vertex = quads[i].vertices[corner];
                left = std::min(left, vertex.x);
                right = std::max(right, vertex.x);
                lower = std::min(lower, vertex.y);
                upper = std::max(upper, vertex.y);
            }
        return {cell(left, kColumns), cell(std::max(left, right - 1), kColumns), cell(lower, kRows),
                cell(std::max(lower, upper - 1), kRows)};
    }

    unsigned top(const Area& area) const
    {
        uint8_t top = 0;
        for (int row = area.lower; row <= area.upper; ++row)
            for (int column = area.left; column <= area.right; ++column)
                top = std::max(top, batches_[row][column]);
        return top;
    }

    void mark(const Area& area, unsigned batch)
    {
        for (int row = area.lower; row <= area.upper; ++row)
            std::fill(&batches_[row][area.left], &batches_[row][area.right] + 1, static_cast<uint8_t>(batch));
    }

    void clear() { std::fill_n(batches_[0], kRows * kColumns, uint8_t{0}); }

private:
    static constexpr int kSide = 8, kColumns = 256, kRows = 192;

    static int cell(float position, int cells)
    {
        return static_cast<int>(std::clamp(position, 0.0f, static_cast<float>(cells * kSide - 1))) / kSide;
    }

    uint8_t batches_[kRows][kColumns] = {};
};

constexpr unsigned kMaxBatches = 255;

int g_merging = 0;
Cells g_cells;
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

// With the current matrices unless others are given.
void drawNow(const QuadLook& look, const tagRenderQuad* quads, unsigned count, const gl::Matrix* matrix)
{
    if (!useProgram(look, matrix))
        return;
    if (look.type != kStreamColour)
        gl::bindTexture(0, look.texture);
    gl::setBlend(look.sourceBlend, look.destinationBlend);
    gl::setDepthTest(false);
    gl::setCulling(false);
    const tagRenderVertex& first = quads->vertices[0];
    DrawVertices(GL_TRIANGLES,
                 {.position = &first.x,
                  .dimensions = 2,
                  .colour = &first.colour,
                  .texCoord = look.type == kStreamColour ? nullptr : &first.u,
                  .stride = sizeof first},
                 static_cast<int>(count * std::size(quads->vertices)));
}

// The first batch of this look that isn't below what lies there already.
unsigned findBatch(const QuadLook& look, unsigned top)
{
    for (unsigned batch = std::max(top, 1u); batch <= g_used; ++batch)
        if (g_batches[batch - 1].look == look)
            return batch;
    if (++g_used > g_batches.size())
        g_batches.emplace_back();
    g_batches[g_used - 1].look = look;
    return g_used;
}

void collect(const QuadLook& look, const tagRenderQuad* quads, unsigned count)
{
    if (g_used == kMaxBatches || (g_used > 0 && g_matrixVersion != gl::matrixVersion()))
        FlushQuads();
    if (g_used == 0) {
        g_matrix = gl::modelViewProjection();
        g_matrixVersion = gl::matrixVersion();
    }
    const Cells::Area area = Cells::covered(quads, count);
    const unsigned batch = findBatch(look, g_cells.top(area));
    g_cells.mark(area, batch);
    auto& collected = g_batches[batch - 1].quads;
    collected.insert(collected.end(), quads, quads + count);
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
    for (Batch& batch : std::span(g_batches).first(std::exchange(g_used, 0))) {
        drawNow(batch.look, batch.quads.data(), static_cast<unsigned>(batch.quads.size()), matrix);
        batch.quads.clear();
    }
    g_cells.clear();
}

void DrawQuads(const QuadLook& look, const tagRenderQuad* quads, unsigned count)
{
    if (count == 0)
        return;
    if (g_merging > 0)
        collect(look, quads, count);
    else
        drawNow(look, quads, count, nullptr);
}

}  // namespace ga::graphics
