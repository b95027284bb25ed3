// The black market: a few goods for gold or money, each only once, until the server lays out others.
#pragma once

#include <vector>

#include "Classes/kit/purse_bar.h"
#include "Classes/kit/row_list.h"
#include "Classes/screens/shop/grid_shop.h"

class CShoppingBlackPage : public GridShop {
public:
    // False unless the list is whole.
    bool InitData(const Json& list);
    void Open() override;
    const RowList<Offer>& GetOffers() const { return m_offers; }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    bool read(const Json& list, std::vector<Offer>& offers);
    void refresh();
    void buy(const Offer& offer);

    PurseBar m_purse{*this};
    RowList<Offer> m_offers{*this};
    unsigned m_timeLeft = 0;  // s until the server lays out others
    SecondTicker m_ticker;
};
