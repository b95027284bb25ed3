// The tabs that raise a sprite have much in common: the sprite, what it adds now beside what it would add
// then, and what came of it, rising over the page.
#pragma once

#include <string>
#include <string_view>

#include "Classes/screens/sprites/rising_texts.h"
#include "Classes/screens/sprites/sprite_portrait.h"
#include "Classes/screens/sprites/sprite_rows.h"
#include "Classes/screens/sprites/sprite_tab.h"

class TrainingTab : public SpriteTab {
protected:
    // Counted from its first control on.
    enum Place : unsigned {
        kName = 0,
        kStyle = 2,
        kFigure = 3,
        kBackdrop = 4,
        kPlaceInTeam = 6,
        kFirstRow = 7,
        kSecondRow = 8,  // gives the distance
        // The heads of both columns, and what stands between them.
        kNow = 12,
        kArrow = 13,
        kThen = 14,
    };

    TrainingTab(CSpriteAttributePage& page, Look look);

    void Enter() override { m_results.Clear(); }

    const RECTF& At(unsigned place) const;
    void Tell(int text);
    void Tell(std::string text) { m_results.Push(std::move(text)); }

    // Its name may have something behind it.
    void DrawSprite(CSpirit& sprite, std::string_view behindName = {}) const;
    // Without a `then` it has reached the limit. Of what comes with stars it may have more then.
    void DrawColumns(const CSpirit& sprite, const SpriteRows& now, const SpriteRows* then,
                     int moreStars = 0) const;
    void DrawResults();

private:
    RisingTexts m_results;
};

inline constexpr unsigned kNoStep = 0xFF848484;     // of what can't grow
inline constexpr unsigned kShortfall = 0xFFFF0000;  // of what he lacks
inline constexpr unsigned kCovered = 0xFFFFFEF0;
