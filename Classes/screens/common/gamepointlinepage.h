// The lines on which the scene runs, each a copy of it with players of its own; moves the player to another.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"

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

    void drawLine(const ListCell& cell);
    void choose(int line);

    std::vector<LINEINFO> m_lines;
    KineticList m_list{*this};
};
