// One hit of a skill. The server checks what comes of it: mind the order of the random draws, and where
// fractions are dropped.
#include <algorithm>
#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/net/records/combat.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/report_around.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

using ga::math::MathRandFloat;
using ga::math::MathRandNumber;
using ga::math::saturate;

namespace {

// Throws 30% of a hit back at the hitter.
constexpr int kBuffThorns = 58;
constexpr int kBuffEmpowered = 73;  // adds the power of the skill below
constexpr int kEmpoweringSkill = 12;
// Brings a hit down to 1 before the thorns are reckoned, so they then have nothing to throw back.
constexpr int kBuffPetrified = 83;

struct Element {
    // A pointer to a member, so that one row can read both the player's own values and those in
    // m_specialGemHurt.
    uint32_t tagPlayerFinalProperty::*damage;
    int buff;
    E_BLOOD_TYPE number;
    int weakStone;  // the "MSTONETYPE" of monsters that take more of it
    int gemEffect;
};
// The order counts: gemsFire lists the buffs in it and then picks one by a random index, so moving
// a row changes which one a draw selects.
constexpr Element kElements[] = {
    {&tagPlayerFinalProperty::lightHurt, 53, BLOOD_LIGHT, 2, 1009},
    {&tagPlayerFinalProperty::fireHurt, 50, BLOOD_FIRE, 4, 1008},
    {&tagPlayerFinalProperty::iceHurt, 72, BLOOD_ICE, 5, 1010},
    {&tagPlayerFinalProperty::poisonHurt, 51, BLOOD_POISION, 3, 1007},
};

// Null for 0 and for a buff that belongs to no element; callers take that as no element to show.
const Element* elementOf(int buff)
{
    const auto found = std::ranges::find(kElements, buff, &Element::buff);
    return found == std::end(kElements) ? nullptr : found;
}

float roll()
{
    return MathRandFloat(0, 1);
}

// The list must not be empty.
template <class T>
const T& anyOf(const std::vector<T>& list)
{
    // Both ends can be drawn. A list of one uses up a draw too.
    return list[MathRandNumber(0, static_cast<int>(list.size()) - 1)];
}

// Passes through float, which holds whole numbers exactly only up to 16777216: 16777217 loses its
// last 1 even with a factor of 1.
uint64_t scaled(uint64_t value, float factor)
{
    return saturate<uint64_t>(static_cast<float>(value) * factor);
}

bool isLying(const CShape& shape)
{
    // Judged by the animation alone, so another lying animation would have to be named here.
    return shape.IsCurAnim("c000") || shape.IsCurAnim("c002");
}

// These take a share of a player's health, whatever their attack.
bool hasFixedDamage(const CMonster& monster)
{
    return monster.GetOrigID() >= 723 && monster.GetOrigID() <= 728;
}

int stoneTypeOf(const CMonster* monster)
{
    // 0 when the target is not a monster, which keeps it clear of the rules for stone types from 1
    // up.
    return monster ? cellNumber(GetMonsterTable(), monster->GetOrigID(), "MSTONETYPE") : 0;
}

const tagSkillUpgrageProperty* upgradeOf(const CPlayer& player, int skill)
{
    // Level 0 is looked up as level 1. The result is null when the table has no such row, so
    // callers test it.
    const int level = player.GetSkillLevel(skill);
    return GetSkillUpgrageProperty(skill, level ? level : 1);
}

void tellSceneOfLoss(const CShape& shape, int amount)
{
    if (CScene* scene = GetCurrentScene())
        scene->ExcuteScriptFunction("OnMonserLostHP", static_cast<int>(shape.GetID()), amount, 0);
}

float powerOf(CShape* shape)
{
    if (const CPlayer* player = shape ? shape->AsPlayer() : nullptr)
        return g_renderForPage ? 999999.0f : static_cast<float>(player->GetFightPowerValue());
    if (const CMonster* monster = shape ? shape->AsMonster() : nullptr)
        return static_cast<float>(monster->GetFinalPower());
    // A shape that is gone counts as 1, as does one that is neither player nor monster.
    return 1;
}

// What the difference in power adds to the chance to stun; the main player's script decides.
float stunBonus(float attackerPower, float targetPower)
{
    // Without power on either side the script is not asked and 1 is added to the chance.
    if (attackerPower + targetPower <= 0)
        return 1;
    CPlayer* player = GetMainPlayer();
    if (!player)
        return 0;
    const float bonus =
        player->ExecuteFunc("CanBeHardStraightLua", saturate<int>(attackerPower), saturate<int>(targetPower));
    // The script can take at most 0.3 from the chance and add at most 1.1: an answer of 2 counts
    // as 1.1, and -1 as -0.3.
    return std::clamp(bonus, -0.3f, 1.1f);
}

}  // namespace

