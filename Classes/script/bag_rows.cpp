// The bag, which guides open and point at.
#include "Classes/openers/equipment.h"
#include "Classes/screens/bag/freshroleattributepage.h"
#include "Classes/screens/bag/gemcombining.h"
#include "Classes/screens/bag/getitempage.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

using Text = const char*;

// Its cells are no controls.
int controlOf(Text)
{
    // Whatever the text, the answer is -1, so scripts that still ask by name or by UUID get a
    // number instead of an error.
    return -1;
}

// The last braces fill in what a script leaves out, so OpenPackagePage() calls with 0, 0. The rows
// with nothing<Text> still check that they get one text, then do nothing; removing them would make
// old guides fail at the call.
constexpr Row kBag[] = {
    {"OpenPackagePage", call<OpenPackagePage>, {0, 0}},
    {"TouchEquipByEquipPos", onPage<&CPackagePage::TouchEquipByIndex>},
    {"GetTitleRectByName", onPage<&CPackagePage::GetTitleRectByName>, {0}},
    {"GetGoodsRectByUuid", onPage<&CPackagePage::GetGoodsRectByUuid>},
    {"GetGoodsRectByOrgName", onPage<&CPackagePage::GetGoodsRectByOrgName>},
    {"SetPackPageNoticeEquipControlID", onPage<&CPackagePage::SetNoticeEquipControlID>, {0, ""}},
    {"GetControlIDInPackage", call<controlOf>},
    {"GetControlIDInPackageByUUID", call<controlOf>},
    // Guides turned the bag's pages by these once.
    {"TouchGoodInPackPageByUUID", nothing<Text>},
    {"TouchGoodInPackPageByOriName", nothing<Text>},
    {"TurnToGoodPageInPackpageByUUID", nothing<Text>},
    {"TurnToGoodPageInPackpage", nothing<Text>},
    {"PlayUnlockBagEffect", nothing<>},

    {"SetGemResult", onPage<&CGemcombiningpage::SetGemResult>},
    {"ShowHunQi", call<ShowHunQi>},
};

// Called on a CGetItemPage object, unlike the global rows above. Dialog is named as the base, so a
// script can also call Dialog's rows on that object.
constexpr Row kGotItems[] = {
    {"OnInlargePickupItem", call<&CGetItemPage::OnInlargePickupItem>},
};

}  // namespace

void bindBag(Package& package)
{
    package.addGlobals(kBag);
}

void bindGotItems(Package& package)
{
    package.addClass<CGetItemPage, ga::ui::Dialog>("CGetItemPage", kGotItems);
}
