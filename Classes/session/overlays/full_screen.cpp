/*
 * Runs a pulsing picture, a zooming icon, delayed particles and a timed animation over the whole
 * screen. The free functions start the matching member of the shared Overlays, whose
 * DrawFullScreen calls each Draw. Drawing also moves the state on, so each Draw belongs in a frame
 * once. The pulse counts frames; the others go by ms.
 */
#include "Classes/session/overlays/full_screen.h"

#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "ga/math/saturate.h"
#include "ga/ui/particle_system.h"

using ga::math::saturate;
using ga::time::GetTimeElapse;

void BeginScreenChangeRed(const char* picture)
{
    GetOverlays().redScreen.Start(picture);
}

void StopScreenChangeRed()
{
    GetOverlays().redScreen = {};
}

void SetRenderFullScreenIconEffect(int imageSet, int icon, float y, float width, float height, int shownAt,
                                   int heldUntil, int goneAt)
{
    GetOverlays().zoomingIcon.Start({static_cast<unsigned>(imageSet), static_cast<unsigned>(icon),
                                     OnScreen(0, y).y, width, height, saturate<unsigned>(shownAt),
                                     saturate<unsigned>(heldUntil), saturate<unsigned>(goneAt)});
}

void SetRenderFullScreenPlistFile(const char* file, int seconds, float x, float y, int delay)
{
    GetOverlays().screenParticles.Add(file, seconds, OnScreen(x, y), saturate<unsigned>(delay));
}

void PlaySpecialSceneAnimNotice(float width, float height, int animation, int duration, float scale, float y)
{
    // Half the scaled size goes off the middle: on a screen 1000 wide, a width of 200 at scale 2
    // starts at 300.
    const POINTF middle = OnScreen(0.5f, y);
    GetOverlays().animNotice.Start(static_cast<unsigned>(animation), duration,
                                   {middle.x - scale * width / 2, middle.y - scale * height / 2}, scale);
}

void RedScreen::Start(const char* picture)
{
    // A running pulse keeps its picture; StopScreenChangeRed swaps in a fresh object, after which
    // another can load.
    if (!std::exchange(m_isOn, true))
        m_picture.Load(picture);
}

void RedScreen::Draw()
{
    if (!m_isOn)
        return;
    // Goes 250, 245 and on down to 5, then 255 again: 51 frames. Testing first keeps the unsigned
    // value from wrapping.
    m_alpha = m_alpha > 5 ? m_alpha - 5 : 255;
    DrawPicture(ScreenRect(), m_picture.Get(), WithAlpha(kWhite, m_alpha));
}

void ZoomingIcon::Draw()
{
    if (!m_isOn)
        return;
    m_elapsed += GetTimeElapse();
    // The alpha is also 0 at the very start, as in 3 * 255 / 1000, so both times must have passed
    // first.
    if (m_elapsed > m_plan.shownAt && m_elapsed > m_plan.heldUntil && GetAlpha() == 0) {
        m_isOn = false;
        return;
    }
    const float width = GetWidth();
    DrawIcon(RectAt(OnScreen(0.5f, 0).x - width / 2, m_plan.y, width, m_plan.height), m_plan.imageSet,
             m_plan.icon, WithAlpha(kWhite, GetAlpha()));
}

unsigned ZoomingIcon::GetAlpha() const
{
    const auto share = [](uint64_t part, unsigned whole) {
        return static_cast<unsigned>(part * 255 / whole);
    };
    if (m_elapsed < m_plan.shownAt)
        return share(m_elapsed, m_plan.shownAt);
    if (m_elapsed == m_plan.shownAt || m_elapsed <= m_plan.heldUntil)
        return 255;
    // With goneAt 3000, an elapsed 2400 gives 600 * 255 / 3000 = 51.
    return m_elapsed < m_plan.goneAt ? share(m_plan.goneAt - m_elapsed, m_plan.goneAt) : 0;
}

float ZoomingIcon::GetWidth() const
{
    // 1 stands for the screen's width, 0 for the plan's own.
    float widened = 0;
    if (m_elapsed <= m_plan.shownAt)
        widened = 1 - Ratio(m_elapsed, m_plan.shownAt);
    else if (m_elapsed > m_plan.heldUntil)
        widened = Ratio(m_elapsed - m_plan.heldUntil, int64_t{m_plan.goneAt} - m_plan.heldUntil);
    return m_plan.width + (ScreenRect().Width() - m_plan.width) * widened;
}

void ScreenParticles::Add(const char* file, int seconds, POINTF place, unsigned delay)
{
    PlacedEffect particles;
    particles.Play(file, place);
    if (!particles.Get())
        return;
    particles.Get()->setLife(static_cast<float>(seconds));
    m_entries.push_back({std::move(particles), delay, 0, seconds * 1000.0});
}

void ScreenParticles::Draw()
{
    // The time left runs only after the delay: 500 ms of delay and 2 seconds last about 2500 ms.
    std::erase_if(m_entries, [](Entry& entry) {
        entry.waited += GetTimeElapse();
        if (entry.waited < entry.delay)
            return false;
        entry.particles.Draw();
        entry.msLeft -= GetTimeElapse();
        return entry.msLeft <= 0;
    });
}

void AnimNotice::Start(unsigned animation, int duration, POINTF corner, float scale)
{
    m_animation.Restart(animation);
    // Animation 0 leaves no time, which also ends a running notice.
    m_msLeft = animation == 0 ? 0 : duration;
    m_corner = corner;
    m_scale = scale;
}

void AnimNotice::Draw()
{
    if (!IsOn())
        return;
    m_animation.Draw(m_corner.x, m_corner.y, m_scale);
    m_msLeft -= saturate<int>(GetTimeElapse());
}
