// What a player reads of an event on the board of a treasure hunt.
#pragma once

#include <string>

namespace Cmd {
struct tagHuntTips;
}

struct HuntNews {
    std::string shown = {};     // with the server's tags; empty when nothing opens
    std::string recorded = {};  // empty when the log keeps silent
    int coolDown = 0;           // ms until he can throw again; 0 when he can do so now
};

// `doubled` is how much more his next reward brings; it becomes 0 when the event has used that up.
HuntNews DescribeHunt(const Cmd::tagHuntTips& event, int& doubled);
