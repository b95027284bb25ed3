/*
 * Tells from a player's variables and level which lucky draws are open to him and how long he
 * waits for a free one.
 */
#include "Classes/world/rules/goods/free_draws.h"

#include "Classes/world/player/player.h"
#include "ga/math/saturate.h"

namespace {

// Indexed by the value of DrawKind, so the rows must keep the order of that enum.
constexpr struct {
    int level;
    const char* freeFrom;
} kKinds[kDrawKinds] = {
    {0, "DW_FREE_MONEY_PRAY_TIME"}, {20, "DW_FREE_PRAY_TIME"}, {23, "DW_FREE_GOLD_PRAY_TIME"}};

unsigned secondsUntil(const CPlayer& player, DrawKind kind, unsigned now)
{
    const auto time = static_cast<unsigned>(player.GetVarInt(kKinds[static_cast<int>(kind)].freeFrom));
    // Compared before subtracting, since an unsigned difference would wrap to a huge wait once the
    // time has passed.
    return time > now ? time - now : 0;
}

}  // namespace

bool GetLuckyFreeBe(const CPlayer& player, unsigned now)
{
    return secondsUntil(player, DrawKind::SmallGold, now) == 0 ||
           secondsUntil(player, DrawKind::BigGold, now) == 0 ||
           player.GetVarInt("DW_FREE_MONEY_PRAY_NUM") > 0;
}

bool IsDrawOpen(const CPlayer& player, DrawKind kind)
{
    return player.GetRoleLevel() >= kKinds[static_cast<int>(kind)].level;
}

int GetFreeDrawWait(const CPlayer& player, DrawKind kind, unsigned now)
{
    if (kind == DrawKind::Money && player.GetVarInt("DW_FREE_MONEY_PRAY_NUM") >= GetFreeLuckyMaxTime())
        return -1;
    return ga::math::saturate<int>(secondsUntil(player, kind, now));
}

int GetFreeDrawWait(const CPlayer& player, unsigned now)
{
    // A gold draw counts only if it is open and free right now; otherwise the answer for money
    // stands, its -1 included.
    for (const DrawKind kind : {DrawKind::SmallGold, DrawKind::BigGold}) {
        if (IsDrawOpen(player, kind) && GetFreeDrawWait(player, kind, now) == 0)
            return 0;
    }
    return GetFreeDrawWait(player, DrawKind::Money, now);
}
