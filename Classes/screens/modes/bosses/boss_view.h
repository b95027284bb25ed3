// A boss as the pages of modes show him: from above, playing his idle action.
//
//     m_boss.Draw(model, RectOf(WINDOW));
#pragma once

#include "Classes/kit/model_stage.h"

class BossView {
public:
    void Draw(unsigned modelId, const RECTF& rect, float scale = 0.5f);

private:
    unsigned m_modelId = 0;
    ga::model::tagAnimInfo m_pose;
};
