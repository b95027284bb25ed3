// What a great blow does to everything: time slows down, the ground darkens, sounds fall silent.
#pragma once

#include <cstdint>

// Has the game's time run at this ratio, for so many real milliseconds.
void TimeRadioEffect(float ratio, uint32_t alive = 1000);

// Darkens the scene behind the fighters, for so many real milliseconds.
void BlackEffect(bool on, uint32_t alive = 1000);
// Whether it is on and its time isn't over.
bool IsBlackEffectRunning();
// When it began by the game clock's nowMs; null while it is off.
const uint32_t* GetBlackEffectTime();
uint32_t GetBlackEffectAliveTime();

// Once a frame: ends what has had its time.
void UpdateFightEffects();
// All at once, for a role that leaves the game.
void EndFightEffects();
