// How the rows of the tables make a monster.
#include <algorithm>
#include <cstdlib>

#include "Classes/data/data_tables.h"
#include "Classes/world/actor/monster.h"
#include "ga/language/language.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/model/manager.h"
#include "ga/resource/resource.h"

using ga::math::saturate;

// The cells of a row by the names of their columns. Without table, row or column they are empty.
class MonsterRow {
public:
    // Without a table the row is empty. The table is kept as a bare pointer and must outlive this
    // object.
    MonsterRow(const zConfigTable* table, const zConfigTable::Key& key)
        : m_table(table), m_row(table ? table->row(key) : zConfigTable::Row())
    {
    }
    explicit operator bool() const { return static_cast<bool>(m_row); }

    // The row is tested first because m_table may be null when there is no row.
    const char* text(std::string_view column) const { return m_row ? m_row[m_table->rowIndex(column)] : ""; }
    int integer(std::string_view column) const { return ga::math::str2int32(text(column)); }
    unsigned natural(std::string_view column) const { return ga::math::str2uint32(text(column)); }
    float real(std::string_view column) const { return ga::math::str2float(text(column)); }

    std::vector<std::string> pieces(std::string_view column, std::string_view separator = "#") const
    {
        std::vector<std::string> list;
        ga::resource::stringtok(list, text(column), separator);
        return list;
    }
    // With "#" as separator, "3#5#8" gives 3, 5 and 8 in that order. The order matters, as other
    // columns are matched to it by position.
    std::vector<int> integers(std::string_view column, std::string_view separator = "#") const
    {
        std::vector<int> list;
        for (const std::string& piece : pieces(column, separator))
            list.push_back(ga::math::str2int32(piece.c_str()));
        return list;
    }

private:
    const zConfigTable* m_table;
    zConfigTable::Row m_row;
};

namespace {

constexpr std::pair<std::string_view, MonsterKind> kKinds[] = {{"TYPE_MONSTER_NPC", TYPE_MONSTER_NPC},
                                                               {"TYPE_MONSTER_BOSS", TYPE_MONSTER_BOSS},
                                                               {"TYPE_MONSTER_ELITE", TYPE_MONSTER_ELITE},
                                                               {"TYPE_MONSTER_NORMAL", TYPE_MONSTER_NORMAL},
                                                               {"TYPE_MONSTER_PET", TYPE_MONSTER_PET}};
// The names of the races are consecutive texts, 180035 to 180040. The offset from the first is the
// number of the race, so the texts must keep their order.
constexpr int kFirstRaceText = 180035;
constexpr int kRaces = 6;

// Lists of the same length: choices and their weights, and parameters, which only enemies are chosen by.
struct ChoiceColumns {
    const char* choices;
    const char* weights;
    WeightMap tagAiInfo::*weightsTo;
    const char* parameters = nullptr;
    WeightMap tagAiInfo::*parametersTo = nullptr;
};
// The move entries name a parameter column but no target for it: its length is checked in
// readChoices and its values are not kept. Only the choice of enemies keeps its parameters.
constexpr ChoiceColumns kChoices[] = {
    {"AI_FIRSTACTION_TYPES", "AI_FIRSTACTION_RATES", &tagAiInfo::firstActions},
    {"AI_SECONDACTION_TYPES", "AI_SECONDACTION_RATES", &tagAiInfo::secondActions},
    {"AI_BEATTACKEDACTION_TYPES", "AI_BEATTACKEDACTION_RATES", &tagAiInfo::hurtActions},
    {"AI_ACTION_MOVE_TYPES", "AI_ACTION_MOVE_RATES", &tagAiInfo::moves, "AI_ACTION_MOVE_PARAMS"},
    {"AI_SECONDACTION_MOVE_TYPES", "AI_SECONDACTION_MOVE_RATES", &tagAiInfo::secondMoves,
     "AI_SECONDACTION_MOVE_PARAMS"},
    {"AI_BEATTACKEDACTION_MOVE_TYPES", "AI_BEATTACKEDACTION_MOVE_RATES", &tagAiInfo::hurtMoves,
     "AI_BEATTACKEDACTION_MOVE_PARAMS"},
    {"AI_ACTION_ENEMYCHOOSE_TYPES", "AI_ACTION_ENEMYCHOOSE_RATES", &tagAiInfo::enemyChoices,
     "AI_ACTION_ENEMYCHOOSE_PARAMS", &tagAiInfo::enemyChoiceParams},
};
// Only profiles have these.
constexpr ChoiceColumns kRunStates = {"AI_ACTION_MOVE_TYPE", "AI_ACTION_MOVE_TYPE_RATE",
                                      &tagAiInfo::runStates};

// A key beyond the values gets 0.
WeightMap pairUp(const std::vector<int>& keys, const std::vector<int>& values)
{
    // With keys 11, 12, 13 and values 50, 30 the last key gets 0. Values beyond the keys are
    // ignored, and of a key that occurs twice the later value holds.
    WeightMap map;
    for (size_t i = 0; i < keys.size(); ++i)
        map[keys[i]] = i < values.size() ? values[i] : 0;
    return map;
}

// All or nothing: three choices with two weights set nothing, and the maps in `info` stay as they
// were. This is stricter than pairUp, which would fill the gap with 0.
void readChoices(const MonsterRow& row, const ChoiceColumns& columns, tagAiInfo& info)
{
    const std::vector<int> choices = row.integers(columns.choices);
    const std::vector<int> weights = row.integers(columns.weights);
    // Without a parameter column the choices stand in for it, so the check of the lengths passes.
    const std::vector<int> parameters = columns.parameters ? row.integers(columns.parameters) : choices;
    if (weights.size() != choices.size() || parameters.size() != choices.size())
        return;
    info.*columns.weightsTo = pairUp(choices, weights);
    if (columns.parametersTo)
        info.*columns.parametersTo = pairUp(choices, parameters);
}

// The monster table and the table of profiles have the same columns for it.
tagAiInfo readAiInfo(const MonsterRow& row, CShape& monster, bool preload)
{
    tagAiInfo info;
    info.alertRange = row.real("AI_ALERT_RANGE");
    info.thinkInterval = row.integer("AI_THINK_INTERVALS");
    info.secondActionRate = row.real("AI_SECONDACTIONRATE");
    for (const ChoiceColumns& columns : kChoices)
        readChoices(row, columns, info);

    // The three skill maps share one list of skills and differ in their weights. They don't go
    // through readChoices, so a short list of weights gives the remaining skills 0 and doesn't
    // drop the whole map.
    const std::vector<int> skills = row.integers("AI_MONSTER_SKILLS");
    info.firstSkills = pairUp(skills, row.integers("AI_ACTION_SKILLCHOOSE_FIRST"));
    info.secondSkills = pairUp(skills, row.integers("AI_ACTION_SKILLCHOOSE_SECOND"));
    info.hurtSkills = pairUp(skills, row.integers("AI_ACTION_SKILLCHOOSE_BEATTACKED"));
    // The skills are loaded through the monster, as the profile itself holds only ids and weights.
    for (size_t i = 0; preload && i < skills.size(); ++i)
        monster.PreLoadSkill(skills[i]);
    return info;
}

// Compares with the text the language tables give, so the cell must hold that very text. The one
// at 180037 gives race 2; a name that matches none gives -1.
int raceNamed(std::string_view name)
{
    for (int race = 0; race < kRaces; ++race) {
        if (name == ga::language::GetStringByID(kFirstRaceText + race))
            return race;
    }
    return -1;
}

}  // namespace

