// Who fights for others: partners from the player's union, players for hire, and stars to be challenged.
#include "host/server/mercenary_answers.h"

#include <algorithm>
#include <array>
#include <optional>
#include <ranges>

#include "Classes/net/bytes_stream.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/shapes.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/union_answers.h"

namespace host {

namespace {

// Brings other roles into the player's fights for a price. A chosen union member waits as an id in
// a player variable until a stage or a record calls him in, and only then is he paid for. Hires
// are kept in the player's role as ids with an end time, and are looked up among the realm's
// strangers whenever they are shown or charged. Stars are ranked by power for each request, with a
// wait between fights that gold can end.
constexpr int kMustFightAlone = 197158;  // a text
constexpr const char* kChosen = "HIRED_ID";
constexpr const char* kRelives = "HIRE_RELIVE";
// In gold, for the first, the second and each later rescue; bringChosenPartner starts the count
// again.
constexpr std::array kRelivePrices = {2, 4, 8};
constexpr uint32_t kHour = 3600, kHireTime = 2 * kHour;
constexpr size_t kStars = 5;
// The wait is sold in begun pieces of five minutes, so the full half hour is 6 pieces and costs 30
// gold.
constexpr uint32_t kStarCooldown = kHour / 2, kCooldownPiece = 300;
constexpr int kCooldownPrice = 5, kPrize = 3000;

// Partners

// He comes into the stage, or into the running fight, for a reward that grows with each time. Once he has
// rested he comes for nothing again.
void bringChosenPartner(Player& player)
{
    const int id = player.number(kChosen);
    const std::optional<Role> partner = findUnionMember(player, static_cast<uint32_t>(id));
    if (!partner)
        return;
    constexpr int kRest = 12 * 3600;  // s, as the client reckons it
    const std::string helps = std::to_string(id) + "_HELP", lastHelp = helps + "_TIME";
    const int now = static_cast<int>(player.now());
    // Earlier visits pick the row of the price. Each visit renews the time, so the count only
    // falls back to 0 when twelve hours pass without one.
    const int count = now - player.number(lastHelp) < kRest ? player.number(helps) : 0;
    const int price = player.realm.table("data/hiredexpend.csv").cellToInt32(count, "expend");
    // A partner who comes for nothing skips take. When the gold is lacking, the choice and the
    // counts stay as they were.
    if (price > 0 && !player.take("gold", price))
        return;
    player.set(helps, count + 1);
    player.set(lastHelp, now);
    player.set(kRelives, 0);
    // One visit uses up the choice; he has to be chosen again for the next.
    player.set(kChosen, 0);
    Cmd::tagOffLinePlayerData data{};
    data.enters = 1;
    player.sendPacked(data, describe(*partner).dumpCompact());
}

void saveCompanion(Player& player, int companion)
{
    const int count = player.number(kRelives);
    // The index stops at the last price: the third rescue costs 8, and so does the fourth.
    if (!player.take("gold", kRelivePrices[std::min<size_t>(count, kRelivePrices.size() - 1)]))
        return;
    player.set(kRelives, count + 1);
    player.call("companion_saved", std::to_string(companion));
}

// Hires

uint32_t priceOf(const Role& role)
{
    // Level 30 costs 1200 money. To relive him takes a quarter of it, 300, and a hire for gold a
    // fortieth, 30.
    return static_cast<uint32_t>(role.level) * 40;
}

uint32_t relivePriceOf(const Role& role)
{
    return priceOf(role) / 4;
}

bool isForGold(const Role& role)
{
    // The currency follows from the id alone, so listForHire and hire agree on it without storing
    // it.
    return role.id % 4 == 0;
}

int hirePriceOf(const Role& role)
{
    return static_cast<int>(isForGold(role) ? priceOf(role) / 40 : priceOf(role));
}

const Role* findStranger(const Player& player, uint32_t id)
{
    const auto role = std::ranges::find(player.realm.strangers, id, &Role::id);
    // Points into the realm's own list; null tells callers that nobody there has this id.
    return role == player.realm.strangers.end() ? nullptr : &*role;
}

void sendHires(Player& player)
{
    const Role::Mercenaries& own = player.role.mercenaries;
    const uint32_t now = player.now();
    Cmd::tagHiredPlayerInterface offer;
    offer.place = 12;
    offer.serverCount = static_cast<uint32_t>(powerOf(player.role));
    offer.moneyIncome = own.money;
    offer.goldIncome = own.gold;
    offer.price = own.price;
    offer.canChallengeStars = offer.canChangePrice = 1;
    offer.time = now;
    offer.hires = 3;
    offer.mostHires = 10;
    // Filled before the head is sent, because the head carries the count. Each hire is a fixed
    // entry followed by the role's description as a string.
    zBytesStream list;
    for (const Role::Hire& hire : own.hires) {
        const Role* role = findStranger(player, hire.roleId);
        // Whoever is left out isn't counted either, so the count matches the entries that follow.
        if (!role)
            continue;
        ++offer.count;
        Cmd::HiredPlayer entry;
        entry.hp = 100;
        entry.rehirePrice = priceOf(*role);
        entry.relivePrice = relivePriceOf(*role);
        entry.end = hire.end;
        list.Add(&entry, sizeof entry);
        list.AddString(describe(*role).dumpCompact());
    }
    player.sendPacked(offer, list.GetContent());
}

void listForHire(Player& player)
{
    const auto offer = [](const Role& role) {
        Cmd::HirablePlayer entry;
        introduce(role, entry);
        entry.currency = isForGold(role);
        entry.price = hirePriceOf(role);
        return entry;
    };
    player.sendList(Cmd::tagHirablePlayers(), std::views::transform(player.realm.strangers, offer));
}

void hire(Player& player, Cmd::tagHireListedPlayer request)
{
    constexpr size_t kPlaces = 2;
    std::vector<Role::Hire>& hires = player.role.mercenaries.hires;
    const Role* role = findStranger(player, request.roleId);
    // Payment is asked for last, since take charges when it succeeds: an unknown id or a full list
    // costs nothing.
    if (role && hires.size() < kPlaces &&
        player.take(isForGold(*role) ? "gold" : "money", hirePriceOf(*role)))
        hires.push_back({role->id, player.now() + kHireTime});
}

// He pays for one of his hires. Null when there is nothing to pay for, or too little to pay with.
Role::Hire* payFor(Player& player, uint32_t id, uint32_t (&price)(const Role&))
{
    std::vector<Role::Hire>& hires = player.role.mercenaries.hires;
    const auto hire = std::ranges::find(hires, id, &Role::Hire::roleId);
    const Role* role = findStranger(player, id);
    if (hire == hires.end() || !role || !player.take("money", static_cast<int>(price(*role))))
        return nullptr;
    // Points into the vector of hires, so it is good only until a hire is added or removed.
    return &*hire;
}

void relive(Player& player, Cmd::tagReliveHiredPlayer request)
{
    // The request goes back as the confirmation; without payment there is no answer.
    if (payFor(player, request.roleId, relivePriceOf))
        player.send(request);
}

void rehire(Player& player, Cmd::tagRehirePlayer request)
{
    Role::Hire* hire = payFor(player, request.roleId, priceOf);
    if (!hire)
        return;
    request.time = player.now();
    // Counted from now, not from the old end: rehired with half an hour left, he stays two hours,
    // not two and a half.
    request.end = hire->end = request.time + kHireTime;
    player.send(request);
}

void dismiss(Player& player, Cmd::tagFireHiredPlayer request)
{
    // An id that isn't hired removes nothing, and is confirmed all the same.
    std::erase_if(player.role.mercenaries.hires,
                  [&](const Role::Hire& hire) { return hire.roleId == request.roleId; });
    player.send(request);
}

void setPrice(Player& player, Cmd::tagHirePrice change)
{
    player.role.mercenaries.price = change.price;
    player.send(change);
}

void payIncome(Player& player)
{
    Role::Mercenaries& own = player.role.mercenaries;
    // The exchange empties each purse as it is read, so asking again doesn't pay the same income
    // twice.
    player.give("money", static_cast<int>(std::exchange(own.money, 0)));
    player.give("gold", static_cast<int>(std::exchange(own.gold, 0)));
    player.send(Cmd::tagHireIncome());
}

void tellHistory(Player& player)
{
    std::vector<Cmd::HireRecord> records(12);
    for (uint32_t i = 0; i < records.size(); ++i) {
        // Names are taken by index, so the realm must have at least as many strangers as there are
        // records.
        Cmd::setText(records[i].text, player.realm.strangers[i].name);
        records[i].kind = i % 4 != 0;
        // Records 0, 4 and 8 have kind 0 and the value 4; the others grow with their index, so
        // record 5 shows 800 + 50 * 5 = 1050.
        records[i].value = records[i].kind ? 800 + 50 * i : 4;
    }
    player.sendList(Cmd::tagHireHistory(), records);
}

// Stars

// The strongest, the player among them if he is one.
std::vector<const Role*> starsOf(const Player& player)
{
    // These are pointers, not copies, which lets fightStar know the player himself by his address.
    std::vector<const Role*> stars = {&player.role};
    for (const Role& role : player.realm.strangers)
        stars.push_back(&role);
    std::ranges::sort(stars, std::ranges::greater(), [](const Role* role) { return powerOf(*role); });
    // The smaller number is taken, as resize would otherwise fill a short list with null pointers.
    stars.resize(std::min(stars.size(), kStars));
    return stars;
}

void listStars(Player& player)
{
    Cmd::tagStarPlayers head;
    head.time = player.now();
    head.lastFight = player.role.mercenaries.lastStarFight;
    const auto offer = [](const Role* star) {
        Cmd::StarPlayer entry;
        introduce(*star, entry);
        entry.price = kPrize;
        return entry;
    };
    player.sendList(head, std::views::transform(starsOf(player), offer));
}

int64_t waitOf(const Player& player)
{
    // Seconds left, zero or less when the wait is over; the signed type keeps that from wrapping.
    // After a fight at 10000, the time 10600 leaves 10000 + 1800 - 10600 = 1200.
    return int64_t{player.role.mercenaries.lastStarFight} + kStarCooldown - player.now();
}

void fightStar(Player& player, Cmd::tagStarFight request)
{
    const auto stars = starsOf(player);
    const auto star = std::ranges::find(stars, uint32_t{request.starId}, &Role::id);
    // The ranking is made anew for the request, so a star who has dropped out of the five can't be
    // challenged any more, nor can the player himself.
    if (star == stars.end() || *star == &player.role || waitOf(player) > 0)
        return;
    // The wait runs from the start of the fight, however it ends.
    player.role.mercenaries.lastStarFight = player.now();
    player.sendPacked(request, describe(**star).dumpCompact());
}

// The prize comes once.
void endStarFight(Player& player, Cmd::tagDuelResult report)
{
    Cmd::tagHeroFightResult result;
    result.winnerId = report.winnerId;
    result.loserId = report.loserId;
    // Only the prize depends on judge and on the winner; the result below is sent in any case.
    judge(player, [&] {
        if (report.winnerId == player.role.id)
            player.give("money", kPrize);
    });
    player.send(result);
}

void endWait(Player& player)
{
    // Rounds up to begun pieces: 1201 s left make (1201 + 299) / 300 = 5 pieces, 25 gold. With no
    // wait left this is zero or less, and nothing is charged.
    const int64_t pieces = (waitOf(player) + kCooldownPiece - 1) / kCooldownPiece;
    if (pieces > 0 && !player.take("gold", static_cast<int>(pieces) * kCooldownPrice))
        return;
    player.role.mercenaries.lastStarFight = 0;
    player.send(Cmd::tagEndStarCooldown());
}

}  // namespace

void bringPartner(Player& player)
{
    // A scene without a row among the stages leaves the choice waiting.
    if (player.realm.stages().row(player.visit.scene))
        bringChosenPartner(player);
}

void addMercenaryAnswers(GameServer& server)
{
    // Choosing costs nothing and checks nothing; both happen when the partner is brought.
    server.onCall("setchoosemercenary", [](Player& player, int id) { player.set(kChosen, id); });
    server.onCall("relivehire", saveCompanion);
    server.on<Cmd::tagPartnerChosen>([](Player& player) {
        if (player.visit.scene == kUnionBattleScene)
            player.tell(kMustFightAlone);
        else
            bringChosenPartner(player);
    });

    server.on<Cmd::tagHiredPlayerInterface>(sendHires);
    server.on<Cmd::tagHireHistory>(tellHistory);
    server.on<Cmd::tagHirablePlayers>(listForHire);
    server.on<Cmd::tagHireListedPlayer>(hire);
    server.on<Cmd::tagReliveHiredPlayer>(relive);
    server.on<Cmd::tagRehirePlayer>(rehire);
    server.on<Cmd::tagFireHiredPlayer>(dismiss);
    server.on<Cmd::tagHirePrice>(setPrice);
    server.on<Cmd::tagHireIncome>(payIncome);

    server.on<Cmd::tagStarPlayers>(listStars);
    server.on<Cmd::tagStarFight>(fightStar);
    server.on<Cmd::tagDuelResult>(endStarFight);
    server.on<Cmd::tagEndStarCooldown>(endWait);
}

}  // namespace host
