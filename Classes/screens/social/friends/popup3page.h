// What the player can do about another member of his union; an office opens a list of those he can give.
#pragma once

#include <string>
#include <vector>

#include "Classes/screens/social/friends/action_menu.h"

class CPopUp3Page : public ActionMenu {
public:
    enum POPUP3PAGEFROMPAGE { kMember, kOffices };

    using ActionMenu::Open;
    // Nothing for the player himself.
    void Open(POPUP3PAGEFROMPAGE from, uint32_t id, const std::string& name);

private:
    struct Choice {
        std::string caption;
        Action act;
    };

    void Build() override;

    void showActions();
    void showOffices();
    void show(std::vector<Choice> choices);
    void askToExpel(uint32_t office);
    void askToAppoint(uint32_t office);

    uint32_t m_id = 0;
    std::string m_name;
    std::vector<Choice> m_choices;  // by button
};