// Without a row it returns before anything is changed. The order of the steps counts: the values
// are read before startAi, so that the script finds them, and readLateColumns comes after it to
// have the last word.
void CMonster::CreateByID(unsigned id, bool preload)
{
    const MonsterRow row(GetMonsterTable(), id);
    if (!row)
        return;
    m_row.id = id;
    m_row.origname = row.text("ORGName");
    for (const auto& [name, kind] : kKinds) {
        // A type that is not in the list leaves the kind as it was, which is NPC for a new
        // monster.
        if (name == row.text("MONSTERTYPE"))
            m_row.kind = kind;
    }
    readStrength(row);
    readLook(row);
    readProfiles(row, preload);
    readAi(row, preload);
    readSkills(row, preload);
    startAi(row);
    readLateColumns(row);
}

void CMonster::readStrength(const MonsterRow& row)
{
    const int level = row.integer("LEVEL");
    m_traits.attackScale = row.real("ATTACK");
    m_traits.defenseScale = row.real("DEFENCE");
    SetLevel(level);

    const MonsterRow base(GetMonsterBaseTable(), level);
    // The base table holds whole numbers for each level, and the monster's row holds factors under
    // the same column names. A base HP of 1200 with a factor of 1.5 gives 1800.
    const auto scaled = [&](const char* column) {
        return static_cast<float>(base.integer(column)) * row.real(column);
    };
    SetMaxHP(saturate<uint32_t>(scaled("HP")));
    // Must follow SetMaxHP, as it fills the health up to the new maximum.
    SetHP(GetMaxHP());
    m_property.m_attack = saturate<uint32_t>(scaled("ATTACK"));
    m_property.m_defense = saturate<uint32_t>(scaled("DEFENCE"));
    // Unlike health, attack and defence, these two are taken from the row as they stand, without
    // the base of the level.
    m_property.m_shanbi = row.natural("shanbi");
    m_property.m_baoji = row.natural("baoji");
    m_property.m_speed = row.real("SPEED");

    m_row.basePower = MonsterRow(GetLevelAndPowerTable(), level).real("BASE_POWER");
    m_row.levelScale = row.real("LEVELSCALE");
    // A base power of 400 with a scale of 1.5 gives 600. SetFinalPower can replace the result
    // later; basePower and levelScale keep what the tables gave.
    m_row.power = saturate<int>(m_row.levelScale * m_row.basePower);

    m_traits.hitRate = row.real("mingzhong");
    // The column "baoji" is read twice: as a whole number into the property above and as a real
    // number here.
    m_traits.criticalRate = row.real("baoji");
    m_traits.qteRate = row.real("QTE_RATE");
    m_traits.race = raceNamed(row.text("RACE"));
    m_traits.fixPos = row.integer("FIXPOS");
    m_traits.hardStraight = row.integer("ResistanceHardStraight");
    m_traits.knockDownHits = row.integer("ATTACK_DOWN_NUM");
}

