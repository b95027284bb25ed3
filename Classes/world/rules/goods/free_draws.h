// The lucky draws that cost nothing. Times are those of the server's calendar.
#pragma once

class CPlayer;

// What is drawn for: money, or one of two sums of gold.
enum class DrawKind { Money, SmallGold, BigGold };
inline constexpr int kDrawKinds = 3;

// Of the draw for money, a day.
constexpr int GetFreeLuckyMaxTime()
{
    return 5;
}

// Whether the activity bar may point at the draws at all.
bool GetLuckyFreeBe(const CPlayer& player, unsigned now);
// Whether his level allows such draws.
bool IsDrawOpen(const CPlayer& player, DrawKind kind);
// Seconds until one is free: 0 when one is, -1 when none is left for today.
int GetFreeDrawWait(const CPlayer& player, DrawKind kind, unsigned now);
// The same for whichever draw comes first, of those that he may use.
int GetFreeDrawWait(const CPlayer& player, unsigned now);
