/*
 * Turns an item's properties into coloured lines of text and icons, and draws them in a scrolling
 * window. DescribeItem runs a Describer over the sections that the caller lists; it reads the item
 * and writes through a DescWriter, which sets each added piece where the last one of its line
 * ended. The finished DescLines go to DescView::Set, which works out how far they scroll, and Draw
 * shows them. DescView::Place has to come before Set, because line heights and the scroll end
 * depend on style and area. DescribeHeader and DrawHeader are a separate pair for the lines above
 * the sections.
 */
#include "Classes/kit/goods_text.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Classes/data/client_defaults.h"
#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/markup.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/extra_properties.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/gear/upgrade_cost.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Ids of language strings. kFirstQuality begins a run of them, to which
// GetGoodsQualityNameAndColorByQuality adds a grade from 0 on.
enum Text {
    kBase = 30213,
    kExtra = 30214,
    kGems = 30215,
    kStars = 30342,
    kCrystal = 30498,
    kTotalPower = 39923,
    kPenetration = 30778,
    kQuality = 10975,
    kFirstQuality = 10976,
    kPower = 30000,
    kLevelLimit = 30168,
    kAnyOccupation = 30210,
    kForOccupation = 39934,
    kMoney = 30110,
    kGold = 30355,
    kEach = 32001,
};

// Each property with the string id of its name. The order here is the order of the lines in the
// Base section.
constexpr std::pair<EGoodProperty, int> kBaseProperties[] = {
    {EGP_BASEATTACKADD, 30050},  {EGP_BASEDEFENSEADD, 30051}, {EGP_BASEHP, 30052},    {EGP_BASEMP, 30333},
    {EGP_BASE_HPRECOVER, 30332}, {EGP_BASE_HMRECOVER, 30330}, {EGP_MINGZHONG, 30160}, {EGP_SANBI, 30161},
    {EGP_BAOJI, 30774},          {EGP_KANGBAOJI, 30163},      {EGP_WEILI, 30164},
};
constexpr std::pair<EGoodProperty, const char*> kElements[] = {{EGP_GEM_THUNDER, "EGP_GEM_THUNDER"},
                                                               {EGP_GEM_FIRE, "EGP_GEM_FIRE"},
                                                               {EGP_GEM_ICE, "EGP_GEM_ICE"},
                                                               {EGP_GEM_POISON, "EGP_GEM_POISON"}};
constexpr int kExtraPlaces = 6;
constexpr const char* kGap = "     ";
constexpr float kIconPitch = 24;  // from an icon to what follows it

constexpr float kLineGap = 5;
constexpr float kHeadingRise = 5;

// Works only while the enumerators of a family follow each other without a gap, as place is simply
// added to the first.
EGoodProperty at(EGoodProperty first, int place)
{
    return static_cast<EGoodProperty>(first + place);
}

// Writes the sections of one item.
class Describer {
public:
    // Keeps references to the item, style and preview, so all three have to outlive the Describer.
    Describer(const CGoods& item, const DescStyle& style, float width, const DescPreview& preview)
        : m_item(item), m_style(style), m_preview(preview), m_writer(style, width)
    {
    }

    void Add(DescSection section)
    {
        switch (section) {
            case DescSection::Base:
                return addBase();
            case DescSection::Extra:
                return addExtra();
            case DescSection::Stars:
                return addStars();
            case DescSection::Gems:
                return addGems();
            case DescSection::Crystal:
                return addCrystal();
            case DescSection::Story:
                if (m_item.checkEGP(EGP_GOODSDESC))
                    m_writer.Markup(GetStringByID(get(EGP_GOODSDESC)), m_style.story);
        }
    }
    DescLines Take() { return m_writer.Take(); }

private:
    int get(EGoodProperty property) const { return static_cast<int>(m_item.getEGP(property)); }

    // Decides before anything is written whether the heading is needed. Under an equipment style
    // penetration doesn't count, so a piece that has nothing else of this section gets neither
    // heading nor penetration line.
    bool hasBase() const
    {
        const auto has = [&](const auto& row) { return m_item.checkEGP(row.first); };
        return std::ranges::any_of(kBaseProperties, has) || std::ranges::any_of(kElements, has) ||
               (!m_style.isForEquipment && m_item.checkEGP(EGP_EXTRA_PENETRATE));
    }

