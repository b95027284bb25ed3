// The drawing surface: its size in pixels, and the design units that the game draws and touches in.
#pragma once

#include "platform/types.h"

namespace platform::gl {

enum class ResolutionPolicy {
    ExactFit,  // stretched to the surface
    NoBorder,  // fills the surface, cut where it is longer
    ShowAll,   // all visible, bars where the surface is longer
};

struct PixelRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

// Design units have their origin at the lower left corner, y upward. Until a design resolution is set, one is
// a pixel.
class View {
public:
    void setFrameSize(Size pixels);
    Size frameSize() const { return frame_; }

    void setDesignResolution(Size units, ResolutionPolicy policy);
    Size designSize() const { return design_; }
    ResolutionPolicy policy() const { return policy_; }

    // Pixels per design unit.
    float scaleX() const { return scaleX_; }
    float scaleY() const { return scaleY_; }
    // Where the design area lies on the surface, in pixels from the lower left corner.
    PixelRect viewport() const { return viewport_; }
    // The part of the design area that can be seen.
    Point visibleOrigin() const;
    Size visibleSize() const;

    // Pixels from the upper left corner to design units, and back.
    Point toDesign(Point pixel) const;
    Point toPixel(Point design) const;

    // Makes GL draw to the whole design area.
    void applyViewport() const;

private:
    void update();

    Size frame_;
    Size design_;
    ResolutionPolicy policy_ = ResolutionPolicy::ShowAll;
    float scaleX_ = 1;
    float scaleY_ = 1;
    PixelRect viewport_;
};

View& view();

}  // namespace platform::gl
