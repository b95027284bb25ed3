/*
 * Sets up and clears the state that shapes have in common, and keeps their HP, MP and Nq within
 * limits. The constructor runs Reset, which wipes looks, motion, targets and skill timers, though
 * a player keeps its values. The setters clamp to the maximum in m_property; the Add and Sub
 * methods go through them and also raise a number over the body. Enemies and summoners are kept as
 * a type and an id, and ShapeRef looks them up in the current scene on each use, so no pointer to
 * them has to stay valid.
 */
#include "Classes/world/actor/shape.h"

#include <algorithm>
#include <numbers>

#include "Classes/data/config_db.h"
#include "Classes/data/data_tables.h"
#include "Classes/world/actor/chance.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

const char* anyOf(const std::vector<std::string>& sounds)
{
    // An empty list is caught first, as it has no index to draw. The pointer belongs to a string
    // in the list, so it holds only until that list changes.
    return sounds.empty() ? "" : sounds[RandomIndex(sounds.size())].c_str();
}

tagShapeProperty newLifeProperty()
{
    return {.m_hp = 100, .m_maxHP = 100, .m_maxMP = 0, .m_maxNq = 0, .m_shanbi = 0, .m_baoji = 0};
}

}  // namespace

ShapeRef::ShapeRef(const CGameObject* shape)
{
    if (shape)
        *this = {shape->GetType(), shape->GetID()};
}

CShape* ShapeRef::findIn(const CGameObject* parent) const
{
    // The cast below is unchecked, so types outside this range must be turned away before it.
    if (!parent || type < kTypePlayer || type > kTypeGoods)
        return nullptr;
    return static_cast<CShape*>(parent->FindChildObject(static_cast<int>(type), id));
}

CShape* ShapeRef::find() const
{
    return findIn(GetCurrentScene());
}

CShape::CShape(ObjectType type) : CGameObject(type), m_property(newLifeProperty())
{
    CShape::Reset();
}

CShape::~CShape()
{
    // Its skills go later: the last words of their scripts must not find it.
    ClearSkillCache();
}

void CShape::Reset()
{
    CGameObject::Reset();
    // A player's values are its role's, and outlast a life.
    if (GetType() != kTypePlayer)
        m_property = newLifeProperty();
    // Set outside the condition because a player keeps its other values but not its scale.
    m_property.m_vScale = {1, 1, 1};
    SetPosXYZ(0, 0, 0);
    SetDir(std::numbers::pi_v<float> / 2);

    m_look = {};
    m_traits = {};
    m_states = {};
    m_hits = {};
    m_exInfo = {};
    m_wings = {};
    m_horcrux = {};
    resetOverlay();

    m_walk = {};
    // Needs the m_property settled above: the walk starts from its base speed times the factor of
    // the buffs.
    m_walk.speed = m_property.m_speed * GetSpeedAdd();
    m_flight = {};
    m_slide = {};
    m_jump = {};
    m_carrier = {};
    m_rect = m_bigRect = {};
    m_strikeBoxes.clear();
    m_actions.reset();
    kmMat4Identity(&m_localMatrix);
    kmMat4Identity(&GetAnimInfo().m_matWorld);
    m_hasAiRun = false;
    m_isInFrustum = true;

    m_ai = {};
    m_progress = {};
    m_isInAai = false;
    m_firstEnemy = {};
    m_reachedMonsters.clear();
    m_reachedPlayers.clear();
    m_summoner = {kTypeNone, 0};
    m_summonSkillId = 0;
    m_summoned.clear();

    m_skill = nullptr;
    // The main player's cached skills outlast a reset. m_skill is cleared before, since it may
    // point into the cache.
    if (!IsMainPlayer())
        ClearSkillCache();
    m_skillUseTimes.clear();
    m_touchedSkillId = 0;
    m_touchedSkillTime = 0;
    m_hitCounts.clear();
}

bool CShape::IsMainPlayer() const
{
    return GetType() == kTypePlayer && GetMainPlayer() == this;
}

CMonster* CShape::AsMonster()
{
    return GetType() == kTypeMonster ? static_cast<CMonster*>(this) : nullptr;
}

