/*
 * Shows another player: his figure, worn items, attributes and power, with buttons that compare
 * him with the main player. SetPlayerinfo takes ownership of the player and opens the page, and
 * Open copies his name, level, items and attributes into what is drawn. The drawing methods and
 * the comparisons read the rest from m_player, so each way in from outside or from a click tests
 * it first. Update closes the page when there is no player.
 */
#include "Classes/screens/bag/playersinfopage.h"

#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/bag/propertycontrastpage.h"
#include "Classes/screens/equipment/compareequipgoodpage.h"
#include "Classes/screens/equipment/equipsetattributepage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/role/vip_badge.h"
#include "ga/language/format_text.h"

namespace {

enum Id {
    CLOSE = 1000,
    BAND = 1001,
    NAME_PLATE = 1002,
    WINDOW = 1005,
    FIGURE_FRAME = 1007,
    LIST_FRAME = 1008,
    TITLE = 1009,
    POWER = 1010,
    VIP_BADGE = 1011,
    VIP = 1012,
    NAME = 2001,
    LEVEL = 2002,
    FIGURE = 2004,
    // A base: the slot number is added to it, both for the clicks and for comparing.
    FIRST_SLOT = 2005,
    ATTRIBUTE_AREA = 3000,
    STRIPE = 3003,
    ATTRIBUTE = 3004,
    VALUE = 3005,
    SCROLLBAR = 3006,
    POWER_LABEL = 10008,
    EXPERIENCE_FRAME = 10009,
    EXPERIENCE = 10010,
    // Five buttons follow one another from here: the four comparisons at 10012 to 10015, then the
    // set bonus at 10016.
    FIRST_BUTTON = 10012,
};

enum Text { kLevel = 10248, kNotOpen = 121110, kTitle = 160067 };

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(WINDOW, "GroupBoxNormal"),
    dress::Frame(FIGURE_FRAME, "StaticNormal3"),
    dress::Frame(LIST_FRAME, "StaticNormal3"),
    dress::TitleBand(BAND),
    dress::Icon(NAME_PLATE, 10, 36),
    dress::Text(TITLE, kTitle, {.colour = 0xFFFFF5EB, .scale = 1.5f, .align = Align::Left}).Over(),
    dress::Icon(POWER_LABEL, 25, 69).Over(),
    dress::Icon(VIP, 25, 85).Over(),
    dress::Icon(EXPERIENCE_FRAME, 3, 12).Over(),
};

constexpr EquipLook kOthersLook = {.inset = 5,
                                   .glow = EquipLook::Glow::Over,
                                   .level = Corner::UpperRight,
                                   .star = Corner::UpperLeft,
                                   .gem = Corner::None};

constexpr int kFigureWorld = 56;
constexpr float kRowPitch = 53;
constexpr int kRowsInSight = 9;

// What one can compare, and the function that must be open for it.
struct Comparison {
    unsigned imageSet, icon;
    int view;
    // Null when nothing has to be open, as for comparing the roles themselves.
    const char* gate;
};
// The order is that of the buttons on the page, since drawButtons counts the controls up along
// this table.
constexpr Comparison kComparisons[] = {
    {113, 35, CPropertyContrastPage::kSprites, "mainbar_hicon_5"},
    {33, 8, CPropertyContrastPage::kHorcrux, "mainbar_hicon_9"},
    {33, 6, CPropertyContrastPage::kWings, "function_pray"},
    {0, 55, CPropertyContrastPage::kRole, nullptr},
};
constexpr unsigned kSetBonusSet = 13, kSetBonusIcon = 36;

}  // namespace

// Both are defined here, where CPlayer is a complete type, because the unique_ptr has to be able
// to delete him.
CPlayersinfoPage::CPlayersinfoPage() = default;
CPlayersinfoPage::~CPlayersinfoPage() = default;

void CPlayersinfoPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    for (int slot = 0; slot < WornSlots::kSlots; ++slot) {
        if (WornSlots::HoldsItems(slot))
            OnClick(FIRST_SLOT + static_cast<unsigned>(slot), [this, slot] { compareItem(slot); });
    }
    m_figure.Place(FIGURE, FIGURE, {.width = 3, .world = kFigureWorld});
    m_figure.EnlargeOn(POWER_LABEL);
    m_attributes.Place(RectOf(ATTRIBUTE_AREA), RectAround({STRIPE, ATTRIBUTE, VALUE}),
                       {.pitch = kRowPitch, .rowsInSight = kRowsInSight, .swing = {1.5f}});
    m_attributes.Drive(SCROLLBAR);
    Enable(SCROLLBAR, false);
}

void CPlayersinfoPage::SetPlayerinfo(std::unique_ptr<CPlayer> player)
{
    // A player who arrives while the page is open, or when it is no longer wanted, is dropped and
    // freed with the parameter. So the one on show is not exchanged under the drawing.
    if (IsVisible() || !IsStillWanted(*this))
        return;
    // An empty answer also replaces the former player, and the page then stays closed.
    m_player = std::move(player);
    if (m_player)
        Open();
}

void CPlayersinfoPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    if (!m_player)
        return;
    SetText(NAME, m_player->GetName());
    SetText(LEVEL, ga::language::formatText(kLevel, m_player->GetRoleLevel()));
    // Items and attributes are gathered once per opening; Update does not renew them.
    m_worn = GetWornItems(*m_player);
    m_attributes.Set(ListAttributes(*m_player->GetPlayerFinalProperty()));
    m_attributes.Reset();
    BeginPopup();
}

void CPlayersinfoPage::Update()
{
    if (!m_player)
        Close();
}

// Comparing

void CPlayersinfoPage::compareItem(int slot)
{
    // The slot needs no test for negative numbers, as Build passes only those of its own loop. An
    // empty slot opens nothing.
    const CGoods* item = m_player ? m_player->GetGoodsByPosInEquip(static_cast<unsigned>(slot)) : nullptr;
    if (CCompareEquipGoodPage* page = GetPage<CCompareEquipGoodPage>(); page && item)
        page->Open(*item, m_player->GetOcupation());
}

void CPlayersinfoPage::compare(int view)
{
    // The other page gets a reference; the player still belongs to this one.
    if (CPropertyContrastPage* page = GetPage<CPropertyContrastPage>(); page && m_player)
        page->Open(*m_player, view);
}

void CPlayersinfoPage::showSetBonus()
{
    if (!m_player)
        return;
    int required = 0, lowest = 0, counted = 0;
    m_player->GetAllEquipUpGradeLevel(required, lowest, counted);
    // The bonus is judged by the lowest upgrade level of the player on show, not by that of the
    // main player. He is handed on as a plain pointer and remains owned here.
    if (GetSetBonuses().GetAllEquipUpgradeAddProByLevel(*m_player, lowest).isOpen)
        OpenPage<CEquipSetAttributePage>(m_player.get(), 0);
}

// Drawing

void CPlayersinfoPage::DrawUnder()
{
    // At its normal size the figure lies under the items and texts; enlarged, it is drawn at the
    // very end of DrawOver and covers them.
    if (m_player && !m_figure.IsEnlarged())
        m_figure.Draw(*m_player);
}

void CPlayersinfoPage::DrawOver()
{
    if (!m_player)
        return;
    m_slots.Draw(m_worn, WornSlots::kNoSigns, kOthersLook);
    drawAttributes();
    drawRole();
    drawButtons();
    if (m_figure.IsEnlarged())
        m_figure.Draw(*m_player);
}

void CPlayersinfoPage::drawRole()
{
    DrawDigits(m_player->GetFightPowerValue(), RectOf(POWER));
    const int vipLevel = m_player->GetVipLevel();
    const int set = GetVipImagesetId(vipLevel), icon = GetVipIconId(vipLevel);
    // A negative id stands for no badge, so nothing is cast or drawn.
    if (set >= 0 && icon >= 0)
        DrawIcon(RectOf(VIP_BADGE), static_cast<unsigned>(set), static_cast<unsigned>(icon));
    DrawBar(RectOf(EXPERIENCE), Experience(*m_player).part, 0, 23);
}

void CPlayersinfoPage::drawAttributes()
{
    m_attributes.Draw([](const Attribute& attribute, const ListCell& row) {
        if (row.index % 2 == 0)
            DrawIcon(row[STRIPE], 0, 68);
        DrawText(attribute.labelText, Moved(row[ATTRIBUTE], 15, 0),
                 {.colour = kBlueText, .align = Align::Left});
        DrawText(attribute.value, row[VALUE], {.colour = 0xFFCCC3BA, .align = Align::Left});
    });
}

void CPlayersinfoPage::drawButtons()
{
    const auto draw = [this](unsigned button, unsigned imageSet, unsigned icon, Action action) {
        const RECTF& rect = RectOf(button);
        // Touchable takes the action and its result decides whether the icon is drawn 5 larger.
        DrawIcon(Touchable(rect, std::move(action)) ? Grow(rect, 5) : rect, imageSet, icon);
    };
    unsigned button = FIRST_BUTTON;
    // The action holds its own copy of the comparison, so it does not depend on the loop when it
    // is called later.
    for (const Comparison& comparison : kComparisons)
        draw(button++, comparison.imageSet, comparison.icon, [this, comparison] {
            // The gate is asked of the main player: what he has not opened himself he can't
            // compare, and he gets a notice instead.
            if (!comparison.gate || Me().GetVarInt(comparison.gate) > 0)
                compare(comparison.view);
            else
                TNotify(kNotOpen);
        });
    // The counter has passed the four comparisons by now, so this is control 10016.
    draw(button, kSetBonusSet, kSetBonusIcon, [this] { showSetBonus(); });
}
