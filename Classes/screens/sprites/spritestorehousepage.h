// All sprites of the player, eight a page. One that is tapped goes into the place of the team that the page
// was opened for, or else shows what it is.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"
#include "Classes/screens/sprites/sprite_pages.h"
#include "Classes/screens/sprites/sprite_portrait.h"

class CSpriteStorehousePage : public FullPage {
public:
    static constexpr int kNoPlace = -1;

    using Page::Open;
    // Shows a style, or with 0 all. `place` is that of a sprite in the team, by its state.
    void Open(E_SPRITE_PAGETYPE opener, int style, int place = kNoPlace);
    void Close() override;

    // The player's sprites are others now; it goes on showing what it shows.
    void InitData();
    void SetShowTypeAndPage(int style, int page);
    // For guides: the first sprite that could go out, or else stand ready. Turns to it; all 0 without one.
    RECTF GetFirstCanUseSpriteRectf(bool out);

private:
    static constexpr int kCells = 8;

    // Found again by its type: the server may take it away.
    struct Listed {
        int type;
        int style;
        int colour;
        int power;
        bool canBeTrained;
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void InitShowSprite();
    void countTeam();
    void turn(int by);
    void choose(int cell);
    void ChangeSprite(int type);

    E_SPRITE_PAGETYPE m_opener = SPRITE_PAGE_NONE;
    int m_place = kNoPlace;
    RowPager<Listed> m_sprites{*this, kCells};  // of the shown style
    std::array<std::string, 4> m_counts;
    TabRow m_styles{*this};
    std::array<SpriteBackdrop, kCells> m_backdrops;
    std::array<RedDot, kCells> m_marks;
};
