// The stages of the main road: how far the player has come on it.
#include <algorithm>

#include "Classes/net/records/fight.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

void setScore(GameLink& link, Role& role, int scene, int score)
{
    role.scores[scene] = score;
    Cmd::tagReFreshMapScore change{};
    change.chapter = chapterOf(scene);
    change.stage = scene;
    change.score = score;
    link.send(change);
}

}  // namespace

void noteWin(GameLink& link, Realm& realm, int score)
{
    Role* role = realm.player();
    const int scene = realm.visit.scene;
    const zConfigTable& stages = realm.stages();
    if (!role || !stages.row(scene))
        return;
    if (const auto best = role->scores.find(scene); best == role->scores.end() || best->second < score)
        setScore(link, *role, scene, score);
    for (const zConfigTable::Row row : stages.rows()) {
        const int next = std::atoi(row.key());
        const bool isOpened = stages.cellToInt32(next, "PRESCENEID") == scene ||
                              stages.cellToInt32(next, "OPENCORRESPONDING") == scene;
        if (isOpened && !role->scores.contains(next))
            setScore(link, *role, next, 0);
    }
    const int* stamina = std::get_if<int>(&role->variables["VIT_POINT"]);
    setVariable(link, realm, "VIT_POINT",
                std::max((stamina ? *stamina : 0) - stages.cellToInt32(scene, "SCENECONSUMPTION"), 0));
}

}  // namespace host
