// The pages of sprites, as one of them tells another where closing it leads back to.
#pragma once

enum E_SPRITE_PAGETYPE : int {
    SPRITE_PAGE_NONE,
    SPRITE_PAGE_MAIN,
    SPRITE_PAGE_DRAWS,
    // The tabs of a sprite's own page.
    SPRITE_PAGE_ATTRIBUTES,
    SPRITE_PAGE_FEED,
    SPRITE_PAGE_STARS,
    SPRITE_PAGE_ADVANCE,
    SPRITE_PAGE_HOUSE,
};
