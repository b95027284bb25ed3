// What an idle fight has brought, and how long it took.
#pragma once

#include <vector>

#include "Classes/kit/page.h"
#include "Classes/world/rules/goods/goods_info.h"

class CGuaJiRewardPage : public Page {
public:
    using Page::Open;
    // Empty.
    void Open() override;
    void Close() override;
    void SetMiningRewardData(unsigned seconds, unsigned count);

private:
    void Build() override;
    void DrawUnder() override;

    std::vector<Goods> m_goods;
};
