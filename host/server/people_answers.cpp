// What other players are like.
#include <string>

#include "Classes/net/records/session.h"
#include "Classes/session/data/json.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int kNobody = 199785;  // a text

const Role* find(const Realm& realm, int id, const std::string& name)
{
    const auto isMeant = [&](const Role& role) {
        return id != 0 ? static_cast<int>(role.id) == id : role.name == name;
    };
    for (const Neighbour& neighbour : realm.neighbours)
        if (isMeant(neighbour.role))
            return &neighbour.role;
    for (const Role& role : realm.roles)
        if (isMeant(role))
            return &role;
    return nullptr;
}

}  // namespace

void addPeopleAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Game, 101, [&](GameLink& link, const RecordReader& request) {
        auto answer = request.as<Cmd::tagSearchPlayer>();
        const Role* role = find(realm, answer.id, std::string(Cmd::text(answer.name)));
        answer.result = role ? static_cast<uint32_t>(Cmd::tagSearchPlayer::kFound) : kNobody;
        answer.fightPower = role ? numberOf(*role, "PLAYER_POWER") : 0;
        const std::string text = role ? describe(*role).dumpCompact() : "";
        answer.length = static_cast<int32_t>(text.size() + 1);
        link.send(RecordWriter(answer).addText(text, text.size() + 1));
    });
}

}  // namespace host
