/*
 * Draws lists of triangle groups and compares the GL draw calls with what merging should leave.
 * The faces are counted too, so a group that is lost or drawn twice would show. The groups come
 * from a frame pool that is emptied before each case.
 */
#include "ga/model/triangles.h"
#include "platform/gl/state.h"
#include "tests/support/gl_surface.h"

namespace ga::model {
namespace {

class TrianglesTest : public GlTest {
protected:
    TrianglesTest() { g_framePool.Create(); }
    ~TrianglesTest() override { g_framePool.Destroy(); }
};

TEST_F(TrianglesTest, MergesManyGroupsIntoFewCalls)
{
    // The results fit a limit of 12000 indices or vertices for a merged call. In the fifth case
    // 9000 + 6000 is too much, 6000 + 6000 just fits, and the last 3 need a third call.
    const struct {
        std::vector<std::array<unsigned, 2>> groups;  // indices and vertices of each
        unsigned calls;
    } cases[] = {
        {{}, 0},
        {{{6, 4}, {6, 4}, {6, 4}}, 3},
        {{{6, 4}, {6, 4}, {6, 4}, {6, 4}}, 1},
        {{{6000, 5000}, {6000, 5000}, {6000, 5000}, {6000, 5000}}, 2},
        {{{9000, 4}, {6000, 4}, {6000, 4}, {3, 4}}, 3},
        // Too large to be merged.
        {{{6, 4}, {6, 12001}, {6, 4}, {6, 4}}, 3},
        {{{6, 4}, {12003, 4}, {6, 4}, {6, 4}}, 3},
    };
    for (const auto& [groups, calls] : cases) {
        g_framePool.Clear();
        TriangleGroupList list;
        unsigned faces = 0;
        for (const auto& [indices, vertices] : groups) {
            tagTriangleGroup* group = g_framePool.GetTriangleGroup(indices, vertices);
            std::fill_n(group->indices, indices, uint16_t{0});
            list.Append(group);
            faces += indices / 3;
        }
        platform::gl::resetDrawCalls();
        g_nRenderedFaceNum = 0;
        RenderTriangleGroup(graphics::kStreamTexture, list.GetFirst(), 1);
        EXPECT_EQ(platform::gl::drawCalls(), calls);
        EXPECT_EQ(g_nRenderedFaceNum, faces);
    }
}

}  // namespace
}  // namespace ga::model
