/*
 * Builds, counts, copies and clears a player's state. Construction and destruction move one shared
 * count. Reset empties the object group by group without destroying it, and a member it doesn't
 * name keeps its value. Assignment is narrower and carries over property records alone.
 */
#include "Classes/world/player/player.h"

#include "Classes/world/objects/goods.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"

namespace {

// One total for all players, copies of roles included: two built and one destroyed log 1, 2, 1.
void countPlayers(int change)
{
    static int count = 0;
    count += change;
    ga::console::OutputEx(11, "New Player Current Player Num[%d]\n", count);
}

}  // namespace

CPlayer::CPlayer() : CShape(kTypePlayer)
{
    SetMaxHP(250);
    SetMaxMP(200);
    SetMP(200);
    SetMaxNq(100);
    SetNq(100);
    CancelHardStraight();
    CancelCannotHardStraight();
    countPlayers(+1);
}

CPlayer::~CPlayer()
{
    countPlayers(-1);
}

// The final attributes aren't copied; they stay the old ones until UpdatePlayerFinalProperty runs.
CPlayer& CPlayer::operator=(const CPlayer& other)
{
    *GetGameObjectProperty() = *other.GetGameObjectProperty();
    m_property = other.m_property;
    m_role = other.m_role;
    return *this;
}

void CPlayer::Reset()
{
    CShape::Reset();
    CancelHardStraight();
    CancelCannotHardStraight();
    DeleteAllBuffer();
    m_keys = {};
    StopMove();
    m_walk.prefersRunning = true;
    m_walk.runState = kRunOrWalk;
    m_route.npc.clear();
    m_route.path.clear();
    if (IsMainPlayer())
        GetWorldUi().OnPlayerReset();

    ClearSpirit();
    m_pSpirit.reset();
    m_nSpiritAction = 0;
    m_seen.level = m_seen.spiritType = m_seen.spiritLevel = m_seen.spiritStar = 0;

    // These go with the actor's wings and horcrux.
    m_wingAdvance = {};
    m_invites = {};

    m_tasks.circle.clear();
    m_tasks.hunt.clear();
    m_tasks.sevenDay.clear();
    m_tasks.unionTask.id = m_tasks.unionTask.progress = m_tasks.unionTask.maxProgress = 0;

    m_skills.levels.clear();
    m_skills.slots.clear();
    m_skills.superSlots.clear();
    m_ghost = {};
    m_anger = {};
    m_specialGemHurt = {};
    m_gemEffects.clear();
    CleanupPickUPGoods();

    // The right side is built in full before the assignment, so the name format survives.
    m_union = {.m_nUnionNameFormat = m_union.m_nUnionNameFormat};
    m_copy = {};
    m_arena.rank = 0;
    m_ladder = {.fightRank = m_ladder.fightRank};
    m_nServerID = m_nReturnSceneID = m_nDuelOpponentID = 0;
    // Also undoes what the constructor of COfflinePlayer set.
    m_traits.countsForDuel = false;
    m_bGuaJi = false;
    m_bIsNewEnterIn = true;
}