    void addBase()
    {
        if (!hasBase())
            return;
        m_writer.Heading(kBase);
        const int level = m_preview.level > 0 ? m_preview.level : get(EGP_GOODSLEVEL);
        const PropertyGain gain =
            IsEquipment(get(EGP_GOODSTYPE)) ? GetCurPinZhiLevelAdd(level) : PropertyGain{};
        for (const auto& [property, name] : kBaseProperties)
            if (m_item.checkEGP(property))
                addProperty(property, name, gain);
        if (m_style.power == DescStyle::Power::OfEquipment)
            addPower("EquipShow");
        if (m_style.hasPenetration && m_item.checkEGP(EGP_EXTRA_PENETRATE))
            addPenetration(gain);
        // Elements stand between the two places for the total power: equipment shows it before
        // them, stones after them.
        for (const auto& [property, name] : kElements)
            if (m_item.checkEGP(property))
                m_writer.Wrap(ElementLine(m_item.GetOrigName(), name), m_style.value);
        if (m_style.power == DescStyle::Power::OfStones)
            addPower("StoneShow");
        m_writer.EndSection();
    }

    // With recommended values, a main property shows its own sum and the other piece's: 100 with a
    // gain of 20 becomes "120", an icon and the other number. Otherwise value and gain stay apart,
    // as "100", five spaces and "+20" for equipment, or "+100(+20)" in the bag.
    void addProperty(EGoodProperty property, int name, const PropertyGain& gain)
    {
        const int value = get(property), more = gain.Of(value);
        m_writer.Start();
        m_writer.Label(GetStringByID(name), m_style.baseLabel);
        const auto main = std::ranges::find(kMainProperties, property);
        if (m_preview.recommended && main != kMainProperties.end()) {
            // Widened before adding, so that a large value plus its gain can't overflow an int.
            m_writer.Add(std::to_string(int64_t{value} + more), m_style.value);
            // MainValues has the order of kMainProperties, so the position found in one is the
            // index into the other. A 0 there leaves out both icon and number.
            if (const int other = (*m_preview.recommended)[main - kMainProperties.begin()]; other != 0) {
                m_writer.AddIcon(0, 2, 20);
                // end() counts an icon as wide as a text is high. Taking that height off again
                // puts the number 24 from the icon's left edge, whatever the scale.
                m_writer.Add(std::to_string(other), m_style.value,
                             kIconPitch - TextHeight({.scale = m_style.scale}));
            }
            return;
        }
        m_writer.Add(formatText(m_style.isForEquipment ? "%d" : "+%d", value), m_style.value);
        if (more > 0)
            addGain(formatText("+%d", more),
                    property == EGP_BASE_HMRECOVER ? m_style.manaGain : m_style.gain);
    }

    void addGain(std::string text, unsigned colour)
    {
        // The brackets are pieces of their own, as they take the colour of the value and not that
        // of the gain.
        if (!m_style.isForEquipment)
            m_writer.Add("(", m_style.value);
        else
            m_writer.Add(kGap, m_style.value);
        // The mark lets DescView::Draw give this piece its changedColour.
        m_writer.Add(std::move(text), colour).isChanged = m_preview.level > 0;
        if (!m_style.isForEquipment)
            m_writer.Add(")", m_style.value);
    }

    // In tenths of a percent.
    void addPenetration(const PropertyGain& gain)
    {
        // A value of 25 is written as 2.50%. The gain is the value times part, plus base, kept as
        // a fraction: with a part of 0.1 and a base of 5 that is 7.5 tenths, so +0.75%.
        const int value = get(EGP_EXTRA_PENETRATE);
        m_writer.Start();
        m_writer.Label(GetStringByID(kPenetration), m_style.baseLabel);
        m_writer.Add(formatText(m_style.isForEquipment ? "%.2f%%" : "+%.2f%%", value / 10.0), m_style.value);
        if (gain.Of(value) > 0)
            addGain(formatText("+%.2f%%", (static_cast<double>(value) * gain.part + gain.base) / 10),
                    m_style.gain);
    }

