// What came out of a gift: up to ten goods turn up one after another, and then fly into the bag. Further ones
// follow in another round.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CLiBaoOpenPage : public Page {
public:
    // False for goods that there are none of.
    bool addGoods(std::string_view key, int count);
    void ClearGoodsData();
    bool HasGoods() const { return !m_shown.empty(); }

    using Page::Open;
    void Open() override { Open(1); }
    // With a countdown they fly by themselves, else when the player touches the screen. Nothing without
    // goods.
    bool Open(int hasCountdown);
    void Close() override;
    void ForgetRole() override { endShow(); }
    // Has them fly at once.
    void TouchClose();

    bool TouchBegan(const platform::Touch& touch) override;

    bool m_isAsked = false;  // the server has been asked to open something

private:
    struct Item {
        Goods goods;
        unsigned startedAt = 0;  // ms, 0 before that
        bool flashes = false;    // the language says which ones do
        ga::ui::Effect burst = {};
        SeqAnim flash{52};
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;
    void OnHidden() override { endShow(); }

    void endShow();

    void drawItem(Item& item, const RECTF& place);
    void drawCountdown();
    void drawFlight();
    static RECTF placeOf(int index, int count);

    std::vector<Item> m_shown;
    std::vector<Goods> m_waiting;
    unsigned m_lastStart = 0;   // ms, of the last one that has turned up
    unsigned m_settledAt = 0;   // ms, 0 until all lie there
    unsigned m_fliesSince = 0;  // ms, 0 before that
    bool m_hasCountdown = false;
};
