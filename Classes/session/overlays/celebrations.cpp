/*
 * Runs three timed shows kept in GetOverlays(): a model that celebrates, a title's icon, and a
 * skill's icon that flies to a target. The free functions store a request, and the Draw methods
 * move it on, draw it and switch it off when its time is up. Celebrations wait side by side in
 * m_shows, and Draw picks the first in the order of Kind. Celebration and TitleStamp add up frame
 * times, so each needs one Draw a frame, while SkillUnlock measures against a fixed end.
 */
#include "Classes/session/overlays/celebrations.h"

#include <cmath>

#include "Classes/kit/by_layout.h"
#include "Classes/kit/model_stage.h"
#include "Classes/openers/tasks.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "ga/graphics/quad.h"
#include "ga/ui/control.h"

using ga::time::GetTimeElapse;

namespace {

// The camera looks at this point and start() puts the effect there, so both must go on using the
// same value.
constexpr kmVec3 kStagePlace{0, -3.5f, 0};
constexpr StageCamera kCamera{.eye = {-5.78f, -1.5f, 0}, .target = kStagePlace, .world = 220, .fovY = 53};

// A level and a task share the model, the band and the 2080 ms, and differ only in the variant, 0
// or 1.
constexpr Celebration::Show usualShow(int variant)
{
    return {variant, 0.25f, 6136, 2080, 1.5f};
}

// A title comes down, rests, and leaves upward.
constexpr unsigned kStampedAt = 200;
constexpr unsigned kLeavesAt = 1700;
constexpr unsigned kGoneAt = 2000;

// What is left of a skill's show when it begins, when the icon sets off, and when it arrives.
constexpr int kSkillShow = 3000;
// Of the 3000 ms, the icon rests for 1750, flies for 250, and the arrival plays for the last 1000.
constexpr int kSkillFlies = 1250;
constexpr int kSkillArrives = 1000;

}  // namespace

void SetIsRenderLevelUp(bool on)
{
    GetOverlays().celebration.Set(Celebration::kLevelUp, on, usualShow(0));
}

void SetIsRenderTaskOver(bool on)
{
    GetOverlays().celebration.Set(Celebration::kTaskOver, on, usualShow(1));
}

// It shares the task's flag, so switching either off switches off both.
void SetIsRenderPassStage(bool on)
{
    SetIsRenderTaskOver(on);
}

void SetIsRenderPopEffect(bool on, int variant, float bandFoot, int model, int life, float scale)
{
    GetOverlays().celebration.Set(Celebration::kPop, on, {variant, bandFoot, model, life, scale});
}

void SetTaskAddMoney(int amount)
{
    GetOverlays().celebration.m_nTaskAddMoney = std::max(amount, 0);
}

// Both are defined here because unique_ptr needs the whole CEffect to destroy it, and the header
// only declares it.
Celebration::Celebration() = default;
Celebration::~Celebration() = default;

void Celebration::Set(Kind kind, bool on, const Show& show)
{
    m_shows[kind] = on ? std::optional(show) : std::nullopt;
    if (on)
        m_started = kKinds;
}

// The index of the first show that is set. When none is, find_if gives the end of the array, which
// is kKinds.
Celebration::Kind Celebration::GetKind() const
{
    return static_cast<Kind>(std::ranges::find_if(m_shows, [](auto& show) { return show.has_value(); }) -
                             m_shows);
}

void Celebration::Draw()
{
    const Kind kind = GetKind();
    if (kind == kKinds)
        return;
    // Set puts m_started back to kKinds, so this also holds for a kind that already runs or has
    // run before.
    if (kind != m_started)
        start(kind);
    m_elapsed += GetTimeElapse();
    // Compared in 64 bits: as unsigned, a negative life would become huge and the show would
    // hardly end. So a life of 0 or less ends in its first Draw.
    if (int64_t{m_elapsed} >= m_shows[kind]->life)
        return end(kind);
    ModelStage stage(Moved(ScreenRect(), 0, OnScreen(0, m_shows[kind]->bandFoot).y), kCamera);
    stage.Draw(*m_effect);
}

void Celebration::start(Kind kind)
{
    const Show& show = *m_shows[kind];
    PlayUiSoundEffect(51);
    if (m_effect)
        m_effect->Reset();
    else
        m_effect = std::make_unique<CEffect>();
    m_effect->SetEffectType(kEffectStands);
    m_effect->SetEffectLife(show.life);
    m_effect->SetModelID(static_cast<uint32_t>(show.model));
    m_effect->SetScale(show.scale);
    m_effect->SetDirAngle(180);
    m_effect->SetPosXYZ(kStagePlace.x, kStagePlace.y, kStagePlace.z);
    m_effect->ShowGroup(0, show.variant);
    m_effect->SetAnimScale(1);
    m_started = kind;
    m_elapsed = 0;
}

// The end of a level also drops a waiting task, but a waiting pop effect stays and starts in the
// next Draw. A pop effect leaves the money alone.
void Celebration::end(Kind kind)
{
    m_shows[kind].reset();
    if (kind == kPop)
        return;
    // A new level stands for the task that brought it.
    m_shows[kTaskOver].reset();
    m_nTaskAddMoney = 0;
}