    void addPower(const char* rule)
    {
        // The rule goes to getTotalPowerShown, which can switch the line off; a total of 0 leaves
        // it out as well.
        if (get(EGP_TOTAL_POWER) == 0 || !getTotalPowerShown(rule))
            return;
        m_writer.Start();
        m_writer.Add(formatText("%s: ", GetStringByID(kTotalPower)), m_style.baseLabel);
        m_writer.Add(formatText("+%d", get(EGP_TOTAL_POWER)), m_style.value);
    }

    void addExtra()
    {
        bool hasAny = false;
        for (int i = 0; i < kExtraPlaces; ++i) {
            const int kind = get(at(EGP_EXTRA_1, i)), value = get(at(EGP_EXTRA_VALUE_1, i));
            if (kind < EGP_EXTRA_HP || kind > EGP_EXTRA_DEF_EX || value <= 0)
                continue;
            // exchange returns the old flag, so the heading is written just once, at the first
            // place whose kind and value count.
            if (!std::exchange(hasAny, true))
                m_writer.Heading(kExtra);
            const std::string text =
                SetTextPublic(m_item, TypeObtain(kind), static_cast<float>(value), at(EGP_EXTRA_COLOR_1, i));
            // "name+gain"
            const size_t plus = text.find('+');
            if (plus == text.npos)
                continue;
            m_writer.Start();
            m_writer.Label(text.substr(0, plus), m_style.extraLabel);
            // Only the first gain is taken: in "Power+12+3" the pluses are at 5 and 8, which gives
            // the label "Power" and the value "+12". Without a second plus the length is far too
            // large, and substr stops at the end of the text.
            m_writer.Add(text.substr(plus, text.find('+', plus + 1) - plus), m_style.value);
        }
        if (hasAny)
            m_writer.EndSection();
    }

    void addStars()
    {
        const int stars = m_preview.stars > 0 ? m_preview.stars : get(EGP_EUIP_STAR);
        // The stars give one gain for all the main properties; a part of 0 or less means no
        // section.
        const PropertyGain gain = CalCulateUpStarInfo(EquipGrade(m_item), stars).gain;
        if (gain.part <= 0)
            return;
        m_writer.Heading(kStars);
        for (int property = EGP_MAIN_BASEPRO_1; property <= EGP_MAIN_BASEPRO_5; ++property) {
            // EGP_MAIN_BASEPRO_1 to 5 hold ids of properties, not values, so there are two reads:
            // this one tells which property is meant, and get(main) below what it's worth. An id
            // that isn't in kMainProperties is skipped.
            const auto main = static_cast<EGoodProperty>(get(static_cast<EGoodProperty>(property)));
            if (std::ranges::find(kMainProperties, main) == kMainProperties.end())
                continue;
            m_writer.Start();
            m_writer.Label(GetStringByID(BasePropertyText(main)), m_style.extraLabel);
            // Just what the stars add, without the property's own value.
            m_writer.Add(formatText("+%d", gain.Of(get(main))), m_style.value).isChanged =
                m_preview.stars > 0;
        }
        m_writer.EndSection();
    }

    void addGems()
    {
        // The gems of these holes go into one GemValues before the lines are made, so the section
        // tells of them together. EGP_HOLE_WEAPEAN is left to addCrystal.
        GemValues values;
        for (const EGoodProperty hole : kGemHoles)
            if (hole != EGP_HOLE_WEAPEAN)
                values.CalculateStoneAddValueInfo(GemInHole(m_item, hole));
        addGemLines(kGems, NamedGemLines(values), m_style.extraLabel, m_style.value);
    }

    void addCrystal()
    {
        GemValues values;
        values.CalculateStoneAddValueInfo(GemInHole(m_item, EGP_HOLE_WEAPEAN));
        std::vector<GemLine> lines = NamedGemLines(values);
        // Equipment styles keep just the lines without a name, which addGemLines breaks to the
        // width as whole texts.
        if (m_style.isForEquipment)
            std::erase_if(lines, [](const GemLine& line) { return !line.name.empty(); });
        addGemLines(kCrystal, lines, m_style.crystal, m_style.crystal);
    }

