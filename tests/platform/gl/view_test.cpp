#include "platform/gl/view.h"

#include <gtest/gtest.h>

using namespace platform;
using namespace platform::gl;

TEST(View, LaysTheDesignAreaOutByPolicy)
{
    struct Case {
        const char* name;
        Size frame, design;
        ResolutionPolicy policy;
        PixelRect viewport;
        Point scale, origin;
        Size visible;
    };
    using enum ResolutionPolicy;
    const Case cases[] = {
        {"same size", {960, 640}, {960, 640}, ShowAll, {0, 0, 960, 640}, {1, 1}, {0, 0}, {960, 640}},
        {"stretched", {1920, 640}, {960, 640}, ExactFit, {0, 0, 1920, 640}, {2, 1}, {0, 0}, {960, 640}},
        {"bars beside", {2000, 1280}, {960, 640}, ShowAll, {40, 0, 1920, 1280}, {2, 2}, {0, 0}, {960, 640}},
        {"bars above", {960, 740}, {960, 640}, ShowAll, {0, 50, 960, 640}, {1, 1}, {0, 0}, {960, 640}},
        {"cut above", {1920, 1000}, {960, 640}, NoBorder, {0, -140, 1920, 1280}, {2, 2}, {0, 70}, {960, 500}},
        {"cut beside", {900, 640}, {960, 640}, NoBorder, {-30, 0, 960, 640}, {1, 1}, {30, 0}, {900, 640}},
        {"no design yet", {800, 600}, {0, 0}, ShowAll, {0, 0, 800, 600}, {1, 1}, {0, 0}, {800, 600}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        View view;
        view.setDesignResolution(c.design, c.policy);
        view.setFrameSize(c.frame);
        const PixelRect viewport = view.viewport();
        EXPECT_EQ(viewport.x, c.viewport.x);
        EXPECT_EQ(viewport.y, c.viewport.y);
        EXPECT_EQ(viewport.width, c.viewport.width);
        EXPECT_EQ(viewport.height, c.viewport.height);
        EXPECT_EQ((Point{view.scaleX(), view.scaleY()}), c.scale);
        EXPECT_EQ(view.visibleOrigin(), c.origin);
        EXPECT_EQ(view.visibleSize(), c.visible);

        // The surface's upper left corner is the visible area's, unless there are bars.
        const Point corner = view.toDesign({0, 0});
        EXPECT_EQ(corner.x, c.origin.x - std::max(0, viewport.x) / c.scale.x);
        EXPECT_EQ(corner.y, c.origin.y + c.visible.height + std::max(0, viewport.y) / c.scale.y);
        EXPECT_EQ(view.toPixel(view.toDesign({120, 60})), (Point{120, 60}));
    }
}
