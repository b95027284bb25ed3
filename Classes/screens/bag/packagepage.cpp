/*
 * Runs the role window in three modes, bag, attributes and titles, beside the figure and the worn
 * items, which are drawn in all of them. Build wires the controls once; showMode sets the mode and
 * shows or hides its controls, and Update and DrawUnder branch on that mode. The grid and the worn
 * slots both draw on m_goods, which FreshGoodsPos marks as changed. A choice made with SetOpenType
 * is carried out by Open. Lookups for guides set m_keepsPlace, so that the next Open does not
 * leave the place they found.
 */
#include "Classes/screens/bag/packagepage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/net/records/role.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/bag/freshroleattributepage.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/screens/equipment/equipsetattributepage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/role/vip_badge.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

class CSpriteMainPage;
class CWingUpdate;

namespace {

// The FIRST_ ids are bases to which the code adds an index, so slot 3 is control 2003. FIRST_SLOT
// must stay equal to the 2000 that the header gives to m_slots.
enum Id {
    CLOSE = 1001,
    WINDOW = 1002,
    HELP = 1003,
    NAME_PLATE = 1005,
    FIGURE_AREA = 1006,
    SIDE = 1007,
    NAME = 1008,
    LEVEL = 1009,
    POWER_LABEL = 1010,
    EXPERIENCE_FRAME = 1011,
    EXPERIENCE = 1012,
    FIGURE = 1013,
    VIP = 1014,
    VIP_BADGE = 1015,
    FIRST_CAPTION = 1016,
    TITLE = 1019,
    FIRST_MODE = 1100,
    FIRST_MODE_LABEL = 1103,
    POWER = 1106,
    FIRST_SLOT = 2000,
    SET_BONUS = 2006,
    FIRST_SHORTCUT = 2009,
    EMBLEM = 3004,
    TIDY = 3006,
    TAB_FRAME = 3012,
    FIRST_TAB = 3100,
    ATTRIBUTE_FRAME = 4000,
    ATTRIBUTE = 4001,
    VALUE = 4002,
    EXPLANATION = 4003,
    STRIPE = 4004,
    EXPLAIN = 4005,
    ATTRIBUTE_AREA = 4006,
    TITLE_FRAME = 5001,
    FIRST_TITLE_TAB = 5100,
    SELL = 6000,
    PURSE = 6001,
};

// Texts are reached by adding an index too: the three modes take 180775 to 180777, so kExplain can
// come no earlier than 180778.
enum Text {
    kBuyPage = 27101,
    kHelp = 160018,
    kExperience = 180769,
    kFirstTab = 180770,
    kLevel = 180774,
    kFirstMode = 180775,
    kExplain = 180778,
    kShowValues = 180779,
    kFirstTitleTab = 180780,
    kFirstClosed = 180929,
    kClosedUntil = 180932,
    kTitle = 180965,
};

constexpr Dress kDress[] = {
    dress::Frame(WINDOW, "GroupBoxNormal"),
    dress::Frame(FIGURE_AREA, "StaticNormal3"),
    dress::Icon(EMBLEM, 14, 1),
    dress::Picture(SIDE, "interfacetexture/bj_2.png", 0xFFB03A4F),
    dress::Icon(NAME_PLATE, 10, 36),
    dress::Icon(POWER_LABEL, 25, 69),
    dress::Icon(EXPERIENCE_FRAME, 3, 12),
};

constexpr int kFigureWorld = 52;

constexpr TextStyle kRoleName = {.colour = 0xFF98F0F0, .scale = 0.9f};
constexpr TextStyle kModeLabel = {.colour = kBlueText, .scale = 1.2f, .align = Align::Left};
constexpr TextStyle kAttribute = {
    .colour = kBlueText, .scale = 0.8f, .align = Align::Left, .level = Level::Lower, .hasTags = true};
constexpr TextStyle kCaption = {.colour = 0xFFEFEFEF, .scale = 0.7f, .outline = kBlack};

// The controls that belong to each mode, by ranges.
struct ModeControls {
    // Written as plain numbers below, because the enum Mode is private to the page: 0 is kBag, 1
    // kAttributes, 2 kTitles.
    int mode;
    unsigned first, last;
};
// Both ends of a range count. A control in no range, such as PURSE, is left as it is when the mode
// changes.
constexpr ModeControls kModeControls[] = {
    {0, 3000, 3003}, {0, 3005, 3006}, {0, 3011, 3012}, {0, 3100, 3103},
    {0, SELL, SELL}, {1, 4000, 4006}, {2, 5000, 5010}, {2, 5100, 5102},
};

// Other pages that the bag leads to, each once its function is open.
constexpr struct {
    unsigned icon;
    // A variable of the player; above 0 it means that the function is open.
    const char* gate;
    // A plain function pointer, so a lambda in this table can't capture anything.
    void (*open)();
} kShortcuts[] = {
    {71, "mainbar_hicon_5", OpenPage<CSpriteMainPage>},
    {142, "mainbar_hicon_9", OpenPage<CWingUpdate>},
    {112, "function_chibang", [] { OpenPage<CWingInfo>(0); }},
};

// One of the bag's pages, counted from 1, with the others before it.
int nextPageOf(const CPlayer& player)
{
    // With a BAG_COUNT of 2 the next page to buy is 3.
    return player.GetVarInt("BAG_COUNT") + 1;
}

int priceOf(int page)
{
    // The table is not tested here: both askToUnlock and UnlockPackage make sure of it before they
    // ask for a price.
    return GetUnlockbagexpandTable()->cellToInt32(page, "unlockcast");
}

void tidy()
{
    Me().SendCmdToMe(RecordWriter(Cmd::tagRefreshBag{}).bytes());
}

}  // namespace