// The hitter deals it. The attacker, who has summoned the hitter or else is the hitter, lends all values.
class CSkill::Hit {
public:
    // Members are set in the order of their declaration, not of this list. m_attacker must stay
    // declared before m_player, and m_targetMonster before m_stoneType, because the later ones
    // read them.
    Hit(CSkill& skill, CShape& hitter, CShape& target)
        : m_skill(skill),
          m_hitter(hitter),
          m_attacker(*masterOf(&hitter)),
          m_target(target),
          m_player(m_attacker.AsPlayer()),
          m_targetPlayer(target.AsPlayer()),
          m_targetMonster(target.AsMonster()),
          m_stoneType(stoneTypeOf(m_targetMonster))
    {
        // Two ways to be reported: the main player or its summoned monster strikes in a scene that
        // reports hits, or the target is a server monster, whoever strikes it.
        const CScene* scene = GetCurrentScene();
        m_isReported = (scene && scene->ReportsHits() && m_attacker.IsMainPlayer()) ||
                       (m_targetMonster && m_targetMonster->IsServerMonster());
    }

    // Each step changes the m_damage that the one before has left, so their order is part of the
    // result. False means blocked, merely touched, already down or missed; nothing after that
    // point then happens.
    bool deal(float factor, bool forceCritical)
    {
        if (isBlocked())
            return false;
        // Must come before any buff is given, since what is sent around about buffs depends on it.
        m_skill.m_hits.isReported = m_isReported;
        showNameBar();
        // Such a monster loses 1 for a touch, whatever the attack. No attacker is named and no
        // draw is made.
        if (m_targetMonster && m_targetMonster->HasTouchFunction()) {
            m_targetMonster->LostHP(1, false, nullptr, BLOOD_BEATTACK);
            return false;
        }
        // A target without health can still be struck while it floats or until it lies down.
        if (m_target.GetHP() == 0 && !m_target.IsFloating() && isLying(m_target))
            return false;

        // Before the combo of this very hit can add a buff.
        const uint64_t attack = m_attacker.GetFinalAttack(&m_attacker == &m_hitter);
        const uint64_t defense = m_target.GetFinalDefense(!m_target.GetSummonSource());
        if (!lands())
            return false;
        PlaySoundEffect(m_target.GetBeAttackSound());
        m_attacker.IncreaseBatterNumber();

        // One draw decides both whether it penetrates and whether it is critical. Players draw it twice.
        float luck = roll();
        // The first value is dropped, but without it all later draws would shift. Sharing one draw
        // ties the two results: with a penetration chance of 0.1 and a critical chance of 0.3,
        // 0.05 gives both and 0.2 only the critical.
        if (m_player)
            luck = roll();
        m_damage = baseDamage(scaled(attack, g_attackScale), scaledDefense(defense, luck));
        applySkillPower(factor);
        applyCritical(luck, forceCritical);
        applyBonuses();
        applyOddRules();

        // Buffs and stolen life come before the loss itself, so a hit that kills gives them too.
        m_skill.RandBufferAdd(&m_attacker, &m_target);
        if (m_player) {
            stealLife();
            giveGemBuffs();
        }
        takeHP();
        if (m_player)
            addElements();
        if (m_attacker.IsMainPlayer() || m_attacker.IsCommander())
            rebound();
        return true;
    }

private:
    // Only when the attacker is a player.
    const tagPlayerFinalProperty& values() const { return *m_player->GetPlayerFinalProperty(); }
    bool isDuel() const { return m_player && m_targetPlayer; }
    int amount() const { return saturate<int>(m_damage); }

