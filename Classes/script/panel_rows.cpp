// The main player's panel in a town, and his bar in a fight.
#include "Classes/kit/questions.h"
#include "Classes/screens/hud/leaving.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/hud/simpleinfopage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

// Rows with onPage lead to a method of a screen, and those with call to free functions. The true
// is what PlayFightPowerChangeEffect gets as its last argument when a script leaves it out.
constexpr Row kPanels[] = {
    {"SetEscapeState", onPage<&CNameBarPage::SetEscapeState>},
    {"Escape", call<Escape>},
    {"OnTouchGouMaiTiLi", call<TouchGouMaiTiLi>},
    {"SetShowFightPowerInfo", onPage<&CSimpleInfoPage::SetShowFightPower>},
    {"PlayEffectOnSimpleInfoPage", onPage<&CSimpleInfoPage::PlayEffectOnControl>},
    {"PlayFightPowerChangeEffect", onPage<&CSimpleInfoPage::PlayFightPowerChangeEffect>, {true}},
};

}  // namespace

void bindPanels(Package& package)
{
    package.addGlobals(kPanels);
}
