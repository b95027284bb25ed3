/*
 * Hands a record's bytes on to sendMsgAround, treating a missing scene like one that doesn't
 * relay.
 */
#include "Classes/world/actor/report_around.h"

#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"

void ReportAround(std::span<uint8_t> record)
{
    const CScene* scene = GetCurrentScene();
    if (scene && scene->IsRelayed())
        sendMsgAround(std::span<const uint8_t>(record));
}
