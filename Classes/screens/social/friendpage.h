// The player's friends, and the names that he has blocked.
#pragma once

#include <string>
#include <vector>

#include "Classes/screens/kit/full_page.h"
#include "Classes/screens/kit/pager.h"
#include "Classes/world/player/player_records.h"

class CFriendPage : public FullPage {
public:
    // It stays empty until the server has told where the friends are.
    void Open() override;
    // Takes the friends from the main player: who is online comes first, then who has the higher level.
    void UpDateFriend();
    const std::vector<s_friend>& GetFriends() const { return m_friends; }

    // Where a friend is, or since when he is away.
    static std::string GetStateData(const s_friend& known);

private:
    static constexpr int kNobody = -1;

    void Build() override;
    void Update() override;
    void DrawContent() override;
    void DrawOver() override;

    void show(bool blocked);
    void refill() { m_pager.Refill(m_showsBlocked ? m_blocked.size() : m_friends.size()); }
    void choose(int row);
    void drawRow(int index, int row, float dx);
    void drawDots();
    void drawTab(unsigned tab, unsigned icon, bool blocked, const TextStyle& style);

    std::vector<s_friend> m_friends;
    std::vector<std::string> m_blocked;
    bool m_showsBlocked = false;
    int m_selected = kNobody;  // the friend's id
    Pager m_pager{*this, 10};
};
