// Two gifts for sale side by side: the one of the player's levels, and the one that he comes to next.
#pragma once

#include <array>
#include <optional>

#include "Classes/kit/page.h"
#include "ga/model/model_to_ui.h"

class CKorvanLevelGiftBagPage : public Page {
public:
    using Page::Open;
    // Nothing when no gift is for his level.
    void Open() override;

    // For the red dot.
    bool IsHaveLvGigtCanBuy() const;

private:
    struct Gift {
        int row = 0;  // of the table
        int openLevel = 0;
        int endLevel = 0;
        int listPrice = 0;
        int salePrice = 0;
        int vipPrice = 0;
        int vipLevel = 0;
        unsigned imageSet = 0;
        unsigned icon = 0;
        int name = 0;  // texts
        int description = 0;

        bool isOffered() const;
        bool isBought() const;
        bool isForVip() const;
        int price() const { return isForVip() ? vipPrice : salePrice; }
    };
    using Gifts = std::array<Gift, 2>;

    void Build() override;
    void DrawGround() override;
    void DrawUnder() override;

    static std::optional<Gifts> findGifts();
    float shiftOf(int place);
    void drawCard(int place);
    void drawGift(int place);
    void drawPrices(const Gift& gift, float shift);
    void drawButton(const Gift& gift, const RECTF& rect, const RECTF& stamp);
    void buy(int row, int price);

    Gifts m_gifts;
    PagePicture m_picture{*this, "interfacetexture/maijisongji.png"};
    ga::model::RenderModelToUI m_glint;
};
