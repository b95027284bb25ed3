// Records of what is bought with real money, and of blessings.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// A product is ordered by its number and the device's channel. The answer names the order, and what it costs.
struct [[gnu::packed]] tagReqBuyProduct : GameMsgEx<97> {
    uint32_t product;
    float price;  // in units of the currency
    int32_t count;
    char order[65];
    char extra[256];
    char channel[64];
};
ON_WIRE(tagReqBuyProduct, 418, AT(21, product), AT(25, price), AT(29, count), AT(33, order), AT(98, extra),
        AT(354, channel));

// So many results follow in the answer.
struct [[gnu::packed]] tagBless : GameMsgEx<90> {
    enum : uint32_t { kOnce, kOften, kTakeMoney };
    struct [[gnu::packed]] Result {
        uint32_t money;
        uint32_t reserved;
        int32_t isCritical;  // above 0
    };
    uint32_t type;
    uint32_t reserved[2];
    uint32_t count;
};
ON_WIRE(tagBless, 37, AT(21, type), AT(33, count));
ON_WIRE(tagBless::Result, 12, AT(0, money), AT(8, isCritical));

}  // namespace Cmd
