// The shops, and what is bought with real money.
#include "Classes/screens/openers/shops.h"
#include "Classes/screens/shop/praypage.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

void TestPraySpeed(float start, float slowest, float step)
{
    if (CPrayPage* page = GetPage<CPrayPage>())
        page->SetFlipSpeed({start, slowest, step});
}

constexpr Row kMall[] = {
    {"OpenCShoppingMallPage", call<OpenCShoppingMallPage>, {0, nullptr}},
    {"OpenShoppingMallPageByGoods", call<OpenShoppingMallPageByGoods>, {0, nullptr}},
    {"InitItemTowerData", onPage<&CShoppingMallPage::InitItemTowerData>},
    {"GetShoppingMallPageButtonRectByOrgName", onPage<&CShoppingMallPage::GetButtonRectByOrgName>},
    {"OpenVipPage", call<OpenVipPage>, {nullptr}},
    {"OpenVipNotifyPage", call<OpenVipNotifyPage>},
    {"OpenGetMonthCardReward", call<OpenGetMonthCardReward>},
    {"OpenQIFUPage", call<OpenQIFUPage>},
    {"TestPraySpeed", call<TestPraySpeed>},
};

}  // namespace

void bindMall(Package& package)
{
    package.addGlobals(kMall);
}
