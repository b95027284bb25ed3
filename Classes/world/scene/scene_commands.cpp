// What a scene does to its children: it makes and removes them, and has whole groups sleep, wake or die.
#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/console/console.h"

namespace {

// The sleep commands below pass this to Sleep; WakeUpChild and StartChild end such a sleep by
// passing 0.
constexpr int kUntilWoken = -1;
constexpr float kPickupReach = 18;

// Only x is compared, whatever the shape's y; a shape standing exactly on either bound counts as
// inside.
bool isInBounds(const CScene& scene, const CShape& shape)
{
    return shape.GetPosX() >= scene.GetMinPosX() && shape.GetPosX() <= scene.GetMaxPosX();
}

// A count below 0 is never used up.
template <class T>
void sleepInBounds(const CScene& scene, const ChildRange<T>& shapes, int milliseconds, int count)
{
    // The cast turns -1 into 4294967295, so the test for what is left holds for every shape a
    // scene could have; 0 stays 0 and puts none to sleep.
    auto left = static_cast<unsigned>(count);
    for (T* shape : shapes) {
        // Shapes outside the bounds don't use up the count: with a count of 2 and the first shape
        // outside, the second and third sleep if both are inside.
        if (left > 0 && isInBounds(scene, *shape)) {
            shape->Sleep(milliseconds);
            --left;
        }
    }
}

// Moves a place outside the bounds to half a unit within them. With bounds 10 and 50, 3 becomes
// 10.5 and 60 becomes 49.5, while 50 itself stays as it is.
float dropX(const CScene& scene, float x)
{
    if (x < scene.GetMinPosX())
        return scene.GetMinPosX() + 0.5f;
    return x > scene.GetMaxPosX() ? scene.GetMaxPosX() - 0.5f : x;
}

// The last step of all three ways to make goods. The shadow is settled while this function still
// owns the goods; after the move only the pointer that AddObject returns may be used.
CGoods* addDropped(CScene& scene, std::unique_ptr<CGoods> goods)
{
    if (goods->GetOrigName() == std::string_view("money"))
        goods->ShowShadow(false);
    return scene.AddObject(std::move(goods));
}

// Narrower than IsHostile alone: KillAllMonster and HideAllMonster use it to spare hostile
// monsters that have the second flag.
bool isEnemy(const CMonster& monster)
{
    return monster.IsHostile() && !monster.GetIsJuQingGuai();
}

// HideAllMonster passes the monster's GetOrigID here. Both ends of the range belong to it, so 650
// and 679 stay in view.
bool isNeverHidden(unsigned row)
{
    return row == 473 || row == 520 || (row >= 650 && row <= 679);
}

// Has it reel, if a blast at x reaches it. Gives the way in which it is thrown, -1 or 1, else 0.
float reel(CMonster& monster, float x, float reach)
{
    // The distance test is written as a negated "within reach", so a position that is not a number
    // also counts as out of reach.
    if (!monster.IsFighter() || !monster.HasAppeared() || monster.IsInCannotHardStraight() ||
        !(std::abs(monster.GetPosX() - x) <= reach))
        return 0;
    monster.PlayActionImmediatelyEx("d002", 1, 1, 1500, true);
    // A monster standing exactly at x goes the way of 1, so a monster that was hit never gives 0,
    // which the callers take for "not hit".
    return monster.GetPosX() < x ? -1 : 1;
}

}  // namespace

// --- Making children

unsigned CScene::AssignID()
{
    return AutoGetObjectID();
}

// Asks the pool of discarded monsters first. Only when that gives none is the id looked up, and a
// monster found there is used again unless it is gone. The scene owns the result; callers get a
// plain pointer.
CMonster* CScene::CreateMonster(unsigned id, bool firstAttack)
{
    std::unique_ptr<CMonster> fresh = TakeFromGarbage<CMonster>(kTypeMonster);
    CMonster* monster = fresh ? nullptr : GetMonsterByID(id);
    if (!monster || monster->IsGone()) {
        if (!fresh)
            fresh = std::make_unique<CMonster>();
        // The id is set before the scene takes the monster over, so the scene receives it under
        // the id that later lookups use.
        fresh->SetID(id);
        monster = AddObject(std::move(fresh));
    }
    // Applies to a monster that was already there as well as to a new one, so a repeated call can
    // change it.
    monster->SetFirstAttack(firstAttack);
    const zConfigTable* table = GetMonsterTable();
    if (table && table->cell(monster->GetOrigID(), "AISCRIPT") == std::string_view("DEFAULTAI"))
        monster->SetIsDefaultAI(true);
    return monster;
}

// In a relayed scene this only sends a request and makes no monster itself, so true means that the
// request was sent, not that the monster exists. Elsewhere the monster is made at once under a new
// id.
bool CScene::CreateCallMonster(unsigned templateId, CShape* summoner, float x, float y)
{
    if (!summoner)
        return false;
    if (IsRelayed()) {
        Cmd::tagCallMonster request{};
        request.monsterId = templateId;
        request.summonerId = summoner->GetID();
        request.x = x;
        request.y = y;
        // The order matters: for a summoner that is not a commander this gives false before
        // anything is sent.
        return summoner->IsCommander() && SendMsgToServer(request);
    }
    CMonster* monster = CreateMonster(AutoGetObjectID());
    monster->CreateByID(templateId);
    // Place and summoner are set after the template has been applied, so nothing that the template
    // sets can replace them.
    monster->SetPosXY(x, y);
    monster->SetSummonSourceShape(summoner->GetType(), summoner->GetID());
    return true;
}

