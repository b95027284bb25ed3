// What can be done about a player whom the main player touches in a scene.
#pragma once

#include <string>

#include "Classes/screens/social/friends/action_menu.h"

class CPopUp2Page : public ActionMenu {
public:
    using ActionMenu::Open;
    // Only about one who is still there.
    void Open(const std::string& name, uint32_t id);
    // Whether the message box waits for this player's answer to a duel.
    bool Awaits(uint32_t id) const;

private:
    void Build() override;
    void DrawOver() override;

    void challenge();

    std::string m_name;
    uint32_t m_id = 0;
    unsigned m_invitation = 0;  // the number of the last one's message
};
