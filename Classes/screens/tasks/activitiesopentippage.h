// Tells the player of a feature that his level has opened, and flies its icon to where it is entered.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"

class CActivitiesOpenTipPage : public Page {
public:
    using Page::Open;
    // Nothing unless one is due.
    void Open() override;
    void Close() override;

    // Finds out which are due, now that the player's level or variables may have changed.
    void DetectionActivitiesOpenTipShow();
    bool HasTip() const;

private:
    struct tagActivitiesOpneTip {
        int order;
        int name;  // texts
        int description;
        int yield;
        int openLevel;
        int type;
        std::string variable;  // of the player: above 0 once he has seen it
        unsigned activity;     // the icon of the activity bar where it is entered, without a page
        unsigned imageSet;
        unsigned icon;
        std::string targetPage;
        int control;
        bool isDue = false;
    };

    void Build() override;
    void DrawOver() override;

    const tagActivitiesOpneTip* firstDue() const;
    void confirm();
    static RECTF targetOf(const tagActivitiesOpneTip& tip);

    std::vector<tagActivitiesOpneTip> m_tips;
    tagActivitiesOpneTip m_shown = {};
    PagePicture m_halo{*this, "interfacetexture/quan_3.png"};
};
