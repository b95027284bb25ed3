/*
 * Tells whether a fight's skill has ended, and follows a free-use button from its appearance to
 * its end. The constructor shows the button, OnPress notes a press for the watched monster, and
 * Poll turns that note, the monster's state and the player's distance into an outcome. Poll looks
 * the monster up afresh, so it may vanish between frames.
 */
#include "Classes/script/fight_waits.h"

#include <cmath>

#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/console/console.h"

using ga::console::OutputEx;

namespace {

constexpr float kButtonReach = 3;

bool isSkillOver(const CShape* user)
{
    const CSkill* skill = user ? user->GetCurSkill() : nullptr;
    return !skill || skill->IsFinish();
}

}  // namespace

bool IsSkillOver(ShapeRef user)
{
    return isSkillOver(user.find());
}

bool IsMainPlayersSkillOver()
{
    return !GetCurrentScene() || isSkillOver(GetMainPlayer());
}

FreeUseWatch::FreeUseWatch(uint32_t monsterId, const char* name)
    : m_monster(kTypeMonster, monsterId), m_name(name)
{
    CShape* monster = m_monster.find();
    // Set before the early return, so that without a monster the first Poll ends the wait with
    // Pressed.
    m_isPressed = !monster;
    if (!monster)
        return;
    monster->ShowFreeUseBtn(true);
    OutputEx(14, "%s::%s(%d)\n", m_name, m_name, monsterId);
}

void FreeUseWatch::OnPress(uint32_t shapeId)
{
    if (shapeId != m_monster.id)
        return;
    OutputEx(14, "%s::ontouchfreeusebutten(%d)\n", m_name, shapeId);
    m_isPressed = true;
}

FreeUseWatch::Outcome FreeUseWatch::Poll(bool isCancelled)
{
    if (m_isPressed)
        return logged(Outcome::Pressed);
    CShape* monster = m_monster.find();
    // Cancelling only hides the button; the outcome still comes from the checks below.
    if (monster && isCancelled)
        monster->ShowFreeUseBtn(false);
    if (!monster || monster->GetHP() == 0)
        return logged(Outcome::MonsterGone);
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return Outcome::PlayerGone;
    // Only X and Y count: offsets of 2 and 2 give about 2.83, within reach, while 3 and 1 give
    // about 3.16 and end the wait.
    const float distance =
        std::hypot(player->GetPosX() - monster->GetPosX(), player->GetPosY() - monster->GetPosY());
    if (distance <= kButtonReach)
        return Outcome::None;
    monster->ShowFreeUseBtn(false);
    OutputEx(12, "luaYieldOnTouchFreeUseBtn::exec(%d)\n", m_monster.id);
    return Outcome::WalkedAway;
}

FreeUseWatch::Outcome FreeUseWatch::logged(Outcome outcome) const
{
    OutputEx(14, "%s::exec1(%d)\n", m_name, m_monster.id);
    return outcome;
}
