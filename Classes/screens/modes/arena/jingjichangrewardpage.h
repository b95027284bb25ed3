// How a bout, a basic trial or a fight against the world boss has ended, and the way back.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/page.h"

class CJingJiChangRewardPage : public Page {
public:
    // By whom or how a duel was decided.
    enum Kind { kPlain, kByKnockout, kByLeaving };
    struct BossReward {
        int value = 0;
        int rank = 0;  // nothing is shown for one below 1
        int second = 0;
        int first = 0;
        std::array<int, 4> goods = {};  // counts; the table knows the keys
    };

    using Page::Open;
    void Open(bool isWon, const std::string& enemy, int kind);
    // Of the arena.
    void Open(bool isWon, int gained, int second);
    void Open(bool isWon, const BossReward& reward);
    // Its line takes the value; nothing is shown for one below 0.
    void OpenBasicExericseReward(bool isWon, int kind, int value);
    void Close() override;

private:
    void Build() override;
    void DrawOver() override;

    // False without a main player.
    bool begin(bool isWon, int caption = 0);
    void leave();
    void goBack(bool isHealed);

    PagePicture m_banner{*this};
    std::string m_line;
    std::vector<std::string> m_moreLines;
    int m_kind = kPlain;
    bool m_drawsLots = false;  // the world boss has fallen
};
