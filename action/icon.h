// An icon of an image set that moves, turns, fades and blinks.
//
//     ActionIcon icon(3, 12);
//     icon.setPosition({480, 320});
//     icon.runAction(RotateBy::create(1000, 360));
//     ...
//     icon.draw(ga::time::GetTimeElapse());  // in Render
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "action/action.h"
#include "action/types.h"
#include "ga/math/km.h"

namespace action {

// The running actions of an icon. An action that was run is known by its address until it is done.
class ActionManager {
public:
    // Starts it; null does nothing.
    Action* addAction(std::unique_ptr<Action> action, ActionIcon* target);
    // Stopped and deleted.
    void removeAction(const Action* action);
    void removeActionByTag(int tag);
    void removeAllAction() { actions_.clear(); }
    // A paused action keeps its place.
    void pauseAction(const Action* action) { setPaused(action, true); }
    void resumeAction(const Action* action) { setPaused(action, false); }
    void pauseActionByTag(int tag) { setPausedByTag(tag, true); }
    void resumeActionByTag(int tag) { setPausedByTag(tag, false); }
    void update(float time);

private:
    template <class Condition>
    void removeIf(Condition condition);
    void setPaused(const Action* action, bool paused);
    void setPausedByTag(int tag, bool paused);

    std::vector<std::unique_ptr<Action>> actions_;
};

class ActionIcon {
public:
    ActionIcon(unsigned imageSet, unsigned icon);
    ActionIcon(const ActionIcon&) = delete;

    // Actions go on by this time, in the unit of their durations.
    void draw(float time);
    void update(float time) { actions_.update(time); }

    Action* runAction(std::unique_ptr<Action> action) { return actions_.addAction(std::move(action), this); }
    ActionManager& getActions() { return actions_; }

    // Where the anchor point is: a point of the icon, from (0, 0) at its lower left to (1, 1).
    kmVec2 getPosition() const { return position_; }
    void setPosition(kmVec2 position) { position_ = position; }
    kmVec2 getAnchorPoint() const { return anchor_; }
    void setAnchorPoint(kmVec2 anchor) { anchor_ = anchor; }
    // Of the image.
    Size getContentSize() const { return size_; }

    float getScaleX() const { return scale_.x; }
    float getScaleY() const { return scale_.y; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y) { scale_ = {x, y}; }

    // Degrees, clockwise. The skew is kept for actions, but not drawn.
    float getRotation() const { return rotation_; }
    float getRotationSkewY() const { return skewY_; }
    void setRotation(float angle) { setRotation(angle, angle); }
    void setRotation(float angle, float skewY) { rotation_ = angle, skewY_ = skewY; }

    bool isVisible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }
    Color3B getColor3B() const { return color_; }
    void setColor3B(Color3B color) { color_ = color; }
    uint8_t getOpacity() const { return opacity_; }
    void setOpacity(uint8_t opacity) { opacity_ = opacity; }

private:
    unsigned imageSet_;
    unsigned icon_;
    Size size_;
    kmVec2 position_ = {0, 0};
    kmVec2 anchor_ = {0, 0};
    kmVec2 scale_ = {1, 1};
    float rotation_ = 0;
    float skewY_ = 0;
    bool visible_ = true;
    uint8_t opacity_ = 255;
    Color3B color_ = Color3B::WHITE;
    ActionManager actions_;
};

}  // namespace action
