/*
 * Copies what a player should know of one piece of equipment into an EquipDesc and draws it over a
 * run of page controls. Place fixes the first control, the look and the sparkles; Set stores the
 * facts and hands the described lines to the text view; Draw works from that copy and asks the
 * player only for his level and occupation. A change to the item therefore shows only after
 * another Set. The star and hole rows are free functions that keep no state, so other pages can
 * draw them over their own controls.
 */
#include "Classes/screens/equipment/equip_panel.h"

#include <algorithm>
#include <span>
#include <utility>

#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// From the panel's first control on.
enum Part : unsigned {
    // at() adds these to m_first, so they must keep step with the numbering of the page's
    // controls: a panel placed at 3000 has its PLACE_TAG at 3025.
    FRAME = 0,
    NAME = 1,
    HEAD = 3,
    CELL = 4,
    ICON = 5,
    GEM = 6,
    LEVEL = 7,
    STAR = 8,
    GRADE_LABEL = 9,
    GRADE = 10,
    LIMIT_LABEL = 11,
    LIMIT = 12,
    LAST_FACT = 13,
    STARS_FRAME = 14,
    FIRST_STAR = 15,
    SECOND_STAR = 16,
    TEXT = 17,
    TEXT_FRAME = 18,
    FIRST_HOLE_FRAME = 19,
    SECOND_HOLE_FRAME = 20,
    POWER_LABEL = 21,
    POWER = 22,
    FIRST_HOLE = 23,
    SECOND_HOLE = 24,
    PLACE_TAG = 25,
    COMPACT_POWER_LABEL = 30,
};

enum Text {
    kGrade = 10975,
    kLevelLimit = 30168,
    kOccupation = 30209,
    kAnyOccupation = 30210,
    kStars = 30341,
    kForOccupation = 39934,
};

// Also the index of the crystal's hole, which comes right after the gem holes in EquipHoles.
constexpr int kGemHolesShown = 6;
constexpr unsigned kPlainFact = 0xFFCCC3BA;
constexpr float kSparkleInset = 14;

// Squares as wide as the first.
RECTF inRow(const RECTF& first, const RECTF& second, int index)
{
    // The step is the distance between the two left edges, so the gap of the layout is kept: lefts
    // of 100 and 130 put index 3 at 190. Of the second control only the left edge counts.
    const float size = first.Width();
    return RectAt(first.left + static_cast<float>(index) * (second.left - first.left), first.top, size, size);
}

}  // namespace

// What it tells

EquipHoles HolesOf(const CGoods& item)
{
    // Filled holes are opened first, then empty ones are added until the item's own count is
    // reached.
    EquipHoles holes;
    int open = 0;
    for (int i = 0; i < kGemHolesShown; ++i) {
        // Counts on EGP_HOLE_GEM_1 and the five properties after it having consecutive values.
        const auto hole = static_cast<EGoodProperty>(EGP_HOLE_GEM_1 + i);
        if (item.getEGP(hole) == 0)
            continue;
        holes[i] = {true, GetGoodsInfo(GemInHole(item, hole))};
        ++open;
    }
    // Limited to six while still unsigned, so a large value can't turn negative in the cast. With
    // a gem in the third hole only and a count of 3, the loop below opens the first and the
    // second. If more holes are filled than the count says, it opens none and the filled ones stay
    // open.
    const int wanted = static_cast<int>(std::min(item.getEGP(EGP_HOLE_NUM), unsigned{kGemHolesShown}));
    for (int i = 0; i < kGemHolesShown && open < wanted; ++i) {
        // exchange returns the former state, so a hole that a gem has already opened isn't counted
        // twice.
        if (!std::exchange(holes[i].isOpen, true))
            ++open;
    }
    // The gem is looked up even if this hole is closed; DrawHoles asks isOpen first.
    holes[kGemHolesShown] = {item.checkEGP(EGP_HOLE_WEAPEAN),
                             GetGoodsInfo(GemInHole(item, EGP_HOLE_WEAPEAN))};
    return holes;
}

EquipDesc::EquipDesc(const CGoods& item)
    : Equip(item),
      uuid(item.GetUUID()),
      name(GetStringByID(static_cast<int>(item.GetGoodsNameID()))),
      nameColour(GetGoodNameColorByPinzhi(static_cast<int>(item.getEGP(EGP_PINZHI)))),
      grade(GetGoodsQualityNameAndColorByQuality(static_cast<int>(item.getEGP(EGP_QUALITY)))),
      levelLimit(static_cast<int>(item.getEGP(EGP_LEVELLIMIT))),
      occupation(static_cast<int>(item.getEGP(EGP_OCC))),
      power(static_cast<int>(item.GetGoodsPower())),
      holes(HolesOf(item))
{
    // Positions 1 to 4 show the six gem holes only; any other position, 0 included, shows the
    // crystal's hole as well.
    const unsigned slot = item.getEGP(EGP_EQUIPPOS);
    holesShown = slot >= 1 && slot <= 4 ? kGemHolesShown : static_cast<int>(holes.size());
}