    bool isBlocked()
    {
        if (!m_target.IsInGeDang())
            return false;
        // The block is ended first and its hook called second, so that EnableFinish does not clear
        // away what the hook starts. The hit counts as blocked even if the target has no current
        // skill.
        if (CSkill* block = m_target.GetCurSkill()) {
            block->EnableFinish(true);
            block->OnGeDang();
        }
        return true;
    }

    void showNameBar() const
    {
        if (!m_attacker.IsMainPlayer())
            return;
        const CScene* scene = GetCurrentScene();
        // Players get the bar only in this one activity, bosses in every scene.
        const bool isOverlordFight =
            m_targetPlayer && scene && IsMeInActivityScene(kOverlordActivity, scene->GetID());
        if (isOverlordFight || (m_targetMonster && m_targetMonster->IsBoss()))
            GetWorldUi().OnFoeMet(m_target);
    }

    bool lands()
    {
        // In a duel a hit rate of 0.1 against a dodge rate of 0.25 gives 0.1 + 1 - 0.25 = 0.85.
        // Otherwise the target alone supplies the rate. At least 0.3 remains, however good the
        // dodging.
        const float chance = isDuel() ? m_player->GetMingZhongRate() + 1 - m_targetPlayer->GetShanBiRate()
                                      : m_target.GetMingZhongRate();
        if (roll() < std::max(chance, 0.3f))
            return true;
        report(m_target, m_attacker, BLOOD_SHANBI, 0);
        m_target.AddBloodText(0, BLOOD_SHANBI);
        return false;
    }

    // Penetration can count twice. Take a defense of 1000, a penetration of 0.2 and a scale of 1.
    // If the draw penetrates, 200 is dropped and 800 is left; against a monster this is then
    // multiplied by 0.8, giving 640. Without the lucky draw a monster still has only 800.
    uint64_t scaledDefense(uint64_t defense, float luck) const
    {
        const float penetration = m_player ? values().GetPenetrate() : 0;
        const bool penetrates = m_player && luck < values().GetPenetrateAddon();
        if (penetrates) {
            // The ignored part is cut to a whole number before it is subtracted. The difference is
            // taken in double, where a penetration above 1 gives a negative number instead of
            // wrapping round.
            const float ignored = std::trunc(static_cast<float>(defense) * penetration);
            defense = saturate<uint64_t>(static_cast<double>(defense) - ignored);
        }
        defense = scaled(defense, g_defenseScale);

        if (!m_targetPlayer)
            return m_player ? scaled(defense, 1 - penetration) : defense;
        // A draw is made only when a player is struck by something that is not a player. For a
        // player who attacks, the earlier draw decides: with the 800 from above and a refuge of
        // 0.3, the factor is 1 + 0.3 - 0.2 and the result 880.
        const bool refugeCounts = m_player ? penetrates : roll() < 0.3f;
        const float refuge = m_targetPlayer->GetPlayerFinalProperty()->GetRefugeHurt();
        return refugeCounts ? scaled(defense, 1 + refuge - penetration) : defense;
    }

    // At least a tenth of the attack.
    static float baseDamage(uint64_t attack, uint64_t defense)
    {
        // Compared first, because an unsigned difference would wrap. An attack of 1000 against a
        // defense of 950 leaves 50, less than a tenth of the attack, so 100 counts.
        const uint64_t excess = attack > defense ? attack - defense : 0;
        return std::max(0.1f * static_cast<float>(attack), static_cast<float>(excess));
    }

    void applySkillPower(float factor)
    {
        // A summoned monster strikes with the strength of the skill that summoned it, not of the
        // one it is using.
        const int skill = m_hitter.GetType() == kTypeMonster
                              ? static_cast<int>(m_hitter.GetSummonSrcSkillID())
                              : m_skill.GetSkillID();
        const tagSkillUpgrageProperty* upgrade = m_player ? upgradeOf(*m_player, skill) : nullptr;
        // A value this near 0 is passed over, since it would wipe out the damage.
        if (upgrade && upgrade->powervalue > 0.001f)
            m_damage *= upgrade->powervalue;
        m_damage *= factor;
        // Added after the factor, so the factor does not scale it: 200 with a powervalue of 1.5, a
        // factor of 0.5 and a power of 30 gives 180.
        if (upgrade)
            m_damage += static_cast<float>(upgrade->power);
        // Up to 5% either way. Hits on players make no draw here.
        if (m_targetMonster)
            m_damage *= MathRandFloat(0.95f, 1.05f);
    }

