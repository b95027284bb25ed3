// Where a guest finds his number.
#pragma once

#include "Classes/kit/hinted_box.h"
#include "ga/ui/dialog.h"

class CVisitorIDPage : public ga::ui::Dialog {
public:
    bool Create(const char* file) override;
    using Dialog::Open;
    void Open() override;
    void HandleInput() override;
    void Render() override;

private:
    HintedBox m_id;
    HintedBox m_password;
};
