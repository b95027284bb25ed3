// What a lucky draw has brought: up to eight goods at a time, and a button that draws again.
#pragma once

#include <optional>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/page.h"
#include "Classes/screens/tasks/luckydrawpage.h"

class CRewardPage2 : public Page {
public:
    // The first goods open the page.
    void SetGoodsData(const Goods& goods);

    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void Update() override;
    void Draw() override;
    void DrawGround() override;

    void drawAgain();
    static void offerRecharge();
    unsigned age() const;
    void drawGoods(const Goods& goods, const RECTF& card, unsigned alpha) const;
    void drawPrice();

    std::vector<Goods> m_pending;
    std::vector<Goods> m_shown;
    unsigned m_openedAt = 0;  // ms
    unsigned m_shownAt = 0;
    std::optional<unsigned> m_fadesSince;
    std::optional<LuckyDraw> m_draw;

    PagePicture m_ground{*this, "interfacetexture/xinwupin.png"};
    PagePicture m_title{*this, "interfacetexture/xinwupin_biaoti.png"};
    PagePicture m_circle{*this, "interfacetexture/quan_7.png"};
    PagePicture m_rays{*this, "interfacetexture/bj_3.png"};
};
