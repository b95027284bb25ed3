/*
 * Plays changes on an icon over time. Action::step turns the time that has passed into a progress
 * from 0 to 1, and update writes the matching state to the icon. startWithTarget has to come
 * first: it notes how the icon stands, from which the "To" kinds work out their change. Sequence
 * and Repeat hand their children a share of their own progress through update, so a child's own
 * clock stands still there, while RepeatForever steps its child. After stop the target is null,
 * and an update that touches the icon needs a new start.
 */
#include "action/actions.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

#include "action/icon.h"
#include "ga/console/console.h"

namespace action {

namespace {

// Logs the reason and gives a nullptr_t, which turns into whichever unique_ptr the caller returns.
std::nullptr_t refuse(const char* why)
{
    ga::console::OutputEx(12, "%s", why);
    return nullptr;
}

uint8_t toByte(float value)
{
    // Clamps before the cast, because converting a float outside the byte's range is undefined.
    // Fractions are dropped.
    return static_cast<uint8_t>(std::clamp(value, 0.0f, 255.0f));
}

uint8_t blend(uint8_t from, uint8_t to, float progress)
{
    // The bytes widen to int before the subtraction, so a change downwards works: from 200 to 100
    // at 0.25 gives 175.
    return toByte(from + (to - from) * progress);
}

// From one angle to another the short way round.
float turnBetween(float from, float to)
{
    // At most one full turn is added or taken off. From 350 to 10 the difference is -340, which
    // becomes 20, so the icon ends at 370 and not at 10.
    const float turn = to - from;
    return turn > 180 ? turn - 360 : turn < -180 ? turn + 360 : turn;
}

}  // namespace

// A zero duration becomes a tiny one, so that dividing by it, as Sequence does for its split,
// stays defined.
Action::Action(float duration) : duration_(duration == 0 ? FLT_EPSILON : duration) {}

// Resets all that belongs to one run, which lets Repeat and RepeatForever start the same object
// again and again.
void Action::startWithTarget(ActionIcon* target)
{
    target_ = target;
    elapsed_ = 0;
    started_ = false;
    paused_ = false;
}

void Action::step(float time)
{
    // The first step only sets the flag and leaves its time out, so progress 0 is shown however
    // long that frame took.
    if (std::exchange(started_, true))
        elapsed_ += time;
    // A step that overshoots the duration is cut to 1, so the last update lands exactly on the end
    // state.
    update(std::clamp(elapsed_ / std::max(duration_, FLT_EPSILON), 0.0f, 1.0f));
}

void Movement::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    start_ = previous_ = target->getPosition();
}

void Movement::update(float progress)
{
    // Moving the start along with the icon is what lets several movements add up. If this one left
    // the icon at x = 110 and it now stands at 115, the start shifts by 5 and the next offset
    // counts from there.
    start_ += target()->getPosition() - previous_;  // what others moved the icon by
    previous_ = start_ + offsetAt(progress);
    target()->setPosition(previous_);
}

void MoveTo::startWithTarget(ActionIcon* target)
{
    MoveBy::startWithTarget(target);
    // Needs the start that the call above has just noted. It is worked out anew at each start,
    // since the icon may stand elsewhere by then.
    delta_ = end_ - getStart();
}

std::unique_ptr<JumpBy> JumpBy::create(float duration, kmVec2 delta, float height, int jumps)
{
    if (jumps < 0)
        return refuse("Number of jumps must be >= 0");
    return std::make_unique<JumpBy>(duration, delta, height, jumps);
}

std::unique_ptr<Action> JumpBy::reverse() const
{
    return create(getDuration(), -delta_, height_, jumps_);
}

kmVec2 JumpBy::offsetAt(float progress) const
{
    // The part of the current jump that is over, 0 to 1. The parabola below peaks at its middle:
    // with 2 jumps and progress 0.25 it is 0.5, and 4 * 0.5 * 0.5 gives the full height. At
    // progress 1 it is 0 again, so the icon lands on the end of the way.
    const float jump = std::fmod(progress * static_cast<float>(jumps_), 1.0f);
    return delta_ * progress + kmVec2(0, height_ * 4 * jump * (1 - jump));
}

