// Records of unions.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Changes one setting of the sender's union.
struct [[gnu::packed]] tagSetUnionInfo : GameMsg<160> {
    enum : uint32_t { kDeclaration = 1, kPowerLimit = 2 };
    uint32_t setinfo;
    char decl[256];
    uint32_t powerlimit;
    uint32_t reserved;
};
static_assert(sizeof(tagSetUnionInfo) == 285);

}  // namespace Cmd