    void applyCritical(float luck, bool force)
    {
        float chance = m_attacker.GetBaojiRate() + m_attacker.GetBufferBaojiAdd();
        if (isDuel())
            chance -= m_targetPlayer->GetKangBaoRate();
        // The chance is capped at a half: 0.7 less a resistance of 0.1 is 0.6 and counts as 0.5. A
        // forced critical ignores both the cap and the resistance. No new draw is made, since luck
        // was drawn in deal.
        m_isCritical = force || luck < std::min(chance, 0.5f);
        if (!m_isCritical)
            return;
        m_damage *= 1.5f;
        m_target.AddEffect(1006, 400, kAttachChest);
        CScene* scene = GetCurrentScene();
        if (scene && m_attacker.IsMainPlayer())
            ++scene->m_figures.criticalHits;
    }

    void applyBonuses()
    {
        // Comes first, so the shares of the buffs below are taken from the raised damage.
        if (m_player && m_targetMonster && m_targetMonster->IsBoss())
            m_damage += m_damage * values().GetBossHurt();
        // All four shares are taken from the same damage, so they add up instead of compounding.
        // With 110, an attack bonus of 0.2 gives 22 and a defense bonus of 0.5 takes 55, which
        // leaves 77.
        const float more =
            m_attacker.GetBufferAttackAdd() * m_damage + m_target.GetBufferDefenseSub() * m_damage;
        const float less =
            m_attacker.GetBufferAttackSub() * m_damage + m_target.GetBufferDefenseAdd() * m_damage;
        // Strong defense buffs can bring it to 0 but not below, where a hit would heal.
        m_damage = std::max(m_damage + (more - less), 0.0f);
    }

    // Those of single buffs and monsters.
    void applyOddRules()
    {
        if (m_target.GetBuffer(kBuffPetrified))
            m_damage = 1;
        // Goes to the one who struck, so a summoned monster pays for it itself and not its
        // summoner.
        if (m_target.GetBuffer(kBuffThorns))
            throwBack(m_hitter, saturate<int>(m_damage * 0.3f));
        const CMonster* monster = m_attacker.AsMonster();
        // Replaces all that was worked out before, even the 1 of a petrified target. With a
        // maximum health of 50000 the share is 5000, but a limit of 3000 for the target's level
        // makes it 3000.
        if (monster && m_targetPlayer && hasFixedDamage(*monster)) {
            const int share = saturate<int>(static_cast<float>(m_target.GetMaxHP()) * 0.1f);
            const int limit = static_cast<int>(GetPlayerBaseProperty(m_target.GetLevel())->m_maxBehurtHP);
            m_damage = static_cast<float>(std::min(share, limit));
        }
        // Added last, so no critical or bonus multiplies it, and a petrified target takes it on
        // top of the 1.
        if (m_player && m_player->GetBuffer(kBuffEmpowered)) {
            if (const tagSkillUpgrageProperty* upgrade = upgradeOf(*m_player, kEmpoweringSkill))
                m_damage += static_cast<float>(upgrade->power);
        }
    }

    void stealLife()
    {
        const uint32_t stolen = values().GetSuckHP();
        if (stolen == 0)
            return;
        // A player at 0 is not brought back to life, though the number is still shown and
        // reported. The sum is made in 64 bits so that it cannot wrap before it is cut to 32.
        if (m_player->GetHP() != 0)
            m_player->SetHP(saturate<uint32_t>(uint64_t{m_player->GetHP()} + stolen));
        m_player->AddBloodText(stolen, BLOOD_SUCK);
        report(m_target, m_attacker, BLOOD_SUCK, stolen);
    }

