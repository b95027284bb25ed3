// The salary, which players earn by tasks and exchange for commodities: rows of the salary table.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for the stock and for what others have got; and the answer, with so many entries of the log behind it.
struct [[gnu::packed]] tagMsgSalaryGetInfo : GameMsgEx<417> {
    struct [[gnu::packed]] Commodity {
        uint8_t id = 0;
        uint32_t exchanged = 0;
        uint32_t left = 0;
    };
    struct [[gnu::packed]] LogEntry {
        uint8_t commodity;
        char name[36];
    };
    uint32_t reserved = 0;
    Commodity commodities[10];
    uint32_t logCount = 0;
};
static_assert(sizeof(tagMsgSalaryGetInfo) == 119 && sizeof(tagMsgSalaryGetInfo::LogEntry) == 37);

// Asks for the player's own exchanges; and the answer, with so many records behind it.
struct [[gnu::packed]] tagMsgSalaryRecords : GameMsgEx<418> {
    struct [[gnu::packed]] Record {
        uint8_t commodity;
        uint8_t state;
        uint8_t reserved[32];
        uint32_t time;  // s since 1970
        uint8_t reserved2[4];
    };
    uint32_t reserved = 0;
    uint32_t count = 0;
};
static_assert(sizeof(tagMsgSalaryRecords) == 29 && sizeof(tagMsgSalaryRecords::Record) == 42);

// Exchanges salary for a commodity; and the answer. What must be sent to the player asks for his address, and
// a code comes back in the same fields.
struct [[gnu::packed]] tagMsgSalaryGetCDKey : GameMsgEx<419> {
    enum Result : uint8_t { kExchanged = 1, kSoldOut, kRefused, kLacksSalary };

    uint8_t reserved[36]{};
    uint8_t result = 0;
    uint8_t commodity = 0;
    uint8_t reserved2[36]{};
    char name[32]{};
    char idCard[32]{};
    char phone[32]{};
    char option[32]{};
};
static_assert(sizeof(tagMsgSalaryGetCDKey) == 223);

// The tasks that bring salary: so many follow.
struct [[gnu::packed]] tagMsgSalaryTasks : GameMsgEx<422> {
    struct [[gnu::packed]] Task {
        int32_t id = 0;
        int32_t progress = 0;
        int32_t state = 0;  // as taskItem has it
        uint8_t reserved[16]{};
        int32_t order = 0;
        uint32_t isShown = 1;
    };
    uint32_t count = 0;
};
static_assert(sizeof(tagMsgSalaryTasks) == 25 && sizeof(tagMsgSalaryTasks::Task) == 36);

}  // namespace Cmd
