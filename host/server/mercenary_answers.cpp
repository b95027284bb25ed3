// Who fights for others: partners from the player's union, players for hire, and stars to be challenged.
#include <algorithm>
#include <array>
#include <memory>
#include <optional>

#include "Classes/data/json.h"
#include "Classes/net/bytes_stream.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/shapes.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr const char* kChosen = "HIRED_ID";
constexpr const char* kRelives = "HIRE_RELIVE";
constexpr std::array kRelivePrices = {2, 4, 8};
constexpr uint32_t kHour = 3600, kHireTime = 2 * kHour;
constexpr size_t kStars = 5;
constexpr uint32_t kStarCooldown = kHour / 2, kCooldownPiece = 300;
constexpr int kCooldownPrice = 5, kPrize = 3000;

struct Hire {
    const Role* role;
    uint32_t end;
};

struct Mercenaries {
    std::vector<Hire> hires;
    uint32_t price = 1000;
    uint32_t money = 2600;
    uint32_t gold = 12;
    uint32_t lastStarFight = 0;
};

// Partners

// He comes into the stage, or into the running fight, for a reward that grows with each time. Once he has
// rested he comes for nothing again.
void bringChosenPartner(GameLink& link, Realm& realm)
{
    const Role* player = realm.player();
    const int id = player ? numberOf(*player, kChosen) : 0;
    const std::optional<Role> partner = findUnionMember(realm, static_cast<uint32_t>(id));
    if (!partner)
        return;
    static const zConfigTable prices{readTable("data/hiredexpend.csv")};
    constexpr int kRest = 12 * 3600;  // s, as the client reckons it
    const std::string helps = std::to_string(id) + "_HELP", lastHelp = helps + "_TIME";
    const int now = static_cast<int>(link.time().calendar());
    const int count = now - numberOf(*player, lastHelp) < kRest ? numberOf(*player, helps) : 0;
    const int price = prices.cellToInt32(count, "expend");
    if (price > 0 && !take(link, realm, "gold", price))
        return;
    setVariable(link, realm, helps, count + 1);
    setVariable(link, realm, lastHelp, now);
    setVariable(link, realm, kRelives, 0);
    setVariable(link, realm, kChosen, 0);
    Cmd::tagOffLinePlayerData data{};
    data.enters = 1;
    link.sendPacked(data, describe(*partner).dumpCompact());
}

void saveCompanion(GameLink& link, Realm& realm, const Json& arguments)
{
    const Role* player = realm.player();
    const int count = player ? numberOf(*player, kRelives) : 0;
    if (!take(link, realm, "gold", kRelivePrices[std::min<size_t>(count, kRelivePrices.size() - 1)]))
        return;
    setVariable(link, realm, kRelives, count + 1);
    callClient(link, "companion_saved", std::to_string(arguments.at(0).number<int>()));
}

// Hires

uint32_t priceOf(const Role& role)
{
    return static_cast<uint32_t>(role.level) * 40;
}

uint32_t relivePriceOf(const Role& role)
{
    return priceOf(role) / 4;
}

bool isForGold(const Role& role)
{
    return role.id % 4 == 0;
}

template <class Entry>
Entry describeFor(const Role& role)
{
    Entry entry{};
    Cmd::setText(entry.name, role.name);
    entry.id = role.id;
    entry.occupation = static_cast<uint8_t>(role.occupation);
    entry.occupationLevel = static_cast<uint32_t>(role.occupationLevel);
    entry.power = powerOf(role);
    entry.level = static_cast<uint32_t>(role.level);
    return entry;
}

void sendHires(GameLink& link, const Role& player, const Mercenaries& own)
{
    const uint32_t now = link.time().calendar();
    Cmd::tagHiredPlayerInterface offer;
    offer.place = 12;
    offer.serverCount = static_cast<uint32_t>(powerOf(player));
    offer.moneyIncome = own.money;
    offer.goldIncome = own.gold;
    offer.price = own.price;
    offer.canChallengeStars = offer.canChangePrice = 1;
    offer.time = now;
    offer.hires = 3;
    offer.mostHires = 10;
    offer.count = static_cast<uint32_t>(own.hires.size());
    zBytesStream list;
    for (const Hire& hire : own.hires) {
        Cmd::HiredPlayer entry;
        entry.hp = 100;
        entry.rehirePrice = priceOf(*hire.role);
        entry.relivePrice = relivePriceOf(*hire.role);
        entry.end = hire.end;
        list.Add(&entry, sizeof entry);
        list.AddString(describe(*hire.role).dumpCompact());
    }
    link.sendPacked(offer, list.GetContent());
}

