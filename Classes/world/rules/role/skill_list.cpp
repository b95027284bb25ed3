/*
 * Joins the skill table with what a player has learned, and turns text templates into
 * descriptions. ListSkills picks the rows of an occupation by their place; a row is first read as
 * plain data and then completed with the player's level, state and next price. The describing
 * functions take such an entry and replace the pieces between "$" signs with numbers from the
 * tables at the level in question. The tables are fetched anew on each call, and an entry is a
 * snapshot that doesn't follow later changes of the player.
 */
#include "Classes/world/rules/role/skill_list.h"

#include <algorithm>
#include <cstdlib>
#include <map>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"

using ga::language::formatText;

namespace {

// Takes over just what the table says. Level, state and next price keep their defaults until
// fillIn sets them.
SkillEntry readEntry(const zConfigTable& table, const char* key)
{
    const auto cell = [&](const char* column) { return table.cellToInt32(key, column); };
    return {.id = std::atoi(key),
            .type = cell("SKILLTYPE") == 0 ? SkillType::Ordinary : SkillType::Rage,
            .unlockLevel = cell("UNLOCKLEV"),
            .needsCareer = cell("PROMOTIONLEARN") != 0,
            .costType = cell("CONSUMETYPR"),
            .imageSet = static_cast<unsigned>(cell("IMAGESETID")),
            .icon = static_cast<unsigned>(cell("SKILLNORMALICON")),
            .name = cell("SKILLNAME"),
            .description = cell("SKILLDESC"),
            .effect = cell("ATTRIBUTR"),
            .nextEffect = cell("ATTRIBUTR_NEXT")};
}

void fillIn(SkillEntry& skill, const CPlayer& player)
{
    if (player.IsHaveSkillId(skill.id)) {
        skill.level = player.GetSkillLevel(skill.id);
        skill.state = skill.level >= kTopSkillLevel ? SkillState::Mastered : SkillState::Learned;
    } else {
        // Too low a level locks a skill, and so does a missing occupation level where the skill
        // needs one.
        const bool isLocked =
            player.GetLevel() < skill.unlockLevel || (skill.needsCareer && player.GetProQuealif() == 0);
        skill.state = isLocked ? SkillState::Locked : SkillState::Learnable;
    }
    // A learnable skill still has level 0, so this is the price of level 1; one at level 7 gets
    // the price of level 8.
    if (skill.state != SkillState::Locked)
        skill.next = SkillPrice::of(skill.costType, skill.level + 1);
}

// The text between two "$": "column@kind" or "column@divisor@factor".
class Placeholder {
public:
    Placeholder(const SkillEntry& skill, SkillTime time, int level, bool isNext)
        : m_skill(skill), m_time(time), m_level(level), m_isNext(isNext)
    {
    }

    // Whatever can't be resolved becomes an empty string, so the raw placeholder doesn't show up
    // in the text.
    std::string Fill(const std::string& placeholder) const
    {
        std::vector<std::string> parts;
        ga::resource::stringtok(parts, placeholder, "@");
        const zConfigTable *skills = GetSkillTable(), *values = GetSkillUpGradeParamTable();
        if (parts.size() < 2)
            return "";
        const std::string &column = parts[0], &kind = parts[1];
        // The player level that the described level asks for. It is written in the text of the
        // next level and left empty in the other.
        if (kind == "C")
            return m_isNext ? std::to_string(SkillPrice::of(m_skill.costType, m_level).levelLimit) : "";
        if (!skills || !values)
            return "";
        if (kind == "B")
            return duration(*skills, column);
        // Taken from the cost table, in the row of the described level.
        if (kind == "A") {
            return std::to_string(cellNumber(GetSkillUpGradeCostTable(), m_level, column));
        }
        // Any other kind is read as a number. Text that isn't one gives 0, which must not reach
        // the division below.
        const int divisor = std::atoi(kind.c_str());
        if (divisor == 0)
            return "";
        constexpr size_t kLongName = 10;  // longer ones are of shares, shown in percent
        // A share of 0.05 in a column with a long name becomes 5 here.
        const double value = values->cellToFloat(m_level, column) * (column.size() > kLongName ? 100 : 1);
        const double factor = parts.size() > 2 ? std::atof(parts[2].c_str()) : 1;
        // A value of 300 with divisor 10 and factor 2 is written as 60.
        return formatText("%.0f", value / divisor * factor);
    }

private:
    std::string duration(const zConfigTable& skills, const std::string& column) const
    {
        // The table counts in thousandths: 1500 is written as "1" in whole seconds and as "1.5" in
        // tenths.
        if (m_time == SkillTime::Seconds)
            return std::to_string(skills.cellToInt32(m_skill.id, column) / 1000);
        if (m_time == SkillTime::Tenths)
            return formatText("%.1f", skills.cellToFloat(m_skill.id, column) / 1000);
        const zConfigTable* table = GetAngerContinuousTimeTable();
        const int row = m_isNext ? m_level : m_skill.level;
        // The table has a column for each skill: that of skill 12 is "12_CONTINUOUSTIME".
        const std::string own = formatText("%d_CONTINUOUSTIME", m_skill.id);
        return formatText("%.1f", table ? table->cellToFloat(row, own) / 1000 : 0);
    }

