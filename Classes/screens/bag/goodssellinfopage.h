// Shows what has come of equipment that was broken up at once.
#pragma once

#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/page.h"

class Json;

class CGoodsSellInfoPage : public Page {
public:
    // {"num": pieces, "goods": "key:count@key:count"}. False when that names no goods.
    bool InitData(const Json& result);

private:
    void Build() override;
    void Draw() override;
    void DrawOver() override;

    int m_pieces = 0;
    GoodsRow m_goods{*this};
};

// With the result as a text, for scripts. Nothing happens for one that names no goods.
void OpenGoodsSellInfoPage(const std::string& result);
