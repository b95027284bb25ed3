// What scripts can ask of a spirit.
#include "Classes/script/binding.h"
#include "Classes/world/spirit/spirit.h"

using namespace lua;

namespace {

// Each row calls a method on the spirit that the script holds. There is no "new" or "delete" here,
// so this table lets scripts use a spirit but neither make nor destroy one.
constexpr Row kSpirit[] = {
    {"GetOrigid", call<&CSpirit::GetOrigid>},
    {"UpDateSpriteData", call<&CSpirit::UpDateSpriteData>},
    {"UpDateSpriteBaseAttribute", call<&CSpirit::UpDateSpriteBaseAttribute>},
    {"GetCurrentLevel", call<&CSpirit::GetCurrentLevel>},
    {"GetCurrentStarLevel", call<&CSpirit::GetCurrentStarLevel>},
    {"GetCurrentStage", call<&CSpirit::GetCurrentStage>},
    {"GetCurrentExp", call<&CSpirit::GetCurrentExp>},
    {"GetShiftskilllevel", call<&CSpirit::GetShiftskilllevel>},
    {"GetSkillStudied", call<&CSpirit::GetSkillStudied>},
    {"GetSkillEquiped", call<&CSpirit::GetSkillEquiped>},
    {"GetIsCanUpStar", call<&CSpirit::GetIsCanUpStar>},
    {"GetIsCanJinJie", call<&CSpirit::GetIsCanJinJie>},
};

}  // namespace

// The quoted name is the class as scripts see it; the template argument ties the rows to the C++
// type.
void bindSpirits(Package& package)
{
    package.addClass<CSpirit>("CSpirit", kSpirit);
}
