// Groups of rewards under headings, four in a row, which a finger scrolls. A tap on one opens its tooltip.
#pragma once

#include <array>
#include <vector>

#include "Classes/kit/scroller.h"
#include "Classes/world/rules/modes/arena_rewards.h"

class RewardGroups {
public:
    static constexpr int kColumns = 4;

    explicit RewardGroups(Page& page) : m_page(page) {}

    // The controls show the first heading and the places of its first row.
    void Place(unsigned window, unsigned heading, std::array<unsigned, kColumns> cells, unsigned scrollbar);
    void Set(std::vector<RewardGroup> groups);
    void Draw();

private:
    float heightOf(const RewardGroup& group) const;

    Page& m_page;
    Scroller m_scroller{m_page};
    unsigned m_heading = 0;
    std::array<unsigned, kColumns> m_cells{};
    std::vector<RewardGroup> m_groups;
};
