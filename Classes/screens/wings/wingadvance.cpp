/*
 * Lists the advances with the wings that each needs, beside the sum of what the player's wings and
 * advances give. Open computes the totals once and has SortAdvance fill the list with ids; the
 * drawing looks these up in the wing book and compares the needs with the player's levels anew
 * each time. Touch areas are set up while drawing, and m_detail decides which of them exist: while
 * details are open, the rows and the sorting box take no touches. The details show either an
 * advance or a wing, and lead on to CWingInfo or to where the next level is to be had.
 */
#include "Classes/screens/wings/wingadvance.h"

#include <algorithm>

#include "Classes/openers/interface.h"
#include "Classes/screens/wings/wing_texts.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    HELP = 1008,
    FIRST_COIN = 1009,
    CAPTION = 1015,
    EMBLEM = 10010,
    CLOSE = 10011,
    TOTAL_PANEL = 20005,
    POWER_DIGIT = 20006,
    WINGS = 20007,
    TOTAL_PLATE = 20008,
    TOTAL_TITLE = 20009,
    TOTALS = 20010,
    TOTAL_LABEL = 20011,
    TOTAL_VALUE = 20012,
    TOTAL_STRIPE = 20013,
    TOTAL_PITCH = 20014,
    POWER = 600013,
    PANEL = 30010,
    LIST = 30011,
    PITCH = 30012,
    ROW = 30013,
    ROW_GROUND = 30014,
    LINK = 30015,
    WING = 30016,
    WING_PITCH = 30017,
    WING_LEVEL = 30019,
    ADVANCE = 30020,
    FRAME = 30021,
    SORT = 30022,
    SORT_LABEL = 30023,
    TITLE = 600015,
    DETAIL_FRAME = 50010,
    DETAIL_PANEL = 50011,
    CLOSE_DETAIL = 50012,
    DETAILS = 50013,
    DETAIL_LABEL = 50014,
    DETAIL_VALUE = 50015,
    DETAIL_DIVIDER = 50016,
    DETAIL_PITCH = 50017,
    DETAIL_TITLE = 50018,
    FIRST_NEED = 50019,
    FIRST_NEED_TEXT = 600016,
    SEEK = 600010,
    CONDITION = 600011,
};

enum Text {
    kCaption = 41028,
    kLevelLacks = 121030,
    kLevelReached = 121031,
    kTotal = 121032,
    kSort = 121033,
    kWings = 121070,
    kDetail = 121071,
    kNeedLacks = 121072,
    kNeedReached = 121073,
    kTitle = 121159,
    kHelp = 160028,
};

constexpr int kStripes = 7;
constexpr float kHeldGrowth = 5;
// Its text style also serves the lines drawn on or beside the buttons, so a change here reaches
// the needs and the condition alike.
constexpr ButtonLook kNeedButton = {.imageSet = 15, .icon = 14, .text = {.scale = 0.8f, .hasTags = true}};
constexpr TextStyle kLineText = {.colour = 0xFFCCC3BA, .scale = 0.9f, .align = Align::Left, .hasTags = true};

constexpr Dress kDress[] = {
    dress::Frame(TOTAL_PANEL, "DialogNormal3"), dress::Icon(TOTAL_PLATE, 10, 36),
    dress::Text(TOTAL_TITLE, kTotal),           dress::Icon(POWER, 25, 69),
    dress::Frame(TOTALS, "StaticNormal3"),      dress::Frame(PANEL, "StaticNormal3"),
};

// Which of the wings that it names the player has as far as it takes.
struct Need {
    int wing;
    int level;
    // The level that he has now, 0 for a wing that he hasn't opened.
    int has;
    bool isMet() const { return has >= level; }
};
std::vector<Need> needsOf(const tagWingAdvanceNode& advance, const CPlayer& player)
{
    std::vector<Need> needs;
    // The first id of 0 ends the list, even if more places follow. Ids and levels are read by the
    // same index, so wingLevel must reach at least as far as the ids in use.
    for (size_t i = 0; i < advance.wingId.size() && advance.wingId[i] != 0; ++i)
        needs.push_back({advance.wingId[i], advance.wingLevel[i],
                         WingLevelOf(*player.GetAllWingInfo(), advance.wingId[i])});
    return needs;
}

