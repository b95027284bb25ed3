/*
 * Sets two players side by side in one of four views and marks who is ahead. Open copies what it
 * needs from both into two Side records, and drawing takes the players' data from these alone, so
 * neither player has to stay alive or unchanged while the page is up. Most places are laid out for
 * the left side; shifts measured between controls carry them over to the right one. The view picks
 * the reader, the row height and what is drawn, so it has to be settled before anything else.
 */
#include "Classes/screens/bag/propertycontrastpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/occupations.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1000,
    PORTRAIT_FRAME = 1001,
    PORTRAIT = 2000,
    OTHER_PORTRAIT = 2001,
    ARROW = 2002,
    NAME_PLATE = 3000,
    COLUMN = 3001,
    LIST_FRAME = 4001,
    ITEM_GROUND = 4002,
    STRIPE = 4003,
    FIRST_POWER_LABEL = 4004,
    FIRST_POWER = 4006,
    NAME = 5000,
    HORCRUX = 5001,
    LABEL = 6000,
    WING_ICON = 6001,
    ICON_FRAME = 6002,
    SPRITE_ICON = 6003,
    BAND = 6004,
    TITLE = 6005,
    TITLE_MARK = 6006,
    VALUE = 7001,
    STAR = 7004,
    SECOND_STAR = 7005,
    OTHER_COLUMN = 8000,
    // Four controls in a row, one for each view: 9000 for kRole up to 9003 for kWings. They serve
    // as measures for rowPitch.
    FIRST_PITCH = 9000,
    AREA = 10000,
};

enum Text {
    kHorcruxLevel = 14229,
    kHorcruxTitle = 14231,
    kWingLevel = 14232,
    kTitle = 160067,
    kPower = 180831,
};

constexpr Dress kDress[] = {
    dress::Text(TITLE, kTitle, {.colour = 0xFFFFF5EB, .scale = 1.5f, .align = Align::Left}).Over(),
};

constexpr unsigned kAhead = 0xFF00DF00, kBehind = 0xFFF00000, kLevelWith = 0xFFF1D204;
constexpr TextStyle kValue = {.colour = 0xFFCCC3BA, .align = Align::Left, .level = Level::Lower};
constexpr TextStyle kLabel = kValue.Coloured(kBlueText);

// The first nine entries of ListAttributes, from hp to hit, are those that readHorcrux fills.
// Changing the order there means changing this too.
constexpr int kHorcruxAttributes = 9;

}  // namespace

void CPropertyContrastPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    m_scroller.Place(AREA, Axis::Down, kNoSwing);
}

// Without a main player the page stays as it was; with an unknown view it closes. Otherwise the
// records of the former pair are replaced as a whole.
void CPropertyContrastPage::Open(const CPlayer& other, int view)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Keeps FIRST_PITCH + view within its four controls and the view within the cases of read.
    if (view < kRole || view > kWings)
        return Close();
    // Comes first because read, listsItems and rowPitch below take the view from the member, not
    // from the argument.
    m_view = view;
    m_sides = {read(*player), read(other)};

    const bool hasItems = listsItems();
    Show({STRIPE, VALUE, FIRST_PITCH, FIRST_PITCH + 1}, !hasItems);
    Show({ITEM_GROUND, STAR, FIRST_PITCH + 2, FIRST_PITCH + 3}, hasItems);
    Show(WING_ICON, view != kSprites);
    Show({ICON_FRAME, SPRITE_ICON}, view == kSprites);
    Show(AREA, true);

    // With some room below the last one.
    const auto rowsOf = [](const Side& side) { return std::max(side.attributes.size(), side.items.size()); };
    // A side fills either its attributes or its items, so the larger size is the one in use, and
    // the longer side sets the length. Three sprites against five give 5 + 1 = 6 rows; the role
    // view has 15 attributes and gives 17.
    const size_t rows = std::max(rowsOf(m_sides[0]), rowsOf(m_sides[1])) + (view == kRole ? 2 : 1);
    m_scroller.SetLength(static_cast<float>(rows) * rowPitch());
    m_scroller.Reset();
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

