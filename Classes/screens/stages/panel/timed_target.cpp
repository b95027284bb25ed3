#include "Classes/screens/stages/panel/timed_target.h"

#include "Classes/kit/motion.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"

namespace {

constexpr int kTouch = 11357;

// -1 for ever.
void holdWorld(int milliseconds)
{
    if (CScene* scene = GetCurrentScene())
        scene->Sleep(milliseconds);
    if (CPlayer* player = GetMainPlayer())
        player->BeginCannotMove(milliseconds);
}

}  // namespace

// Without its layout nobody could take it away.
void TimedTarget::begin()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
    if (IsVisible())
        holdWorld(-1);
}

void TimedTarget::OnHidden()
{
    holdWorld(0);
}

void TimedTarget::drawPrompt(const RECTF& rect, const TextStyle& style)
{
    DrawText(kTouch, rect, style.Coloured(Pulse{}.Tint(style.colour)));
}
