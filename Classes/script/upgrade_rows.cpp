// What the server has scripts tell the pages that improve equipment, and those that sell much of it at once.
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/goodsselectsellpage.h"
#include "Classes/screens/bag/goodssellinfopage.h"
#include "Classes/screens/equipment/chongxingpage.h"
#include "Classes/screens/equipment/qianghuapage.h"
#include "Classes/screens/sprites/spritemetrailbuypage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

// Goes on with what the player lacked something for.
void CBuyWin(int code)
{
    // Both forge pages are handed over as ForgePage, so one null check covers them. If the player
    // has closed the page meanwhile, nothing is tried again.
    const auto tryAgain = [](ForgePage* page, int times) {
        if (page)
            page->GoOn(times);
    };
    // The code tells both the page and the number of tries: kStarTenTimes has CChongXingPage go on
    // with 10. A code without a case here does nothing.
    switch (code) {
        case kEnhanceOnce:
            return tryAgain(GetPage<CQianghuaPage>(), 1);
        case kEnhanceTenTimes:
            return tryAgain(GetPage<CQianghuaPage>(), 10);
        case kStarOnce:
            return tryAgain(GetPage<CChongXingPage>(), 1);
        case kStarTenTimes:
            return tryAgain(GetPage<CChongXingPage>(), 10);
        // For sprites, 20 and 21 buy and then use what was bought in one call, with no number of
        // tries.
        case 20:
            return CallPage(&CSpriteMetrailBuyPage::BuyAndFeedSprite);
        case 21:
            return CallPage(&CSpriteMetrailBuyPage::BuyAndUpStarSprite);
    }
}

// PlayQiangHuaEffect gets 1 when its last argument is left out, and OpenGoodsSelectSellPage a null
// pointer.
constexpr Row kUpgrades[] = {
    {"CBuyWin", call<CBuyWin>, {0}},
    {"PlayQiangHuaEffect", onPage<&CQianghuaPage::PlayQiangHuaEffect>, {1}},
    {"PlayChongXingEffect", onPage<&CChongXingPage::PlayChongXingEffect>},
    {"SetChongXingResultNotice", onPage<&CChongXingPage::SetResultNotice>},
    {"OpenGoodsSelectSellPage", call<OpenGoodsSelectSellPage>, {nullptr}},
    {"OpenGoodsSellInfoPage", call<OpenGoodsSellInfoPage>},
    {"SetGoodsSellSelectType", onPage<&CGoodsSelectSellPage::SetSelect>},
    {"GetGoodsSellSelectRectf", onPage<&CGoodsSelectSellPage::GetSelectRectf>},
};

}  // namespace

void bindUpgrades(Package& package)
{
    package.addGlobals(kUpgrades);
}
