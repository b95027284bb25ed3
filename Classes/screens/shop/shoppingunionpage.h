// What a guild's members can have for what they have given to it.
#pragma once

#include "Classes/kit/row_list.h"
#include "Classes/screens/shop/grid_shop.h"

class CShoppingUnionPage : public GridShop {
public:
    // False when the list is broken: then it has what came before.
    bool InitData(const Json& list);
    void Open() override;
    // Mind the name: true for goods that are closed to his guild.
    bool GetGoodsIsOpen(const char* key);
    // Brings goods into sight, and marks them. Empty for those it hasn't.
    RECTF GetButtonRectByOrgName(const char* key);
    const RowList<Offer>& GetOffers() const { return m_offers; }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    Offer* find(const char* key);
    void buy(const Offer& offer);

    RowList<Offer> m_offers{*this};
};
