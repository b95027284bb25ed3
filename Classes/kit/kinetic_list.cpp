/*
 * Lays out equally spaced cells along a scroll axis, in one or more columns, and works out where
 * each lies, which are in sight and how far the list scrolls. Place comes first, as the rest works
 * with its geometry. A new count goes through Refill, which also moves the end; offer then hands
 * out a cell and, if OnTap gave an action, makes it touchable.
 */
#include "Classes/kit/kinetic_list.h"

#include <cmath>

#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

// A fifth of an area fits into it five times.
constexpr float kRounding = 0.01f;

}  // namespace

void KineticList::Place(const RECTF& area, const RECTF& firstCell, const ListShape& shape)
{
    Scroller::Place(area, shape.axis, shape.swing);
    m_first = firstCell;
    m_shape = shape;
    // At least 1, since setEnd and inSight divide by it.
    m_shape.pitch = std::max(shape.pitch > 0 ? shape.pitch : Along(firstCell), 1.0f);
    m_shape.columns = std::max(shape.columns, 1);
    if (shape.columnPitch == 0)
        m_shape.columnPitch = shape.axis == Axis::Right ? firstCell.Height() : firstCell.Width();
    setEnd();
}

void KineticList::Place(unsigned area, unsigned firstCell, const ListShape& shape)
{
    Place(GetOwner().RectOf(area), GetOwner().RectOf(firstCell), shape);
}

void KineticList::MoveWithPage(float dx, float dy)
{
    Scroller::MoveWithPage(dx, dy);
    m_first = Moved(m_first, dx, dy);
}

void KineticList::OnTap(int sound, std::function<void(int)> action, Fires when)
{
    m_onTap = std::move(action);
    m_sound = sound;
    m_when = when;
}

void KineticList::Refill(size_t count, const std::function<bool(int)>& isSame)
{
    std::vector<RECTF> same;  // at rest
    // Has to run before m_count changes, so that the range is that of the old cells. Adding the
    // offset back gives their places at rest.
    for (auto [index, end] = inSight(); isSame && index < end; ++index) {
        if (isSame(index))
            same.push_back(Advanced(GetCell(index).rect, GetOffset()));
    }
    m_count = saturate<int>(count);
    GetOwner().ForgetPlaces(GetArea(), same);
    setEnd();
}

void KineticList::SetCount(size_t count)
{
    if (saturate<int>(count) != m_count)
        Refill(count);
}

float KineticList::margin() const
{
    const RECTF& area = GetArea();
    return GetAxis() == Axis::Right ? m_first.left - area.left
           : GetAxis() == Axis::Up  ? m_first.top - area.top
                                    : area.bottom - m_first.bottom;
}

void KineticList::setEnd()
{
    const float length = m_count > 0 ? startOf(m_count - 1) + m_shape.pitch : 0;
    if (m_shape.rowsInSight == ListShape::kToTheEdge)
        return SetLength(length + std::max(margin(), 0.0f));
    // The rounding saves a row that just misses: a room of 99.9 at a pitch of 20 gives 4.995, then
    // 5.005, so 5 rows.
    const float rows = m_shape.rowsInSight > 0
                           ? static_cast<float>(m_shape.rowsInSight)
                           : std::max(std::floor(GetRoom() / m_shape.pitch + kRounding), 1.0f);
    SetMaxOffset(length - rows * m_shape.pitch);
}

void KineticList::BringIntoView(int index)
{
    // The smallest offset that shows the cell's far edge. The outer min lets its start win if the
    // cell is larger than the room.
    const float earliest = margin() + startOf(index) + Along(m_first) - GetRoom();
    SetOffset(std::min(std::max(GetOffset(), earliest), startOf(index)));
}

ListCell KineticList::GetCell(int index) const
{
    const float across = static_cast<float>(index % m_shape.columns) * m_shape.columnPitch;
    const RECTF row = Advanced(m_first, startOf(index) - GetOffset());
    const RECTF rect = GetAxis() == Axis::Right ? Moved(row, 0, -across) : Moved(row, across, 0);
    return {index, rect, false, GetOwner(), {rect.left - m_first.left, rect.top - m_first.top}};
}

std::pair<int, int> KineticList::inSight() const
{
    const auto firstCellOf = [&](float row) {
        return std::clamp(saturate<int>(row * static_cast<float>(m_shape.columns)), 0, m_count);
    };
    const float start = GetOffset() - margin();
    // The second index is one past the last. With one column, start 50, size and pitch 20 and room
    // 100, the range is 2 to 8, so cells 2 to 7.
    const float size = std::max(Along(m_first), m_shape.pitch);
    return {firstCellOf(std::floor((start - size) / m_shape.pitch) + 1),
            firstCellOf(std::ceil((start + GetRoom()) / m_shape.pitch))};
}

ListCell KineticList::offer(int index)
{
    ListCell cell = GetCell(index);
    if (m_onTap)
        cell.isPressed = GetOwner().Touchable(
            cell.rect, [this, index] { m_onTap(index); }, m_when, m_sound);
    return cell;
}
