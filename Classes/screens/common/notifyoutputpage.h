// Where goods can be had. A tap on a source that is open to the player leads there.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/rules/goods/goods_sources.h"

class CNotifyOutputPage : public Page {
public:
    // Shows the goods "a:b" and the sources of the first. False when that has none.
    bool InitData(std::string_view keys, const std::string& title);
    // Shows the goods "a:2@b:1" in the order of their numbers, and the sources of the one named first. False
    // when the list names none.
    bool InitData2(std::string_view list, const std::string& title);
    const std::vector<Goods>& GetGoods() const { return m_goods.Get(); }

private:
    void Build() override;
    void DrawOver() override;

    void fill(std::vector<Goods> goods, const std::string& title);
    void drawGoods();
    void goTo(GoodsSource source);

    std::string m_title;
    GoodsRow m_goods{*this};
    RowList<GoodsSource> m_sources{*this};
};
