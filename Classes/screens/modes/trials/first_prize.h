// What clearing a floor of the tower the first time brings: goods before a light, under a green line.
#pragma once

#include "Classes/kit/page_art.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "ga/model/model_to_ui.h"

class FirstPrize {
public:
    FirstPrize() { m_light.SetModelInfo(7002, 0.4f, 0.4f); }

    // The line stands so high above the cell's lower edge.
    void Draw(const Goods& goods, const RECTF& cell, float lineHeight);

private:
    ga::model::RenderModelToUI m_light;
};

inline constexpr TextStyle kFirstPrizeLine = {.colour = 0xFF31FF00, .scale = 0.7f, .outline = kBlack};
