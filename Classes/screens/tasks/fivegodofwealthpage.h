// The box of the five gods: for a while the player may open it, and buy what lies in it.
#pragma once

#include <optional>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CFiveGodOfWealthPage : public Page {
public:
    // False when there is no box for him. Call it before Open.
    bool InitData();
    // The server has changed his box.
    void FreshData();

    using Page::Open;
    void Open() override;

private:
    // The first three are the server's.
    enum State { kNothing, kClosed, kOpened, kBought, kTooLate };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void readBox();
    void openBox();
    // False while nothing is offered.
    bool buyGoods();
    // Whether the goods lie there to be bought: they neither turn nor fly.
    bool isReady() const;
    void drawStatus();
    void drawGoods();

    int m_state = kNothing;
    int m_name = 0;  // text
    int m_amount = 0;
    unsigned m_price = 0;
    unsigned m_imageSet = 0;
    unsigned m_icon = 0;
    Countdown m_timeLeft;

    // Milliseconds
    std::optional<unsigned> m_shakesSince;
    bool m_hasAnswer = false;  // the server has opened the box while it shakes
    std::optional<unsigned> m_turnsSince;
    std::optional<unsigned> m_fliesSince;

    PagePicture m_picture{*this, "interfacetexture/libao02.png"};
    PagePicture m_halo{*this, "interfacetexture/bj_7.png"};
};
