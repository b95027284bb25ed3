/*
 * Draws the same seeded scenes with and without a live MergeQuads object and demands equal pixels
 * from fewer draw calls. The fixture fills three textures with noise, drawSomething() turns random
 * numbers into one drawing, and draw() builds a whole picture from a seed. The call counter keeps
 * its value after draw() returns, so a test has to read it before the next picture resets it. A
 * second test fixes the number of calls for a regular layout of panels.
 */
#include <optional>
#include <random>

#include "ga/graphics/quad_merge.h"
#include "ga/graphics/texture.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/state.h"
#include "tests/support/gl_surface.h"

using namespace ga::graphics;
namespace gl = platform::gl;

namespace {

class QuadMergeTest : public GlTest {
protected:
    QuadMergeTest() : GlTest(320, 240)
    {
        for (uint32_t& word : noise_)
            word = static_cast<uint32_t>(random_());
        const auto* bytes = reinterpret_cast<const uint8_t*>(noise_.data());
        for (unsigned& texture : textures_) {
            texture = CreateTexture(16, 16, gl::PixelFormat::Rgba8888);
            // The handle shifts the window into the noise by that many words, so the textures
            // differ. The 16 spare words at the end of noise_ cover handles up to 16.
            GetTexture(texture)->update({bytes + 4 * texture, 16 * 16 * 4});
        }
    }
    ~QuadMergeTest() override { DeleteAllTextures(); }

    // Draws one thing of a random kind at a random place. The same seed draws the same.
    void drawSomething(std::minstd_rand& random)
    {
        const auto upTo = [&random](int limit) {
            return static_cast<float>(random() % static_cast<unsigned>(limit));
        };
        const float x = upTo(340) - 20, y = upTo(260) - 20, w = upTo(60), h = upTo(40);
        // minstd_rand stays below 2^31, so with this bit set the top byte lies between 0x40 and
        // 0x7F. Quads are then visible but translucent, and a wrong drawing order changes the
        // pixels.
        const unsigned colour = static_cast<unsigned>(random()) | 0x40000000,
                       texture = textures_[random() % 3];
        // Half of the draws fall to the default case, which gives plain quads a chance to follow
        // one another. Cases 3 to 7 change some state and must put it back, or later things would
        // be drawn differently.
        switch (random() % 16) {
            case 0:
                return RenderSolidQuad(x, y, w, h, colour);
            case 1:
                return RenderWireQuad(x, y, w, h, colour);
            case 2:
                return RenderTexture(x, y, w, h, colour, texture, true);
            case 3:
                BeginSelfAlphaBlendMode(GL_ONE, GL_ZERO);
                RenderTexture(x, y, w, h, colour, texture);
                return EndSelfAlphaBlendMode();
            case 4:
                SetCurrentUIBrightAdd(-0.5f);
                RenderTexture(x, y, w, h, colour, texture);
                return SetCurrentUIBrightAdd(0);
            case 5:
                BeginUIQuad(texture, true);
                SendUIQuadToCacheUVAnim(x, y, w, h, nullptr, colour, 0.5f, 0, 2, 2);
                return EndUIQuad();
            case 6: {
                const RECTF clip = {20, 200, 30, 100};
                BeginClipRectRender(&clip, 1);
                RenderTexture(x, y, w, h, colour, texture);
                return EndClipRectRender();
            }
            case 7:
                gl::pushMatrix();
                gl::multiplyMatrix({0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 1, 0, 30, 40, 0, 1});
                RenderTexture(x, y, w, h, colour, texture);
                return gl::popMatrix();
            default:
                return RenderTextureRotation(x, y, w, h, colour, texture, upTo(2) * 30);
        }
    }

    std::vector<uint8_t> draw(unsigned seed, int things, bool merged)
    {
        ClearColor(0, 0, 0, 1);
        gl::resetDrawCalls();
        std::minstd_rand random(seed);
        {
            // The inner block ends the merge before the pixels are read below.
            std::optional<MergeQuads> merge;
            if (merged)
                merge.emplace();
            for (int i = 0; i < things; ++i)
                drawSomething(random);
        }
        return pixels().pixels;
    }

    std::minstd_rand random_{1};
    std::array<uint32_t, 16 * 16 + 16> noise_;
    std::array<unsigned, 3> textures_;
};

TEST_F(QuadMergeTest, ShowsTheSameWithFewerCalls)
{
    unsigned calls[2] = {};
    for (unsigned seed = 1; seed <= 40; ++seed) {
        const auto expected = draw(seed, 60, false);
        calls[0] += gl::drawCalls();
        ASSERT_EQ(draw(seed, 60, true), expected) << "seed " << seed;
        calls[1] += gl::drawCalls();
    }
    // The sums over all seeds are compared, so a single scene may gain nothing from merging.
    EXPECT_LT(calls[1], calls[0]);
}

TEST_F(QuadMergeTest, AScreenOfPanelsWithContentTakesACallAKind)
{
    gl::resetDrawCalls();
    {
        const MergeQuads merge;
        RenderTexture(0, 0, 320, 240, ~0u, textures_[0]);
        // Five columns of 64 by ten rows of 24 fill the surface without overlap, and the content
        // stays within its own panel. No panel covers earlier content, so all 51 quads of the
        // first texture can go before the 50 of the second: two calls.
        for (int i = 0; i < 50; ++i) {
            const float x = static_cast<float>(i % 5 * 64), y = static_cast<float>(i / 5 * 24);
            RenderTexture(x, y, 64, 24, ~0u, textures_[0]);
            RenderTexture(x + 8, y + 4, 40, 16, ~0u, textures_[1]);
        }
    }
    EXPECT_EQ(gl::drawCalls(), 2);
}

}  // namespace