// What others call

void OpenPackagePage(int type, int tab)
{
    // SetOpenType returns 1 for an unknown type too, so the page then opens in the mode it had.
    CPackagePage* page = GetPage<CPackagePage>();
    if (page && page->SetOpenType(type, tab))
        page->Open();
}

void FreshGoodsPos()
{
    CallPage(&CPackagePage::FreshGoodsPos);
    CallPage(&CFreshRoleAttributePage::FreshGoods);
}

RECTF GetBagCellRect(int position)
{
    return CallPage(&CPackagePage::GetCellRect, position);
}

// The page

void CPackagePage::Build()
{
    Furnish({.title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE),
             .titleStyle = kPageTitle});
    Wear(kDress);
    m_figure.Place(FIGURE, FIGURE_AREA, {.width = 3, .world = kFigureWorld});
    m_figure.EnlargeOn(FIGURE_AREA);
    // Wrapped once, since the labels stay the same; drawModes only prints the finished lines.
    for (int mode = kBag; mode <= kTitles; ++mode)
        WrapText(ga::language::GetStringByID(kFirstMode + mode),
                 RectOf(FIRST_MODE_LABEL + static_cast<unsigned>(mode)).Width(), kModeLabel,
                 m_modeLabels[mode]);

    for (int slot = 0; slot < WornSlots::kSlots; ++slot) {
        if (WornSlots::HoldsItems(slot))
            OnClick(FIRST_SLOT + static_cast<unsigned>(slot), kNoSound, [this, slot] {
                // The click itself is silent, so that an empty slot makes no sound.
                if (TouchEquipByIndex(slot))
                    PlayUiSoundEffect(kButtonSound);
            });
    }
    // Silent here as well: showSetBonus plays the sound once it knows that there is something to
    // open.
    OnClick(SET_BONUS, kNoSound, [this] { showSetBonus(); });

    m_grid.Place(
        [](const std::string& uuid) { CallPage(&CGoodDesc2Page::ShowGoodDesc, uuid, GOODDESCPAGETYPE_BAG); },
        [this] { askToUnlock(); });
    // The number of a tab is cast straight to BagGoods::Tab, so the order here has to follow that
    // enum.
    m_bagTabs.Place({{FIRST_TAB, kFirstTab},
                     {FIRST_TAB + 1, kFirstTab + 1},
                     {FIRST_TAB + 2, kFirstTab + 2},
                     {FIRST_TAB + 3, kFirstTab + 3}},
                    [this](int tab) { m_grid.ShowTab(static_cast<BagGoods::Tab>(tab)); });
    OnClick(TIDY, tidy);
    OnClick(SELL, [] { OpenGoodsSelectSellPage(); });

    m_attributes.Place(RectOf(ATTRIBUTE_AREA), RectAround({ATTRIBUTE, VALUE, EXPLANATION, STRIPE}),
                       {.pitch = RectOf(ATTRIBUTE).Height(), .rowsInSight = ListShape::kToTheEdge});
    OnClick(EXPLAIN, [this] { explainAttributes(!m_explains); });

    m_titles.Place();
    m_titleTabs.Place({{FIRST_TITLE_TAB, kFirstTitleTab},
                       {FIRST_TITLE_TAB + 1, kFirstTitleTab + 1},
                       {FIRST_TITLE_TAB + 2, kFirstTitleTab + 2}},
                      [this](int tab) { m_titles.ShowTab(tab); });
}

