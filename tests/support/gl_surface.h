// A GL surface for tests that draw. Derive a fixture from GlTest, draw, and look at pixels().
#pragma once

#include <gtest/gtest.h>

#include <memory>

#include "host/surface.h"
#include "host/temp_folder.h"
#include "platform/gl/image.h"

class GlTest : public testing::Test {
protected:
    // A fresh surface of this size, view and GL state set up, one design unit a pixel.
    explicit GlTest(int width = 640, int height = 480);
    ~GlTest() override;

    // The whole surface, rows from the top.
    platform::gl::Image pixels();
    // One pixel as 0xAARRGGBB; x and y in pixels from the lower left corner.
    uint32_t pixel(int x, int y);
    // Drops the GL context and brings everything back, as the frame loop does.
    void loseSurface();

    std::unique_ptr<host::Surface> surface_;

private:
    const host::TempFolder unpacked_;  // fonts, unless a test has a folder of its own
};
