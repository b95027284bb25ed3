/*
 * Plays the lights of the anger state, moved on by the draw calls themselves. Begin starts the
 * stages that Draw walks through, from Lights over Streaks to Burst, until it returns true;
 * DrawKindling then waits one flare and lights the fire, and BeginReturn with DrawReturn plays the
 * closing flare. All of them share m_anim, so assigning it a fresh index is what starts a phase.
 */
#include "Classes/screens/hud/fight/anger_entry.h"

#include <cmath>

#include "Classes/kit/page_art.h"
#include "ga/graphics/quad.h"
#include "ga/time/time.h"

namespace {

constexpr float kStreakWidth = 256, kStreakHeight = 32;
constexpr float kStreakAngles[] = {345, 20, 70, 110, 106};
constexpr float kStreakSpeeds[] = {1.5f, 1.5f, 1.5f, 1.5f, 3};
constexpr float kFireScale = 1.6f;

}  // namespace

const AngerTraits& GetAngerTraits(int occupation)
{
    // Entry 0 holds the defaults and serves any occupation outside 1 to 6.
    static constexpr AngerTraits kTraits[] = {{},          {10, 1, 5},  {29, 4, 28}, {50, 2, 45},
                                              {70, 5, 65}, {90, 1, 85}, {0, 1, 115}};
    return kTraits[occupation >= 1 && occupation <= 6 ? occupation : 0];
}

AngerEntry::AngerEntry(Page& page) : m_streak(page, "interfacetexture/guang.png") {}

void AngerEntry::Open()
{
    m_isReturning = false;
    // Keeps the index and resets the rest, so a fire already kindled goes on burning, while after
    // DrawReturn the index is kFlare and DrawFire shows nothing.
    m_anim = {m_anim.index};
}

void AngerEntry::Begin()
{
    m_isReturning = false;
    m_nAngerStage = Stage::Lights;
    m_anim = {kFlare};
}

void AngerEntry::BeginReturn()
{
    m_isReturning = true;
    m_anim = {kFlare};
}

// Each call moves it on.
void AngerEntry::play(float x, float y, float scale, unsigned colour)
{
    m_anim.elapsed += ga::time::GetTimeElapse();
    ga::ui::Manager::GetInstance()->DrawSequenceAnim(x, y, m_anim, colour, scale);
}

void AngerEntry::playAround(const RECTF& attack, float scale, unsigned colour)
{
    play(Centre(attack).x - 64 * scale, Centre(attack).y - 64 * scale, scale, colour);
}

bool AngerEntry::Draw(const RECTF& attack, const Others& others)
{
    if (m_nAngerStage == Stage::Lights) {
        drawLights(attack, others);
    } else if (m_nAngerStage == Stage::Streaks) {
        drawStreaks(attack);
    } else {
        playAround(attack, kFireScale, kWhite);
        if (m_anim.loops != 0) {
            m_anim = {kFlare};
            return true;
        }
    }
    return false;
}

void AngerEntry::drawLights(const RECTF& attack, const Others& others)
{
    // All five buttons share one animation and each play adds the elapsed time, so it runs five
    // times as fast here. Loops 0, 1 and 2 are shown; the test in the loop stops as soon as the
    // third is over.
    for (size_t i = 0; i < others.size() && m_anim.loops <= 2; ++i)
        play(others[i].left - 5, others[i].top - 5, 1, kWhite);
    if (m_anim.loops <= 2)
        return;
    m_nAngerStage = Stage::Streaks;
    m_anim = {kFlare};
    for (size_t i = 0; i < others.size(); ++i) {
        const POINTF from = Centre(others[i]);
        const float dx = Centre(attack).x - from.x, dy = Centre(attack).y - from.y;
        const float way = std::hypot(dx, dy);
        // A button right on the attack's centre gets no direction, which avoids dividing by zero.
        m_streaks[i] = {from, way > 0 ? POINTF{dx / way, dy / way} : POINTF{}};
    }
}

void AngerEntry::drawStreaks(const RECTF& attack)
{
    for (size_t i = 0; i < m_streaks.size(); ++i) {
        auto& [place, direction] = m_streaks[i];
        ga::graphics::RenderTextureRotation(place.x - kStreakWidth / 2, place.y - kStreakHeight / 2,
                                            kStreakWidth, kStreakHeight, kWhite, m_streak.Get(),
                                            kStreakAngles[i]);
        // With 20 elapsed, a speed of 1.5 moves a streak by 15 and the last one's 3 by 30.
        const float step = kStreakSpeeds[i] * static_cast<float>(ga::time::GetTimeElapse()) * 0.5f;
        place = {place.x + direction.x * step, place.y + direction.y * step};
    }
    // The first streak alone ends the stage, by its x, so its button is expected to the left of
    // the attack.
    if (m_streaks[0].place.x >= Centre(attack).x)
        m_nAngerStage = Stage::Burst;
}

void AngerEntry::DrawKindling(const RECTF& attack)
{
    if (m_anim.index == kFlare) {
        playAround(attack, 1, 0x00000001);  // unseen, for its time alone
        if (m_anim.loops != 0)
            m_anim = {kFire};
    }
    DrawFire(attack);
}

void AngerEntry::DrawFire(const RECTF& attack)
{
    if (m_anim.index == kFire)
        playAround(attack, kFireScale, kWhite);
}

void AngerEntry::DrawReturn(const RECTF& attack)
{
    playAround(attack, 1.5f, kWhite);
    if (m_anim.loops != 0)
        Open();
}
