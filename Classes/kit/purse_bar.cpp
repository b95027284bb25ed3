/*
 * Shows up to three amounts of the main player and leads from their buttons to where more is to be
 * had. Place stores the layout and hooks up the buttons; Step then refreshes m_amounts and shows
 * or hides buttons, and Draw paints the texts that Step has stored. ShowMaterial supplies the key,
 * icon and mall tab for cells of Coin::Material, which stay hidden while the key is empty.
 */
#include "Classes/kit/purse_bar.h"

#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

namespace {

constexpr unsigned kAmountColour = 0xFFFFFEF0;
constexpr int kMoneyLevelText = 185035;  // holds a number

}  // namespace

// The level is the number within a text, so an edit of that text moves the limit. Without a player
// the answer is no.
bool IsOldEnoughForMoney()
{
    const CPlayer* player = GetMainPlayer();
    return player && player->GetRoleLevel() >= NumberInText(kMoneyLevelText);
}

void PurseBar::Place(const Purse& purse)
{
    m_purse = purse;
    for (const PurseCell& cell : purse.cells) {
        // The coin is copied into the callback, since the cell belongs to the caller's purse,
        // which may be gone by the time of a click.
        if (cell.coin != Coin::None && cell.button)
            GetOwner().OnClick(cell.button, purse.sound, [this, coin = cell.coin] { return getMore(coin); });
    }
}

void PurseBar::ShowMaterial(std::string key, unsigned icon, int mallTab)
{
    m_material = std::move(key);
    m_materialIcon = icon;
    m_materialTab = mallTab;
}

void PurseBar::Step(bool)
{
    for (size_t i = 0; i < m_amounts.size(); ++i) {
        const PurseCell& cell = m_purse.cells[i];
        m_amounts[i] = amountOf(cell.coin);
        // Asked at each step, so that the button appears as soon as he reaches the level while the
        // page is open.
        if (cell.coin == Coin::Money && cell.button && m_purse.moneyButton == Purse::Early::IsHidden)
            GetOwner().Show(cell.button, IsOldEnoughForMoney());
        else if (cell.coin == Coin::Material && cell.button)
            GetOwner().Show(cell.button, isShown(cell));
    }
}

bool PurseBar::isShown(const PurseCell& cell) const
{
    return cell.coin != Coin::None && (cell.coin != Coin::Material || !m_material.empty());
}

std::string PurseBar::amountOf(Coin coin) const
{
    const CPlayer* player = GetMainPlayer();
    if (!player || coin == Coin::None)
        return "";
    // A cap of 0 means that there is no role to read yet; the text is then empty rather than
    // something like "0/0".
    if (coin == Coin::Stamina)
        return GetStaminaCap() ? std::to_string(GetStamina()) + "/" + std::to_string(GetStaminaCap()) : "";
    // None and Stamina have returned above, so what falls through to the last branch is Material,
    // counted in the backpack by its key.
    const int64_t amount = coin == Coin::Gold       ? player->GetGold()
                           : coin == Coin::Money    ? player->GetMoney()
                           : coin == Coin::Critters ? player->GetCritters()
                           : coin == Coin::Essence  ? player->GetEssence()
                                                    : int64_t{player->GetBackPackGoodsNum(m_material)};
    std::string text = std::to_string(amount);
    if (m_purse.hasCommas)
        ChangeNum2Simple(amount, text, true);
    return text;
}

unsigned PurseBar::iconOf(Coin coin) const
{
    // Indexed by the value of Coin, so both orders must agree: Stamina is 3 and takes 31. Material
    // is 6, beyond the end, and must be caught before the lookup.
    constexpr unsigned kIcons[] = {0, 29, 30, 31, 134, 136};
    return coin == Coin::Material ? m_materialIcon : kIcons[static_cast<int>(coin)];
}

bool PurseBar::getMore(Coin coin) const
{
    // The level is checked at the click for IsHidden as well as for DoesNothing; only Works lets
    // him through at any level.
    if (coin == Coin::Money && m_purse.moneyButton != Purse::Early::Works && !IsOldEnoughForMoney())
        return false;
    if (coin == Coin::Gold)
        OpenCShoppingMallPage(m_purse.mallTab);
    else if (coin == Coin::Material)
        OpenCShoppingMallPage(m_materialTab);
    else if (coin == Coin::Stamina)
        TouchGouMaiTiLi();
    else if (coin == Coin::Essence)
        ShowSource("shengmingjinghua");
    else if (coin == Coin::Money)
        ShowSource("money");
    return true;
}

RECTF PurseBar::placeOfIcon(const RECTF& frame, size_t cell) const
{
    constexpr float kIndent = 5;
    if (m_purse.hasOwnSizes) {
        const RECTF icon = IconIn(frame, 0, iconOf(m_purse.cells[cell].coin));
        // IconIn centres the icon in the frame; the shift puts its left edge 5 units from the
        // frame's and keeps the height at which it stands.
        return Moved(icon, frame.left + kIndent - icon.left, 0);
    }
    // A frame 40 high gives an icon 40 wide and 35 high, which starts 2 units from the frame's
    // top.
    const RECTF size = m_purse.sizedAs ? IconIn(frame, 0, m_purse.sizedAs)
                                       : RectAt(0, 0, frame.Height(), frame.Height() - 5);
    return RectAt(frame.left + (cell == 0 || m_purse.indentsAll ? kIndent : 0), frame.top + 2, size.Width(),
                  size.Height());
}

void PurseBar::Draw() const
{
    Page& page = GetOwner();
    for (size_t i = 0; i < m_amounts.size(); ++i) {
        const PurseCell& cell = m_purse.cells[i];
        // A cell is also skipped when the control that its amount is drawn in has an empty
        // rectangle.
        if (!isShown(cell) || IsEmpty(page.RectOf(cell.amount ? cell.amount : cell.frame)))
            continue;
        const RECTF& frame = page.RectOf(cell.frame);
        const RECTF icon = cell.icon ? page.RectOf(cell.icon) : placeOfIcon(frame, i);
        // The room that the icon takes at the left of the frame. The amount starts 10 units after
        // it: a frame 40 high, with neither hasOwnSizes nor sizedAs, puts it 50 from the left
        // edge.
        const float size = m_purse.hasOwnSizes ? icon.Width()
                           : m_purse.sizedAs   ? icon.right - frame.left
                                               : frame.Height();
        DrawPanel(frame, "StaticNormal10", 0, m_purse.frameColour);
        DrawIcon(icon, 0, iconOf(cell.coin));
        DrawText(
            m_amounts[i], cell.amount ? page.RectOf(cell.amount) : Moved(frame, size + 10, 0),
            {.colour = kAmountColour, .scale = m_purse.scale, .align = Align::Left, .level = m_purse.level});
    }
}
