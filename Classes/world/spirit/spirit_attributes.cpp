// What a spirit adds to its player, and how the screens list it.
#include <algorithm>
#include <type_traits>

#include "Classes/data/table_queries.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/spirit/spirit_steps.h"
#include "ga/language/format_text.h"

using ga::math::saturate;

namespace {

// The star and the quality from which their entries count.
constexpr int kTopGrade = 5;

// isPercent decides the text format as well as the number type an amount is computed in: float for
// percentages, int otherwise. It must agree with the type the generated getters use, or the lists
// and the fight power would drop fractions differently.
struct Property {
    EGoodProperty id;
    bool isPercent;
    int nameText;
    const char* weight;  // null for one that is only named: it has no formula
};

// The macro gets a second, different body further down, so the included list has to undefine it
// after use. The hand-written first row has a name for the lists, but no getters and no part in
// the fight power.
constexpr Property kProperties[] = {
    {EGP_EXTRA_EXPADD, false, 31208, nullptr},
#define SPIRIT_PROPERTY(name, property, Value, text, weight) \
    {property, std::is_floating_point_v<Value>, text, weight},
#include "Classes/world/spirit/spirit_properties.inc"
};

// Gives the first row with this id, or null for an attribute the table doesn't hold, which callers
// must expect.
const Property* findProperty(EGoodProperty id)
{
    const auto found = std::ranges::find(kProperties, id, &Property::id);
    return found == std::end(kProperties) ? nullptr : found;
}

// Cells hold ten-thousandths: 2500 gives 0.25. Without the table the result is 0, which cancels
// any product it enters.
float stepCell(int row, const char* column)
{
    const zConfigTable* table = GetSpriteUpData();
    return table ? table->cellToFloat(row, column) / 10000 : 0;
}

// Cells hold hundredths here, so 150 gives a factor of 1.5.
float colourCell(int colour, const char* column)
{
    const zConfigTable* table = GetSpriteConfigData();
    return table ? table->cellToFloat(colour, column) / 100 : 0;
}

// The first of a spirit's extra attributes, as many as a colour has.
std::span<const EGoodProperty> extrasOf(const CSpriteData::tagBaseAttritude& base, int colour)
{
    // The table may name more attributes than the spirit has room for. The count is cut to the
    // array's size because first() has undefined behaviour beyond it.
    const size_t count = saturate<size_t>(cellNumber(GetSpriteConfigData(), colour, "EXATNUM"));
    return std::span(base.extraAttributes).first(std::min(count, base.extraAttributes.size()));
}

// The amount of an entry that doesn't scale.
float amountOf(const CSpriteData::tagAddAttribute& entry)
{
    // An entry of 250 hundredths gives 2.5. A scaled entry gives 0, since its amount means nothing
    // without the value it scales.
    const auto amount = static_cast<float>(entry.amount);
    return entry.kind == SPIRIT_ADD_PLAIN ? amount : entry.kind == SPIRIT_ADD_HUNDREDTHS ? amount / 100 : 0;
}

// The name is the key, so a second attribute with the same name replaces the first. An attribute
// without a row or with an empty name is left out, but a value of 0 is listed. 12.5 reads "12.50%"
// as a percentage; 12.6 reads "13" as a plain number.
void list(CSpirit::AttributeTexts& texts, EGoodProperty id, float value)
{
    const Property* property = findProperty(id);
    const std::string_view name = property ? ga::language::GetStringByID(property->nameText) : "";
    if (!name.empty())
        texts[std::string(name)] = ga::language::formatText(property->isPercent ? "%.2f%%" : "%.0f", value);
}

}  // namespace

