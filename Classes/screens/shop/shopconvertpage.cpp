/*
 * Exchanges goods or essence for the wares of a list that the server sends. Opening asks for the
 * list by script, and InitData() turns the JSON answer into wares for CounterShop, those of the
 * player's level first. Prices are compared with what he holds at that moment, both when drawn and
 * when he buys, and an exchange is sent after he has agreed.
 */
#include "Classes/screens/shop/shopconvertpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/shop/offer.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id { SCROLLBAR = 1006, DESCRIPTION = 3005, FIRST_LINE = 4004 };

enum Text {
    kAnyOccupation = 160058,
    kReallyExchange = 180271,
    kExchange = 180272,
    kLacks = 180273,
    kTitle = 180275,
    kHasAndNeeds = 180471,
};

constexpr size_t kFewGoods = 5;
constexpr int kExchangedSound = 18;
constexpr const char* kEssence = "shengmingjinghua";

// Essence is a figure of the player and doesn't lie in his bags, so its key is caught before the
// goods are counted.
int64_t amountOf(const CPlayer& player, const std::string& key)
{
    return key == kEssence ? int64_t{player.GetEssence()} : player.GetGoodsAmountInBags(key);
}

}  // namespace

void OpenShopConvertPage(int list)
{
    Want<CShopConvertPage>();
    AskAsPlayer([list](CPlayer& player) { player.ExcuteScriptFunction("s_requestconvertshopinfo", list); });
}

void CShopConvertPage::Build()
{
    Furnish(
        {.title = kTitle, .frame = Framed::ByTable, .nameColour = kWhite, .anyOccupation = kAnyOccupation});
    m_description.PlaceLines(DESCRIPTION, FIRST_LINE, {.colour = 0xFFCCC3BA, .level = Level::Lower});
}

void CShopConvertPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

bool CShopConvertPage::InitData(const Json& list)
{
    // Empties the shop first, so that the early return below doesn't leave the goods of an earlier
    // list.
    FillBroken({});
    const CPlayer* player = GetMainPlayer();
    if (!GetGoodsTable() || !player || !list["cellnum"].isNumber())
        return false;
    // Rounds down to tens: level 47 gives 40, and levels below 10 give 0. Wares with exactly this
    // limit go to the front.
    const int band = static_cast<int>(player->GetLevel()) / 10 * 10;
    std::vector<Ware> ofHisLevel, others;
    for (const Json& json : list["itemarry"].items()) {
        if (json.isNull())
            continue;
        MemberReader members(json);
        Ware ware(members.text("orgname"));
        ware.index = members.number("index");
        ware.paidWith = members.text("costorgname");
        ware.coinImageSet = members.number<unsigned>("costimageid");
        ware.coinIcon = members.number<unsigned>("costiconid");
        ware.price = members.number("costnum");
        ware.least = members.number("perbuynum");
        // The value isn't used. It is read so that an entry without it counts as broken in the
        // isWhole() test below.
        members.number("limitnum");
        if (!members.isWhole()) {
            FillBroken(std::move(ofHisLevel));
            return false;
        }
        (ware.levelLimit == band ? ofHisLevel : others).push_back(std::move(ware));
    }
    // Both groups keep the server's order among themselves.
    std::ranges::move(others, std::back_inserter(ofHisLevel));
    Fill(std::move(ofHisLevel));
    return true;
}

void CShopConvertPage::Describe(const Ware& ware)
{
    m_description.SetMarkup(ware.description > 0 ? GetStringByID(ware.description) : "");
}

void CShopConvertPage::DrawPrice(const Ware& ware, const RECTF& place)
{
    const int64_t has = amountOf(Me(), ware.paidWith);
    // Green when he has enough for one piece; the count chosen plays no part here.
    DrawText(formatText(kHasAndNeeds, has, ware.price), place,
             {.colour = has >= ware.price ? 0xFF00A600 : 0xFFDF0000, .scale = 0.9f, .align = Align::Left});
}

void CShopConvertPage::Buy(const Ware& ware, int count)
{
    // Widened before multiplying, so a high price times a large count doesn't overflow. With 30 in
    // hand, 3 pieces at 20 cost 60, and the notice names the 30 that are lacking.
    const int64_t cost = int64_t{ware.price} * count, has = amountOf(Me(), ware.paidWith);
    const char* paidWith = GetGoodsInfo(ware.paidWith).GetName();
    if (has < cost)
        return TNotify3(formatText(kLacks, "#c0efff", paidWith, cost - has).c_str());
    // Keeps copies of index and count, because the answer may come after the list has been filled
    // anew and the ware is gone.
    const auto exchange = [index = ware.index, count] {
        PlayUiSoundEffect(kExchangedSound);
        Me().ConvertGoods(index, count);
    };
    AskToPay(formatText(kReallyExchange, ware.goods.GetName(), count, cost, paidWith), cost, exchange,
             {.yes = kExchange});
}

void CShopConvertPage::DrawOver()
{
    // With so few goods a plain panel fills the scrollbar's place. It is drawn before the base
    // class so that it lies beneath.
    if (GetWares().size() <= kFewGoods)
        DrawPanel(RectOf(SCROLLBAR), "ScrollbarNormal");
    CounterShop::DrawOver();
    m_description.Draw();
}
