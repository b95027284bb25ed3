/*
 * Draws a boss's model seen from above, turned by -90 degrees and tilted by -70, and keeps its
 * pose from call to call.
 */
#include "Classes/screens/modes/bosses/boss_view.h"

#include <utility>

#include "Classes/world/model_drawing.h"
#include "ga/math/transform.h"

void BossView::Draw(unsigned modelId, const RECTF& rect, float scale)
{
    constexpr StageCamera kFromAbove = {.width = 3, .eye = {0, 10, 4}, .world = 20104};
    constexpr float kTurn = -1.5707964f, kTilt = -1.2217305f;  // radians
    // A pose belongs to one model: going from 5 to 7 clears it, 5 again keeps it.
    if (std::exchange(m_modelId, modelId) != modelId)
        m_pose = {};
    kmMat4 moved, tilted;
    m_pose.m_matWorld = *ga::math::MathMatrixTranslation(&moved, 0, 0, 1) *
                        *ga::math::MathMatrixRotationX(&tilted, kTilt) *
                        Placed({scale, scale, scale}, kTurn, {});
    ModelStage(rect, kFromAbove).Draw(modelId, m_pose, "fs000");
}
