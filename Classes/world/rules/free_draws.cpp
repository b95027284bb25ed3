/*
 * Works out, from times and a count kept in the player's variables, whether a free draw is due and
 * how long the wait is.
 */
#include "Classes/world/rules/free_draws.h"

#include "Classes/world/player/player.h"
#include "ga/math/saturate.h"

namespace {

constexpr int kFirstLevel = 20, kFirstGoldLevel = 23;

unsigned secondsUntil(const CPlayer& player, const char* variable, unsigned now)
{
    const auto time = static_cast<unsigned>(player.GetVarInt(variable));
    // Compared before subtracting because both are unsigned: a time of 100 gives 30 at 70, and 0
    // at 130, where the difference would wrap.
    return time > now ? time - now : 0;
}

}  // namespace

bool GetLuckyFreeBe(const CPlayer& player, unsigned now)
{
    return secondsUntil(player, "DW_FREE_PRAY_TIME", now) == 0 ||
           secondsUntil(player, "DW_FREE_GOLD_PRAY_TIME", now) == 0 ||
           player.GetVarInt("DW_FREE_MONEY_PRAY_NUM") > 0;
}

int GetFreeDrawWait(const CPlayer& player, unsigned now)
{
    const int level = player.GetRoleLevel();
    // Below its level a draw is passed over even when its time has come, and the money draw
    // decides.
    if ((level >= kFirstLevel && secondsUntil(player, "DW_FREE_PRAY_TIME", now) == 0) ||
        (level >= kFirstGoldLevel && secondsUntil(player, "DW_FREE_GOLD_PRAY_TIME", now) == 0))
        return 0;
    // At five the day is over, whatever the time of the next money draw says.
    if (player.GetVarInt("DW_FREE_MONEY_PRAY_NUM") >= GetFreeLuckyMaxTime())
        return -1;
    return ga::math::saturate<int>(secondsUntil(player, "DW_FREE_MONEY_PRAY_TIME", now));
}
