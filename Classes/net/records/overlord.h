// The overlords' fights: one player against all others of the scene.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for the rooms where they fight. The answer has so many of them.
struct [[gnu::packed]] tagBaWangRooms : GameMsgEx<305> {
    struct [[gnu::packed]] Room {
        enum : int32_t { kGathers = 0, kFights = 1 };

        uint8_t reserved[40];
        int32_t places;
        int32_t players;
        int32_t level;
        int32_t state;
    };

    uint32_t reserved = 0;
    uint32_t count = 0;
};
ON_WIRE(tagBaWangRooms, 29, AT(25, count));
ON_WIRE(tagBaWangRooms::Room, 56, AT(40, places), AT(44, players), AT(48, level), AT(52, state));

// How the fight in the player's scene stands.
struct [[gnu::packed]] tagOnLineBaWang : GameMsg<136> {
    enum State : uint32_t { kWaits = 0, kPrepares = 1, kFights = 2, kIsOver = 3 };
    enum Result : int32_t { kForAll = -1, kForOne = 0, kRefused = 4 };

    uint32_t overlordId;
    uint32_t playerId;  // whom it is about
    uint32_t state;
    int32_t players;  // who wait
    float attack;     // what the overlord gains: thousands of it
    float size;       // as a share of his health
    uint32_t duration;
    uint32_t timeLimit;  // ms; 0 for none
    int32_t result;
    int32_t ghost;  // that possesses him
};
ON_WIRE(tagOnLineBaWang, 57, AT(17, overlordId), AT(21, playerId), AT(25, state), AT(29, players),
        AT(33, attack), AT(37, size), AT(41, duration), AT(45, timeLimit), AT(49, result), AT(53, ghost));

}  // namespace Cmd
