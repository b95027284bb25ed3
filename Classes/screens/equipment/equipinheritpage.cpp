/*
 * Compares the worn piece with the one that is to take its place, the new one shown as it would be
 * with the levels, stars and gems of the old, and lets the player pass these on or wear the new
 * one without asking for that. Open finds the worn piece by the slot of the new one and refuses if
 * nothing would carry over. Otherwise fill takes a snapshot of both into two columns, which the
 * drawing methods read from then on. A table of control ids for either side lets the same code lay
 * out and draw both.
 */
#include "Classes/screens/equipment/equipinheritpage.h"

#include <algorithm>

#include "Classes/openers/notices.h"
#include "Classes/screens/bag/goods_actions.h"
#include "Classes/screens/equipment/equip_actions.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/gear/upgrade_cost.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    FRAME = 1000,
    PANEL = 2000,
    SECOND_PANEL = 3000,
    WEAR = 4000,
    INHERIT = 4001,
    INNER = 5000,
    CLOSE = 10000
};

enum Text {
    kStars = 30341,
    kNothingFits = 30807,
    kStarsDontFit = 30808,
    kLevelDoesntFit = 30809,
    kGrade = 41073,
    kLevelLimit = 41074,
    kOccupation = 41075,
};

// Indices 0 to 5 are ordinary holes; the last, 6, is kept for the crystal.
constexpr int kSockets = 7;
constexpr Pulse kPulse = {105, 255, 350};
constexpr unsigned kChanged = 0xFF00FE00;
constexpr unsigned kFact = 0xFFCCC3BA;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(FRAME, "DialogNormal3"),
    dress::Frame(INNER, "StaticNormal3"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(SECOND_PANEL, "StaticNormal8"),
};

// One of an unknown quality has none here.
EquipDesc describe(const CGoods& piece)
{
    // Qualities 1 to 5 keep the grade that EquipDesc found; with 0 or 6 it is emptied, so that
    // draw has no grade to tell.
    constexpr unsigned kQualities = 5;
    EquipDesc described(piece);
    if (const auto quality = piece.getEGP(EGP_QUALITY); quality < 1 || quality > kQualities)
        described.grade = {};
    return described;
}

// The holes of the new piece, with the gems of the worn one as far as they find a place.
EquipHoles inheritedHoles(const EquipHoles& worn, const CGoods& piece, int level)
{
    constexpr int kCrystal = kSockets - 1;
    // The piece's own holes and those that the level opens, but at most six, so that the loop
    // can't reach the crystal's place. With 2 of its own and 3 opened there are 5; with 5 and 3
    // the sum of 8 is cut to 6.
    const int count = static_cast<int>(
        std::min(int64_t{piece.getEGP(EGP_HOLE_NUM)} + CountHolesOpenedBy(level), int64_t{kCrystal}));
    EquipHoles holes;
    // Gems keep their index. One of the worn piece that sits beyond the count is not shown.
    for (int i = 0; i < count; ++i)
        holes[i] = {true, worn[i].gem};
    // The crystal's hole depends on the new piece alone, not on the level or on the count above.
    if (piece.checkEGP(EGP_HOLE_WEAPEAN))
        holes[kCrystal] = {true, worn[kCrystal].gem};
    return holes;
}

}  // namespace

constexpr CEquipInheritPage::Side CEquipInheritPage::kWornSide = {
    .name = 1100,
    .cell = 1103,
    .powerLabel = 1101,
    .power = 2001,
    .facts = {2003, 2005, 2007},
    .lines = 1203,
    .scrollbar = 1303,
    .starPanel = 1500,
    .starText = 1501,
    .stars = 1502,
    .gemPanel = 1010,
    .firstSocket = 1011,
    .firstGem = 1013,
};
constexpr CEquipInheritPage::Side CEquipInheritPage::kNewSide = {
    .name = 2100,
    .cell = 2103,
    .powerLabel = 2101,
    .power = 2002,
    .facts = {2009, 2011, 2013},
    .lines = 2203,
    .scrollbar = 2303,
    .starPanel = 2500,
    .starText = 2501,
    .stars = 2502,
    .gemPanel = 1020,
    .firstSocket = 1021,
    .firstGem = 1023,
};

void CEquipInheritPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({FRAME, PANEL, INNER, kWornSide.name, kWornSide.lines, kNewSide.name, kNewSide.lines});
    // What other layouts may have of an earlier form of the page.
    for (const unsigned unused : {1200, 1201, 1202, 1300, 1301, 1302, 2200, 2201, 2202, 2300, 2301, 2302})
        Show(unused, false);
    for (auto [column, side] : {std::pair{&m_worn, &kWornSide}, {&m_new, &kNewSide}}) {
        column->lines.Place(side->lines, kInheritDesc);
        column->lines.Drive(side->scrollbar, true);
        Show(side->starText, true);
    }
    OnClose(CLOSE);
    OnClick(WEAR, [this] {
        TrueTakeUpEquip(m_new.piece.uuid);
        Close();
    });
    OnClick(INHERIT, [this] {
        Me().InheritPage(m_worn.piece.uuid.c_str(), m_new.piece.uuid.c_str());
        Close();
    });
}

