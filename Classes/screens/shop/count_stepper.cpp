#include "Classes/screens/shop/count_stepper.h"

#include <string>

#include "Classes/openers/notices.h"
#include "platform/clock.h"

namespace {

enum Text { kIsMost = 10192, kIsLeast = 10193 };

constexpr unsigned kSlow = 1000;  // ms
constexpr int kFast = 3;          // a frame

unsigned now()
{
    return static_cast<unsigned>(platform::gameClock().nowMs());
}

}  // namespace

void CountStepper::Place(unsigned label, unsigned minus, unsigned plus)
{
    m_label = label;
    m_minus = minus;
    m_plus = plus;
}

void CountStepper::Reset(int count, int most)
{
    m_most = most;
    show(std::max(count, 0));
}

bool CountStepper::Press(const platform::Touch& touch)
{
    const auto isOn = [&](unsigned id) {
        const ga::ui::Control& button = GetOwner().Get<ga::ui::Control>(id);
        return button.IsVisible() && PtInRectF(&button.GetRect(), touch.current);
    };
    m_direction = isOn(m_minus) ? -1 : isOn(m_plus) ? 1 : 0;
    if (!m_direction)
        return false;
    m_pressedAt = now();
    change(m_direction, 1);
    return true;
}

void CountStepper::Step(bool isHeld)
{
    if (isHeld && now() - m_pressedAt >= kSlow)
        change(m_direction, kFast);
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
