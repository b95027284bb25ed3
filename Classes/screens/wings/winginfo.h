// All wings: what each gives now and at its next level, on the player's own back. Here he opens, raises and
// wears them.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/turning_role.h"

class CPlayer;

class CWingInfo : public FullPage {
public:
    using FullPage::Open;
    // 0 for the one that he wears.
    void Open(int wing);
    void Close() override;

    int GetWingID() const { return m_wing; }
    // The server has told which wings he has.
    void UpdateButtomShow();
    // The preview of a new wing has been dismissed: asks whether to wear it, if it was opened from here.
    void OfferNewWing();
    void AttachEquip();

    bool TouchBegan(const platform::Touch& touch) override;

private:
    struct Entry {
        std::string name;
        std::string status;
        unsigned imageSet = 0;
        unsigned icon = 0;
        bool isOpened = false;
        bool isReady = false;
    };
    struct Line {
        int label;
        std::string now;
        std::string next;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void choose(int wing);
    void refresh();
    void describe(const CPlayer& player);
    void addLine(int attribute, bool isForTop, int now, int next, bool hasNext);

    void raise();
    void explain(int wing);
    void wear(int wing);

    void drawList();
    void drawPanels();
    void drawLines(unsigned window, unsigned first, unsigned values, unsigned stripe,
                   std::string Line::*value);

    int m_wing = 1;
    RowList<Entry> m_wings{*this};
    TurningRole m_role{*this};
    SeqAnim m_ready{43};
    SecondTicker m_ticker;

    // Of the chosen one.
    std::string m_name;
    std::string m_condition;
    std::vector<Line> m_lines;
    int m_stripes = 0;
    unsigned m_power = 0;
    unsigned m_nextPower = 0;
    bool m_isOpened = false;
    bool m_hasNext = false;

    int m_newWingName = 0;  // a text; 0 while none waits to be opened
};