bool CEquipInheritPage::Open(const std::string& uuid)
{
    const CGoods* piece = FindMyGoods(uuid);
    // The new piece's slot tells which worn one it competes with. With the slot empty, or the uuid
    // unknown, there is nothing to compare and Open returns false without a notice.
    const CGoods* worn = piece ? Me().GetGoodsByPosInEquip(piece->getEGP(EGP_EQUIPPOS)) : nullptr;
    if (!worn)
        return false;
    const auto [levels, stars] = CalculateLastUp(*worn, *piece);
    const bool hasGems =
        std::ranges::any_of(kGemHoles, [&](EGoodProperty hole) { return worn->getEGP(hole) != 0; });
    if (levels == 0 && stars == 0 && !hasGems) {
        // The worn piece may have something of which nothing would arrive on the new one. Then the
        // player is told what: a worn +3 without stars gives kLevelDoesntFit. With neither levels
        // nor stars there is no notice.
        const bool hasLevel = worn->GetGoodsLevel() > 0, hasStars = worn->getEGP(EGP_EUIP_STAR) > 0;
        if (hasLevel || hasStars)
            TNotify(hasLevel && hasStars ? kNothingFits : hasLevel ? kLevelDoesntFit : kStarsDontFit);
        return false;
    }
    fill(*worn, *piece, levels, stars);
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
    return true;
}

// Takes the worn piece first, since the new one's holes are worked out from its gems. Levels and
// stars are written into the page's own description; the goods themselves stay as they are until
// the player chooses.
void CEquipInheritPage::fill(const CGoods& worn, const CGoods& piece, int levels, int stars)
{
    using enum DescSection;
    m_worn.piece = describe(worn);
    m_worn.lines.Set(DescribeItem(worn, {Base, Extra, Stars}, kInheritDesc, m_worn.lines.GetWidth()));

    m_new.piece = describe(piece);
    m_new.piece.level = levels;
    m_new.piece.stars = stars;
    m_new.piece.holes = inheritedHoles(m_worn.piece.holes, piece, levels);
    m_new.lines.Set(DescribeItem(piece, {Base, Extra, Stars}, kInheritDesc, m_new.lines.GetWidth(),
                                 {.level = levels, .stars = stars}));

    for (const auto& [column, side] : {std::pair{&m_worn, &kWornSide}, {&m_new, &kNewSide}}) {
        const StarTier tier(column->piece.stars);
        SetText(side->starText, formatText(kStars, tier.tier, tier.count), 0xFFFFDE00);
    }
}

void CEquipInheritPage::Update()
{
    // Both uuids are needed by the buttons, so the page must not outlive either piece.
    if (!FindMyGoods(m_worn.piece.uuid) || !FindMyGoods(m_new.piece.uuid))
        Close();
}

void CEquipInheritPage::DrawUnder()
{
    for (const Side* side : {&kWornSide, &kNewSide}) {
        DrawPanel(RectOf(side->starPanel), "StaticNormal5");
        DrawIcon(RectOf(side->name), 10, 36);
    }
}

void CEquipInheritPage::DrawOver()
{
    for (const Side* side : {&kWornSide, &kNewSide})
        DrawPanel(RectOf(side->gemPanel), "StaticNormal5");
    draw(m_worn, kWornSide, false);
    draw(m_new, kNewSide, true);
}

void CEquipInheritPage::draw(Column& column, const Side& side, bool isChanged)
{
    const EquipDesc& piece = column.piece;
    const unsigned changed = isChanged ? kPulse.Tint(kChanged) : 0;
    const std::string level = piece.level > 0 ? formatText("+%d", piece.level) : "";
    DrawRun({{piece.name}, {.text = level, .colour = isChanged ? changed : 0xFFCBBEAA}}, RectOf(side.name),
            {.colour = piece.nameColour, .scale = 0.9f});
    DrawGoods(static_cast<const GoodsInfo&>(piece), RectOf(side.cell));
    DrawIcon(RectOf(side.powerLabel), 25, 69);
    DrawDigits(piece.power, RectOf(side.power), {.step = 1});

    const TextStyle style = {.colour = kWhite, .scale = 0.9f, .align = Align::Left};
    const auto tell = [&](unsigned control, int caption, std::string_view value, unsigned colour) {
        DrawText(caption, RectOf(control), style);
        DrawText(value, RectOf(control + 1), style.Coloured(colour));
    };
    tell(side.facts[0], kGrade, piece.grade.name, piece.grade.colour);
    tell(side.facts[1], kLevelLimit, std::to_string(piece.levelLimit), kFact);
    tell(side.facts[2], kOccupation, piece.GetOccupationName(),
         piece.IsForHisOccupation() ? kFact : 0xFFFF0000);

    const StarTier tier(piece.stars);
    const RECTF& stars = RectOf(side.stars);
    // Ten stars share the width: 300 gives squares of 30. The first tier.count are filled, the
    // rest drawn as kEmptyStar.
    const float size = stars.Width() / 10;
    DrawStars(RectAt(stars.left, stars.top, size, size), size, tier.count, 10, tier.icon, kEmptyStar,
              isChanged ? kPulse.Tint() : kWhite);
    column.lines.Draw(changed);

    const RECTF& socket = RectOf(side.firstSocket);
    const RECTF& secondSocket = RectOf(side.firstSocket + 1);
    DrawHoleFrames(socket, secondSocket, kSockets, 28);
    for (int i = 0; isChanged && i < kSockets; ++i) {
        // The distance between the first two sockets is the pitch for the rest: with lefts of 10
        // and 50 the third lies at 90.
        const float x = socket.left + static_cast<float>(i) * (secondSocket.left - socket.left);
        if (piece.holes[i].gem)
            m_glow.Draw(RectAt(x, socket.top, socket.Width() / 2, socket.Width() / 2));
    }
    // Drawn after the glow, so that the gems lie over it.
    DrawHoles(RectOf(side.firstGem), RectOf(side.firstGem + 1), piece.holes, kSockets);
}
