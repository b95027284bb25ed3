// What a player fights with.
#include "Classes/data/data_tables.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/game.h"
#include "Classes/world/player/attribute_sum.h"
#include "Classes/world/player/occupation_traits.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/world_ui.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

constexpr float kAngerCoolTime = 3000;
constexpr int kPvpHpFactor = 4;

const SetTier* reached(const SetProgress& progress)
{
    return progress.isReached ? progress.current : nullptr;
}

// The upgrade and star sets count only while the number of worn items equals the required one.
// Their tier is then looked up by the lowest level among the pieces, so levels 7, 7 and 3 count as
// 3.
void addSetBonuses(AttributeSum& sum, const CPlayer& player)
{
    const SetBonuses& sets = GetSetBonuses();
    int required = 0, lowest = 0, counted = 0;
    player.GetAllEquipUpGradeLevel(required, lowest, counted);
    if (counted == required)
        sum.addSetTier(reached(sets.GetAllEquipUpgradeAddProByLevel(player, lowest)));
    player.GetAllEquipStarLevel(required, lowest, counted);
    if (counted == required)
        sum.addSetTier(reached(sets.GetAllEquipStarAddProByLevel(player, lowest)));
    sum.addSetTier(sets.GetXiangQianPro(player));
    sum.addSetTier(sets.GetLevelPro(player));
    sum.addSetTier(sets.GetQualityPro(player));
}

// A copy that is far stronger than the main player fights with a multiple of that one's values.
void limitCopy(AttributeSum& sum, const CPlayer& copy)
{
    const CPlayer* main = GetMainPlayer();
    const zConfigTable* vip = GetVipListTable();
    if (!main || main == &copy || !vip || !vip->row(main->GetVipLevel()))
        return;
    const int64_t power = copy.GetFightPowerValue();
    const int64_t mainPower = main->GetFightPowerValue();
    const double ratio = vip->cellToFloat(main->GetVipLevel(), "controlRatio");
    // The division is in whole numbers, so the multiple moves in steps: with a ratio of 1.5, a
    // copy of 1000 against 600 gives 3 - 1200 / 1000 = 2, and against 300 it gives 3. Testing for
    // a positive power first keeps zero out of the divisor.
    if (power > 0 && static_cast<double>(mainPower) * ratio < static_cast<double>(power))
        sum.imitate(*main->GetPlayerFinalProperty(), 3 - 2 * mainPower / power);
}

// Added in 64 bits, so neither a large value nor a negative bonus wraps before the result is
// narrowed.
unsigned withBonus(int64_t value, int bonus)
{
    return saturate<unsigned>(value + bonus);
}

// Attributes become rates by a divisor of the level; `otherwise` is for a level that has none.
float rateAtLevel(uint32_t attribute, int level, float otherwise)
{
    const float divisor = GetPlayerBaseProperty(level)->m_sanbixishu;
    return divisor != 0 ? static_cast<float>(attribute) / divisor : otherwise;
}

// Amounts are added as unsigned and become an int at the end, so a negative one still comes out
// right: 8 and 4294967291, which stands for -5, wrap to 3.
int sumOfBuffs(const CPlayer& player, uint32_t (CBuffer::*amount)() const)
{
    uint32_t sum = 0;
    for (const CBuffer* buff : player.Children<CBuffer>(kTypeBuffer))
        sum += (buff->*amount)();
    return static_cast<int>(sum);
}

}  // namespace