    void addGemLines(int heading, const std::vector<GemLine>& lines, unsigned label, unsigned value)
    {
        // Checked before the heading, so that it can't stand alone.
        if (lines.empty())
            return;
        m_writer.Heading(heading);
        for (const GemLine& line : lines) {
            if (line.name.empty()) {
                m_writer.Wrap(line.gain, value);
                continue;
            }
            m_writer.Start();
            m_writer.Label(line.name, label);
            m_writer.Add(line.gain, value);
        }
        m_writer.EndSection();
    }

    const CGoods& m_item;
    const DescStyle& m_style;
    const DescPreview& m_preview;
    DescWriter m_writer;
};

// "" for nothing.
std::string worthOf(const CGoods& item)
{
    // At least 1, because the totals are divided by it below.
    const int64_t count = std::max(item.getEGP(EGP_CURRENTACCOUNT), 1u);
    const auto half = [&](EGoodProperty spent) { return int64_t{item.getEGP(spent) / 2}; };
    const int64_t money = half(EGP_ALL_CAST_MONEY) + count * item.getEGP(EGP_PRICE);
    const int64_t gold = count * half(EGP_ALL_CAST_GOLD);
    std::string worth;
    // Gold comes before money, and a total of 0 is left out, so an item without worth gives an
    // empty text.
    for (const auto& [total, unit] : {std::pair{gold, int{kGold}}, {money, int{kMoney}}}) {
        if (total == 0)
            continue;
        std::string each;
        ChangeNum2Simple(total / count, each, true);
        if (!worth.empty())
            worth += "        ";
        worth += count == 1 ? each : formatText(kEach, count, each);
        worth += GetStringByID(unit);
    }
    return worth;
}

}  // namespace

// Writing

float DescWriter::end() const
{
    // Needs a begun line: back() on an empty m_lines is undefined, so Start or a Heading has to
    // run before the first Add.
    const std::vector<DescPiece>& pieces = m_lines.back().pieces;
    if (pieces.empty())
        return 0;
    // Measured as DescView::Draw will draw it, with the same scale and tags; otherwise the pieces
    // would overlap or drift apart.
    const TextStyle style = {.scale = m_style.scale, .hasTags = true};
    const DescPiece& last = pieces.back();
    return last.x + (last.icon >= 0 ? TextHeight(style) : TextWidth(last.text, style));
}

void DescWriter::Heading(int textId)
{
    Heading(GetStringByID(textId), m_style.heading);
}

void DescWriter::Heading(std::string text, unsigned colour)
{
    // A heading begins its own line, so callers don't call Start for it. The mark gives it a bar
    // and more height in a DescView whose style has bars.
    Start();
    m_lines.back().isHeading = true;
    Add(std::move(text), colour);
}

void DescWriter::Label(std::string_view name, unsigned colour)
{
    Add(formatText(m_style.label, name), colour);
}

DescPiece& DescWriter::Add(std::string text, unsigned colour, float gap)
{
    // The place is fixed now, from the pieces already in the line, so a text that is made longer
    // afterwards would run into the next. The returned reference holds until another piece is
    // added, which may move the vector's contents.
    const float x = end() + gap;
    return m_lines.back().pieces.emplace_back(DescPiece{.text = std::move(text), .colour = colour, .x = x});
}

void DescWriter::AddIcon(unsigned imageSet, int icon, float gap)
{
    const float x = end() + gap;
    m_lines.back().pieces.push_back({.text = "", .x = x, .imageSet = imageSet, .icon = icon});
}

void DescWriter::Wrap(std::string_view text, unsigned colour)
{
    std::vector<std::string> lines;
    WrapText(text, m_width - 10, {.scale = m_style.scale}, lines);
    for (std::string& line : lines) {
        Start();
        Add(std::move(line), colour);
    }
}

void DescWriter::Markup(const std::string& text, unsigned colour)
{
    bool isFirst = true;
    for (tagstringAndColor& piece : StringChange(text, colour, 0, 0, m_width - 10, m_style.scale)) {
        // Each piece brings its own x, so Add is passed by. The first one begins a line even when
        // it isn't marked as new; otherwise it would land in the line before, or in none.
        if (std::exchange(isFirst, false) || piece.m_newLine)
            Start();
        m_lines.back().pieces.push_back(
            {.text = std::move(piece.m_text), .colour = piece.m_color, .x = piece.m_x});
    }
}