CEffect* CScene::AddEffect()
{
    return AddObject(ReuseOrMake<CEffect>(kTypeEffect));
}

// When the text can't be decoded, the goods are released on return and the scene is left
// unchanged.
CGoods* CScene::CreateGoods(const std::string& json, float x, float y)
{
    std::unique_ptr<CGoods> goods = CGoods::Take();
    if (!goods->json_decode(json))
        return nullptr;
    goods->Drop(dropX(*this, x), y);
    return addDropped(*this, std::move(goods));
}

CGoods* CScene::CreateGoods(float x, float y, const char* name, int count)
{
    // Brought within the bounds first, so that the test for blocked ground looks at the place
    // where the goods will really lie. This is the one way of making goods that refuses blocked
    // ground.
    x = dropX(*this, x);
    if (PathAStar::IsBlock(x, y))
        return nullptr;
    std::unique_ptr<CGoods> goods = CGoods::Take();
    goods->SetPropery(x, y, name ? name : "", count);
    return addDropped(*this, std::move(goods));
}

CGoods* CScene::CreateGoodsByName(const char* name, float x, float y, int count)
{
    const zConfigTable* kinds = GetGoodsTable();
    // The checks run from left to right: the name and the table must exist before the row is
    // looked up, and goods are made only for a name that has a row.
    std::unique_ptr<CGoods> goods = name && kinds && kinds->row(name) ? CGoods::CreateGoods(name) : nullptr;
    if (!goods)
        return nullptr;
    goods->setEGP(EGP_CURRENTACCOUNT, count);
    goods->Drop(dropX(*this, x), y);
    return addDropped(*this, std::move(goods));
}

// --- Removing them

void CScene::PickupAllGoods()
{
    // Nothing is removed here: goods within reach of the main player are only set flying. Without
    // a main player nothing happens.
    CPlayer* player = GetMainPlayer();
    for (CGoods* goods : Goods()) {
        if (player && player->CheckShapeInAround(*goods, kPickupReach))
            goods->SetFlying(true);
    }
}

void CScene::DeleteShape(int type, int id)
{
    if (CGameObject* child = FindChildObject(type, id))
        child->Delete();
}

void CScene::DeleteAll()
{
    // Without a main player the comparison is with null, so every child is deleted.
    for (CGameObject* child : Children()) {
        if (child != GetMainPlayer())
            child->Delete();
    }
}

CEffect& CScene::AddEffectByCellIndex(int cell, unsigned modelId, float x, float y, float tilt, float dir)
{
    CEffect& effect = *AddEffect();
    effect.SetModelID(modelId);
    effect.SetEffectType(kEffectStands);
    effect.SetEffectLife(-1);
    effect.SetAnimScale(1);
    effect.SetPosXY(x, y);
    // DeleteEffectByCellIndex finds its effects by cell, so one made here can be taken away again
    // with the same index.
    effect.SetCellIndex(cell);
    effect.SetDirAngle(dir);
    effect.Look().angleX = tilt;
    effect.ShowShadow(false);
    return effect;
}

void CScene::DeleteEffectByCellIndex(int cell)
{
    for (CEffect* effect : Effects()) {
        if (effect->IsOnCell(cell))
            effect->Delete();
    }
}

void CScene::KillAll()
{
    for (CMonster* monster : Monsters()) {
        // Turned off before the kill, so that many deaths at once don't each bring slow motion.
        // Monsters that aren't hostile lose it too, though they live on.
        monster->SetSlowEffect(false);
        if (monster->IsHostile())
            monster->KillSelfEx();
    }
}

// With all set, friendly monsters die as well; otherwise only those that isEnemy accepts.
void CScene::KillAllMonster(bool all, bool drops)
{
    ga::console::OutputEx(13, "清怪 do scene killallmonter function\n");
    for (CMonster* monster : Monsters()) {
        if (all || isEnemy(*monster))
            monster->Kill(drops);
    }
}

void CScene::KillZhaoHuanMonster(bool drops)
{
    ga::console::OutputEx(13, "清召唤怪 do scene killallmonter function\n");
    for (CMonster* monster : Monsters()) {
        if (monster->IsSummoned())
            monster->Kill(drops);
    }
}

// --- Sleeping and waking

void CScene::SleepChild()
{
    // Leaves players, goods and skills awake. StartChild undoes it fully; WakeUpChild reaches only
    // the monsters.
    for (CGameObject* child : Children()) {
        const int type = child->GetType();
        if (type == kTypeMonster || type == kTypeEffect || type == kTypeBuffer)
            child->Sleep(kUntilWoken);
    }
}

void CScene::SleepMonster()
{
    for (CMonster* monster : Monsters())
        monster->Sleep(kUntilWoken);
}