    const SkillEntry& m_skill;
    const SkillTime m_time;
    const int m_level;
    const bool m_isNext;
};

// A "$" that has no partner is a character like any other.
std::string expand(std::string_view text, const Placeholder& placeholder)
{
    std::string expanded;
    while (true) {
        // "a$b@C$c" gives "a", then what Fill makes of "b@C", then "c". The view moves past the
        // second "$" each time, so inserted text is never searched again.
        const size_t begin = text.find('$');
        const size_t end = begin == text.npos ? begin : text.find('$', begin + 1);
        if (end == text.npos)
            return expanded.append(text);
        expanded.append(text.substr(0, begin));
        expanded.append(placeholder.Fill(std::string(text.substr(begin + 1, end - begin - 1))));
        text.remove_prefix(end + 1);
    }
}

}  // namespace

// Level 5 is stage 1, step 5, and level 6 is stage 2, step 1. At level 0 the division gives 0,
// which the maximum lifts to stage 1. The step is computed from the stage, so stage must stay
// declared first.
SkillStage::SkillStage(int level) : stage(std::max((level + 4) / 5, 1)), step(level - 5 * (stage - 1)) {}

// The row is the level and the cost type leads the column name: type 3 reads "3_money". The values
// are listed in the order of the struct's fields. Without the table all are 0.
SkillPrice SkillPrice::of(int costType, int level)
{
    const zConfigTable* table = GetSkillUpGradeCostTable();
    if (!table)
        return {};
    const auto cell = [&](const char* column) {
        return table->cellToInt32(level, std::to_string(costType) + column);
    };
    return {cell("_levellimit"), static_cast<unsigned>(cell("_money")), static_cast<unsigned>(cell("_gold")),
            static_cast<unsigned>(cell("_critters")), cell("_spiritpower")};
}

std::vector<SkillEntry> ListSkills(const CPlayer& player, const SkillFilter& filter)
{
    const zConfigTable* table = GetSkillTable();
    if (!table)
        return {};
    const int occupation = filter.occupation != 0 ? filter.occupation : player.GetOcupation();
    std::map<int, const char*> places;  // the first row of each counts
    int count = 0;
    for (const zConfigTable::Row row : table->rows()) {
        const auto cell = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        const int place = cell("POS");
        // Place 0 keeps a row out of the list. The type is compared as a number, so the values of
        // SkillType have to match those of the table.
        if (place == 0 || cell("OCC") != occupation ||
            (filter.type && cell("SKILLTYPE") != static_cast<int>(*filter.type)))
            continue;
        ++count;
        places.try_emplace(place, row.key());
    }
    std::vector<SkillEntry> skills;
    for (int place = 1; place <= count; ++place) {
        if (const auto found = places.find(place); found != places.end())
            fillIn(skills.emplace_back(readEntry(*table, found->second)), player);
        else if (filter.keepsGaps)
            skills.emplace_back();
    }
    return skills;
}

// A known skill at level 7 with `ahead` 2 is described at level 9. For one not yet learned `ahead`
// is ignored and level 1 is shown.
std::string DescribeSkill(const SkillEntry& skill, SkillTime time, int ahead)
{
    return expand(ga::language::GetStringByID(skill.effect),
                  {skill, time, skill.IsKnown() ? skill.level + ahead : 1, false});
}

// For an unlearned skill this is level 1, as its level is 0.
std::string DescribeNextSkillLevel(const SkillEntry& skill, SkillTime time)
{
    return expand(ga::language::GetStringByID(skill.nextEffect), {skill, time, skill.level + 1, true});
}
