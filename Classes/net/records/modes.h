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
ON_WIRE(tagGetBossFightCall, 33, AT(21, bossIndex), AT(25, sceneId), AT(29, state));

// How a slaughter has ended: its level, by its place from 1 on, and who has fallen.
struct [[gnu::packed]] tagLimitKillOver : GameMsgEx<276> {
    uint32_t level = 0;
    uint32_t kills = 0;
    uint32_t keyKills = 0;
};
ON_WIRE(tagLimitKillOver, 33, AT(21, level), AT(25, kills), AT(29, keyKills));

// Has the rest of an idle fight done at once, for gold.
struct [[gnu::packed]] tagSpeedGuaJi : GameMsgEx<279> {
    uint32_t unused = 0;
};
ON_WIRE(tagSpeedGuaJi, 25);

// Asks for a fight with one of the bosses who take turns.
struct [[gnu::packed]] tagFightEliteBoss : GameMsgEx<287> {
    uint32_t bossId = 0;
    uint32_t unused = 0;
};
ON_WIRE(tagFightEliteBoss, 29, AT(21, bossId));

}  // namespace Cmd
