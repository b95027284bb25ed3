/*
 * Supplies the data of spirits, their positions and the costs of raising them. LoadData fills two
 * maps, base records by type and positions by number, and GetTypeListByStytle reads the first of
 * them. The other getters shown here go to the tables at each call and don't depend on LoadData.
 * Many cells hold packed lists; the helpers at the top split them and turn the parts into numbers,
 * properties and costs, and readBase combines these into a record both for the map and for single
 * requests.
 */
#include "Classes/data/sprite_data.h"

#include <limits>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::math::str2int32;

namespace {

// The tables' names for what a spirit adds; each is also a column.
constexpr std::pair<const char*, EGoodProperty> kAttributes[] = {
    {"HP", EGP_EXTRA_HP},       {"MP", EGP_EXTRA_MP},          {"AT", EGP_EXTRA_ATTACK},
    {"DF", EGP_EXTRA_DEFFENCE}, {"HR", EGP_EXTRA_HPRECOVER},   {"MR", EGP_EXTRA_MPRECOVER},
    {"CT", EGP_EXTRA_CRITICAL}, {"DK", EGP_EXTRA_DODGE},       {"SB", EGP_EXTRA_SUCKHP},
    {"EXP", EGP_EXTRA_EXPADD},  {"RB", EGP_EXTRA_HURTREBOUND}, {"BA", EGP_EXTRA_BOSSHURT},
    {"RA", EGP_EXTRA_RACEADD},  {"IG", EGP_EXTRA_PENETRATE},   {"RD", EGP_EXTRA_DEF_EX},
    {"HT", EGP_MINGZHONG},      {"AK", EGP_KANGBAOJI},
};
// The enumerator with value 0. Callers use a property directly as a condition, so no entry of
// kAttributes may have that value or it would be dropped as unknown.
constexpr EGoodProperty kNoProperty{};

EGoodProperty propertyOf(std::string_view name)
{
    for (const auto& [code, property] : kAttributes)
        if (name == code)
            return property;
    return kNoProperty;
}

// "" for an empty cell, even if there is a text 0.
std::string textOf(int id)
{
    return id ? ga::language::GetStringByID(id) : "";
}

std::map<int, int> groupsOf(const char* cell)
{
    std::map<int, int> groups;
    // Of two items with the same first number the later one wins.
    for (const auto& item : cellItems(cell, 2))
        groups[str2int32(item[0].c_str())] = str2int32(item[1].c_str());
    return groups;
}

std::vector<EGoodProperty> extraAttributesOf(const char* cell, size_t limit)
{
    std::vector<std::string> codes;
    ga::resource::stringtok(codes, cell, ":");
    std::vector<EGoodProperty> properties;
    // The limit counts the properties kept, not the codes read: "HP:XX:AT:DF" with a limit of 2
    // skips the unknown XX and gives HP and AT. A code that occurs twice is kept twice.
    for (const std::string& code : codes)
        if (const EGoodProperty property = propertyOf(code); property && properties.size() < limit)
            properties.push_back(property);
    return properties;
}

std::map<EGoodProperty, CSpriteData::tagAddAttribute> addedAttributesOf(const char* cell)
{
    std::map<EGoodProperty, CSpriteData::tagAddAttribute> attributes;
    // Items with an unknown name are left out. A property listed twice keeps its last entry; the
    // amounts aren't added up.
    for (const auto& item : cellItems(cell, 3))
        if (const EGoodProperty property = propertyOf(item[0]))
            attributes[property] = {property,
                                    static_cast<E_SPIRIT_ADDATTRITUDE_TYPE>(str2int32(item[1].c_str())),
                                    str2int32(item[2].c_str())};
    return attributes;
}

CSpriteData::Cost costOf(const char* cell)
{
    const zConfigTable* const goods = GetGoodsTable();
    CSpriteData::Cost cost;
    // Keyed by the goods id as text. Without the goods table the names are empty but the amounts
    // are still there.
    for (const auto& item : cellItems(cell, 2))
        cost[item[0]] = {item[0], goods ? textOf(goods->cellToInt32(item[0], "nameid")) : "",
                         str2int32(item[1].c_str())};
    return cost;
}

CSpriteData::tagBaseAttritude readBase(const zConfigTable& table, int type, size_t extraAttributes)
{
    const auto number = [&](const char* column) { return table.cellToInt32(type, column); };
    const auto text = [&](const char* column) { return table.cell(type, column); };
    CSpriteData::tagBaseAttritude base;
    base.type = number("TYPE");
    base.style = number("STYLE");
    base.name = textOf(number("NAME"));
    base.model = number("MODEL");
    base.modelGroups = groupsOf(text("GROUPLEVEL"));
    base.effect = number("EFFECT");
    base.effectGroups = groupsOf(text("EFFECTGROUPLEVEL"));
    base.reExp = number("REEXP");
    // The record has room for one pair. The loop also serves as the test for presence: with no
    // item `all` keeps its default, with several the last one stays.
    for (const auto& pair : cellItems(text("ALL"), 2))
        base.all = {str2int32(pair[0].c_str()), str2int32(pair[1].c_str())};
    base.mainAttribute = propertyOf(text("MAINAT"));
    base.extraAttributes = extraAttributesOf(text("EXAT"), extraAttributes);
    // An entry added to kAttributes is read here as well, so the table then needs a column of that
    // name.
    for (const auto& [code, property] : kAttributes)
        base.baseValues[property] = number(code);
    base.bestAttributes = addedAttributesOf(text("BEST"));
    base.fiveStarAttributes = addedAttributesOf(text("5STAR"));
    return base;
}

}  // namespace

