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
static_assert(sizeof(tagMsgCreateRole) == 179);

// Answered by tagInitData.
struct [[gnu::packed]] tagSelectRole : GameMsg<8> {
    uint32_t roleid;
    uint32_t reserved;
};
static_assert(sizeof(tagSelectRole) == 25);

// Answered by a new role list.
struct [[gnu::packed]] tagDeleteRole : GameMsg<27> {
    uint32_t roleid;
};
static_assert(sizeof(tagDeleteRole) == 21);

// The whole role follows as compressed JSON.
struct [[gnu::packed]] tagInitData : GameMsg<9> {
    uint32_t length;
    uint32_t zoneid;
    uint8_t isNewRole;
    uint32_t createTime;
};
static_assert(sizeof(tagInitData) == 30);

// JSON follows: a variable or an array of them.
struct [[gnu::packed]] tagSetVar : GameMsg<26> {
    uint32_t length;
};
static_assert(sizeof(tagSetVar) == 21);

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
static_assert(sizeof(tagMoneyChanged) == 66);

// The new item follows as JSON.
struct [[gnu::packed]] tagAddGoods : GameMsg<11> {
    uint8_t fromDrop;
    uint32_t length;
};
static_assert(sizeof(tagAddGoods) == 22);

// The item's uuid follows.
struct [[gnu::packed]] tagDelGoods : GameMsg<12> {};
static_assert(sizeof(tagDelGoods) == 17);

// Where an item lies: a position in the bag or a slot of the equipment. An unknown uuid empties the place.
struct [[gnu::packed]] tagGoodsPlace {
    int32_t place;
    char uuid[64];
};
static_assert(sizeof(tagGoodsPlace) == 68);

// So many tagGoodsPlace follow each of these two.
struct [[gnu::packed]] tagSetGoodsInBags : GameMsg<13> {
    int32_t count;
};
struct [[gnu::packed]] tagSetGoodsInEquip : GameMsg<14> {
    int32_t count;
};
static_assert(sizeof(tagSetGoodsInBags) == 21 && sizeof(tagSetGoodsInEquip) == 21);

// The item, as it is now, follows as JSON.
struct [[gnu::packed]] tagRefreshGoodsProperty : GameMsg<15> {
    uint32_t length;
    uint8_t showGain;
    uint8_t quiet;
    char uuid[64];
};
static_assert(sizeof(tagRefreshGoodsProperty) == 87);

// {"bags": ..., "items": ...} follows.
struct [[gnu::packed]] tagRefreshBag : GameMsg<95> {
    uint32_t length;
};
static_assert(sizeof(tagRefreshBag) == 21);

struct [[gnu::packed]] tagRoleStudySkill : GameMsg<73> {
    uint32_t skillId;
    uint32_t slot;
};
static_assert(sizeof(tagRoleStudySkill) == 25);

// Asks for the lines on which a scene runs; in the answer they follow.
struct [[gnu::packed]] tagLineList : GameMsg<249> {
    struct [[gnu::packed]] Line {
        int32_t id;
        int32_t load;  // crowded above 1
    };
    uint32_t result;  // not 0: the line wasn't changed
    int32_t count;
};
static_assert(sizeof(tagLineList) == 25 && sizeof(tagLineList::Line) == 8);

}  // namespace Cmd
