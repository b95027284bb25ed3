// What mining or idle fighting has brought, and how long it took.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"

class RecordReader;

class CComResultPage : public Page {
public:
    struct RewardGoods {
        unsigned imageSet;
        unsigned icon;
        std::string amount;
    };

    // Of a tagMiningReward or a tagGuaJi; other records change nothing.
    void SetResult(const RecordReader& record);
    const std::vector<RewardGoods>& GetRewards() const { return m_rewards; }

private:
    void Build() override;
    void DrawUnder() override;

    void begin(int title, int gainLabel, uint32_t seconds, bool showsGain);
    void addReward(uint32_t kind, uint32_t amount);

    std::vector<RewardGoods> m_rewards;
};
