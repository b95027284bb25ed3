// The way into the overlords' fights: the rooms where they are held, what the player has earned there, and a
// button that can be pressed at two times of the day.
#pragma once

#include <utility>
#include <vector>

#include "Classes/data/occupations.h"
#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/net/records/overlord.h"

class CSiDouRoomPage : public FullPage {
public:
    using Room = Cmd::tagBaWangRooms::Room;

    using Page::Open;
    void Open(bool popup) override;

    void SetRooms(std::vector<Room> rooms) { m_list.Set(std::move(rooms)); }

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void enter();
    void drawEarned(unsigned control, int caption, int text, int amount, bool hasIcon = false);
    void drawStripes();
    void drawRoom(const Room& room, const ListCell& row);

    RowList<Room> m_list{*this};
    tagNewRoleInfo::Picture m_portrait;
    int m_mostToday = 0;  // that he can earn
};