// Null for an id that the table lacks.
const tagWingAdvanceNode* findAdvance(int id)
{
    const auto& advances = GetWingBook().advances();
    const auto found = advances.find(id);
    return found == advances.end() ? nullptr : &found->second;
}

// Returns a copy, and an empty node for an id that the table lacks, so callers can draw without a
// check.
tagWingListNode findWing(int id)
{
    const auto& wings = GetWingBook().wings();
    const auto found = wings.find(id);
    return found == wings.end() ? tagWingListNode() : found->second;
}

}  // namespace

void CWingAdvance::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = CAPTION,
             .titleText = kCaption,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseBoxes(FIRST_COIN)});
    Wear(kDress);
    SetText(WINGS, GetStringByID(kWings));
    OnClose(CLOSE, kNoSound);
    // With 0 CWingInfo picks the wing itself: the one he wears, or else the first.
    OnClick(WINGS, kNoSound, [this] { goToWing(0); });
    OnClick(CLOSE_DETAIL, kNoSound, [this] { closeDetail(); });

    // The three lists differ only in their area, row and pitch. The row is spanned around the
    // parts drawn in it, so a new part must be added to its RectAround as well.
    const auto place = [this](KineticList& list, unsigned area, const RECTF& row, unsigned pitch) {
        list.Place(
            RectOf(area), row,
            {.pitch = RectOf(pitch).Height(), .rowsInSight = ListShape::kToTheEdge, .swing = kNoSwing});
    };
    place(m_totals, TOTALS, RectAround({TOTAL_LABEL, TOTAL_VALUE}), TOTAL_PITCH);
    place(m_advances, LIST, RectAround({ROW, ROW_GROUND, WING, WING_LEVEL, ADVANCE}), PITCH);
    place(m_details, DETAILS, RectAround({DETAIL_LABEL, DETAIL_VALUE, DETAIL_DIVIDER}), DETAIL_PITCH);
}

void CWingAdvance::Open()
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Each opening starts alike: no details, ordered by id, lists put back. The flag and the order
    // must be reset together, or the tick in the sorting box would contradict the list.
    closeDetail();
    m_isSorted = false;
    SortAdvance(false);
    m_advances.Reset();
    // Summed up here and not again while the page is open; a later change to his wings shows at
    // the next opening.
    m_totals.Set(linesOf(WingBook::ComputeAllAttributeValue(*player->GetAllWingInfo(),
                                                            player->GetAllWingAdvance()->wingAdvance)));
    m_totals.Reset();
    BeginPopup();
}

// Those that lack the same keep the order in which these exchanges leave them.
void CWingAdvance::SortAdvance(bool byLack)
{
    std::vector<int> order, lacks;
    for (const auto& [id, advance] : GetWingBook().advances()) {
        order.push_back(id);
        lacks.push_back(0);
        // Adds up the missing levels over the needs. If an advance takes levels 5 and 3 and he has
        // 2 and 4, it lacks 3 + 0 = 3; the max keeps a surplus in one wing from making up for
        // another.
        for (const Need& need : needsOf(advance, Me()))
            lacks.back() += std::max(need.level - need.has, 0);
    }
    // Both vectors are swapped in step, so that lacks[i] stays with order[i]. Equal ones may
    // change places: a, b and c lacking 2, 2 and 1 end up as c, b, a, since c trades places with
    // a. Without `byLack` the loop doesn't run and the order of the table stands.
    for (size_t i = 0; byLack && i < order.size(); ++i) {
        for (size_t j = i + 1; j < order.size(); ++j) {
            if (lacks[j] < lacks[i]) {
                std::swap(lacks[i], lacks[j]);
                std::swap(order[i], order[j]);
            }
        }
    }
    m_advances.Set(std::move(order));
}

std::vector<CWingAdvance::Line> CWingAdvance::linesOf(const WingValues& values)
{
    std::vector<Line> lines;
    for (int i = 0; i < kWingAttributes; ++i) {
        // Zeros are left out, so the index of a line isn't the number of its attribute. From the
        // penetration on a value is a rate: 1250 becomes 12.50%.
        if (values[i] != 0)
            lines.push_back({WingLabel(i, false, true),
                             i < kWingPenetrate
                                 ? std::to_string(values[i])
                                 : formatText("%0.2f%%", static_cast<float>(values[i]) / 100)});
    }
    return lines;
}

