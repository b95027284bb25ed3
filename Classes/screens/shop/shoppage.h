// What a townsperson sells for gold or money, by the table of shops.
#pragma once

#include "Classes/screens/shop/counter_shop.h"

class CShopPage : public CounterShop {
public:
    using CounterShop::Open;
    void Open(int shop);

private:
    void Build() override;
    void Describe(const Ware& ware) override;
    void DrawPrice(const Ware& ware, const RECTF& place) override;
    void Buy(const Ware& ware, int count) override;

    void ShopRefresh(int shop);
};