// Only notes the choice; nothing is shown until Open. A tab out of range leaves the one chosen
// before. For example, (2, 1) asks for the second tab of the titles, while (0, -1) asks for the
// bag with the tab it had.
int CPackagePage::SetOpenType(int type, int tab)
{
    // Asking for a mode cancels the place that a lookup had found, so a lookup has to come after
    // this call.
    m_keepsPlace = false;
    if (type < kBag || type > kTitles)
        return 1;
    m_mode = static_cast<Mode>(type);
    if (m_mode == kBag && tab >= BagGoods::kAll && tab <= BagGoods::kBox)
        m_bagTabs.SetChosen(tab);
    if (m_mode == kTitles && tab >= 0 && tab < TitleList::kTabs)
        m_titleTabs.SetChosen(tab);
    return 1;
}

void CPackagePage::Open()
{
    // Open may also be called on a visible page, which then refreshes without the sound.
    if (!IsVisible())
        PlayUiSoundEffect(kOpenSound);
    cleannew();
    FreshGoodsPos();
    if (const CPlayer* player = GetMainPlayer())
        m_figure.Face(player->GetOcupation());
    // Clears what the last visit left behind. A notice set before Open is lost here, so
    // SetNoticeEquipControlID has to be called after it.
    m_slots.StopDown();
    m_noticeEquip.clear();
    m_grid.StopUnlocked();

    showMode(m_mode);
    // After a lookup the grid already stands at the page of the item, so the tab is not shown
    // anew.
    if (m_mode == kBag && !m_keepsPlace)
        m_grid.ShowTab(static_cast<BagGoods::Tab>(m_bagTabs.GetChosen()));
    if (m_mode == kAttributes)
        explainAttributes(false);
    // The titles are brought up to date in either case; only the choice of the tab depends on a
    // lookup.
    if (m_mode == kTitles) {
        m_titles.FreshTitle();
        if (!m_keepsPlace)
            m_titles.ShowTab(m_titleTabs.GetChosen());
    }
    // It holds for one opening only: the next one goes by the chosen tabs again.
    m_keepsPlace = false;
    BeginPopup();
}

void CPackagePage::Close()
{
    Page::Close();
    // Done in Open and again here, so that a badge set while the page was open goes as well.
    cleannew();
}

void CPackagePage::cleannew()
{
    CallPage(&CMainBarPage::setbag_new, false, "");
}

// Modes

void CPackagePage::showMode(Mode mode)
{
    // This switches the mode and the controls but fills no list. Callers have to do that
    // afterwards, as Open and enterMode do for the attributes and titles.
    m_mode = mode;
    for (const ModeControls& group : kModeControls) {
        for (unsigned id = group.first; id <= group.last; ++id)
            Show(id, group.mode == mode);
    }
}

// For a tap on a mode button. Unlike Open it starts the titles at their first tab, while the bag
// keeps the tab it had.
void CPackagePage::enterMode(int mode)
{
    showMode(static_cast<Mode>(mode));
    if (m_mode == kAttributes)
        explainAttributes(false);
    if (m_mode == kTitles) {
        m_titles.FreshTitle();
        m_titleTabs.SetChosen(0);
        m_titles.ShowTab(0);
    }
}

