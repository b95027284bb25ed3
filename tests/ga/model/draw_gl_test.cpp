// The sample world's models drawn in a scene.
#include "ga/graphics/use_matrices.h"
#include "platform/files.h"
#include "tests/support/bytes.h"
#include "tests/support/model_stage.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace ga::model {
namespace {

using platform::gl::Image;

// Draws rows of actors and judges the picture by counting pixels. The equal parts in drawn() match
// the places that row() gives out, so with the same count each part shows one actor.
class ModelDrawTest : public ModelStageTest {
protected:
    // All models of one kind side by side, on equal parts of the screen.
    std::vector<Actor> row(int count, unsigned model)
    {
        std::vector<Actor> actors(count);
        for (int i = 0; i < count; ++i) {
            actors[i].model = model;
            // Each actor stands in the middle of its part: four of them are at -1.275, -0.425,
            // 0.425 and 1.275, and a single one is at 0.
            actors[i].x = kWidth * (static_cast<float>(i) + 0.5f) / static_cast<float>(count) - kWidth / 2;
        }
        return actors;
    }

    // How many pixels aren't black in each of these equal parts of the screen.
    std::vector<int> drawn(int parts)
    {
        const Image image = pixels();
        std::vector<int> counts(parts);
        for (int i = 0; i < image.width * image.height; ++i) {
            const uint8_t* pixel = &image.pixels[4 * static_cast<size_t>(i)];
            // Evaluated from left to right: the column times the number of parts, divided by the
            // width. Multiplying first keeps the integer division from giving 0 throughout, and
            // the last column still falls into the last part.
            counts[i % image.width * parts / image.width] += pixel[0] + pixel[1] + pixel[2] > 0;
        }
        return counts;
    }

    static constexpr float kWidth = 3.4f;  // of the screen at the actors' distance
};

// Pixels that clearly differ.
int different(const Image& a, const Image& b)
{
    // Only the first of a pixel's four bytes is compared, and both images must have the same size.
    int count = 0;
    for (size_t i = 0; i < a.pixels.size(); i += 4)
        count += std::abs(a.pixels[i] - b.pixels[i]) > 40;
    return count;
}

// A square full of little triangles that look along the x axis, in place of a sword.
Bytes largeMesh()
{
    constexpr uint16_t kSide = 70;
    Bytes mesh;
    // The record holds 71 * 71 = 5041 vertices for 70 * 70 squares. Each count must match the data
    // after it, and the integer types decide how many bytes are written.
    mesh.add(uint16_t{1}).text("sword").add(uint32_t{(kSide + 1) * (kSide + 1)});
    for (uint16_t i = 0; i < (kSide + 1) * (kSide + 1); ++i)
        mesh.add(float16(0), float16(i / (kSide + 1) / 100.0f + 0.5f),
                 float16(i % (kSide + 1) / 100.0f - 0.35f), std::array<uint8_t, 9>{});
    // The add() call is evaluated before the arguments of resize(), so the size read there already
    // includes the count just written. Two bytes follow for each vertex.
    mesh.add(uint32_t{(kSide + 1) * (kSide + 1)})
        .data.resize(mesh.data.size() + 2 * (kSide + 1) * (kSide + 1), 160);
    mesh.add(uint32_t{0}, uint32_t{kSide * kSide * 2});
    for (uint16_t y = 0; y < kSide; ++y)
        for (uint16_t x = 0; x < kSide; ++x) {
            const uint16_t a = y * (kSide + 1) + x, b = a + 1, c = a + kSide + 1, d = c + 1;
            // Two triangles for each square, 9800 in all, and each lists its three corners twice.
            mesh.add(std::array{a, b, c, a, b, c}, std::array{b, d, c, b, d, c});
        }
    return mesh;
}

TEST_F(ModelDrawTest, ShowsEveryInstanceOfALargeModel)
{
    const TempFolder folder;
    std::filesystem::copy(sourcePath("sample/model"), folder.path() + "model",
                          std::filesystem::copy_options::recursive);
    folder.write("model/sword/sword.model.sword.mesh", largeMesh().chars());
    // The changed copy comes first, so its sword is found before the one in the sample folder.
    platform::files::setSearchPaths({folder.path(), sourcePath("sample/")});
    auto actors = row(4, kSword);
    frame(16, actors);
    EXPECT_THAT(drawn(4), testing::Each(testing::Gt(8000)));
    // All four instances count, 39,200 triangles together.
    EXPECT_EQ(models().GetRenderTotalModelFaceNum(), 4 * 9800u);
}

TEST_F(ModelDrawTest, LooksTheSameAfterTheSurfaceWasLost)
{
    auto actors = row(3, kTraveller);
    // 50 frames of 16 add up to 800, enough for particles and ribbons to appear, so that these too
    // have to survive the loss.
    for (int i = 0; i < 50; ++i)
        frame(16, actors);
    const auto before = pixels();
    EXPECT_THAT(drawn(3), testing::Each(testing::Gt(5000)));
    EXPECT_GT(models().GetTotalParticleNum(), 5u);
    loseSurface();
    // A frame of 0 lets no time pass, so animation and particles stay where they were.
    frame(0, actors);
    EXPECT_LT(different(pixels(), before), 20);  // the ribbons have got one segment more
}

TEST_F(ModelDrawTest, OutlinesStandBehindTheModel)
{
    camera_.SetPosition(0, 1.4f, -4);
    auto actors = row(1, kTraveller);
    frame(16, actors);
    const Image plain = pixels();
    // Must stay alive during RenderOutLine. That call draws onto the finished frame, without a new
    // one, so both pictures show the same pose.
    const graphics::UseMatrices matrices(*camera_.GetProjMatrix(), *camera_.GetViewMatrix());
    models().GetModel(kTraveller)->RenderOutLine(&actors[0].info, 0xFF0000FF, 0.01f);
    const Image outlined = pixels();
    int before = 0, behind = 0;
    for (size_t i = 0; i < plain.pixels.size(); i += 4) {
        const bool isRed = outlined.pixels[i] == 255 && outlined.pixels[i + 1] + outlined.pixels[i + 2] == 0;
        (plain.pixels[i + 2] ? before : behind) += isRed;
    }
    EXPECT_GT(behind, 500);
    EXPECT_LT(before, behind);
}

TEST_F(ModelDrawTest, MirroredModelsAreNotInsideOut)
{
    // The single actor stands at x = 0, so mirroring it equals mirroring the picture. If the
    // culled side weren't switched along with it, the inner faces would show and the pictures
    // would differ.
    const auto picture = [this](bool mirrored) {
        auto actors = row(1, kTraveller);
        actors[0].mirrored = mirrored;
        frame(16, actors);
        return pixels();
    };
    const Image plain = picture(false);
    Image mirrored = picture(true);
    // Whole pixels are reversed as 32-bit values; going by bytes would swap the colour channels
    // too.
    auto* pixels = reinterpret_cast<uint32_t*>(mirrored.pixels.data());
    for (int y = 0; y < mirrored.height; ++y)
        std::reverse(pixels + y * mirrored.width, pixels + (y + 1) * mirrored.width);
    EXPECT_LT(different(plain, mirrored), 50);
}

}  // namespace
}  // namespace ga::model
