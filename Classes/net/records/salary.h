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
ON_WIRE(tagMsgSalaryGetInfo, 119, AT(25, commodities), AT(115, logCount));
ON_WIRE(tagMsgSalaryGetInfo::Commodity, 9, AT(0, id), AT(1, exchanged), AT(5, left));
ON_WIRE(tagMsgSalaryGetInfo::LogEntry, 37, AT(0, commodity), AT(1, name));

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
ON_WIRE(tagMsgSalaryRecords, 29, AT(25, count));
ON_WIRE(tagMsgSalaryRecords::Record, 42, AT(0, commodity), AT(1, state), AT(34, time));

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
ON_WIRE(tagMsgSalaryGetCDKey, 223, AT(57, result), AT(58, commodity), AT(95, name), AT(127, idCard),
        AT(159, phone), AT(191, option));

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
ON_WIRE(tagMsgSalaryTasks, 25, AT(21, count));
ON_WIRE(tagMsgSalaryTasks::Task, 36, AT(0, id), AT(4, progress), AT(8, state), AT(28, order),
        AT(32, isShown));

}  // namespace Cmd