void DescWriter::EndSection()
{
    // An empty line takes full height in DescView::heightOf, so this leaves a blank row after the
    // section.
    if (m_style.endsSections)
        Start();
}

// Describing

int BasePropertyText(EGoodProperty property)
{
    // Penetration isn't in the table, as it is written in tenths of a percent by a method of its
    // own; so it's asked for by itself.
    const auto row = std::ranges::find(kBaseProperties, property, &std::pair<EGoodProperty, int>::first);
    return row != std::end(kBaseProperties)  ? row->second
           : property == EGP_EXTRA_PENETRATE ? static_cast<int>(kPenetration)
                                             : 0;
}

// The sections come in the caller's order, and one that is listed twice is written twice. The
// references are used only during the call, so a temporary preview will do.
DescLines DescribeItem(const CGoods& item, std::initializer_list<DescSection> sections,
                       const DescStyle& style, float width, const DescPreview& preview)
{
    Describer describer(item, style, width, preview);
    for (const DescSection section : sections)
        describer.Add(section);
    return describer.Take();
}

DescLines DescribeHeader(const CGoods& item)
{
    constexpr unsigned kMet = 0xFF00FF00, kUnmet = 0xFFFF0000;
    // May be null; then the requirements show as unmet, except an occupation of 0, which anyone
    // meets.
    const CPlayer* player = GetMainPlayer();
    const bool isEquipment = IsEquipment(item.GetGoodsType());
    // Nothing in the header wraps, so the width doesn't matter.
    DescWriter header(kGoodsDesc, 0);
    header.Start();
    header.Add(GetStringByID(static_cast<int>(item.GetGoodsNameID())),
               GetGoodNameColorByPinzhi(static_cast<int>(item.getEGP(EGP_PINZHI))));
    if (const unsigned level = item.GetGoodsLevel())
        header.Add(formatText("+%d", level), 0xFFCBBEAA);
    if (isEquipment) {
        const QualityGrade grade =
            GetGoodsQualityNameAndColorByQuality(static_cast<int>(item.getEGP(EGP_QUALITY)));
        header.Start();
        header.Add(formatText("%s:+%d", GetStringByID(kPower), item.GetGoodsPower()), 0xFFD835D6);
        header.Start();
        header.Add(GetStringByID(kQuality), kPlainText);
        header.Add(grade.name, grade.colour);
    }
    if (const int limit = static_cast<int>(item.getEGP(EGP_LEVELLIMIT))) {
        header.Start();
        header.Add(GetStringByID(kLevelLimit), kBlueText);
        header.Add(std::to_string(limit), player && player->GetRoleLevel() >= limit ? kMet : kUnmet, 15);
    }
    if (isEquipment) {
        const int occupation = static_cast<int>(item.getEGP(EGP_OCC));
        const bool isFor = occupation == 0 || (player && player->GetOcupation() == occupation);
        header.Start();
        header.Add(formatText(kForOccupation, occupation == 0 ? GetStringByID(kAnyOccupation)
                                                              : GetRoleOccName(GetModelInfo(occupation), 0)),
                   isFor ? kMet : kUnmet);
    }
    return header.Take();
}

QualityGrade GetGoodsQualityNameAndColorByQuality(int quality)
{
    // Qualities count from 1 and grades from 0: quality 3 gives grade 2 and text 10978. A quality
    // out of range is shown as the first grade.
    const int grade = quality >= 1 && quality <= kQualities ? quality - 1 : 0;
    return {GetStringByID(kFirstQuality + grade), GetGoodNameColorByPinzhi(grade)};
}

unsigned GetStoneNameColour(int quality)
{
    constexpr int kLastColoured = 4;
    // The + 1 passes over the first character of the colour string before the rest is converted.
    return quality <= kLastColoured ? ChangeStringColor2Uint(GetGoodsPinZhiColorString(quality) + 1) : kWhite;
}