// The factors of one state of growth, read from the tables once. An amount grows by four parts: colour,
// stars, quality and level, each with its share, a factor of the colour, and the rate of the step reached.
// Values of type int lose their fraction at every turn.
class CSpirit::Formula {
public:
    // The arguments are added to the spirit's own state, so a screen can show growth not yet
    // reached; quality has no such argument. The colour factors and extras follow the raised
    // colour, while the rates of stars and levels are looked up from the spirit's present one.
    // Sums are made in 64 bits to keep large arguments from overflowing.
    Formula(const CSpirit& spirit, int stars, int colours, Place place, int levels)
        : m_spirit(spirit),
          m_colour(saturate<int>(int64_t{spirit.m_colour} + colours)),
          m_stars(int64_t{spirit.m_star} + stars),
          m_placeFactor(spirit.GetStateFactor(place)),
          m_parts{
              {stepCell(1, "COPRO"), colourCell(m_colour, "CORA"), 1},
              {stepCell(1, "STPRO"), colourCell(m_colour, "COSTRA"), rateOf(kSpiritStars, m_stars)},
              {stepCell(1, "CHPRO"), colourCell(m_colour, "COCHRA"), stepCell(spirit.m_character, "CHRA")},
              {stepCell(1, "LVPRO"), colourCell(m_colour, "COLVRA"),
               rateOf(kSpiritLevels, int64_t{spirit.m_level} + levels)},
          },
          m_extras(extrasOf(spirit.m_base, m_colour))
    {
    }

    // As main attribute, and once more for each extra one.
    template <class Value>
    Value appended(EGoodProperty id) const
    {
        const int base = m_spirit.baseValue(id);
        // With a positive base, a main attribute that is also found twice among the extras counts
        // three times. The amount is multiplied after it has grown, so an int that grows to 40.9
        // gives 3 * 40 = 120, not 122.
        const int64_t times =
            (m_spirit.m_base.mainAttribute == id && base > 0) + std::ranges::count(m_extras, id);
        return times ? saturate<Value>(times * grown<Value>(static_cast<float>(base))) : 0;
    }

    template <class Value>
    Value total(EGoodProperty id) const
    {
        // Kept apart from the sum so that both kinds of entries scale the spirit's own amount and
        // not one another's result. With 200 of its own and two scaled entries of 10, an int ends
        // at 200 + 20 + 20 = 240, not 242.
        const Value own = appended<Value>(id);
        Value sum = own;
        const auto add = [&](const auto& entries, auto unscaled) {
            const auto found = entries.find(id);
            if (found == entries.end())
                return;
            const CSpriteData::tagAddAttribute& entry = found->second;
            // Percentages are scaled by the whole amount.
            const float scale =
                static_cast<float>(entry.amount) / (std::is_integral_v<Value> ? 100.0f : 1.0f);
            const float more =
                entry.kind == SPIRIT_ADD_SCALED ? static_cast<float>(own) * scale : unscaled(entry);
            sum = saturate<Value>(static_cast<float>(sum) + more);
        };
        // Counts stars still being previewed, whereas the quality below is the spirit's present
        // one.
        if (m_stars >= kTopGrade)
            add(m_spirit.m_base.fiveStarAttributes,
                [this](const auto& entry) { return fiveStarValue(entry); });
        if (m_spirit.m_character >= kTopGrade)
            add(m_spirit.m_base.bestAttributes, [this](const auto& entry) { return bestValue(entry); });
        return sum;
    }

    // --- The lists have formulas of their own

    float listedAppended(EGoodProperty id) const
    {
        // Attributes without a weight show 0. The others are computed in the type of their
        // getters, so a listed int has lost the same fractions.
        const Property* property = findProperty(id);
        if (!property || !property->weight)
            return 0;
        return property->isPercent ? appended<float>(id) : static_cast<float>(appended<int>(id));
    }

