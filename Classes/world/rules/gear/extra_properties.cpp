/*
 * Turns the extra properties of equipment into text. A kind has one offset that serves the
 * property enum, the list of names and the text numbers, and the functions convert between these
 * by adding or subtracting the first of each. For a whole line, the goods table gives the most a
 * kind can reach, and the item's colour scales it down.
 */
#include "Classes/world/rules/gear/extra_properties.h"

#include <algorithm>
#include <iterator>

#include "Classes/data/data_tables.h"
#include "Classes/data/equip_refresh_config.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/objects/goods.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text { kNameless = 10227, kFirstKind = 10417, kBestValue = 10448 };

// Must keep the order of the enum from EGP_EXTRA_HP on and of the texts from kFirstKind on, since
// the position here is the offset in both.
constexpr std::string_view kKinds[] = {
    "EGP_EXTRA_HP",        "EGP_EXTRA_MP",        "EGP_EXTRA_ATTACK",      "EGP_EXTRA_DEFFENCE",
    "EGP_EXTRA_HPRECOVER", "EGP_EXTRA_MPRECOVER", "EGP_EXTRA_CRITICAL",    "EGP_EXTRA_DODGE",
    "EGP_EXTRA_SUCKHP",    "EGP_EXTRA_EXPADD",    "EGP_EXTRA_HURTREBOUND", "EGP_EXTRA_BOSSHURT",
    "EGP_EXTRA_RACEADD",   "EGP_EXTRA_PENETRATE", "EGP_EXTRA_DEF_EX",
};
constexpr unsigned kBestColour = 4;

// In percent of a kind's most.
float mostOf(unsigned colour)
{
    // Colours 0 to 4, white to red, take their configured share; a higher one gets the full 100.
    const CEquipRefreshConfig& config = *CEquipRefreshConfig::GetInstance();
    const int most[] = {config.white_max, config.blue_max, config.purple_max, config.orange_max,
                        config.red_max};
    return static_cast<float>(colour < std::size(most) ? most[colour] : 100);
}

}  // namespace

int FindExtraProperty(std::string_view name)
{
    const auto kind = std::ranges::find(kKinds, name);
    return kind == std::end(kKinds) ? 0 : EGP_EXTRA_HP + static_cast<int>(kind - kKinds);
}

int TypeObtain(int kind)
{
    // EGP_EXTRA_HP gives 10417 and the kind after it 10418.
    return kind >= EGP_EXTRA_HP && kind <= EGP_EXTRA_DEF_EX ? kFirstKind + kind - EGP_EXTRA_HP : kNameless;
}

std::string SetTextPublic(const CGoods& item, int textId, float value, EGoodProperty colour)
{
    const int kind = textId - kFirstKind;
    // A text that isn't one of a kind is returned as it is, without the value.
    if (kind < 0 || kind >= std::ssize(kKinds))
        return GetStringByID(textId);

    // Items with fewer than four fields are left out, so the name in field 0 and the most in field
    // 3 can be read unchecked.
    const auto ranges = cellItems(cellText(GetGoodsTable(), item.GetOrigName(), "extrapropery"), 4);
    const auto range = std::ranges::find(ranges, kKinds[kind], [](const auto& fields) { return fields[0]; });
    float most = 0;
    if (range != ranges.end()) {
        // Kinds from EGP_EXTRA_EXPADD on are kept in hundredths: 250 is shown as 2.5. The value
        // and its most are divided alike, or the comparison below would fail.
        const bool isPercentage = kind >= EGP_EXTRA_EXPADD - EGP_EXTRA_HP;
        const float unit = isPercentage ? 100 : 1;
        most = static_cast<float>(ga::math::str2int32((*range)[3].c_str())) / unit;
        value /= unit;
    }
    // With 200 in the table and 80 percent for the colour, the most is 160.
    if (item.checkEGP(colour))
        most *= mostOf(item.getEGP(colour)) / 100;
    const bool isBest = item.getEGP(colour) == kBestColour && value >= most;
    return formatText(textId, value, isBest ? GetStringByID(kBestValue) : "");
}
