// What an icon can do over a time, one after the other, side by side and again and again.
//
//     icon.runAction(Sequence::create(MoveTo::create(300, kmVec2(480, 320)), FadeOut::create(200)));
//
// The first argument of `create` is the duration. A kind that ends in "To" names the state at its end, one
// that ends in "By" the way from the start. Movements add up: several can run on one icon.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "action/action.h"
#include "action/types.h"
#include "ga/math/km.h"

namespace action {

class DelayTime : public Kind<DelayTime> {
public:
    using Kind::Kind;
    std::unique_ptr<Action> reverse() const override { return clone(); }
    void update(float) override {}
};

// Does nothing and is done at once.
class ExtraAction : public Kind<ExtraAction> {
public:
    ExtraAction() : Kind(0) {}
    std::unique_ptr<Action> reverse() const override { return clone(); }
    bool isDone() const override { return true; }
    void update(float) override {}
};

// --- Place

// A way from where the icon is at the start.
class Movement : public Action {
public:
    using Action::Action;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) final;

protected:
    virtual kmVec2 offsetAt(float progress) const = 0;
    kmVec2 getStart() const { return start_; }

private:
    kmVec2 start_ = {0, 0};
    kmVec2 previous_ = {0, 0};  // where it left the icon
};

class MoveBy : public Kind<MoveBy, Movement> {
public:
    MoveBy(float duration, kmVec2 delta) : Kind(duration), delta_(delta) {}
    std::unique_ptr<Action> reverse() const override { return create(getDuration(), -delta_); }

protected:
    kmVec2 offsetAt(float progress) const override { return delta_ * progress; }
    kmVec2 delta_;
};

class MoveTo : public Kind<MoveTo, MoveBy> {
public:
    MoveTo(float duration, kmVec2 end) : Kind(duration, kmVec2(0, 0)), end_(end) {}
    void startWithTarget(ActionIcon* target) override;

private:
    kmVec2 end_;
};

class JumpBy : public Kind<JumpBy, Movement> {
public:
    // Null for a negative number of jumps.
    static std::unique_ptr<JumpBy> create(float duration, kmVec2 delta, float height, int jumps);
    JumpBy(float duration, kmVec2 delta, float height, int jumps)
        : Kind(duration), delta_(delta), height_(height), jumps_(jumps)
    {
    }
    std::unique_ptr<Action> reverse() const override;

protected:
    kmVec2 offsetAt(float progress) const override;
    kmVec2 delta_;

private:
    float height_;
    int jumps_;
};

class JumpTo : public Kind<JumpTo, JumpBy> {
public:
    // Null for a negative number of jumps.
    static std::unique_ptr<JumpTo> create(float duration, kmVec2 end, float height, int jumps);
    JumpTo(float duration, kmVec2 end, float height, int jumps)
        : Kind(duration, kmVec2(0, 0), height, jumps), end_(end)
    {
    }
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;

private:
    kmVec2 end_;
};

struct BezierConfig {
    kmVec2 endPosition = {0, 0};
    kmVec2 controlPoint1 = {0, 0};
    kmVec2 controlPoint2 = {0, 0};
};

class BezierBy : public Kind<BezierBy, Movement> {
public:
    BezierBy(float duration, const BezierConfig& curve) : Kind(duration), curve_(curve) {}
    std::unique_ptr<Action> reverse() const override;

protected:
    kmVec2 offsetAt(float progress) const override;
    BezierConfig curve_;
};

class BezierTo : public Kind<BezierTo, BezierBy> {
public:
    BezierTo(float duration, const BezierConfig& curve) : Kind(duration, curve), absolute_(curve) {}
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;

private:
    BezierConfig absolute_;
};

// --- Rotation in degrees, and size

// A turn from how the icon stands at the start.
class Rotation : public Action {
public:
    using Action::Action;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) final;

protected:
    kmVec2 start_ = {0, 0};
    kmVec2 change_ = {0, 0};
};

// The short way round.
class RotateTo : public Kind<RotateTo, Rotation> {
public:
    RotateTo(float duration, float angle) : RotateTo(duration, angle, angle) {}
    RotateTo(float duration, float angleX, float angleY) : Kind(duration), end_(angleX, angleY) {}
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;

private:
    kmVec2 end_;
};

class RotateBy : public Kind<RotateBy, Rotation> {
public:
    RotateBy(float duration, float angle) : RotateBy(duration, angle, angle) {}
    RotateBy(float duration, float angleX, float angleY) : Kind(duration) { change_ = {angleX, angleY}; }
    std::unique_ptr<Action> reverse() const override;
};

