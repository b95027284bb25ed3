// What the game still awaits of the server. A link can break before a request is heard, or before its answer
// has come, and nobody would ever be told. So once the next link is up, the game asks again, takes back what
// it had begun, or just goes on.
//
// All requests pass by here. Those that only ask, or tell what holds anyway, are asked again by themselves;
// awaited.cpp lists them. What costs or gives something never is: the player sees that it hasn't happened.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

class Awaited {
public:
    // What takes more than a question.
    enum Matter { kNone, kSceneEntry, kLeaving, kScorePage };
    // `isLost`: the answer is, and the next link is up. Otherwise the server has refused.
    using Act = std::function<void(bool isLost)>;

    // A record that goes out, or one that has come.
    void noteRequest(std::span<const uint8_t> record);
    void noteAnswer(std::span<const uint8_t> record);

    // In place of an earlier one of its kind.
    void add(Matter matter, Act act);
    void takeBack(Matter matter);
    // And for less than so many milliseconds.
    bool isAwaited(Matter matter, uint32_t limit = UINT32_MAX) const;
    // The player is elsewhere: nothing of this matters any more.
    void clear() { m_entries.clear(); }

    // Whether nobody would wait for ever if the link were dead.
    bool isEmpty() const;
    void onNextLink();

private:
    struct Entry {
        Matter matter = kNone;
        int answer = -1;                     // its number; awaited.cpp has two more values
        std::vector<uint8_t> question = {};  // to be asked again
        Act act = {};
        uint32_t since = 0;  // by the real-time clock
    };
    void add(Entry entry);
    static bool isOver(const Entry& entry);

    std::vector<Entry> m_entries;
};
