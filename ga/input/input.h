// Touches and keys on their way from the platform to the UI: queued as they come, handed on frame by frame.
#pragma once

#include <array>
#include <bitset>
#include <deque>
#include <map>
#include <mutex>
#include <span>
#include <vector>

#include "platform/types.h"

namespace ga::input {

// Scripts know the names and the numbers.
enum TouchEventType : int {
    TET_TOUCHES_BEGIN = 0,
    TET_TOUCHES_END = 1,
    TET_TOUCHES_MOVE = 2,
    TET_TOUCHES_CANCEL = 3,
    TET_KEY_BACK = 4,
    TET_KEY_MENU = 5,
    TET_TOUCHES_UNKNOWEN = 10,  // no event
};

struct tagTouchesEvent {
    TouchEventType eTouchEventType = TET_TOUCHES_UNKNOWEN;
    int count = 0;
    std::array<platform::Touch, 8> touches;  // the first `count` are set
    // Of the game's clock, in ms: when the frame began during which it came. What that has drawn nobody had
    // seen yet.
    uint32_t frame = 0;
    // Of the first touch: the finger's number, which stays the same while another one steers.
    int finger = 0;
    // The finger came down before the player can have seen what lies there now: it may drag that, but presses
    // nothing.
    bool isBlind = false;
};

// Where a finger is now, or that it has left.
struct tagTouchesPointInfo {
    bool removed = true;
    int id = 0;
    platform::Point point;
};

// Who gets the input: the UI manager.
class InputSink {
public:
    virtual ~InputSink() = default;
    // A touch that begins comes alone. More input may be pushed meanwhile; it waits for the next frame.
    virtual void dispatchInput(const tagTouchesEvent& event) = 0;
};

class Manager {
public:
    static Manager& GetInstance();

    // Null: input is taken from the queue and dropped.
    void SetSink(InputSink* sink) { sink_ = sink; }

    // From any thread.
    void PushTouchesEvent(const tagTouchesEvent& event);
    // Ahead of what waits.
    void PushFirst(const tagTouchesEvent& event);
    // Once a frame: hands on the oldest event, or all moves up to the next other event. Touches that began
    // together are dropped.
    void Update();
    // The event being handed on; after Update the last one it took, of type TET_TOUCHES_UNKNOWEN when there
    // was none.
    tagTouchesEvent* GetCurTouchesEvent() { return &current_; }

    // Applies the changes in order to the fingers that are down.
    void RefleshTouchPoint(std::span<const tagTouchesPointInfo> changes);
    // Every finger that is down, by touch id.
    std::map<int, platform::Point> GetCurTouchesPoint() const { return fingers_; }
    // False, and the point untouched, when this finger isn't down.
    bool GetTouchPointByID(int id, platform::Point& point) const;

    // Whether a key is held down, by its virtual-key code. Phones have none.
    int GetKeyState(unsigned char key) const { return heldKeys_[key]; }
    void SetKeyState(unsigned char key, bool held) { heldKeys_[key] = held; }

    // Both forget the fingers.
    bool Create();
    void Destroy();

private:
    std::vector<tagTouchesEvent> takeDue();

    std::mutex mutex_;
    std::deque<tagTouchesEvent> queue_;
    tagTouchesEvent current_;
    std::map<int, platform::Point> fingers_;
    std::bitset<256> heldKeys_;
    InputSink* sink_ = nullptr;
};

}  // namespace ga::input
