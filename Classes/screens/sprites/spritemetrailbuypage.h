// Sells, for gold, the food or the essence that a sprite lacks, and has the sprite use it at once. The page
// is gone by the time the goods arrive.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/page.h"
#include "Classes/screens/sprites/sprite_pages.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/rules/goods/goods_info.h"

class CSpriteMetrailBuyPage : public Page {
public:
    using Page::Open;
    // Food for its next level, or essence for its next star, by the tab that asks. Nothing happens for a
    // sprite that can't grow, or for goods that aren't sold or don't serve.
    void Open(int sprite, E_SPRITE_PAGETYPE tab, const std::string& goods);
    void ForgetRole() override { m_paid.reset(); }

    // The server has sold what he paid for: once.
    void BuyAndFeedSprite();
    void BuyAndUpStarSprite();

private:
    // How many purchases; a finger slides it.
    class Slider : public PagePiece {
    public:
        using PagePiece::PagePiece;
        void Draw(float part);

    private:
        bool Press(const platform::Touch& touch) override;
        void Drag(const platform::Touch& touch) override;
    };
    struct Order {
        int sprite = 0;
        E_SPRITE_PAGETYPE tab{};
        std::string goods;
        int pieces = 0;
    };

    void Build() override;
    void DrawGround() override;

    std::optional<Order> takePaid(E_SPRITE_PAGETYPE tab);
    void choose(int count);
    void buy();
    int64_t cost() const { return int64_t{m_price} * m_count; }
    int64_t moneyCost() const { return int64_t{m_moneyEach} * m_order.pieces; }
    void drawCost(unsigned place, int64_t amount, unsigned colour);
    void drawSteps(unsigned place, int reached);

    Order m_order;
    std::optional<Order> m_paid;
    std::optional<AnswersDue> m_answer;  // to that
    GoodsInfo m_goods;
    std::vector<int64_t> m_steps;  // the experience that each further level or star takes
    int m_from = 0;                // the level or star that it has
    int m_to = 0;
    int m_most = 1;
    int m_count = 1;
    int m_price = 0;
    int m_piecesEach = 1;
    int m_experienceEach = 1;  // of a piece
    int m_moneyEach = 0;       // that feeding a piece costs
    Slider m_slider{*this};
};
