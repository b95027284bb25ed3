// What a task has paid, and by how much the player's fight power has changed.
#pragma once

#include <cstdint>

#include "Classes/kit/motion.h"

// The pay of a task of the table, or else the bounty of one that the player holds. Not while another shows.
void SetRenderMission(int task, bool isDirect = true);
// Takes the fight power of now as it is, without a gain.
void ResetPlayerFightPower();

// It moves by the frame, not by the clock.
class TaskReward {
public:
    void Draw();
    bool IsOn() const { return m_money != 0 || m_exp != 0; }

    int m_money = 0;
    int m_exp = 0;

private:
    void drawRow(const char* origname, int amount, float y) const;

    float m_scale = 4;
    float m_rise = 0;
    int m_alpha = 255;
};

// Changes that follow each other closely are shown as one.
class FightPowerGain {
public:
    // Watches the player; only in a town is anything shown.
    void Draw();
    void DrawParticles();
    void Forget() { m_last = 0; }

    // 0 while none is shown.
    int64_t GetGain() const { return m_isShown ? m_last - m_from : 0; }

private:
    void watch(int64_t power);
    void drawGain(int64_t gain) const;

    int64_t m_last = 0;  // 0: not known yet
    int64_t m_from = 0;
    bool m_isShown = false;
    bool m_isRise = false;
    size_t m_digits = 0;  // that it makes room for
    unsigned m_changedAt = 0;
    unsigned m_elapsed = 0;
    PlacedEffect m_flash;
    PlacedEffect m_sparks;
};
