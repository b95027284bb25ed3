// What animations made of keys in the order of their times have in common.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace ga::anim {

// Two keys that follow each other, and how much of the way from one to the other is done.
template <class Key>
struct KeyPair {
    const Key* from = nullptr;  // null when the time lies before the first key or not before the last one
    const Key* to = nullptr;
    float progress = 0;
};

template <class Key>
KeyPair<Key> FindKeys(const std::vector<Key>& keys, uint32_t time)
{
    for (size_t i = 1; i < keys.size(); ++i) {
        const Key& from = keys[i - 1];
        const Key& to = keys[i];
        if (from.time <= time && time < to.time)
            return {&from, &to,
                    static_cast<float>(time - from.time) / static_cast<float>(to.time - from.time)};
    }
    return {};
}

// The last key's time is the length of the loop.
template <class Key>
KeyPair<Key> FindKeysInLoop(const std::vector<Key>& keys, uint32_t time)
{
    if (keys.empty() || keys.back().time == 0)
        return {};
    return FindKeys(keys, time % keys.back().time);
}

}  // namespace ga::anim
