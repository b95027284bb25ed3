// The badge that stands behind the name of a VIP.
#pragma once

inline constexpr int kTopVipLevel = 20;

// -1 for a level that there isn't.
int GetVipImagesetId(int vipLevel);
int GetVipIconId(int vipLevel);
