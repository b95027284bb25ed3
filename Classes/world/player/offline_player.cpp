/*
 * Marks a copy as attackable and counting for duels at construction; its AI needs a separate
 * StartAI call.
 */
#include "Classes/world/player/offline_player.h"

#include "ga/console/console.h"

COfflinePlayer::COfflinePlayer()
{
    ga::console::OutputEx(11, "Construct OfflinePlayer\n");
    m_traits.countsForDuel = true;
    SetHandleCanBeAttack(true);
}

void COfflinePlayer::StartAI()
{
    constexpr uint32_t kAiOfCopies = 99;
    StartAAI(kAiOfCopies);
}
