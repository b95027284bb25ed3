// Has the player wait, with a turning wheel and perhaps a text.
#pragma once

#include "ga/ui/dialog.h"

class CWaitingPage : public ga::ui::Dialog {
public:
    using Dialog::Open;
    // Runs the function once the wheel has been seen; it may take long. 0 for no text.
    void Open(void (*work)(), int textId);
    void SetWordText(int textId);

    bool Create(const char* file) override;
    void Close() override;
    void Render() override;
};