CPlayer* CShape::AsPlayer()
{
    return GetType() == kTypePlayer ? static_cast<CPlayer*>(this) : nullptr;
}

CScene* CShape::GetParentScene() const
{
    CGameObject* parent = GetParent();
    return parent && parent->GetType() == kTypeScene ? static_cast<CScene*>(parent) : nullptr;
}

void CShape::OnAdded(bool hadParent)
{
    // A player other than the main one that moves here from another parent keeps the camp it had.
    if (GetType() == kTypeMonster)
        SetCamp(kCampMonsters);
    else if (GetType() == kTypePlayer && (!hadParent || IsMainPlayer()))
        SetCamp(kCampPlayers);
}

void CShape::OnLeaving()
{
    freeCells();
}

void CShape::freeCells()
{
    if (CMonster* monster = AsMonster(); monster && monster->HasBlockedCells())
        monster->SetCellsBlocked(false);
}

void CShape::ReleaseOwned()
{
    // Cleared first, because it only borrows a skill that the cache owns and is about to give
    // away.
    m_skill = nullptr;
    for (std::unique_ptr<CSkill>& skill : m_skillCache)
        AddToGarbage(std::move(skill));
    m_skillCache.clear();
}

// --- Values

void CShape::SetHP(uint32_t hp)
{
    // Each call with 0 stamps the time anew, even if the shape was dead already.
    if (hp == 0)
        m_hits.deathTime = ga::time::GetCurTime();
    m_property.m_hp = std::min(hp, GetMaxHP());
}

void CShape::SetMP(uint32_t mp)
{
    m_property.m_mp = std::min(mp, GetMaxMP());
}

void CShape::SetNq(uint32_t nq)
{
    m_property.m_Nq = std::min(nq, GetMaxNq());
}

void CShape::AddHP(uint32_t hp)
{
    // The sum is made in 64 bits so that it can't wrap. With 90 of 100 HP, adding 30 leaves 100,
    // yet the number shown is 30.
    SetHP(saturate<uint32_t>(int64_t{GetHP()} + hp));
    AddBloodText(hp, BLOOD_ADDHP);
}

void CShape::AddMP(uint32_t mp)
{
    SetMP(saturate<uint32_t>(int64_t{GetMP()} + mp));
    AddBloodText(mp, BLOOD_ADDMP);
}

void CShape::SubMP(uint32_t mp)
{
    // Takes no more than is there, as an unsigned difference would wrap: 50 from 20 MP leaves 0,
    // while the text still says 50.
    SetMP(GetMP() - std::min(mp, GetMP()));
    AddBloodText(mp, BLOOD_SUBMP);
}

void CShape::SetLevel(int level)
{
    m_property.m_nLevel = level;
    const zConfigTable* base = GetType() == kTypeMonster ? GetMonsterBaseTable() : nullptr;
    if (!base)
        return;
    // The scales are read only now, so a later change to them has no effect until the level is set
    // again.
    m_property.m_attack = saturate<uint32_t>(base->cellToInt32(level, "ATTACK") * m_traits.attackScale);
    m_property.m_defense = saturate<uint32_t>(base->cellToInt32(level, "DEFENCE") * m_traits.defenseScale);
}

uint32_t CShape::GetFinalHP() const
{
    // Buffs may be negative, so the sum is signed and wide before it's brought back to unsigned.
    return saturate<uint32_t>(int64_t{m_property.m_maxHP} + GetBufferHPAdd());
}

uint32_t CShape::GetFinalAttack(bool withBuffs) const
{
    return saturate<uint32_t>(int64_t{m_property.m_attack} + (withBuffs ? GetBufferAttackAddNum() : 0));
}

const char* CShape::GetBeAttackSound() const
{
    return anyOf(m_traits.hurtSounds);
}

const char* CShape::GetDeadSound() const
{
    return anyOf(m_traits.deathSounds);
}

void CShape::BeginFlashColor(uint32_t duration, uint32_t period, uint32_t color)
{
    m_look.flash.begin(duration);
    m_look.flashPeriod = period;
    m_look.flashColor = color;
}

void CShape::SetWingIdAndLevel(int wingId, int level)
{
    m_wings.curWingID = wingId;
    m_wings.wingMap[wingId].level = level;
}