CSpriteData* CSpriteData::GetInstance()
{
    static CSpriteData data;
    return &data;
}

void CSpriteData::LoadData()
{
    // Has to come first: both readers only add, and return early without their table, so old rows
    // would otherwise linger.
    Reset();
    ReadBaseData();
    ReadSpritePosDate();
}

void CSpriteData::Reset()
{
    m_bases.clear();
    m_positions.clear();
}

void CSpriteData::ReadBaseData()
{
    const zConfigTable* const table = GetSpriteBaseData();
    if (!table)
        return;
    const int typeColumn = table->rowIndex("TYPE");
    // The type found here serves as the row key in readBase, so TYPE must agree with the key of
    // its row. The size_t maximum means no limit: the stored record has all the extra attributes,
    // while GetSpriteBaseAttritue cuts them to what a colour allows.
    for (const auto row : table->rows())
        if (const int type = str2int32(row[typeColumn]); type > 0)
            m_bases[type] = readBase(*table, type, std::numeric_limits<size_t>::max());
}

void CSpriteData::ReadSpritePosDate()
{
    const zConfigTable* const table = GetSpriteUpData();
    if (!table)
        return;
    for (int position = 1;; ++position) {
        const auto number = [&](const char* column) { return table->cellToInt32(position, column); };
        const tagPosInfo info{.position = position,
                              .openLevel = number("OPENLEVEL"),
                              .vipLevel = number("VIPLEVEL"),
                              .openCheck = number("OPENCHECK"),
                              .style = number("STYLE"),
                              .posType = number("POSTYPE")};
        // The only way out of the loop, so a row past the end has to read as 0 here. A gap ends
        // the list too: if position 4 has no style, position 5 isn't read.
        if (info.style <= 0 || info.posType <= 0)
            return;
        m_positions[position] = info;
    }
}

int CSpriteData::GetSpriteStytleById(int type) const
{
    return cellNumber(GetSpriteBaseData(), type, "STYLE");
}

CSpriteData::tagBaseAttritude CSpriteData::GetSpriteBaseAttritue(int type, int colour) const
{
    const zConfigTable* const table = GetSpriteBaseData();
    // The colour decides only how many extra attributes are listed. With an EXATNUM of 2, a cell
    // "HP:AT:DF" gives HP and AT.
    return table ? readBase(*table, type, GetSpriteAdvanceConsume(colour).extraAttributes)
                 : tagBaseAttritude();
}

CSpriteData::tagAdvanceConsume CSpriteData::GetSpriteAdvanceConsume(int colour) const
{
    const zConfigTable* const table = GetSpriteConfigData();
    if (!table)
        return {};
    return {.colour = colour,
            .maxStar = table->cellToInt32(colour, "MSTAR"),
            .maxLevel = table->cellToInt32(colour, "MLEVEL"),
            .extraAttributes = table->cellToInt32(colour, "EXATNUM"),
            .cost = costOf(table->cell(colour, "COST"))};
}

CSpriteData::tagStarOrLevelBaseConsume CSpriteData::GetStarOrLevelConsume(bool level, int n) const
{
    tagStarOrLevelBaseConsume consume;
    const zConfigTable* const table = GetSpriteUpData();
    if (!table || n <= 0)
        return consume;
    // Only the half that was asked for is filled; the other keeps its defaults. `n` is a row of
    // the same table that describes the positions.
    if (level) {
        consume.levelExp = table->cellToInt32(n, "LEVEL");
        consume.levelCost = costOf(table->cell(n, "LVCOST"));
    } else {
        consume.starExp = table->cellToInt32(n, "STAR");
        consume.starCost = costOf(table->cell(n, "STARCOST"));
    }
    return consume;
}

void CSpriteData::GetTypeListByStytle(int style, std::map<int, int>& types) const
{
    types.clear();
    // Style 0 selects all types. Key and value are the same number, so the map serves as a sorted
    // set. It comes from the loaded records and is empty before LoadData.
    for (const auto& [type, base] : m_bases)
        if (style == 0 || base.style == style)
            types[type] = type;
}

void CSpriteData::GetGoodsOutPutPlaceList(std::vector<tagGoodOutPlace>& places,
                                          const std::string& goods) const
{
    places.clear();
    const zConfigTable* const table = GetGoodsTable();
    if (!table)
        return;
    for (int i = 1;; ++i) {
        const std::string number = std::to_string(i);
        std::string description = textOf(table->cellToInt32(goods, "output_placedesc" + number));
        // The columns are numbered from 1, and the first without a description ends the list. With
        // output_placedesc1 and output_placedesc3 filled but output_placedesc2 at 0, only the
        // first place is returned.
        if (description.empty())
            return;
        places.push_back({std::move(description), table->cellToUInt32(goods, "output_mapid" + number),
                          table->cellToUInt32(goods, "output_sceneid" + number),
                          table->cell(goods, "output_touch" + number)});
    }
}

void ReadSpiritData()
{
    CSpriteData::GetInstance()->LoadData();
}
