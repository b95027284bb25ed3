// A row of the table of buff kinds: all that a kind does, as data, with functions for what is its own.
#pragma once

#include <cstdint>

#include "Classes/world/combat/buffer.h"

// Nothing of a kind happens without a carrier, except that its time runs out.
struct CBuffer::Kind {
    using Step = void (*)(CBuffer& buff, CShape& carrier);

    // At the start, when the kind is added again, or at both.
    enum When { kStart = 1, kAgain = 2, kBoth = 3 };
    // What becomes of an effect. A kept one is renewed, not added again; an owned one also ends with the
    // buff.
    enum Hold { kLoose, kKept, kOwned };
    enum Lock { kMove = 1, kSkills = 2 };
    enum Ticks {
        kNoTicks,
        kCatchUp,   // all that are due, however long the frame was
        kCurrent,   // the one of this moment: a long frame skips some
        kEachPass,  // the step keeps its own time
    };
    enum Expiry {
        kQuietly,
        kWithEnd,
        kAfterPush,  // whatever its length says
        kNever,
    };
    static constexpr int kItsLength = 0;
    static constexpr int kPushTime = 2000;

    struct Effect {
        uint32_t model = 0;
        E_ATTACHPOINT_TYPE point = kAttachDown;
        int life = kItsLength;
        Hold hold = kLoose;
        When when = kBoth;
        void (*dress)(CEffect& effect) = nullptr;
    };
    struct Locks {
        int what = 0;
        When when = kStart;
    };
    struct Tip {
        int icon = -1;
        When when = kBoth;
    };

    // Numbers that aren't in the table give a kind that does nothing and never ends.
    static const Kind& of(int id);

    int id = 0;
    Effect effect{};
    Locks locks{};
    const char* flinch = nullptr;  // the action that the carrier plays at the start, before it stands
    Tip tip{};
    Step start = nullptr;
    Step again = nullptr;
    Step both = nullptr;  // after either of the two
    Ticks ticks = kNoTicks;
    Step tick = nullptr;
    Expiry expiry = kQuietly;
    uint32_t fadeEffect = 0;  // shown when its time runs out, not when it is taken off
    Step end = nullptr;
};
