// The table at the end of an overlord's fight. It closes by itself.
#pragma once

#include <string>
#include <vector>

#include "Classes/screens/kit/motion.h"
#include "Classes/screens/kit/page.h"

class Json;

class CBaWangCaculatePage : public Page {
public:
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
    void Update() override;
    void Draw() override;
    void DrawUnder() override;
    void DrawOver() override;
    void drawBadge(const RECTF& band);

    std::vector<Row> m_rows;
    int m_today = 0;  // the player's score
    int m_mostToday = 0;
    int m_seconds = 0;
    SecondTicker m_ticker;
    ga::ui::Effect m_sparks;
};
