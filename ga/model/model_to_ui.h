// An animated 3D model in a rectangle of the UI: role previews, rewards, glows around buttons. A screen keeps
// one for each model it shows and calls Render from its own.
#pragma once

#include <cstdint>

#include "ga/model/anim_info.h"
#include "ga/types.h"

namespace ga::model {

// Each has a render world of its own, so that its particles show nowhere else; copies share it.
class RenderModelToUI {
public:
    RenderModelToUI() { info_.m_nAnimDuration = 0; }

    // Width and height are how many units of the model fill the rectangle.
    void SetModelInfo(unsigned id, float width, float height);
    void SetRenderRect(const RECTF* rect) { rect_ = *rect; }
    // How far the camera stands away.
    void SetLookPosX(float distance) { lookDistance_ = distance; }

    // While off, the animation stands still.
    void EnableAnim(bool enable) { animates_ = enable; }
    void ResetAnimInfo();
    void JumpToFrameTime(unsigned ms) { info_.m_nAnimTime = ms; }
    unsigned GetCurAnimElapse() const { return info_.m_nAnimTime; }
    // How often the animation has ended and started anew.
    unsigned GetAnimPlayCount() const { return info_.m_nPlayCount; }

    // As those of Model: all groups, or one.
    void ShowGroup(bool shown, unsigned subset, unsigned level);
    void ShowGroup(bool shown, unsigned group, unsigned subset, unsigned level);

    // Draws the model's first animation and advances it. Without a rectangle it takes the last one. The model
    // is stretched as the rectangle is compared to `reference`, by default the design area.
    void Render(const RECTF* rect = nullptr, const RECTF* reference = nullptr);

    unsigned GetModelID() const { return modelId_; }
    float GetProjectionWidth() const { return projectionWidth_; }
    float GetProjectionHeight() const { return projectionHeight_; }

    float scaleX = 1;
    float scaleY = 1;
    // How far the model is moved to the right and down, in its own units.
    float centerX = 0;
    float centerY = 0;
    // About the vertical axis, in degrees.
    float rotationY = 0;
    // Of parts without colours of their own; R, G, B, A in memory.
    uint32_t color = 0xFFFFFFFF;

private:
    void Animate(const class Model& model);

    inline static uint32_t m_worldID = 5000;

    uint32_t modelId_ = 0;
    uint32_t world_ = ++m_worldID;
    RECTF rect_;
    float projectionWidth_ = 0;
    float projectionHeight_ = 0;
    float lookDistance_ = 20;
    bool animates_ = true;
    tagAnimInfo info_;
};

}  // namespace ga::model
