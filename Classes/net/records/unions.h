// Records of unions: who is in the player's, what it has, and which others there are.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] UnionMember {
    uint32_t id;
    char name[32];
    uint32_t power;
    uint32_t office;
    uint32_t level;
    uint32_t occupation;
    uint32_t sceneId;
    uint32_t contribution;
    uint32_t reserved1;
    uint32_t offlineSince;  // seconds; of the asker himself in a training union: when it ends
    uint8_t reserved2[9];
    uint8_t isOnline;
};
static_assert(sizeof(UnionMember) == 78);

// Asks about the player's own union, and tells.
struct [[gnu::packed]] tagUnionQuestInfo : GameMsg<149> {
    uint32_t reserved1;
    char name[128];
    char roleName[32];
    char declaration[256];
    uint32_t cardValue1;
    uint32_t exp;
    uint32_t funds;
    uint32_t level;
    uint32_t cardValue2;
    uint32_t memberCount;
    uint32_t badge;
    uint32_t degree;
    int32_t kind;  // above 0: a training union
    uint32_t trainingClass;
    uint32_t reserved2;
    int32_t hallLevel;
    int32_t shopLevel;
    UnionMember me;
};
static_assert(sizeof(tagUnionQuestInfo) == 567);

struct [[gnu::packed]] tagCreateUnion : GameMsg<150> {
    char name[128];
    uint32_t badge;
};
static_assert(sizeof(tagCreateUnion) == 149);

// All unions: with a count of 0 it asks.
struct [[gnu::packed]] tagUnionList : GameMsg<151> {
    struct [[gnu::packed]] Union {
        uint32_t id;
        uint32_t power;
        uint32_t members;
        char name[128];
        char declaration[512];
        uint32_t joinPower;
        uint32_t extra;
        uint32_t createTime;
        uint32_t order;
        uint32_t level;
        uint32_t hallLevel;
        char leader[32];
    };
    static_assert(sizeof(Union) == 708);
    uint32_t count;
};
static_assert(sizeof(tagUnionList) == 21);

struct [[gnu::packed]] tagJoinUnion : GameMsg<152> {
    uint32_t unionId;
    uint32_t playerId;
};
static_assert(sizeof(tagJoinUnion) == 25);

// Somebody leaves: sent away, or the player himself.
struct [[gnu::packed]] tagLeaveUnion : GameMsg<154> {
    uint32_t expelledId;
    uint32_t ownId;
};
static_assert(sizeof(tagLeaveUnion) == 25);

struct [[gnu::packed]] tagAppointMember : GameMsg<155> {
    uint32_t office;
    uint32_t playerId;
};
static_assert(sizeof(tagAppointMember) == 25);

// UnionMembers follow; with a count of 0 it asks.
struct [[gnu::packed]] tagUnionMembers : GameMsg<156> {
    uint32_t asksForPartners;
    int32_t kind;  // as tagUnionQuestInfo has it
    uint32_t count;
};
static_assert(sizeof(tagUnionMembers) == 29);

struct [[gnu::packed]] tagDissolveUnion : GameMsg<157> {};
static_assert(sizeof(tagDissolveUnion) == 17);

// Something has happened in the player's union.
struct [[gnu::packed]] tagUnionEvent : GameMsg<158> {
    enum : uint32_t { kNamed = 1, kAppointed = 2, kNamedToo = 3, kCounted = 11 };
    uint32_t kind;
    uint32_t textId;
    char name[192];
    uint32_t value;  // an office, or a number
    uint8_t reserved[8];
    uint32_t time;  // seconds
};
static_assert(sizeof(tagUnionEvent) == 233);

// Whole tagUnionEvents follow.
struct [[gnu::packed]] tagUnionEvents : GameMsg<161> {
    uint32_t count;
};
static_assert(sizeof(tagUnionEvents) == 21);

// Changes one setting of the sender's union.
struct [[gnu::packed]] tagSetUnionInfo : GameMsg<160> {
    enum : uint32_t { kDeclaration = 1, kPowerLimit = 2 };
    uint32_t setinfo;
    char decl[256];
    uint32_t powerlimit;
    uint32_t reserved;
};
static_assert(sizeof(tagSetUnionInfo) == 285);

// What is done for the union and its buildings, and how these have changed.
struct [[gnu::packed]] tagUnionBuilding : GameMsg<162> {
    enum : uint32_t {
        kDonate = 1,
        kRaiseUnion,
        kRaiseBuilding,
        kContribution = 5,
        kLevel = 7,
        kExp,
        kFunds,
        kBuildingLevel,
    };
    uint32_t op;
    uint32_t value;
    uint32_t level;
};
static_assert(sizeof(tagUnionBuilding) == 29);

}  // namespace Cmd
