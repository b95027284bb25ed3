// Duels: whoever is asked in a town accepts, and meets the player on a ground of their own.
#include <string>

#include "Classes/net/records/duels.h"
#include "Classes/net/records/requests.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/scene_answers.h"

namespace host {

namespace {

constexpr int kScene = 1112;
constexpr int kSecondsToAnswer = 2;

struct Duel {
    uint32_t opponentId = 0;
    int answersIn = 0;  // seconds; 0 when nobody was asked
    int visit = 0;      // the scene in which it has begun
};

// Without an opponent it is the first neighbour.
void begin(Player& player, const Duel& duel)
{
    const Neighbour* known = player.realm.findNeighbour(duel.opponentId);
    Neighbour opponent = known ? *known : player.realm.neighbours.front();
    opponent.x = 12;
    opponent.y = -2.5f;
    showNeighbour(player, opponent);
    player.callScene("BeginDaoShu");
}

void tick(Player& player)
{
    Duel& duel = player.stay<Duel>();
    if (duel.answersIn > 0 && --duel.answersIn == 0)
        player.goTo(kScene);
    if (player.visit.scene != kScene || !player.visit.isLoaded || duel.visit == player.visit.objectId)
        return;
    duel.visit = player.visit.objectId;
    begin(player, duel);
}

void ask(Player& player, Cmd::tagPVPInvite invitation)
{
    player.stay<Duel>().opponentId = invitation.nTarID;
    player.stay<Duel>().answersIn = kSecondsToAnswer;
}

// What the player says to an invitation.
void reply(Player& player, Cmd::tagPVPRequest answer)
{
    if (answer.res != answer.kAccepted)
        return;
    player.stay<Duel>().opponentId = answer.inID;
    player.goTo(kScene);
}

void end(Player& player, const std::string& result)
{
    Cmd::tagDuelEnd end;
    end.result = result == "won" ? 1 : -1;
    judge(player, [&] { player.send(end); });
}

}  // namespace

void addDuelAnswers(GameServer& server)
{
    server.on<Cmd::tagPVPInvite>(ask);
    server.on<Cmd::tagPVPCancel>([](Player& player) { player.stay<Duel>().answersIn = 0; });
    server.on<Cmd::tagPVPRequest>(reply);
    server.onCall("duel_over", end);
    server.every(1000, tick);
}

}  // namespace host
