// The player's union: its card with what his office lets him do, its members, and what has happened in it.
#pragma once

#include "Classes/screens/social/unions/guild_page.h"

class CMyGameUnionInfoPage : public GuildPage {
public:
    void SetMyUnionInfo(const tagMyGameUnionInfo& info) override;
    // What the server has told last. Messages about buildings and funds change it.
    tagMyGameUnionInfo& GetGameUnionInfo() { return m_info; }

    // How many hold an office, and how many may.
    uint32_t GetZhiWeiNumByZhiWei(uint32_t office) const;
    uint32_t GetZhiWeiMaxNumByZhiWei(uint32_t office) const;
    // -1 for who isn't in the list.
    int GetMemZhiWeiById(uint32_t id) const;

private:
    void Build() override;
    void OnTab() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;
    std::string DescribeAway(const tagUnionMemberInfo& member) const override;

    void fillCard();
    void askToLeave();
    void askToDissolve();

    tagMyGameUnionInfo m_info;
};
