// Asks for a count or a text, and hands it to where its type says.
#pragma once

#include <string>

#include "Classes/kit/count_box.h"

enum EINPUTNUMORTEXT_TYPE {
    EINPUT_UNION_POWER_LIMIT,
    EINPUT_UNION_DECLARATION,  // the only text
    EINPUT_USE_GOODS,
    EINPUT_SCORE_SHOP,
    EINPUT_SPECIAL_COMBINE,
    EINPUT_MALL,
};

class CInputNumOrTextPage : public Page {
public:
    // Of one piece. The first that isn't 0 is shown for the whole count, each in its own words.
    struct Prices {
        unsigned first;
        unsigned second;
    };

    using Page::Open;
    void Open(EINPUTNUMORTEXT_TYPE type, const std::string& title, unsigned most, unsigned start,
              Prices prices = {});
    EINPUTNUMORTEXT_TYPE GetInputType() const { return m_type; }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    void acceptCount();
    void acceptText();

    EINPUTNUMORTEXT_TYPE m_type = EINPUT_UNION_POWER_LIMIT;
    std::string m_title;
    Prices m_prices = {};
    std::string m_total;
    CountBox m_count{*this};
};
