// How a player walks by the four direction keys, tells the others of them, and looks for targets.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Classes/data/data_tables.h"
#include "Classes/net/records/requests.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_map.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::math::saturate;

namespace {

// Turns held direction keys into facing and steps, tells others when the keys change, and searches
// the scene for targets. PlayerMove decides whether he stands, walks or moves within a skill, and
// KeyMove then turns him and tries each held key through step. The keys are shared state: state is
// what is held now, lastState is what reportKeys last saw, and the reported values are what was
// last sent. The searches at the end are independent of the keys and work from positions and the
// view.
enum Key { kLeft, kRight, kUp, kDown };

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kFacingLeft = -kPi / 2;
constexpr float kFacingRight = kPi / 2;

struct Heading {
    Key first;
    Key second;
    float direction;
};

// The first whose keys are held is taken.
constexpr Heading kHeadings[] = {
    {kLeft, kUp, -kPi / 4},
    {kLeft, kDown, -3 * kPi / 4},
    {kRight, kUp, kPi / 4},
    {kRight, kDown, 3 * kPi / 4},
    {kLeft, kLeft, kFacingLeft},
    {kRight, kRight, kFacingRight},
    {kUp, kUp, 0},
    {kDown, kDown, kPi},
};

// In a fight he never shows his face or his back, and keeps to the side while a skill runs.
void turn(CPlayer& player, const CScene& scene)
{
    const PlayerKeys& keys = player.m_keys;
    // Diagonals stand before single keys, and a single key is listed twice so that one test serves
    // both. Left, right and up held together therefore give left and up, -pi/4.
    const auto* heading = std::ranges::find_if(
        kHeadings, [&](const Heading& each) { return keys.state[each.first] && keys.state[each.second]; });
    if (heading == std::end(kHeadings))
        return;
    const bool isSideways = heading->first == kLeft || heading->first == kRight;
    // When only up or down is held on a fight map, the side kept by rememberFacing is used; with
    // no side remembered, as after KeyMoveClear, the direction stays as it is.
    if (scene.GetIsFightMap() != 1 || (isSideways && !player.IsSkillRunning()))
        player.SetDir(heading->direction);
    else if (isSideways)
        player.SetDir(heading->first == kLeft ? kFacingLeft : kFacingRight);
    else if (keys.facedLeft || keys.facedRight)
        player.SetDir(keys.facedLeft ? kFacingLeft : kFacingRight);
}

// Stays where he is when a model of the map or blocked ground is in the way.
void step(CPlayer& player, const CScene& scene, double dx, double dy)
{
    const auto x = static_cast<float>(player.GetPosX() + dx);
    const auto y = static_cast<float>(player.GetPosY() + dy);
    if (!PathAStar::IsEditMode()) {
        // The shape is tested where it would stand after the step, while the blocked ground is
        // tested only at his new point. Edit mode skips both tests.
        RECTF rect = player.GetShapeRect();
        rect.left += static_cast<float>(dx);
        rect.right += static_cast<float>(dx);
        rect.top += static_cast<float>(dy);
        rect.bottom += static_cast<float>(dy);
        CModelInstance* hit = nullptr;
        if ((scene.GetMap() && scene.GetMap()->CheckCollision(rect, hit)) || PathAStar::IsBlock(x, y))
            return;
    }
    player.SetPosXY(x, y);
}

void rememberFacing(PlayerKeys& keys)
{
    // Works from lastState, so it must run before the changed key is copied there. Right wins when
    // both sides were held, and with neither held the earlier side is kept.
    if (keys.lastState[kLeft] || keys.lastState[kRight]) {
        keys.facedRight = keys.lastState[kRight];
        keys.facedLeft = !keys.facedRight;
    }
}

float viewX()
{
    return GetGameView().camera().GetCurViewPos().x;
}

float distanceBetween(const CGameObject& a, const CGameObject& b)
{
    return std::hypot(a.GetPosX() - b.GetPosX(), a.GetPosY() - b.GetPosY());
}

// Gives the first match in the scene's order, not the nearest one, and 0 when there is no scene or
// no match.
template <class Test>
unsigned firstEnemyMonster(const CPlayer& player, Test passes)
{
    if (const CScene* scene = GetCurrentScene())
        for (const CMonster* monster : scene->Monsters())
            if (passes(*monster) && IsCanHurt(&player, monster))
                return monster->GetID();
    return 0;
}

}  // namespace

// --- Keys

bool CPlayer::GetKeyState(int key) const
{
    // The range is tested before the array is read, so a key outside 0 to 3 counts as not held.
    return key >= kLeft && key <= kDown && m_keys.state[key];
}

bool CPlayer::IsKeyMove() const
{
    return m_keys.state != PlayerKeys::State{};
}

