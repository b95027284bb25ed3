// Which scenes belong to which activity.
#pragma once

inline constexpr int kOverlordActivity = 2;

void LoadActivityScenes();
bool IsMeInActivityScene(int activity, int scene);
