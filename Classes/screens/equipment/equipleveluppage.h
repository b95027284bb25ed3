// Turns a piece of equipment into that of the next level, shown beside it with what it costs. Then the new
// one can be worn.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/goods_text.h"
#include "Classes/kit/motion.h"

class CEquipLevelUpPage : public Page {
public:
    using Page::Open;
    void Open(const std::string& uuid);
    void Open() override;

    // The server has done it.
    void PlayLevelUpSuccEffect(bool plays);

private:
    struct Cost {
        int gold = 0;
        int money = 0;
        Goods material;
    };
    // What the page tells changes with these.
    using Marks = std::array<int64_t, 7>;

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    Marks marksOf(const CGoods& piece) const;
    void FreshGoodInfo(const CGoods& piece);
    DescLines describeNextHeader(const CGoods& piece) const;
    DescLines describeCost() const;
    void SetControShowByStage();

    void act();
    void levelUp();
    void wear();

    std::string m_uuid;
    Equip m_now;
    GoodsInfo m_next;
    int m_nextLevel = 0;
    Cost m_cost;
    Marks m_marks = {};
    bool m_isDone = false;

    DescLines m_header;
    DescLines m_nextHeader;
    DescView m_text{*this};
    DescView m_costText{*this};

    Countdown m_celebration;
    ga::ui::Effect m_sparks;
    PagePicture m_halo{*this, "interfacetexture/quan_3.png"};
    PagePicture m_words{*this, "interfacetexture/shengji_0.png"};
};
