/*
 * Opens a popup with a sound, draws a pulsing prompt in the given style, and ends what is held
 * once the page is hidden.
 */
#include "Classes/screens/stages/panel/timed_target.h"

#include "Classes/kit/motion.h"
#include "Classes/openers/hud.h"
#include "Classes/world/game.h"

namespace {

constexpr int kTouch = 11357;

}  // namespace

void TimedTarget::begin()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void TimedTarget::OnHidden()
{
    EndHolds();
}

void TimedTarget::drawPrompt(const RECTF& rect, const TextStyle& style)
{
    DrawText(kTouch, rect, style.Coloured(Pulse{}.Tint(style.colour)));
}
