/*
 * Draws the progress of a charge and adds sparks and a word as it passes its degrees. Begin resets
 * the clock, and Draw itself advances it by the frame's length, so it has to be called once in
 * each frame. DrawSparks asks only which sparks have started, not whether the charge still runs.
 */
#include "Classes/screens/hud/fight/charge_bar.h"

#include <string>
#include <utility>

#include "Classes/kit/motion.h"
#include "ga/time/time.h"

namespace {

constexpr unsigned kBarImages = 8, kFill = 1, kFrame = 2, kFullFrame = 4;
constexpr unsigned kWordImages = 36;

// Each word flies in while the bar fills from one part to the other.
struct Word {
    float from, to;
    unsigned icon;
};
constexpr Word kWords[] = {{0.2f, 0.4f, 7}, {0.4f, 0.7f, 6}, {0.7f, 1, 5}};

void drawWord(const RECTF& bar, float part)
{
    for (const Word& word : kWords) {
        if (part < word.from || part > word.to)
            continue;
        // Runs from 1 to 0 while the word flies in. At part 0.3 the first word has 0.5: x is 136
        // left of the centre, y 50 past the bar's bottom, alpha 192.
        const float far = (word.to - part) / (word.to - word.from);
        return DrawIcon(POINTF{Centre(bar).x - 272 * far, bar.bottom + 100 * (1 - far)}, kWordImages,
                        word.icon, {.colour = WithAlpha(kWhite, static_cast<unsigned>(125 * far) + 130)},
                        4 * far);
    }
}

}  // namespace

ChargeBar::ChargeBar()
{
    for (size_t i = 0; i < m_sparks.size(); ++i)
        m_sparks[i].effect.Load(("particles_effect/xuli_" + std::to_string(i + 1) + ".plist").c_str());
}

void ChargeBar::Begin(unsigned ms)
{
    m_bCharging = true;
    m_dwChargeTime = ms;
    m_dwChargeElapsed = 0;
    for (Sparks& sparks : m_sparks)
        sparks.isStarted = false;
}

void ChargeBar::Draw(const RECTF& bar)
{
    // Ends the charge before the elapsed time can pass the whole, so the subtraction can't wrap.
    // With 1000 ms and frames of 16, the bar is last drawn at 992.
    m_bCharging &= m_dwChargeTime != 0 && ga::time::GetTimeElapse() <= m_dwChargeTime - m_dwChargeElapsed;
    if (!m_bCharging)
        return;
    m_dwChargeElapsed += ga::time::GetTimeElapse();
    const float part = Ratio(m_dwChargeElapsed, m_dwChargeTime);
    const bool reached[] = {part > 0.33f, part > 0.66f, part >= 0.95f};
    for (size_t i = 0; i < m_sparks.size(); ++i) {
        // Each effect restarts once in a charge, in the first frame past its mark.
        if (reached[i] && !std::exchange(m_sparks[i].isStarted, true))
            m_sparks[i].effect.Restart();
    }

    DrawIcon(bar, kBarImages, reached[2] ? kFullFrame : kFrame);
    // The part is measured in halves, to go with the factor of 2 at the end.
    DrawIcon(POINTF{bar.left, bar.top}, kBarImages, kFill,
             {.part = RECTF{0, part * bar.Width() / 2, 0, bar.Height() / 2}}, 2);
    drawWord(bar, part);
}

void ChargeBar::DrawSparks(const RECTF& bar)
{
    float x = bar.left;
    for (Sparks& sparks : m_sparks) {
        x += bar.Width() / 6;
        if (sparks.isStarted)
            sparks.effect.DrawAt({x, Centre(bar).y});
    }
}
