// A text with a frame that takes no touches, and such frames for screens to draw where they like:
//
//     Static::DrawImageBegin(0);
//     Static::DrawImage(panel, "StaticNormal3");
//     Static::DrawImage(row, chosen ? "StaticNormal7" : "StaticNormal6");
//     Static::DrawImageEnd();
#pragma once

#include <cstdint>
#include <span>

#include "ga/ui/control.h"
#include "ga/ui/frame.h"
#include "ga/ui/label.h"

namespace ga::ui {

class Static : public Control {
public:
    Static();

    void Render() override;
    // Frame and text.
    virtual void DrawStaticFrame();
    // Outside the layout editor no touch finds it.
    PointHit PtInWindowRect(POINTF point) const override;

    // The images of a frame style, a group of the image set. Without the set they stay as they are.
    static void QueryStyleImageRectIndex(int imageSet, const char* style,
                                         std::span<uint16_t, FRAME_PIECES> pieces);
    // Frames of one image set between Begin and End, which draws them.
    static void DrawImageBegin(int imageSet);
    static void DrawImage(const RECTF& rect, FramePieces pieces, bool tile = false,
                          unsigned colour = 0xFFFFFFFF);
    static void DrawImage(const RECTF& rect, const char* style, bool tile = false,
                          unsigned colour = 0xFFFFFFFF);
    static void DrawImageEnd();

private:
    Label label_;
};

}  // namespace ga::ui
