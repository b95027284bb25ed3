// The shops, and what is bought with real money.
#include "Classes/openers/shops.h"
#include "Classes/screens/shop/newshouchongpage.h"
#include "Classes/screens/shop/praypage.h"
#include "Classes/screens/shop/shopconvertpage.h"
#include "Classes/screens/shop/shoppingblackpage.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/screens/shop/shoppingscorepage.h"
#include "Classes/screens/shop/shoppingunionpage.h"
#include "Classes/screens/shop/shouchongpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"

using namespace lua;

namespace {

// Sets the page's flip speed from three numbers, passed on in the order start, slowest, step. They
// are not checked here, and without the page they are lost rather than kept for later.
void TestPraySpeed(float start, float slowest, float step)
{
    if (CPrayPage* page = GetPage<CPrayPage>())
        page->SetFlipSpeed({start, slowest, step});
}

// Values in braces fill the last parameters, so OpenCShoppingMallPage() runs with 0 and nullptr.
// They must change along with the parameters of the function they belong to.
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

// The rows with fillAndOpen name only a page type, while those with onPage name the one method to
// run.
constexpr Row kShops[] = {
    {"OpenShopPage", call<OpenShopPage>},
    {"OpenShopConvertPage", call<OpenShopConvertPage>, {1}},
    {"InitConverShopData", fillAndOpen<CShopConvertPage>},
    {"OpenBlackShoppingPage", call<OpenBlackShoppingPage>, {nullptr}},
    {"InitShoppingBlackData", fillAndOpen<CShoppingBlackPage>},
    {"OpenScoresShoppingPage", call<OpenScoresShoppingPage>, {0, nullptr}},
    {"InitShoppingScoreData", fillAndOpen<CShoppingScorePage>},
    {"OnTouchShoppingScorePagePage", onPage<&CShoppingScorePage::OnTouchChangePage>},
    {"GetShoppingScoreBuyBt", onPage<&CShoppingScorePage::GetButtonRectByOrgName>},
    {"OpenUnionShoppingPage", call<OpenUnionShoppingPage>},
    {"InitShoppingUnionData", fillAndOpen<CShoppingUnionPage>},
    {"GetShoppingUnionPageButtonRectByOrgName", onPage<&CShoppingUnionPage::GetButtonRectByOrgName>},
    {"GetGoodsIsOpen", onPage<&CShoppingUnionPage::GetGoodsIsOpen>},
};

// One function serves these openers, and the number chooses what it shows. OpenNewShouChongPage()
// and OpenShouchongPage() both come to 1, while the next two fix 2 and 3.
constexpr Row kGifts[] = {
    {"OpenNewShouChongPage", call<OpenNewShouChongPage>, {1}},
    {"OpenShouchongPage", call<[] { OpenNewShouChongPage(1); }>},
    {"OpenZhunXiangPage", call<[] { OpenNewShouChongPage(2); }>},
    {"OpenVip5WingPage", call<[] { OpenNewShouChongPage(3); }>},
    {"GetShouChongPageGoodRectfByOriname", onPage<&CNewShouChongPage::GetRectfByOriname>},
};

// By the name of the second global the manager opens another page.
constexpr Row kManager[] = {
    {"OpenShouchongPage", staticCall<[] { OpenPage<CShouchongPage>(false); }>},
    {"OpenShopPage", staticCall<OpenShopPage>},
    {"OpenQIFUPage", staticCall<OpenQIFUPage>},
};

}  // namespace

// These rows become members of GameManager, not globals, so OpenShouchongPage can exist in both
// places: the member opens CShouchongPage, the global calls OpenNewShouChongPage(1). Merging the
// tables would lose that difference.
void bindManagerShops(Package& package)
{
    package.addMembers<GameManager>(kManager);
}

// Adds the global tables only; kManager has its own function above, and both must be called for
// scripts to have every opener.
void bindMall(Package& package)
{
    package.addGlobals(kMall);
    package.addGlobals(kShops);
    package.addGlobals(kGifts);
}
