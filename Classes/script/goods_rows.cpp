// What scripts can ask of an item.
#include "Classes/script/binding.h"
#include "Classes/world/objects/goods.h"

using namespace lua;

namespace {

// These rows take the item as their object, so a script calls them on goods it already holds.
constexpr Row kGoods[] = {
    {"GetUUID", call<&CGoods::GetUUID>},
    {"getEGP", call<&CGoods::getEGP>},
    {"GetOrigName", call<&CGoods::GetOrigName>},
    {"GetShowName", call<&CGoods::GetShowName>},
    {"GetHoleGoodsType", call<&CGoods::GetHoleGoodsType>},
    {"GetHoleGoodsOriname", call<&CGoods::GetHoleGoodsOriname>},
};

// The range of an item's extra property. Only scripts use it.
struct ExtraPropery {
    // A fresh range runs from 0 to 0 until a script fills it in.
    int type = 0;
    int nRand = 0;
    int nMin = 0;
    int nMax = 0;
    bool breRand = true;
};

// Scripts make and free these themselves, through new and delete, and reach the fields directly by
// name.
constexpr Row kExtraProperty[] = {
    {"new", constructor<ExtraPropery>},         {"delete", destructor<ExtraPropery>},
    {"type", field<&ExtraPropery::type>},       {"nRand", field<&ExtraPropery::nRand>},
    {"nMin", field<&ExtraPropery::nMin>},       {"nMax", field<&ExtraPropery::nMax>},
    {"breRand", field<&ExtraPropery::breRand>},
};

}  // namespace

// CGoods is registered with CShape as its base; ExtraPropery stands alone.
void bindGoods(Package& package)
{
    package.addClass<CGoods, CShape>("CGoods", kGoods);
    package.addClass<ExtraPropery>("ExtraPropery", kExtraProperty);
}
