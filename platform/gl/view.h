// The drawing surface: its size in pixels, and the design units that the game draws and touches in.
#pragma once

#include "platform/types.h"

namespace platform::gl {

struct PixelRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

// Design units have their origin at the lower left corner, y upward. All of the design area is shown, with
// bars where the surface is longer. Until a design resolution is set, one is a pixel.
class View {
public:
    void setFrameSize(Size pixels);
    Size frameSize() const { return frame_; }

    void setDesignResolution(Size units);
    Size designSize() const;

    // Pixels per design unit.
    float scale() const { return scale_; }
    // Where the design area lies on the surface, in pixels from the lower left corner.
    PixelRect viewport() const { return viewport_; }

    // Pixels from the upper left corner to design units, and back.
    Point toDesign(Point pixel) const;
    Point toPixel(Point design) const;

    // Makes GL draw to the whole design area.
    void applyViewport() const;

private:
    void update();

    Size frame_;
    Size design_;
    float scale_ = 1;
    PixelRect viewport_;
};

View& view();

}  // namespace platform::gl
