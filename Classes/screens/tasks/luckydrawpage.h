// The lucky draws: three cards, for money and for two sums of gold. Turned over, each offers one draw and
// ten.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/rules/goods/free_draws.h"

struct LuckyDraw {
    DrawKind kind;
    bool isTen;
};

// Has the server draw, by the numbers that scripts know. The page then rests for a moment.
void PrayReward(int kind, int isTen);

class CLuckyDrawPage : public Page {
public:
    using Page::Open;
    void Open() override { Open(false); }
    // Nothing but a notice until the player may use it. Closing it leads back to the help, if that led here.
    void Open(bool isFromHelp);
    void Close() override;

    void SetUpCoolingTime() { m_rest.Start(3); }
    // None before the first one.
    std::optional<LuckyDraw> GetLastDraw() const { return m_lastDraw; }
    unsigned GetPrice(const LuckyDraw& draw) const;

    // Presses a button by its control, for guides.
    void OnTouchBt(int id);

private:
    enum class Face { Front, Turning, Back };
    struct Card {
        DrawKind kind;
        Face face = Face::Front;
        bool turnsToBack = false;
        float offset = 0;  // how far the front has left its window
        Goods featured = {};
        unsigned price = 0;
        unsigned priceOfTen = 0;
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    bool Init();
    void readPrices(Card& card) const;
    // Shows the controls that belong to what is seen of a card.
    void SetControlsType(const Card& card);
    void turn(Card& card, bool toBack);
    void showGoods(const Card& card);
    void draw(const LuckyDraw& draw);

    static bool isOpen(const Card& card);
    static bool isFree(const Card& card);
    static std::string statusOf(const Card& card);
    void drawCard(Card& card);
    void drawFront(Card& card);
    void drawBack(Card& card);
    void drawHeader(const Card& card, float shift);
    void drawPrice(const Card& card, const RECTF& rect, unsigned price);
    void drawLock(const Card& card);

    std::array<Card, kDrawKinds> m_cards = {{{DrawKind::Money}, {DrawKind::SmallGold}, {DrawKind::BigGold}}};
    std::optional<LuckyDraw> m_lastDraw;
    int m_discount = 100;  // percent of the gold to pay
    Countdown m_rest;
    bool m_isFromHelp = false;

    SeqAnim m_seal{42};
    PagePicture m_glow{*this, "texture/texiao/xianji.png"};
    PagePicture m_ground{*this, "interfacetexture/bj_2.png"};
    PagePicture m_light{*this, "interfacetexture/bj_5.png"};
    PagePicture m_ring{*this, "interfacetexture/quan_3.png"};
};
