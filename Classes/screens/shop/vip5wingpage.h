// The wing that a VIP of the fifth level is given, and what it adds.
#pragma once

#include "Classes/screens/shop/gift_page.h"
#include "Classes/screens/shop/gift_preview.h"
#include "ga/ui/effect.h"

class CVip5WingPage : public RechargeGiftPage {
private:
    struct Attribute {
        int name;
        std::string value;
    };

    void Build() override;
    bool InitData() override;
    void DrawUnder() override;
    void DrawOver() override;

    void ReadWingAttritebute();
    void DrawBack();

    GiftPreview m_preview;
    ga::model::tagAnimInfo m_back;
    ga::ui::Effect m_sparks;
    ga::ui::Effect m_backSparks;
    std::vector<Attribute> m_attributes;
    std::vector<std::string> m_praise;
};