class ScaleTo : public Kind<ScaleTo> {
public:
    ScaleTo(float duration, float scale) : ScaleTo(duration, scale, scale) {}
    ScaleTo(float duration, float scaleX, float scaleY) : Kind(duration), end_(scaleX, scaleY) {}
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) override;

protected:
    kmVec2 end_;
    kmVec2 start_ = {0, 0};
    kmVec2 change_ = {0, 0};
};

class ScaleBy : public Kind<ScaleBy, ScaleTo> {
public:
    using Kind::Kind;
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
};

// --- Look

class Blink : public Kind<Blink> {
public:
    // Null for a negative number.
    static std::unique_ptr<Blink> create(float duration, int times);
    Blink(float duration, int times) : Kind(duration), times_(times) {}
    std::unique_ptr<Action> reverse() const override { return clone(); }
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) override;
    void stop() override;

private:
    int times_;
    bool visible_ = true;  // at the start
};

class FadeTo : public Kind<FadeTo> {
public:
    FadeTo(float duration, uint8_t opacity) : Kind(duration), end_(opacity) {}
    FadeTo(const FadeTo& other);
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) override;

protected:
    // A fade back to where another one began, which may not have begun yet.
    FadeTo(float duration, const FadeTo& other) : Kind(duration), end_(0), endFrom_(other.start_) {}

private:
    uint8_t end_;
    std::shared_ptr<uint8_t> start_ = std::make_shared<uint8_t>(0);
    std::shared_ptr<const uint8_t> endFrom_;  // in place of `end_`, when there is one
};

class FadeIn : public Kind<FadeIn, FadeTo> {
public:
    explicit FadeIn(float duration) : Kind(duration, uint8_t{255}) {}
    FadeIn(float duration, const FadeTo& reversed) : Kind(duration, reversed) {}
    std::unique_ptr<Action> reverse() const override;
};

class FadeOut : public Kind<FadeOut, FadeTo> {
public:
    explicit FadeOut(float duration) : Kind(duration, uint8_t{0}) {}
    FadeOut(float duration, const FadeTo& reversed) : Kind(duration, reversed) {}
    std::unique_ptr<Action> reverse() const override;
};

class TintTo : public Kind<TintTo> {
public:
    TintTo(float duration, uint8_t r, uint8_t g, uint8_t b) : Kind(duration), end_{r, g, b} {}
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) override;

private:
    Color3B end_;
    Color3B start_;
};

class TintBy : public Kind<TintBy> {
public:
    TintBy(float duration, short r, short g, short b) : Kind(duration), r_(r), g_(g), b_(b) {}
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) override;

private:
    short r_, g_, b_;
    Color3B start_;
};

// --- Together

// One after the other.
class Sequence : public Action {
public:
    // Null when one of them is null or there is none.
    static std::unique_ptr<Sequence> createWithTwoActions(std::unique_ptr<Action> first,
                                                          std::unique_ptr<Action> second);
    static std::unique_ptr<Sequence> create(std::vector<std::unique_ptr<Action>> actions);
    template <class... Actions>
    static std::unique_ptr<Sequence> create(std::unique_ptr<Actions>... actions)
    {
        std::vector<std::unique_ptr<Action>> all;
        (all.push_back(std::move(actions)), ...);
        return create(std::move(all));
    }

    Sequence(std::unique_ptr<Action> first, std::unique_ptr<Action> second);
    std::unique_ptr<Action> clone() const override;
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) override;
    void stop() override;

private:
    std::unique_ptr<Action> actions_[2];
    float split_ = 0;  // the first one's part of the duration
    int running_ = -1;
};

class Repeat : public Action {
public:
    // Null without an action.
    static std::unique_ptr<Repeat> create(std::unique_ptr<Action> action, unsigned times);
    Repeat(std::unique_ptr<Action> action, unsigned times);
    std::unique_ptr<Action> clone() const override;
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
    void update(float progress) override;
    bool isDone() const override { return done_ == times_; }
    void stop() override;

private:
    std::unique_ptr<Action> action_;
    unsigned times_;
    unsigned done_ = 0;
};

class RepeatForever : public Action {
public:
    // Null without an action.
    static std::unique_ptr<RepeatForever> create(std::unique_ptr<Action> action);
    explicit RepeatForever(std::unique_ptr<Action> action);
    std::unique_ptr<Action> clone() const override;
    std::unique_ptr<Action> reverse() const override;
    void startWithTarget(ActionIcon* target) override;
    void step(float time) override;
    void update(float) override {}
    bool isDone() const override { return false; }
    void stop() override;

private:
    std::unique_ptr<Action> action_;
};

}  // namespace action
