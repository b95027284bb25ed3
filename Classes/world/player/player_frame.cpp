// What a player does in every frame before he is an actor like any other.
#include <utility>

#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/occupation_traits.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/crystals.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/world_ui.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

constexpr uint32_t kRecoveryInterval = 5000;
// It gives him a weapon of its own.
constexpr int kWeaponBuff = 6;

// There he only stands for a picture, and keeps the values that a screen has given him.
bool isPageScene(const CScene* scene)
{
    return scene && (scene->GetID() == scene_id::kPage || scene->GetID() == scene_id::kCareerPage);
}

// Starts a new interval whenever it answers true. Exactly 5000 is not yet due, 5001 is. The next
// interval counts from now, so a long pause brings one recovery and not several. Unsigned
// subtraction stays right when the clock wraps.
bool isDue(uint32_t& lastTime)
{
    const uint32_t now = ga::time::GetCurTime();
    if (now - lastTime <= kRecoveryInterval)
        return false;
    lastTime = now;
    return true;
}

// Stores the current value as it compares, so a change is reported once.
template <class T>
bool notice(T& seen, T current)
{
    return std::exchange(seen, current) != current;
}

}  // namespace

void CPlayer::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    // Any change of skill, also to none, takes back the leave to move during a skill.
    if (notice<const CSkill*>(m_seen.skill, GetCurSkill()))
        EnableSkillRunningCanMove(false);
    noticeChanges();
    if (GetParent() && !GetParent()->IsSleep())
        recover();
    if (!m_look.changeGroup)
        takeLooks();

    // Must come before reportKeys, so that a dead player reports no keys as held.
    if (GetHP() == 0)
        m_keys.state = {};
    reportKeys();
    if (!IsMainPlayer())
        PlayerMove();
    m_autoCommands.step(this);

    for (const auto& skill : GetSkillCache())
        if (IsHaveSkillId(skill->GetSkillID()))
            skill->FreshCoolTime();
    CShape::AI(camera, frustum);
}

// His attributes are added up anew only when something has changed that they depend on.
void CPlayer::noticeChanges()
{
    bool hasChanged = noticeEquipment();
    if (notice(m_seen.level, GetLevel())) {
        GetWorldUi().OnLevelChanged();
        hasChanged = true;
    }
    if (m_pSpirit) {
        // Written with |= because || would skip the later calls once something had changed, and
        // their values would not be stored.
        hasChanged |= notice(m_seen.spiritType, m_pSpirit->GetOrigid());
        hasChanged |= notice(m_seen.spiritLevel, m_pSpirit->GetCurrentLevel());
        hasChanged |= notice(m_seen.spiritStar, m_pSpirit->GetCurrentStarLevel());
    }

    if (!isPageScene(GetParentScene())) {
        // The attributes come first, since the maximum below is taken from them. Without a scene
        // they are still added up, but the maximum HP is left alone.
        if (hasChanged)
            UpdatePlayerFinalProperty();
        if (GetParentScene())
            SetMaxHP(GetFinalHP());
    }
    SetMaxMP(GetFinalMP());
}

bool CPlayer::noticeEquipment()
{
    if (m_seen.equipUuid == m_bag.equipUuid)
        return false;
    m_seen.savedLookUuid = std::exchange(m_seen.equipUuid, m_bag.equipUuid);
    // Starts the time in which DisplayForRoleWindow still shows the former look.
    m_seen.lookChangeTime = ga::time::GetCurTime();
    if (const CGoods* weapon = GetWeapon())
        m_look.baoShiType = CrystalElementOf(weapon);
    return true;
}

void CPlayer::recover()
{
    // HP is tested first, so the dead neither recover nor use up their interval. The sum is made
    // in 64 bits and then limited: 100 HP with a recovery of -150 ends at 0 instead of wrapping
    // round.
    if (GetHP() > 0 && isDue(m_recovery.lastHPTime))
        SetHP(saturate<uint32_t>(int64_t{GetHP()} + GetFinalHPRecover() + GetBufferHPRecoverAdd()));
    if (isDue(m_recovery.lastMPTime))
        SetMP(saturate<uint32_t>(int64_t{GetMP()} + GetFinalMPRecover() + GetBufferMPRecoverAdd()));

    const uint32_t now = ga::time::GetCurTime();
    // Both times must be set. With a coolTime of 2000, a point gained at 10000 is followed by the
    // next at 12000 or later.
    if (m_anger.coolTime != 0 && m_anger.continuousTime != 0 && now >= m_recovery.nextAngerTime) {
        SetNq(GetNq() + 1);
        m_recovery.nextAngerTime = now + saturate<uint32_t>(m_anger.coolTime);
    }
}

void CPlayer::takeLooks()
{
    const CPlayer& wearer = g_renderForPage && GetMainPlayer() ? *GetMainPlayer() : *this;
    m_look.shoulderGroup = CostumeOf(wearer.GetShoulder());
    m_look.clothesGroup = CostumeOf(wearer.GetClothes());
    // While the buff lasts, the weapon model it gave is left in place.
    if (!GetBuffer(kWeaponBuff))
        m_look.weaponModelId = weaponModelOf(wearer.GetWeapon());
}

// Without armour he wears costume 1.
int CPlayer::CostumeOf(const CGoods* armour)
{
    return armour ? static_cast<int>(armour->getEGP(EGP_MODELGROUPID)) : 1;
}

// Null is a proper argument here and gives the weapon model of his occupation.
unsigned CPlayer::weaponModelOf(const CGoods* weapon) const
{
    return weapon ? weapon->getEGP(EGP_MODELID) : GetOccupationTraits(GetOcupation()).weaponModel;
}
