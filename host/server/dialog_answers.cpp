// Stamina, which is bought in a dialog and comes back by itself; and the gifts of a code.
#include <strings.h>

#include <algorithm>
#include <memory>

#include "Classes/net/records/rewards.h"
#include "ga/math/saturate.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr const char* kStamina = "VIT_POINT";
constexpr const char* kNextPoint = "VIT_RESTORE_TIME";
constexpr int kStaminaBought = 60;
constexpr int kSecondsAPoint = 360;
constexpr const char* kCode = "YUJING";
constexpr const char* kHasUsedCode = "used_code";

class Stamina {
public:
    // Points that have come since he was last here arrive together.
    void restore(GameLink& link, Realm& realm) const
    {
        const Role* role = realm.player();
        if (!role)
            return;
        const int stamina = numberOf(*role, kStamina), due = numberOf(*role, kNextPoint);
        const int missing = realm.vips().cellToInt32(realm.vipLevelOf(*role), "maxvit") +
                            additions_.cellToInt32(role->level, "vitadd") - stamina;
        const int now = static_cast<int>(link.time().calendar());
        if (missing <= 0) {
            if (due != 0)
                setVariable(link, realm, kNextPoint, 0);
        } else if (due == 0) {
            setVariable(link, realm, kNextPoint, now + kSecondsAPoint);
        } else if (now >= due) {
            const int points = 1 + (now - due) / kSecondsAPoint;
            setVariable(link, realm, kStamina, stamina + std::min(points, missing));
            setVariable(link, realm, kNextPoint, due + points * kSecondsAPoint);
        }
    }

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
        setVariable(link, realm, kStamina,
                    ga::math::saturate<int>(int64_t{numberOf(*role, kStamina)} + kStaminaBought));
    }

private:
    const zConfigTable prices_{readTable("data/vitbuycost.csv")};
    const zConfigTable additions_{readTable("data/rolevit.csv")};
};

uint32_t useCode(GameLink& link, Realm& realm, const std::string& code)
{
    using Answer = Cmd::tagUseCodeResult;
    if (!realm.player())
        return Answer::kFailed;
    if (strcasecmp(code.c_str(), kCode) != 0)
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
    const auto stamina = std::make_shared<Stamina>();
    server.setFunction("VITbuy", [=, &realm](GameLink& link, const std::string&) {
        stamina->sell(link, realm);
        return "";
    });
    server.every(1000, [=, &realm](GameLink& link) { stamina->restore(link, realm); });
    server.setAnswer(Request::Extended, 116, [&](GameLink& link, const RecordReader& request) {
        Cmd::tagUseCodeResult answer{};
        answer.result = useCode(link, realm, std::string(Cmd::text(request.as<Cmd::tagUseCode>().code)));
        link.send(answer);
    });
}

}  // namespace host
