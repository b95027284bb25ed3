// The lucky draws that cost nothing. Times are those of the server's calendar.
#pragma once

class CPlayer;

// Of the draw for money, a day.
constexpr int GetFreeLuckyMaxTime()
{
    return 5;
}

// Whether the activity bar may point at the draws at all.
bool GetLuckyFreeBe(const CPlayer& player, unsigned now);
// Seconds until one is free: 0 when one is, -1 when none is left for today.
int GetFreeDrawWait(const CPlayer& player, unsigned now);
