/*
 * Common behaviour of small menus that open beside a point and close again by themselves. Stack
 * lines up the visible buttons and changes the menu's height, which MoveTo reads to keep it on the
 * screen, so stacking comes first.
 */
#include "Classes/screens/social/friends/action_menu.h"

#include <algorithm>

#include "Classes/world/game.h"

void ActionMenu::CloseOnTapBeside()
{
    OnTapBeside([this] { Close(); }, Fires::OnPress);
}

void ActionMenu::Close()
{
    PlayUiSoundEffect(kCloseSound);
    Page::Close();
}

void ActionMenu::Update()
{
    // Goes straight to the base, so this way of closing makes no sound.
    if (!IsActive())
        Page::Close();
}

void ActionMenu::Stack(std::initializer_list<unsigned> buttons, float start, float gap,
                       std::optional<float> left)
{
    RECTF rect = GetRect();
    float y = rect.top + start;
    for (const unsigned id : buttons) {
        ga::ui::Control& button = Get<ga::ui::Control>(id);
        if (!button.IsVisible())
            continue;
        button.MoveTo(static_cast<int>(left.value_or(button.GetRect().left)), static_cast<int>(y));
        y += button.GetRect().Height() + gap;
    }
    rect.bottom = y - start;
    SetRect(&rect);
}

void ActionMenu::MoveTo(int x, int y)
{
    constexpr float kDistance = 20;
    const RECTF screen = ScreenRect();
    // On a screen 800 wide, a menu 200 wide asked for at 700 would start at 720 and is put at 600.
    // One larger than the screen starts at 0.
    const auto within = [](float at, float room) { return std::max(std::min(at, room), 0.0f); };
    const float left = within(static_cast<float>(x) + kDistance, screen.right - GetRect().Width());
    const float lower =
        within(static_cast<float>(y) - GetRect().Height() / 2, screen.bottom - GetRect().Height());
    Page::MoveTo(static_cast<int>(left), static_cast<int>(lower));
}