void CScene::SleepCurStageMonster(int milliseconds, int count)
{
    sleepInBounds(*this, Monsters(), milliseconds, count);
}

void CScene::SleepCurStagePlayer(int milliseconds, int count)
{
    sleepInBounds(*this, Players(), milliseconds, count);
}

// Sleeping and hiding are separate states: WakeUpChild ends the sleep but leaves these monsters
// unseen.
void CScene::SleepChildByCamp(int camp)
{
    for (CMonster* monster : Monsters()) {
        if (static_cast<int>(monster->GetCamp()) == camp) {
            monster->Sleep(kUntilWoken);
            monster->SetVisible(false);
        }
    }
}

void CScene::StopChild()
{
    for (CMonster* monster : Monsters()) {
        // The dead only sleep, so the action they are in isn't replaced by "s000". The living are
        // halted and posed before their sleep begins.
        if (monster->GetHP() > 0) {
            monster->StopSkill();
            monster->StopMove(true);
            monster->PlayActionImmediately("s000", -1, true);
        }
        monster->Sleep(kUntilWoken);
    }
    for (CEffect* effect : Effects()) {
        effect->Sleep(kUntilWoken);
        effect->StopMove(false);
    }
    for (CGameObject* skill : Children<CGameObject>(kTypeSkill))
        skill->Sleep(kUntilWoken);
}

// Reaches monsters alone; effects and skills that StopChild put to sleep need StartChild.
void CScene::WakeUpChild()
{
    for (CMonster* monster : Monsters())
        monster->Sleep(0);
}

void CScene::StartChild()
{
    for (CGameObject* child : Children())
        child->Sleep(0);
}

CMonster* CScene::ActiveMonster(int id)
{
    CMonster* monster = GetMonsterByID(id);
    if (!monster)
        return nullptr;
    // Replaces whatever sleep the monster is in by its own activation time, so it may still sleep
    // for a while after this call.
    monster->Sleep(monster->GetActiveSleepTime());
    monster->BeginGodTime(0);
    if (!monster->IsDefaultAI())  // those show themselves when they are born
        monster->SetVisible(true);
    return monster;
}

// The old positions are not kept, so whoever shows these monsters again must also place them
// again.
void CScene::HideAllMonster()
{
    for (CMonster* monster : Monsters()) {
        if (monster->GetHP() == 0 || !isEnemy(*monster) || isNeverHidden(monster->GetOrigID()))
            continue;
        monster->Sleep(kUntilWoken);
        monster->SetVisible(false);  // frees the ground that it blocks, so before it moves
        monster->SetPosXY(-2, -2);
    }
}

// --- The fight

void CScene::EnableCanBeAttackCurStageMonster(bool enable)
{
    for (CMonster* monster : Monsters()) {
        if (isInBounds(*this, *monster))
            monster->EnableCanBeAttack(enable);
    }
}

void CScene::ResetAllMonsterCommander(bool commandedHere)
{
    for (CMonster* monster : Monsters())
        monster->SetIsCommander(commandedHere);
}

void CScene::MonsterEffect(float x)
{
    for (CMonster* monster : Monsters()) {
        // With a blast at 20, a monster at 17 is 3 away and within 5, so away is -1 and the
        // offsets are -8 and 25; one at 23 gets 8 and -25.
        if (const float away = reel(*monster, x, 5))
            monster->MoveOffset(8 * away, -25 * away, 0, 0, true, -1, -1);
    }
}

void CScene::MonsterEffectEx(float x)
{
    for (CMonster* monster : Monsters()) {
        // Hostility is tested first because reel already starts the action; the others must not
        // reel at all. The reach here is 15 instead of 5.
        if (const float away = monster->IsHostile() ? reel(*monster, x, 15) : 0) {
            monster->BeginHardStraight(1200);
            monster->MoveOffset(8 * away, -6 * away, 8, -25, true, -1, -1);
        }
    }
}

void CScene::QTEBegin(unsigned shapeId)
{
    m_qteShapeId = shapeId;
    m_qteRunning = true;
    for (CShape* shape : Shapes()) {
        if (shape->GetID() != shapeId && shape != GetMainPlayer())
            shape->SetVisible(false);
    }
}

// What was visible before QTEBegin isn't remembered: every shape becomes visible, also one that
// another command had hidden.
void CScene::QTEEnd()
{
    for (CShape* shape : Shapes())
        shape->SetVisible(true);
    m_qteRunning = false;
    m_qteShapeId = 0;
}

void CScene::ReLoadSkillLua()
{
    ReLoadGarbageScript();
    for (CShape* actor : Actors()) {
        // By index: the scripts may add skills.
        for (size_t i = 0; i < actor->GetSkillCache().size(); ++i) {
            // Refers to the skill itself, not to its slot in the cache, so it stays good if a
            // script makes the cache grow.
            CSkill& skill = *actor->GetSkillCache()[i];
            skill.ReInit(skill.GetSkillID());
            skill.ReLoadScript();
        }
        // The actor's own script comes after its skills and is started only once it has been
        // loaded again.
        actor->ReLoadScript();
        actor->ScriptStart();
    }
}
