/*
 * Works out what union partners, reviving a companion and the wait between star fights cost, from
 * player variables, a price table and fixed numbers. DescribePartner makes the records that
 * SortPartners puts in order, while the two price functions stand alone.
 */
#include "Classes/world/rules/social/mercenaries.h"

#include <algorithm>
#include <iterator>
#include <tuple>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/player/player.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

Partner DescribePartner(const Cmd::UnionMember& member, const CPlayer& player)
{
    constexpr uint32_t kHalfDay = 12 * 3600;
    // The id goes into the name as a signed number, so 4294967295 gives "-1_HELP".
    const std::string helps = std::to_string(static_cast<int32_t>(member.id)) + "_HELP";
    const int count = player.GetVarInt(helps.c_str());
    return {.id = static_cast<int>(member.id),
            .name = std::string(Cmd::text(member.name)),
            .occupation = static_cast<int>(member.occupation),
            .level = static_cast<int>(member.level),
            .power = member.power,
            .isFree = count == 0,
            .cost = cellNumber(GetHiredexpendTable(), count, "expend"),
            .freeTime = static_cast<uint32_t>(player.GetVarInt((helps + "_TIME").c_str())) + kHalfDay};
}

void SortPartners(std::vector<Partner>& partners)
{
    constexpr std::ptrdiff_t kStrongest = 2;
    std::ranges::stable_sort(partners, std::ranges::greater(), &Partner::power);
    const auto others = partners.begin() + std::min(kStrongest, std::ssize(partners));
    // Free partners all compare as (false, 0), so they tie and keep the order by power from the
    // first sort.
    std::stable_sort(others, partners.end(), [](const Partner& a, const Partner& b) {
        return std::tuple(!a.isFree, a.isFree ? 0 : a.cost) < std::tuple(!b.isFree, b.isFree ? 0 : b.cost);
    });
}

int GetCompanionRelivePrice(const CPlayer& player)
{
    constexpr int kPrices[] = {2, 4, 8};
    const int count = player.GetVarInt("HIRE_RELIVE");
    // Counts 0, 1 and 2 give 2, 4 and 8, and later ones stay at 8.
    return kPrices[std::clamp(count, 0, static_cast<int>(std::size(kPrices)) - 1)];
}

int GetStarCooldownPrice(int64_t seconds)
{
    constexpr int kPiece = 300, kPrice = 5;
    // Each started piece is paid in full: 1 second costs 5, 301 cost 10 and 1800 cost 30.
    return saturate<int>((std::max<int64_t>(seconds, 0) + kPiece - 1) / kPiece * kPrice);
}
