// Tells whoever lends windows, fonts and image sets to others, scripts for one, when such an object goes.
#pragma once

namespace ga::ui {

inline void (*g_onDestroyed)(const void* object) = [](const void*) {};

}  // namespace ga::ui
