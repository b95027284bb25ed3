/*
 * Lays out and draws a column of buttons over one layout control. Place has to come before Set,
 * because Set moves the marking controls to places that are worked out from the column and the
 * look. After that a button is known by its index among the sorted ones, which gives both its
 * place and its mark.
 */
#include "Classes/screens/bag/action_column.h"

#include <algorithm>

namespace {

constexpr unsigned kHeldIcon = 110;
constexpr float kWidth = 168, kGap = 27;

}  // namespace

void ActionColumn::Place(unsigned column, const ActionLook& look)
{
    m_column = column;
    m_look = look;
}

void ActionColumn::Set(std::vector<ActionButton> buttons)
{
    m_buttons = std::move(buttons);
    // Sorted before the marks are placed, since both follow the index: of SELL (3) and TAKEDOWN
    // (2), TAKEDOWN gets control 5000 and SELL 5001.
    std::ranges::sort(m_buttons, {}, &ActionButton::function);
    for (size_t i = 0; i < m_buttons.size(); ++i) {
        const RECTF place = placeOf(i);
        m_page.Get<ga::ui::Control>(kFirstMark + static_cast<unsigned>(i))
            .MoveTo(static_cast<int>(place.left), static_cast<int>(place.top) - 2);
    }
}

void ActionColumn::ShowButton(int function, bool show)
{
    const auto button = std::ranges::find(m_buttons, function, &ActionButton::function);
    if (button != m_buttons.end())
        button->isShown = show;
}

unsigned ActionColumn::GetFunctionControlIndex(int function) const
{
    const auto button = std::ranges::find(m_buttons, function, &ActionButton::function);
    return button == m_buttons.end() ? 0 : kFirstMark + static_cast<unsigned>(button - m_buttons.begin());
}

RECTF ActionColumn::placeOf(size_t index) const
{
    const float height = IconIn({}, 0, 109).Height() - m_look.shrink;
    const RECTF& column = m_page.RectOf(m_column);
    return RectAt(column.left, column.top + static_cast<float>(index) * (height + kGap), kWidth, height);
}

void ActionColumn::draw(size_t index, bool isHeld) const
{
    const ActionButton& button = m_buttons[index];
    const RECTF place = placeOf(index);
    DrawIcon(isHeld ? Grow(place, 5) : place, 0, isHeld ? kHeldIcon : button.back, kWhite, button.isOff);
    const TextStyle style = button.isOff ? m_look.text.Coloured(0xFF848484) : m_look.text;
    // With a coin, label and icon are centred as one line: a text 60 wide and 20 high makes a line
    // of 80, whose last 20 hold the icon.
    if (button.coin < 0) {
        DrawText(button.label, place, style);
        return;
    }
    const float size = TextHeight(style), width = TextWidth(button.label, style);
    const RECTF line = CentredIn(place, width + size, size);
    DrawText(button.label, line.left, line.top, style);
    DrawIcon(RectAt(line.right - size, line.top, size, size), 0, static_cast<unsigned>(button.coin), kWhite,
             button.isOff);
}
