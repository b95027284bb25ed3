// Every kind of sprite that there is, one a page: what it is able to, and where to get it.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>

#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"

class CSpirit;

class CSpriteHandBookPage : public Page {
public:
    using Page::Open;
    void Open() override;
    void Close() override;

private:
    struct Strength {
        std::string name;
        float part = 0;  // of its bar
    };
    struct Entry {
        int type;
        bool isOwned;
        std::string name;
        std::string race;
        std::array<Strength, 3> strengths;  // the main attribute and two extra ones
        std::string fiveStars;
        std::string best;
        std::string source;
    };

    void Build() override;
    void Update() override;
    void DrawGround() override;

    void InitData();
    void SetLeftPageTypeText();
    void drawFigure(const Entry& entry, float dx);
    void drawEntry(const Entry& entry);
    void drawStrengths(const Entry& entry);

    RowPager<Entry> m_entries{*this, 1};                // of the chosen style, his own first
    std::map<int, std::unique_ptr<CSpirit>> m_figures;  // of those that he doesn't have
    std::array<unsigned, 4> m_countColours = {};
    TabRow m_styles{*this};
    PagePicture m_backdrop{*this, "interfacetexture/bj_5.png"};
};