// What they have

CPropertyContrastPage::Side CPropertyContrastPage::read(const CPlayer& player) const
{
    Side side{.name = player.GetName(), .occupation = player.GetOcupation()};
    switch (m_view) {
        case kRole:
            side.rank = {player.GetFightPowerValue()};
            side.attributes = ListAttributes(*player.GetPlayerFinalProperty());
            break;
        case kHorcrux:
            readHorcrux(player, side);
            break;
        case kSprites:
            readSprites(player, side);
            break;
        case kWings:
            readWings(player, side);
            break;
    }
    return side;
}

void CPropertyContrastPage::readHorcrux(const CPlayer& player, Side& side)
{
    const tagPlayerWing& horcrux = *player.GetWingInfo();
    // Noted before the table is looked at, so the two can still be compared when there are no rows
    // to read attributes from.
    side.rank = {horcrux.curStep, horcrux.curLevel};
    const zConfigTable* table = GetHorcruxTable();
    if (!table || table->rows().empty())
        return;
    const HorcruxRow row(horcrux);
    const auto value = [&](WingAttribute attribute) { return static_cast<uint32_t>(row.value(attribute)); };
    side.attributes = ListAttributes({.attack = value(kWingAttack),
                                      .defense = value(kWingDefense),
                                      .hp = value(kWingHP),
                                      .mp = value(kWingMP),
                                      .hpRecover = value(kWingHPRecover),
                                      .mpRecover = value(kWingMPRecover),
                                      .baoJi = value(kWingCritical),
                                      .kangBao = value(kWingCriticalResistance),
                                      .hit = static_cast<float>(row.value(kWingHit))});
    // The entries after the ninth come from fields that aren't filled above, so they are cut off.
    side.attributes.resize(kHorcruxAttributes);
}

// Only sprites that are out or ready are listed and add to the total; the others are passed over.
void CPropertyContrastPage::readSprites(const CPlayer& player, Side& side)
{
    const zConfigTable* table = GetSpriteBaseData();
    for (const auto& sprite : player.m_spirits) {
        if (sprite->m_posType != SPRITE_POS_OUT && sprite->m_posType != SPRITE_POS_READY)
            continue;
        PLAYERDATA& item = side.items.emplace_back();
        sprite->GetName(item.name, item.colour, 0, false, false);
        // Without the table a sprite still has its name, level and power, and its icon numbers
        // stay 0.
        if (table) {
            item.imageSet = table->cellToUInt32(sprite->GetOrigid(), "IMAGESET");
            item.icon = table->cellToUInt32(sprite->GetOrigid(), "IMAGEID");
        }
        item.level = sprite->GetCurrentLevel();
        item.stars = sprite->GetCurrentStarLevel();
        item.power = static_cast<unsigned>(sprite->GetFightPower());
        // The sum has 64 bits, so adding up several unsigned powers doesn't wrap. Sprites of 1200
        // and 800 make a rank of 2000.
        side.rank[0] += item.power;
    }
}

// Lists each wing in the map. Colour and stars keep their defaults, so the names are blue and
// drawItem draws no stars.
void CPropertyContrastPage::readWings(const CPlayer& player, Side& side)
{
    const zConfigTable* table = GetNewWingTable();
    for (const auto& [id, wing] : player.GetAllWingInfo()->wingMap) {
        PLAYERDATA& item = side.items.emplace_back();
        if (table) {
            item.name = GetStringByID(table->cellToInt32(wing.id, "NAME"));
            item.imageSet = table->cellToUInt32(wing.id, "IMAGESET");
            item.icon = table->cellToUInt32(wing.id, "IMAGEID");
        }
        item.level = wing.level;
        // The power is worked out from the row for this wing at this level, not read from the
        // player's record.
        item.power = WingBook::CompPower(WingBook::LevelRow(wing.id, wing.level));
        side.rank[0] += item.power;
    }
}

