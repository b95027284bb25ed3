/*
 * Shows the main player's figure, worn items, experience, attributes, power and VIP level. Build
 * ties the controls to their actions once, and Open fills in what stays the same while the page is
 * open. Update then reads the attributes and the level each time, but the worn items only after
 * FreshGoods has marked them as stale. Drawing is split into a pass under the controls and one
 * over them, and the figure changes from the first to the last place when it is enlarged.
 */
#include "Classes/screens/bag/freshroleattributepage.h"

#include "Classes/net/records/growth.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

// Its name is enough for OpenPage here.
class CWingMain;

namespace {

enum Id {
    CLOSE = 1000,
    BAG_SIGN = 1011,
    FIGURE_TITLE = 1012,
    LIST_TITLE = 1013,
    OCCUPATION = 2000,
    NAME = 2001,
    LEVEL = 2002,
    EXPERIENCE = 2003,
    FIGURE = 2004,
    FIRST_SLOT = 2005,
    BACK = 2014,
    ATTRIBUTE_AREA = 3000,
    EXPLAIN = 3001,
    BAG = 3002,
    SEPARATOR = 3003,
    ATTRIBUTE = 3004,
    VALUE = 3005,
    SCROLLBAR = 3006,
    POWER = 4000,
    VIP = 4003,
    VIP_LEVEL = 4004,
    HORCRUX = 9001,
    HORCRUX_EFFECT = 9004,
    FIGURE_AREA = 10008,
};

enum Text {
    kFigureTitle = 10246,
    kListTitle = 10247,
    kLevel = 10248,
    kExperience = 10249,
    kPower = 10489,
    kNotOpen = 11234,
    kExplain = 11342,
    kShowValues = 11343,
};

constexpr Dress kDress[] = {
    dress::Frame(1005, "GroupBoxNormal"), dress::Frame(1006, "GroupBoxNormal"),
    dress::Frame(1007, "StaticNormal3"),  dress::Frame(1008, "StaticNormal3"),
    dress::Frame(1009, "StaticNormal7"),
};
// They lie over the figure.
constexpr struct {
    unsigned control, imageSet, icon;
} kSigns[] = {{1001, 0, 189}, {1002, 12, 5}, {1003, 3, 12}, {1010, 0, 46}, {BAG_SIGN, 0, 47}};

constexpr EquipLook kPanelLook = {.frame = Framed::Always,
                                  .inset = 5,
                                  .sparkles = true,
                                  .glow = EquipLook::Glow::Over,
                                  .levelRise = 5,
                                  .levelText = {.colour = kGoldText, .scale = 0.7f}};

constexpr int kFigureWorld = 28;
constexpr float kRowPitch = 53;
constexpr int kRowsInSight = 8;
// This slot leads to the horcrux as well as to an item worn there.
constexpr int kHorcruxSlot = 7;

constexpr TextStyle kValue = {.colour = kGoldText, .align = Align::Left, .outline = kBlack};
constexpr TextStyle kLabel = kValue.Coloured(0xFFD47C25);

// Variables of the player that open features: the first lets him leave through BACK or the bag
// sign, the second shows the button BAG, and the third draws the horcrux and lets it be opened.
constexpr const char* kBagGate = "mainbar_hicon_8";
constexpr const char* kTitleGate = "mainbar_hicon_1";
constexpr const char* kHorcruxGate = "mainbar_hicon_9";

bool isOpen(const char* gate)
{
    return Me().GetVarInt(gate) > 0;
}

}  // namespace

void ShowHunQi()
{
    Cmd::tagHorcruxInfo request{};
    // Sent before the page opens, which doesn't wait for the answer.
    SendMsgToServer(Repeatable(request));
    OpenPage<CWingMain>();
}

void CFreshRoleAttributePage::Build()
{
    Center();
    Wear(kDress);
    SetText(FIGURE_TITLE, GetStringByID(kFigureTitle));
    SetText(LIST_TITLE, GetStringByID(kListTitle));
    MakeInert({LIST_TITLE});

    OnClose(CLOSE, kCloseSound);
    // Both go through leave, which may refuse; CLOSE doesn't ask.
    for (const unsigned button : {BACK, BAG_SIGN})
        OnClick(button, kNoSound, [this] { leave(); });
    OnClick(EXPLAIN, kNoSound, [this] { explain(!m_explains); });
    OnClick(BAG, kNoSound, [this] {
        OpenPackagePage(2, 0);
        Close();
    });
    // Slot 0 is control 2005 and slot 7 is 2012. m_slots is constructed with the same 2005 in the
    // header, so the two have to change together.
    for (int slot = 0; slot < WornSlots::kSlots; ++slot)
        OnClick(FIRST_SLOT + static_cast<unsigned>(slot), kNoSound, [this, slot] { touchSlot(slot); });
    OnClick(HORCRUX, kNoSound, TouchHunQi);

    m_figure.Place(FIGURE, FIGURE, {.width = 3, .world = kFigureWorld});
    m_figure.EnlargeOn(FIGURE_AREA);
    // A row spans these three controls, and drawAttributes finds its parts by the same ids.
    m_attributes.Place(RectOf(ATTRIBUTE_AREA), RectAround({SEPARATOR, ATTRIBUTE, VALUE}),
                       {.pitch = kRowPitch, .rowsInSight = kRowsInSight, .swing = {1.5f}});
    m_attributes.Drive(SCROLLBAR);
    Enable(SCROLLBAR, false);
}

