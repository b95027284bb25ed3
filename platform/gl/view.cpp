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

void View::setDesignResolution(Size units, ResolutionPolicy policy)
{
    design_ = units;
    policy_ = policy;
    update();
}

void View::update()
{
    if (isEmpty(design_) || isEmpty(frame_)) {
        scaleX_ = scaleY_ = 1;
        viewport_ = {0, 0, rounded(frame_.width), rounded(frame_.height)};
        return;
    }
    scaleX_ = frame_.width / design_.width;
    scaleY_ = frame_.height / design_.height;
    if (policy_ == ResolutionPolicy::NoBorder)
        scaleX_ = scaleY_ = std::max(scaleX_, scaleY_);
    else if (policy_ == ResolutionPolicy::ShowAll)
        scaleX_ = scaleY_ = std::min(scaleX_, scaleY_);

    const float width = design_.width * scaleX_;
    const float height = design_.height * scaleY_;
    viewport_ = {rounded((frame_.width - width) / 2), rounded((frame_.height - height) / 2), rounded(width),
                 rounded(height)};
}

Point View::visibleOrigin() const
{
    return {std::max(0, -viewport_.x) / scaleX_, std::max(0, -viewport_.y) / scaleY_};
}

Size View::visibleSize() const
{
    return {std::min(frame_.width, static_cast<float>(viewport_.width)) / scaleX_,
            std::min(frame_.height, static_cast<float>(viewport_.height)) / scaleY_};
}

Point View::toDesign(Point pixel) const
{
    return {(pixel.x - viewport_.x) / scaleX_, (frame_.height - pixel.y - viewport_.y) / scaleY_};
}

Point View::toPixel(Point design) const
{
    return {design.x * scaleX_ + viewport_.x, frame_.height - (design.y * scaleY_ + viewport_.y)};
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
