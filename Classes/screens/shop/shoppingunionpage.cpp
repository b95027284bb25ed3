/*
 * Runs the guild's shop, paid from the player's variable UNION_CONTRIBUTE_VAL. The opener turns
 * away players without a formal guild, then marks the page as wanted and asks the server. InitData
 * reads the offers and sorts them by guild level, and from then on an offer's place in m_offers is
 * its row on the screen, which the guide's lookup and the buttons rely on. Closed offers are shown
 * with the level they need, but buy refuses them.
 */
#include "Classes/screens/shop/shoppingunionpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    PANEL = 1000,
    ORNAMENT = 1001,
    CLOSE = 1004,
    AREA = 1007,
    CELL = 1008,
    CONTRIBUTION = 2004,
    CONTRIBUTION_ICON = 2008,
    HELP = 3000,
};

enum Text {
    kHasNoGuild = 11509,
    kIsClosed = 41076,
    kBuy = 180504,
    kHelpTexts = 180661,
    kClosed = 180830,
    kNeedsGuildLevel = 180849,
    kFromGuildLevel = 180884,
    kLacksContribution = 186010,
};

constexpr const char* kContribution = "UNION_CONTRIBUTE_VAL";

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Icon(ORNAMENT, 10, 36),
    dress::Icon(CONTRIBUTION_ICON, 5, 45).Over(),
};

}  // namespace

// True means that the server was asked, not that the page is open. A null parent leaves the one
// set earlier in place.
bool OpenUnionShoppingPage(bool first, bool second, ga::ui::Dialog* parent)
{
    CPlayer* player = GetMainPlayer();
    if (!player || GetOwnUnionType() != kFormalUnion) {
        TNotify(kHasNoGuild);
        return false;
    }
    Want<CShoppingUnionPage>();
    AskAsPlayer([=](CPlayer& asker) {
        asker.ExcuteScriptFunction("s_requestunionshoppinginfo", int{first}, int{second}, 0);
    });
    if (CShoppingUnionPage* page = GetPage<CShoppingUnionPage>(); page && parent)
        page->SetCurOpenPage(parent);
    return true;
}

void CShoppingUnionPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    OnClick(HELP, kCloseSound, [] { ShowHelp(GetStringByID(kHelpTexts)); });
    m_offers.Place(AREA, CELL, {.columns = 2, .rowsInSight = ListShape::kToTheEdge});
}

// Without the goods table the old offers stay; past that check they are gone, whatever the new
// list holds. A broken entry returns before the sorting, so the offers ahead of it keep the order
// in which they were sent.
bool CShoppingUnionPage::InitData(const Json& list)
{
    if (!GetGoodsTable())
        return false;
    m_offers.Clear();
    for (const Json& json : list["goodstable"].items()) {
        MemberReader members(json);
        Offer offer = ReadLimitedOffer(members, "DW_UNION");
        offer.guildLevel = members.number("unionlev");
        // Any number above 0 closes the offer.
        offer.isClosed = members.number("blocked") > 0;
        if (!members.isWhole())
            return false;
        m_offers.Add(std::move(offer));
    }
    // Stable, so offers of the same level keep the server's order: levels 3, 1, 3 become 1 and
    // then the two 3s as they came.
    std::ranges::stable_sort(m_offers, {}, &Offer::guildLevel);
    m_offers.Reset();
    // No broken entry was met by now, but a list that is itself invalid still has to count as a
    // failure.
    return static_cast<bool>(list);
}

void CShoppingUnionPage::Open()
{
    m_guideMark.Restart();
    GridShop::Open();
}

// A null key is searched for as an empty one, because a string_view can't be made from a null
// pointer. Of several offers with the same key the first is found. The pointer leads into m_offers
// and mustn't be kept beyond the next InitData.
GridShop::Offer* CShoppingUnionPage::find(const char* key)
{
    const auto offer = std::ranges::find(m_offers, std::string_view(key ? key : ""), &Offer::key);
    return offer == m_offers.end() ? nullptr : &*offer;
}

// Unknown goods give false too, so false alone doesn't tell that something can be bought.
bool CShoppingUnionPage::GetGoodsIsOpen(const char* key)
{
    const Offer* offer = find(key);
    return offer && offer->isClosed;
}

RECTF CShoppingUnionPage::GetButtonRectByOrgName(const char* key)
{
    Offer* offer = find(key);
    if (!offer)
        return {};
    // Closed goods bring a notice instead of a mark, but are still scrolled to, and their button's
    // rectangle is returned.
    if (offer->isClosed)
        TNotify(kIsClosed);
    else
        offer->isMarked = true;
    // The distance from the first offer is the row: the third offer gives 2. An offer was found,
    // so the list can't be empty here.
    const int row = static_cast<int>(offer - &m_offers[0]);
    m_offers.ScrollTo(row);
    return ButtonIn(m_offers.GetCell(row));
}

void CShoppingUnionPage::Update()
{
    UpdateCounts(m_offers);
}

void CShoppingUnionPage::buy(const Offer& offer)
{
    if (offer.isClosed)
        return Tell(formatText(kNeedsGuildLevel, offer.guildLevel));
    // Sounds for a sold offer as well, but not for a closed one. The button itself is given
    // kNoSound, so that a tap isn't heard twice.
    PlayUiSoundEffect(kBuySound);
    if (offer.isSold)
        return;
    LetNextTapCount(ButNoDoubleTap);
    if (MayPay(Me().GetVarInt(kContribution), offer.cost, [] { Tell(kLacksContribution); }))
        Me().BuyUnionGoods(offer.index);
}

void CShoppingUnionPage::DrawOver()
{
    m_offers.Draw([this](const Offer& offer, const ListCell& cell) {
        DrawOffer(offer, cell,
                  {.icon = {25, 115, 17.5f, 107.5f},
                   .coin = RectAt(120, 25, 33, 33),
                   .coinImageSet = 5,
                   .coinIcon = 45});
        const RECTF button = ButtonIn(cell);
        if (offer.isClosed)
            DrawText(formatText(kFromGuildLevel, offer.guildLevel),
                     {button.left, button.right, cell.rect.top + 75.5f, cell.rect.top + 75.5f},
                     {.colour = 0xFF828282, .scale = 0.8f, .level = Level::Lower});
        // The limit comes first in the label: a limited offer that is closed shows what remains,
        // and only one without a limit shows kClosed.
        BuyButton(
            cell, !offer.isSold && !offer.isClosed,
            offer.limit ? RemainingText(offer) : GetStringByID(offer.isClosed ? kClosed : kBuy),
            [this, i = cell.index] { buy(m_offers[i]); }, kNoSound);
    });
    DrawText(std::to_string(GetMyVarInt(kContribution)), RectOf(CONTRIBUTION),
             {.colour = 0xFFCCC3BA, .align = Align::Left});
}
