// Celebrates a wing that the player has opened or raised. Any touch closes it.
#pragma once

#include "Classes/kit/page.h"

class CShowGoodsPage : public Page {
public:
    // What has happened to a wing; scripts and servers know the numbers.
    enum Kind { kOpened = 1, kRaised = 2 };

    void SetWingID(int wing, int kind);
    void Close() override;

private:
    void Build() override;
    void DrawGround() override;
    void DrawAttribute();

    int m_wing = 0;
    int m_kind = 0;
    PagePicture m_ring{*this, "interfacetexture/quan_3.png"};
};