std::string EquipDesc::GetOccupationName() const
{
    return occupation < 1 ? GetStringByID(kAnyOccupation) : GetRoleOccName(GetModelInfo(occupation), 0);
}

bool EquipDesc::IsForHisOccupation() const
{
    return occupation < 1 || Me().GetOcupation() == occupation;
}

bool EquipDesc::IsForHisLevel() const
{
    return Me().GetRoleLevel() >= levelLimit;
}

void EquipPanel::Place(unsigned first, const EquipPanelLook& look)
{
    // Must come before Set from an item, which takes the style and the width of the lines from
    // what is stored here.
    m_first = first;
    m_look = look;
    m_text.Place(first + TEXT, look.lines, look.margin);
    for (ga::ui::Effect& sparkle : m_sparkles)
        sparkle.Load("particles_effect/baoshishanshuo_3.plist");
}

void EquipPanel::Set(const CGoods& item, EquipPlace place, const std::optional<MainValues>& recommended)
{
    using enum DescSection;
    const auto describe = [&](std::initializer_list<DescSection> sections) {
        return DescribeItem(item, sections, m_look.lines, GetTextWidth(), {.recommended = recommended});
    };
    // Only Crystal and Extra trade places between the two looks.
    Set(EquipDesc(item),
        m_look.hasCrystalFirst ? describe({Base, Stars, Gems, Crystal, Extra, Story})
                               : describe({Base, Stars, Gems, Extra, Crystal, Story}),
        place);
}

void EquipPanel::Set(EquipDesc desc, DescLines lines, EquipPlace place)
{
    // Also the way in for callers with lines of their own, who can lay them out by GetStyle and
    // GetTextWidth first. Both arguments are moved from.
    m_isSet = true;
    m_desc = std::move(desc);
    m_place = place;
    m_text.Set(std::move(lines));
}

// Drawing

void DrawStarRow(const RECTF& first, const RECTF& second, int stars)
{
    // The row shows the count and the icon within the tier, not the total that was passed.
    const StarTier tier(stars);
    DrawStars(inRow(first, second, 0), second.left - first.left, tier.count, 10, tier.icon);
}

void DrawHoleFrames(const RECTF& first, const RECTF& second, int count, unsigned icon)
{
    for (int i = 0; i < count; ++i)
        DrawIcon(inRow(first, second, i), 0, icon);
}

void DrawHoles(const RECTF& first, const RECTF& second, const EquipHoles& holes, int count)
{
    // A closed hole gets a mark slightly smaller than its place, and a filled one its gem. An
    // open, empty hole draws nothing, so the frame from DrawHoleFrames shows through. The count
    // must not exceed the seven entries of the array.
    for (int i = 0; i < count; ++i) {
        const RECTF place = inRow(first, second, i);
        if (!holes[i].isOpen)
            DrawIcon(Grow(place, -3), 5, 1);
        else if (holes[i].gem)
            DrawIcon(place, holes[i].gem.imageSet, holes[i].gem.icon);
    }
}

void EquipPanel::write(std::string_view text, unsigned control, unsigned colour, float scale) const
{
    DrawText(text, at(control).left, at(control).top, {.colour = colour, .scale = scale});
}

void EquipPanel::Draw()
{
    if (!*this)
        return;
    DrawPanel(at(FRAME), m_look.frame);
    DrawPanel(at(HEAD), m_look.head);
    DrawPanel(at(STARS_FRAME), "StaticNormal5");
    DrawPanel(at(TEXT_FRAME), "StaticNormal5");
    DrawIcon(at(NAME), 10, 36);
    drawGoods();

    DrawStarRow(at(FIRST_STAR), at(SECOND_STAR), m_desc.stars);
    DrawHoleFrames(at(FIRST_HOLE_FRAME), at(SECOND_HOLE_FRAME), m_desc.holesShown, m_look.holeFrame);
    DrawHoles(at(FIRST_HOLE), at(SECOND_HOLE), m_desc.holes, m_desc.holesShown);
    if (m_place != EquipPlace::Elsewhere)
        DrawIcon(at(PLACE_TAG), 0, m_place == EquipPlace::Worn ? 57 : 58);
    if (m_desc.hasPower) {
        const RECTF& digits = at(POWER);
        // Measured to keep the proportions of the digits at the control's height: 20 by 40 drawn
        // 30 high becomes 15 wide. A height of 0 gives a width of 0 instead of a division by zero.
        const RECTF own = IconIn(digits, 5, 50);
        DrawIcon(at(m_look.isCompact ? COMPACT_POWER_LABEL : POWER_LABEL), 25, 69);
        DrawDigits(m_desc.power, RectAt(digits.left, digits.top,
                                        own.Height() > 0 ? own.Width() * digits.Height() / own.Height() : 0,
                                        digits.Height()));
    }

    const std::string name = m_desc.level > 0 ? formatText("%s +%d", m_desc.name, m_desc.level) : m_desc.name;
    DrawText(name, at(NAME), {.colour = m_desc.nameColour, .scale = 0.9f});
    // The compact look repeats the whole name, level included, at LEVEL; the other look puts only
    // the level there, and nothing for level 0.
    if (m_look.isCompact) {
        DrawText(name, at(LEVEL), {.colour = kWhite, .scale = 0.7f, .outline = 0xFF040000});
        drawCompactFacts();
    } else {
        if (m_desc.level > 0)
            DrawText(formatText("+%d", m_desc.level), at(LEVEL),
                     {.colour = m_desc.nameColour, .scale = 0.7f, .outline = 0xFF040000});
        drawFacts();
    }
    m_text.Draw();
}

