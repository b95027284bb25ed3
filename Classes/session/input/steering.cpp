/*
 * Hands the main player the directions that he is to walk in, from the keys or from the joystick.
 * PlayerKeyMove settles through g_bKeyBoardMode whether the keys steer; UpdateJoystick then either
 * leaves the joystick aside or draws it, and lets go of the player's keys when nobody holds it.
 * The directions of a dragged joystick arrive through SteerMainPlayer from the touch input.
 */
#include "Classes/session/input/steering.h"

#include "Classes/kit/rects.h"
#include "Classes/openers/interface.h"
#include "Classes/session/input/joypad.h"
#include "Classes/session/input/touch_input.h"
#include "Classes/session/overlays/pointers.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/ui/icons.h"

class CXunBaoMainPage;

namespace {

constexpr unsigned kImages = 2;
constexpr unsigned kBaseIcon = 5;
constexpr unsigned kKnobIcon = 12;
constexpr float kBaseSize = 196;
constexpr float kKnobSize = 96;
constexpr float kHeldKnobSize = 114;
constexpr platform::Point kRest = {156.8f, 156.8f};

// On the board of a treasure hunt the dice tells how far he walks.
bool isLedOtherwise()
{
    return IsTalking() || IsPageOpen<CXunBaoMainPage>();
}

void draw(platform::Point base, platform::Point knob, float knobSize)
{
    if (GetGameState() == E_WAITINGENTERSCENE)
        return;
    // At rest the base, 196 wide around 156.8, reaches from 58.8 to 254.8 on both axes.
    const auto drawAround = [](platform::Point centre, float size, unsigned icon) {
        ga::ui::DrawIcon(RectAt(centre.x - size / 2, centre.y - size / 2, size, size), kImages, icon, {});
    };
    drawAround(base, kBaseSize, kBaseIcon);
    drawAround(knob, knobSize, kKnobIcon);
}

}  // namespace

void SteerMainPlayer(Joystick::Directions directions)
{
    if (CPlayer* player = GetMainPlayer())
        player->m_keys.state = {directions.left, directions.right, directions.up, directions.down};
}

void StraightenMainPlayer()
{
    // A direction of 0 counts to the negative side and gives -90.
    if (CPlayer* player = GetMainPlayer())
        player->SetDirAngle(player->GetDir() > 0 ? 90 : -90);
}

void PlayerKeyMove()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    const Joystick::Directions keys{joypad::IsKeyDown(joypad::kLeft), joypad::IsKeyDown(joypad::kRight),
                                    joypad::IsKeyDown(joypad::kUp), joypad::IsKeyDown(joypad::kDown)};
    // Leaves the player's last directions set; UpdateJoystick clears them once the mode is off and
    // no finger holds the joystick. Keys that are down while he may not walk leave the mode as it
    // is.
    if (keys == Joystick::Directions{}) {
        g_bKeyBoardMode = false;
    } else if (!player->IsInCannotMove() && !isLedOtherwise()) {
        g_bKeyBoardMode = true;
        SteerMainPlayer(keys);
    }
}

void UpdateJoystick(TouchInput& input)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (g_bKeyBoardMode) {
        // He may have lost his freedom since the keys were handed over, so they are taken back
        // here.
        if (player->IsInCannotMove() || isLedOtherwise())
            SteerMainPlayer({});
        return;
    }

    const CInterface* screens = GetInterface();
    // These states also hide the joystick. Mining or a page that forbids walking merely takes it
    // from the finger, and it is drawn at rest.
    const bool isBusy = isLedOtherwise() || player->InGuaJi();
    if (isBusy || player->GetIsMining() || (screens && screens->IsPlayerNotCanMovePageVisible()))
        input.releaseJoystick();
    const Joystick& joystick = input.joystick();
    if (joystick.isHeld()) {
        draw(joystick.centre(), joystick.finger(), kHeldKnobSize);
        CloseTouchMoveGuide();
    } else if (!isBusy) {
        draw(kRest, kRest, kKnobSize);
    }
    // While the joystick is held and he can move, the directions of the last drag stay, so he
    // walks on under a resting finger.
    if (!joystick.isHeld() || player->IsInCannotMove())
        SteerMainPlayer({});
}
