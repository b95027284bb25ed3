// The way from the pages of a union's activities into one of them.
#pragma once

#include <functional>

struct UnionActivity {
    static constexpr unsigned kClosed = 0xFFFFFFFF;

    unsigned map = kClosed;  // a trial
    unsigned level = 0;      // the lowest that lets him in
};

// False, and he is told why, when something keeps him away.
bool MayEnter(const UnionActivity& activity);
// To the page of its trial. `back` follows when he would rather not go there on mobile data.
void Enter(const UnionActivity& activity, std::function<void()> back);