void CMonster::readLook(const MonsterRow& row)
{
    m_row.nameId = row.natural("NAME");
    m_row.nameColor = row.natural("NAME_COLOR");
    m_row.nameScale = row.real("NAME_SCALE");
    SetName(ga::language::GetStringByID(static_cast<int>(m_row.nameId)));

    m_look.angleX = row.real("XROT");
    m_look.showGroupLevel = row.integer("GroupLevel");
    m_look.showName = row.natural("SHOWNAME") != 0;
    m_look.showDeadEffect = row.natural("SHOWDEADEFFECT") != 0;
    m_look.showOutLine = row.natural("SHOWOUTLINE") != 0;
    m_look.outLineWidth = row.real("OUTLINE_WIDTH");
    m_traits.hurtSounds = row.pieces("BeAttackSound");
    m_traits.deathSounds = row.pieces("DeadSound");
    SetScale(row.real("SCALE"));
    // The table has degrees, the shape radians: 90 becomes about 1.57.
    SetDir(row.real("YROT") * 3.1415925f / 180);

    SetModelID(row.natural("MODELID"));
    if (ga::model::Model* model = ga::model::Manager::GetInstance()->GetModel(GetModelID())) {
        // The group has to be chosen before the two loads, which go by what is shown.
        model->ShowGroup(true, 0, m_look.showGroupLevel);
        model->LoadCurGroupMesh();
        model->LoadCurGroupTexture();
    }
}

// It begins with the one that is alert the farthest.
void CMonster::readProfiles(const MonsterRow& row, bool preload)
{
    // Starts afresh, so that a second CreateByID leaves no profile of the earlier row behind.
    m_ai.profiles.clear();
    m_ai.activeProfile = -1;
    float farthest = 0;
    for (const int index : row.integers("AI_INDEXES")) {
        // The index is a key of the profile table. Profiles are stored under it and activeProfile
        // names it, so neither is a position in the list. An index without a row is skipped; if
        // none has one, activeProfile stays -1.
        const MonsterRow profileRow(GetMonsterAITable(), index);
        if (!profileRow)
            continue;
        tagAiInfo profile = readAiInfo(profileRow, *this, preload);
        // Read only for profiles, so the runStates of m_ai.defaults are not filled from the
        // monster's own row.
        readChoices(profileRow, kRunStates, profile);
        // A `farthest` of 0 means that nothing has been chosen yet, so the first profile is taken
        // even with a range of 0. Ranges of 8, 12 and 12 choose the second: on a tie the earlier
        // one stays.
        if (farthest == 0 || farthest < profile.alertRange) {
            m_ai.activeProfile = index;
            farthest = profile.alertRange;
        }
        m_ai.profiles[index] = std::move(profile);
    }
}

void CMonster::readAi(const MonsterRow& row, bool preload)
{
    m_row.serverMonster = row.integer("SEVERMONSTER");
    // Needs serverMonster from the line before. Other monsters keep isCommander as it was.
    if (IsServerMonster())
        m_ai.isCommander = false;
    m_ai.defaults = readAiInfo(row, *this, preload);
    m_ai.moveMinX = row.real("AI_DISTANCE_X_MIN");
    m_ai.moveMaxX = row.real("AI_DISTANCE_X_MAX");
    m_ai.moveMinY = row.real("AI_DISTANCE_Y_MIN");
    m_ai.moveMaxY = row.real("AI_DISTANCE_Y_MAX");
    m_ai.secondActionInterval = row.real("AI_SECONDACTION_INTERVALS");
    m_ai.useSkillInterval = row.natural("USESKILL_ELAPSE");
    m_ai.standInterval = row.natural("STAND_ELAPSE");
    m_ai.runAwayRate = row.real("RUNAWAY_RATE");
    m_ai.warnDistance = row.real("WARNDISTANCE");
    m_ai.bornEffectId = row.integer("AI_BORN_EFFECTID");
    // Only the request counts here and its result is dropped. An id of 0 means there is no effect.
    if (m_ai.bornEffectId != 0)
        ga::model::Manager::GetInstance()->GetModel(m_ai.bornEffectId);
}

