/*
 * Lays out a list so that three rows fill its window, and remembers which task a guide points at,
 * so that its button shines as finished ones do.
 */
#include "Classes/screens/tasks/task_rows.h"

namespace {

constexpr int kRowsInSight = 3;
constexpr float kRowMargin = 10;

}  // namespace

void TaskRows::PlaceBelow(unsigned top, unsigned area, float gap)
{
    const RECTF& window = GetOwner().RectOf(area);
    const RECTF& above = GetOwner().RectOf(top);
    // A window 330 high gives rows of 100, as each third loses the margin of 10.
    const float height = window.Height() / kRowsInSight - kRowMargin;
    Place(window, RectAt(above.left, above.top - height, window.Width(), height),
          {.pitch = height + gap, .rowsInSight = kRowsInSight, .swing = kNoSwing});
    GetOwner().SetTapReach(50);
}

void TaskRows::Begin()
{
    ForgetGuide();
    m_shine.Restart();
}

ListCell TaskRows::PointOut(int task, int index)
{
    m_guidedTask = task;
    BringIntoView(index);
    return GetCell(index);
}

void TaskRows::DrawShine(int task, bool isFinished, const RECTF& button)
{
    if (isFinished || task == m_guidedTask)
        m_shine.Draw(button);
}
