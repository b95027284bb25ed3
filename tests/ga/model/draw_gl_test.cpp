// The sample world's models drawn in a scene.
#include "tests/support/model_stage.h"

namespace {

// How many pixels of columns `left` to `right` aren't black.
int drawn(const platform::gl::Image& image, int left, int right)
{
    int count = 0;
    for (int y = 0; y < image.height; ++y)
        for (int x = left; x < right; ++x) {
            const uint8_t* pixel = &image.pixels[4 * (static_cast<size_t>(y) * image.width + x)];
            count += pixel[0] + pixel[1] + pixel[2] > 0;
        }
    return count;
}

}  // namespace

TEST_F(ModelStageTest, ShowsEveryInstanceOfAModel)
{
    std::vector<Actor> actors(5);
    for (size_t i = 0; i < actors.size(); ++i)
        actors[i].x = -1.2f + 0.6f * static_cast<float>(i);
    frame(16, actors);
    const auto image = pixels();
    for (int i = 0; i < 5; ++i)
        EXPECT_GT(drawn(image, 128 * i, 128 * (i + 1)), 5000) << i;
}
