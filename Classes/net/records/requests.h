// What a player sends by himself, without his script: his keys, mails, results of fights and the like.
#pragma once

#include "Classes/net/record.h"
#include "Classes/net/records/player_parts.h"

namespace Cmd {

// --- To the players around

// A player's direction keys have changed; he moves by them until the next one comes.
struct [[gnu::packed]] tagSyncKeyMoveState : GameMsg<36> {
    uint32_t playerId = 0;
    uint32_t hp = 0;
    uint32_t mp = 0;
    float x = 0;
    float y = 0;
    float dir = 0;
    float xSpeed = 0;
    char keys[4]{};  // left, right, up, down
};
ON_WIRE(tagSyncKeyMoveState, 49, AT(17, playerId), AT(21, hp), AT(25, mp), AT(29, x), AT(33, y), AT(37, dir),
        AT(41, xSpeed), AT(45, keys));

struct [[gnu::packed]] tagSyncUnion : GameMsg<146> {
    uint32_t playerId = 0;
    stUnionPlayerInfo info;
};
ON_WIRE(tagSyncUnion, 173, AT(17, playerId), AT(21, info));

// --- To the server that keeps the role, inside an envelope

// The record follows.
struct [[gnu::packed]] tagCmdToMe : GameMsg<50> {
    uint32_t unused = 0;
    uint32_t length = 0;
};
ON_WIRE(tagCmdToMe, 25, AT(21, length));

// The texts may fill their fields without an end. The attachments follow as a JSON text with its end.
struct [[gnu::packed]] tagSendMail : GameMsg<39> {
    char title[64]{};
    char content[256]{};
    char receiver[32]{};
    uint8_t attachmentCount = 0;
    uint32_t attachmentLength = 0;
};
ON_WIRE(tagSendMail, 374, AT(17, title), AT(81, content), AT(337, receiver), AT(369, attachmentCount),
        AT(370, attachmentLength));

// The teams that gather for a scene. In the answer each follows.
struct [[gnu::packed]] tagVisibleTeamList : GameMsg<88> {
    uint32_t sceneid = 0;
    uint32_t count = 0;
};
ON_WIRE(tagVisibleTeamList, 25, AT(17, sceneid), AT(21, count));

struct [[gnu::packed]] tagMsgQuitTeam : GameMsg<85> {
    uint32_t unused = 0;
};
ON_WIRE(tagMsgQuitTeam, 21);

struct [[gnu::packed]] tagUsingTitle : GameMsg<143> {
    enum : uint32_t { kTakeUp = 1, kTakeDown = 2 };

    char title[128]{};
    uint32_t action = 0;
    uint32_t result = 0;
};
ON_WIRE(tagUsingTitle, 153, AT(17, title), AT(145, action), AT(149, result));

// Washes the extra properties of a piece. Those that stay follow, an int32 each: EGP_EXTRA_1 and so on. The
// server answers with a record of the same number.
struct [[gnu::packed]] tagEquipReFresh : GameMsg<74> {
    enum : int32_t { kByGold, kByStones };

