// What icons and images share: one image of an image set, stretched over the window.
#pragma once

#include "ga/ui/press_control.h"

namespace ga::ui {

class Picture : public PressControl {
public:
    // Shows another group of the image set; false, and nothing changes, when the set lacks it.
    virtual bool SetImageRectSet(std::string_view group);
    // Mirrors the image.
    void SetFlip(bool x, bool y) { flipX_ = x, flipY_ = y; }
    // On top of the background image colour.
    void SetColor(uint32_t colour) { colour_ = colour; }

protected:
    using PressControl::PressControl;

    // Without an image group or a font there is nothing to see.
    bool HasPicture() const;
    void DrawPicture(unsigned image, const RECTF& rect) const;

private:
    uint32_t colour_ = 0xFFFFFFFF;
    bool flipX_ = false;
    bool flipY_ = false;
};

}  // namespace ga::ui
