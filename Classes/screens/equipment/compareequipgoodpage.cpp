/*
 * Sets a piece of equipment beside the worn one and marks with arrows which is the stronger. Both
 * public Open functions look up the worn piece of the same place, fill m_other and m_advantage,
 * and leave the rest to open, which fills m_worn and shows the popup. For a real piece the
 * advantage is a difference in power. For a kind it is worked out from the ranges of its random
 * properties, or in the perfect mode from a number kept in a text. While the page is up, Update
 * closes it once the worn piece is gone.
 */
#include "Classes/screens/equipment/compareequipgoodpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/random_property.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::math::saturate;

namespace {

enum Id {
    LEFT = 1000,
    BAND = 2000,
    TITLE_MARK = 2001,
    TITLE = 2002,
    RIGHT = 3000,
    LAST_RIGHT = 3029,
    CLOSE = 10000,
};
// Of both panels, from their first control on.
constexpr unsigned kPortraitFrame = 26, kPortrait = 27, kArrow = 28;

enum Text {
    kBase = 30213,
    kExtra = 30214,
    kTitle = 160070,
    kUnknownExtra = 180432,
    kUnknownGrade = 180933,
};

constexpr Dress kDress[] = {
    dress::TitleBand(BAND),
    dress::Icon(TITLE_MARK, 8, 5).Over(),
    dress::Text(TITLE, kTitle, {.colour = 0xFFFFF5EB, .scale = 1.5f}).Over(),
};

constexpr unsigned kBetter = 33, kWorse = 31;  // icons of set 24

// What a tooltip of this mode promises: the best of its kind, told by texts.
constexpr int kPerfectMode = 1;
enum PerfectText {
    kLevel = 185040,
    kGrade = 185041,
    kPower = 185042,
    kAttack = 185046,
    kAttackGain = 185037
};
constexpr std::pair<int, int> kPerfectExtras[] = {{30776, 185038}, {30774, 185045}, {30780, 185039}};
constexpr int kPerfectHoles = 6;
constexpr unsigned kPerfectColour = 0xFFFF7800;

// What one point of a property counts in power. The name is how the random properties of a kind
// refer to it. A property with power 0 is still listed with its range, but doesn't touch the
// comparison.
struct Worth {
    std::string_view name;
    EGoodProperty property;
    float power;
};
constexpr Worth kWorths[] = {
    {"EGP_BASEATTACKADD", EGP_BASEATTACKADD, 1},
    {"EGP_BASEDEFENSEADD", EGP_BASEDEFENSEADD, 2.5f},
    {"EGP_BASEHP", EGP_BASEHP, 0.11f},
    {"EGP_BASEMP", EGP_BASEMP, 0.1f},
    {"EGP_BASE_HPRECOVER", EGP_BASE_HPRECOVER, 1},
    {"EGP_BASE_HMRECOVER", EGP_BASE_HMRECOVER, 2},
    {"EGP_MINGZHONG", EGP_MINGZHONG, 0},
    {"EGP_SANBI", EGP_SANBI, 0},
    {"EGP_BAOJI", EGP_BAOJI, 0},
    {"EGP_KANGBAOJI", EGP_KANGBAOJI, 0},
    {"EGP_WEILI", EGP_WEILI, 0},
    {"EGP_EXTRA_PENETRATE", EGP_EXTRA_PENETRATE, 0},
};

// What a piece of the kind may have.
struct Range {
    Worth worth;
    int least;
    int most;
};

// Turns the random properties of a kind into ranges, leaving out those that kWorths doesn't know.
// Only the upper end is scaled, by the percentage for the quality: with a perfectadd of 150, a
// property from 10 to 40 becomes 10 to 60.
std::vector<Range> rangesOf(const GoodsInfo& kind)
{
    const zConfigTable* addon = GetQualityAddon();
    const float perfect =
        addon ? static_cast<float>(addon->cellToInt32(kind.quality, "perfectadd")) * 0.01f : 0;
    std::vector<Range> ranges;
    for (const RandomProperty& property : GetRandomProperties(kind.key)) {
        const auto worth = std::ranges::find(kWorths, property.name, &Worth::name);
        if (worth != std::end(kWorths))
            ranges.push_back(
                {*worth, property.low, saturate<int>(static_cast<float>(property.high) * perfect)});
    }
    return ranges;
}

// By how much a piece of the kind is stronger than the worn one: at least, and at most.
std::pair<int, int> GetGoodsBaseAddPower(const std::vector<Range>& ranges, const CGoods* worn)
{
    int least = 0, most = 0;
    for (const auto& [worth, low, high] : ranges) {
        // With nothing worn, the whole value counts as gain. Otherwise only the difference does:
        // defence from 30 to 50 against a worn 40, at 2.5 a point, adds -25 to the least and 25 to
        // the most.
        const auto own = static_cast<float>(worn ? worn->getEGP(worth.property) : 0);
        least = saturate<int>(static_cast<float>(least) + (static_cast<float>(low) - own) * worth.power);
        most = saturate<int>(static_cast<float>(most) + (static_cast<float>(high) - own) * worth.power);
    }
    return {least, most};
}

void addRange(DescWriter& lines, const DescStyle& style, const Range& range, bool isPerfect)
{
    lines.Start();
    lines.Label(GetStringByID(BasePropertyText(range.worth.property)), style.baseLabel);
    // The perfect piece promises its attack in fixed texts, so its range isn't shown. Its other
    // base properties still show theirs.
    if (isPerfect && range.worth.property == EGP_BASEATTACKADD) {
        lines.Add(GetStringByID(kAttack), style.value);
        lines.Add("     ", style.value);
        lines.Add(formatText("+%s", GetStringByID(kAttackGain)), style.value);
    } else if (range.worth.property == EGP_EXTRA_PENETRATE) {
        // Penetration is kept in tenths of a percent: 125 is shown as 12.50%.
        lines.Add(formatText("%.2f%%~%.2f%%", range.least / 10.0, range.most / 10.0), style.value);
    } else {
        lines.Add(formatText("%d~%d", range.least, range.most), style.value);
    }
}

void addPerfectExtras(DescWriter& lines, const DescStyle& style)
{
    for (const auto& [label, gain] : kPerfectExtras) {
        lines.Start();
        lines.Add(GetStringByID(label), style.value);
        lines.Add(formatText("+%s", GetStringByID(gain)), style.value, 30);
    }
}

// As many as the quality.
void addUnknownExtras(DescWriter& lines, const DescStyle& style, int quality)
{
    // A quality above ten still gets ten lines.
    for (int i = 0; i < std::min(quality, 10); ++i) {
        lines.Start();
        lines.Add(GetStringByID(kUnknownExtra), style.value);
    }
}

DescLines describeKind(const GoodsInfo& kind, const std::vector<Range>& ranges, bool isPerfect,
                       const DescStyle& style, float width)
{
    DescWriter lines(style, width);
    lines.Heading(kBase);
    for (const Range& range : ranges)
        addRange(lines, style, range, isPerfect);
    // A kind of quality 0 has no extra properties, so the heading is left out too.
    if (kind.quality > 0) {
        lines.Heading(kExtra);
        if (isPerfect)
            addPerfectExtras(lines, style);
        else
            addUnknownExtras(lines, style, kind.quality);
    }
    if (const int story = GetGoodsTable()->cellToInt32(kind.key, "descid"); story > 0)
        lines.Markup(GetStringByID(story), style.story);
    return lines.Take();
}

EquipDesc factsOf(const GoodsInfo& kind, bool isPerfect)
{
    // Open has made sure that the table is there before it calls this or describeKind.
    const zConfigTable& table = *GetGoodsTable();
    EquipDesc desc;
    // Copies only the part that both types share. The fields that EquipDesc adds keep their
    // defaults until they are set below.
    static_cast<GoodsInfo&>(desc) = kind;
    desc.name = kind.GetName();
    desc.nameColour = isPerfect ? kPerfectColour : GetGoodNameColorByPinzhi(kind.quality);
    desc.grade = isPerfect ? GetGoodsQualityNameAndColorByQuality(NumberInText(kGrade))
                           : QualityGrade{GetStringByID(kUnknownGrade), kPlainText};
    desc.levelLimit = table.cellToInt32(kind.key, "levellimit");
    desc.occupation = table.cellToInt32(kind.key, "occ");
    if (isPerfect) {
        // Level, power and grade of the perfect piece are numbers written in language texts, so a
        // change of those texts changes the comparison as well.
        desc.level = NumberInText(kLevel);
        desc.power = NumberInText(kPower);
        desc.holesShown = static_cast<int>(desc.holes.size());
        for (int i = 0; i < kPerfectHoles; ++i)
            desc.holes[i].isOpen = true;
        // Set after the loop, so that it has the last word on this hole: it is open only if the
        // random properties of the kind name it.
        desc.holes.back().isOpen =
            std::string_view(table.cell(kind.key, "randomproperty")).find("EGP_HOLE_WEAPEAN") !=
            std::string_view::npos;
    }
    return desc;
}

// In power. A piece without any isn't compared.
int advantageOf(int power, const CGoods* worn)
{
    // With nothing worn the full power is the advantage. 500 against a worn 450 gives 50, and 400
    // against it gives -50.
    return power == 0 ? 0 : power - static_cast<int>(worn ? worn->GetGoodsPower() : 0);
}

}  // namespace

void CCompareEquipGoodPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kNoSound);
    m_worn.Place(LEFT, kComparedPanel);
    m_other.Place(RIGHT, kSecondComparedPanel);
}

void CCompareEquipGoodPage::Open(const CGoods& piece, int occupation)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    const CGoods* worn = player->GetGoodsByPosInEquip(piece.getEGP(EGP_EQUIPPOS));
    // Must come before the advantage is worked out, which reads the power from the filled panel.
    m_other.Set(piece, EquipPlace::Elsewhere);
    m_ownOccupation = player->GetOcupation();
    m_otherOccupation = occupation;
    m_advantage = advantageOf(m_other.Get().power, worn);
    open(worn);
}

void CCompareEquipGoodPage::Open(const std::string& key, int mode)
{
    const CPlayer* player = GetMainPlayer();
    const GoodsInfo& kind = GetGoodsInfo(key);
    if (!player || !GetGoodsTable() || !IsEquipment(kind.type))
        return;
    const CGoods* worn = player->GetGoodsByPosInEquip(GetGoodsTable()->cellToUInt32(key, "mountpos"));
    const bool isPerfect = mode == kPerfectMode;
    const std::vector<Range> ranges = rangesOf(kind);
    EquipDesc desc = factsOf(kind, isPerfect);
    if (isPerfect) {
        m_advantage = advantageOf(desc.power, worn);
    } else {
        // Known only as a range: what it surely gains, or else surely loses.
        const auto [least, most] = GetGoodsBaseAddPower(ranges, worn);
        // From 10 to 30 gives 10, from -20 to -5 gives -5, and from -5 to 12 gives 0, which draws
        // no arrows.
        m_advantage = most < 0 ? most : std::max(least, 0);
        // A range that crosses zero settles nothing, so no power is shown. Otherwise the panel
        // gets the size of the difference, not the power of the piece, and the arrows tell its
        // direction.
        desc.hasPower = most < 0 || least >= 0;
        desc.power = std::abs(m_advantage);
    }
    // The description is made from the kind and the panel's own style and width, not from desc, so
    // desc can be moved away in the same call.
    m_other.Set(std::move(desc),
                describeKind(kind, ranges, isPerfect, m_other.GetStyle(), m_other.GetTextWidth()),
                EquipPlace::Elsewhere);
    // Keeps DrawOver from drawing portraits, also those left from an earlier comparison with
    // another player.
    m_ownOccupation = m_otherOccupation = 0;
    open(worn);
}

