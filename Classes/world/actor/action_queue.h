// The actions that a model plays one after the other, and its place in the current one.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "ga/model/anim_info.h"

namespace ga::model {
class Model;
}

inline constexpr int kForEver = -1;

struct tagActionInfo {
    std::string strActionName = "s000";
    int nLoopTimes = 1;  // or kForEver
};

class ActionQueue {
public:
    void append(std::string_view name, int times);
    // Plays it from its start, in place of all. The pose glides over from the one before for `blendMs`.
    void replace(std::string_view name, int times, uint32_t blendMs = 0);
    // Stands for ever.
    void reset();
    // Goes on by `step` milliseconds. After the last action the pose stays at its end.
    void advance(const ga::model::Model& model, uint32_t step);

    bool isEmpty() const { return m_queue.empty(); }
    bool startsWith(std::string_view name, int times) const;
    // What was advanced last.
    const std::string& current() const { return m_current; }
    // For drawing the model.
    ga::model::tagAnimInfo& anim() { return m_anim; }
    const ga::model::tagAnimInfo& anim() const { return m_anim; }

private:
    std::vector<tagActionInfo> m_queue;
    std::string m_current = "s000";
    ga::model::tagAnimInfo m_anim;
    uint32_t m_blendStart = 0;
};