// Details

void CWingAdvance::openDetail(Detail kind, int id)
{
    m_detail = kind;
    m_detailId = id;
    const tagWingAdvanceNode* advance = findAdvance(id);
    // For a wing the lines are what it gives at his present level, without what counts at the top
    // only. An advance that the table lacks falls back to empty values.
    m_details.Set(linesOf(kind == Detail::Wing ? CurrentWingLevel(Me(), id).attr
                          : advance            ? advance->attr
                                               : WingValues()));
    m_details.Reset();
    // The closing area exists only along with the details, and openDetail and closeDetail keep it
    // in step with m_detail.
    Show(CLOSE_DETAIL, true);
}

void CWingAdvance::closeDetail()
{
    m_detail = Detail::None;
    Show(CLOSE_DETAIL, false);
}

void CWingAdvance::goToWing(int wing)
{
    // Closes this page first, so that the two don't lie on top of each other.
    Close();
    OpenPage<CWingInfo>(wing);
}

// Drawing

void CWingAdvance::DrawUnder()
{
    DrawLeft();
    DrawMid();
    // Comes last so that the panel covers the lists.
    if (m_detail != Detail::None)
        drawDetail();
}

void CWingAdvance::DrawLeft()
{
    DrawDigits(Me().GetVarInt("WING_ALL_POWER"), RectOf(POWER_DIGIT), {.step = 1});
    {
        const Clip clip = m_totals.Show();
        const RECTF& stripe = RectOf(TOTAL_STRIPE);
        // Stripes lie two heights apart, under every second line: with a height of 20 at 0, -40,
        // -80 and so on. They go through Scrolled to move along with the totals, and the clip cuts
        // off those that leave the window.
        for (int i = 0; i < kStripes; ++i)
            DrawIcon(m_totals.Scrolled(Moved(stripe, 0, -2 * stripe.Height() * static_cast<float>(i))), 0,
                     68);
    }
    m_totals.Draw([](const Line& line, const ListCell& row) {
        DrawText(line.label, row[TOTAL_LABEL], kLineText);
        DrawText(line.value, row[TOTAL_VALUE], kLineText);
    });
}

void CWingAdvance::DrawMid()
{
    const auto& active = Me().GetAllWingAdvance()->wingAdvance;
    m_advances.Draw([&](int listed, const ListCell& row) {
        // Dereferenced without a check because SortAdvance, which alone fills the list, takes the
        // ids from this same table.
        const tagWingAdvanceNode& advance = *findAdvance(listed);
        DrawIcon(row[ROW], 14, 16);
        DrawIcon(row[ROW_GROUND], 0, 202);
        drawWings(row, advance);
        // The test of m_detail must come first: it keeps Touchable from being called at all while
        // details are open. The id is captured by value, as the handler may run after this drawing
        // has ended.
        const bool isHeld = m_detail == Detail::None && Touchable(row[ADVANCE], [this, id = advance.id] {
                                openDetail(Detail::Advance, id);
                            });
        DrawIcon(Grow(row[ADVANCE], isHeld ? kHeldGrowth : 0), static_cast<unsigned>(advance.imageSet),
                 static_cast<unsigned>(advance.iconId), kWhite, !active.contains(advance.id));
    });
    DrawPanel(RectOf(FRAME), "StaticNormal6");
    DrawText(kTitle, RectOf(TITLE), {.colour = 0xFFC0EFFF});
    DrawIcon(RectOf(SORT), 0, 61);
    if (m_isSorted)
        DrawIcon(RectOf(SORT), 3, 11);
    DrawText(kSort, RectOf(SORT_LABEL), kLineText);
    if (m_detail == Detail::None) {
        Touchable(RectOf(SORT), [this] {
            // The flag is turned over before the sorting, which then follows the new state; the
            // list is rebuilt only here and at the opening.
            m_isSorted = !m_isSorted;
            SortAdvance(m_isSorted);
        });
    }
}

