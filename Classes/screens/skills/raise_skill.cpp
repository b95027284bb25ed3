/*
 * Decides whether the main player can learn or raise a skill, and sends the wish on. MayRaiseSkill
 * stops at the first obstacle and tells him of it; RequestSkillLevel tests no price, so it belongs
 * after that check. IsSkillWithinReach is the silent test for marks in lists, and its conditions
 * differ from those of MayRaiseSkill.
 */
#include "Classes/screens/skills/raise_skill.h"

#include "Classes/kit/questions.h"
#include "Classes/kit/taps.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/skill_list.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Text {
    kTooLittleMoneyToLearn = 10452,
    kTooFewCrittersToLearn = 10453,
    kTooLittleMoney = 10455,
    kTooFewCritters = 10456,
    kNeedsLevel = 10526,
    kNeedsCareerToLearn = 11311,
    kNeedsCareer = 11312,
    kTooWeakSpirits = 11671,
};

}  // namespace

bool MayRaiseSkill(const SkillEntry& skill, std::optional<int> spiritPower)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !skill.CanBeRaised())
        return false;
    const SkillPrice& price = skill.next;
    const bool isKnown = skill.IsKnown();
    // Only a known skill is held to the level limit here; one still to be learned passes on to the
    // next test.
    if (isKnown && player->GetLevel() < price.levelLimit) {
        TNoastL({formatText(kNeedsLevel, price.levelLimit)});
        return false;
    }
    if (spiritPower && *spiritPower < price.spiritPower) {
        TNoastL(kTooWeakSpirits);
        return false;
    }
    if (!MayPayMoney(price.money, isKnown ? kTooLittleMoney : kTooLittleMoneyToLearn))
        return false;
    if (player->GetCritters() < price.critters) {
        // When raising, the text names what is missing: with a price of 120 and 80 in hand it says
        // 40.
        if (isKnown)
            TNoastL({formatText(kTooFewCritters, price.critters - player->GetCritters())});
        else
            TNoastL(kTooFewCrittersToLearn);
        return false;
    }
    if (skill.needsCareer && player->GetProQuealif() == 0) {
        TNoastL(isKnown ? kNeedsCareer : kNeedsCareerToLearn);
        return false;
    }
    // Comes last, so a tap refused for another reason never gets this far.
    return HasPausedToPay();
}

bool RequestSkillLevel(const SkillEntry& skill)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return false;
    if (!skill.IsKnown())
        return player->StudyNewSkill(skill.id, -1);
    LetNextTapCount();
    return player->UpgradeOldSkill(skill.id);
}

bool IsSkillWithinReach(const SkillEntry& skill, std::optional<int> spiritPower)
{
    if (!skill.CanBeRaised() || (spiritPower && *spiritPower < skill.next.spiritPower))
        return false;
    // For a skill not yet learned, money and critters don't count towards the mark.
    if (!skill.IsKnown())
        return true;
    const CPlayer& player = Me();
    const SkillPrice& price = skill.next;
    // His level must also exceed the skill's own: a skill of level 30 is marked from player level
    // 31 on, even if the limit is lower.
    return player.GetLevel() >= price.levelLimit && player.GetLevel() > skill.level &&
           player.GetCritters() >= price.critters && player.GetMoney() >= price.money &&
           player.GetGold() >= price.gold;
}
