// What a scene knows of its children, its ground and its rows in the tables.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <functional>

#include "Classes/data/data_tables.h"
#include "Classes/data/road_map.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::formatText;

namespace {

constexpr int kWolfKeeper = 3;  // an occupation
constexpr int kTaskDoing = 1;

// Gives null if none matches, so callers that return bool can hand the pointer straight back.
template <class T, class Matches>
T* findFirst(const ChildRange<T>& children, Matches matches)
{
    for (T* child : children) {
        if (matches(*child))
            return child;
    }
    return nullptr;
}

template <class T, class Matches>
int count(const ChildRange<T>& children, Matches matches)
{
    int number = 0;
    for (T* child : children)
        number += matches(*child);
    return number;
}

constexpr auto kAny = [](const CGameObject&) { return true; };

// Keeps references of type and id instead of pointers. A shape that has left the scene by the time
// its index is asked for is then simply not found.
template <class Matches>
int collect(std::vector<ShapeRef>& list, const ChildRange<CShape>& shapes, Matches matches)
{
    list.clear();
    for (CShape* shape : shapes) {
        if (matches(*shape))
            list.emplace_back(shape);
    }
    return static_cast<int>(list.size());
}

float distance(const CGameObject& object, float x, float y)
{
    const kmVec2 way{object.GetPosX() - x, object.GetPosY() - y};
    return kmVec2Length(&way);
}

// Of equally near ones the first.
template <class T, class Matches>
T* findNearest(const ChildRange<T>& children, float x, float y, float limit, Matches matches)
{
    T* nearest = nullptr;
    for (T* child : children) {
        // The limit shrinks to the best distance so far, and the limit itself is out of reach.
        // With a limit of 10 and children at 7, 4 and 4, the second is taken and the third fails 4
        // < 4. The distance is tested first, so `matches` runs just for those that would be
        // nearer.
        if (const float way = distance(*child, x, y); way < limit && matches(*child)) {
            nearest = child;
            limit = way;
        }
    }
    return nearest;
}

// Null if the scene has no board, which the callers below turn into false or a default.
const tagRoadMap* boardOf(const CScene& scene)
{
    return CRoadMapManager::GetInstance()->GetRoadMap(scene.GetSceneID());
}

}  // namespace

bool CScene::IsOfKind(std::initializer_list<int> kinds) const
{
    // ResetSceneInfo leaves the kind at 0 for a scene without configuration, so a list that holds
    // 0 matches such a scene too.
    return std::ranges::find(kinds, m_sceneType) != kinds.end();
}

// --- Finding children

CShape* CScene::FindShape(ShapeRef shape) const
{
    CGameObject* child = GetChildObjectByTypeId(shape.type, shape.id);
    // Other objects can have a type and an id as well, so IsShape has to be asked before the cast.
    return child && child->IsShape() ? static_cast<CShape*>(child) : nullptr;
}

CMonster* CScene::GetMonsterByID(unsigned id) const
{
    // The cast relies on kTypeMonster being given to monsters alone, since nothing is checked
    // here.
    return static_cast<CMonster*>(FindChildObject(kTypeMonster, id));
}

CPlayer* CScene::GetPlayerByID(unsigned id) const
{
    return static_cast<CPlayer*>(FindChildObject(kTypePlayer, id));
}

CMonster* CScene::FindNpcByOriname(const char* name) const
{
    // A string_view can't be built from a null pointer, so null is looked up as an empty name.
    const std::string_view wanted = name ? name : "";
    return findFirst(Monsters(), [=](CMonster& monster) { return monster.GetOrigname() == wanted; });
}

CMonster* CScene::GetNearMonsterInScreen(float x, float y) const
{
    // The limit just gives the search a starting value. What narrows the choice is the test for
    // fighters inside the view.
    return findNearest(Monsters(), x, y, 10'000, [this](CMonster& monster) {
        return monster.IsFighter() && CheckPointInView(monster.GetPosX(), monster.GetPosY());
    });
}

CPlayer* CScene::GetOtherPlayer() const
{
    const CPlayer* main = GetMainPlayer();
    // Without a main player nobody counts as the other one, and the result is null.
    return findFirst(Players(), [=](CPlayer& player) { return main && &player != main; });
}

CPlayer* CScene::GetFirstPlayer(int camp) const
{
    return findFirst(Players(), [=](CPlayer& player) { return static_cast<int>(player.GetCamp()) == camp; });
}

