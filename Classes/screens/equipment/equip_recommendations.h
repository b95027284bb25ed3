// The pieces that should replace a worn one, each with the ways to get it. A tap on one chooses it, or no
// longer.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/kit/goods_text.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/goods/goods_sources.h"

class EquipRecommendations {
public:
    explicit EquipRecommendations(Page& page) : m_page(page), m_scroller(page) {}

    // The frame, and after it the title, the first cell, the first button and the list itself. `choose` gets
    // the values of what has been chosen, or nothing.
    void Place(unsigned first, std::function<void(const std::optional<MainValues>&)> choose);
    void ReadEquipRecommendInfo(const std::string& worn);
    void ClearEquipRecommendInfo();
    bool IsEmpty() const { return m_pieces.empty(); }

    void Draw();

private:
    struct Piece {
        GoodsInfo goods;
        std::string level;
        MainValues values = {};
        std::vector<GoodsSource> sources;
        float height = 0;
    };

    const RECTF& at(unsigned control) const { return m_page.RectOf(m_first + control); }
    void add(const std::string& key);
    void draw(int index, const RECTF& place);
    void SetSelectRecommendEquip(int index);

    Page& m_page;
    unsigned m_first = 0;
    std::function<void(const std::optional<MainValues>&)> m_choose;
    Scroller m_scroller;
    std::vector<Piece> m_pieces;
    int m_chosen = -1;
};
