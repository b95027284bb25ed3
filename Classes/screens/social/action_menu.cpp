/*
 * Arranges, places and closes a menu of buttons. Stack sets the visible buttons below each other
 * and changes the menu's height; MoveTo reads that height to keep the menu on the screen, so it
 * has to come after Stack.
 */
#include "Classes/screens/social/action_menu.h"

#include <algorithm>

#include "Classes/session/game.h"

void ActionMenu::CloseOnTapBeside()
{
    OnTapBeside([this] { Close(); });
}

void ActionMenu::Close()
{
    PlayUiSoundEffect(kCloseSound);
    Page::Close();
    m_returnTo.Return();
}

void ActionMenu::Stack(std::initializer_list<unsigned> buttons, float start, float gap)
{
    RECTF rect = GetRect();
    float y = rect.top + start;
    for (const unsigned id : buttons) {
        ga::ui::Control& button = Get<ga::ui::Control>(id);
        // A hidden button takes no room: those after it move up.
        if (!button.IsVisible())
            continue;
        button.MoveTo(static_cast<int>(button.GetRect().left), static_cast<int>(y));
        y += button.GetRect().Height() + gap;
    }
    rect.bottom = y - start;
    SetRect(&rect);
}

void ActionMenu::MoveTo(int x, int y)
{
    constexpr float kDistance = 20;
    const RECTF screen = ScreenRect();
    const float left = std::clamp(static_cast<float>(x) + kDistance, 0.0f, screen.right - GetRect().Width());
    // The upper bound is held at 0, as std::clamp needs bounds in order; a menu taller than the
    // screen starts at the top.
    const float lower = std::clamp(static_cast<float>(y) - GetRect().Height() / 2, 0.0f,
                                   std::max(screen.bottom - GetRect().Height(), 0.0f));
    Page::MoveTo(static_cast<int>(left), static_cast<int>(lower));
}
