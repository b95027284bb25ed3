// Whom an actor fights, and whom it has summoned.
#include <algorithm>
#include <utility>

#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/math/figures.h"
#include "ga/math/util.h"

namespace {

// The types of children among which an enemy is sought.
struct Among {
    // Both ends belong to the range, so equal ends mean a single type, and a wider range depends
    // on the order of the ObjectType values.
    ObjectType first;
    ObjectType last;
};
constexpr Among kPlayers{kTypePlayer, kTypePlayer};
constexpr Among kMonsters{kTypeMonster, kTypeMonster};
constexpr Among kActors{kTypePlayer, kTypeMonster};
constexpr Among kShapes{kTypePlayer, kTypeGoods};

// The AI tables' "AI_ACTION_ENEMYCHOOSE_TYPES".
enum EnemyChoice { kWounded, kNearest, kMonsterOfKind, kAnybody, kAnyOtherPlayer };

// The first one that `hunter` may hurt and that passes the test.
template <class Test>
CShape* firstFoe(const CShape& hunter, Among among, Test test)
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return nullptr;
    for (CShape* shape : scene->Children<CShape>(among.first, among.last)) {
        // IsCanHurt goes first, so the test sees only foes. randomFoe needs this, because its test
        // counts down.
        if (IsCanHurt(&hunter, shape) && test(*shape))
            return shape;
    }
    return nullptr;
}

template <class Visit>
void forEachFoe(const CShape& hunter, Among among, Visit visit)
{
    // The comma drops what the visitor returns and yields false, so the search never stops early.
    firstFoe(hunter, among, [&](CShape& foe) { return visit(foe), false; });
}

// The hunter decides who is a foe, the centre from where the distance is measured;
// GetFirstAtkTarget uses this to find the foe nearest to a player. Of foes equally far the first
// one stays.
CShape* nearestFoe(const CShape& hunter, const CShape& centre)
{
    CShape* nearest = nullptr;
    forEachFoe(hunter, kActors, [&](CShape& foe) {
        if (!nearest || centre.Distance(foe) < centre.Distance(*nearest))
            nearest = &foe;
    });
    return nearest;
}

// Takes two passes: one counts the candidates, the other walks to the one drawn. With three
// candidates and a draw of 1, the first is skipped and the second returned.
CShape* randomFoe(const CShape& hunter, Among among, const CShape* except)
{
    int count = 0;
    forEachFoe(hunter, among, [&](CShape& foe) { count += &foe != except; });
    // With no candidates the draw doesn't matter, as the second pass finds nobody and the result
    // is null.
    int skip = ga::math::MathRandNumber(0, count - 1);
    // The order of the tests matters: the excepted shape must not use up a step of the countdown.
    return firstFoe(hunter, among, [&](CShape& foe) { return &foe != except && skip-- == 0; });
}

CShape* firstInReach(const CShape& hunter, Among among, uint32_t skillId)
{
    const auto reach = SkillReach::of(skillId);
    return firstFoe(hunter, among,
                    [&](CShape& foe) { return reach && CheckCanAttackEx(&hunter, &foe, *reach); });
}

// Keeps references instead of pointers, so a foe that disappears before the list is read is looked
// up again by entryOf and not reached through a stale pointer.
int listInReach(const CShape& hunter, Among among, uint32_t skillId, std::vector<ShapeRef>& list)
{
    list.clear();
    const auto reach = SkillReach::of(skillId);
    forEachFoe(hunter, among, [&](CShape& foe) {
        if (reach && CheckCanAttackEx(&hunter, &foe, *reach))
            list.emplace_back(&foe);
    });
    return static_cast<int>(list.size());
}

// Null for an index outside the list as well as for a shape that is no longer found.
CShape* entryOf(const std::vector<ShapeRef>& list, int index)
{
    return index >= 0 && index < std::ssize(list) ? list[index].find() : nullptr;
}

}  // namespace

void CShape::SetFirstEnemyByShape(const CShape* enemy)
{
    // Null leaves the former enemy in place, which GetRandEnemy relies on.
    if (enemy)
        m_firstEnemy = ShapeRef(enemy);
}

CShape* CShape::GetFirstEnemy()
{
    // This foe is returned without being remembered, so the next call searches again.
    if (!m_firstEnemy.isSet())
        return firstFoe(*this, kActors, [](CShape&) { return true; });
    if (!GetParentScene())
        return nullptr;
    CShape* enemy = m_firstEnemy.findIn(GetParent());
    // A first enemy that is gone or has no HP is replaced by chance.
    return enemy && enemy->GetHP() != 0 ? enemy : GetRandEnemy();
}

// Only one that chance picks becomes the first enemy; without that it's the last one, for this time.
CShape* CShape::GetRandEnemy()
{
    CShape* last = nullptr;
    // Among four children of the scene each foe is picked with a chance of one in four, and the
    // search ends there. During a taunt nobody is picked, so the taunter stays the first enemy.
    SetFirstEnemyByShape(firstFoe(*this, kActors, [&](CShape& foe) {
        last = &foe;
        return !IsInTauntState() && ga::math::MathRandFloat(0, 1) < 1.0f / foe.GetParent()->GetChildNumber();
    }));
    return last;
}