// Builds the sum anew from its sources, so a second call doesn't count any of them twice. The
// getters below read the stored m_finalProperty, so new gear, titles or wings don't show there
// until this has run.
void CPlayer::UpdatePlayerFinalProperty()
{
    const tagPlayerBaseProperty& base = *GetPlayerBaseProperty(GetLevel());
    AttributeSum sum(base);
    if (GetPlayerAttributeTable() && m_role.m_nOccLevel == 1)
        sum.addCareer(base);
    for (const auto& [name, worn] : m_titles.shown)
        if (const tagTitleInfo* title = GetTitleInfoByTitleOriname(name); title && !title->showName.empty())
            sum.addTitle(*title);
    for (const CGoods* item : m_bag.worn())
        sum.addItem(*item);
    addSetBonuses(sum, *this);
    for (const auto& spirit : m_spirits)
        if (spirit->m_posType == SPRITE_POS_OUT || spirit->m_posType == SPRITE_POS_READY)
            sum.addSpirit(*spirit);
    sum.addWingValues(HorcruxRow(m_horcrux).attributes());
    sum.addWingValues(WingBook::ComputeAllAttributeValue(
        m_wings,
        IsMainPlayer() ? m_wingAdvance.wingAdvance : GetWingBook().CalculateExAttributeActive(m_wings)));
    // Last of the steps on the sum, so nothing is added on top of what a copy gets from the main
    // player.
    if (m_copy.isOfflineCopy)
        limitCopy(sum, *this);

    // The old values are kept for showAttributeChanges, which can only compare once the new ones
    // are stored.
    const tagPlayerFinalProperty before = std::exchange(m_finalProperty, sum.total);
    m_specialGemHurt = sum.specialGemHurt;
    m_gemEffects = std::move(sum.gemEffects);

    const OccupationTraits& occupation = GetOccupationTraits(m_role.m_nOcc);
    if (occupation.race != 0)
        m_traits.race = occupation.race;
    // Starts m_anger afresh on each update: members not named here go back to their defaults.
    if (CheckSkill(occupation.angerSkill))
        m_anger = {.coolTime = kAngerCoolTime, .continuousTime = GetNPTime()};
    SetBaseAttack(m_finalProperty.attack);
    SetBaseDefense(m_finalProperty.defense);
    SetMaxHP(m_finalProperty.hp);
    SetReboundRate(sum.reboundRate);
    // A negative scale leaves the one that was set before.
    if (sum.reboundScale >= 0)
        SetReboundValueScale(sum.reboundScale);
    m_traits.hardStraight = saturate<int>(m_finalProperty.hardStraight);
    if (IsMainPlayer())
        showAttributeChanges(before);
}

void CPlayer::showAttributeChanges(const tagPlayerFinalProperty& before) const
{
    using Final = tagPlayerFinalProperty;
    int kind = 0;
    for (const auto attribute : {&Final::attack, &Final::defense, &Final::hp, &Final::mp, &Final::hpRecover,
                                 &Final::mpRecover, &Final::baoJi, &Final::sanBi}) {
        // Counts before the test, so an unchanged attribute still uses up its number and kinds
        // follow the order of the list: hp falling from 500 to 450 is reported as kind 3 with -50.
        ++kind;
        if (const int64_t change = int64_t{m_finalProperty.*attribute} - before.*attribute)
            GetWorldUi().OnAttributeChanged(kind, saturate<int>(change));
    }
}

unsigned CPlayer::GetFinalAttack(bool withBuffers) const
{
    return withBonus(m_finalProperty.attack, withBuffers ? GetBufferAttackAddNum() : 0);
}

unsigned CPlayer::GetFinalDefense(bool withBuffers) const
{
    return withBonus(m_finalProperty.defense, withBuffers ? GetBufferDefenseAddNum() : 0);
}

// The factor applies to the player's own hp and not to what buffers add: 1000 with a bonus of 200
// gives 4200 in a PvP scene and 1200 elsewhere.
unsigned CPlayer::GetFinalHP() const
{
    const CScene* scene = GetCurrentScene();
    const int64_t factor = scene && scene->IsPvp() ? kPvpHpFactor : 1;
    return withBonus(factor * m_finalProperty.hp, GetBufferHPAdd());
}

unsigned CPlayer::GetFinalMP() const
{
    return withBonus(m_finalProperty.mp, GetBufferMPAdd());
}

unsigned CPlayer::GetFightPowerValue() const
{
    return GetVarInt("PLAYER_POWER");
}

float CPlayer::GetBaojiRate() const
{
    return rateAtLevel(m_finalProperty.baoJi, GetLevel(), 1);
}

float CPlayer::GetKangBaoRate() const
{
    return rateAtLevel(m_finalProperty.kangBao, GetLevel(), 0);
}

float CPlayer::GetMingZhongRate() const
{
    // A level without a divisor gives exactly 1, with hit left out. Otherwise a sanBi of 200, a
    // divisor of 1000 and a hit of 0.05 give 1 - 0.2 + 0.05 = 0.85.
    if (GetPlayerBaseProperty(GetLevel())->m_sanbixishu == 0)
        return 1;
    return 1 - rateAtLevel(m_finalProperty.sanBi, GetLevel(), 0) + m_finalProperty.hit;
}

float CPlayer::GetShanBiRate() const
{
    return rateAtLevel(GetPlayerBaseProperty(GetLevel())->m_sanbi, GetLevel(), 0);
}

float CPlayer::GetRaceRate() const
{
    return m_finalProperty.raceAdd + CShape::GetRaceRate();
}

int CPlayer::GetBufferHPRecoverAdd() const
{
    return sumOfBuffs(*this, &CBuffer::GetHPRecover);
}

int CPlayer::GetBufferMPRecoverAdd() const
{
    return sumOfBuffs(*this, &CBuffer::GetMPRecover);
}
