// The player waits for an opponent.
#pragma once

#include "Classes/screens/kit/model_stage.h"
#include "Classes/screens/kit/page.h"

class COnLineTheArenaPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void DrawUnder() override;

    RolePose m_pose;
};
