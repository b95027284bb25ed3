// Gems and better equipment: the server's scripts tell the pages how it went, and guides press their buttons.
#include "Classes/screens/equipment/equipleveluppage.h"
#include "Classes/screens/equipment/stonecompose.h"
#include "Classes/screens/equipment/xiangqianpage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

void celebrateLevelUp()
{
    CallPage(&CEquipLevelUpPage::PlayLevelUpSuccEffect, true);
}

constexpr Row kGems[] = {
    {"PlayGoodsLimitUpEffect", call<celebrateLevelUp>},
    {"OnTouchXiangQianPageBt", onPage<&CXiangQianPage::OnTouchBt>},
    {"PlayInlaySuccEffect", onPage<&CXiangQianPage::PlayInlaySuccEffectInHole>, {false}},
    {"ShowStoneCompose", openPage<CStoneCompose>},
    {"FrushGoodList", onPage<&CStoneCompose::FreshStoneList>},
    {"SetStoneResult", onPage<&CStoneCompose::SetResult>},
};

}  // namespace

void bindGems(Package& package)
{
    package.addGlobals(kGems);
}
