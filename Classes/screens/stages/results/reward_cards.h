// The second half of a settlement: two rows of cards. The player turns one of the first row, and may buy one
// of the second; then he sees what the others were. The server has settled beforehand what he gets.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/rules/goods/goods_info.h"

namespace Cmd {
struct tagCardSet;
}

class RewardCards {
public:
    explicit RewardCards(Page& page) : m_page(page) {}

    void Build();
    void SetCards(const Cmd::tagCardSet& cards);
    // They lie on one pile until they are dealt.
    void Open();
    void Deal();
    void Update();
    void Draw();

    // The next one may not have been shown how they are turned.
    void ForgetRole() { m_hasShownGuide = {}; }

    // Of a row, 0 or 1.
    bool IsPicked(int row) const { return m_rows[row].isPicked; }

private:
    static constexpr int kRows = 2, kColumns = 4;

    struct Row {
        Goods won;
        std::vector<Goods> others;
        bool isPicked = false;      // or can't be any more
        std::optional<int> picked;  // column
        bool awaitsReveal = false;
    };
    struct Card {
        RECTF home;
        Goods content;
        std::optional<unsigned> turnedAt;    // ms
        std::optional<unsigned> revealedAt;  // ms
    };

    bool isDealt() const;
    void spread();
    void showGuide();
    void pick(int row, int column);
    bool pay();
    unsigned owned() const;
    void turnBack(int row);
    void drawCard(int row, int column);
    void drawBack(int row, const RECTF& rect, unsigned alpha) const;
    void drawPrice(const RECTF& card) const;
    void drawFace(const Card& card, const RECTF& rect, const RECTF& icon, unsigned alpha) const;
    void drawTurning(const Card& card, int row, const RECTF& rect);
    void drawNames(const Card& card, const RECTF& rect, unsigned alpha) const;
    void drawPicksLeft() const;

    Page& m_page;
    std::array<Row, kRows> m_rows;
    std::array<std::array<Card, kColumns>, kRows> m_cards;
    int m_priceKind = 0;
    int m_price = 0;
    std::optional<unsigned> m_dealtAt;      // ms
    unsigned m_pickedAt = 0;                // ms; both rows share it
    std::array<bool, 2> m_hasShownGuide{};  // in either of the first stages
    SeqAnim m_glow{47};
};
