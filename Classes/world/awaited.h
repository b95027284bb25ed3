// What the game still awaits of the server. A link can break before a request is heard, or before its answer
// has come, and nobody would ever be told. So once the next link is up, the game asks again, takes back what
// it had begun, or just goes on. Mere questions come here by send_request.h.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "Classes/world/answers_due.h"

class Awaited {
public:
    // What the server needs only to hear, and what takes more.
    enum Matter { kHearing, kSceneEntry, kLeaving, kScorePage, kOpponent };
    // `isLost`: the answer is, and the next link is up. Otherwise it has been taken back.
    using Act = std::function<void(bool isLost)>;

    // In place of an earlier one of its kind; of what is to be heard there can be many. Null for nothing to
    // do: call AwaitAnswers for what the player waits for and what must not be repeated. Otherwise a dead
    // link goes unnoticed in fights that need no server.
    void add(Matter matter, Act act);
    // The server has refused, or nobody wants it any more.
    void takeBack(Matter matter);
    // And for less than so many milliseconds.
    bool isAwaited(Matter matter, uint32_t limit = UINT32_MAX) const;
    // An answer has come, so the server has heard what was sent before.
    void onHeard();
    // The player is elsewhere: nothing of this matters any more.
    void clear() { m_entries.clear(); }

    // Whether nobody would wait for ever if the link were dead.
    bool isEmpty() const;
    // Every frame: has the server tell the time after a question. What it has answered before that isn't
    // asked again.
    void confirm() const;
    void onNextLink();

private:
    struct Entry {
        Matter matter;
        Act act;
        AnswersDue answers;
    };
    static bool isOver(const Entry& entry);

    std::vector<Entry> m_entries;
};
