// Records of unions: who is in the player's, what it has, and which others there are.
#pragma once

#include "Classes/net/records/player_parts.h"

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
ON_WIRE(UnionMember, 78, AT(0, id), AT(4, name), AT(36, power), AT(40, office), AT(44, level),
        AT(48, occupation), AT(52, sceneId), AT(56, contribution), AT(64, offlineSince), AT(77, isOnline));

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
ON_WIRE(tagUnionQuestInfo, 567, AT(21, name), AT(149, roleName), AT(181, declaration), AT(437, cardValue1),
        AT(441, exp), AT(445, funds), AT(449, level), AT(453, cardValue2), AT(457, memberCount),
        AT(461, badge), AT(465, degree), AT(469, kind), AT(473, trainingClass), AT(481, hallLevel),
        AT(485, shopLevel), AT(489, me));

struct [[gnu::packed]] tagCreateUnion : GameMsg<150> {
    char name[128];
    uint32_t badge;
};
ON_WIRE(tagCreateUnion, 149, AT(17, name), AT(145, badge));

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
    uint32_t count;
};
ON_WIRE(tagUnionList, 21, AT(17, count));
ON_WIRE(tagUnionList::Union, 708, AT(0, id), AT(4, power), AT(8, members), AT(12, name), AT(140, declaration),
        AT(652, joinPower), AT(656, extra), AT(660, createTime), AT(664, order), AT(668, level),
        AT(672, hallLevel), AT(676, leader));

struct [[gnu::packed]] tagJoinUnion : GameMsg<152> {
    uint32_t unionId;
    uint32_t playerId;
};
ON_WIRE(tagJoinUnion, 25, AT(17, unionId), AT(21, playerId));

// Somebody leaves: sent away, or the player himself.
struct [[gnu::packed]] tagLeaveUnion : GameMsg<154> {
    uint32_t expelledId;
    uint32_t ownId;
};
ON_WIRE(tagLeaveUnion, 25, AT(17, expelledId), AT(21, ownId));

struct [[gnu::packed]] tagAppointMember : GameMsg<155> {
    uint32_t office;
    uint32_t playerId;
};
ON_WIRE(tagAppointMember, 25, AT(17, office), AT(21, playerId));

// UnionMembers follow; with a count of 0 it asks.
struct [[gnu::packed]] tagUnionMembers : GameMsg<156> {
    uint32_t asksForPartners;
    int32_t kind;  // as tagUnionQuestInfo has it
    uint32_t count;
};
ON_WIRE(tagUnionMembers, 29, AT(17, asksForPartners), AT(21, kind), AT(25, count));

struct [[gnu::packed]] tagDissolveUnion : GameMsg<157> {};
ON_WIRE(tagDissolveUnion, 17);

// What the player is in his union.
struct [[gnu::packed]] tagUpdatePlayerUnion : GameMsg<159> {
    stUnionPlayerInfo info;
};
ON_WIRE(tagUpdatePlayerUnion, 169, AT(17, info));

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
ON_WIRE(tagUnionEvent, 233, AT(17, kind), AT(21, textId), AT(25, name), AT(217, value), AT(229, time));

// Whole tagUnionEvents follow.
struct [[gnu::packed]] tagUnionEvents : GameMsg<161> {
    uint32_t count;
};
ON_WIRE(tagUnionEvents, 21, AT(17, count));

// Changes one setting of the sender's union.
struct [[gnu::packed]] tagSetUnionInfo : GameMsg<160> {
    enum : uint32_t { kDeclaration = 1, kPowerLimit = 2 };
    uint32_t setinfo;
    char decl[256];
    uint32_t powerlimit;
    uint32_t reserved;
};
ON_WIRE(tagSetUnionInfo, 285, AT(17, setinfo), AT(21, decl), AT(277, powerlimit));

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
ON_WIRE(tagUnionBuilding, 29, AT(17, op), AT(21, value), AT(25, level));

}  // namespace Cmd
