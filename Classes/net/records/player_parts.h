// What messages about a player have in common with the player himself.
#pragma once

#include "Classes/net/record.h"

struct [[gnu::packed]] stUseTitle {
    static constexpr int32_t kWorn = 1;

    int32_t time = 0;
    char title[128]{};
    int32_t state = 0;
    int32_t type = 0;  // only one title of a type is worn
};
ON_WIRE(stUseTitle, 140, AT(0, time), AT(4, title), AT(132, state), AT(136, type));

struct [[gnu::packed]] stUnionPlayerInfo {
    int32_t m_nUnionID = 0;
    char m_szUnionName[128]{};
    int32_t m_nUnionLogo = 0;
    int32_t m_nUnionPosition = 0;
    int32_t m_nUnionClass = 0;
    int32_t m_nUnionDegree = 0;
    int32_t m_nUnionNameFormat = 0;  // 1: a training union, named by its degree and class
};
ON_WIRE(stUnionPlayerInfo, 152, AT(0, m_nUnionID), AT(4, m_szUnionName), AT(132, m_nUnionLogo),
        AT(136, m_nUnionPosition), AT(140, m_nUnionClass), AT(144, m_nUnionDegree),
        AT(148, m_nUnionNameFormat));

// The head of a mail.
struct [[gnu::packed]] stMailTitle {
    uint32_t id = 0;
    char unused[32]{};
    char title[64]{};
    uint32_t firstTime = 0;  // Unix seconds
    uint32_t secondTime = 0;
    uint32_t readState = 0;  // 0: new
    uint32_t unused2 = 0;
    uint32_t goodsState = 0;  // 1: there is something to take
};
ON_WIRE(stMailTitle, 120, AT(0, id), AT(36, title), AT(100, firstTime), AT(104, secondTime),
        AT(108, readState), AT(116, goodsState));

// What an arena fight brought.
struct [[gnu::packed]] sArenaReocrd {
    int32_t points = 0;
    int32_t money = 0;
    int32_t honour = 0;
    int32_t firstCount = 0;
    int32_t secondCount = 0;
    char unused[32]{};
    char firstGoods[64]{};
    char secondGoods[64]{};
    char unused2[8]{};
};
ON_WIRE(sArenaReocrd, 188, AT(0, points), AT(4, money), AT(8, honour), AT(12, firstCount),
        AT(16, secondCount), AT(52, firstGoods), AT(116, secondGoods));