void CCompareEquipGoodPage::open(const CGoods* worn)
{
    // Whether this panel is filled decides about the left portrait, the arrows and the check in
    // Update, so a piece from the last opening must not stay in it.
    m_worn.Clear();
    if (worn)
        m_worn.Set(*worn, EquipPlace::Worn);
    for (unsigned id = RIGHT; id <= LAST_RIGHT; ++id) {
        // Not every number up to LAST_RIGHT need have a control.
        if (GetControl(id))
            Show(id, worn != nullptr);
    }
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CCompareEquipGoodPage::Update()
{
    // Looks the piece up anew by its uuid, as it may be sold or lost while the page is open. With
    // nothing worn there is nothing to watch.
    if (m_worn && !Me().GetGoodsByID(m_worn.Get().uuid))
        Close();
}

void CCompareEquipGoodPage::DrawUnder()
{
    m_worn.Draw();
    m_other.Draw();
}

void CCompareEquipGoodPage::DrawOver()
{
    for (const auto& [panel, occupation] :
         {std::pair{LEFT, m_worn ? m_ownOccupation : 0}, {RIGHT, m_otherOccupation}}) {
        const tagNewRoleInfo& role = GetModelInfo(occupation);
        // A model counts only if it carries the occupation that was asked for, so an unknown
        // occupation draws no portrait.
        if (occupation == 0 || role.occupation != occupation)
            continue;
        DrawIcon(RectOf(panel + kPortraitFrame), 2, 0);
        DrawIcon(RectOf(panel + kPortrait), static_cast<unsigned>(role.smallHead.imageSet),
                 static_cast<unsigned>(role.smallHead.icon));
    }
    drawArrows();
}

void CCompareEquipGoodPage::drawArrows()
{
    if (!m_worn || m_advantage == 0)
        return;
    const bool isBetter = m_advantage > 0;
    // The sides get opposite icons: with an advantage of 50 the right one is marked better and the
    // left one worse.
    DrawIcon(RectOf(RIGHT + kArrow), 24, isBetter ? kBetter : kWorse);
    DrawIcon(RectOf(LEFT + kArrow), 24, isBetter ? kWorse : kBetter);
}
