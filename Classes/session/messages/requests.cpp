/*
 * Builds requests and sends them to the server, either as records of their own or as notifications
 * with a name. Nothing here waits for a reply, and the functions return nothing. The check of a
 * receipt is the only one with conditions, since it needs a main player and appends a text of
 * variable length to its record.
 */
#include "Classes/session/messages/requests.h"

#include "Classes/net/records/session.h"
#include "Classes/session/game.h"
#include "Classes/world/player/player.h"
#include "ga/console/console.h"

void RequestPlayerInfoByIdAndType(int id, const std::string& name, int purpose)
{
    Cmd::tagSearchPlayer request{};
    request.id = id;
    request.type = purpose;
    Cmd::setText(request.name, name);
    SendMsgToServer(request);
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d ,num:%d]\n", request.byCmd,
                          request.byParam, request.length);
}

void BarHirePrompt()
{
    Cmd::tagBarHire request{};
    SendMsgToServer(request);
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d]\n", request.byCmd, request.byParam);
}

void OpenJJCPage()
{
    SendNotifyToServer("notify_requestonlinepkdata", "");
}

void RequestOnlinePkOverData()
{
    SendNotifyToServer("notify_requestpkoverdata", "");
}

void OpenFightBossPage()
{
    SendNotifyToServer("notify_BossState", "");
}

void RequestMonsterData()
{
    SendNotifyToServer("daoshimonsterdata", "");
}

void SendCheckReceiptMsgToServer(const std::string& product, const std::string& receipt)
{
    constexpr size_t kLongestReceipt = 59906;
    const CPlayer* buyer = GetMainPlayer();
    Cmd::tagCheckReceipt request{};
    if (!buyer)
        return;
    // The >= keeps room for the closing zero: a field of 64 bytes would take 63 characters. Too
    // long a text is refused whole, because a shortened product or receipt would be a different
    // one.
    if (product.size() >= sizeof request.productionIdentifier || receipt.size() > kLongestReceipt) {
        ga::console::OutputEx(12, "The receipt of %s is too long to be checked\n", product.c_str());
        return;
    }
    request.buyerID = buyer->GetID();
    request.buyerType = buyer->GetType();
    Cmd::setText(request.productionIdentifier, product);
    // One more than the receipt for the zero byte added below: 10 characters give 11. The two have
    // to change together.
    request.length = static_cast<int32_t>(receipt.size() + 1);
    SendMsgToServer(RecordWriter(request).addBytes(receipt).add('\0').bytes());
    // Not the receipt itself: whoever has it can claim the purchase.
    ga::console::OutputEx(
        14,
        "SendMsgToServer[byCmd:%d ,byParam:%d ,buyerID:%d ,buyerType:%d ,productionIdentifier:%s ,num:%d]\n",
        request.byCmd, request.byParam, request.buyerID, request.buyerType, product.c_str(), request.length);
}
