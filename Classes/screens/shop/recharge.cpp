/*
 * Carries a purchase from the request for an order to the hand-over to the channel's SDK. Nothing
 * is kept here between the steps: the caller holds the ProductOrder made from the server's answer
 * and passes it to the question and then to the payment. The price travels in whole hundredths, so
 * both work from the same amount.
 */
#include "Classes/screens/shop/recharge.h"

#include <climits>
#include <cmath>

#include "Classes/net/records/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "platform/channel_sdk.h"
#include "platform/settings.h"
#include "platform/shell.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text { kBuyGold = 10650, kBuyArticle = 10655, kBuyGoldWithBonus = 10656 };

// The game waits for the server, not for the SDK.
class UBPayListenerImpl : public platform::UBPayListener {
    void onPaySuccess(const platform::UBPayResult&) override {}
    void onPayPending(const platform::UBPayResult&) override {}
    void onPayFail(const char* reason) override
    {
        ga::console::OutputEx(12, "Not paid: %s\n", reason ? reason : "");
    }
};

std::string nameOf(const SELLGOODS& product)
{
    // "gold1" to "gold7"
    const std::string& key = product.origname;
    // The length is tested first, so key[4] exists. Keys such as "gold8" or "gold12" fall through
    // to the product's own name.
    const bool isGold = key.size() == 5 && key.starts_with("gold") && key[4] >= '1' && key[4] <= '7';
    return isGold ? GetGoodsInfo("gold").GetName() : GetStringByID(product.nameId);
}

}  // namespace

std::optional<ProductOrder> MakeOrder(std::string_view id, float price, int count)
{
    // Rounded, not cut off: 19.99 as a float times 100 is slightly below 1999, and a plain cast
    // would give 1998.
    const double hundredths = std::round(double{price} * 100);
    // Written as a negation so that NaN, which fails every comparison, is refused too. The upper
    // bound keeps the cast to int defined. A price of 0 passes.
    if (!(hundredths >= 0 && hundredths <= INT_MAX) || !Json(id))
        return std::nullopt;
    return ProductOrder{std::string(id), static_cast<int>(hundredths), count};
}

void RequestOrder(const SELLGOODS& product)
{
    Cmd::tagReqBuyProduct request{};
    request.product = static_cast<uint32_t>(product.index);
    Cmd::setText(request.channel, platform::shell().channelCode());
    SendMsgToServer(request);
}

std::string DescribePurchase(const SELLGOODS& product, const ProductOrder& order)
{
    const double price = order.price / 100.0;
    // An amount of 1 stands for an article, which is named; other amounts are given as a number of
    // gold.
    if (product.sellnum == 1)
        return formatText(kBuyArticle, price, GetStringByID(product.nameId));
    return product.isFirst ? formatText(kBuyGoldWithBonus, price, product.sellnum, product.buybacknum)
                           : formatText(kBuyGold, price, product.sellnum);
}

void PayProductByChannel(const SELLGOODS& product, const ProductOrder& order)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // The SDK gets a pointer to it and may answer after this function has returned, so it must
    // outlive the call.
    static UBPayListenerImpl listener;
    // Numbers go in as text. The order's id reaches the SDK only in here.
    const Json extra = Json::object({{"AppStore", product.appProductId},
                                     {"peltoprodID", product.storeProductId},
                                     {"Type", std::to_string(product.type)},
                                     {"Order", order.id},
                                     {"playerID", std::to_string(player->GetID())},
                                     {"Multiple", "1"},
                                     {"Productid", product.appProductId},
                                     {"serverId", std::to_string(platform::settings::getInt("lastzoneid"))}});
    platform::channelSdk().pay({.productId = product.appProductId,
                                .productName = nameOf(product),
                                .order = order.count,
                                .price = order.price,
                                .extra = extra.dumpCompact()},
                               &listener);
}
