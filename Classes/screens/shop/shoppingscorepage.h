// What can be had for points of merit: equipment, and materials.
#pragma once

#include <array>
#include <vector>

#include "Classes/screens/shop/grid_shop.h"

class CShoppingScorePage : public GridShop {
public:
    enum Tab { kEquipment, kMaterials, kTabs };

    // False when a list is broken: then it has what came before.
    bool InitData(const Json& lists);
    void Open() override;
    void SetShoppingType(int tab);
    // For guides; only while it is shown.
    void OnTouchChangePage(int tab);
    // Brings goods of the current tab into sight. Empty for those it hasn't.
    RECTF GetButtonRectByOrgName(const char* key, int tab);
    const std::vector<Offer>& GetOffers() const { return m_offers[m_tab]; }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    bool read(const Json& lists);
    void buy(const Offer& offer);

    std::array<std::vector<Offer>, kTabs> m_offers;
    KineticList m_list{*this};
    int m_tab = kEquipment;
    bool m_staysInPlace = false;  // a guide has brought something into sight
};
