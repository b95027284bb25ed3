// A box to tick, with its text to the right of its rectangle.
#pragma once

#include "ga/ui/control.h"
#include "ga/ui/label.h"

namespace ga::ui {

class CheckBox : public Control {
public:
    CheckBox();

    void SetCheck(bool check) { checked_ = check; }
    bool GetCheck() const { return checked_; }

    // A touch ticks it at once; the click comes when the finger leaves.
    bool TouchBegan(const platform::Touch& touch) override;
    void Render() override;

private:
    Label label_;
    bool checked_ = false;
};

}  // namespace ga::ui
