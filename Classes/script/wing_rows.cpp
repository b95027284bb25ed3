// Wings and the horcrux: scripts open their pages, and ask whether something waits there.
#include "Classes/screens/wings/showgoodspage.h"
#include "Classes/screens/wings/wingadvance.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/screens/wings/wingupdate.h"
#include "Classes/script/page_binding.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

using namespace lua;

namespace {

// The player is tested first because the wing book takes a reference; before there is a player the
// answer is false.
bool hasWingMeet()
{
    return GetMainPlayer() && GetWingBook().HasWingMeet(*GetMainPlayer());
}

bool hasHorcruxMeet()
{
    return GetMainPlayer() && GetIsCanUptade(*GetMainPlayer());
}

// OpenTrueWingPage without an argument opens the page for wing 0. The two questions take no
// arguments and are always about the main player.
constexpr Row kWings[] = {
    {"OpenTrueWingPage", call<[](int wing) { OpenPage<CWingInfo>(wing); }>, {0}},
    {"HasWingMeet", call<hasWingMeet>},
    {"HasHorcruxMeet", call<hasHorcruxMeet>},
    {"GetHunQiCaiLiaoRectf", onPage<&CWingUpdate::GetRectfGoodsFromByPos>, {""}},
    {"ShowWingUpdate", openPage<CWingUpdate>},
    {"ShowWingAdvancePage", openPage<CWingAdvance>},
    {"ShowGoodsPage", openPage<CShowGoodsPage>},
};

}  // namespace

void bindWings(Package& package)
{
    package.addGlobals(kWings);
}
