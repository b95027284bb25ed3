// What the mall sells, as its server lists it.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/screens/shop/offer.h"
#include "Classes/world/rules/goods/goods_info.h"

enum MallTab { kRecharge, kTower, kVipGoods, kMaterials, kMallTabs };

// For real money.
struct SELLGOODS {
    int index = 0;  // its number on the server
    std::string origname;
    GoodsInfo goods;
    unsigned type = 0;
    std::string appProductId;
    std::string storeProductId;
    int nameId = 0;
    int liunumber = 0;
    float sellcost = 0;
    unsigned buybacknum = 0;  // more gold with the first purchase
    unsigned sellnum = 0;     // gold; 1 for a single article, such as a card
    unsigned firstImageSet = 0;
    unsigned firstIcon = 0;  // the badge of a first purchase
    std::string firstBuy;    // the variable that tells whether that was made
    bool isFirst = false;
    bool isMarked = false;  // a guide points at it
};

// For gold or money.
struct SELLVIP {
    enum Sale { kFullPrice, kForATime, kReduced };
    enum Cost { kGold, kMoney };

    int index = 0;
    std::string origname;
    GoodsInfo goods;
    int sellnum = 0;  // pieces that one purchase gives
    int vipLevel = 0;
    int sale = kFullPrice;
    int costtype = kGold;
    int cost = 0;
    int costless = 0;       // the price while it is reduced
    unsigned timeLeft = 0;  // s of a sale for a time
    PurchaseLimit limit;
    int remaining = PurchaseLimit::kUnlimited;
    bool isMarked = false;

    bool IsReduced() const { return sale == kForATime || sale == kReduced; }
    int GetPrice() const { return IsReduced() ? costless : cost; }
    // A second has passed.
    void Tick();
};

struct MallGoods {
    std::vector<SELLGOODS> products;
    std::array<std::vector<SELLVIP>, kMallTabs> wares;  // none in the first tab
    int tab = kRecharge;

    int GetCount(int tab) const;
    // -1 for goods that this tab doesn't sell.
    int Find(int tab, std::string_view origname) const;
    void Mark(int tab, int row);
    // False when a list is broken: then it has what came before.
    bool Read(const Json& lists);
    // What the main player has bought by now.
    void UpdateCounts();
};
