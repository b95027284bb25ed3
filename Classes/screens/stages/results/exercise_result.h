// The end of a trial, as the server tells it: a line, rewards, and buttons that lead on. Whoever touches
// nothing goes home after 20 seconds.
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "Classes/kit/page.h"
#include "Classes/world/rules/goods/goods_info.h"

class Json;

class ExerciseResult : public Page {
protected:
    void Build() override;
    void Update() override;

    // What both kinds of end have. False, with the last content, while the goods aren't known.
    bool read(const Json& data);
    // In a fight between camps, a player of these can't be attacked any more.
    void begin(std::initializer_list<uint32_t> sparedCamps);
    // `middle` is a button that shows their size, and where a single one stands.
    void drawButtons(const RECTF& middle, float gap);

    int m_line = 0;  // a text; 0 for none
    std::vector<Goods> m_rewards;

private:
    struct Way {
        std::string call;  // of the player's script; empty to go home
        int caption;
    };

    void go(const std::string& call);
    void goHome();

    std::vector<Way> m_ways;
    unsigned m_openedAt = 0;  // ms
};

// Rewards stand in a row around the middle of a control.
RECTF MiddleOfRewards(const RECTF& row);