void ShowTitleStamp(int imageSet, int icon)
{
    GetOverlays().titleStamp.Start(imageSet, icon);
}

void TitleStamp::Start(int imageSet, int icon)
{
    m_imageSet = imageSet;
    m_icon = icon;
    m_elapsed = 0;
    m_scale = 5;
    m_rise = 0;
    m_stars.Play("particles_effect/xing2.plist", OnScreen(0.5f, 0.8f));
}

void TitleStamp::Draw()
{
    if (!IsOn())
        return;
    const unsigned frame = GetTimeElapse();
    // This frame's share of a change that takes so many ms.
    const auto share = [frame](float change, unsigned length) {
        // With frames of 20 ms, 3.4 over 200 ms is 10 steps of 0.34. A frame of 0 ms would divide
        // by zero, and one longer than the whole length makes the change at once.
        return frame == 0 ? 0 : change / static_cast<float>(std::max(length / frame, 1u));
    };
    m_elapsed += frame;
    if (m_elapsed > kGoneAt) {
        m_imageSet = m_icon = -1;
        return;
    }
    // The scale falls from 5 to 1.6 while the title comes down, then slowly to 1.5. The limits
    // catch uneven frames, and the min below catches a long frame that skipped the rest of the
    // fall.
    if (m_elapsed <= kStampedAt)
        m_scale = std::max(m_scale - share(3.4f, kStampedAt), 1.6f);
    else if (m_elapsed <= kLeavesAt)
        m_scale = std::max(std::min(m_scale, 1.6f) - share(0.1f, kLeavesAt - kStampedAt), 1.5f);
    else
        m_rise += FrameMs() * 2;

    DrawIcon(GetRect(), static_cast<unsigned>(m_imageSet), static_cast<unsigned>(m_icon));
    if (m_elapsed > kStampedAt)
        m_stars.Draw();
}

// The place comes from the present size, so the icon stays centred from side to side while it
// shrinks. One wider than the screen gets a negative left edge and hangs over both sides equally.
RECTF TitleStamp::GetRect() const
{
    const RECTF screen = ScreenRect();
    const RECTF icon =
        IconAt({}, static_cast<unsigned>(m_imageSet), static_cast<unsigned>(m_icon), 2 * m_scale);
    return Moved(icon, (screen.Width() - icon.Width()) / 2,
                 (screen.Height() - icon.Height()) * 0.8f + m_rise);
}

void RenderSkillEffect(int imageSet, int icon, float x, float y, float width, float height)
{
    GetOverlays().skillUnlock.Start(static_cast<unsigned>(imageSet), static_cast<unsigned>(icon),
                                    RectAt(x, y, std::trunc(width), std::trunc(height)));
    if (CPlayer* player = GetMainPlayer())
        player->BeginCannotMove(kSkillShow);
}

void RenderSkillEffect(int imageSet, int icon, std::string_view page, int control)
{
    // Without the control there is no show, and the player isn't held either. The rectangle is
    // taken once, so a control that moves later isn't followed.
    if (const ga::ui::Control* target = FindControl(page, control, PageMatch::First)) {
        const RECTF& rect = target->GetRect();
        RenderSkillEffect(imageSet, icon, rect.left, rect.top, rect.Width(), rect.Height());
    }
}

void SkillUnlock::Start(unsigned imageSet, unsigned icon, const RECTF& target)
{
    m_imageSet = imageSet;
    m_icon = icon;
    m_target = target;
    m_end = ga::time::GetCurTime() + kSkillShow;
    m_angle = 0;
    m_ring.Load("interfacetexture/quan_3.png");
    m_arrival.Restart(kUsualArrival);
}

void SkillUnlock::Draw()
{
    if (!IsOn())
        return;
    const int left = TimeUntil(*m_end);
    // The state is cleared before the call, so that a show begun by that call would not be wiped.
    if (left <= 0) {
        *this = {};
        return DetectionActivitiesOpenTipShow();
    }
    DrawShade(0x88000000);
    if (left < kSkillArrives)
        return m_arrival.Draw(Centre(m_target).x - 64, Centre(m_target).y - 64);
    if (left >= kSkillFlies) {
        const RECTF ring = CentredIn(ScreenRect(), 640, 640);
        ga::graphics::RenderTextureRotation(ring.left, ring.top, ring.Width(), ring.Height(), kWhite,
                                            m_ring.Get(), RECTF{0, 256, 0, 256}, m_angle);
        m_angle += FrameMs() * 0.1f;
    }
    DrawIcon(GetIconRect(), m_imageSet, m_icon);
}

// With 1125 ms left, 125 of the 250 ms of flight are over, so the icon is halfway. It flies at the
// default scale instead of 2, and its left and top edges, not its centre, meet those of the
// target.
RECTF SkillUnlock::GetIconRect() const
{
    const int flown = kSkillFlies - TimeUntil(*m_end);
    if (flown <= 0)
        return IconIn(ScreenRect(), m_imageSet, m_icon, 2);
    const RECTF start = IconIn(ScreenRect(), m_imageSet, m_icon);
    const float part = Ratio(flown, kSkillFlies - kSkillArrives);
    return Moved(start, (m_target.left - start.left) * part, (m_target.top - start.top) * part);
}
