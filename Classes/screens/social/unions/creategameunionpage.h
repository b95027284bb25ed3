// Founds a union: its name, and its badge out of those that data/creategameunion.xml lists.
#pragma once

#include <map>
#include <string>

#include "Classes/kit/pager.h"

class CCreateGameUnionPage : public Page {
public:
    void Open() override;

    // The icons of a badge: on the card of its union, and beside its name over a player's head. False, and
    // nothing is written, when there is no such badge.
    bool GetGameUnionIconInfoBig(unsigned badge, unsigned& imageSet, unsigned& icon) const;
    bool GetGameUnionIconInfoSmall(unsigned badge, unsigned& imageSet, unsigned& icon) const;

private:
    struct Icon {
        unsigned imageSet;
        unsigned icon;
    };
    struct Badge {
        Icon big;
        Icon small;
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    void readBadges();
    bool readIcon(unsigned badge, Icon Badge::*size, unsigned& imageSet, unsigned& icon) const;
    void create();
    // A text that says why not; 0 for a good name.
    int refuse(const std::string& name) const;

    std::map<unsigned, Badge> m_badges;
    unsigned m_longestName = 8;  // a Chinese character counts twice
    unsigned m_selected = 0;     // a badge
    Pager m_pager{*this, 10};
};
