// Which actions an actor's model plays.
#include <utility>

#include "Classes/world/actor/shape.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/saturate.h"

namespace {

// Drives the queue of actions that an actor's model plays. A request either waits behind what is
// playing or replaces it at once, and the Ex variants first begin a timed state, knocked down or
// invulnerable, before handing on to the plain ones. The immediate path may swap the hurt and run
// actions for another of their kind and picks the blend into the new action.
enum ActionState { kKnockedDown = 1, kInvulnerable = 2 };

// Used for a switch between running and standing; m_look.nextBlend is then left untouched for a
// later switch.
constexpr uint32_t kRunStandBlend = 150;

bool isRun(std::string_view action)
{
    return action == "r000" || action == "r001";
}

bool isStand(std::string_view action)
{
    return action == "s000" || action == "fs000";
}

}  // namespace

void CShape::PlayAction(std::string_view action, int times)
{
    m_actions.append(action, times);
}

void CShape::PlayActionImmediately(std::string_view action, int times, bool force)
{
    // Compares the name as passed, before the swaps below, so repeating a request doesn't restart
    // its action.
    if (!force && m_actions.startsWith(action, times))
        return;
    // Hurt actions alternate: a count that becomes 1 keeps h000, 2 gives h001, 3 h000 again.
    // Requests dropped above don't advance it.
    if (action == "h000" && ++m_hurtActionCount % 2 == 0)
        action = "h001";
    if (GetType() == kTypePlayer && isRun(action)) {
        const CScene* scene = GetCurrentScene();
        action = scene && scene->GetIsFightMap() ? "r000" : "r001";
        // Holds even with force: a player's run that is already playing goes on without a restart.
        if (IsCurAnim(action))
            return;
    }
    const std::string_view before = GetCurAction();
    const bool startsOrStops = (isRun(before) && isStand(action)) || (isStand(before) && isRun(action));
    m_actions.replace(action, times, startsOrStops ? kRunStandBlend : std::exchange(m_look.nextBlend, 0));
}

void CShape::PlayActionEx(std::string_view action, int times, int state, int milliseconds)
{
    if (state == kKnockedDown)
        BeginKnockDownTime(milliseconds);
    else if (state == kInvulnerable)
        BeginGodTime(milliseconds);
    PlayAction(action, times);
}

void CShape::PlayActionImmediatelyEx(std::string_view action, int times, int state, int milliseconds,
                                     bool force)
{
    if (state == kKnockedDown) {
        BeginKnockDownTime(milliseconds);
        StopSkill();
    } else if (state == kInvulnerable) {
        BeginGodTime(milliseconds);
    }
    // The state above has begun even if this call returns early because the action already plays.
    PlayActionImmediately(action, times, force);
}

void CShape::PlayDeathActions()
{
    // The order matters: this replaces the whole queue, so c000 has to be appended after it.
    PlayActionImmediately("d000");
    PlayAction("c000", kForEver);
}

// A larger scale slows the action: 40 elapsed at a scale of 2 advance it by 20.
uint32_t CShape::GetAnimStep() const
{
    // No action is longer, so a scale of 0 can't overflow its time.
    return ga::math::saturate<uint16_t>(ga::time::GetTimeElapse() / GetAnimScale());
}
