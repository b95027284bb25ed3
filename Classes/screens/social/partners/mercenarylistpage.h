// Up to five players who offer their help in a fight, on cards that slide in. The fight waits meanwhile.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/model_stage.h"
#include "Classes/kit/page.h"
#include "Classes/world/player/offline_player.h"

class CMercenaryListPage : public Page {
public:
    static constexpr size_t kCards = 5;

    struct Offer {
        int gold = 0;
        int money = 0;
        std::unique_ptr<COfflinePlayer> player;
        RolePose pose = {};
    };

    using Page::Open;
    // Waits for the list.
    void Open() override;

    // The strongest come first; those beyond the places are left out.
    void ShowList(std::vector<Offer> offers);

private:
    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;
    void OnHidden() override { m_offers.clear(); }

    void hire(unsigned id);

    // How far the cards have come, from 0 to 1.
    float arrival() const;
    // Of a control of the card, 0 to 4, where the card is now.
    RECTF partOf(size_t card, unsigned part);
    void drawCard(size_t card);
    void drawPrices(const Offer& offer, const RECTF& rect);

    std::vector<Offer> m_offers;
    bool m_hasList = false;
    unsigned m_arrivedAt = 0;  // ms
    PagePicture m_best{*this, "interfacetexture/tuijian.png"};
    PagePicture m_button{*this, "interfacetexture/bj_5.png"};
};
