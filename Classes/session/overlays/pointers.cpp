/*
 * Points the player to a control or along a line with a finger, an animation, an arrow or
 * particles. Except for the finger, the functions look up a control by page and id, note its place
 * in the shared Overlays and leave the drawing to the steps of the frame. Places are taken once,
 * so a control that moves later isn't followed. The arrow and the particles also pass word to the
 * touch guide or to waiting scripts.
 */
#include "Classes/session/overlays/pointers.h"

#include <cmath>

#include "Classes/kit/by_layout.h"
#include "Classes/lua/script_events.h"
#include "Classes/session/guide/guide_arrow.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "ga/ui/control.h"

namespace {

// Gives the control, if there is one.
const ga::ui::Control* playOn(PlacedEffect& effect, std::string_view page, const char* particles, int id)
{
    const ga::ui::Control* control = FindControl(page, id, PageMatch::Last);
    if (control) {
        // Play keeps particles it has already loaded, so without the reset a new file name would
        // be ignored.
        effect = {};
        effect.Play(particles, Centre(control->GetRect()));
    }
    return control;
}

}  // namespace

void RenderFingerEffect(float fromX, float fromY, float toX, float toY, float speed, int groundSet,
                        unsigned groundIcon, unsigned fingerSet, unsigned fingerIcon, float scale)
{
    GetOverlays().finger.Start(
        {{fromX, fromY}, {toX, toY}, speed, groundSet, groundIcon, fingerSet, fingerIcon, scale});
}

void CloseTouchMoveGuide()
{
    GetOverlays().finger = {};
}

void FingerGuide::Draw()
{
    if (!IsOn())
        return;
    const Plan& plan = *m_plan;
    if (plan.groundSet >= 0) {
        const auto set = static_cast<unsigned>(plan.groundSet);
        DrawIcon(IconAt(plan.from, set, plan.groundIcon, plan.scale), set, plan.groundIcon);
    }
    // Goes back before drawing, so a part past the end is never shown.
    if (m_part >= 1)
        m_part = 0;
    DrawIcon(GetPlace(), plan.fingerSet, plan.fingerIcon, {.flipX = true}, plan.scale);

    // On a line straight up or down the speed is that along it.
    const float way = plan.to.x != plan.from.x ? plan.to.x - plan.from.x : plan.to.y - plan.from.y;
    // From x 100 to 300 at speed 0.5, a frame of 20 ms adds 10 / 200 = 0.05, so the way takes 20
    // frames. Lines to the left give a negative way, hence std::abs; without any way the finger
    // stands still.
    if (way != 0)
        m_part += std::abs(FrameMs() * plan.speed / way);
}

// Reads the plan directly, so IsOn must hold.
POINTF FingerGuide::GetPlace() const
{
    return {std::lerp(m_plan->from.x, m_plan->to.x, m_part), std::lerp(m_plan->from.y, m_plan->to.y, m_part)};
}

void OpenTouchButtonEffect(std::string_view page, int control, unsigned animation, unsigned width,
                           unsigned height)
{
    const ga::ui::Control* button = FindControl(page, control, PageMatch::First);
    if (!button)
        return;
    // The control must be found even to close with animation 0.
    if (animation == 0)
        return CloseTouchButtonEffect();
    const RECTF place = CentredIn(button->GetRect(), static_cast<float>(width), static_cast<float>(height));
    GetOverlays().buttonAnimation = {SeqAnim(animation), {place.left, place.top}};
}

void CloseTouchButtonEffect()
{
    GetOverlays().buttonAnimation.reset();
}

void ShowArrowInPage(std::string_view page, int control, const std::string& text)
{
    if (const ga::ui::Control* target = FindControl(page, control, PageMatch::First)) {
        GetOverlays().pageArrow = {target->GetRect(), text};
        GetTouchGuide().m_bIsGuideOver = false;
    }
}

void CloseArrowInPage()
{
    GetOverlays().pageArrow.reset();
    GetTouchGuide().m_bIsGuideOver = true;
}

void PageArrow::Draw() const
{
    DrawGuideArrow(target, {&text, text.empty() ? 0u : 1u});
}

void PlayEffectOnPageControl(std::string_view page, const char* particles, int control)
{
    playOn(GetOverlays().controlParticles, page, particles, control);
    OnTouchGuideControl();
}

void PlayEffectOnPageControl2(std::string_view page, const char* particles, int control)
{
    // Without the control the guided rectangle stays as it was, but the scripts go on all the
    // same.
    if (const ga::ui::Control* guided = playOn(GetOverlays().controlParticles2, page, particles, control))
        GetTouchGuide().m_rcGuideTouch = guided->GetRect();
    OnTouchGuideControl();
}
