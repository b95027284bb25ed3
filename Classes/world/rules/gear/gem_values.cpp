/*
 * Sums what gems add and writes the sums as lines for the screens. A gem's key goes through
 * CalculateStoneAddValueInfo, which reads one table column after another into a GemValues; the
 * line builders then read those fields through the same list of columns. Plain values, elements
 * and piercing each have their own way of being written. NamedGemLines is the base of GemLines,
 * which in turn serves CalculateStoneDetailInfo, while GemGains uses other texts and its own
 * order.
 */
#include "Classes/world/rules/gear/gem_values.h"

#include "Classes/data/client_defaults.h"
#include "Classes/data/data_tables.h"
#include "Classes/world/objects/goods.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kFirstGain = 30642,  // in the order of the columns
    kFirstElementGain = 30650,
    kPiercing = 30778,
    kPiercingGain = 30789,
    kElementEnd = 30911,
    kPower = 39923,
};

struct Column {
    const char* name;
    int GemValues::*value;
    int text;  // of its line; 0: it has no plain one
    // Divides the table's number before it is added: 2500 in "lasttime" counts as 2 seconds.
    int divisor = 1;
};

// Those with a plain text must come first and in the order of the texts from kFirstGain on:
// GemGains uses the position as the offset and stops at the first 0.
constexpr Column kColumns[] = {
    {"gongji", &GemValues::attack, 30050},
    {"mphuifu", &GemValues::mpRecover, 30330},
    {"fangyu", &GemValues::defense, 30051},
    {"shanbi", &GemValues::dodge, 30331},
    {"hphuifu", &GemValues::hpRecover, 30332},
    {"hp", &GemValues::hp, 30052},
    {"mp", &GemValues::mp, 30333},
    {"baoji", &GemValues::critical, 30334},
    {"light", &GemValues::thunder, 0},
    {"fire", &GemValues::fire, 0},
    {"ice", &GemValues::ice, 0},
    {"poison", &GemValues::poison, 0},
    {"jilvvalue", &GemValues::chance, 0, 100},
    {"lasttime", &GemValues::seconds, 0, 1000},
    {"heartvalue", &GemValues::heartValue, 0},
    {"pofang", &GemValues::piercing, 0},
};

// Its text takes the value, the chance and a third number.
struct Element {
    std::string_view property;
    int GemValues::*value;
    // The seconds for three elements, heartValue for fire.
    int GemValues::*third;
    int text;
};

// The order is also that of the texts from kFirstElementGain on.
constexpr Element kElements[] = {
    {"EGP_GEM_THUNDER", &GemValues::thunder, &GemValues::seconds, 30335},
    {"EGP_GEM_FIRE", &GemValues::fire, &GemValues::heartValue, 30336},
    {"EGP_GEM_ICE", &GemValues::ice, &GemValues::seconds, 30337},
    {"EGP_GEM_POISON", &GemValues::poison, &GemValues::seconds, 30338},
};

// Without a text of its own the caller gets the element's usual one. Both must take the three
// numbers in this order.
std::string elementLine(const Element& element, const GemValues& values, int text = 0)
{
    return formatText(text ? text : element.text, values.*element.value, values.chance,
                      values.*element.third);
}

std::string plainLine(int text, int value)
{
    return formatText("%s+%d", GetStringByID(text), value);
}

}  // namespace

const char* GemInHole(const CGoods& item, EGoodProperty hole)
{
    // The hole holds the gem's number, 0 when empty. A number without a name is treated like an
    // empty hole, so callers get a string in every case.
    const unsigned index = item.getEGP(hole);
    const char* gem = index != 0 ? CGoods::id2origname(static_cast<int>(index)) : nullptr;
    return gem ? gem : "";
}

void GemValues::CalculateStoneAddValueInfo(std::string_view gem)
{
    const zConfigTable* table = GetInlayEquipTable();
    // Without a key or a table the sums stay as they were.
    if (gem.empty() || !table)
        return;
    for (const Column& column : kColumns) {
        // Divided gem by gem, so fractions are lost each time: two gems of 1500 milliseconds add 1
        // + 1 = 2 seconds, not 3. The sum is made in 64 bits and then clamped, so that many gems
        // can't make it wrap.
        const int64_t added = table->cellToInt32(gem, column.name) / column.divisor;
        this->*column.value = ga::math::saturate<int>(this->*column.value + added);
    }
}

GemValues GemValuesOf(const CGoods& item)
{
    GemValues values;
    for (const EGoodProperty hole : kGemHoles)
        values.CalculateStoneAddValueInfo(GemInHole(item, hole));
    return values;
}

std::vector<GemLine> NamedGemLines(const GemValues& values)
{
    std::vector<GemLine> lines;
    for (const Column& column : kColumns)
        if (column.text != 0 && values.*column.value != 0)
            lines.push_back({GetStringByID(column.text), formatText("+%d", values.*column.value)});
    for (const Element& element : kElements)
        if (values.*element.value != 0)
            lines.push_back({"", elementLine(element, values)});
    // Piercing is in tenths of a percent: 25 is written as +2.50%.
    if (values.piercing != 0)
        lines.push_back({GetStringByID(kPiercing), formatText("+%.2f%%", values.piercing / 10.0)});
    return lines;
}

std::vector<std::string> GemLines(const GemValues& values, std::string_view elementEnd)
{
    std::vector<std::string> lines;
    for (GemLine& line : NamedGemLines(values)) {
        // Has to be asked before the append below, which fills the name.
        const bool isElement = line.name.empty();
        lines.push_back(line.name.append(line.gain).append(isElement ? elementEnd : ""));
    }
    return lines;
}

std::vector<std::string> GemGains(const GemValues& values)
{
    std::vector<std::string> lines;
    // The first plain column, "gongji", takes text 30642, the next one 30643. A value of 0 is
    // skipped but keeps its number, so the later texts don't shift.
    for (int i = 0; i < std::ssize(kColumns) && kColumns[i].text != 0; ++i)
        if (const int value = values.*kColumns[i].value; value != 0)
            lines.push_back(formatText(kFirstGain + i, value));
    // Comes before the elements here, but after them in NamedGemLines.
    if (values.piercing != 0)
        lines.push_back(formatText(kPiercingGain, values.piercing / 10.0));
    for (int i = 0; i < std::ssize(kElements); ++i)
        if (values.*kElements[i].value != 0)
            lines.push_back(elementLine(kElements[i], values, kFirstElementGain + i));
    return lines;
}

std::string ElementLine(std::string_view gem, std::string_view property)
{
    GemValues values;
    values.CalculateStoneAddValueInfo(gem);
    // A value of 0 isn't left out: a gem that lacks the element still gets its line, with 0 in it.
    for (const Element& element : kElements)
        if (element.property == property)
            return elementLine(element, values);
    return "";
}

std::vector<std::string> CalculateStoneDetailInfo(std::string_view gem, const CGoods* item)
{
    GemValues values;
    values.CalculateStoneAddValueInfo(gem);
    std::vector<std::string> lines = GemLines(values, GetStringByID(kElementEnd));
    // The power line needs an item, a power other than 0 and the consent of getTotalPowerShown.
    if (item && item->GetEuipeGPower() != 0 && getTotalPowerShown("StoneShow"))
        lines.push_back(plainLine(kPower, static_cast<int>(item->GetEuipeGPower())));
    return lines;
}
