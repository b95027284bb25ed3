/*
 * Keeps the titles of the table in memory, by their original names, together with the bonuses they
 * give. ReadTitleCsvData has to run before the lookups find anything, and it replaces the whole
 * set. Each row is turned into a title, whose bonus cell is split into pairs of a property's name
 * and a value.
 */
#include "Classes/world/rules/role/titles.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::GetStringByID;

namespace {

struct BonusKind {
    std::string_view name;
    EGoodProperty property;
    int text;
    bool isRate = false;
};

// The name is how the title table writes the property, and the number is the text shown for it.
// Rates are shown as percentages.
constexpr BonusKind kBonusKinds[] = {
    {"EGP_EXTRA_HP", EGP_EXTRA_HP, 30768},
    {"EGP_EXTRA_MP", EGP_EXTRA_MP, 30769},
    {"EGP_EXTRA_ATTACK", EGP_EXTRA_ATTACK, 30770},
    {"EGP_EXTRA_DEFFENCE", EGP_EXTRA_DEFFENCE, 30771},
    {"EGP_EXTRA_HPRECOVER", EGP_EXTRA_HPRECOVER, 30772},
    {"EGP_EXTRA_MPRECOVER", EGP_EXTRA_MPRECOVER, 30773},
    {"EGP_EXTRA_CRITICAL", EGP_EXTRA_CRITICAL, 30774},
    {"EGP_EXTRA_DODGE", EGP_EXTRA_DODGE, 30775},
    {"EGP_EXTRA_SUCKHP", EGP_EXTRA_SUCKHP, 30776},
    {"EGP_EXTRA_HURTREBOUND", EGP_EXTRA_HURTREBOUND, 30777, true},
    {"EGP_EXTRA_PENETRATE", EGP_EXTRA_PENETRATE, 30778, true},
    {"EGP_EXTRA_DEF_EX", EGP_EXTRA_DEF_EX, 30779, true},
    {"EGP_EXTRA_BOSSHURT", EGP_EXTRA_BOSSHURT, 30780, true},
    {"EGP_EXTRA_RACEADD", EGP_EXTRA_RACEADD, 30781, true},
};

// Reading the table again clears this, so pointers and references to its titles don't outlive a
// reload.
TitleTable g_titles;

void readBonuses(const char* cell, tagTitleInfo& title)
{
    for (const auto& item : cellItems(cell, 2)) {
        const auto kind = std::ranges::find(kBonusKinds, item[0], &BonusKind::name);
        const int value = ga::math::str2int32(item[1].c_str());
        // Names that aren't listed above and values of 0 add neither a bonus nor a line.
        if (kind == std::end(kBonusKinds) || value == 0)
            continue;
        // A rate of 250 is shown as "2.50%", other values just as the table writes them.
        const tagTitleAddPro bonus = {
            .name = GetStringByID(kind->text),
            .value = value,
            .valueText = kind->isRate ? ga::language::formatText("%.2f%%", value / 100.0) : item[1],
        };
        if (item.size() == 2)
            title.bonusLines.push_back(bonus.name + "+" + bonus.valueText);
        // A property that occurs twice keeps its last value here, while both may have a line.
        title.bonuses[kind->property] = bonus;
    }
}

tagTitleInfo readTitle(const zConfigTable& table, const char* key)
{
    tagTitleInfo title;
    title.showName = GetStringByID(table.cellToInt32(key, "shownameid"));
    title.origName = table.cell(key, "origtitle");
    title.imageSet = table.cellToInt32(key, "imagesetid");
    title.icon = table.cellToInt32(key, "iconid");
    title.description = GetStringByID(table.cellToInt32(key, "dcripid"));
    title.position = table.cellToInt32(key, "titletypepos");
    title.type = table.cellToInt32(key, "titletype");
    title.duration = table.cellToUInt32(key, "livetime");
    readBonuses(table.cell(key, "property"), title);
    return title;
}

}  // namespace

void ReadTitleCsvData()
{
    // Done before looking for the table, so without one there are no titles rather than old ones.
    g_titles.clear();
    const zConfigTable* table = GetTitleTable();
    if (!table)
        return;
    for (const zConfigTable::Row row : table->rows()) {
        const tagTitleInfo title = readTitle(*table, row.key());
        // The name is the key, so a row without one is left out, and a later row replaces an
        // earlier one of the same name.
        if (!title.origName.empty())
            g_titles[title.origName] = title;
    }
}

const TitleTable& GetTitleInfos()
{
    return g_titles;
}

const tagTitleInfo* GetTitleInfoByTitleOriname(std::string_view name)
{
    // The map's transparent comparison lets it search by a view, without building a string.
    const auto found = g_titles.find(name);
    return found == g_titles.end() ? nullptr : &found->second;
}
