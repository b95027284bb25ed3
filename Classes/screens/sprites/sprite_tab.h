// A tab of a sprite's own page. While it is chosen, the page shows its controls, and the tab draws what is
// its own and says what the action button does.
#pragma once

#include <initializer_list>
#include <vector>

class CSpirit;
class CSpriteAttributePage;

class SpriteTab {
public:
    struct Look {
        // Its controls, from one to the other, and those that it shares with other tabs.
        unsigned firstControl;
        unsigned lastControl;
        std::vector<unsigned> shared;
        int title;
        int banner;
        int action;  // the text of the button
    };

    SpriteTab(CSpriteAttributePage& page, Look look) : m_page(page), m_look(std::move(look)) {}
    virtual ~SpriteTab() = default;
    SpriteTab(const SpriteTab&) = delete;

    const Look& GetLook() const { return m_look; }

    // The player has come here: what was told of earlier actions goes.
    virtual void Enter() {}
    // Reads what it shows, also after each answer of the server. It may change the action button.
    virtual void Read(CSpirit& sprite) = 0;
    // The server has done what the tab asked of it.
    virtual void ShowResult(int /*experience*/) {}
    virtual void Act(CSpirit& sprite) = 0;
    virtual void Draw(CSpirit& sprite) = 0;

protected:
    CSpriteAttributePage& m_page;

private:
    const Look m_look;
};
