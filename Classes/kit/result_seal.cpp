/*
 * Plays a short show by one clock: Open notes the time, and what is drawn or sounded afterwards
 * follows from the milliseconds since then, not from a count of frames. Besides that, two flags
 * see to it that each sound comes once per Open. DrawLights paints from back to front, with the
 * disc last, and DrawStamp goes on top.
 */
#include "Classes/kit/result_seal.h"

#include <algorithm>
#include <utility>

#include "Classes/kit/motion.h"
#include "Classes/world/game.h"
#include "ga/graphics/quad.h"
#include "ga/time/time.h"

namespace {

constexpr int kStampSound = 49, kRingSound = 50;
constexpr unsigned kSidesCome = 1100, kLightsCome = 1200;  // ms

void drawMirrored(const RECTF& rect, unsigned texture, unsigned colour, bool isMirrored)
{
    if (texture)
        ga::graphics::RenderTexture(rect.left, rect.top, rect.Width(), rect.Height(), colour, texture,
                                    isMirrored, false);
}

}  // namespace

void ResultSeal::Open(const char* stamp)
{
    m_openedAt = ga::time::GetCurTime();
    m_isStamped = m_hasRung = false;
    m_stamp.Set(stamp ? stamp : "");
}

unsigned ResultSeal::age() const
{
    return ga::time::GetCurTime() - m_openedAt;
}

void ResultSeal::Update()
{
    if (!std::exchange(m_isStamped, true))
        PlayUiSoundEffect(kStampSound);
    // The age is tested first: otherwise the exchange would use up the flag at once, and the ring
    // would never sound.
    if (age() > kSidesCome && !std::exchange(m_hasRung, true))
        PlayUiSoundEffect(kRingSound);
}

void ResultSeal::DrawLights()
{
    const unsigned time = age();
    const RECTF& disc = m_page.RectOf(m_places.disc);
    if (time > kLightsCome) {
        const float steps = Travelled(time - kLightsCome, 1);
        if (const unsigned rays = m_rays.Get()) {
            const RECTF& place = m_page.RectOf(m_places.rays);
            const auto alpha = static_cast<unsigned>(std::min(3 * steps, 255.0f));
            ga::graphics::RenderTextureRotation(place.left, place.top, 700, 700, WithAlpha(kWhite, alpha),
                                                rays, Travelled(time % 12'000, 1));
        }
        drawBurst(steps * m_burstSpeed);
    }
    if (time > kSidesCome) {
        const float slide = std::max(300 - Travelled(time - kSidesCome, 70), 0.0f);
        drawMirrored(Moved(m_page.RectOf(m_places.left), slide, slide), m_side.Get(), kWhite, true);
        drawMirrored(Moved(m_page.RectOf(m_places.right), -slide, slide), m_side.Get(), kWhite, false);
    }
    DrawPicture(disc, m_disc.Get());
    // A flash: for 30 ms a second disc, 10 larger on every side, lies over the first. A slow frame
    // can miss it.
    if (time >= kLightsCome && time <= kLightsCome + 30)
        DrawPicture(Grow(disc, 10), m_disc.Get());
}

void ResultSeal::drawBurst(float steps)
{
    const float alpha = 200 - 10 * steps;
    // Gone from step 19.5 on, where 200 - 195 = 5. Leaving here also keeps a negative alpha from
    // the cast to unsigned. At step 10 the copies are 10 larger on every side, at alpha 100.
    if (alpha <= 5)
        return;
    const unsigned colour = WithAlpha(kWhite, static_cast<unsigned>(alpha));
    DrawPicture(Grow(m_page.RectOf(m_places.disc), steps), m_disc.Get(), colour);
    drawMirrored(Grow(m_page.RectOf(m_places.left), steps), m_side.Get(), colour, true);
    drawMirrored(Grow(m_page.RectOf(m_places.right), steps), m_side.Get(), colour, false);
}

// It hovers for a moment before it comes down.
void ResultSeal::DrawStamp()
{
    constexpr unsigned kHover = 433;
    const unsigned time = age();
    // After the hover it falls from 200 - 52 = 148 to 50 - 52 = -2, so it comes to rest 2 smaller
    // on every side than its place.
    const float height =
        time < kHover ? 200 - Travelled(time, 4) : std::max(200 - Travelled(time - kHover, 25), 50.0f) - 52;
    DrawPicture(Grow(m_page.RectOf(m_places.stamp), height), m_stamp.Get());
}