void CFreshRoleAttributePage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    // Without a player the page doesn't pop up, as BeginPopup is never reached.
    if (!player)
        return;
    m_horcrux.Load("particles_effect/hunqi.plist");
    SetText(OCCUPATION, player->GetFinalOccName());
    SetText(NAME, player->GetName());
    // Each opening starts with the values, whatever was shown last.
    explain(false);
    Enable(EXPLAIN, true);
    Get<ga::ui::Control>(EXPLAIN).SetTextColor(kGoldText, kGoldText, kBlack);
    m_attributes.Reset();
    m_figure.Face(player->GetOcupation());
    Show(BAG, isOpen(kTitleGate));
    // Makes the next Update read the worn items, which may have changed while the page was closed.
    FreshGoods();
    BeginPopup();
}

void CFreshRoleAttributePage::Update()
{
    const CPlayer& player = Me();
    // Takes the mark away as it tests it, so one change causes one reading.
    if (std::exchange(m_isStale, false))
        m_worn = GetWornItems(player, Equip::kFirstGem);
    m_attributes.Refresh(ListAttributes(*player.GetPlayerFinalProperty(), true));
    SetText(LEVEL, formatText(kLevel, player.GetLevel()));
}

// What is pressed

void CFreshRoleAttributePage::leave()
{
    if (isOpen(kBagGate))
        Close();
    else
        TNoastL(kNotOpen);
}

void CFreshRoleAttributePage::explain(bool explains)
{
    m_explains = explains;
    // The button names what the next press brings: while explanations are shown, it offers the
    // values.
    SetText(EXPLAIN, GetStringByID(explains ? kShowValues : kExplain));
}

void CFreshRoleAttributePage::touchSlot(int slot)
{
    // No return follows, so an item worn in this slot is still opened. An empty slot opens
    // nothing.
    if (slot == kHorcruxSlot)
        TouchHunQi();
    if (const CGoods* item = Me().GetGoodsByPosInEquip(static_cast<unsigned>(slot)))
        OpenPage<CEquipGoodDescPage>(item->GetUUID(), 1);
}

void CFreshRoleAttributePage::TouchHunQi()
{
    // While the gate is closed, a press does nothing and gives no notice.
    if (isOpen(kHorcruxGate))
        ShowHunQi();
}

// Drawing

void CFreshRoleAttributePage::DrawUnder()
{
    // An enlarged figure is left to the end of DrawOver, so that it covers the rest of the panel.
    if (!m_figure.IsEnlarged())
        m_figure.Draw(Me());
    for (const auto& sign : kSigns)
        DrawIcon(RectOf(sign.control), sign.imageSet, sign.icon);
    drawExperience(Me());
}

void CFreshRoleAttributePage::DrawOver()
{
    CPlayer& player = Me();
    m_slots.Draw(m_worn, player.GetOcupation(), kPanelLook, true);
    m_slots.DrawEffects(player.m_bag.lastEquipSlot);
    drawAttributes();
    drawPower(player);
    drawVip(player);
    if (isOpen(kHorcruxGate)) {
        DrawIcon(RectOf(HORCRUX), 23, 39);
        m_horcrux.DrawAt(Centre(RectOf(HORCRUX_EFFECT)));
    }
    if (m_figure.IsEnlarged())
        m_figure.Draw(player);
}

void CFreshRoleAttributePage::drawExperience(const CPlayer& player)
{
    const Experience experience(player);
    // One control gives the bar its place and carries the text. The bar belongs to the pass under
    // the controls, so that it doesn't cover the figures.
    DrawBar(RectOf(EXPERIENCE), experience.part, 0, 23);
    SetText(EXPERIENCE, formatText(kExperience, experience.gained, experience.needed));
}

void CFreshRoleAttributePage::drawAttributes()
{
    m_attributes.Draw([this](const Attribute& attribute, const ListCell& row) {
        DrawText(attribute.labelText, Moved(row[ATTRIBUTE], 15, 0), kLabel);
        RECTF value = row[VALUE];
        if (m_explains) {
            // Explanations are longer, so they get the whole cell and a smaller script.
            DrawText(attribute.explanationText, value, kValue.Scaled(0.8f));
        } else {
            // A value starts at the middle of its cell: between 100 and 300 it begins at 200.
            value.left = Centre(value).x;
            DrawText(attribute.value, value, kValue);
        }
        const RECTF line = row[SEPARATOR];
        DrawDivider(RectAt(line.left, line.top, line.Width(), 1), 0xFF201913, 0xFF4E473D);
    });
}

void CFreshRoleAttributePage::drawPower(const CPlayer& player)
{
    const RECTF& rect = RectOf(POWER);
    const std::string_view label = GetStringByID(kPower);
    DrawText(label, rect, kLabel);
    // The number follows the label: if that is 60 wide, the number starts 60 further on.
    DrawText(formatText("%d", player.GetFightPowerValue()), Moved(rect, TextWidth(label, kLabel), 0), kValue);
}

void CFreshRoleAttributePage::drawVip(const CPlayer& player)
{
    // Touchable tells whether the sign is held, and then sign and level grow together by 5.
    const float growth = Touchable(RectOf(VIP), [] { OpenVipPage(); }) ? 5 : 0;
    DrawIcon(Grow(RectOf(VIP), growth), 4, 3);
    const RECTF level = Grow(RectOf(VIP_LEVEL), growth);
    if (const int vip = player.GetVipLevel(); vip > 0)
        DrawIcon(level, 25, static_cast<unsigned>(vip < 11 ? vip : vip + 53));
    else
        DrawIcon(level, 4, 5);
}