    void giveGemBuffs()
    {
        constexpr size_t kSpecial = tagPlayerFinalProperty::kSpecialGem;
        for (size_t slot = 0; slot < kSpecial; ++slot) {
            // Rates are in ten-thousandths here: 2500 is a chance of 0.25. An empty slot makes no
            // draw, so the number of draws depends on the gems worn.
            if (values().gemBuffID[slot] != 0 && roll() < values().gemBuffRate[slot] * 0.0001f)
                giveGemBuff(values(), slot);
        }
        // Unlike the slots above, this one draws even when it holds no buff.
        if (!(roll() < values().gemBuffRate[kSpecial]))
            return;
        if (m_player->m_gemEffects.empty()) {
            giveGemBuff(values(), kSpecial);
            return;
        }
        // One gem picked at random supplies the buff and its details. It is a copy, so it stays
        // whole if giving the buff changes the list.
        const tagPlayerFinalProperty gem = anyOf(m_player->m_gemEffects);
        // Remembered for GetCurGemBufferID even if giveGemBuff then refuses the buff. It stays
        // until another gem is picked or the skill is reset.
        m_skill.m_hits.gemBuffId = static_cast<int>(gem.gemBuffID[kSpecial]);
        giveGemBuff(gem, kSpecial);
    }

    void giveGemBuff(const tagPlayerFinalProperty& gems, size_t slot)
    {
        // The gem's own luck is not enough, the chance to stun must succeed too. That test comes
        // first and may draw, so swapping the two would change the order of the draws.
        if (!m_skill.CanBeHardStraight(&m_target) || m_target.IsInCannotHardStraight())
            return;
        const int id = static_cast<int>(gems.gemBuffID[slot]);
        const uint32_t lastTime = gems.gemBuffLastTime[slot];
        const uint32_t elapse = gems.gemBuffTimeElapse[slot];
        const uint32_t hurt = gems.gemBuffHeartValue[slot];
        CBuffer* buff = m_target.AddBuffer(id, m_attacker.GetType(), m_attacker.GetID());
        if (!buff)
            return;
        // The times and the damage come from the gem and not from the buff's id, so they are set
        // here and also sent along.
        buff->SetBufferLastTime(lastTime);
        buff->SetBufferElapse(elapse);
        buff->SetBufferHurtOneTime(hurt);
        m_skill.SendAddBufferArround(&m_target, id, 1, 1, static_cast<int>(lastTime), m_attacker.GetType(),
                                     m_attacker.GetID(), static_cast<int>(elapse), hurt);
    }

    // The target reports this loss itself.
    void takeHP()
    {
        m_target.BeginTaunt(0, 0, 0, true);
        // Named before the loss, so that whatever the loss sets off can find out who struck.
        m_target.SetHurtSrcShape(m_attacker.GetType(), m_attacker.GetID());
        // The cut stays in m_damage: the scripts told below and a later rebound work with this
        // fifth, not with the full hit.
        if (m_stoneType > 0)
            m_damage *= 0.2f;
        m_target.LostHP(std::max(amount(), 0), m_isCritical, &m_attacker, BLOOD_OTHER, true);

        CPlayer* mainPlayer = GetMainPlayer();
        if (mainPlayer && m_target.GetID() == mainPlayer->GetID() && m_attacker.GetType() == kTypeMonster &&
            IsAutoFight())
            mainPlayer->ExcuteScriptFunction("SetAttackMonster", static_cast<int>(m_attacker.GetID()));
        m_target.ExcuteScriptFunction("OnLostHP", amount());
        if (m_targetMonster)
            tellSceneOfLoss(m_target, amount());
    }

    // Whether the special gems add their elements to this hit. If so, one of them colours its number.
    bool gemsFire()
    {
        if (m_player->m_gemEffects.empty())
            return false;
        // The chance that at least one gem fires: two gems of 2000 give 1 - 0.8 * 0.8 = 0.36, so a
        // draw up to about 3600 fires. One draw serves for all the gems together.
        float noneFires = 1;
        for (const tagPlayerFinalProperty& gem : m_player->m_gemEffects)
            noneFires *= 1 - static_cast<float>(gem.probability) * 0.0001f;
        if (static_cast<float>(MathRandNumber(0, 10000)) > (1 - noneFires) * 10000)
            return false;
        // The list is not emptied between hits, only by Reset, so it grows with each firing.
        // Emptying it would change what the random index picks.
        Hits& hits = m_skill.m_hits;
        for (const Element& element : kElements) {
            if (m_player->m_specialGemHurt.*element.damage != 0)
                hits.elementBuffs.push_back(element.buff);
        }
        hits.elementBuffId = hits.elementBuffs.empty() ? 0 : anyOf(hits.elementBuffs);
        return true;
    }