void listForHire(GameLink& link, const Realm& realm)
{
    Cmd::tagHirablePlayers head;
    head.count = static_cast<uint32_t>(realm.strangers.size());
    RecordWriter answer(head);
    for (const Role& role : realm.strangers) {
        auto entry = describeFor<Cmd::HirablePlayer>(role);
        entry.currency = isForGold(role);
        entry.price = static_cast<int32_t>(isForGold(role) ? priceOf(role) / 40 : priceOf(role));
        answer.add(entry);
    }
    link.send(answer);
}

void hire(GameLink& link, Realm& realm, Mercenaries& own, uint32_t id)
{
    constexpr size_t kPlaces = 2;
    const auto role = std::ranges::find(realm.strangers, id, &Role::id);
    if (role == realm.strangers.end() || own.hires.size() >= kPlaces)
        return;
    const auto price = static_cast<int>(isForGold(*role) ? priceOf(*role) / 40 : priceOf(*role));
    if (take(link, realm, isForGold(*role) ? "gold" : "money", price))
        own.hires.push_back({&*role, link.time().calendar() + kHireTime});
}

// The player pays for one of his hires. Null when there is nothing to pay for, or too little to pay with.
Hire* payFor(GameLink& link, Realm& realm, Mercenaries& own, uint32_t id, uint32_t (&price)(const Role&))
{
    const auto hire = std::ranges::find(own.hires, id, [](const Hire& other) { return other.role->id; });
    if (hire == own.hires.end() || !take(link, realm, "money", static_cast<int>(price(*hire->role))))
        return nullptr;
    return &*hire;
}

void tellHistory(GameLink& link, const Realm& realm)
{
    Cmd::tagHireHistory head;
    head.count = 12;
    RecordWriter answer(head);
    for (uint32_t i = 0; i < head.count; ++i) {
        Cmd::HireRecord record;
        Cmd::setText(record.text, realm.strangers[i].name);
        record.kind = i % 4 != 0;
        record.value = record.kind ? 800 + 50 * i : 4;
        answer.add(record);
    }
    link.send(answer);
}

// Stars

// The strongest, the player among them if he is one.
std::vector<const Role*> starsOf(Realm& realm)
{
    std::vector<const Role*> stars = {realm.player()};
    for (const Role& role : realm.strangers)
        stars.push_back(&role);
    std::ranges::sort(stars, std::ranges::greater(), [](const Role* role) { return powerOf(*role); });
    stars.resize(std::min(stars.size(), kStars));
    return stars;
}

void listStars(GameLink& link, Realm& realm, const Mercenaries& own)
{
    Cmd::tagStarPlayers head;
    head.time = link.time().calendar();
    head.lastFight = own.lastStarFight;
    const auto stars = starsOf(realm);
    head.count = static_cast<uint32_t>(stars.size());
    RecordWriter answer(head);
    for (const Role* star : stars) {
        auto entry = describeFor<Cmd::StarPlayer>(*star);
        entry.price = kPrize;
        answer.add(entry);
    }
    link.send(answer);
}

int64_t waitOf(const Mercenaries& own, uint32_t now)
{
    return int64_t{own.lastStarFight} + kStarCooldown - now;
}

void fightStar(GameLink& link, Realm& realm, Mercenaries& own, Cmd::tagStarFight request)
{
    const auto stars = starsOf(realm);
    const uint32_t now = link.time().calendar();
    const auto star = std::ranges::find(stars, uint32_t{request.starId}, &Role::id);
    if (star == stars.end() || *star == realm.player() || waitOf(own, now) > 0)
        return;
    own.lastStarFight = now;
    link.sendPacked(request, describe(**star).dumpCompact());
}

void judge(GameLink& link, Realm& realm, const Cmd::tagDuelResult& report)
{
    Cmd::tagHeroFightResult result;
    result.winnerId = report.winnerId;
    result.loserId = report.loserId;
    if (report.winnerId == realm.playerId)
        give(link, realm, "money", kPrize);
    link.send(result);
}