void DrawHeader(const DescLines& header, const RECTF& name, POINTF others)
{
    const auto drawLine = [](const DescLine& line, float x, float y, float scale) {
        // The x of a piece was measured at scale 1, so it shrinks with the text: at 0.8 a piece at
        // 50 stands at 40.
        for (const DescPiece& piece : line.pieces)
            DrawText(piece.text, x + piece.x * scale, y, {.colour = piece.colour, .scale = scale});
    };
    if (header.empty() || header.front().pieces.empty())
        return;
    // The last piece's start plus its width is the width of the whole line, by which the name is
    // centred.
    const DescPiece& last = header.front().pieces.back();
    const RECTF line = CentredIn(name, last.x + TextWidth(last.text), TextHeight());
    drawLine(header.front(), line.left, line.top, 1);
    float y = others.y;
    for (size_t i = 1; i < header.size(); ++i) {
        // y grows upwards, so each line goes down by its height and 2 more before it's drawn.
        y -= TextHeight({.scale = 0.8f}) + 2;
        drawLine(header[i], others.x, y, 0.8f);
    }
}

void ShowWorth(Page& page, unsigned control, const CGoods& item)
{
    page.Get<ga::ui::Control>(control).SetHorAlign(ga::ui::ALIGN_HORI_CENTER);
    page.SetText(control, worthOf(item));
}

// Drawing

void DescView::Place(unsigned area, const DescStyle& style, float margin)
{
    Scroller::Place(area, Axis::Down, kSwingBySpeed);
    m_style = style;
    m_margin = margin;
}

float DescView::heightOf(const DescLine& line) const
{
    // With a text height of 16 a line takes 21, and a heading with a bar 31.
    return TextHeight({.scale = m_style.scale}) + kLineGap +
           (line.isHeading && m_style.hasBars ? 2 * kHeadingRise : 0);
}

void DescView::Set(DescLines lines)
{
    m_lines = std::move(lines);
    float length = kLineGap;
    for (const DescLine& line : m_lines)
        length += heightOf(line);
    // It ends where no line is cut at the top.
    const float hidden = length - kLineGap / 2 - GetRoom();
    // hidden is what doesn't fit, with half a gap forgiven. The loop stops at the first line edge
    // that reaches it: four lines of 20 in a room of 50 make a length of 85 and a hidden of 32.5;
    // the edges are 25, 45, 65 and 85, so the end is 45. If everything fits, hidden isn't above 0
    // and the end stays 0.
    float end = 0, edge = kLineGap;
    for (const DescLine& line : m_lines) {
        edge += heightOf(line);
        if (end < hidden)
            end = edge;
    }
    SetMaxOffset(end);
    Reset();
}

void DescView::Draw(unsigned changedColour)
{
    const Clip clip = Show();
    const TextStyle style = {.scale = m_style.scale, .hasTags = true};
    const float size = TextHeight(style);
    // bottom is the larger y and the upper edge on the screen; the lines run down from it.
    float y = GetArea().bottom - kLineGap;
    for (const DescLine& line : m_lines) {
        const float height = heightOf(line);
        y -= height;
        const RECTF place = Scrolled({GetArea().left, GetArea().right, y, y + height});
        // Before any scrolling, a line that would stick out below the area by more than half a gap
        // isn't drawn at all; once the view is scrolled, it is.
        const bool isCutAtStart = GetOffset() == 0 && place.top + kLineGap / 2 < GetArea().top;
        if (!IsInSight(place) || isCutAtStart)
            continue;
        if (line.isHeading && m_style.hasBars)
            DrawIcon(Grow(place, -m_margin, -kLineGap / 2), 0, 68);
        for (const DescPiece& piece : line.pieces) {
            // Centred in the line's height, so the extra rise of a heading is split between above
            // and below its text.
            const float x = place.left + m_margin + piece.x, bottom = Centre(place).y - size / 2;
            if (piece.icon >= 0)
                DrawIcon(RectAt(x, bottom, size, size), piece.imageSet, static_cast<unsigned>(piece.icon));
            else
                DrawText(piece.text, x, bottom,
                         style.Coloured(piece.isChanged && changedColour ? changedColour : piece.colour));
        }
    }
}