    // Take 100 ice damage. On stone type 5 it becomes 1000 and then 1200, because ice is that
    // stone's weakness; on type 2 it stays 1000; on a target with stone type 0 it is 100. Type 1
    // takes ten times as much but is weak to none of the four. The poison buff is added before the
    // multiplying.
    uint64_t damageOf(const Element& element, bool withGems) const
    {
        uint64_t damage = values().*element.damage;
        if (withGems)
            damage += m_player->m_specialGemHurt.*element.damage;
        if (element.number == BLOOD_POISION)
            damage += static_cast<uint32_t>(m_player->GetBufferPosionAttackAdd());
        if (m_stoneType >= 1 && m_stoneType <= 5)
            damage *= 10;
        return m_stoneType == element.weakStone ? scaled(damage, 1.2f) : damage;
    }

    void addElements()
    {
        // Asked before the test for the main player, because it draws for other players as well.
        // Moving it below would change their order of draws.
        const bool withGems = gemsFire();
        if (!m_attacker.IsMainPlayer())
            return;
        uint64_t sum = 0;
        for (const Element& element : kElements)
            sum += damageOf(element, withGems);
        // Summed in 64 bits and only then cut to the 32 that the record carries. A sum of 0 shows
        // and sends nothing.
        const uint32_t total = saturate<uint32_t>(sum);
        if (total == 0)
            return;
        // The picked element gives only the look of the number; the amount is the sum of all four.
        const Element* shown = elementOf(m_skill.m_hits.elementBuffId);
        const E_BLOOD_TYPE number = shown ? shown->number : BLOOD_OTHER;
        m_target.LostHP(total, false, &m_attacker, number, true);
        if (m_targetMonster)
            tellSceneOfLoss(m_target, amount());
        report(m_target, m_attacker, number, total, m_isCritical);
    }

    void rebound()
    {
        // Set anew at each hit on a player, before the rate is read below.
        if (m_targetPlayer)
            m_target.SetReboundRate(0.35f);
        const float chance = m_target.GetReboundRate();
        // Falls on the attacker, so a summoner pays for what its monster has struck, unlike
        // thorns, which fall on the hitter. A rate of 0 makes no draw.
        if (chance > 0 && roll() < chance)
            throwBack(m_attacker, saturate<int>(m_target.GetReboundValueScale() * m_damage));
    }

    // The loss is taken directly, without a new Hit, so what is thrown back does not go through
    // the steps of deal again. The target counts as its source.
    void throwBack(CShape& victim, int loss)
    {
        if (loss <= 0)
            return;
        victim.LostHP(loss, false, &m_target, BLOOD_FANTAN, true);
        // The script hears of the hitter and of the whole hit, whoever lost how much.
        if (victim.GetType() == kTypeMonster)
            tellSceneOfLoss(m_hitter, amount());
        report(victim, m_target, BLOOD_FANTAN, loss);
    }

    void report(const CShape& hurt, const CShape& source, E_BLOOD_TYPE number, uint32_t value,
                bool isCritical = false) const
    {
        // Tested here, so callers can report without asking first. Fields that a caller has no
        // value for stay zero or false.
        if (!m_isReported)
            return;
        Cmd::tagMonsterLostHP record{};
        record.type = hurt.GetType();
        record.id = hurt.GetID();
        record.sourceType = source.GetType();
        record.sourceId = source.GetID();
        record.bloodType = number;
        record.amount = value;
        record.isMiss = number == BLOOD_SHANBI;
        record.isCritical = isCritical;
        ReportAround(record);
    }

    CSkill& m_skill;
    CShape& m_hitter;
    CShape& m_attacker;
    CShape& m_target;
    CPlayer* const m_player;  // the attacker, if it is one
    CPlayer* const m_targetPlayer;
    CMonster* const m_targetMonster;
    const int m_stoneType;  // above 0: blows do little, elements much
    bool m_isReported = false;
    bool m_isCritical = false;
    float m_damage = 0;
};