std::vector<unsigned> CScene::GetAllPlayerID() const
{
    std::vector<unsigned> ids;
    for (CPlayer* player : Players())
        ids.push_back(player->GetID());
    return ids;
}

void CScene::GetPlayerByCamp(std::map<unsigned, unsigned>& ids, int camp) const
{
    // Adds to what the map holds already. The id is both key and value.
    for (CPlayer* player : Players()) {
        if (static_cast<int>(player->GetCamp()) == camp)
            ids[player->GetID()] = player->GetID();
    }
}

CShape* CScene::GetCanAttackNearestShape(CShape* attacker, float distance) const
{
    if (!attacker)
        return nullptr;
    // The search does not leave out the attacker: if it is among the actors, its distance is 0 and
    // just IsCanHurt can refuse it. An actor at exactly `distance` is too far.
    return findNearest(Actors(), attacker->GetPosX(), attacker->GetPosY(), distance,
                       [=](CShape& actor) { return IsCanHurt(attacker, &actor); });
}

// --- Counting them

int CScene::GetPlayerNumber() const
{
    return count(Players(), kAny);
}

int CScene::GetMonsterNumber() const
{
    return count(Monsters(), kAny);
}

int CScene::GetMonsterCount() const
{
    // Unlike GetMonsterNumber, this leaves out monsters that are not hostile.
    return count(Monsters(), std::mem_fn(&CMonster::IsHostile));
}

int CScene::GetLeftSideMonsterNumber() const
{
    // A monster at the player's own x belongs to both sides. With the player at 5 and monsters at
    // 3, 5 and 8, left and right are 2 each, so the two don't add up to the number of monsters.
    // Without a main player both are 0.
    const CPlayer* player = GetMainPlayer();
    return count(Monsters(),
                 [=](CMonster& monster) { return player && monster.GetPosX() <= player->GetPosX(); });
}

int CScene::GetRightSideMonsterNumber() const
{
    const CPlayer* player = GetMainPlayer();
    return count(Monsters(),
                 [=](CMonster& monster) { return player && monster.GetPosX() >= player->GetPosX(); });
}

int CScene::GetCanAttackMonsterNum(CShape* attacker) const
{
    // The order matters: a null attacker ends the test before IsCanHurt gets it, which makes the
    // whole count 0.
    const auto isTarget = [=](CShape& actor) {
        return attacker && actor.GetHP() > 0 && IsCanHurt(attacker, &actor);
    };
    // Players that can be hurt are counted as well, whatever the method's name says. Being ignored
    // on stage matters for monsters alone.
    return count(Players(), isTarget) + count(Monsters(), [=](CMonster& monster) {
               return !monster.GetIgnoreOnStage() && isTarget(monster);
           });
}

bool CScene::IsThereSummonMonster() const
{
    return findFirst(Monsters(), std::mem_fn(&CMonster::IsSummoned));
}

bool CScene::IsWolfDead() const
{
    const CPlayer* player = GetMainPlayer();
    return player && player->GetOcupation() == kWolfKeeper &&
           findFirst(Monsters(), [=](CMonster& monster) { return monster.GetSummonSource() == player; });
}

bool CScene::CheckIsGoodsPick() const
{
    // True while at least one piece of goods is still a child of the scene.
    return findFirst(Goods(), kAny);
}

int CScene::GetArroundShapeNum(float x, float y, float radius)
{
    // Call this or GetArroundShapeNumEx first, then GetArroundShape with indices below the number
    // returned. Both fill the same list, so a second call replaces what the first one found.
    return collect(m_aroundShapes, Actors(), [=](CShape& actor) { return distance(actor, x, y) < radius; });
}

int CScene::GetArroundShapeNumEx(float x, float y, float halfWidth, float halfHeight)
{
    // The area is a rectangle given by half its sides, and its edges are outside. Half a width of
    // 3 around x 10 takes in shapes between 7 and 13.
    return collect(m_aroundShapes, Actors(), [=](CShape& actor) {
        return std::abs(actor.GetPosX() - x) < halfWidth && std::abs(actor.GetPosY() - y) < halfHeight;
    });
}

CShape* CScene::GetArroundShape(int index) const
{
    // Null for an index out of range and also for a shape that has gone since it was collected, so
    // callers must check even indices within the count.
    return index >= 0 && index < std::ssize(m_aroundShapes) ? FindShape(m_aroundShapes[index]) : nullptr;
}

