// What the common dialogs ask for: stamina, and the gifts of a code.
#include <algorithm>
#include <memory>

#include "Classes/net/records/rewards.h"
#include "ga/math/saturate.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int kStaminaBought = 60;
constexpr std::string_view kCode = "YUJING";
constexpr const char* kHasUsedCode = "used_code";

class StaminaShop {
public:
    void sell(GameLink& link, Realm& realm) const
    {
        const Role* role = realm.player();
        if (!role)
            return;
        const int vip = realm.vipLevelOf(*role);
        const int bought = numberOf(*role, "TODAY_BUY");
        if (bought >= realm.vips().cellToInt32(vip, "recoverbuy"))
            return;
        const uint32_t price = prices_.cellToUInt32(bought + 1, "v" + std::to_string(vip) + "cost");
        if (role->purse.gold < price)
            return;
        setAmount(link, realm, "gold", role->purse.gold - price);
        setVariable(link, realm, "TODAY_BUY", bought + 1);
        setVariable(link, realm, "VIT_POINT",
                    ga::math::saturate<int>(int64_t{numberOf(*role, "VIT_POINT")} + kStaminaBought));
    }

private:
    const zConfigTable prices_{readTable("data/vitbuycost.csv")};
};

uint32_t useCode(GameLink& link, Realm& realm, std::string_view code)
{
    using Answer = Cmd::tagUseCodeResult;
    if (!realm.player())
        return Answer::kFailed;
    if (code != kCode)
        return Answer::kUnknown;
    if (numberOf(*realm.player(), kHasUsedCode))
        return Answer::kUsed;
    if (!give(link, realm, "plum_wine", 3))
        return Answer::kFailed;
    setVariable(link, realm, kHasUsedCode, 1);
    return Answer::kAccepted;
}

}  // namespace

void addDialogAnswers(GameServer& server, Realm& realm)
{
    server.setFunction("VITbuy",
                       [&, shop = std::make_shared<StaminaShop>()](GameLink& link, const std::string&) {
                           shop->sell(link, realm);
                           return "";
                       });
    server.setAnswer(Request::Extended, 116, [&](GameLink& link, const RecordReader& request) {
        Cmd::tagUseCodeResult answer{};
        answer.result = useCode(link, realm, Cmd::text(request.as<Cmd::tagUseCode>().code));
        link.send(answer);
    });
}

}  // namespace host
