// Covers the way from one floor of the endless tower to the next, while the next one's monsters are made.
#pragma once

#include "Classes/kit/page.h"

class CWujinshilianwaitingPage : public Page {
public:
    using Page::Open;
    void Open() override;
    // Lets the floor begin, if the server has.
    void Close() override;

    void SetBegun() { m_hasBegun = true; }

private:
    void Build() override { Center(); }
    void Update() override;
    void DrawUnder() override;

    int m_frame = 0;
    bool m_hasBegun = false;
    PagePicture m_picture{*this};
    PagePicture m_emptyBar{*this, "patcherresource/loading_1.png"};
    PagePicture m_fullBar{*this, "patcherresource/loading_2.png"};
};
