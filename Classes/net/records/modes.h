// The game's modes: bosses, hunts and arenas.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for a boss to be summoned; the same number answers.
struct [[gnu::packed]] tagGetBossFightCall : GameMsgEx<289> {
    enum : uint32_t { kReady = 1 };

    uint32_t bossIndex = 0;
    uint32_t sceneId = 0;
    uint32_t state = 0;
};
static_assert(sizeof(tagGetBossFightCall) == 33);

}  // namespace Cmd
