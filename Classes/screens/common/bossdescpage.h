// Rules and help, in a text that scrolls. Screens open it by ShowHelp (openers/common.h).
#pragma once

#include "Classes/kit/scroll_text.h"

class CBossDescPage : public Page {
public:
    // One text with the server's tags. False, and nothing changes, when it is empty.
    bool Init(int textId);
    // Texts with colour tags, as "id@id".
    bool Init(const char* textIds);
    const std::vector<std::string>& GetLines() const { return m_text.GetLines(); }

    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void DrawGround() override { m_text.Draw(); }

    ScrollText m_text{*this};
};