    // Differs from grown: stars and level use the factor of the colour part, and quality adds its
    // bare share. With shares 0.4, 0.2, 0.2 and 0.2, a colour factor of 1.5 and rates of 0.5,
    // growth is 0.6 + 0.15 + 0.2 + 0.15 = 1.1, so a plain 100 at place factor 1 lists as 110.
    float listedBest(const CSpriteData::tagAddAttribute& entry) const
    {
        if (entry.kind == SPIRIT_ADD_SCALED)
            return listedScaled(entry);
        const auto& [colour, star, quality, level] = m_parts;
        const float growth = colour.share * colour.factor + star.share * colour.factor * star.rate +
                             quality.share + level.share * colour.factor * level.rate;
        return growth * m_placeFactor * amountOf(entry);
    }

    // A plain entry is multiplied by the bare sum of the shares. Where they add up to 1, this
    // equals fiveStarValue.
    float listedFiveStar(const CSpriteData::tagAddAttribute& entry) const
    {
        if (entry.kind != SPIRIT_ADD_PLAIN)
            return entry.kind == SPIRIT_ADD_SCALED ? listedScaled(entry) : fiveStarValue(entry);
        const auto& [colour, star, quality, level] = m_parts;
        return (colour.share + star.share + quality.share + level.share) * m_placeFactor * amountOf(entry);
    }

private:
    struct Part {
        float share;
        float factor;
        float rate;
    };

    // Turns a step within the colour into a row counted through all colours: if the earlier ones
    // end at 10, star 3 is in row 13.
    float rateOf(const SpiritSteps& steps, int64_t step) const
    {
        return stepCell(steps.row(m_spirit.m_colour, step), steps.rate);
    }

    // An int is cut part by part before adding: 10.6, 5.7, 3.9 and 2.8 make 10 + 5 + 3 + 2 = 20,
    // and a place factor of 0.5 leaves 10. The 64-bit sum has room for four ints at their limit.
    template <class Value>
    Value grown(float amount) const
    {
        std::conditional_t<std::is_integral_v<Value>, int64_t, float> sum = 0;
        for (const Part& part : m_parts)
            sum += saturate<Value>(part.share * part.factor * part.rate * amount);
        return saturate<Value>(static_cast<float>(sum) * m_placeFactor);
    }

    // Five-star entries don't grow; the place factor alone changes them.
    float fiveStarValue(const CSpriteData::tagAddAttribute& entry) const
    {
        const float value = m_placeFactor * static_cast<float>(entry.amount);
        return entry.kind == SPIRIT_ADD_PLAIN ? value : entry.kind == SPIRIT_ADD_HUNDREDTHS ? value / 100 : 0;
    }

    // Plain entries grow as int and lose fractions on the way; hundredths grow as float and keep
    // them.
    float bestValue(const CSpriteData::tagAddAttribute& entry) const
    {
        const float amount = amountOf(entry);
        return entry.kind == SPIRIT_ADD_PLAIN ? static_cast<float>(grown<int>(amount)) : grown<float>(amount);
    }

    // An amount of 10 lists a tenth of what the spirit itself gives of that attribute.
    float listedScaled(const CSpriteData::tagAddAttribute& entry) const
    {
        return static_cast<float>(entry.amount) / 100 * listedAppended(entry.property);
    }

    // Members are initialised in the order of declaration: m_parts and m_extras read the ones
    // above them, so the order must stay. The reference and the span point into the spirit, which
    // has to outlive the formula.
    const CSpirit& m_spirit;
    const int m_colour;
    const int64_t m_stars;
    const float m_placeFactor;
    const Part m_parts[4];
    const std::span<const EGoodProperty> m_extras;
};

// Makes two getters for each row of the list. Every call builds a new Formula and reads the tables
// again, so code that needs many attributes at once should share one, as the fight power does.
#define SPIRIT_PROPERTY(name, property, Value, text, weight)                                    \
    Value CSpirit::GetSpiritAppend##name(int stars, int colours, Place place, int levels) const \
    {                                                                                           \
        return Formula(*this, stars, colours, place, levels).appended<Value>(property);         \
    }                                                                                           \
    Value CSpirit::GetFinalAdd##name(int stars, int colours, Place place) const                 \
    {                                                                                           \
        return Formula(*this, stars, colours, place, 0).total<Value>(property);                 \
    }
