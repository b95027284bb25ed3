// Wings, what several of them add together, and the horcrux.
#include "Classes/net/records/growth.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/role/wings.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int32_t kSuccess = 1, kLacksMaterials = 121119, kIsClosed = 180938;
constexpr int kGrades = 4;

tagAllWingInfo wingsOf(const Role& role)
{
    tagAllWingInfo wings{role.wornWing, static_cast<int>(role.wings.size()), {}};
    for (const auto& [id, level] : role.wings)
        wings.wingMap[id] = {id, level};
    return wings;
}

int powerOfWings(const Role& role)
{
    int power = 0;
    for (const auto& [id, level] : role.wings)
        power += static_cast<int>(WingBook::CompPower(WingBook::LevelRow(id, level)));
    return power;
}

HorcruxRow rowOf(const Role& role)
{
    return HorcruxRow({role.horcrux.step, role.horcrux.level, role.horcrux.experience, 0, 0, {}});
}

void sendAdvances(GameLink& link, const Role& role)
{
    Cmd::tagWingAdvances list{};
    const auto active = GetWingBook().CalculateExAttributeActive(wingsOf(role));
    list.count = static_cast<int32_t>(active.size());
    RecordWriter record(list);
    for (const auto& [id, same] : active)
        record.add(int32_t{id});
    link.send(record);
}

void sendWings(GameLink& link, const Role& role)
{
    Cmd::tagWingList list{};
    list.count = static_cast<int32_t>(role.wings.size());
    list.worn = role.wornWing;
    RecordWriter record(list);
    for (const auto& [id, level] : role.wings)
        record.add(Cmd::WingLevel{id, level});
    link.send(record);
}

void sendHorcrux(GameLink& link, const Role& role)
{
    Cmd::tagHorcruxInfo info{};
    info.step = role.horcrux.step;
    info.level = role.horcrux.level;
    info.experience = role.horcrux.experience;
    info.wing = role.wornWing;
    info.count = static_cast<int32_t>(role.wings.size());
    RecordWriter record(info);
    for (const auto& [id, level] : role.wings)
        record.add(int32_t{id});
    link.send(record);
}

// The client has seen to the other conditions.
int32_t raise(GameLink& link, Realm& realm, int wing)
{
    Role& role = *realm.player();
    const auto owned = role.wings.find(wing);
    const auto& now =
        GetWingBook().level(WingBook::LevelRow(wing, owned == role.wings.end() ? 0 : owned->second));
    if (now.nextId == 0 || (now.openCondition == "GOODS" && !take(link, realm, now.goodsName, now.goodsNum)))
        return kLacksMaterials;
    role.wings[wing] = now.nextId - WingBook::LevelRow(wing, 0);
    return kSuccess;
}

template <class Request>
void answerRaise(GameLink& link, Realm& realm, Request request)
{
    request.result = raise(link, realm, request.wing);
    link.send(request);
    if (request.result != kSuccess)
        return;
    sendWings(link, *realm.player());
    sendAdvances(link, *realm.player());
    setPowerOf(link, realm, "WING_ALL_POWER", powerOfWings(*realm.player()));
}

void wear(GameLink& link, Role& role, Cmd::tagWingWear request)
{
    request.result = request.wing == 0 || role.wings.contains(request.wing) ? kSuccess : kIsClosed;
    if (request.result == kSuccess)
        role.wornWing = request.wing;
    link.send(request);
    sendWings(link, role);
}

bool pay(GameLink& link, Realm& realm, const HorcruxRow::Price& price)
{
    Role& role = *realm.player();
    for (size_t i = 0; i < kHorcruxMaterials.size(); ++i) {
        if (countInBag(role, kHorcruxMaterials[i]) < price.materials[i])
            return false;
    }
    if (role.purse.money < price.money)
        return false;
    for (size_t i = 0; i < kHorcruxMaterials.size(); ++i)
        take(link, realm, kHorcruxMaterials[i], price.materials[i]);
    return setAmount(link, realm, "money", role.purse.money - price.money);
}

void showHorcrux(GameLink& link, Realm& realm)
{
    sendHorcrux(link, *realm.player());
    setPowerOf(link, realm, "HORCRUX_POWER", rowOf(*realm.player()).number("POWER"));
}

// The better it goes, the more it gains: from a quarter of a level on.
void upgrade(GameLink& link, Realm& realm, Cmd::tagHorcruxUpdate request)
{
    Role& role = *realm.player();
    const HorcruxRow row = rowOf(role);
    const int needed = row.number("UPEXP");
    if (row.isBreakthrough(role.horcrux.experience) || !pay(link, realm, row.price(false))) {
        request.result = kLacksMaterials;
        return link.send(request);
    }
    request.result = 1;
    while (request.result < kGrades && realm.roll(30))
        ++request.result;
    request.gain = needed * (3 + request.result) / 10;
    int& experience = role.horcrux.experience += request.gain;
    if (experience >= needed && row.number("ISSTEP") == 1) {
        experience = needed;
    } else if (experience >= needed) {
        experience -= needed;
        ++role.horcrux.level;
    }
    addToVariable(link, realm, "HORCRUX_LASTTIME");
    link.send(request);
    showHorcrux(link, realm);
}

void breakThrough(GameLink& link, Realm& realm, Cmd::tagHorcruxStep request)
{
    Role& role = *realm.player();
    const HorcruxRow row = rowOf(role);
    const bool succeeds = row.isBreakthrough(role.horcrux.experience) && row.next().key() != 0 &&
                          pay(link, realm, row.price(true));
    request.result = succeeds ? kSuccess : kLacksMaterials;
    if (succeeds)
        role.horcrux = {role.horcrux.step + 1, 0, 0};
    link.send(request);
    showHorcrux(link, realm);
}

}  // namespace

// He knows his wings by then, but not what they add together.
void greetWithWings(GameLink& link, Realm& realm)
{
    Role& role = *realm.player();
    setPowerOf(link, realm, "WING_ALL_POWER", powerOfWings(role));
    setPowerOf(link, realm, "HORCRUX_POWER", rowOf(role).number("POWER"));
    sendAdvances(link, role);
}

void addWingAnswers(GameServer& server, Realm& realm)
{
    const auto answer = [&](int number, auto act) {
        server.setAnswer(Request::Extended, number,
                         [&realm, act](GameLink& link, const RecordReader& request) {
                             if (realm.player())
                                 act(link, realm, request);
                         });
    };
    answer(301,
           [](GameLink& link, Realm& realm, const RecordReader&) { sendHorcrux(link, *realm.player()); });
    answer(302, [](GameLink& link, Realm& realm, const RecordReader& request) {
        upgrade(link, realm, request.as<Cmd::tagHorcruxUpdate>());
    });
    answer(303, [](GameLink& link, Realm& realm, const RecordReader& request) {
        breakThrough(link, realm, request.as<Cmd::tagHorcruxStep>());
    });
    answer(412, [](GameLink& link, Realm& realm, const RecordReader& request) {
        answerRaise(link, realm, request.as<Cmd::tagWingLevelUp>());
    });
    answer(413, [](GameLink& link, Realm& realm, const RecordReader& request) {
        answerRaise(link, realm, request.as<Cmd::tagWingOpen>());
    });
    answer(414, [](GameLink& link, Realm& realm, const RecordReader& request) {
        wear(link, *realm.player(), request.as<Cmd::tagWingWear>());
    });
    answer(415,
           [](GameLink& link, Realm& realm, const RecordReader&) { sendAdvances(link, *realm.player()); });
}

}  // namespace host
