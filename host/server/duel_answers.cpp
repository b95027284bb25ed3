// Duels: whoever is asked in a town accepts, and meets the player on a ground of their own.
#include <algorithm>
#include <memory>
#include <string>

#include "Classes/net/records/duels.h"
#include "Classes/net/records/requests.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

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
void begin(GameLink& link, const Realm& realm, const Duel& duel)
{
    const Neighbour* known = findNeighbour(realm, duel.opponentId);
    Neighbour opponent = known ? *known : realm.neighbours.front();
    opponent.x = 12;
    opponent.y = -2.5f;
    showNeighbour(link, opponent, realm.visit);
    notifyClient(link, Script::Scene, "BeginDaoShu", "");
}

void tick(GameLink& link, const Realm& realm, Duel& duel)
{
    if (duel.answersIn > 0 && --duel.answersIn == 0)
        sendToScene(link, kScene);
    if (realm.visit.scene != kScene || !realm.visit.isLoaded || duel.visit == realm.visit.objectId)
        return;
    duel.visit = realm.visit.objectId;
    begin(link, realm, duel);
}

}  // namespace

void addDuelAnswers(GameServer& server, Realm& realm)
{
    const auto duel = std::make_shared<Duel>();
    server.setAnswer(Request::Extended, 50, [=](GameLink&, const RecordReader& request) {
        duel->opponentId = request.as<Cmd::tagPVPInvite>().nTarID;
        duel->answersIn = kSecondsToAnswer;
    });
    server.setAnswer(Request::Extended, 80, [=](GameLink&, const RecordReader&) { duel->answersIn = 0; });
    // What the player says to an invitation.
    server.setAnswer(Request::Extended, 51, [=](GameLink& link, const RecordReader& request) {
        const auto answer = request.as<Cmd::tagPVPRequest>();
        if (answer.res != answer.kAccepted)
            return;
        duel->opponentId = answer.inID;
        sendToScene(link, kScene);
    });
    server.setFunction("duel_over", [&realm](GameLink& link, const std::string& result) {
        Cmd::tagDuelEnd end;
        end.result = result == "won" ? 1 : -1;
        judge(link, realm, [&] { link.send(end); });
        return "";
    });
    server.every(1000, [=, &realm](GameLink& link) { tick(link, realm, *duel); });
}

}  // namespace host
