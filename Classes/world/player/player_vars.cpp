/*
 * Keeps a role's named numbers and texts in two maps under the hash of the name. Saving clears the
 * hash from both maps, stores the value and then reports the change, which works out the VIP level
 * again when a lent VIP variable is concerned. The sign-in counts at the end are derived from
 * these variables at each call.
 */
#include "Classes/world/player/player_vars.h"

#include <ctime>

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

using ga::math::saturate;

uint32_t PlayerVars::hash(std::string_view name)
{
    // MathHash needs a terminated string, which a string_view needn't be. All calls share this
    // buffer, so they must stay on one thread.
    static std::string terminated;  // keeps its memory: screens ask in every frame
    return ga::math::MathHash(terminated.assign(name).c_str());
}

int PlayerVars::number(std::string_view name) const
{
    const auto found = numbers.find(hash(name));
    return found == numbers.end() ? 0 : found->second;
}

// The pointer holds only until the variable is saved again or removed.
const char* PlayerVars::text(std::string_view name) const
{
    const auto found = texts.find(hash(name));
    return found == texts.end() ? nullptr : found->second.c_str();
}

// Doesn't report the change; callers do that once the new value is in place.
void PlayerVars::remove(uint32_t hash)
{
    numbers.erase(hash);
    texts.erase(hash);
}

void CPlayer::SaveVarInt(std::string_view name, int value)
{
    if (name.empty())
        return;
    // A name may have held a text before. Without the removal it would then answer both as a
    // number and as a text.
    const uint32_t hash = PlayerVars::hash(name);
    m_vars.remove(hash);
    SvarsSet(hash, value);
}

void CPlayer::SaveVarString(std::string_view name, std::string text)
{
    if (name.empty())
        return;
    const uint32_t hash = PlayerVars::hash(name);
    m_vars.remove(hash);
    SvarsSet(hash, std::move(text));
}

void CPlayer::DelVar(std::string_view name)
{
    const uint32_t hash = PlayerVars::hash(name);
    // The second erase runs only when the first found nothing, and a name that wasn't there
    // reports no change.
    if (m_vars.numbers.erase(hash) || m_vars.texts.erase(hash))
        onVarChanged(hash);
}

void CPlayer::SvarsSet(uint32_t hash, int value)
{
    m_vars.numbers[hash] = value;
    onVarChanged(hash);
}

void CPlayer::SvarsSet(uint32_t hash, std::string text)
{
    m_vars.texts[hash] = std::move(text);
    onVarChanged(hash);
}

void CPlayer::onVarChanged(uint32_t hash)
{
    static const uint32_t lentLevel = PlayerVars::hash(kLentVipLevelVar);
    static const uint32_t lentUntil = PlayerVars::hash(kLentVipEndVar);
    if (hash == lentLevel || hash == lentUntil)
        CalVipLevel();
}

int CPlayer::GetCSignNum() const
{
    constexpr int64_t kDay = 24 * 60 * 60;
    const int daysInARow = GetVarInt("C_SIGN_DAY");
    // Already counted for today, so the stored number stands. Otherwise the result is what signing
    // now would make it.
    if (GetVarInt("FC_SIGN_DAY") > 0)
        return daysInARow;
    const tm* now = GetServerClock().localTime();
    if (!now)
        return 1;
    tm midnight = *now;
    midnight.tm_hour = midnight.tm_min = midnight.tm_sec = 0;
    // Matches only when the stored time is exactly the midnight before today's. With 4 days stored
    // that gives 5, and after a missed day 1.
    const bool signedYesterday = mktime(&midnight) == GetVarInt("LAST_SGIN_TIME") + kDay;
    // Added in 64 bits, as the largest int plus 1 would overflow before saturate sees it.
    return signedYesterday ? saturate<int>(daysInARow + 1LL) : 1;
}

int CPlayer::GetSignNum() const
{
    constexpr int kCycle = 28;
    const int days = GetVarInt("S_DAY");
    if (GetVarInt("SIGN_DAY") > 0)
        return days;
    // Day 27 is followed by 28, and 28 by 1 again.
    return days < kCycle ? days + 1 : 1;
}