void CPlayer::PlayerMove()
{
    if (InGuaJi())
        return;
    if (IsSkillRunning()) {
        // The walking action is left out so that the skill's own keeps playing. If the skill
        // doesn't let him move but m_bXuLi is set, KeyMove only turns him.
        if (IsKeyMove() && (IsSkillRunningCanMove() || m_bXuLi))
            KeyMove(false, IsSkillRunningCanMove());
        return;
    }
    // Takes back what the last skill allowed; otherwise KeyMove would go on using the skill's
    // speed for ordinary walking.
    EnableSkillRunningCanMove(false);
    if (GetHP() == 0 || IsInHardStraight())
        return;
    if (IsKeyMove()) {
        KeyMove(true, true);
        return;
    }
    const CScene* scene = GetCurrentScene();
    // He is put into the standing action only once he has arrived, so that a walk along a path
    // isn't cut short. Fight maps of kinds other than 0 and 1 leave his action alone.
    if (IsArrive() && !IsFloating() && scene && (scene->GetIsFightMap() == 0 || scene->GetIsFightMap() == 1))
        PlayActionImmediately(scene->GetIsFightMap() ? "fs000" : "s000", kForEver, false);
}

bool CPlayer::IsInCannotMove() const
{
    // The interface can hold only the main player; for others the rule of every shape is all that
    // counts.
    return CShape::IsInCannotMove() || (IsMainPlayer() && GetWorldUi().GetHold() >= Hold::Player);
}

void CPlayer::KeyMove(bool playAction, bool move)
{
    const CScene* scene = GetCurrentScene();
    if (IsFloating() || !scene)
        return;
    // Turning comes before the tests for movement, so a player who is held in place can still
    // change his facing.
    turn(*this, *scene);
    if (!move || IsInCannotMove() || !IsKeyMove())
        return;

    // Up or down slows the whole move, and the vertical axis is slowed once more below. Running at
    // 100 with right and up held gives 80 sideways and 80 * 0.75 = 60 upwards, which together make
    // 100 again.
    float speed = GetXSpeed();
    if (m_keys.state[kUp] || m_keys.state[kDown])
        speed = static_cast<float>(speed * 0.8);
    StopMove(false);
    CancelAutoCommands(false);

    // Speeds are per second and the elapsed time is in milliseconds, so the way covered doesn't
    // depend on the frame rate.
    const double seconds = ga::time::GetTimeElapse() * 0.001;
    for (const Key key : {kLeft, kRight, kUp, kDown}) {
        if (!m_keys.state[key])
            continue;
        if (playAction) {
            if (!m_walk.prefersRunning)
                speed *= 0.75f;
            PlayActionImmediately(m_walk.prefersRunning ? m_walk.runAction : m_walk.walkAction, kForEver,
                                  false);
        }
        const bool isSideways = key == kLeft || key == kRight;
        const float axisSpeed =
            IsSkillRunningCanMove() ? GetSkillRunMoveSpeed() : speed * (isSideways ? 1 : 0.75f);
        const double way = seconds * axisSpeed * (key == kRight || key == kUp ? 1 : -1);
        // Each key makes a step of its own, so a wall that blocks one axis still lets him slide
        // along the other.
        step(*this, *scene, isSideways ? way : 0, isSideways ? 0 : way);
    }
}

void CPlayer::reportKeys()
{
    if (m_keys.state == m_keys.lastState)
        return;
    for (const Key key : {kLeft, kRight, kUp, kDown})
        if (m_keys.state[key] != m_keys.lastState[key]) {
            // Must come before lastState is overwritten. When left is released while up stays
            // held, lastState still has left here, and that is how turn knows which side to keep.
            rememberFacing(m_keys);
            m_keys.lastState[key] = m_keys.state[key];
        }

    CScene* scene = GetCurrentScene();
    if (!IsMainPlayer() || !scene)
        return;
    ++scene->m_figures.directionChanges;
    const PlayerKeys::State held{GetKeyState(kLeft), GetKeyState(kRight), GetKeyState(kUp),
                                 GetKeyState(kDown)};
    // Compared with what was last sent, because lastState has just been brought up to date. A
    // change that isn't sent now still counts as a difference at the next change of keys.
    const bool isKnown = held == m_keys.reportedState && GetDir() == m_keys.reportedDir &&
                         GetXSpeed() == m_keys.reportedXSpeed;
    if (isKnown || !scene->IsRelayed() || IsInCannotMove())
        return;

    Cmd::tagSyncKeyMoveState record;
    record.playerId = GetID();
    record.hp = GetHP();
    record.mp = GetMP();
    record.x = GetPosX();
    record.y = GetPosY();
    record.dir = m_keys.reportedDir = GetDir();
    record.xSpeed = m_keys.reportedXSpeed = GetXSpeed();
    m_keys.reportedState = held;
    std::ranges::copy(held, record.keys);
    sendMsgAround(record);
}

