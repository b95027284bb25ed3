// Makes an account for a guest who plays already.
#pragma once

#include <array>

#include "Classes/kit/hinted_box.h"
#include "ga/ui/dialog.h"

class CBindNewAccountPage : public ga::ui::Dialog {
public:
    bool Create(const char* file) override;
    using Dialog::Open;
    void Open() override;
    void HandleInput() override;
    void Render() override;

private:
    void clear();
    void bind();

    enum { ACCOUNT, PASSWORD, PASSWORD_AGAIN, BOXES };
    std::array<HintedBox, BOXES> m_boxes;
};