std::unique_ptr<JumpTo> JumpTo::create(float duration, kmVec2 end, float height, int jumps)
{
    if (jumps < 0)
        return refuse("Number of jumps must be >= 0");
    return std::make_unique<JumpTo>(duration, end, height, jumps);
}

std::unique_ptr<Action> JumpTo::reverse() const
{
    return refuse("reverse() not supported in JumpTo");
}

void JumpTo::startWithTarget(ActionIcon* target)
{
    JumpBy::startWithTarget(target);
    delta_ = end_ - getStart();
}

std::unique_ptr<Action> BezierBy::reverse() const
{
    const auto& [end, control1, control2] = curve_;
    // Offsets count from the start, which is now the old end, and the control points change
    // places. On one axis, end 10 with controls 2 and 7 becomes end -10 with controls -3 and -8.
    return create(getDuration(), BezierConfig{-end, control2 - end, control1 - end});
}

kmVec2 BezierBy::offsetAt(float progress) const
{
    const float t = progress, rest = 1 - progress;
    // A cubic Bezier curve whose first point is the offset 0, so that point's term drops out.
    return curve_.controlPoint1 * (3 * t * rest * rest) + curve_.controlPoint2 * (3 * t * t * rest) +
           curve_.endPosition * (t * t * t);
}

std::unique_ptr<Action> BezierTo::reverse() const
{
    return refuse("GaBezierTo doesn't support the 'reverse' method");
}

void BezierTo::startWithTarget(ActionIcon* target)
{
    BezierBy::startWithTarget(target);
    const auto& [end, control1, control2] = absolute_;
    // Only the relative curve is overwritten. The absolute points stay as given, so a later start
    // from another place still reaches the same end.
    curve_ = {end - getStart(), control1 - getStart(), control2 - getStart()};
}

void Rotation::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    start_ = {target->getRotation(), target->getRotationSkewY()};
}

void Rotation::update(float progress)
{
    // Unlike Movement, this takes no account of what others did to the icon: each update
    // overwrites its rotation.
    const kmVec2 now = start_ + change_ * progress;
    target()->setRotation(now.x, now.y);
}

std::unique_ptr<Action> RotateTo::reverse() const
{
    return refuse("RotateTo doesn't support the 'reverse' method");
}

void RotateTo::startWithTarget(ActionIcon* target)
{
    Rotation::startWithTarget(target);
    // fmod keeps the sign, so an icon that has turned several times starts between -360 and 360:
    // 730 becomes 10.
    start_ = {std::fmod(start_.x, 360.0f), std::fmod(start_.y, 360.0f)};
    change_ = {turnBetween(start_.x, end_.x), turnBetween(start_.y, end_.y)};
}

std::unique_ptr<Action> RotateBy::reverse() const
{
    return create(getDuration(), -change_.x, -change_.y);
}

std::unique_ptr<Action> ScaleTo::reverse() const
{
    return refuse("reverse() not supported in ScaleTo");
}

void ScaleTo::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    start_ = {target->getScaleX(), target->getScaleY()};
    change_ = end_ - start_;
}

void ScaleTo::update(float progress)
{
    const kmVec2 now = start_ + change_ * progress;
    target()->setScale(now.x, now.y);
}

std::unique_ptr<Action> ScaleBy::reverse() const
{
    return create(getDuration(), 1 / end_.x, 1 / end_.y);
}

void ScaleBy::startWithTarget(ActionIcon* target)
{
    ScaleTo::startWithTarget(target);
    // Replaces the change that ScaleTo has set, because here the end is a factor. A scale of 2
    // with factor 3 gives a change of 4 and ends at 6.
    change_ = kmVec2(start_.x * end_.x, start_.y * end_.y) - start_;
}

std::unique_ptr<Blink> Blink::create(float duration, int times)
{
    if (times < 0)
        return refuse("blinks should be >= 0");
    return std::make_unique<Blink>(duration, times);
}

void Blink::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    visible_ = target->isVisible();
}