// Takes the position, direction and keys that reportKeys puts in its record, and drops them all if
// any number isn't finite. lastState is left alone, so the next reportKeys still notices the
// change and remembers the side he faced.
void CPlayer::KeyMoveFromForOthers(char left, char right, char up, char down, float x, float y, float dir)
{
    if (!std::isfinite(x) || !std::isfinite(y) || !std::isfinite(dir))
        return;
    SetPosXY(x, y);
    SetDir(dir);
    m_keys.state = {left != 0, right != 0, up != 0, down != 0};
}

void CPlayer::KeyMoveClear()
{
    // Both states are cleared together, so reportKeys finds no difference and the clearing by
    // itself sends nothing.
    m_keys.state = m_keys.lastState = {};
    m_keys.facedLeft = m_keys.facedRight = false;
    SetIsArrive(true);
    CancelAutoCommands(false);
}

void CPlayer::SetPlayerStand()
{
    SetIsArrive(true);
    CancelAutoCommands(false);
    ClearPathPoint();
    m_route.npc.clear();
}

bool CPlayer::UseSkill(int id)
{
    if (!CShape::UseSkill(id, 0))
        return false;
    // A held left key wins over right. With neither held the sign of the direction decides: facing
    // down, pi, turns him right, and facing up, 0, turns him left.
    const bool facesRight = !m_keys.state[kLeft] && (m_keys.state[kRight] || GetDir() > 0);
    SetDir(facesRight ? kFacingRight : kFacingLeft);
    if (!CheckVisible() && GetSkillTable() && GetSkillTable()->cellToInt32(id, "notshowplayer") <= 0)
        SetVisible(true);
    return true;
}

// --- Looking around

bool CPlayer::checkShapeInViewPoint(const CShape& shape) const
{
    const float half = GetSceneDisplayMaxW() / 2;
    return viewX() - half < shape.GetPosX() && shape.GetPosX() < viewX() + half;
}

bool CPlayer::CheckShapeInAround(const CShape& shape, float distance) const
{
    return std::abs(shape.GetPosX() - GetPosX()) < std::abs(distance);
}

bool CPlayer::checkPointInView(float x, float) const
{
    return x < viewX() + GetSceneDisplayMaxW() / 2 - 0.5f;
}

unsigned CPlayer::GetAttackMonsterID(unsigned id)
{
    return firstEnemyMonster(*this, [&](const CMonster& monster) {
        if (!monster.IsSkillRunning())
            return false;
        // The current skill is read only after the test that one is running. A monster aiming at
        // the main player counts whatever ID was asked for.
        const uint32_t target = monster.GetCurSkill()->GetDestID(0);
        return target == id || (GetMainPlayer() && target == GetMainPlayer()->GetID());
    });
}

unsigned CPlayer::GetNearMonsterID(float distance)
{
    return firstEnemyMonster(
        *this, [&](const CMonster& monster) { return distanceBetween(*this, monster) <= distance; });
}

CMonster* CPlayer::FindDesMonster(bool all)
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return nullptr;
    // The values are limited to int but kept in 64 bits, so the difference between two extreme
    // positions can't overflow.
    const int64_t centre = saturate<int>(viewX());
    const int64_t half = saturate<int>(GetSceneDisplayMaxW() / 2);
    CMonster* nearest = nullptr;
    float best = 0;
    for (CMonster* monster : scene->Monsters()) {
        const bool isInView = std::abs(saturate<int>(monster->GetPosX()) - centre) < half;
        // The flag all only lets in monsters that have the ignore buff; they must still be in view
        // and open to his attack.
        if (!isInView || (!all && monster->GetIgnoreBuff()) || !IsCanHurt(this, monster))
            continue;
        if (const float distance = distanceBetween(*this, *monster); best == 0 || distance < best) {
            nearest = monster;
            best = distance;
        }
    }
    return nearest;
}

CGoods* CPlayer::FindScenePickUp() const
{
    // The whole scene is searched, without the limit to the view that FindDesMonster has.
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return nullptr;
    CGoods* nearest = nullptr;
    float best = 0;
    for (CGoods* goods : scene->Goods())
        if (const float distance = distanceBetween(*this, *goods); best == 0 || distance < best) {
            nearest = goods;
            best = std::trunc(distance);
        }
    return nearest;
}

CPlayer* CPlayer::GetEnemy() const
{
    return GetCurrentScene() ? GetCurrentScene()->GetPlayerByID(m_nEnemyID) : nullptr;
}

void CPlayer::MainPlayerOnClickedPlayer(POINTF point)
{
    GetWorldUi().OnPlayerTouched(*this, point);
}
