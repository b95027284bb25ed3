/*
 * Judges a candidate against the worn piece in stages, each one reached only when the one before
 * leaves the matter open. First comes the number of base properties, then how many of them are
 * higher or lower, and last the weighted sum of the extra properties.
 */
#include "Classes/world/rules/gear/equip_comparison.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Classes/world/objects/goods.h"
#include "ga/math/saturate.h"

namespace {

constexpr EGoodProperty kBaseProperties[] = {EGP_BASEATTACKADD, EGP_BASEDEFENSEADD, EGP_BASEHP,
                                             EGP_BASEMP,        EGP_BASE_HPRECOVER, EGP_BASE_HMRECOVER};
constexpr int kExtraPlaces = 6;

// What one point of each kind is worth: 100 of EGP_EXTRA_HP and 10 of EGP_EXTRA_CRITICAL make 11 +
// 25 = 36.
constexpr std::pair<EGoodProperty, float> kWorth[] = {
    {EGP_EXTRA_HP, 0.11f},      {EGP_EXTRA_MP, 0.1f},     {EGP_EXTRA_ATTACK, 1},
    {EGP_EXTRA_DEFFENCE, 2.5f}, {EGP_EXTRA_HPRECOVER, 1}, {EGP_EXTRA_MPRECOVER, 2},
    {EGP_EXTRA_CRITICAL, 2.5f}, {EGP_EXTRA_DODGE, 2.5f},  {EGP_EXTRA_SUCKHP, 20},
    {EGP_EXTRA_BOSSHURT, 6},
};

EquipVerdict verdict(int64_t advantage)
{
    return advantage > 0 ? EquipVerdict::Better : advantage < 0 ? EquipVerdict::Worse : EquipVerdict::Equal;
}

}  // namespace

std::map<EGoodProperty, unsigned> GetEquipBaseProperty(const CGoods& piece)
{
    std::map<EGoodProperty, unsigned> found;
    for (const EGoodProperty property : kBaseProperties)
        if (piece.checkEGP(property))
            found[property] = piece.getEGP(property);
    return found;
}

int GetFuJiaPropertyToPower(const CGoods& piece)
{
    float power = 0;
    for (int i = 0; i < kExtraPlaces; ++i) {
        // The kind and its amount stand in two parallel runs of properties, so both runs must stay
        // consecutive in the enum.
        const auto place = static_cast<EGoodProperty>(EGP_EXTRA_1 + i);
        const auto value = static_cast<EGoodProperty>(EGP_EXTRA_VALUE_1 + i);
        if (!piece.checkEGP(place))
            continue;
        const auto worth = std::ranges::find(kWorth, static_cast<EGoodProperty>(piece.getEGP(place)),
                                             &std::pair<EGoodProperty, float>::first);
        // A kind without a weight adds nothing.
        if (worth != std::end(kWorth))
            power += static_cast<float>(piece.getEGP(value)) * worth->second;
    }
    return ga::math::saturate<int>(power);
}

EquipVerdict CheckGoodsBetter(const CGoods* worn, const CGoods* candidate)
{
    if (!worn || !candidate)
        return EquipVerdict::Unclear;
    const auto now = GetEquipBaseProperty(*worn), then = GetEquipBaseProperty(*candidate);
    // More base properties win outright, whatever their values: three against two is Better.
    if (now.size() != then.size())
        return verdict(std::ssize(then) - std::ssize(now));

    int better = 0, worse = 0;
    for (const auto& [property, value] : now) {
        const auto other = then.find(property);
        // As many properties, but not the same ones, can't be compared.
        if (other == then.end())
            return EquipVerdict::Unclear;
        better += other->second > value;
        worse += other->second < value;
    }
    // Counts properties, not amounts: two slightly higher and one much lower is still Better.
    if (better != worse)
        return verdict(better - worse);
    // One higher and one lower stays Unclear. Extra properties decide only when all base values
    // are equal; the 64-bit difference can't overflow, though both powers may be at the limits of
    // int.
    return better ? EquipVerdict::Unclear
                  : verdict(int64_t{GetFuJiaPropertyToPower(*candidate)} - GetFuJiaPropertyToPower(*worn));
}