#include "Classes/world/spirit/spirit_properties.inc"

int CSpirit::baseValue(EGoodProperty property) const
{
    const auto found = m_base.baseValues.find(property);
    return found == m_base.baseValues.end() ? 0 : found->second;
}

// SPRITE_POS_OWN stands for the place the spirit is in now. Any place without a case gives 0,
// which wipes out all growth.
float CSpirit::GetStateFactor(Place place) const
{
    switch (place == SPRITE_POS_OWN ? m_posType : place) {
        case SPRITE_POS_OUT:
            return stepCell(1, "FIPRO");
        case SPRITE_POS_READY:
            return stepCell(1, "WAPRO");
        case SPRITE_POS_FREE:
            return stepCell(1, "FREEPRO");
        default:
            return 0;
    }
}

// Stores what GetFightPower later returns, so it has to run again after a change to the spirit.
void CSpirit::CalculateSpriteFightPower(int stars, int colours, Place place)
{
    m_fightPower = CalculateSpriteFightPower2(stars, colours, place);
}

int CSpirit::CalculateSpriteFightPower2(int stars, int colours, Place place) const
{
    const zConfigTable* weights = GetPowerConfigTable();
    if (!weights)
        return 0;
    const Formula formula(*this, stars, colours, place, 0);
    int64_t power = 0;
    for (const auto& [id, isPercent, nameText, weight] : kProperties) {
        if (!weight)
            continue;
        const float value = isPercent ? formula.total<float>(id) : static_cast<float>(formula.total<int>(id));
        // Each product is cut to an int before it is added, so the order of the rows doesn't
        // matter.
        power += saturate<int>(value * weights->cellToFloat(1, weight));
    }
    return saturate<int>(power);
}

// The stored value is used for the spirit as it stands; another place or a raised colour is
// calculated afresh.
int CSpirit::GetFightPower(int colours, Place place) const
{
    return colours == 0 && place == SPRITE_POS_OWN ? m_fightPower
                                                   : CalculateSpriteFightPower2(0, colours, place);
}

void CSpirit::GetMainAttributeNameAndValue(Place place, AttributeTexts& texts, int stars, int colours,
                                           int levels) const
{
    texts.clear();
    const Formula formula(*this, stars, colours, place, levels);
    list(texts, m_base.mainAttribute, formula.listedAppended(m_base.mainAttribute));
}

void CSpirit::GetExAttributeNameAndValue(Place place, AttributeTexts& texts, int stars, int colours,
                                         int levels) const
{
    texts.clear();
    const Formula formula(*this, stars, colours, place, levels);
    // Names come from the present colour, amounts from the raised one. An attribute found twice
    // gets one text, whose amount already counts both.
    for (const EGoodProperty id : extrasOf(m_base, m_colour))
        list(texts, id, formula.listedAppended(id));
}

void CSpirit::GetBestAttributeNameAndValue(Place place, AttributeTexts& texts, bool onlyReached, int stars,
                                           int colours, int levels) const
{
    texts.clear();
    // Tests the present quality. Without onlyReached, a lower one lists the entries too.
    if (onlyReached && m_character < kTopGrade)
        return;
    const Formula formula(*this, stars, colours, place, levels);
    for (const auto& [id, entry] : m_base.bestAttributes)
        list(texts, id, formula.listedBest(entry));
}

void CSpirit::GetFiveStarAttributeNameAndValue(Place place, AttributeTexts& texts, bool onlyReached,
                                               int stars, int colours, int levels) const
{
    texts.clear();
    // Looks at the stars the spirit has, not at those added for a preview.
    if (onlyReached && m_star < kTopGrade)
        return;
    const Formula formula(*this, stars, colours, place, levels);
    for (const auto& [id, entry] : m_base.fiveStarAttributes)
        list(texts, id, formula.listedFiveStar(entry));
}
