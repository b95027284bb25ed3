// The union of a player who is still in training: what it asks of him, until when, and who is with him.
#pragma once

#include "Classes/screens/social/unions/guild_page.h"

class CMyTrainUnionInfoPage : public GuildPage {
public:
    void Open() override;
    void SetMyUnionInfo(const tagMyGameUnionInfo& info) override;

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;
    std::string DescribeAway(const tagUnionMemberInfo& member) const override;

    void showNeededPower(uint32_t stage);
    std::string describeTimeLeft() const;
    template <class Start>
    void offerActivity(unsigned place, unsigned icon, Start start);

    uint32_t m_end = 0;  // seconds
};
