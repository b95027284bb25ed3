// Players who fight for others: who can be hired and for what, who is hired, and the stars to be challenged.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// --- The player's own hires

// Who has hired him, and what that has brought. The HiredPlayers whom he has hired follow, packed.
struct [[gnu::packed]] tagHiredPlayerInterface : GameMsg<105> {
    uint32_t place = 0;
    uint32_t serverCount = 0;
    uint32_t moneyIncome = 0;
    uint32_t goldIncome = 0;
    uint8_t isPriceInGold = 0;
    uint32_t price = 0;
    uint8_t canChallengeStars = 0;
    uint8_t canChangePrice = 0;
    uint32_t time = 0;  // the server's, in seconds
    uint32_t count = 0;
    uint32_t hires = 0;  // today
    uint32_t mostHires = 0;
    uint32_t length = 0;
};
ON_WIRE(tagHiredPlayerInterface, 60, AT(17, place), AT(21, serverCount), AT(25, moneyIncome),
        AT(29, goldIncome), AT(33, isPriceInGold), AT(34, price), AT(38, canChallengeStars),
        AT(39, canChangePrice), AT(40, time), AT(44, count), AT(48, hires), AT(52, mostHires),
        AT(56, length));

// Followed by the length of the player's JSON text, and the text.
struct [[gnu::packed]] HiredPlayer {
    int32_t hp = 0;
    uint8_t unused = 0;
    uint8_t currency = 0;  // of another hire: 0 money
    uint32_t rehirePrice = 0;
    uint32_t relivePrice = 0;
    uint32_t end = 0;  // seconds
};
ON_WIRE(HiredPlayer, 18, AT(0, hp), AT(5, currency), AT(6, rehirePrice), AT(10, relivePrice), AT(14, end));

struct [[gnu::packed]] HireRecord {
    char text[72]{};
    uint8_t kind = 0;
    uint32_t value = 0;
};
ON_WIRE(HireRecord, 77, AT(0, text), AT(72, kind), AT(73, value));

// HireRecords follow.
struct [[gnu::packed]] tagHireHistory : GameMsg<107> {
    uint32_t count = 0;
};
ON_WIRE(tagHireHistory, 21, AT(17, count));

struct [[gnu::packed]] tagReliveHiredPlayer : GameMsg<108> {
    uint32_t roleId = 0;
};
ON_WIRE(tagReliveHiredPlayer, 21, AT(17, roleId));

struct [[gnu::packed]] tagFireHiredPlayer : GameMsg<109> {
    uint32_t roleId = 0;
};
ON_WIRE(tagFireHiredPlayer, 21, AT(17, roleId));

// What others pay for him.
struct [[gnu::packed]] tagHirePrice : GameMsg<111> {
    uint32_t price = 0;
};
ON_WIRE(tagHirePrice, 21, AT(17, price));

struct [[gnu::packed]] tagHireIncome : GameMsg<113> {
    uint32_t values[2]{};
};
ON_WIRE(tagHireIncome, 25, AT(17, values));

// The same player once more. Only the answer tells the times, in seconds; it lacks the last byte.
struct [[gnu::packed]] tagRehirePlayer : GameMsg<118> {
    uint32_t roleId = 0;
    uint32_t end = 0;
    uint32_t time = 0;
    uint8_t callsNow = 0;
};
ON_WIRE(tagRehirePlayer, 30, AT(17, roleId), AT(21, end), AT(25, time), AT(29, callsNow));

// --- Whom he can choose from

struct [[gnu::packed]] StarPlayer {
    char name[64]{};
    uint32_t id = 0;
    uint8_t occupation = 0;
    uint32_t occupationLevel = 0;
    int32_t power = 0;
    uint32_t level = 0;
    uint8_t currency = 0;  // 0 money, 1 gold
    int32_t price = 0;
};
ON_WIRE(StarPlayer, 86, AT(0, name), AT(64, id), AT(68, occupation), AT(69, occupationLevel), AT(73, power),
        AT(77, level), AT(81, currency), AT(82, price));

struct [[gnu::packed]] HirablePlayer : StarPlayer {
    uint8_t unused = 0;
};
ON_WIRE(HirablePlayer, 87);

// StarPlayers follow.
struct [[gnu::packed]] tagStarPlayers : GameMsg<106> {
    uint32_t time = 0;  // the server's, in seconds
    uint32_t lastFight = 0;
    uint32_t count = 0;
};
ON_WIRE(tagStarPlayers, 29, AT(17, time), AT(21, lastFight), AT(25, count));

// HirablePlayers follow.
struct [[gnu::packed]] tagHirablePlayers : GameMsg<110> {
    uint32_t count = 0;
};
ON_WIRE(tagHirablePlayers, 21, AT(17, count));

struct [[gnu::packed]] tagHireListedPlayer : GameMsg<112> {
    uint32_t roleId = 0;
    uint32_t unused[2]{};
    uint32_t length = 0;
};
ON_WIRE(tagHireListedPlayer, 33, AT(17, roleId), AT(29, length));

// Pays for the next fight against a star.
struct [[gnu::packed]] tagEndStarCooldown : GameMsg<116> {
    uint8_t result = 0;  // 0: it is over
};
ON_WIRE(tagEndStarCooldown, 18, AT(17, result));

// Those who offer themselves for a fight: OfferedPlayers follow, packed.
struct [[gnu::packed]] tagOfferedPlayers : GameMsg<104> {
    uint32_t count = 0;
    uint32_t length = 0;
};
ON_WIRE(tagOfferedPlayers, 25, AT(17, count), AT(21, length));

// Followed like a HiredPlayer.
struct [[gnu::packed]] OfferedPlayer {
    int32_t money = 0;
    int32_t gold = 0;
    int32_t power = 0;
};
ON_WIRE(OfferedPlayer, 12, AT(0, money), AT(4, gold), AT(8, power));

struct [[gnu::packed]] tagHirePlayer : GameMsg<97> {
    uint32_t playerId = 0;
    uint32_t money = 0;
    uint32_t gold = 0;
};
ON_WIRE(tagHirePlayer, 29, AT(17, playerId), AT(21, money), AT(25, gold));

// --- Partners, who come from the player's union

// One has been chosen in a running fight.
struct [[gnu::packed]] tagPartnerChosen : GameMsgEx<252> {
    uint32_t unused = 0;
};
ON_WIRE(tagPartnerChosen, 25);

}  // namespace Cmd
