// What the overlays of actors, items and effects paint alike. All of it needs a Render2D; points are in
// design units.
#pragma once

#include <string_view>

#include "ga/types.h"
#include "ga/ui/type_font.h"

namespace overlay {

inline constexpr unsigned kWhite = 0xFFFFFFFF;
inline constexpr unsigned kBlack = 0xFF000000;
inline constexpr unsigned kGold = 0xFFE69D00;

// Null when it isn't loaded.
ga::ui::TypeFont* Font();

// With a black edge, from the left or the middle of its foot.
void DrawText(ga::ui::TypeFont& font, POINTF pen, std::string_view text, unsigned colour, float scale = 1);
void DrawCentred(ga::ui::TypeFont& font, POINTF foot, std::string_view text, unsigned colour,
                 float scale = 1);

struct Icon {
    int set = 0;
    int number = 0;

    // 0 while its set isn't loaded.
    POINTF size(float scale = 1) const;
    // From the lower left corner.
    void draw(POINTF corner, POINTF size) const;
};

// An arrow that bobs up from a place, and above it a text in a bubble unless that is empty.
void DrawPointer(POINTF foot, std::string_view text, unsigned colour, float margin = 20);
// The same while a guide points at goods or an NPC of that name.
void DrawPickUpHint(POINTF foot, const char* origname);

}  // namespace overlay