void CPackagePage::explainAttributes(bool explains)
{
    m_explains = explains;
    // The list is reset at each change of view. The button names the other view: while the
    // explanations are shown, it reads kShowValues.
    m_attributes.Reset();
    SetText(EXPLAIN, ga::language::GetStringByID(explains ? kShowValues : kExplain));
}

void CPackagePage::Update()
{
    // Not tied to a mode, because the worn items and their notices are drawn in all three.
    dropNotices(Me());
    if (m_mode == kBag) {
        m_grid.Update();
        // showMode turns TIDY on together with its range, so this has to narrow it again to the
        // tab that holds everything.
        Show(TIDY, m_grid.GetTab() == BagGoods::kAll);
    }
    // Listed anew at each update, so the values follow a change of equipment or level while the
    // page is open.
    if (m_mode == kAttributes)
        m_attributes.Refresh(ListAttributes(*Me().GetPlayerFinalProperty()));
}

// What he wears

bool CPackagePage::TouchEquipByIndex(int slot)
{
    // A touch ends the notice on that slot, even when the slot turns out to be empty.
    m_noticeEquip.erase(FIRST_SLOT + static_cast<unsigned>(slot));
    const CPlayer* player = GetMainPlayer();
    // A negative slot is refused before the cast, which would turn -1 into a huge unsigned number.
    const CGoods* item =
        player && slot >= 0 ? player->GetGoodsByPosInEquip(static_cast<unsigned>(slot)) : nullptr;
    if (item)
        OpenPage<CEquipGoodDescPage>(item->GetUUID(), GOODDESCPAGETYPE_WORN);
    return item;
}

void CPackagePage::showSetBonus()
{
    CPlayer& player = Me();
    int required = 0, lowest = 0, counted = 0;
    // Fills all three by reference; only the lowest level is used, to ask whether a bonus is open.
    player.GetAllEquipUpGradeLevel(required, lowest, counted);
    if (!GetSetBonuses().GetAllEquipUpgradeAddProByLevel(player, lowest).isOpen)
        return;
    PlayUiSoundEffect(kButtonSound);
    OpenPage<CEquipSetAttributePage>(&player, 0);
}

// An id without a control is ignored, so drawWorn can ask for the rectangle of each key. A second
// call for the same control replaces its uuid.
void CPackagePage::SetNoticeEquipControlID(unsigned control, const std::string& uuid)
{
    if (control == 0)
        m_noticeEquip.clear();
    else if (GetControl(control))
        m_noticeEquip[control] = uuid;
}

void CPackagePage::dropNotices(const CPlayer& player)
{
    std::erase_if(m_noticeEquip, [&](const auto& notice) {
        const auto& [control, uuid] = notice;
        // Notices on controls other than slots stay until Open or a call with control 0. The test
        // also keeps the subtraction below from wrapping round: 2003 gives slot 3, but 1999 would
        // give a huge number.
        if (control < FIRST_SLOT || control >= FIRST_SLOT + WornSlots::kSlots)
            return false;
        const CGoods* item = player.GetGoodsByPosInEquip(control - FIRST_SLOT);
        return uuid.empty() || !item || item->GetUUID() != uuid;
    });
}

// The bag

void CPackagePage::askToUnlock()
{
    if (!GetUnlockbagexpandTable())
        return;
    const int page = nextPageOf(Me());
    // With all the pages bought there is nothing to ask, and no price is looked up.
    if (page > BagGrid::kPages)
        return;
    // The server may have opened it meanwhile: the next one has another price.
    AskToPay(formatText(kBuyPage, priceOf(page), page), priceOf(page), [this, page] {
        // The player is fetched anew, because the one who was asked may be gone by the time of the
        // answer.
        if (const CPlayer* player = GetMainPlayer(); player && nextPageOf(*player) == page)
            UnlockPackage();
    });
}

