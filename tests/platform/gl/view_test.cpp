/*
 * Checks how a design area is fitted into a frame, and how points are converted between surface
 * pixels, counted from the top, and design units, counted from the bottom.
 */
#include "platform/gl/view.h"

#include <gtest/gtest.h>

using namespace platform;
using namespace platform::gl;

TEST(View, ShowsAllOfTheDesignArea)
{
    struct Case {
        const char* name;
        Size frame, design;
        PixelRect viewport;
        float scale;
        Size shown;
    };
    // For the bars beside, the scale is min(2000 / 960, 1280 / 640) = 2, so the picture is 1920
    // wide and (2000 - 1920) / 2 = 40 pixels stay free on each side. Without a design size the
    // frame's own size is used.
    const Case cases[] = {
        {"same size", {960, 640}, {960, 640}, {0, 0, 960, 640}, 1, {960, 640}},
        {"bars beside", {2000, 1280}, {960, 640}, {40, 0, 1920, 1280}, 2, {960, 640}},
        {"bars above", {960, 740}, {960, 640}, {0, 50, 960, 640}, 1, {960, 640}},
        {"no design yet", {800, 600}, {0, 0}, {0, 0, 800, 600}, 1, {800, 600}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        View view;
        view.setDesignResolution(c.design);
        view.setFrameSize(c.frame);
        const PixelRect viewport = view.viewport();
        EXPECT_EQ(viewport.x, c.viewport.x);
        EXPECT_EQ(viewport.y, c.viewport.y);
        EXPECT_EQ(viewport.width, c.viewport.width);
        EXPECT_EQ(viewport.height, c.viewport.height);
        EXPECT_EQ(view.scale(), c.scale);
        EXPECT_EQ(view.designSize(), c.shown);

        // The surface's upper left corner is the design area's, unless there are bars.
        const Point corner = view.toDesign({0, 0});
        EXPECT_EQ(corner.x, -viewport.x / c.scale);
        // With bars above, the corner lies outside the design area, at 640 + 50 / 1 = 690.
        EXPECT_EQ(corner.y, c.shown.height + viewport.y / c.scale);
        EXPECT_EQ(view.toPixel(view.toDesign({120, 60})), (Point{120, 60}));
    }
}
