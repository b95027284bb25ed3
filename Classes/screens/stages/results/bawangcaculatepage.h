// The table at the end of an overlord's fight. It closes by itself.
#pragma once

#include <string>
#include <vector>

#include "Classes/screens/stages/results/result_board.h"

class Json;

class CBaWangCaculatePage : public ResultBoard {
public:
    CBaWangCaculatePage();
    // A fighter who lacks a number ends the table. False when nobody is in it.
    bool InitData(const Json& fighters);
    using Page::Open;
    void Open() override;

private:
    struct Row {
        std::string name;
        int kills;
        int points;
        int score;
        bool isOwn;
    };

    void Build() override;
    void DrawOver() override;
    size_t countRows() const override { return m_rows.size(); }
    void drawRow(int row) override;
    void drawBadge(const RECTF& band);

    std::vector<Row> m_rows;
    int m_today = 0;  // the player's score
    int m_mostToday = 0;
};