// It can be called without the question, so it repeats the checks for the table, the page and the
// gold.
void CPackagePage::UnlockPackage()
{
    CPlayer* player = GetMainPlayer();
    if (!player || !GetUnlockbagexpandTable())
        return;
    // Chosen before the checks below, so the bag goes to this tab even if nothing is bought.
    m_bagTabs.Choose(BagGoods::kAll);
    const int page = nextPageOf(*player);
    // The order matters: the price is read only for a page within the bag.
    if (page > BagGrid::kPages || !MayPayGold(priceOf(page)))
        return;
    player->UnlockBag(page);
    // The grid counts its pages from 0, so bought page 3 is turned to as 2.
    m_grid.TurnTo(page - 1);
    m_grid.PlayUnlocked();
}

RECTF CPackagePage::GetGoodsRectByUuid(const std::string& uuid)
{
    return showFirst([&](const PackageGoods& item) { return item.uuid == uuid; });
}

// If several items share the key, the first in the order of GetAll is taken.
RECTF CPackagePage::GetGoodsRectByOrgName(const std::string& key)
{
    return showFirst([&](const PackageGoods& item) { return item.key == key; });
}

// Searches all the goods, then sets tab, page and mode to suit the find, and opens the window if
// it is closed. When nothing fits, tab, mode and visibility stay as they were.
template <class Test>
RECTF CPackagePage::showFirst(Test isMeant)
{
    FreshGoodsPos();
    const std::vector<PackageGoods>& items = m_goods.GetAll();
    const auto found = std::ranges::find_if(items, isMeant);
    if (found == items.end())
        return {};
    // Copied before anything else happens: Open marks the goods as changed, and the iterator might
    // not outlast a new list.
    const int position = found->position;
    m_bagTabs.SetChosen(BagGoods::kAll);
    m_grid.ShowTab(BagGoods::kAll);
    // The division gives the page from 0: with 20 cells to a page, position 45 would be on page 2.
    m_grid.TurnTo(position / BagGrid::kCells);
    // Has to be set before Open, which would otherwise show the chosen tab anew.
    m_keepsPlace = true;
    showMode(kBag);
    if (!IsVisible())
        Open();
    return m_grid.GetCell(position);
}

// Unlike the lookups of items, this neither opens the window nor changes the mode; the caller does
// that. A tab out of range is not chosen but still handed on to Find.
RECTF CPackagePage::GetTitleRectByName(const std::string& title, int tab)
{
    m_keepsPlace = true;
    if (tab >= 0 && tab < TitleList::kTabs)
        m_titleTabs.SetChosen(tab);
    return m_titles.Find(title, tab);
}

RECTF CPackagePage::GetCellRect(int position) const
{
    // The mode counts too, since the grid is drawn only in the bag.
    return IsVisible() && m_mode == kBag && m_grid.Shows(position) ? m_grid.GetCell(position) : RECTF{};
}

// Drawing

void CPackagePage::DrawUnder()
{
    CPlayer& player = Me();
    drawShortcuts(player);
    drawRole(player);
    // The enlarged figure is left to DrawOver, so that it lies above everything drawn here.
    if (!m_figure.IsEnlarged())
        m_figure.Draw(player);
    drawWorn(player);
    if (m_mode == kBag)
        drawBag();
    else if (m_mode == kAttributes)
        drawAttributes();
    else
        drawTitles();
    drawModes();
}

void CPackagePage::DrawOver()
{
    if (m_figure.IsEnlarged())
        m_figure.Draw(Me());
}

void CPackagePage::drawModes()
{
    for (int mode = kBag; mode <= kTitles; ++mode) {
        const RECTF& button = RectOf(FIRST_MODE + static_cast<unsigned>(mode));
        // The current mode takes no tap; entering it again would throw the titles back to their
        // first tab.
        if (mode != m_mode)
            Touchable(
                button, [this, mode] { enterMode(mode); }, Fires::OnTap, kButtonSound);
        DrawIcon(button, 0, mode == m_mode ? 46 : 47);
        RECTF line = RectOf(FIRST_MODE_LABEL + static_cast<unsigned>(mode));
        for (const std::string& text : m_modeLabels[mode]) {
            DrawText(text, line, kModeLabel);
            // A further line of a wrapped label goes one line height lower.
            line = Moved(line, 0, -line.Height());
        }
    }
}

