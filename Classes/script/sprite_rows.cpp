// The pages of sprites, for guides that lead through them.
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/screens/sprites/spritemainpage.h"
#include "Classes/screens/sprites/spritestorehousepage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

void openDraws()
{
    // The script gives no argument: the kind of page to come from is fixed here, which is why the
    // row calls this function and not openPage.
    OpenPage<CSpriteCollectPage>(SPRITE_PAGE_NONE);
}

void openHouse()
{
    // Both arguments are fixed here as well, so a script cannot choose another start for the
    // storehouse.
    OpenPage<CSpriteStorehousePage>(SPRITE_PAGE_MAIN, 0);
}

// The value in braces fills the last parameter when a script leaves it out, so a bare
// OnTouchSpriteCollectBt() passes true.
constexpr Row kSprites[] = {
    {"OpenSpriteCollectPage", call<openDraws>},
    {"CloseSpriteCollectPage", closePage<CSpriteCollectPage>},
    {"OnTouchSpriteCollectBt", onPage<&CSpriteCollectPage::OnTouchCollect>, {true}},
    {"GetSpriteCollectEffectOver", onPage<&CSpriteCollectPage::GetSpriteEffectPlayerOver>},
    {"OpenSpriteHouse", call<openHouse>},
    {"GetCanUseSpriteRectf", onPage<&CSpriteStorehousePage::GetFirstCanUseSpriteRectf>, {true}},
    {"GetSpriteMainPageFreePos", onPage<&CSpriteMainPage::GetFreePosControlRectf>, {true}},
};

}  // namespace

void bindSprites(Package& package)
{
    package.addGlobals(kSprites);
}
