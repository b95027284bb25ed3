// One of the player's sprites: what it is and adds, and how it is raised, a tab each.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/tab_row.h"
#include "Classes/screens/sprites/sprite_pages.h"
#include "Classes/screens/sprites/sprite_tab.h"

class CSpriteAttributePage : public FullPage {
public:
    // The button of the chosen tab.
    static constexpr unsigned kAction = 6000;

    using Page::Open;
    void Open(E_SPRITE_PAGETYPE opener, E_SPRITE_PAGETYPE tab, int sprite);
    void Close() override;
    // What the storehouse showed when it opened this page.
    void SetHouseView(int style, int page);

    // The server has changed this sprite. It is shown from now on if none is.
    void Fresh(int sprite);
    // It has done what the tab of this kind of training asked for.
    void ShowResult(int sprite, uint32_t kind, int experience);
    // Null when the server has taken it away.
    CSpirit* GetSprite() const;
    E_SPRITE_PAGETYPE GetOpener() const { return m_opener; }
    // Closing leads to this place of the team in the storehouse, and from there to the hub.
    void OpenHouseFor(int place);

private:
    static constexpr int kTabs = 4;

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    SpriteTab& chosen() const { return *m_tabs[m_tabRow.GetChosen()]; }
    bool isOpen(int tab) const;
    void SetShowPageControl();

    E_SPRITE_PAGETYPE m_opener = SPRITE_PAGE_MAIN;
    int m_sprite = 0;  // its type
    int m_houseStyle = 0;
    int m_housePage = 0;
    std::string m_tip;
    std::vector<std::string> m_restHint;
    std::array<std::unique_ptr<SpriteTab>, kTabs> m_tabs;
    TabRow m_tabRow{*this};
    RedDot m_starMark, m_advanceMark, m_actionMark;
};
