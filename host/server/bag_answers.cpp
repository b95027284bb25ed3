// What the bag asks for: more pages, order, and titles to wear.
#include <algorithm>
#include <memory>
#include <tuple>

#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/role.h"
#include "Classes/world/player/player_records.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int kPages = 5;

// They are bought one after the other.
void unlockPage(GameLink& link, Realm& realm, const zConfigTable& prices, int page)
{
    const Role* role = realm.player();
    if (!role || page != numberOf(*role, "BAG_COUNT") + 1 || page > kPages)
        return;
    const int price = prices.cellToInt32(page, "unlockcast");
    if (price <= 0 || take(link, realm, "gold", price))
        setVariable(link, realm, "BAG_COUNT", page);
}

// Equipment first, then the best of the rest; what is empty comes last.
void tidy(GameLink& link, Realm& realm)
{
    Role* role = realm.player();
    if (!role)
        return;
    const auto rank = [&](const std::string& uuid) {
        Item* item = findItem(*role, uuid);
        if (!item)
            return std::tuple(2, 0, std::string());
        const int isOther = !item->properties.contains(EGP_EQUIPPOS);
        return std::tuple(isOther, -item->properties[EGP_PINZHI], item->key);
    };
    std::ranges::stable_sort(role->bag, [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    const Json all = describe(*role);
    const std::string text = Json::object({{"bags", all["bags"]}, {"items", all["items"]}}).dumpCompact();
    Cmd::tagRefreshBag answer{};
    answer.length = static_cast<uint32_t>(text.size() + 1);
    link.send(RecordWriter(answer).addText(text, answer.length));
}

void wearTitle(GameLink& link, Realm& realm, const RecordReader& request)
{
    const auto wish = request.as<Cmd::tagUsingTitle>();
    Role* role = realm.player();
    if (!role)
        return;
    const auto title = role->titles.find(std::string(Cmd::text(wish.title)));
    if (title == role->titles.end())
        return;
    title->second = wish.action == Cmd::tagUsingTitle::kTakeUp;
    Cmd::tagUpdateUsingTitle answer;
    answer.playerId = role->id;
    answer.count = 1;
    stUseTitle entry;
    Cmd::setText(entry.title, title->first);
    entry.state = title->second ? stUseTitle::kWorn : 0;
    link.send(RecordWriter(answer).add(entry));
}

}  // namespace

void addBagAnswers(GameServer& server, Realm& realm)
{
    const auto prices = std::make_shared<zConfigTable>(readTable("data/unlockbagexpand.csv"));
    server.setFunction("unlockbag", [&realm, prices](GameLink& link, const std::string& text) {
        unlockPage(link, realm, *prices, Json::parse(text).at(0).number());
        return "";
    });
    server.setAnswer(Request::Relayed, 95, [&](GameLink& link, const RecordReader&) { tidy(link, realm); });
    server.setAnswer(Request::Relayed, 143,
                     [&](GameLink& link, const RecordReader& request) { wearTitle(link, realm, request); });
}

}  // namespace host
