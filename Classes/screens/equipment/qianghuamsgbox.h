// Sells what a try at a piece of equipment lacks, for gold.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Classes/kit/count_box.h"
#include "Classes/world/rules/goods/goods_info.h"

class CQiangHuaMsgBoxPage : public Page {
public:
    using Page::Open;
    // Goods by their row of the price list, and how many he lacks. `buy` gets how many he takes.
    void Open(const std::string& ware, int64_t count, std::function<void(unsigned)> buy, bool isForStars);

private:
    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void buy();

    GoodsInfo m_goods;
    int64_t m_price = 0;  // of one
    std::string m_offer;
    std::function<void(unsigned)> m_buy;
    CountBox m_count{*this};
};
