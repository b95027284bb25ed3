// What is one drawn model's own: where it stands, its place in its animation, its ribbon trails. Actors,
// effects and screens own one for each model they draw; the model itself is shared and holds no time.
#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "ga/math/km.h"

namespace ga::model {

class FxRibbonContainer;

// Places of a figure that things can be fastened to; a model names the joint of each.
enum ATTACHPOINT {
    attach_point_head,
    attach_point_neck,
    attach_point_shoulder_left,
    attach_point_shoulder_right,
    attach_point_back_grip0,
    attach_point_back_grip1,
    attach_point_back_grip2,
    attach_point_back_grip3,
    attach_point_back_grip4,
    attach_point_waist_grip0,
    attach_point_waist_grip1,
    attach_point_chest,
    attach_point_hand_left_hold,
    attach_point_hand_right_hold,
    attach_point_hand_left_inverthold,
    attach_point_hand_right_inverthold,
    attach_point_hand_left_wear,
    attach_point_hand_right_wear,
    attach_point_hand_left_grip,
    attach_point_hand_right_grip,
    attach_point_foot_left,
    attach_point_foot_right,
    attach_point_down,
    attach_point_nums,
};

inline constexpr unsigned kMaxParticleEmitters = 16;

// Times and durations are milliseconds. Fill the matrices and advance the animation, then have the model
// build its frame.
struct tagAnimInfo {
    tagAnimInfo();
    ~tagAnimInfo();
    // A copy gets ribbon trails of its own, and no view matrix.
    tagAnimInfo(const tagAnimInfo& other);
    tagAnimInfo& operator=(const tagAnimInfo& other);

    float m_fFactor = 1;
    kmMat4 m_matWorld;
    kmMat4 m_matView;
    kmMat4 m_matBillboardY;
    kmMat4 m_matBillboardZ;

    uint32_t m_nAnimIndex = 0;
    uint32_t m_nAnimTime = 0;
    // How often the animation has started anew.
    uint32_t m_nPlayCount = 0;
    uint32_t m_nAnimDuration = 1000;

    // While blending, the pose passes from the previous animation, held at its time, to the current one.
    uint32_t m_nPrevAnimIndex = 0;
    uint32_t m_nPrevAnimTime = 0;
    uint32_t m_nPrevAnimDuration = 1000;
    uint32_t m_bBlending = 0;
    uint32_t m_nBlendElapsed = 0;
    uint32_t m_nBlendDuration = 0;
    uint32_t m_nReserved = 0;

    std::unique_ptr<FxRibbonContainer> m_pRibbons;
    // Brightness of the opaque parts.
    float m_fColorScale = 1;
    // The part of a particle that each emitter still owes.
    std::array<float, kMaxParticleEmitters> m_fEmitRemain{};
};

// When an animation that has reached its duration starts anew.
enum class AnimRestart {
    AfterEnd,  // in the frame after the one that passed the end: actors, effects, most screens
    AtEnd,     // in the frame that reaches the end: models drawn into the UI
};

void AdvanceAnimation(tagAnimInfo& info, uint32_t elapsed, AnimRestart restart = AnimRestart::AfterEnd);

}  // namespace ga::model
