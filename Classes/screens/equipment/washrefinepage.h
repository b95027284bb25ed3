// Washes the extra properties of a piece of equipment: the server rolls those anew that aren't locked. The
// more are locked, the more it costs.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/motion.h"
#include "Classes/screens/equipment/upgrade_page.h"

class CWashRefinePage : public UpgradePage {
public:
    // The server has washed the piece.
    void WashNewsDataReadR();

private:
    static constexpr int kLines = 4, kWashes = 3;

    struct Line {
        std::string text;  // "" for none
        unsigned colour = 0;
        bool isLocked = false;
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    bool CanShow(const CGoods& piece) const override;
    void Choose() override;
    void Describe(const CGoods& piece) override;
    void readLines(const CGoods& piece);
    void showLine(int index);
    void freshPrices();

    void toggleLock(int line);
    void washForGold(int kind);
    void washForStones();
    bool Replace();
    void RightDataRefresh(int kind, int payment);

    int m_level = 0;
    int m_colour = 0;  // of the prices
    std::array<Line, kLines> m_lines;
    std::array<int, kWashes> m_gold = {};  // -1: this wash isn't to be had
    int m_stones = -1;
    std::string m_stone;  // its key
    SeqAnim m_success{17};
    bool m_hasWashed = false;
    ga::ui::Effect m_sparks;
};
