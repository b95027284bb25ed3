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
ON_WIRE(tagLoginMsgLoginCheck, 1167, AT(2, deviceid), AT(258, version), AT(398, updateUrl),
        AT(654, packageUrl), AT(910, verdict), AT(911, resourceVersion));

struct [[gnu::packed]] tagLoginMsgDeviceLogin : LoginMsg<2> {
    char reserved[260];
    uint8_t result;  // answer: 2 when the device isn't known
};
ON_WIRE(tagLoginMsgDeviceLogin, 263, AT(262, result));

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
ON_WIRE(tagLoginMsgAccountLogin, 331, AT(2, loginType), AT(6, uuid), AT(70, zoneid), AT(74, deviceid),
        AT(202, account), AT(266, password), AT(330, reason));

// Answer: the zones follow.
struct [[gnu::packed]] tagLoginMsgServerList : LoginMsg<4> {
    uint32_t reserved;
    int32_t count;
};
ON_WIRE(tagLoginMsgServerList, 10, AT(6, count));

struct [[gnu::packed]] tagZone {
    char name[64];
    char group[20];
    uint32_t zoneid;
    uint8_t recommended;
    uint8_t state;
    uint8_t open;
};
ON_WIRE(tagZone, 91, AT(0, name), AT(64, group), AT(84, zoneid), AT(88, recommended), AT(89, state),
        AT(90, open));

struct [[gnu::packed]] tagLoginMsgSelectZone : LoginMsg<5> {
    uint32_t reserved;
    uint32_t zoneid;
};
ON_WIRE(tagLoginMsgSelectZone, 10, AT(6, zoneid));

// Answer to every login: the game server that expects the player.
struct [[gnu::packed]] tagLoginMsgGameServer : LoginMsg<6> {
    char address[32];
    uint32_t port;
    char token[64];
    char account[64];
    uint32_t userid;
};
ON_WIRE(tagLoginMsgGameServer, 170, AT(2, address), AT(34, port), AT(38, token), AT(102, account),
        AT(166, userid));

struct [[gnu::packed]] tagLoginMsgRegister : LoginMsg<7> {
    int32_t result;  // answer
    char account[64];
    char password[64];
};
ON_WIRE(tagLoginMsgRegister, 134, AT(2, result), AT(6, account), AT(70, password));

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
ON_WIRE(tagAuthToken, 722, AT(2, channel), AT(258, userid), AT(386, time), AT(642, sign), AT(710, zoneid),
        AT(714, result), AT(718, tokenLength));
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
ON_WIRE(tagClientInfo, 319, AT(2, model), AT(18, system), AT(22, osVersion), AT(38, imei), AT(102, ip),
        AT(118, mac), AT(182, channelCode), AT(198, provider), AT(214, cpu), AT(230, memory), AT(238, screen),
        AT(254, shellText));

struct [[gnu::packed]] tagLoginMsgDebugLogin : LoginMsg<11> {
    uint32_t id;
    uint32_t number;
};
ON_WIRE(tagLoginMsgDebugLogin, 10, AT(2, id), AT(6, number));

// Answer: a piece of the notice shown at login follows.
struct [[gnu::packed]] tagLoginMsgNotice : LoginMsg<253> {
    uint32_t selector;
    int32_t length;
};
ON_WIRE(tagLoginMsgNotice, 10, AT(2, selector), AT(6, length));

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
ON_WIRE(tagMsgTokenCheck, 990, AT(17, token), AT(81, szAccName), AT(273, clientid), AT(401, client_os),
        AT(529, union_alias), AT(593, client_screen), AT(657, model), AT(721, channelCode), AT(785, result),
        AT(789, serverTime), AT(793, nextSerial), AT(797, push_id), AT(861, mac), AT(925, shellText));

// Answer to the token check: the account's roles follow as compressed JSON.
struct [[gnu::packed]] tagRoleList : GameMsg<5> {
    uint32_t accid;
    int32_t length;
    uint32_t reserved;
};
ON_WIRE(tagRoleList, 29, AT(17, accid), AT(21, length));

// Answer to a new role.
struct [[gnu::packed]] tagCreateRoleAnswer : GameMsg<6> {
    char reserved[161];
    uint8_t result;  // why there is no role
};
ON_WIRE(tagCreateRoleAnswer, 179, AT(178, result));

// Whether a name is free for a role.
struct [[gnu::packed]] tagRoleNameCheck : GameMsg<202> {
    char name[32];
    uint32_t isTaken;  // answer
};
ON_WIRE(tagRoleNameCheck, 53, AT(17, name), AT(49, isTaken));

// Why nobody gets in now.
struct [[gnu::packed]] tagLoginLock : GameMsg<252> {
    int32_t textId;
};
ON_WIRE(tagLoginLock, 21, AT(17, textId));

// How many players get in before this one.
struct [[gnu::packed]] tagGameQueue : GameMsgEx<312> {
    int32_t position;
};
ON_WIRE(tagGameQueue, 25, AT(21, position));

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
ON_WIRE(tagTokenReconnection, 742, AT(17, accid), AT(21, result), AT(25, sceneid), AT(33, token),
        AT(97, serverTime), AT(101, clientid), AT(229, client_os), AT(357, union_alias),
        AT(421, client_screen), AT(485, model), AT(549, channelCode), AT(613, mac), AT(677, shellText));

// Answer to an invitation into a team.
struct [[gnu::packed]] tagResInviteJoinTeam : GameMsg<83> {
    uint32_t answer;  // 0 refused
    uint32_t teamId;
    uint32_t inviterId;
    uint32_t reason;  // id of a text
    char name[32];
    char secondName[32];
};
ON_WIRE(tagResInviteJoinTeam, 97, AT(17, answer), AT(21, teamId), AT(25, inviterId), AT(29, reason),
        AT(33, name), AT(65, secondName));

}  // namespace Cmd
