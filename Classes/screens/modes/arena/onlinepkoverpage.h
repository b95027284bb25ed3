// The end of a bout between two players: they come in from both sides, the result comes down between them,
// and then what the player gets for it.
#pragma once

#include <string>

#include "Classes/kit/landing_goods.h"
#include "Classes/kit/page.h"

class Json;

class COnlinePkOverPage : public Page {
public:
    // False when the goods aren't known. Without data it has no result.
    bool InitData(const Json& data);
    using Page::Open;
    void Open() override;

private:
    static constexpr int kNone = -1;
    struct Fighter {
        int level = 0;
        std::string name = {};
        int power = 0;
        int vipLevel = 0;
        PagePicture portrait;
    };

    void Build() override;
    void Update() override;
    void DrawGround() override;

    void drawFighter(Fighter& fighter, unsigned first, float slide, bool isOwn);
    void drawResult(unsigned age);

    Fighter m_own{.portrait = PagePicture(*this)};
    Fighter m_other{.portrait = PagePicture(*this)};
    int m_result = kNone;
    std::vector<Goods> m_rewards;
    unsigned m_openedAt = 0;  // ms
    bool m_isSettled = false;
    LandingGoods m_landing;
    PagePicture m_light{*this};  // behind the player
    PagePicture m_shadow{*this, "interfacetexture/3.png"};
};
