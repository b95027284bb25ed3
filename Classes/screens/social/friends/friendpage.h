// The player's friends, and the names that he has blocked.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/player/player_records.h"

class CFriendPage : public FullPage {
public:
    // It stays empty until the server has told where the friends are.
    void Open() override;
    void ForgetRole() override { m_showsBlocked = false; }
    // Takes the friends from the main player: who is online comes first, then who has the higher level.
    void UpDateFriend();
    const std::vector<s_friend>& GetFriends() const { return m_friends; }

    // Where a friend is, or since when he is away.
    static std::string GetStateData(const s_friend& known);

private:
    static constexpr int kNobody = -1;

    void Build() override;
    void Update() override;
    void DrawOver() override;

    struct Row {
        int id = 0;  // 0 for a blocked name
        std::string name;
        bool isOnline = true;
        std::array<std::string, 5> texts;  // by column
    };

    static Row rowOf(const s_friend& known);
    void show(bool blocked);
    void refill();
    void choose(int place);
    void drawRow(const Row& row, const RECTF& place, float dx);
    void drawTab(unsigned tab, unsigned icon, bool blocked, const TextStyle& style);

    std::vector<s_friend> m_friends;
    RowPager<Row> m_rows{*this, 10};
    bool m_showsBlocked = false;
    int m_selected = kNobody;  // the friend's id
};
