// The mall: gold and cards for real money, and goods for gold or money. The server lists what there is each
// time it is opened.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "Classes/kit/full_page.h"
#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/questions.h"
#include "Classes/screens/shop/mall_goods.h"
#include "Classes/screens/shop/vip_progress.h"

class CShoppingMallPage : public FullPage {
public:
    // Asks the server for the lists. The page comes with them, at these goods if they have a name.
    void Request(int tab, Dialog* parent, std::string_view origname = {});
    void SetOpenGoodsName(std::string_view origname) { m_destination = origname; }
    void InitItemTowerData(const char* json);
    bool InitData(const Json& lists);
    void Open() override;
    void Close() override;
    void SetGuidePending() { m_isGuidePending = true; }

    void SetShoppingType(int tab);
    const MallGoods& GetGoods() const { return m_goods; }

    // Brings goods of the current tab into sight, and marks them. Empty for those it hasn't.
    RECTF GetButtonRectByOrgName(const char* origname, int tab);
    // The player has said how many he wants of what he chose.
    void BuyGoodsByGold(unsigned count);
    // The server's order for a product: nothing is paid before the player says yes to its price.
    void OnRetBuyProduct(unsigned index, std::string_view order, float price, int count);

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void OpenDestPos();
    void Reset();
    bool SetButtonInSight(std::string_view origname);

    void drawTabs();
    void drawVip();

    void order(size_t row);
    void choose(int index);
    const SELLGOODS* GetSellGoodsInfo(unsigned index) const;

    // Cells (mall_cells.cpp)
    void drawCell(const ListCell& cell);
    void drawProduct(const SELLGOODS& product, const ListCell& cell);
    void drawWare(const SELLVIP& ware, const ListCell& cell);
    void drawBuyButton(const SELLVIP& ware, const RECTF& button);

    MallGoods m_goods;
    int m_chosen = 0;  // the number of the goods whose count he is asked for
    KineticList m_list{*this};
    SecondTicker m_saleTicker;
    SeqAnim m_guideMark{kGuideMark};
    VipProgress m_progress;
    std::string m_destination;  // the goods to open at
    bool m_isGuidePending = false;
    Dialog* m_parent = nullptr;  // until the goods have come
};
