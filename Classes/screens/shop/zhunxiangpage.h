// The gift for a larger total of recharges: a ring, a sprite, and what comes with them.
#pragma once

#include <memory>

#include "Classes/screens/shop/gift_page.h"

class CSpirit;

class CZhunXiangPage : public RechargeGiftPage {
public:
    CZhunXiangPage();
    ~CZhunXiangPage() override;

private:
    void Build() override;
    bool InitData() override;
    void FreeModels() override;
    void DrawUnder() override;
    void DrawOver() override;

    std::unique_ptr<CSpirit> m_sprite;
    int64_t m_morePower = 0;
    int64_t m_moreAttack = 0;
    int64_t m_moreRecovery = 0;
    int m_total = 0;
    int64_t m_missing = 0;
};
