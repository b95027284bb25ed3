// Small things that move with the game's time. Those that draw go on by one frame each time they are drawn.
//
//     SeqAnim m_spark{43};
//     m_spark.Draw(RectOf(BUTTON));
#pragma once

#include <cstdint>
#include <optional>

#include "Classes/kit/page_art.h"
#include "ga/ui/color_anim.h"
#include "ga/ui/effect.h"
#include "ga/ui/manager.h"

// From 0 to 1. `ofNothing` is for a whole of 0 or less.
float Ratio(int64_t part, int64_t whole, float ofNothing = 1);

// A sequence animation. Drawn several times in a frame, it goes on only once.
class SeqAnim {
public:
    explicit SeqAnim(unsigned index = 0) { m_state.index = index; }

    void Restart() { m_state = {m_state.index}; }
    void Restart(unsigned index) { m_state = {index}; }
    // Whether it has come to its end since it was restarted.
    bool HasPlayed() const { return m_state.loops > 0; }

    // Again and again: stretched, or at its own size from its lower left corner on.
    void Draw(const RECTF& rect, unsigned colour = kWhite);
    void Draw(float x, float y, float scale = 1, unsigned colour = kWhite);
    // With its middle on that of a place. Such an animation is twice as large as icon 1 of image set 7.
    void DrawAround(const RECTF& rect, float scale);
    // Nothing, and false, once it has played.
    bool PlayOnce(const RECTF& rect);

private:
    void advance();

    ga::ui::Manager::tagSequecenAnim m_state;
    unsigned m_drawnAt = 0;
};

// Goes from `low` to `high` in so many ms, and back in as many, for ever: an alpha, a size.
struct Pulse {
    float low = 127;
    float high = 255;
    unsigned length = 430;

    float Get() const;
    // The colour with the pulse as its alpha.
    unsigned Tint(unsigned colour = kWhite) const { return WithAlpha(colour, static_cast<unsigned>(Get())); }
};

// How far something has come since so many ms that moves so much in each thirtieth of a second.
constexpr float Travelled(unsigned since, float perFrame)
{
    return static_cast<float>(since) * 0.03f * perFrame;
}

// True in every other stretch of so many ms.
bool Blinks(unsigned length);

// Tells when another second has passed.
class SecondTicker {
public:
    void Restart();
    // True once a second, from the first call on if it wasn't restarted; after a long frame it catches up
    // call by call.
    bool Ticks();

private:
    std::optional<unsigned> m_last;
};

// The time until something happens.
class Countdown {
public:
    void Start(int64_t seconds);
    void Stop() { m_isRunning = false; }
    bool IsRunning() const { return m_isRunning; }
    // Rounded up; 0 when it has run out or was stopped.
    int GetSeconds() const;
    // True once, when it has run out. It is stopped then.
    bool Expires();

private:
    unsigned m_start = 0;
    int64_t m_length = 0;  // ms
    bool m_isRunning = false;
};

// Particles that stay at a point of the screen. Their file is read when they first play.
class PlacedEffect {
public:
    // From the beginning.
    void Play(const char* file, POINTF place)
    {
        if (!m_particles.Get())
            m_particles.Load(file);
        m_place = place;
        m_particles.Restart();
    }
    void MoveTo(POINTF place) { m_place = place; }
    void Stop() { m_particles.Stop(); }
    // Goes on by one frame.
    void Draw() { m_particles.DrawAt(m_place); }

    ga::ui::ParticleSystemQuad* Get() const { return m_particles.Get(); }
    POINTF GetPlace() const { return m_place; }

private:
    ga::ui::Effect m_particles;
    POINTF m_place;
};

// What a bar has just lost: it shrinks back to the fill in eight steps, under a flash that fades.
//
//     m_trail.Follow(part);
//     DrawBar(rect, m_trail.GetFlash(), 0, 5, Align::Left, WithAlpha(kWhite, m_trail.GetAlpha()));
//     DrawBar(rect, m_trail.GetTrail(), 0, 127);
class BarTrail {
public:
    // Without a trail.
    void Reset(float part) { m_from = m_to = part; }
    // Once a frame, with how full the bar is.
    void Follow(float part);

    bool IsRunning() const;
    // How far the fill reaches with the trail; and the flash, 0 without one.
    float GetTrail() const;
    float GetFlash() const { return IsRunning() ? m_from : 0; }
    unsigned GetAlpha() const;

private:
    unsigned steps() const;

    float m_from = 0;
    float m_to = 0;
    unsigned m_start = 0;
};

// A picture that turns about its centre.
void DrawHalo(const RECTF& rect, unsigned texture, float degreesPerSecond = 100, unsigned colour = kWhite);

// The frame that flashes around what is selected.
class SelectionFlash {
public:
    void Draw(const RECTF& rect, unsigned imageSet = 3, const char* style = "StaticNormal");

private:
    ga::ui::ColorAnim m_colour;
    bool m_isLoaded = false;
};

// The mark in the upper right corner of what wants attention.
class RedDot {
public:
    void Draw(const RECTF& rect);
    // With its middle at a point.
    void DrawAt(POINTF point);

private:
    SeqAnim m_dot{43};
    ga::ui::Effect m_sparks;
    bool m_isLoaded = false;
};
