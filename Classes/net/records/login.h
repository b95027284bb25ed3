// The records of the way into the game: login server, game-server entry and reconnection.
//
// An answer mostly has the layout of its request; what only one of the two fills says so.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The device may go on with this version, or must fetch another.
struct [[gnu::packed]] tagLoginMsgLoginCheck : LoginMsg<1> {
    char deviceid[128];
    char reserved1[128];
    uint32_t version;
    uint32_t reserved2[2];
    char reserved3[128];
    // Answer:
    char updateUrl[256];
    char packageUrl[256];
    uint8_t verdict;  // 0 current, 1 review build, 2 new package required
    char resourceVersion[256];
};
static_assert(sizeof(tagLoginMsgLoginCheck) == 1167);

enum : uint32_t { kGameAccount = 1, kFacebookAccount = 2, kGoogleAccount = 3, kTaiwanAccount = 5 };

struct [[gnu::packed]] tagLoginMsgAccountLogin : LoginMsg<3> {
    uint32_t loginType = kGameAccount;
    char uuid[64];  // of an outside account
    uint32_t zoneid;
    char deviceid[128];
    char account[64];
    char password[64];
    uint8_t reason;  // answer: why it was refused
};
static_assert(sizeof(tagLoginMsgAccountLogin) == 331);

// Answer: the zones follow.
struct [[gnu::packed]] tagLoginMsgServerList : LoginMsg<4> {
    uint32_t reserved;
    int32_t count;
};
static_assert(sizeof(tagLoginMsgServerList) == 10);

struct [[gnu::packed]] tagZone {
    char name[64];
    char group[20];
    uint32_t zoneid;
    uint8_t recommended;
    uint8_t state;
    uint8_t open;
};
static_assert(sizeof(tagZone) == 91);

struct [[gnu::packed]] tagLoginMsgSelectZone : LoginMsg<5> {
    uint32_t reserved;
    uint32_t zoneid;
};
static_assert(sizeof(tagLoginMsgSelectZone) == 10);

// Answer to every login: the game server that expects the player.
struct [[gnu::packed]] tagLoginMsgGameServer : LoginMsg<6> {
    char address[32];
    uint32_t port;
    char token[64];
    char account[64];
    uint32_t userid;
};
static_assert(sizeof(tagLoginMsgGameServer) == 170);

struct [[gnu::packed]] tagLoginMsgRegister : LoginMsg<7> {
    int32_t result;  // answer
    char account[64];
    char password[64];
};
static_assert(sizeof(tagLoginMsgRegister) == 134);

// The token follows, ended by a zero.
struct [[gnu::packed]] tagAuthToken : LoginMsg<9> {
    char channel[256];  // pay channel, or the account of an outside login
    char userid[64];
    char reserved1[64];
    char time[256];
    char sign[64];
    uint32_t reserved2;
    uint32_t zoneid;
    uint32_t result;       // answer
    uint32_t tokenLength;  // with the zero
};
static_assert(sizeof(tagAuthToken) == 722);
inline constexpr size_t kLongestAuthToken = 60000 - sizeof(tagAuthToken) - 1;

// The login server learns once a run what the game runs on.
struct [[gnu::packed]] tagClientInfo : LoginMsg<10> {
    char model[16];
    uint32_t system = 2;
    char osVersion[16];
    char imei[64];
    char ip[16];
    char mac[64];
    char channelCode[16];
    char provider[16];
    char cpu[16];
    char memory[8];
    char screen[16];
    char shellText[65];
};
static_assert(sizeof(tagClientInfo) == 319);

struct [[gnu::packed]] tagLoginMsgDebugLogin : LoginMsg<11> {
    uint32_t id;
    uint32_t number;
};
static_assert(sizeof(tagLoginMsgDebugLogin) == 10);

// Answer: a piece of the notice shown at login follows.
struct [[gnu::packed]] tagLoginMsgNotice : LoginMsg<253> {
    uint32_t selector;
    int32_t length;
};
static_assert(sizeof(tagLoginMsgNotice) == 10);

// The first record to a game server.
struct [[gnu::packed]] tagMsgTokenCheck : GameMsg<7> {
    char token[64];
    char szAccName[64];
    char reserved1[128];
    char clientid[128];
    char client_os[128];
    char union_alias[64];
    char client_screen[64];
    char model[64];
    char channelCode[64];
    int32_t result;       // answer: 1 accepted, -2 refused
    uint32_t serverTime;  // answer, milliseconds
    uint32_t nextSerial;  // answer: the serial to go on from
    char push_id[64];
    char mac[64];
    char shellText[65];
};
static_assert(sizeof(tagMsgTokenCheck) == 990);

// Answer to the token check: the account's roles follow as compressed JSON.
struct [[gnu::packed]] tagRoleList : GameMsg<5> {
    uint32_t accid;
    int32_t length;
    uint32_t reserved;
};
static_assert(sizeof(tagRoleList) == 29);

// Answer to a new role.
struct [[gnu::packed]] tagCreateRoleAnswer : GameMsg<6> {
    char reserved[161];
    uint8_t result;  // why there is no role
};
static_assert(sizeof(tagCreateRoleAnswer) == 179);

// Whether a name is free for a role.
struct [[gnu::packed]] tagRoleNameCheck : GameMsg<202> {
    char name[32];
    uint32_t isTaken;  // answer
};
static_assert(sizeof(tagRoleNameCheck) == 53);

// Why nobody gets in now.
struct [[gnu::packed]] tagLoginLock : GameMsg<252> {
    int32_t textId;
};
static_assert(sizeof(tagLoginLock) == 21);

// How many players get in before this one.
struct [[gnu::packed]] tagGameQueue : GameMsgEx<312> {
    int32_t position;
};
static_assert(sizeof(tagGameQueue) == 25);

// The first record to a game server after the link broke.
struct [[gnu::packed]] tagTokenReconnection : GameMsg<248> {
    uint32_t accid;
    int32_t result;  // request: 1 in scenes of kind 0 or 9; answer: 1 accepted, -1 refused
    uint32_t sceneid;
    uint32_t reserved;
    char token[64];
    uint32_t serverTime;  // answer, milliseconds
    char clientid[128];
    char client_os[128];
    char union_alias[64];
    char client_screen[64];
    char model[64];
    char channelCode[64];
    char mac[64];
    char shellText[65];
};
static_assert(sizeof(tagTokenReconnection) == 742);

// Answer to an invitation into a team.
struct [[gnu::packed]] tagResInviteJoinTeam : GameMsg<83> {
    uint32_t answer;  // 0 refused
    uint32_t teamId;
    uint32_t inviterId;
    uint32_t reason;  // id of a text
    char name[32];
    char secondName[32];
};
static_assert(sizeof(tagResInviteJoinTeam) == 97);

}  // namespace Cmd
