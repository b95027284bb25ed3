// What can be had for other goods or for essence. The server lists it.
#pragma once

#include "Classes/data/json.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/screens/shop/counter_shop.h"

class CShopConvertPage : public CounterShop {
public:
    // False when the list is broken: then it has only what came before and suits his level.
    bool InitData(const Json& list);
    void Open() override;

private:
    void Build() override;
    void Describe(const Ware& ware) override;
    void DrawPrice(const Ware& ware, const RECTF& place) override;
    void Buy(const Ware& ware, int count) override;
    void DrawOver() override;

    ScrollText m_description{*this};
};
