// The base of all actions. An action changes an icon over a time: ActionIcon::runAction starts it.
#pragma once

#include <memory>
#include <utility>

namespace action {

class ActionIcon;

class Action {
public:
    // In the unit of the times that ActionIcon::draw is given.
    explicit Action(float duration);
    virtual ~Action() = default;

    // The same action, not yet started.
    virtual std::unique_ptr<Action> clone() const = 0;
    // The way back; null, with a line in the log, for an action that has none.
    virtual std::unique_ptr<Action> reverse() const = 0;

    virtual void startWithTarget(ActionIcon* target);
    // Goes on by a time. The first step after the start shows the start itself.
    virtual void step(float time);
    // Shows the state at a part of the duration, 0 to 1.
    virtual void update(float progress) = 0;
    virtual bool isDone() const { return elapsed_ >= duration_; }
    virtual void stop() { target_ = nullptr; }

    float getDuration() const { return duration_; }
    float getElapsed() const { return elapsed_; }
    // A number to pause, resume and remove actions by.
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    bool isPaused() const { return paused_; }
    void setPaused(bool paused) { paused_ = paused; }

protected:
    Action(const Action&) = default;
    // Null unless it runs.
    ActionIcon* target() const { return target_; }

private:
    float duration_;
    float elapsed_ = 0;
    bool started_ = false;
    bool paused_ = true;
    int tag_ = -1;
    ActionIcon* target_ = nullptr;
};

// Gives a kind of action its `create` and `clone`.
template <class Derived, class Base = Action>
class Kind : public Base {
public:
    using Base::Base;

    template <class... Arguments>
    static std::unique_ptr<Derived> create(Arguments... arguments)
    {
        return std::make_unique<Derived>(std::move(arguments)...);
    }
    std::unique_ptr<Action> clone() const override
    {
        return std::make_unique<Derived>(static_cast<const Derived&>(*this));
    }
};

}  // namespace action