void CMonster::readSkills(const MonsterRow& row, bool preload)
{
    m_ai.standUpSkills.clear();
    // This list and the boss skills are separated by "@", not by "#". The stand-up skills are
    // loaded even when `preload` is false.
    for (const int skill : row.integers("STAND_UP_SKILLID", "@")) {
        PreLoadSkill(skill);
        m_ai.standUpSkills.push_back(skill);
    }

    m_ai.lowHpSkill.clear();
    // Only exactly three numbers are accepted; otherwise the list stays empty. The third is the
    // skill: "0.3#50#1204" loads 1204. It is kept as a float, which holds whole numbers exactly
    // only up to 16777216.
    if (const auto pieces = row.pieces("LOWHP_SKILL_CHOOSE"); pieces.size() == 3) {
        for (const std::string& piece : pieces)
            m_ai.lowHpSkill.push_back(std::strtof(piece.c_str(), nullptr));
        PreLoadSkill(saturate<int>(m_ai.lowHpSkill.back()));
    }

    // Cleared first because SetBossSkillID is given one id at a time, and those of an earlier row
    // would otherwise remain.
    m_bossSkills.clear();
    for (const int skill : row.integers("BOSSSKILL_1", "@"))
        SetBossSkillID(skill);
    m_ai.firstSkill = row.integer("AI_MONSTER_FIRIST_SKILL");
    m_ai.normalSkillId = row.natural("SKILLID");
    // An id of 0 means there is no normal skill to load.
    if (preload && m_ai.normalSkillId != 0)
        PreLoadSkill(static_cast<int>(m_ai.normalSkillId));
}

// The cell decides between three ways: "DEFAULTAI" starts no script, "COMMONAI" calls ScriptStart,
// and anything else is handed to StartScript as it stands. The id and both flags are set before
// either start, so that a script that runs at once finds them.
void CMonster::startAi(const MonsterRow& row)
{
    const char* script = row.text("AISCRIPT");
    m_ai.scriptId = row.integer("COMMONAITYPEID");
    m_ai.isDefaultAI = script == std::string_view("DEFAULTAI");
    m_ai.usesSharedScript = script == std::string_view("COMMONAI");
    if (m_ai.usesSharedScript)
        ScriptStart();
    else if (!m_ai.isDefaultAI)
        StartScript(script, true);
}

// These hold over what its script has set at the start.
void CMonster::readLateColumns(const MonsterRow& row)
{
    // Frees the ground before block and reach are replaced. Nothing here blocks it again: the new
    // values are only stored, and SetCellsBlocked(true) has to be called for them to count.
    SetCellsBlocked(false);
    m_row.block = row.integer("BLOCK");
    // The cells go in as left, right, top, bottom, which must match the order of the fields of
    // RECTF.
    m_row.blockReach = {row.real("X_LEFT_DISTANCE"), row.real("X_RIGHT_DISTANCE"), row.real("Y_TOP_DISTANCE"),
                        row.real("Y_BOTTOM_DISTANCE")};

    m_look.showHpBar = row.integer("SHOW_BLOOD") == 1;
    m_look.showShadow = row.integer("SHOW_SHADOW") == 1;
    // Overrules the SHOWNAME that readLook has read. The kind is looked at after the script's
    // start, so one set there by SetMonsterType counts.
    if (m_row.kind == TYPE_MONSTER_BOSS || m_row.kind == TYPE_MONSTER_ELITE)
        m_look.showName = true;
    // Only a 1 does something; any other value doesn't end a god time that has already begun.
    if (row.integer("IS_GOD") == 1)
        BeginGodTime(kForEver);
    m_traits.fixedHitLoss = row.natural("IS_IGNORE_CALHURT");
    m_traits.ignoresBuffs = row.integer("IS_IGNORE_BUFF") == 1;
    m_traits.canBeHard = row.integer("IS_CANHARDTRAIGHT") == 1;
    m_ai.deathFunction = row.text("DEADLUAFUNCTION");
    const char* lowHp = row.text("LOWHP_EVENT");
    // An empty cell means there is no event, which is not the same as "0": that gives an event
    // with a share of 0. Reading the row again also arms an event that has already fired.
    m_row.lowHpEvent = *lowHp ? std::optional(std::strtof(lowHp, nullptr)) : std::nullopt;
}
