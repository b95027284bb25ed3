// How gold and cards are bought with real money: the server makes an order, the player says yes to its price,
// and the channel's SDK takes the payment. What was bought comes with the server's ordinary messages.
#pragma once

#include <optional>
#include <string>

#include "Classes/screens/shop/mall_goods.h"

// An order as the server made it.
struct ProductOrder {
    std::string id;
    int price = 0;  // in hundredths of the currency's unit
    int count = 0;
};

// Nothing for a price that is none, or an id that isn't a text.
std::optional<ProductOrder> MakeOrder(std::string_view id, float price, int count);

void RequestOrder(const SELLGOODS& product);
// What it costs by the order, and brings.
std::string DescribePurchase(const SELLGOODS& product, const ProductOrder& order);
void PayProductByChannel(const SELLGOODS& product, const ProductOrder& order);
