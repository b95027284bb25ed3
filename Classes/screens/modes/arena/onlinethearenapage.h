// The player waits for an opponent.
#pragma once

#include "Classes/kit/model_stage.h"
#include "Classes/kit/page.h"

class COnLineTheArenaPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void DrawUnder() override;

    RolePose m_pose;
};
