// A role and what it owns: how it is made and chosen, and how the server keeps its client up to date.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Answered by a new role list, or by tagCreateRoleAnswer.
struct [[gnu::packed]] tagMsgCreateRole : GameMsg<6> {
    char giftCode[64];
    char channelCode[64];
    char name[32];
    uint8_t occ;
    uint8_t result;
};
ON_WIRE(tagMsgCreateRole, 179, AT(17, giftCode), AT(81, channelCode), AT(145, name), AT(177, occ),
        AT(178, result));

// Answered by tagInitData.
struct [[gnu::packed]] tagSelectRole : GameMsg<8> {
    uint32_t roleid;
    uint32_t reserved;
};
ON_WIRE(tagSelectRole, 25, AT(17, roleid));

// Answered by a new role list.
struct [[gnu::packed]] tagDeleteRole : GameMsg<27> {
    uint32_t roleid;
};
ON_WIRE(tagDeleteRole, 21, AT(17, roleid));

// The whole role follows as compressed JSON.
struct [[gnu::packed]] tagInitData : GameMsg<9> {
    uint32_t length;
    uint32_t zoneid;
    uint8_t isNewRole;
    uint32_t createTime;
};
ON_WIRE(tagInitData, 30, AT(17, length), AT(21, zoneid), AT(25, isNewRole), AT(26, createTime));

// JSON follows: a variable or an array of them.
struct [[gnu::packed]] tagSetVar : GameMsg<26> {
    uint32_t length;
};
ON_WIRE(tagSetVar, 21, AT(17, length));

struct [[gnu::packed]] tagMoneyChanged : GameMsg<24> {
    uint32_t salary;
    uint32_t hisSalary;
    uint32_t essence;
    uint32_t critters;
    uint32_t gold;
    uint32_t money;
    uint32_t achievement;
    uint32_t exp;
    uint32_t vipExp;
    uint32_t occLevel;
    uint32_t reserved;
    uint8_t announce;  // gains are shown
    uint32_t sceneid;
};
ON_WIRE(tagMoneyChanged, 66, AT(17, salary), AT(21, hisSalary), AT(25, essence), AT(29, critters),
        AT(33, gold), AT(37, money), AT(41, achievement), AT(45, exp), AT(49, vipExp), AT(53, occLevel),
        AT(61, announce), AT(62, sceneid));

// The new item follows as JSON.
struct [[gnu::packed]] tagAddGoods : GameMsg<11> {
    uint8_t fromDrop;
    uint32_t length;
};
ON_WIRE(tagAddGoods, 22, AT(17, fromDrop), AT(18, length));

// The item's uuid follows.
struct [[gnu::packed]] tagDelGoods : GameMsg<12> {};
ON_WIRE(tagDelGoods, 17);

// Where an item lies: a position in the bag or a slot of the equipment. An unknown uuid empties the place.
struct [[gnu::packed]] tagGoodsPlace {
    int32_t place;
    char uuid[64];
};
ON_WIRE(tagGoodsPlace, 68, AT(0, place), AT(4, uuid));

// So many tagGoodsPlace follow each of these two.
struct [[gnu::packed]] tagSetGoodsInBags : GameMsg<13> {
    int32_t count;
};
ON_WIRE(tagSetGoodsInBags, 21, AT(17, count));
struct [[gnu::packed]] tagSetGoodsInEquip : GameMsg<14> {
    int32_t count;
};
ON_WIRE(tagSetGoodsInEquip, 21, AT(17, count));

// The item, as it is now, follows as JSON.
struct [[gnu::packed]] tagRefreshGoodsProperty : GameMsg<15> {
    uint32_t length;
    uint8_t showGain;
    uint8_t quiet;
    char uuid[64];
};
ON_WIRE(tagRefreshGoodsProperty, 87, AT(17, length), AT(21, showGain), AT(22, quiet), AT(23, uuid));

// {"bags": ..., "items": ...} follows.
struct [[gnu::packed]] tagRefreshBag : GameMsg<95> {
    uint32_t length;
};
ON_WIRE(tagRefreshBag, 21, AT(17, length));

struct [[gnu::packed]] tagRoleStudySkill : GameMsg<73> {
    uint32_t skillId;
    uint32_t slot;
};
ON_WIRE(tagRoleStudySkill, 25, AT(17, skillId), AT(21, slot));

// Asks for the lines on which a scene runs; in the answer they follow.
struct [[gnu::packed]] tagLineList : GameMsg<249> {
    struct [[gnu::packed]] Line {
        int32_t id;
        int32_t load;  // crowded above 1
    };
    uint32_t result;  // not 0: the line wasn't changed
    int32_t count;
};
ON_WIRE(tagLineList, 25, AT(17, result), AT(21, count));
ON_WIRE(tagLineList::Line, 8, AT(0, id), AT(4, load));

}  // namespace Cmd