void Blink::update(float progress)
{
    if (isDone())
        return;
    const float blink = 1 / static_cast<float>(times_);
    // Each blink is hidden in its first half and visible in its second. With 2 blinks one lasts
    // 0.5, so the icon is hidden up to 0.25 and visible from there until 0.5.
    target()->setVisible(std::fmod(progress, blink) > blink * 0.5f);
}

void Blink::stop()
{
    // Gives back the visibility from before the start. The target may be null already: Repeat
    // stops its action after the last round and once more in its own stop.
    if (target())
        target()->setVisible(visible_);
    Action::stop();
}

// The copy gets a start value of its own. Sharing it would let a running clone overwrite the value
// that a reverse of the original reads.
FadeTo::FadeTo(const FadeTo& other)
    : Kind(other),
      end_(other.end_),
      start_(std::make_shared<uint8_t>(*other.start_)),
      endFrom_(other.endFrom_)
{
}

std::unique_ptr<Action> FadeTo::reverse() const
{
    return refuse("reverse() not supported in FadeTo");
}

void FadeTo::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    *start_ = target->getOpacity();
    // Read only now, because the fade that this one undoes may have run after this one was made.
    // If a FadeOut began at opacity 200, its reverse picks up 200 here as its end.
    if (endFrom_)
        end_ = *endFrom_;
}

void FadeTo::update(float progress)
{
    target()->setOpacity(blend(*start_, end_, progress));
}

std::unique_ptr<Action> FadeIn::reverse() const
{
    return std::make_unique<FadeOut>(getDuration(), *this);
}

std::unique_ptr<Action> FadeOut::reverse() const
{
    return std::make_unique<FadeIn>(getDuration(), *this);
}

std::unique_ptr<Action> TintTo::reverse() const
{
    return refuse("reverse() not supported in TintTo");
}

void TintTo::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    start_ = target->getColor3B();
}

void TintTo::update(float progress)
{
    target()->setColor3B({blend(start_.r, end_.r, progress), blend(start_.g, end_.g, progress),
                          blend(start_.b, end_.b, progress)});
}

std::unique_ptr<Action> TintBy::reverse() const
{
    const auto opposite = [](short change) { return static_cast<short>(-change); };
    return create(getDuration(), opposite(r_), opposite(g_), opposite(b_));
}

void TintBy::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    start_ = target->getColor3B();
}

void TintBy::update(float progress)
{
    // The changes are signed and may leave the range of a byte, so each channel is clamped: 250 +
    // 20 shows as 255.
    target()->setColor3B({toByte(start_.r + r_ * progress), toByte(start_.g + g_ * progress),
                          toByte(start_.b + b_ * progress)});
}

std::unique_ptr<Sequence> Sequence::createWithTwoActions(std::unique_ptr<Action> first,
                                                         std::unique_ptr<Action> second)
{
    // Also catches what reverse passes in: if either part has no way back, the whole sequence has
    // none.
    if (!first || !second)
        return refuse("actionOne/actionTwo must be nil.");
    return std::make_unique<Sequence>(std::move(first), std::move(second));
}

std::unique_ptr<Sequence> Sequence::create(std::vector<std::unique_ptr<Action>> actions)
{
    if (actions.empty())
        return nullptr;
    // A sequence always holds two actions, so a single one gets a partner that does nothing.
    if (actions.size() == 1)
        actions.push_back(ExtraAction::create());
    auto sequence = createWithTwoActions(std::move(actions[0]), std::move(actions[1]));
    // Longer lists nest to the left: a, b, c becomes ((a, b), c). A null on the way ends the loop
    // and is the result.
    for (size_t i = 2; i < actions.size() && sequence; ++i)
        sequence = createWithTwoActions(std::move(sequence), std::move(actions[i]));
    return sequence;
}

Sequence::Sequence(std::unique_ptr<Action> first, std::unique_ptr<Action> second)
    : Action(first->getDuration() + second->getDuration()), actions_{std::move(first), std::move(second)}
{
    // Reads the members, since the parameters have been moved from. Durations of 300 and 200 give
    // a split of 0.6.
    split_ = actions_[0]->getDuration() / getDuration();
}

