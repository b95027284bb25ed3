// What the bag asks for: more pages, order, and titles to wear.
#include <algorithm>
#include <tuple>

#include "Classes/net/records/player.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/role.h"
#include "Classes/world/player/player_records.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Opens bag pages, sorts the bag and puts titles on or off at the client's request. Each handler
// works on the player's own role, and the bag or the title is then sent back as it now stands. A
// page out of turn or a title he lacks is dropped without an answer.
constexpr int kPages = 5;

// They are bought one after the other.
void unlockPage(Player& player, int page)
{
    // With BAG_COUNT at 2 only page 3 passes, so no page is skipped or paid for twice.
    if (page != player.number("BAG_COUNT") + 1 || page > kPages)
        return;
    const int price = player.realm.table("data/unlockbagexpand.csv").cellToInt32(page, "unlockcast");
    // A price of 0 or less opens the page for nothing; otherwise the count moves on only if take
    // succeeds.
    if (price <= 0 || player.take("gold", price))
        player.set("BAG_COUNT", page);
}

// Equipment first, then the best of the rest; what is empty comes last.
void tidy(Player& player)
{
    const auto rank = [&](const std::string& uuid) {
        Item* item = findItem(player.role, uuid);
        if (!item)
            return std::tuple(2, 0, std::string());
        const int isOther = !item->properties.contains(EGP_EQUIPPOS);
        // Tuples compare from left to right: the minus puts a higher EGP_PINZHI first, and the key
        // decides between equals.
        return std::tuple(isOther, -item->properties[EGP_PINZHI], item->key);
    };
    std::ranges::stable_sort(player.role.bag,
                             [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    player.sendBag();
}

void wearTitle(Player& player, Cmd::tagUsingTitle wish)
{
    const auto title = player.role.titles.find(std::string(Cmd::text(wish.title)));
    if (title == player.role.titles.end())
        return;
    title->second = wish.action == Cmd::tagUsingTitle::kTakeUp;
    Cmd::tagUpdateUsingTitle answer;
    answer.playerId = player.role.id;
    answer.count = 1;
    stUseTitle entry;
    Cmd::setText(entry.title, title->first);
    entry.state = title->second ? stUseTitle::kWorn : 0;
    player.send(RecordWriter(answer).add(entry));
}

}  // namespace

void addBagAnswers(GameServer& server)
{
    server.onCall("unlockbag", unlockPage);
    server.onRelayed<Cmd::tagRefreshBag>(tidy);
    server.onRelayed<Cmd::tagUsingTitle>(wearTitle);
}

}  // namespace host
