/*
 * Counts the skills that a player could learn or raise right now. LoadOccSkillInfo has to run
 * first: it sorts the skills by occupation and reads the cost steps of each kind that they use.
 * The count then takes the skills of the player's occupation and asks for each whether his level
 * and his means suffice, by one test for new and learned skills alike.
 */
#include "Classes/world/rules/role/learnable_skills.h"

#include <cstdlib>
#include <string>

#include "Classes/data/config_db.h"
#include "Classes/data/data_tables.h"
#include "Classes/world/player/player.h"

bool LearnableSkills::Step::isAffordable(const CPlayer& player) const
{
    return player.GetCritters() >= critters && player.GetMoney() >= money && player.GetGold() >= gold &&
           player.GetVarInt("SPRITE_ALL_POWER") >= spiritPower;
}

LearnableSkills::Steps LearnableSkills::readSteps(int costKind)
{
    // Not checked here: LoadOccSkillInfo makes sure of this table before it calls.
    const zConfigTable& table = *GetSkillUpGradeCostTable();
    Steps steps;
    for (const zConfigTable::Row row : table.rows()) {
        const auto cell = [&](const char* column) {
            // The kind of cost is the start of the column's name: kind 2 reads "2_money". The
            // row's key is the skill level that the step leads to.
            return table.cellToInt32(row.key(), std::to_string(costKind) + column);
        };
        steps[std::atoi(row.key())] = {cell("_levellimit"), static_cast<unsigned>(cell("_critters")),
                                       static_cast<unsigned>(cell("_money")),
                                       static_cast<unsigned>(cell("_gold")), cell("_spiritpower")};
    }
    return steps;
}

void LearnableSkills::LoadOccSkillInfo()
{
    const zConfigTable* table = GetSkillTable();
    // Leaves before anything is cleared, so a load without its tables keeps what an earlier one
    // brought.
    if (!table || !GetSkillUpGradeCostTable())
        return;
    std::map<int, tag_Skill_LevelLimit> skills;
    for (const zConfigTable::Row row : table->rows()) {
        const auto cell = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        if (cell("POS") > 0)
            skills[std::atoi(row.key())] = {cell("OCC"), cell("SKILLTYPE") > 0, cell("UNLOCKLEV"),
                                            cell("CONSUMETYPR")};
    }
    m_mapOccSkill.clear();
    m_steps.clear();
    for (const auto& [id, skill] : skills) {
        m_mapOccSkill[skill.nOcc][id] = skill;
        // Read once for each kind, however many skills share it. Every skill stored thus has its
        // entry in m_steps, without which the at() in canLearn and canRaise would throw.
        if (!m_steps.contains(skill.costKind))
            m_steps[skill.costKind] = readSteps(skill.costKind);
    }
}

bool LearnableSkills::canLearn(const CPlayer& player, const tag_Skill_LevelLimit& skill) const
{
    const Steps& steps = m_steps.at(skill.costKind);
    // Learning is paid by the step to level 1, or by a default Step if the table has none. The
    // step's own level limit isn't asked for, only the skill's unlock level.
    return player.GetRoleLevel() >= skill.nUnlockLevel &&
           (steps.contains(1) ? steps.at(1) : Step{}).isAffordable(player);
}

// Only the first higher level that he is old enough for counts.
bool LearnableSkills::canRaise(const CPlayer& player, const tag_Skill_LevelLimit& skill, int level) const
{
    // A skill can't outgrow the player: at role level 10, a skill of level 10 isn't raised.
    if (level >= player.GetRoleLevel())
        return false;
    const Steps& steps = m_steps.at(skill.costKind);
    // Starts with the first step above the present level. From level 3, if the player is too young
    // for step 4 but not for 5, the cost of 5 decides, and no later step is tried.
    for (auto step = steps.upper_bound(level); step != steps.end(); ++step) {
        if (player.GetRoleLevel() >= step->second.levelLimit)
            return step->second.isAffordable(player);
    }
    return false;
}

int LearnableSkills::CountLearnableSkills(const CPlayer& player) const
{
    const auto skills = m_mapOccSkill.find(player.GetOcupation());
    if (skills == m_mapOccSkill.end())
        return 0;
    const PlayerSkills::Map& levels = player.m_skills.levels;
    int count = 0;
    // Each skill is tested against all that the player has, so two that he could afford only one
    // at a time both count.
    for (const auto& [id, skill] : skills->second) {
        // A learned skill is only tested for raising. The first unlearned one with bSkillType set
        // ends the count while GetProQuealif is 0, and what comes after it is left out.
        if (const auto learned = levels.find(id); learned != levels.end())
            count += canRaise(player, skill, learned->second);
        else if (skill.bSkillType && player.GetProQuealif() == 0)
            break;
        else
            count += canLearn(player, skill);
    }
    return count;
}