// Places

float CPropertyContrastPage::columnShift(int side)
{
    return side == 0 ? 0 : RectOf(OTHER_COLUMN).left - RectOf(LABEL).left;
}

float CPropertyContrastPage::headShift(int side)
{
    // Portraits stand at another distance from each other than the columns do, so they have a
    // measure of their own. The portrait's frame and the arrow move by it too.
    return side == 0 ? 0 : RectOf(OTHER_PORTRAIT).left - RectOf(PORTRAIT).left;
}

float CPropertyContrastPage::rowPitch()
{
    // Rows are placed by subtracting this, so the second row has its top exactly where the pitch
    // control of the view has its own.
    return RectOf(LABEL).top - RectOf(FIRST_PITCH + static_cast<unsigned>(m_view)).top;
}

float CPropertyContrastPage::valueShift()
{
    // VALUE is placed for the right column, hence the column shift is taken off again. With VALUE
    // at 700, AREA at 100 and a shift of 400 the values stand 200 from their labels, on both
    // sides.
    return RectOf(VALUE).left - RectOf(AREA).left - columnShift(1);
}

// Drawing

void CPropertyContrastPage::DrawUnder()
{
    for (int side = 0; side < 2; ++side) {
        drawFrame(side);
        drawHead(side);
        // A horcrux is ranked by step and level, which drawHorcruxTitle writes inside the list
        // instead.
        if (m_view != kHorcrux)
            drawPower(side);
    }
    DrawTitleBand(RectOf(BAND));
    DrawIcon(RectOf(TITLE_MARK), 8, 5);
    // Held until the method ends, so all that follows is cut to the list's area. Whatever must not
    // scroll is drawn before it.
    const Clip clip = m_scroller.Show();
    for (int side = 0; side < 2; ++side) {
        const int stripes = listsItems() ? 10 : 20;
        // Every other row gets a stripe: with 10 these are rows 0, 2, 4, 6 and 8. The number is
        // fixed and doesn't follow the length of the list.
        for (int row = 0; row < stripes; row += 2)
            DrawIcon(m_scroller.Scrolled(
                         Moved(RectOf(STRIPE), columnShift(side), -static_cast<float>(row) * rowPitch())),
                     0, 68);
        if (m_view == kHorcrux)
            drawHorcruxTitle(side);
        drawAttributes(side);
        drawItems(side);
    }
}

void CPropertyContrastPage::drawFrame(int side)
{
    const float dx = columnShift(side);
    DrawPanel(Moved(RectOf(LIST_FRAME), dx, 0), "StaticNormal3");
    DrawPanel(Moved(RectOf(COLUMN), dx, 0), "StaticNormal5");
    DrawIcon(Moved(RectOf(NAME_PLATE), dx, 0), 10, 36);
    DrawText(m_sides[side].name, Moved(RectOf(NAME), dx, 0),
             {.colour = 0xFF98F0F0, .scale = 0.9f, .level = Level::Lower});
}

void CPropertyContrastPage::drawHead(int side)
{
    const float dx = headShift(side);
    const RECTF& frame = RectOf(PORTRAIT_FRAME);
    DrawIcon(POINTF{frame.left + dx, frame.top}, 2, 0, {}, 0.8f);
    const tagNewRoleInfo::Picture& head = GetModelInfo(m_sides[side].occupation).smallHead;
    DrawMirroredIcon(Moved(RectOf(PORTRAIT), dx, 0), static_cast<unsigned>(head.imageSet),
                     static_cast<unsigned>(head.icon));

    const auto& own = m_sides[side].rank;
    const auto& other = m_sides[1 - side].rank;
    // Arrays compare entry by entry, so step 3 level 2 beats step 2 level 9. Each side gets its
    // own arrow, one for ahead and one for behind, and equals get none.
    if (own != other)
        DrawIcon(Moved(RectOf(ARROW), dx, 0), 24, own > other ? 33 : 31);
}