    char uuid[64]{};
    int32_t kind = 0;  // 1 to 3
    int32_t payment = 0;
    int32_t unused = 0;
    int32_t lockedCount = 0;
};
ON_WIRE(tagEquipReFresh, 97, AT(17, uuid), AT(81, kind), AT(85, payment), AT(93, lockedCount));

// --- To the server

// The player picks up the buff that a monster holds.
struct [[gnu::packed]] tagRequestGetBuffer : GameMsg<246> {
    uint32_t monsterId = 0;
    uint32_t playerId = 0;
    uint32_t bufferId = 0;
};
ON_WIRE(tagRequestGetBuffer, 29, AT(17, monsterId), AT(21, playerId), AT(25, bufferId));

struct [[gnu::packed]] tagDuelResult : GameMsg<115> {
    uint32_t winnerId = 0;
    uint32_t loserId = 0;
};
ON_WIRE(tagDuelResult, 25, AT(17, winnerId), AT(21, loserId));

struct [[gnu::packed]] tagArenaFightRes : GameMsg<57> {
    uint32_t roleId = 0;  // the opponent
    uint32_t rank = 0;
    uint32_t result = 0;
};
ON_WIRE(tagArenaFightRes, 29, AT(17, roleId), AT(21, rank), AT(25, result));

struct [[gnu::packed]] tagLadderFightRes : GameMsgEx<293> {
    uint32_t roleId = 0;  // the opponent
    uint32_t rank = 0;
    uint32_t result = 0;
    uint8_t answer[85]{};  // the server's share
    char name[32]{};
    uint32_t extraLength = 0;
};
ON_WIRE(tagLadderFightRes, 154, AT(21, roleId), AT(25, rank), AT(29, result), AT(33, answer), AT(118, name),
        AT(150, extraLength));

struct [[gnu::packed]] tagLadderFightRecord : GameMsgEx<295> {
    uint32_t unused = 0;
    uint32_t count = 0;  // entries of 85 bytes follow in the answer
};
ON_WIRE(tagLadderFightRecord, 29, AT(25, count));

struct [[gnu::packed]] tagQustHistoryLadderRank : GameMsgEx<297> {
    uint8_t answer[156]{};
};
ON_WIRE(tagQustHistoryLadderRank, 177, AT(21, answer));

// The entries follow.
struct [[gnu::packed]] tagSpiderCaveOver : GameMsgEx<251> {
    struct [[gnu::packed]] Entry {
        uint32_t count = 0;
        char goods[32]{};
    };

    uint32_t exp = 0;
    uint32_t unused = 0;
    uint32_t record = 0;
    uint32_t count = 0;
    uint32_t unused2 = 0;
};
ON_WIRE(tagSpiderCaveOver, 41, AT(21, exp), AT(29, record), AT(33, count));
ON_WIRE(tagSpiderCaveOver::Entry, 36, AT(0, count), AT(4, goods));

// The way to the hunt. Of the answer:
struct [[gnu::packed]] tagEnterHuntScene : GameMsgEx<35> {
    uint32_t result = 0;  // 0 when he is let in
    int32_t sceneId = 0;
    uint32_t delay = 0;  // ms
};
ON_WIRE(tagEnterHuntScene, 33, AT(21, result), AT(25, sceneId), AT(29, delay));

struct [[gnu::packed]] tagEnter5X1PvpScene : GameMsg<206> {
    int32_t result = 0;  // of the answer: -1 when he isn't let in
};
ON_WIRE(tagEnter5X1PvpScene, 21, AT(17, result));

// The player begins to hunt by himself, or stops. The answer is a tagGuaJi.
struct [[gnu::packed]] tagBeginGuaJi : GameMsgEx<277> {
    enum : uint32_t { kBegin = 1, kStop = 2 };

    uint32_t kind = kBegin;
    uint8_t answer[12]{};
};
ON_WIRE(tagBeginGuaJi, 37, AT(21, kind), AT(25, answer));

// Asks another player for a duel; withdrawn by a tagPVPCancel.
struct [[gnu::packed]] tagPVPInvite : GameMsgEx<50> {
    char szInName[32]{};
    uint32_t nInID = 0;
    uint32_t nTarID = 0;
    uint32_t unused = 0;
};
ON_WIRE(tagPVPInvite, 65, AT(21, szInName), AT(53, nInID), AT(57, nTarID));

struct [[gnu::packed]] tagPVPCancel : GameMsgEx<80> {};
ON_WIRE(tagPVPCancel, 21);

// What the player says to a duel.
struct [[gnu::packed]] tagPVPRequest : GameMsgEx<51> {
    enum : uint32_t { kAccepted = 0, kBusy = 1, kRefused = 2, kInTeam = 4 };

    uint32_t res = 0;
    uint32_t inID = 0;  // who asks
    uint32_t reID = 0;  // who answers
};
ON_WIRE(tagPVPRequest, 33, AT(21, res), AT(25, inID), AT(29, reID));

// Three values of the mode's script.
struct [[gnu::packed]] tagSlayBeastOver : GameMsgEx<276> {
    int32_t third = 0;
    int32_t first = 0;
    int32_t second = 0;
};
ON_WIRE(tagSlayBeastOver, 33, AT(21, third), AT(25, first), AT(29, second));

}  // namespace Cmd
