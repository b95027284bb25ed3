// The lines on which the scene runs, each a copy of it with players of its own; moves the player to another.
#pragma once

#include <string>

#include "Classes/kit/row_list.h"

class CGamePointLinePage : public Page {
public:
    void LineInfoClear();
    void SetLineInfo(int line, bool isSmooth);

    using Dialog::Open;
    // With the flag, a member of a team is first asked to leave it.
    void Open(bool mindsTeam) override;

private:
    struct LINEINFO {
        int number;
        bool isSmooth;
        std::string text;
    };

    void Build() override;
    void DrawOver() override;

    void drawLine(const LINEINFO& line, const ListCell& cell);
    void choose(int line);

    RowList<LINEINFO> m_lines{*this};
};