int CScene::getAroundPlayerCount(CShape& attacker)
{
    // The reach is measured from the middle of the view, not from the attacker, who just decides
    // who can be hurt. The result has a list of its own, which the searches around a point leave
    // alone.
    const float middle = GetCurViewPosX(), reach = GetSceneDisplayMaxW() / 2;
    return collect(m_aroundPlayer, Shapes(), [&](CShape& shape) {
        return std::abs(shape.GetPosX() - middle) < reach && IsCanHurt(&attacker, &shape);
    });
}

CShape* CScene::getAroundPlayerWithIndex(int index) const
{
    return index >= 0 && index < std::ssize(m_aroundPlayer) ? FindShape(m_aroundPlayer[index]) : nullptr;
}

// --- The view and the ground

float CScene::GetCurViewPosX() const
{
    return GetGameView().camera().GetCurViewPos().x;
}

bool CScene::CheckPointInView(float x, float y) const
{
    // The x is tested against the view, but the y against the limits of the scene. With the view
    // at 20 and a width of 14, x may go from 13 to 27, edges included.
    return std::abs(x - GetCurViewPosX()) <= GetSceneDisplayMaxW() / 2 && y >= m_minPosY && y <= m_maxPosY;
}

kmVec2 CScene::GetRandPos() const
{
    using Clock = std::chrono::steady_clock;
    // Bounds the search on a map that is mostly blocked. A steady clock is not moved by changes to
    // the system time.
    const auto end = Clock::now() + std::chrono::milliseconds(5);
    for (;;) {
        const float x = ga::math::MathRandFloat(m_minPosX, m_maxPosX);
        const float y = ga::math::MathRandFloat(m_minPosY, m_maxPosY);
        if (!PathAStar::IsBlock(x, y))
            return {x, y};
        // The clock is read after a failed try, so at least one place is tested. Once time is up,
        // the caller gets x = -10 with the last y, and that place has not been checked for blocks.
        if (Clock::now() > end)
            return {-10, y};
    }
}

// --- The tables

int CScene::GetSceneDifficult() const
{
    return cellNumber(GetCustomsPassInformationTable(), GetID(), "SCENEDIFFICULTY");
}

bool CScene::IsCurSceneHaveTaskDoing(CPlayer* player) const
{
    const zConfigTable* table = GetSceneRewrdTable();
    if (!player || !table)
        return false;
    // Scene 12 looks into the rows 12_easy_a, 12_easy_b and 12_easy_s. A task id of 0 is passed
    // over without asking the player.
    return std::ranges::any_of(std::array{"%d_easy_a", "%d_easy_b", "%d_easy_s"}, [&](const char* row) {
        const int task = table->cellToInt32(formatText(row, GetID()), "taskid");
        return task != 0 && player->GetTaskState(task) == kTaskDoing;
    });
}

// --- The board of a treasure hunt

bool CScene::IsRoad(int cell) const
{
    const tagRoadMap* board = boardOf(*this);
    return board && board->isOnRoad(cell);
}

bool CScene::IsMainRoad(int cell) const
{
    // This has to come first: it is true just when there is a board, which allows the unchecked
    // use of boardOf below.
    if (!IsRoad(cell))
        return false;
    const auto& roads = boardOf(*this)->roads;
    const int road = GetLastRoadIndex();
    // The road index comes from a variable of the player, not from the board, so it is checked
    // against the roads before use.
    return road >= 0 && road < std::ssize(roads) && std::ranges::count(roads[road], cell) > 0;
}

int CScene::GetLastRoadIndex() const
{
    const CPlayer* player = GetMainPlayer();
    // In scene 12 the variable is called 12lastroadindex. Without a main player the answer is 0,
    // which is the first road.
    return player ? player->GetVarInt(formatText("%dlastroadindex", m_sceneId)) : 0;
}

float CScene::GetOffsetX() const
{
    const tagRoadMap* board = boardOf(*this);
    return board ? board->offsetx : 0;
}

float CScene::GetOffsetY() const
{
    const tagRoadMap* board = boardOf(*this);
    // Without a board the grid still has a usable place and size: 0 and -3.4 here, with cells of
    // 0.67.
    return board ? board->offsety : -3.4f;
}

float CScene::GetCellSize() const
{
    const tagRoadMap* board = boardOf(*this);
    return board ? board->cellsize : 0.67f;
}

CEffect* CScene::GetEffectByCellIndex(int cell) const
{
    return findFirst(Effects(), [=](CEffect& effect) { return effect.IsOnCell(cell); });
}