void CWingAdvance::drawWings(const ListCell& row, const tagWingAdvanceNode& advance)
{
    const float pitch = RectOf(WING_PITCH).Width();
    const std::vector<Need> needs = needsOf(advance, Me());
    for (size_t i = 0; i < needs.size(); ++i) {
        const Need& need = needs[i];
        const float along = pitch * static_cast<float>(i);
        // A link stands before the second and later wings, and shows when the wings on both its
        // sides are far enough. If the first two of three are met and the last isn't, there is one
        // link, a single pitch along.
        if (i > 0 && need.isMet() && needs[i - 1].isMet())
            DrawIcon(Moved(row[LINK], along, 0), 3, 18);
        const RECTF cell = Moved(row[WING], along, 0);
        const bool isHeld = m_detail == Detail::None &&
                            Touchable(cell, [this, wing = need.wing] { openDetail(Detail::Wing, wing); });
        const tagWingListNode wing = findWing(need.wing);
        DrawIcon(Grow(cell, isHeld ? kHeldGrowth : 0), static_cast<unsigned>(wing.imageSet),
                 static_cast<unsigned>(wing.imageId), kWhite, !need.isMet());
        DrawText(formatText(need.isMet() ? kLevelReached : kLevelLacks, need.level),
                 Moved(row[WING_LEVEL], along, 0), {.scale = 0.8f, .outline = kBlack, .hasTags = true});
    }
    // The last link leads from the wings to the advance: with three wings, all met, it lies three
    // pitches along, after those at one and two. The test for emptiness is needed because all_of
    // is true of no needs.
    if (!needs.empty() && std::ranges::all_of(needs, &Need::isMet))
        DrawIcon(Moved(row[LINK], pitch * static_cast<float>(needs.size()), 0), 3, 18);
}

void CWingAdvance::drawDetail()
{
    Cover(RectOf(DETAIL_FRAME));
    DrawPanel(RectOf(DETAIL_FRAME), "DialogNormal3");
    DrawPanel(RectOf(DETAIL_PANEL), "StaticNormal3");
    m_details.Draw([](const Line& line, const ListCell& row) {
        const TextStyle style = {.align = Align::Left, .outline = kBlack, .hasTags = true};
        DrawText(line.label, row[DETAIL_LABEL], style);
        DrawText(line.value, row[DETAIL_VALUE], style);
        const RECTF divider = row[DETAIL_DIVIDER];
        DrawDivider(RectAt(divider.left, divider.top, divider.Width(), 2), 0xFF201913, 0xFF4E473D);
    });
    DrawText(kDetail, RectOf(DETAIL_TITLE));
    // drawDetail runs only while something is open, so what isn't an advance is a wing here.
    if (m_detail == Detail::Advance)
        DrawInfo();
    else
        DrawWingInfo();
}

void CWingAdvance::DrawInfo()
{
    const tagWingAdvanceNode* advance = findAdvance(m_detailId);
    if (!advance)
        return;
    const std::vector<Need> needs = needsOf(*advance, Me());
    for (unsigned i = 0; i < needs.size(); ++i) {
        const Need& need = needs[i];
        // Buttons and texts are found by counting on from the first id: three needs use 50019 to
        // 50021 and 600016 to 600018. The layout has to have a box for as many needs as an advance
        // can name.
        const RECTF& button = RectOf(FIRST_NEED + i);
        const bool isHeld = Touchable(button, [this, wing = need.wing] { goToWing(wing); });
        DrawButton(button, kNeedButton, isHeld ? ButtonState::Held : ButtonState::Normal);
        DrawText(formatText(need.isMet() ? kNeedReached : kNeedLacks,
                            GetStringByID(findWing(need.wing).nameId), need.has),
                 RectOf(FIRST_NEED_TEXT + i), kNeedButton.text);
    }
}

void CWingAdvance::DrawWingInfo()
{
    const CPlayer& player = Me();
    const RECTF& button = RectOf(SEEK);
    // At the top level there is nothing more to seek, so the button is drawn but gets no touch
    // area. The shops are opened without guides from here, unlike from CWingInfo.
    const bool isHeld = WingLevelOf(*player.GetAllWingInfo(), m_detailId) < WingBook::kTopLevel &&
                        Touchable(button, [wing = m_detailId] { SeekForWing(wing, false); });
    DrawButton(button, kNeedButton, isHeld ? ButtonState::Held : ButtonState::Normal);
    DrawText(GetWingBook().ConditionLine(player, m_detailId), RectOf(CONDITION), kNeedButton.text);
}