CShape* CShape::AI_GetEnemy()
{
    // A taunt overrides whatever the tables would choose.
    if (IsInTauntState())
        return GetFirstEnemy();
    const tagAiInfo& ai = ActiveAi();
    const int choice = PieChoose(ai.enemyChoices);
    // The parameter is stored under the same number as the choice, and a missing one counts as 0.
    const auto found = ai.enemyChoiceParams.find(choice);
    const int64_t parameter = found != ai.enemyChoiceParams.end() ? found->second : 0;

    switch (choice) {
        case kWounded: {
            CShape* wounded = firstFoe(*this, kActors, [&](CShape& foe) {
                // The parameter is a percentage: with 40, a foe at 300 of 1000 HP matches, as
                // 30000 is less than 40000. The products are 64 bits wide so that large HP can't
                // overflow. With 0 nobody matches, and the nearest foe is taken.
                return int64_t{foe.GetHP()} * 100 < parameter * foe.GetMaxHP();
            });
            return wounded ? wounded : nearestFoe(*this, *this);
        }
        case kNearest:
            return nearestFoe(*this, *this);
        case kMonsterOfKind:
            // Here the parameter is the original id of the monsters sought.
            return firstFoe(*this, kMonsters,
                            [&](CShape& foe) { return foe.AsMonster()->GetOrigID() == parameter; });
        case kAnybody:
            return randomFoe(*this, kShapes, nullptr);
        case kAnyOtherPlayer:
            return randomFoe(*this, kPlayers, GetMainPlayer());
        default:
            return nullptr;
    }
}

CShape* CShape::AI_GetLockedEnemy()
{
    // Outside a taunt this is the target the AI is already walking up to, not a new choice.
    return IsInTauntState() ? GetFirstEnemy() : m_progress.pendingTarget.findIn(GetParent());
}

CShape* CShape::GetAimShape() const
{
    return m_progress.aim.findIn(GetParent());
}

CShape* CShape::GetFirstAtkTarget(const CPlayer* player) const
{
    return player ? nearestFoe(*this, *player) : nullptr;
}

// --- In a skill's reach

CShape* CShape::GetCanAttackEnemy(uint32_t skillId) const
{
    return firstInReach(*this, kMonsters, skillId);
}

CShape* CShape::GetCanAttackEnemyAndPlayer(uint32_t skillId) const
{
    return firstInReach(*this, kActors, skillId);
}

// Fills the list that GetAttackEnemyByID reads, with valid indices from 0 to one below the result.
// The next call replaces it.
int CShape::GetAllAttackEnemy(uint32_t skillId)
{
    return listInReach(*this, kMonsters, skillId, m_reachedMonsters);
}

CMonster* CShape::GetAttackEnemyByID(int index) const
{
    // The index is a place in the list, not an id. The cast holds because GetAllAttackEnemy enters
    // nothing but monsters.
    return static_cast<CMonster*>(entryOf(m_reachedMonsters, index));
}

// Has a list of its own, so it leaves the one of monsters as it was.
int CShape::GetCanAttackPlayerOnly(uint32_t skillId)
{
    return listInReach(*this, kPlayers, skillId, m_reachedPlayers);
}

CShape* CShape::CanAttackEnemyOnlyShape(int index) const
{
    return entryOf(m_reachedPlayers, index);
}

// Counts every monster whose rectangle meets the area, without asking whether the actor may hurt
// it.
int CShape::GetSkillAttackNum(uint32_t skillId) const
{
    const auto reach = SkillReach::of(skillId);
    const CScene* scene = GetCurrentScene();
    if (skillId == 0 || !reach || !reach->hasRow || !scene)
        return 0;

    RECTF area;
    // The top of the area is the smaller y here, so the lower reach is subtracted for it and the
    // upper one added for the bottom.
    area.top = GetPosY() - reach->bottom;
    area.bottom = GetPosY() + reach->top;
    const bool facesRight = GetDir() > 0;
    if (reach->attackType == 0 || reach->attackType == 3) {
        // The reach is measured from the front edge of the body and mirrored with the direction.
        // With left 50 and right 300, facing right with that edge at 200 gives 150 to 500; facing
        // left with it at 100 gives -200 to 150.
        area.left = facesRight ? m_rect.right - reach->left : m_rect.left - reach->right;
        area.right = facesRight ? m_rect.right + reach->right : m_rect.left + reach->left;
    } else if (reach->attackType == 2) {
        // This type reaches as far as the edge of the view on the side the actor faces.
        const float half = GetSceneDisplayMaxW() / 2;
        area.left = facesRight ? m_rect.right - reach->left : scene->GetCurViewPosX() - half;
        area.right = facesRight ? scene->GetCurViewPosX() + half : m_rect.left + reach->left;
    }
    int count = 0;
    for (const CMonster* monster : scene->Monsters())
        count += ga::math::CheckRectIsIntersect(area, monster->GetShapeRect());
    return count;
}

// --- Summons

void CShape::UpdateAllSummonMonsters()
{
    // Without a scene there is nowhere to look the monsters up, and their ids must not be dropped
    // for that.
    if (GetCurrentScene())
        std::erase_if(m_summoned, [](uint32_t id) { return !ShapeRef(kTypeMonster, id).find(); });
}

void CShape::ClearAllSummonMonsters()
{
    // The list is emptied before the first monster dies, so nothing that a death sets off can
    // change it during the loop.
    for (const uint32_t id : std::exchange(m_summoned, {})) {
        if (CShape* monster = ShapeRef(kTypeMonster, id).find()) {
            monster->SetVisible(false);
            monster->KillSelf();
        }
    }
}
