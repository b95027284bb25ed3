// Makes an account for a guest who plays already.
#pragma once

#include <array>

#include "Classes/kit/hinted_box.h"
#include "Classes/kit/page.h"

class CBindNewAccountPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawOver() override;

    void bind();

    enum { ACCOUNT, PASSWORD, PASSWORD_AGAIN, BOXES };
    std::array<HintedBox, BOXES> m_boxes;
};
