/*
 * Ties a control to its particle effect and enlarges its rectangle while it is pushed, provided
 * that g_bZoomBtn is set and the control is enabled.
 */
#include "ga/ui/press_control.h"

namespace ga::ui {

bool PressControl::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Control::Create(element);
    effect_.Load(GetParticleFile().c_str());
    // Keeps the effect still until OnPushed restarts it.
    effect_.Stop();
    return created;
}

RECTF PressControl::GetZoomedRect() const
{
    constexpr float kGrowth = 0.05f;  // a side
    const RECTF& rect = GetRect();
    if (GetStatus() != STATUS_PUSHED || !g_bZoomBtn || !IsEnable())
        return rect;
    const float dx = rect.Width() * kGrowth, dy = rect.Height() * kGrowth;
    // A width of 200 gains 10 on either side.
    return {rect.left - dx, rect.right + dx, rect.top - dy, rect.bottom + dy};
}

void PressControl::DrawEffect()
{
    const RECTF& rect = GetRect();
    if (GetFont())
        effect_.DrawAt({(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2});
}

}  // namespace ga::ui
