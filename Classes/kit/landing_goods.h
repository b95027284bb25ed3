// Rewards that land in a centred row, one every half a second; then their counts and names come up.
//
//     m_rewards.Start(std::move(goods), 2000);  // in Open
//     m_rewards.Draw(RectOf(MIDDLE), {.gap = 20, .cell = {.nameScale = 0.9f}});
//     Show(LEAVE, m_rewards.HaveLanded());
#pragma once

#include "Classes/kit/goods_cell.h"

class LandingGoods {
public:
    // The first one appears after so many ms, larger than its cell by `size` on each side.
    void Start(std::vector<Goods> goods, unsigned delay, float size = 100, int sound = 0);
    const std::vector<Goods>& Get() const { return m_goods; }
    // All of them; true without any.
    bool HaveLanded() const { return m_landed == std::ssize(m_goods); }
    // Whether their counts and names are there.
    bool AreNamed() const;

    // `middle` is where a single one would be.
    void Draw(const RECTF& middle, const RowLook& look = {});

private:
    std::vector<Goods> m_goods;
    unsigned m_start = 0;  // ms
    unsigned m_delay = 0;
    float m_size = 0;
    int m_sound = 0;
    std::ptrdiff_t m_landed = 0;
    ga::ui::Effect m_burst;  // at the last one that has landed
    bool m_isLoaded = false;
};
