// The descriptions of goods, and the prompts that offer them.
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/bag/quick_prompts.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

// A row pairs the name that scripts use with a page's method. Values in trailing braces stand in
// for the last arguments when a script leaves them out, so AddGoods can be called without its
// final two.
constexpr Row kGoodsPages[] = {
    {"TouchGooddescPageBt", onPage<&CGoodDesc2Page::TouchFunctionBt>},
    {"GetGoodDesFunctionControlId", onPage<&CGoodDesc2Page::GetFunctionControlIndex>},
    {"TouchEquipGooddescPageBt", onPage<&CEquipGoodDescPage::TouchFunctionBt>},
    {"GetEqupRecommendGoodDesFunctionControlId", onPage<&CEquipGoodDescPage::GetFunctionControlIndex>},
    {"PushGoodIntoQuickChangeEquipPage", onPage<&CQuickChangeEquip::AddGoods>, {"", false}},
    {"OnTouchQuickChangeEquipOkBt", onPage<&CQuickChangeEquip::TouchOkBt>},
};

}  // namespace

// These become global functions, called without an object.
void bindGoodsPages(Package& package)
{
    package.addGlobals(kGoodsPages);
}