void EquipPanel::drawGoods()
{
    // The backdrop lies under the goods cell in the full look, but under ICON in the compact one,
    // where ICON gets no picture of its own.
    DrawIcon(at(m_look.isCompact ? ICON : CELL), 0, 83);
    DrawGoods(static_cast<const GoodsInfo&>(m_desc), at(CELL));
    if (!m_look.isCompact)
        DrawIcon(at(ICON), m_desc.imageSet, m_desc.icon);

    // Returns its condition, so that the star's icon and its sparkle can share one test.
    const auto sparkle = [&](bool has, int index, unsigned control) {
        if (has)
            m_sparkles[index].DrawAt({at(control).right - kSparkleInset, at(control).bottom - kSparkleInset});
        return has;
    };
    // The crystal is left out, so a crystal alone makes nothing sparkle. The icon at GEM depends
    // on the piece's own gem field, not on these holes.
    const auto gemHoles = std::span(m_desc.holes).first(kGemHolesShown);
    sparkle(std::ranges::any_of(gemHoles, [](const EquipHole& hole) { return bool(hole.gem); }), 0, GEM);
    if (m_desc.gem)
        DrawIcon(at(GEM), m_desc.gem.imageSet, m_desc.gem.icon);
    if (sparkle(m_desc.stars > 0, 1, STAR))
        DrawIcon(at(STAR), 0, StarTier(m_desc.stars).icon);
    sparkle(m_desc.level > 0, 2, LEVEL);
}

void EquipPanel::drawFacts() const
{
    write(GetStringByID(kGrade), GRADE_LABEL, kBlueText, 1);
    write(m_desc.grade.name, GRADE, m_desc.grade.colour, 1);
    write(GetStringByID(kLevelLimit), LIMIT_LABEL, kBlueText, 1);
    write(std::to_string(m_desc.levelLimit), LIMIT, m_desc.IsForHisLevel() ? kPlainFact : 0xFFFF0000, 1);
    // The occupation has one control for its height only; its two columns are borrowed from the
    // level limit above it.
    const float y = at(LAST_FACT).top;
    DrawText(GetStringByID(kOccupation), at(LIMIT_LABEL).left, y, {.colour = kBlueText});
    DrawText(m_desc.GetOccupationName(), at(LIMIT).left, y,
             {.colour = m_desc.IsForHisOccupation() ? kPlainFact : 0xFFFF0000});
}

void EquipPanel::drawCompactFacts() const
{
    constexpr unsigned kUnmet = 0xFFDF0000;
    write(GetStringByID(kGrade), GRADE_LABEL, kBlueText, 0.9f);
    write(m_desc.grade.name, GRADE, m_desc.grade.colour, 0.9f);
    // An unmet limit colours the label as well as the number here, while drawFacts colours the
    // number alone.
    const TextStyle limit = {.colour = m_desc.IsForHisLevel() ? kBlueText : kUnmet, .scale = 0.9f};
    const char* label = GetStringByID(kLevelLimit);
    write(label, LIMIT_LABEL, limit.colour, limit.scale);
    // The number follows the measured label, so a translation of any length fits: a label at 200
    // that is 80 wide puts it at 290. The width must be measured in the style that draws the
    // label.
    DrawText(std::to_string(m_desc.levelLimit), at(LIMIT_LABEL).left + TextWidth(label, limit) + 10,
             at(LIMIT_LABEL).top, limit);
    // LIMIT is free for the occupation, since the level's number stands beside its label.
    write(formatText(kForOccupation, m_desc.GetOccupationName()), LIMIT,
          m_desc.IsForHisOccupation() ? kBlueText : kUnmet, 0.9f);
    const StarTier tier(m_desc.stars);
    write(formatText(kStars, tier.tier, tier.count), LAST_FACT, 0xFFFFDE00, 1);
}
