// What a slaughter has brought: which of its tasks are done, and the experience for them.
#pragma once

#include <string>
#include <vector>

#include "Classes/screens/stages/results/result_board.h"

class CLimitKillOver : public ResultBoard {
public:
    CLimitKillOver();
    using Page::Open;
    // The level, by its place from 1 on, and how many monsters and key monsters have fallen.
    void Open(int level, int kills, int keyKills);
    // Asks the server for the cards.
    void Close() override;

private:
    struct Row {
        int label;  // a text
        std::string progress;
        std::string reward;
        bool isTask;
        bool isDone;
    };

    void Build() override;
    void DrawOver() override;
    size_t countRows() const override { return m_rows.size(); }
    void drawRow(int row) override;

    void fill(int level, int kills, int keyKills);

    std::vector<Row> m_rows;
    int m_kills = 0;
    int m_experience = 0;
};
