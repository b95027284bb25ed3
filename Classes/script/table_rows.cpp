// The data tables, and what is read from them.
#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/script/binding.h"

using namespace lua;

namespace {

// Rows by a text, then by a number. So a text that is a number is read as one: "007" is the row 7.
template <auto Reader, class Key, class Column = const char*>
auto byKey(const zConfigTable& table, Key key, Column column)
{
    // Reader is fixed at compile time, while Key picks the overload for a text or a number. The
    // column is a text unless the row names another type, as the celln rows do with int.
    return (table.*Reader)(key, column);
}

// Goes the other way round from byKey: it takes a column and a value and gives back the key that
// cellindex finds for them.
template <class Value>
const char* keyOf(const zConfigTable& table, const char* column, Value value)
{
    return table.cellindex(column, value);
}

// Settles the arguments as three texts, so that the row below can be bound to one plain signature.
const char* query(const char* table, const char* key, const char* column)
{
    return QueryPropertyValue(table, key, column);
}

// A name that stands twice is one function for scripts, with a form for each type of argument. The
// order of such a pair counts: the text form comes first, then the number form, and swapping them
// would change how a text like "007" is read. With "new" and "delete" scripts can also make and
// destroy tables.
constexpr Row kTable[] = {
    {"new", constructor<zConfigTable>},
    {"delete", destructor<zConfigTable>},
    {"rowIndex", call<&zConfigTable::rowIndex>},
    {"rowcount", call<&zConfigTable::rowcount>},
    {"cell", call<&byKey<&zConfigTable::cell, const char*>>},
    {"cell", call<&byKey<&zConfigTable::cell, unsigned>>},
    {"celln", call<&byKey<&zConfigTable::celln, const char*, int>>},
    {"celln", call<&byKey<&zConfigTable::celln, unsigned, int>>},
    {"cellToInt32", call<&byKey<&zConfigTable::cellToInt32, const char*>>},
    {"cellToInt32", call<&byKey<&zConfigTable::cellToInt32, unsigned>>},
    {"cellToUInt32", call<&byKey<&zConfigTable::cellToUInt32, const char*>>},
    {"cellToUInt32", call<&byKey<&zConfigTable::cellToUInt32, unsigned>>},
    {"cellToFloat", call<&byKey<&zConfigTable::cellToFloat, const char*>>},
    {"cellToFloat", call<&byKey<&zConfigTable::cellToFloat, unsigned>>},
    {"cellindex", call<&keyOf<const char*>>},
    {"cellindex", call<&keyOf<int>>},
};

// Without "new" scripts cannot make a database here; they can only ask one that they were given
// for a table.
constexpr Row kDatabase[] = {
    {"gettable", call<&zConfigDB::gettable>},
};

using Base = tagPlayerBaseProperty;

Base makeBase()
{
    // The braces initialise every field, so that those not listed below, such as m_suckhp or
    // m_penetrate, hold no leftovers.
    Base base{};
    // These thirteen start at 1 instead. The loop works through pointers, so it changes the fields
    // of base itself.
    for (uint32_t* value : {&base.m_attack, &base.m_defense, &base.m_hp, &base.m_occHP, &base.m_occMP,
                            &base.m_OCCATTACK, &base.m_OCCDEFENSE, &base.m_mp, &base.m_hprecover,
                            &base.m_mprecover, &base.m_baoji, &base.m_sanbi, &base.m_HardStraight})
        *value = 1;
    // Set outside of the loop, whose list holds pointers to uint32_t only.
    base.m_sanbixishu = 1;
    return base;
}

// "new" goes through makeBase and not through a plain constructor, so a script's fresh object
// already has its ones. Another field needs its own row here, and a place in makeBase if it should
// start at 1.
constexpr Row kBase[] = {
    {"new", staticCall<makeBase>},
    {"m_attack", field<&Base::m_attack>},
    {"m_defense", field<&Base::m_defense>},
    {"m_hp", field<&Base::m_hp>},
    {"m_occHP", field<&Base::m_occHP>},
    {"m_occMP", field<&Base::m_occMP>},
    {"m_OCCATTACK", field<&Base::m_OCCATTACK>},
    {"m_OCCDEFENSE", field<&Base::m_OCCDEFENSE>},
    {"m_mp", field<&Base::m_mp>},
    {"m_hprecover", field<&Base::m_hprecover>},
    {"m_mprecover", field<&Base::m_mprecover>},
    {"m_baoji", field<&Base::m_baoji>},
    {"m_sanbi", field<&Base::m_sanbi>},
    {"m_suckhp", field<&Base::m_suckhp>},
    {"m_huartrebound_addon", field<&Base::m_huartrebound_addon>},
    {"m_hurtrebound", field<&Base::m_hurtrebound>},
    {"m_bosshurt", field<&Base::m_bosshurt>},
    {"m_raceadd", field<&Base::m_raceadd>},
    {"m_penetrate_addon", field<&Base::m_penetrate_addon>},
    {"m_penetrate", field<&Base::m_penetrate>},
    {"m_maxBehurtHP", field<&Base::m_maxBehurtHP>},
    {"m_sanbixishu", field<&Base::m_sanbixishu>},
    {"m_HardStraight", field<&Base::m_HardStraight>},
};

using Upgrade = tagSkillUpgrageProperty;

// Made by the plain constructor: unlike the base properties, this type gets no starting values
// from the binding.
constexpr Row kUpgrade[] = {
    {"new", constructor<Upgrade>},
    {"power", field<&Upgrade::power>},
    {"powervalue", field<&Upgrade::powervalue>},
    {"hp", field<&Upgrade::hp>},
    {"hardStraight", field<&Upgrade::hardStraight>},
};

// The list of tables is expanded here into one row for each DATA_TABLE entry. #function turns the
// getter's name into the name for scripts, and the other two arguments are not used. A new entry
// in the list thus gets its row without a change here.
constexpr Row kGetters[] = {
#define DATA_TABLE(name, file, function) {#function, call<function>},
#include "Classes/data/data_tables.inc"
};

// These need no object and go in as globals. All but the first bind a function of the game
// directly.
constexpr Row kQueries[] = {
    {"QueryPropertyValue", call<query>},
    {"celldb", call<celldb>},
    {"GetPlayerBaseProperty", call<GetPlayerBaseProperty>},
    {"GetSkillUpgrageProperty", call<GetSkillUpgrageProperty>},
    {"GetSkillXLdistance", call<GetSkillXLdistance>},
    {"GetSkillXRdistance", call<GetSkillXRdistance>},
    {"GetSkillYTdistance", call<GetSkillYTdistance>},
    {"GetSkillYBdistance", call<GetSkillYBdistance>},
    {"GetArticleBloodNum", call<GetArticleBloodNum>},
    {"GetYaoPinRecover", call<GetYaoPinRecover>},
    {"GetReliveInfo", call<GetReliveInfo>},
    {"GetFloorSatgeSize", call<GetFloorSatgeSize>},
    {"GetFloorSatgeType", call<GetFloorSatgeType>},
    {"GetFloorSatgeValue", call<GetFloorSatgeValue>},
    {"GetFloorSatgeMonsterNumber", call<GetFloorSatgeMonsterNumber>},
    {"GetFloorSatgeMonsterObjectID", call<GetFloorSatgeMonsterObjectID>},
    {"GetFloorSatgeNpcNumber", call<GetFloorSatgeNpcNumber>},
    {"GetFloorSatgeNpcObjectID", call<GetFloorSatgeNpcObjectID>},
    {"GetRoadCellNum", call<GetRoadCellNum>},
    {"GetRoadCellIndex", call<GetRoadCellIndex>},
    {"GetHuntSceneOffsetX", call<GetHuntSceneOffsetX>},
    {"GetHuntSceneOffsetY", call<GetHuntSceneOffsetY>},
    {"GetHuntSceneCellSize", call<GetHuntSceneCellSize>},
};

}  // namespace

// Scripts see the quoted class names; the aliases Base and Upgrade exist only in this code. The
// rows of the four classes belong to their objects, while the getters and queries are called by
// name alone.
void bindTables(Package& package)
{
    package.addClass<zConfigTable>("zConfigTable", kTable);
    package.addClass<zConfigDB>("zConfigDB", kDatabase);
    package.addClass<Base>("tagPlayerBaseProperty", kBase);
    package.addClass<Upgrade>("tagSkillUpgrageProperty", kUpgrade);
    package.addGlobals(kGetters);
    package.addGlobals(kQueries);
}
