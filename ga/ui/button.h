// A button with a text, and frames that look like buttons for screens to draw where they like:
//
//     Button::DrawImageBegin(0);
//     for (const Tab& tab : tabs_)
//         Button::DrawImage(tab.rect, tabPieces_, tab.chosen ? STATUS_PUSHED : STATUS_NORMAL);
//     Button::DrawImageEnd();
#pragma once

#include <cstdint>
#include <span>

#include "ga/ui/frame.h"
#include "ga/ui/label.h"
#include "ga/ui/press_control.h"

namespace ga::ui {

class Button : public PressControl {
public:
    // A frame for each of the four states.
    static constexpr int kPieces = 4 * FRAME_PIECES;
    using Pieces = std::span<const uint16_t, kPieces>;

    Button();

    void Render() override;

    // The images of a button style, a group of the image set. Without the set they stay as they are.
    static void QueryStyleImageRectIndex(int imageSet, const char* style,
                                         std::span<uint16_t, kPieces> pieces);
    // Frames of one image set between Begin and End, which draws them.
    static void DrawImageBegin(int imageSet);
    static void DrawImage(const RECTF& rect, Pieces pieces, CONTROL_STATUS status, bool tile = false,
                          unsigned colour = 0xFFFFFFFF);
    static void DrawImageEnd();
    // A single one, by itself.
    static void DrawImage(const RECTF& rect, int imageSet, const char* style, CONTROL_STATUS status,
                          bool tile = false, unsigned colour = 0xFFFFFFFF);

private:
    Label label_;
};

}  // namespace ga::ui