bool CSkill::LostHP(CShape* hitter, CShape* target, float factor, bool forceCritical)
{
    // Counted before any test, so a refused or missed hit also starts the pause: at 1200 ms with
    // an interval of 300, the next time is 1500.
    if (hasDynamicHurt()) {
        ++m_hits.dynamicCount;
        m_hits.dynamicNextTime = GetSkillTimeElapse() + m_stages.intervalTime;
    }
    if (!hitter || !target)
        return false;
    // Those who lie on the ground are out of reach for basic attacks and for all monsters,
    // summoned ones included.
    if ((m_isBasicAttack || hitter->GetType() == kTypeMonster) && isLying(*target))
        return false;
    return Hit(*this, *hitter, *target).deal(factor, forceCritical);
}

bool CSkill::CanBeHardStraight(CShape* shape, int)
{
    // The refusals come before the chance, so a shape that cannot be stunned costs no draw.
    if (!shape || shape->IsInKnockDown())
        return false;
    CSkill* itsSkill = shape->GetCurSkill();
    if ((itsSkill && itsSkill->m_skillInfo.isUnstunnable) || !shape->GetCanBeHard())
        return false;

    float chance = m_skillInfo.baseNum;
    // With a base of 0.2 and a drift of 0.3, level 10 of 10 gives 0.5, while level 9 of 10 still
    // gives 0.2.
    if (m_skillInfo.isGetDrift == 1 && m_skillInfo.maxLevel != 0) {
        // A whole number: 0 below the highest level.
        const float mastery = static_cast<float>(int64_t{m_level} / m_skillInfo.maxLevel);
        chance += m_skillInfo.driftNum * mastery * mastery;
    }
    CShape* user = GetSrcShape();
    // Looks only one step up, where masterOf goes up to two.
    CShape* summoner = user ? user->GetSummonSource() : nullptr;
    chance += stunBonus(powerOf(summoner ? summoner : user), powerOf(shape));
    return roll() < chance;
}

void CSkill::RandBufferAdd(CShape* attacker, CShape* target)
{
    const tagSkillInfo& info = m_skillInfo;
    // A rate of 0.25 becomes 25 and is met by draws from 0 to 24. A rate of 0 makes no draw. The
    // negated comparison also turns away a rate that is not a number.
    if (!(info.bufferRate > 0) || MathRandNumber(0, 100) >= saturate<int>(info.bufferRate * 100))
        return;
    // The second draw is made only when both lists have buffs; from 50 up the attacker receives
    // one.
    const bool toAttacker =
        !info.buffsToSrc.empty() && (info.buffsToDest.empty() || MathRandNumber(0, 100) > 49);
    const std::vector<uint32_t>& buffs = toAttacker ? info.buffsToSrc : info.buffsToDest;
    // An entry of -1 in the table was stored as 4294967295 and becomes -1 again here, so it means
    // no buff, just like an empty list.
    const int buff = buffs.empty() ? -1 : static_cast<int>(anyOf(buffs));
    if (buff == -1)
        return;

    CShape* receiver = toAttacker ? attacker : target;
    const CShape* user = GetSrcShape();
    // Only the main player's skills give these buffs. The test comes after the draws, so other
    // users have used them up as well. Even a buff for the attacker itself must pass the chance to
    // stun, which makes one more draw.
    if (!user || !user->IsMainPlayer() || !CanBeHardStraight(receiver) || receiver->IsInCannotHardStraight())
        return;
    receiver->AddBuffer(buff, attacker->GetType(), attacker->GetID());

    Cmd::tagAddBuffer record{};
    record.type = receiver->GetType();
    record.id = receiver->GetID();
    record.giverType = attacker->GetType();
    record.giverId = attacker->GetID();
    record.bufferId = buff;
    ReportAround(record);
}

int CSkill::GetCurGemBufferID() const
{
    // Buff 72 gives 1010. A gem buff that belongs to none of the elements gives 0, as if there
    // were none.
    const Element* element = elementOf(m_hits.gemBuffId);
    return element ? element->gemEffect : 0;
}
