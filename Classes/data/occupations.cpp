/*
 * Turns the rows of one table into records and keeps them in a single map shared by the functions
 * below. GetOccupations fills the map whenever it finds it empty, ForgetOccupations empties it so
 * that the next call reads again, and GetModelInfo goes through GetOccupations and so may trigger
 * the reading too. GetRoleOccName works on a record alone and touches no shared state.
 */
#include "Classes/data/occupations.h"

#include "Classes/data/data_tables.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

namespace {

std::map<int, tagNewRoleInfo> g_occupations;

std::vector<std::string> textsOf(const char* ids)
{
    std::vector<std::string> texts;
    ga::resource::stringtok(texts, ids, "#");
    // Each id is replaced by its text in place, so the names keep the order of the ids and can be
    // indexed by level.
    for (std::string& text : texts)
        text = ga::language::GetStringByID(ga::math::str2int32(text.c_str()));
    return texts;
}

tagNewRoleInfo readRow(const zConfigTable& table, const char* row)
{
    const auto number = [&](const char* column) { return table.cellToInt32(row, column); };
    const auto picture = [&](const char* imageSet, const char* icon) {
        return tagNewRoleInfo::Picture{number(imageSet), number(icon)};
    };
    return {
        .index = number("INDEX"),
        .occupation = number("OCC"),
        .names = textsOf(table.cell(row, "OCCNAMELIST")),
        .occLevel = table.cellToUInt32(row, "OCCLEVEL"),
        .nameIcon = number("OCCNAMEICON"),
        .race = number("RACE"),
        .isMale = number("SEX") > 0,
        .isOpen = number("ISOPEN") > 0,
        .description = ga::language::GetStringByID(number("OCCDESCID")),
        .modelId = number("MODELID"),
        .action = table.cell(row, "ACCTION"),
        .changeModel = number("CHANGEAMODEL"),
        .changeAction = table.cell(row, "CHANGEACTION"),
        .roleAngle = table.cellToFloat(row, "ROLEANGLE"),
        .roleScale = table.cellToFloat(row, "ROLESCALE"),
        .createHead = picture("CREATEHEADIMAGESET", "CREATEHEADICON"),
        .smallHead = picture("MINHEADIMAGESET", "MINHEADICON"),
        .selectHead = picture("SELECTHEADIMAGESET", "SELECTHEADICON"),
        .circleHead = picture("CIRHEADIMAGESET", "CIRHEADICON"),
        .createSelected = picture("CREATESELECTIMAGESET", "CREATESELECTICONID"),
        .createUnselected = picture("CREATENOTSELECTIMAGESET", "CREATENOTSELECTICONID"),
        .selectSelected = picture("SELECTSELECTIMAGESET", "SELECTSELECTICONID"),
        .selectUnselected = picture("SELECTNOTSELECTIMAGESET", "SELECTNOTSELECTICONID"),
        .weapon = picture("WEAPONIMAGE", "WEAPICON"),
        .desc = picture("DESCIMAGE", "DESCICON"),
        .difficulty = picture("DIFFIMAGE", "DIFFICON"),
        .level = picture("LEVELIMAGE", "LEVELICON"),
        .survival = picture("SURVIMAGE", "SURVICOM"),
        .disc = picture("DISCIMAGE", "DISCICON"),
    };
}

}  // namespace

const std::map<int, tagNewRoleInfo>& GetOccupations()
{
    const zConfigTable* table = GetCreateNewRoleTable();
    // Emptiness is the mark for "not read yet". While the table is missing the map stays empty and
    // a later call tries again. Of two rows with the same INDEX the later one stays.
    if (table && g_occupations.empty()) {
        for (const zConfigTable::Row& row : table->rows())
            g_occupations[table->cellToInt32(row.key(), "INDEX")] = readRow(*table, row.key());
    }
    return g_occupations;
}

void ForgetOccupations()
{
    // Destroys the records, so a reference from GetModelInfo must not be kept across this call.
    // The map itself lives on, and references to it stay valid.
    g_occupations.clear();
}

const tagNewRoleInfo& GetModelInfo(int occupation)
{
    static const tagNewRoleInfo none;
    // The map is keyed by index, not by occupation, hence the search. If two rows share an
    // occupation, the one with the lowest index is found.
    for (const auto& [index, info] : GetOccupations())
        if (info.occupation == occupation)
            return info;
    return none;
}

std::string GetRoleOccName(const tagNewRoleInfo& info, unsigned level)
{
    // With 5 names and an occLevel of 2, level 3 gives names[3], while 0 and 5 both give names[2].
    // The record's own level may lie past the end as well, so the range is tested again below.
    if (level == 0 || level >= info.names.size())
        level = info.occLevel;
    return level < info.names.size() ? info.names[level] : "";
}
