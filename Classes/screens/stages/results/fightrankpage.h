// The five best of a fight, by name and value, over its scene.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"

class CFightRankPage : public Page {
public:
    using Page::Open;
    void Open() override;

    void Refresh() { m_ranks.clear(); }

private:
    struct _RANK_NEWS_ {
        int value;
        std::string text;
    };

    // The layout says how high it lies.
    void Build() override { Center(true, false); }
    void DrawOver() override;

    std::vector<_RANK_NEWS_> m_ranks;
};
