/*
 * Lets rewards shrink one by one into their places in a row, working each one's size out afresh
 * from the time since Start. Landings are counted in Draw alone, so with goods in the list
 * HaveLanded stays false until Draw has run. AreNamed goes by the clock and doesn't wait for that
 * count.
 */
#include "Classes/kit/landing_goods.h"

#include <utility>

#include "Classes/world/game.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

constexpr unsigned kPause = 500;        // ms from one to the next
constexpr unsigned kNamesAfter = 2000;  // ms, and a pause for each
constexpr float kFallSpeed = 0.3f;      // units a ms

}  // namespace

void LandingGoods::Start(std::vector<Goods> goods, unsigned delay, float size, int sound)
{
    m_goods = std::move(goods);
    m_start = GetCurTime();
    m_delay = delay;
    m_size = size;
    m_sound = sound;
    m_landed = 0;
}

bool LandingGoods::AreNamed() const
{
    // The delay isn't part of this: three goods are named more than 2000 + 3 * 500 = 3500 ms after
    // Start.
    return GetCurTime() - m_start > kNamesAfter + kPause * m_goods.size();
}

void LandingGoods::Draw(const RECTF& middle, const RowLook& look)
{
    if (!std::exchange(m_isLoaded, true))
        m_burst.Load("particles_effect/dianji2.plist");
    RowLook row = look;
    row.flow = Flow::Centred;
    if (!AreNamed())
        row.cell.count = CountStyle::None, row.cell.nameScale = 0;

    const int count = static_cast<int>(m_goods.size());
    const auto passed = static_cast<float>(GetCurTime() - m_start);
    for (int i = 0; i < count; ++i) {
        const float fallen = passed - static_cast<float>(m_delay + kPause * static_cast<unsigned>(i));
        if (fallen <= 0)
            break;
        // At 0.3 units a ms, a margin of 100 is gone after some 333 ms, before the next one
        // appears.
        const float size = m_size - fallen * kFallSpeed;
        DrawGoods(m_goods[i], Grow(PlaceInRow(middle, row, i, count), std::max(size, 0.0f)), row.cell);
        // They land in order, so comparing with the counter gives each one a single burst and
        // sound; after a long frame several may land in one pass.
        if (size <= 0 && i == m_landed) {
            ++m_landed;
            m_burst.Restart();
            if (m_sound)
                PlayUiSoundEffect(m_sound);
        }
    }
    // Before the first landing the index would be -1.
    if (m_landed > 0)
        m_burst.DrawAt(Centre(PlaceInRow(middle, row, static_cast<int>(m_landed) - 1, count)));
}
