// Tells the player of two numbers that scripts give, and leads to the VIP page.
#pragma once

#include "Classes/kit/page.h"

class CVipNotifyPage : public Page {
public:
    void SetData(int first, int second);

private:
    void Build() override;
    void DrawOver() override;

    int m_first = 0;
    std::string m_lines[2];
    PagePicture m_halo{*this, "interfacetexture/quan_3.png"};
};
