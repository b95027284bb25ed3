// A picture to press: it has an image for each state, a text, and grows under the finger.
#pragma once

#include "ga/ui/label.h"
#include "ga/ui/picture.h"

namespace ga::ui {

class Icon : public Picture {
public:
    Icon();

    // Shows its image for something chosen in place of the normal one.
    void SetCheck(bool check) { checked_ = check; }
    // Alternates between its normal and its hover image.
    void SetBlink(bool blink) { blink_ = blink; }
    // How long each of the two shows, ms.
    void SetBlinkDelay(unsigned delay) { blinkDelay_ = delay; }

    void Render() override;

private:
    int currentPiece() const;

    Label label_;
    bool checked_ = false;
    bool blink_ = false;
    unsigned blinkDelay_ = 600;
};

}  // namespace ga::ui
