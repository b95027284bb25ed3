// The rules of the ranked arena.
#pragma once

#include "Classes/kit/scroll_text.h"

class CTheArenaHelpPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void DrawGround() override;

    ScrollText m_rules{*this};
};