void CPackagePage::drawShortcuts(const CPlayer& player)
{
    for (unsigned i = 0; i < std::size(kShortcuts); ++i) {
        const auto& shortcut = kShortcuts[i];
        const RECTF& button = RectOf(FIRST_SHORTCUT + i);
        const ButtonLook look = {.icon = shortcut.icon, .grow = 10};
        const bool isOpen = player.GetVarInt(shortcut.gate) > 0;
        // The control follows the gate at each drawing, so a function that opens meanwhile becomes
        // usable without reopening the bag.
        Enable(FIRST_SHORTCUT + i, isOpen);
        if (isOpen) {
            Button(button, look, "", [this, i] {
                kShortcuts[i].open();
                Close();
            });
            continue;
        }
        const RECTF& caption = RectOf(FIRST_CAPTION + i);
        DrawButton(button, look, ButtonState::Off);
        // The reason depends on the shortcut: the second one, with i = 1, takes text 180930.
        DrawText(kFirstClosed + static_cast<int>(i), caption, kCaption);
        DrawText(kClosedUntil, Moved(caption, 0, -caption.Height()), kCaption);
    }
}

void CPackagePage::drawRole(const CPlayer& player)
{
    DrawText(player.GetName(), RectOf(NAME), kRoleName);
    DrawText(formatText(kLevel, player.GetLevel()), RectOf(LEVEL),
             {.colour = kRoleName.colour, .scale = 0.7f, .align = Align::Right});
    DrawDigits(player.GetFightPowerValue(), RectOf(POWER));

    // The result of Touchable sets the growth, which the icon and the badge share so that they
    // swell together.
    const float growth = Touchable(
                             RectOf(VIP), [] { OpenVipPage(); }, Fires::OnTap, kButtonSound)
                             ? 5
                             : 0;
    DrawIcon(Grow(RectOf(VIP), growth), 25, 85);
    const int set = GetVipImagesetId(player.GetVipLevel()), icon = GetVipIconId(player.GetVipLevel());
    // A negative id stands for no badge, and must not reach the casts to unsigned.
    if (set >= 0 && icon >= 0)
        DrawIcon(Grow(RectOf(VIP_BADGE), growth), static_cast<unsigned>(set), static_cast<unsigned>(icon));

    const Experience experience(player);
    DrawBar(RectOf(EXPERIENCE), experience.part, 3, 18);
    DrawText(formatText(kExperience, experience.gained, experience.needed), RectOf(EXPERIENCE),
             {.colour = kWhite, .scale = 0.9f, .outline = 0x7F000000});
}

void CPackagePage::drawWorn(const CPlayer& player)
{
    m_slots.Draw(m_goods.GetWorn(), player.GetOcupation());
    DrawIcon(RectOf(SET_BONUS), 13, 36);
    // Drawn after the items and before the effects, so a notice lies over its item but under an
    // effect.
    for (const auto& [control, uuid] : m_noticeEquip)
        m_notice.Draw(Grow(RectOf(control), 20));
    m_slots.DrawEffects(player.m_bag.lastEquipSlot);
}

void CPackagePage::drawBag()
{
    DrawPanel(RectOf(TAB_FRAME), "StaticNormal3");
    m_bagTabs.Draw();
    m_grid.Draw();
}

void CPackagePage::drawAttributes()
{
    DrawPanel(RectOf(ATTRIBUTE_FRAME), "StaticNormal3");
    m_attributes.Draw([this](const Attribute& attribute, const ListCell& row) {
        // Rows 0, 2, 4 and so on get the stripe, drawn first so that the text lies on it.
        if (row.index % 2 == 0)
            DrawIcon(row[STRIPE], 0, 68);
        DrawText(attribute.labelText, row[ATTRIBUTE], kAttribute);
        const TextStyle value = kAttribute.Coloured(0xFFCCC3BA);
        if (m_explains)
            DrawText(attribute.explanationText, row[EXPLANATION], value);
        else
            DrawText(attribute.value, row[VALUE], value);
    });
}

void CPackagePage::drawTitles()
{
    DrawPanel(RectOf(TITLE_FRAME), "StaticNormal3");
    m_titleTabs.Draw();
    m_titles.Draw();
}
