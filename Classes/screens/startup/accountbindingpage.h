// Asks a guest whether he wants an account, or only to see his number.
#pragma once

#include "ga/ui/dialog.h"

class CAccountBindingPage : public ga::ui::Dialog {
public:
    bool Create(const char* file) override;
    using Dialog::Open;
    void Open() override;
    void HandleInput() override;
    void Render() override;
};
