// What can be done about a player who is named in the chat or among the friends.
#pragma once

#include <string>

#include "Classes/screens/social/friends/action_menu.h"

class CPopUpPage : public ActionMenu {
public:
    enum POPFROMPAGE { kFromChat, kFromFriends, kFromBlocked };

    using ActionMenu::Open;
    // The chat knows no ids: 0.
    void Open(const std::string& name, int id, POPFROMPAGE from);

private:
    void Build() override;
    void DrawOver() override;

    std::string m_name;
    int m_id = 0;
};
