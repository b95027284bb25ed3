/*
 * Sells the goods that the shop table lists for one shop number, without asking the server for a
 * list. ShopRefresh() gathers the rows, puts them in order and hands them to CounterShop, and a
 * purchase goes to the server by the ware's key. The paidWith text set on loading later decides
 * which purse is tested and which coin is named.
 */
#include "Classes/screens/shop/shoppage.h"

#include <map>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id { NAME = 3000, DESCRIPTION = 3005 };

enum Text {
    kBuy = 10176,
    kReallyBuy = 10177,
    kAnyOccupation = 10184,
    kGold = 10264,
    kMoney = 10265,
    kLacks = 10266,
    kTitle = 10515,
};

constexpr int kBoughtSound = 48;

}  // namespace

void OpenShopPage(int shop)
{
    OpenPage<CShopPage>(shop);
}

void CShopPage::Build()
{
    Furnish(
        {.title = kTitle, .frame = Framed::ByType, .nameColour = kBlack, .anyOccupation = kAnyOccupation});
}

void CShopPage::Open(int shop)
{
    // The goods are filled in before the popup begins, so the page doesn't come up with those of
    // the last shop.
    PlayUiSoundEffect(kOpenSound);
    ShopRefresh(shop);
    BeginPopup();
}

void CShopPage::ShopRefresh(int shop)
{
    const zConfigTable* table = GetShopGoodsTable();
    // Lacking either table, the page is left with no ware chosen.
    if (!table || !GetGoodsTable())
        return ChooseNone();
    // Of two at one position the first counts.
    std::map<int, Ware> wares;
    // The map sorts by SHOPPOS, whatever the order of the rows: rows at 3, 1 and 1 give the first
    // of the two at 1, then the one at 3.
    for (const auto& row : table->rows()) {
        const auto number = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        const std::string key = table->cell(row.key(), "ORIGNAME");
        if (key.empty() || number("SHOPID") != shop || wares.contains(number("SHOPPOS")))
            continue;
        Ware ware(key);
        ware.price = number("PRICE");
        ware.least = number("PRICENUM");
        // Type 0 is paid with money, any other type with gold.
        const bool isForMoney = number("GOODSTYPE") == 0;
        ware.paidWith = isForMoney ? "money" : "gold";
        ware.coinIcon = isForMoney ? 30 : 29;
        wares.emplace(number("SHOPPOS"), std::move(ware));
    }
    std::vector<Ware> sorted;
    for (auto& [position, ware] : wares)
        sorted.push_back(std::move(ware));
    Fill(std::move(sorted));
}

void CShopPage::Describe(const Ware& ware)
{
    // Changes the text colour but hands the control its own shadow colour back.
    const auto paint = [this](unsigned id, unsigned colour) {
        ga::ui::Control& control = Get<ga::ui::Control>(id);
        control.SetTextColor(colour, colour, control.GetShadowColor());
    };
    paint(NAME, NameColourOf(ware.goods));
    paint(DESCRIPTION, kPlainText);
    // Set to an empty text when there is none, or the description of the ware chosen before would
    // stay.
    SetText(DESCRIPTION, ware.description ? GetStringByID(ware.description) : "");
}

void CShopPage::DrawPrice(const Ware& ware, const RECTF& place)
{
    DrawText(std::to_string(ware.price), place, {.colour = 0xFFCCC3BA, .align = Align::Left});
}

void CShopPage::Buy(const Ware& ware, int count)
{
    const bool isForGold = ware.paidWith == "gold";
    const int64_t cost = int64_t{ware.price} * count, has = isForGold ? Me().GetGold() : Me().GetMoney();
    const char* coin = GetStringByID(isForGold ? kGold : kMoney);
    // With 250 in hand, 3 pieces at 100 cost 300, so the notice names 50 and no question follows.
    if (has < cost)
        return TNoastL({formatText(kLacks, coin, cost - has)});
    // Holds its own copy of the key, since the ware may be gone by the time he says yes.
    const auto buy = [key = ware.key, count] {
        PlayUiSoundEffect(kBoughtSound);
        Me().BuyGoods(key, count);
    };
    AskToPay(formatText(kReallyBuy, ware.goods.GetName(), count, cost, coin), cost, buy, {.yes = kBuy});
}
