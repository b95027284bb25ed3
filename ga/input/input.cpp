/*
 * Collects touches and keys pushed under a mutex and passes them to the sink in portions of one
 * frame. A push only adds to the queue; Update lets takeDue remove what is due, then hands each
 * event on through current_ with the lock released. Finger positions are kept apart from the queue
 * and change only through RefleshTouchPoint, Create and Destroy.
 */
#include "ga/input/input.h"

#include <algorithm>

namespace ga::input {

Manager& Manager::GetInstance()
{
    static Manager manager;
    return manager;
}

void Manager::PushTouchesEvent(const tagTouchesEvent& event)
{
    const std::lock_guard lock(mutex_);
    queue_.push_back(event);
}

void Manager::PushFirst(const tagTouchesEvent& event)
{
    const std::lock_guard lock(mutex_);
    queue_.push_front(event);
}

std::vector<tagTouchesEvent> Manager::takeDue()
{
    const auto isMove = [](const tagTouchesEvent& event) {
        return event.eTouchEventType == TET_TOUCHES_MOVE;
    };
    const std::lock_guard lock(mutex_);
    auto end = std::find_if_not(queue_.begin(), queue_.end(), isMove);
    // An event other than a move goes alone: from move, move, end this frame takes the two moves
    // and the next one the end.
    if (end == queue_.begin() && !queue_.empty())
        ++end;
    const std::vector<tagTouchesEvent> due(queue_.begin(), end);
    queue_.erase(queue_.begin(), end);
    return due;
}

void Manager::Update()
{
    // Clears the last frame's event, which would otherwise seem current when the queue is empty.
    current_ = {};
    // The mutex is free while the UI works, so that it may push input itself.
    for (const tagTouchesEvent& event : takeDue()) {
        current_ = event;
        if (sink_ && (event.eTouchEventType != TET_TOUCHES_BEGIN || event.count == 1))
            sink_->dispatchInput(current_);
    }
}

void Manager::RefleshTouchPoint(std::span<const tagTouchesPointInfo> changes)
{
    for (const tagTouchesPointInfo& change : changes) {
        if (change.removed)
            fingers_.erase(change.id);
        else
            fingers_[change.id] = change.point;
    }
}

bool Manager::GetTouchPointByID(int id, platform::Point& point) const
{
    const auto finger = fingers_.find(id);
    if (finger == fingers_.end())
        return false;
    point = finger->second;
    return true;
}

bool Manager::Create()
{
    fingers_.clear();
    return true;
}

void Manager::Destroy()
{
    fingers_.clear();
}

}  // namespace ga::input
