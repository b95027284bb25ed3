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
static_assert(sizeof(tagHiredPlayerInterface) == 60);

// Followed by the length of the player's JSON text, and the text.
struct [[gnu::packed]] HiredPlayer {
    int32_t hp = 0;
    uint8_t unused = 0;
    uint8_t currency = 0;  // of another hire: 0 money
    uint32_t rehirePrice = 0;
    uint32_t relivePrice = 0;
    uint32_t end = 0;  // seconds
};
static_assert(sizeof(HiredPlayer) == 18);

struct [[gnu::packed]] HireRecord {
    char text[72]{};
    uint8_t kind = 0;
    uint32_t value = 0;
};
static_assert(sizeof(HireRecord) == 77);

// HireRecords follow.
struct [[gnu::packed]] tagHireHistory : GameMsg<107> {
    uint32_t count = 0;
};
static_assert(sizeof(tagHireHistory) == 21);

struct [[gnu::packed]] tagReliveHiredPlayer : GameMsg<108> {
    uint32_t roleId = 0;
};
static_assert(sizeof(tagReliveHiredPlayer) == 21);

struct [[gnu::packed]] tagFireHiredPlayer : GameMsg<109> {
    uint32_t roleId = 0;
};
static_assert(sizeof(tagFireHiredPlayer) == 21);

// What others pay for him.
struct [[gnu::packed]] tagHirePrice : GameMsg<111> {
    uint32_t price = 0;
};
static_assert(sizeof(tagHirePrice) == 21);

struct [[gnu::packed]] tagHireIncome : GameMsg<113> {
    uint32_t values[2]{};
};
static_assert(sizeof(tagHireIncome) == 25);

// The same player once more. Only the answer tells the times, in seconds; it lacks the last byte.
struct [[gnu::packed]] tagRehirePlayer : GameMsg<118> {
    uint32_t roleId = 0;
    uint32_t end = 0;
    uint32_t time = 0;
    uint8_t callsNow = 0;
};
static_assert(sizeof(tagRehirePlayer) == 30);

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
static_assert(sizeof(StarPlayer) == 86);

struct [[gnu::packed]] HirablePlayer : StarPlayer {
    uint8_t unused = 0;
};
static_assert(sizeof(HirablePlayer) == 87);

// StarPlayers follow.
struct [[gnu::packed]] tagStarPlayers : GameMsg<106> {
    uint32_t time = 0;  // the server's, in seconds
    uint32_t lastFight = 0;
    uint32_t count = 0;
};
static_assert(sizeof(tagStarPlayers) == 29);

// HirablePlayers follow.
struct [[gnu::packed]] tagHirablePlayers : GameMsg<110> {
    uint32_t count = 0;
};
static_assert(sizeof(tagHirablePlayers) == 21);

struct [[gnu::packed]] tagHireListedPlayer : GameMsg<112> {
    uint32_t roleId = 0;
    uint32_t unused[2]{};
    uint32_t length = 0;
};
static_assert(sizeof(tagHireListedPlayer) == 33);

// Pays for the next fight against a star.
struct [[gnu::packed]] tagEndStarCooldown : GameMsg<116> {
    uint8_t result = 0;  // 0: it is over
};
static_assert(sizeof(tagEndStarCooldown) == 18);

// Those who offer themselves for a fight: OfferedPlayers follow, packed.
struct [[gnu::packed]] tagOfferedPlayers : GameMsg<104> {
    uint32_t count = 0;
    uint32_t length = 0;
};
static_assert(sizeof(tagOfferedPlayers) == 25);

// Followed like a HiredPlayer.
struct [[gnu::packed]] OfferedPlayer {
    int32_t money = 0;
    int32_t gold = 0;
    int32_t power = 0;
};
static_assert(sizeof(OfferedPlayer) == 12);

struct [[gnu::packed]] tagHirePlayer : GameMsg<97> {
    uint32_t playerId = 0;
    uint32_t money = 0;
    uint32_t gold = 0;
};
static_assert(sizeof(tagHirePlayer) == 29);

// --- Partners, who come from the player's union

// One has been chosen in a running fight.
struct [[gnu::packed]] tagPartnerChosen : GameMsgEx<252> {
    uint32_t unused = 0;
};
static_assert(sizeof(tagPartnerChosen) == 25);

}  // namespace Cmd
