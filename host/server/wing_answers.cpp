// Wings, what several of them add together, and the horcrux.
#include "host/server/wing_answers.h"

#include <ranges>

#include "Classes/net/records/growth.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/role/wings.h"
#include "host/server/game_server.h"

namespace host {

namespace {

constexpr int32_t kSuccess = 1, kLacksMaterials = 121119, kIsClosed = 180938;
// The best result of an upgrade; the worst is 1.
constexpr int kGrades = 4;

// Copies the role's wings into the form that the wing book calculates with.
tagAllWingInfo wingsOf(const Role& role)
{
    tagAllWingInfo wings{role.wornWing, static_cast<int>(role.wings.size()), {}};
    for (const auto& [id, level] : role.wings)
        wings.wingMap[id] = {id, level};
    return wings;
}

// Adds up the power of each owned wing at its level, worn or not.
int powerOfWings(const Role& role)
{
    int power = 0;
    for (const auto& [id, level] : role.wings)
        power += static_cast<int>(WingBook::CompPower(WingBook::LevelRow(id, level)));
    return power;
}

// The row is a snapshot: it doesn't follow later changes to the role's horcrux.
HorcruxRow rowOf(const Role& role)
{
    return HorcruxRow({role.horcrux.step, role.horcrux.level, role.horcrux.experience, 0, 0, {}});
}

void sendAdvances(Player& player)
{
    const auto active = GetWingBook().CalculateExAttributeActive(wingsOf(player.role));
    player.sendList(Cmd::tagWingAdvances{}, std::views::keys(active));
}

void sendWings(Player& player)
{
    Cmd::tagWingList list{};
    list.worn = player.role.wornWing;
    const auto levelOf = [](const auto& wing) { return Cmd::WingLevel{wing.first, wing.second}; };
    player.sendList(list, std::views::transform(player.role.wings, levelOf));
}

// Carries the wings as well, the worn one in the head and the owned ones as the list.
void sendHorcrux(Player& player)
{
    const Role::Horcrux& horcrux = player.role.horcrux;
    Cmd::tagHorcruxInfo info{};
    info.step = horcrux.step;
    info.level = horcrux.level;
    info.experience = horcrux.experience;
    info.wing = player.role.wornWing;
    player.sendList(info, std::views::keys(player.role.wings));
}

// The client has seen to the other conditions.
int32_t raise(Player& player, int wing)
{
    // Opening and raising are one path: a wing that he doesn't own is treated as one at level 0,
    // and the assignment below adds it.
    const auto owned = player.role.wings.find(wing);
    const auto& now =
        GetWingBook().level(WingBook::LevelRow(wing, owned == player.role.wings.end() ? 0 : owned->second));
    // A nextId of 0 means that there is no further level, and is tested first so that nothing is
    // taken then. Goods are taken only under the condition "GOODS".
    if (now.nextId == 0 || (now.openCondition == "GOODS" && !player.take(now.goodsName, now.goodsNum)))
        return kLacksMaterials;
    // The level is the distance from the wing's row for level 0: if that were 100, a nextId of 103
    // would give level 3.
    player.role.wings[wing] = now.nextId - WingBook::LevelRow(wing, 0);
    return kSuccess;
}

// The request itself goes back as the answer with its result filled in. The list, the joint
// advances and the power follow only when a wing has changed.
template <class Request>
void answerRaise(Player& player, Request request)
{
    request.result = raise(player, request.wing);
    player.send(request);
    if (request.result != kSuccess)
        return;
    sendWings(player);
    sendAdvances(player);
    player.setPowerOf("WING_ALL_POWER", powerOfWings(player.role));
}

void wear(Player& player, Cmd::tagWingWear request)
{
    // Wing 0 needs no owning: it leaves him with none worn.
    request.result = request.wing == 0 || player.role.wings.contains(request.wing) ? kSuccess : kIsClosed;
    if (request.result == kSuccess)
        player.role.wornWing = request.wing;
    player.send(request);
    sendWings(player);
}

// Checks all materials and the money before it takes anything, so a refusal leaves the bag as it
// was.
bool pay(Player& player, const HorcruxRow::Price& price)
{
    for (size_t i = 0; i < kHorcruxMaterials.size(); ++i) {
        if (countInBag(player.role, kHorcruxMaterials[i]) < price.materials[i])
            return false;
    }
    if (player.role.purse.money < price.money)
        return false;
    for (size_t i = 0; i < kHorcruxMaterials.size(); ++i)
        player.take(kHorcruxMaterials[i], price.materials[i]);
    return player.setAmount("money", player.role.purse.money - price.money);
}

void showHorcrux(Player& player)
{
    sendHorcrux(player);
    player.setPowerOf("HORCRUX_POWER", rowOf(player.role).number("POWER"));
}

// The better it goes, the more it gains: from a quarter of a level on.
void upgrade(Player& player, Cmd::tagHorcruxUpdate request)
{
    const HorcruxRow row = rowOf(player.role);
    const int needed = row.number("UPEXP");
    // When a breakthrough is due, experience can't be bought; this is tested first because pay
    // takes the price.
    if (row.isBreakthrough(player.role.horcrux.experience) || !pay(player, row.price(false))) {
        request.result = kLacksMaterials;
        return player.send(request);
    }
    request.result = 1;
    // Each further grade needs another roll at 30 percent: 1 comes in 70 percent of cases, 2 in
    // 21, 3 in 6.3 and 4 in 2.7.
    while (request.result < kGrades && player.realm.roll(30))
        ++request.result;
    // Four to seven tenths of what the level needs: with 100 needed the grades bring 40, 50, 60
    // and 70.
    request.gain = needed * (3 + request.result) / 10;
    // A reference to the role's own field, so the corrections below change the player and not a
    // copy.
    int& experience = player.role.horcrux.experience += request.gain;
    // Where a step ends, the surplus is dropped and the experience waits at the full amount for
    // breakThrough. Elsewhere it carries over: 80 + 50 with 100 needed gives the next level and
    // 30.
    if (experience >= needed && row.number("ISSTEP") == 1) {
        experience = needed;
    } else if (experience >= needed) {
        experience -= needed;
        ++player.role.horcrux.level;
    }
    player.add("HORCRUX_LASTTIME");
    player.send(request);
    showHorcrux(player);
}

void breakThrough(Player& player, Cmd::tagHorcruxStep request)
{
    const HorcruxRow row = rowOf(player.role);
    // pay comes last because it takes the price: first the breakthrough must be due and a next row
    // exist.
    const bool succeeds = row.isBreakthrough(player.role.horcrux.experience) && row.next().key() != 0 &&
                          pay(player, row.price(true));
    request.result = succeeds ? kSuccess : kLacksMaterials;
    // A new step begins at level 0 without experience.
    if (succeeds)
        player.role.horcrux = {player.role.horcrux.step + 1, 0, 0};
    player.send(request);
    showHorcrux(player);
}

}  // namespace

// He knows his wings by then, but not what they add together.
void greetWithWings(Player& player)
{
    // Both powers are worked out afresh from the role, by the same functions that are used after a
    // change.
    player.setPowerOf("WING_ALL_POWER", powerOfWings(player.role));
    player.setPowerOf("HORCRUX_POWER", rowOf(player.role).number("POWER"));
    sendAdvances(player);
}

void addWingAnswers(GameServer& server)
{
    server.on<Cmd::tagHorcruxInfo>(sendHorcrux);
    server.on<Cmd::tagHorcruxUpdate>(upgrade);
    server.on<Cmd::tagHorcruxStep>(breakThrough);
    // Both requests run through the same raise, which tells opening from levelling by whether the
    // wing is owned, not by the record.
    server.on<Cmd::tagWingLevelUp>(answerRaise<Cmd::tagWingLevelUp>);
    server.on<Cmd::tagWingOpen>(answerRaise<Cmd::tagWingOpen>);
    server.on<Cmd::tagWingWear>(wear);
    server.on<Cmd::tagWingAdvances>(sendAdvances);
}

}  // namespace host