void CPropertyContrastPage::drawPower(int side)
{
    const auto number = static_cast<unsigned>(side);
    // Both sides have controls of their own here, 4004 and 4005 for the labels, 4006 and 4007 for
    // the digits, so no shift is needed.
    DrawIcon(RectOf(FIRST_POWER_LABEL + number), 25, 69);
    DrawDigits(m_sides[side].rank[0], RectOf(FIRST_POWER + number));
}

void CPropertyContrastPage::drawHorcruxTitle(int side)
{
    const auto& own = m_sides[side].rank;
    const auto& other = m_sides[1 - side].rank;
    // When both are equal the left title takes kLevelWith and the right one kBehind.
    const unsigned colour = own > other ? kAhead : own < other || side == 1 ? kBehind : kLevelWith;
    const RECTF place = m_scroller.Scrolled(Moved(RectOf(HORCRUX), columnShift(side), 0));
    DrawText(GetStringByID(kHorcruxTitle), place.left, place.top, kValue.Coloured(colour));
    // Steps count from 0 but are shown from 1: step 0 at level 3 is written with 1 and 3.
    DrawText(formatText(kHorcruxLevel, own[0] + 1, own[1]), place.left + valueShift() - 50, place.top,
             kValue.Coloured(colour));
}

void CPropertyContrastPage::drawAttributes(int side)
{
    float dy = 0;
    for (const Attribute& attribute : m_sides[side].attributes) {
        const RECTF place = m_scroller.Scrolled(Moved(RectOf(LABEL), columnShift(side), dy));
        DrawText(GetStringByID(attribute.labelText), place.left, place.top, kLabel);
        DrawText(attribute.value, place.left + valueShift(), place.top, kValue);
        dy -= rowPitch();
    }
}

void CPropertyContrastPage::drawItems(int side)
{
    // An empty rectangle moved by the scroller has the scroll offset itself as its top. Starting
    // from it lets drawItem place everything with a plain shift.
    float dy = m_scroller.Scrolled({}).top;
    for (const PLAYERDATA& item : m_sides[side].items) {
        drawItem(item, columnShift(side), dy);
        dy -= rowPitch();
    }
}

// Draws one sprite or wing, both from the same controls; dx picks the column, and dy holds the row
// and the scroll offset together.
void CPropertyContrastPage::drawItem(const PLAYERDATA& item, float dx, float dy)
{
    const bool isSprite = m_view == kSprites;
    const auto at = [&](Id control) { return Moved(RectOf(control), dx, dy); };
    const float scale = isSprite ? 0.9f : 1;
    const float left = at(STAR).left, upper = at(WING_ICON).bottom - (isSprite ? 25 : 40);

    DrawIcon(at(ICON_FRAME), 0, 83);
    DrawIcon(at(isSprite ? SPRITE_ICON : WING_ICON), item.imageSet, item.icon);
    DrawText(item.name, left, upper, kLabel.Coloured(item.colour).Scaled(scale));
    DrawText(isSprite ? formatText("LV.%d", item.level) : formatText(kWingLevel, item.level),
             left + (isSprite ? 140 : 133), upper, kLabel.Scaled(scale));
    // Stars overlap a little: they stand at two thirds of the distance between the two star
    // controls. If that is 30, three stars stand at 0, 20 and 40.
    const float starStep = (at(SECOND_STAR).left - left) * 2 / 3;
    for (int i = 0; i < item.stars; ++i)
        DrawIcon(Moved(at(STAR), static_cast<float>(i) * starStep, 0), 0, 37);
    DrawText(formatText(kPower, item.power), left, at(WING_ICON).top + (isSprite ? 10 : 20),
             kValue.Scaled(scale));
}