std::unique_ptr<Action> Sequence::clone() const
{
    return createWithTwoActions(actions_[0]->clone(), actions_[1]->clone());
}

std::unique_ptr<Action> Sequence::reverse() const
{
    return createWithTwoActions(actions_[1]->reverse(), actions_[0]->reverse());
}

void Sequence::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    running_ = -1;
}

void Sequence::update(float progress)
{
    const int current = progress < split_ ? 0 : 1;
    // The first action is started even when progress is already past the split, so that its end
    // state is never skipped.
    if (running_ < 0) {
        running_ = 0;
        actions_[0]->startWithTarget(target());
    }
    if (running_ < current) {
        // A frame seldom hits the split exactly, so the first action is brought to its end here.
        // The second starts only after that, because it notes the icon's state as its own start.
        actions_[0]->update(1);
        actions_[0]->stop();
        running_ = 1;
        actions_[1]->startWithTarget(target());
    }
    const float begin = current == 0 ? 0 : split_, length = current == 0 ? split_ : 1 - split_;
    if (!actions_[current]->isDone())
        actions_[current]->update(length > 0 ? (progress - begin) / length : 1);
}

void Sequence::stop()
{
    // The first action was stopped when the second took over, so only the current one is left.
    // Before the first update there is none.
    if (running_ >= 0)
        actions_[running_]->stop();
    Action::stop();
}

std::unique_ptr<Repeat> Repeat::create(std::unique_ptr<Action> action, unsigned times)
{
    if (!action)
        return refuse("action must be nil.");
    return std::make_unique<Repeat>(std::move(action), times);
}

Repeat::Repeat(std::unique_ptr<Action> action, unsigned times)
    : Action(action->getDuration() * static_cast<float>(times)), action_(std::move(action)), times_(times)
{
}

std::unique_ptr<Action> Repeat::clone() const
{
    return create(action_->clone(), times_);
}

std::unique_ptr<Action> Repeat::reverse() const
{
    return create(action_->reverse(), times_);
}

void Repeat::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    done_ = 0;
    action_->startWithTarget(target);
}

void Repeat::update(float progress)
{
    const float rounds = progress * static_cast<float>(times_);
    // One long frame can complete several rounds, and each is run to its end so that relative
    // changes add up. With 3 rounds, progress 0.5 gives 1.5: one round is finished and the next is
    // shown at 0.5. After the last round the action isn't started again.
    while (!isDone() && rounds >= static_cast<float>(done_ + 1)) {
        action_->update(1);
        action_->stop();
        if (++done_ < times_)
            action_->startWithTarget(target());
    }
    if (!isDone())
        action_->update(rounds - static_cast<float>(done_));
}

void Repeat::stop()
{
    action_->stop();
    Action::stop();
}

std::unique_ptr<RepeatForever> RepeatForever::create(std::unique_ptr<Action> action)
{
    if (!action)
        return refuse("action must be nil.");
    return std::make_unique<RepeatForever>(std::move(action));
}

RepeatForever::RepeatForever(std::unique_ptr<Action> action)
    : Action(action->getDuration()), action_(std::move(action))
{
}

std::unique_ptr<Action> RepeatForever::clone() const
{
    return create(action_->clone());
}

std::unique_ptr<Action> RepeatForever::reverse() const
{
    return create(action_->reverse());
}

void RepeatForever::startWithTarget(ActionIcon* target)
{
    Action::startWithTarget(target);
    action_->startWithTarget(target);
}

void RepeatForever::step(float time)
{
    action_->step(time);
    if (!action_->isDone())
        return;
    // The time by which the round was overshot goes into the next one: 310 of 300 leaves 10. Whole
    // rounds beyond that are dropped.
    const float over = std::fmod(action_->getElapsed() - action_->getDuration(), action_->getDuration());
    action_->stop();
    action_->startWithTarget(target());
    // The first step after a start ignores its time, so this empty one uses it up and the next one
    // counts.
    action_->step(0);
    action_->step(over);
}

void RepeatForever::stop()
{
    action_->stop();
    Action::stop();
}

}  // namespace action
