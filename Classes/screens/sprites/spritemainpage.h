// The player's sprites as a team: three fight beside him, six stand ready, and all together make him
// stronger.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"

class CSpriteMainPage : public FullPage {
public:
    void Open() override;
    void Close() override;

    // The player's sprites are others now, or stand elsewhere.
    void InitData();
    // For guides: the first open and empty place, of those that fight or of the others. All 0 without one.
    RECTF GetFreePosControlRectf(bool fighting);

private:
    static constexpr int kPlaces = 9, kFirstFighting = 6;

    struct Place {
        bool isOpen = false;
        std::string condition;  // that opens it
        int state = 0;          // of a sprite that stands there
        int sprite = 0;         // its type; 0 for none
        bool isWaiting = false;
    };
    // Those who stand ready, or those who fight.
    struct Group {
        std::string count;
        std::vector<std::string> text;
    };
    struct Bonus {
        std::string name;
        std::string value;
    };

    void Build() override;
    void DrawGround() override;
    void DrawOver() override;

    void readBonuses();
    void readPlaces();
    void readGroups();
    void touchPlace(int index);
    void drawPlace(int index);

    std::array<Place, kPlaces> m_places;
    std::array<RedDot, kPlaces> m_placeMarks;
    std::array<Group, 2> m_groups;
    RowList<Bonus> m_bonuses{*this};
    int m_power = 0;
    bool m_hasFreeDraw = false;
    bool m_canTrain = false;
    PagePicture m_leftBackdrop{*this, "interfacetexture/jingling01.png"};
    PagePicture m_rightBackdrop{*this, "interfacetexture/jingling02.png"};
    PagePicture m_fightingRim{*this, "interfacetexture/jinglingkuang01.png"};
    PagePicture m_readyRim{*this, "interfacetexture/jinglingkuang02.png"};
    RedDot m_drawMark;
    RedDot m_houseMark;
};
