// The gift for the first recharge: a weapon of the player's occupation, and what comes with it.
#pragma once

#include "Classes/screens/shop/gift_page.h"
#include "Classes/screens/shop/gift_preview.h"

class CShouchongPage : public RechargeGiftPage {
private:
    void Build() override;
    bool InitData() override;
    void DrawUnder() override;
    void DrawOver() override;

    GiftPreview m_preview;
    int64_t m_morePower = 0;
    int64_t m_moreAttack = 0;
    std::vector<std::string> m_praise;
    std::vector<std::string> m_rules;
};
