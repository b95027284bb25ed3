#include "Classes/screens/shop/count_stepper.h"

#include <string>

#include "Classes/openers/notices.h"
#include "platform/clock.h"

namespace {

enum Text { kIsMost = 10192, kIsLeast = 10193 };

constexpr unsigned kSlow = 1000;  // ms
constexpr int kFast = 3;          // a frame

}  // namespace

void CountStepper::Place(unsigned label, unsigned minus, unsigned plus)
{
    m_label = label;
    m_minus = &GetOwner().Get<ga::ui::Control>(minus);
    m_plus = &GetOwner().Get<ga::ui::Control>(plus);
    // For a touch so short that no frame saw it.
    const auto tapped = [this](int direction) {
        return [this, direction] {
            if (m_held != direction)
                change(direction, 1);
        };
    };
    GetOwner().OnClick(minus, tapped(-1), kNoSound);
    GetOwner().OnClick(plus, tapped(1), kNoSound);
}

void CountStepper::Reset(int count, int most)
{
    m_most = most;
    show(std::max(count, 0));
}

void CountStepper::Step(bool)
{
    const auto isPushed = [](const ga::ui::Control* button) {
        return button && button->GetStatus() == ga::ui::STATUS_PUSHED;
    };
    const unsigned now = static_cast<unsigned>(platform::gameClock().nowMs());
    const int held = isPushed(m_minus) ? -1 : isPushed(m_plus) ? 1 : 0;
    if (held != m_held) {
        m_held = held;
        m_heldSince = now;
        if (held)
            change(held, 1);
    } else if (held && now - m_heldSince >= kSlow) {
        change(held, kFast);
    }
}

void CountStepper::change(int direction, int by)
{
    const int end = direction < 0 ? 1 : std::max(m_most, 1);
    // To the end; less than 0 when it is beyond.
    const int64_t way = direction * (int64_t{end} - m_count);
    if (way <= 0)
        TNoastL(direction < 0 ? kIsLeast : kIsMost);
    // A pack may be larger than what one can add to: a tap on the plus takes nothing from it.
    if (way < 0 && direction > 0 && by == 1)
        return;
    show(way < by ? end : m_count + direction * by);
}

void CountStepper::show(int count)
{
    m_count = count;
    GetOwner().SetText(m_label, std::to_string(count));
}
