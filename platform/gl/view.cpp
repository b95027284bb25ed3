/*
 * Fits the design area into the drawing surface at one scale and centres it. Both setters run
 * update, which derives the scale and the viewport that the conversions and applyViewport use.
 * Pixel y counts downward and design y upward, so the conversions flip it against the frame
 * height.
 */
#include "platform/gl/view.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>

namespace platform::gl {

namespace {

bool isEmpty(Size size)
{
    return size.width <= 0 || size.height <= 0;
}

int rounded(float value)
{
    return static_cast<int>(std::lround(value));
}

}  // namespace

void View::setFrameSize(Size pixels)
{
    frame_ = pixels;
    update();
}

void View::setDesignResolution(Size units)
{
    design_ = units;
    update();
}

Size View::designSize() const
{
    return isEmpty(design_) ? frame_ : design_;
}

void View::update()
{
    // Scale 1 keeps the division in toDesign valid until both sizes are known.
    if (isEmpty(design_) || isEmpty(frame_)) {
        scale_ = 1;
        viewport_ = {0, 0, rounded(frame_.width), rounded(frame_.height)};
        return;
    }
    // The tighter side decides. A 1920 x 1080 frame and a 960 x 640 design give min(2, 1.6875), so
    // a viewport of 1620 x 1080 at x 150.
    scale_ = std::min(frame_.width / design_.width, frame_.height / design_.height);
    const float width = design_.width * scale_;
    const float height = design_.height * scale_;
    viewport_ = {rounded((frame_.width - width) / 2), rounded((frame_.height - height) / 2), rounded(width),
                 rounded(height)};
}

Point View::toDesign(Point pixel) const
{
    return {(pixel.x - viewport_.x) / scale_, (frame_.height - pixel.y - viewport_.y) / scale_};
}

Point View::toPixel(Point design) const
{
    return {design.x * scale_ + viewport_.x, frame_.height - (design.y * scale_ + viewport_.y)};
}

void View::applyViewport() const
{
    glViewport(viewport_.x, viewport_.y, viewport_.width, viewport_.height);
}

View& view()
{
    static View view;
    return view;
}

}  // namespace platform::gl