void endWait(GameLink& link, Realm& realm, Mercenaries& own)
{
    const int64_t pieces = (waitOf(own, link.time().calendar()) + kCooldownPiece - 1) / kCooldownPiece;
    if (pieces <= 0 || !take(link, realm, "gold", static_cast<int>(pieces) * kCooldownPrice))
        return;
    own.lastStarFight = 0;
    link.send(Cmd::tagEndStarCooldown());
}

}  // namespace

void bringPartner(GameLink& link, Realm& realm)
{
    if (realm.stages().row(realm.visit.scene))
        bringChosenPartner(link, realm);
}

void addMercenaryAnswers(GameServer& server, Realm& realm)
{
    server.setFunction("setchoosemercenary", [&](GameLink& link, const std::string& text) {
        setVariable(link, realm, kChosen, Json::parse(text).at(0).number<int>());
        return "";
    });
    server.setFunction("relivehire", [&](GameLink& link, const std::string& text) {
        saveCompanion(link, realm, Json::parse(text));
        return "";
    });
    server.setAnswer(Request::Extended, 252,
                     [&](GameLink& link, const RecordReader&) { bringChosenPartner(link, realm); });

    const auto own = std::make_shared<Mercenaries>();
    const auto answer = [&, own](int number, auto act) {
        server.setAnswer(Request::Game, number,
                         [&realm, own, act](GameLink& link, const RecordReader& request) {
                             if (realm.player())
                                 act(link, *own, request);
                         });
    };
    answer(105, [&realm](GameLink& link, Mercenaries& own, auto&) { sendHires(link, *realm.player(), own); });
    answer(106, [&realm](GameLink& link, Mercenaries& own, auto&) { listStars(link, realm, own); });
    answer(107, [&realm](GameLink& link, Mercenaries&, auto&) { tellHistory(link, realm); });
    answer(108, [&realm](GameLink& link, Mercenaries& own, const RecordReader& request) {
        const auto relive = request.as<Cmd::tagReliveHiredPlayer>();
        if (payFor(link, realm, own, relive.roleId, relivePriceOf))
            link.send(relive);
    });
    answer(109, [](GameLink& link, Mercenaries& own, const RecordReader& request) {
        const auto dismissal = request.as<Cmd::tagFireHiredPlayer>();
        std::erase_if(own.hires, [&](const Hire& hire) { return hire.role->id == dismissal.roleId; });
        link.send(dismissal);
    });
    answer(110, [&realm](GameLink& link, Mercenaries&, auto&) { listForHire(link, realm); });
    answer(111, [](GameLink& link, Mercenaries& own, const RecordReader& request) {
        const auto change = request.as<Cmd::tagHirePrice>();
        own.price = change.price;
        link.send(change);
    });
    answer(112, [&realm](GameLink& link, Mercenaries& own, const RecordReader& request) {
        hire(link, realm, own, request.as<Cmd::tagHireListedPlayer>().roleId);
    });
    answer(113, [&realm](GameLink& link, Mercenaries& own, auto&) {
        give(link, realm, "money", static_cast<int>(std::exchange(own.money, 0)));
        give(link, realm, "gold", static_cast<int>(std::exchange(own.gold, 0)));
        link.send(Cmd::tagHireIncome());
    });
    answer(114, [&realm](GameLink& link, Mercenaries& own, const RecordReader& request) {
        fightStar(link, realm, own, request.as<Cmd::tagStarFight>());
    });
    answer(115, [&realm](GameLink& link, Mercenaries&, const RecordReader& request) {
        judge(link, realm, request.as<Cmd::tagDuelResult>());
    });
    answer(116, [&realm](GameLink& link, Mercenaries& own, auto&) { endWait(link, realm, own); });
    answer(118, [&realm](GameLink& link, Mercenaries& own, const RecordReader& request) {
        auto rehire = request.as<Cmd::tagRehirePlayer>();
        Hire* hire = payFor(link, realm, own, rehire.roleId, priceOf);
        if (!hire)
            return;
        rehire.time = link.time().calendar();
        rehire.end = hire->end = rehire.time + kHireTime;
        link.send(rehire);
    });
}

}  // namespace host
