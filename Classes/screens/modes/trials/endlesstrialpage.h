// The endless tower: how high the player has come, what the next floors bring, and the ways on: climbing,
// sweeping floors that he has cleared, and beginning anew.
#pragma once

#include <array>
#include <vector>

#include "Classes/kit/purse_bar.h"
#include "Classes/kit/scroller.h"
#include "Classes/screens/modes/trials/first_prize.h"
#include "Classes/world/rules/modes/tower.h"

class CEndlessTrialPage : public Page {
public:
    using Page::Open;
    void Open() override;
    void Close() override;
    void ForgetRole() override { ResetEnterScene(); }

    // What the server says to a sweep. With 0 it runs, a floor in a fifth of so many ms; `all` takes it as
    // far as he has come, and not only half way.
    void OnceChallenge(int answer, unsigned pace, bool all);
    // What it says to a new beginning; 0 for yes.
    void ResetChallenge(int answer);

    // Whether he has gone on with his climb from here.
    bool IsEnterScene() const { return m_hasEntered; }
    void ResetEnterScene() { m_hasEntered = false; }
    // 1 when he may climb now, else 0.
    int GetEndlessTrialEnterNumber() const;

private:
    struct Sweep {
        bool isRunning = false;
        unsigned pace = 0;  // ms
        unsigned since = 0;
        int64_t exp = 0;
        int64_t money = 0;
    };
    struct Prize {
        Goods goods;
        bool isFirst = false;  // only for the first time
    };
    // A floor with larger rewards, and those that are shown.
    struct RewardFloor {
        int floor = 0;
        std::vector<Prize> prizes;
        FirstPrize first;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    // By how far he has come today.
    void showButtons();
    void showRewards(int best);
    void start();
    void goOn();
    void askToSweep();
    void reset();
    void showAllRewards();
    void sweepOn();
    void endSweep();

    void drawTabs();
    void drawTower();
    void drawSegment(int segment);
    void drawMarker(const RECTF& place, int floor);
    void drawRewards(int side);

    int m_floor = 1;  // where he climbs, or sweeps
    int m_sweepEnd = 0;
    int m_best = 0;
    bool m_isClimbing = false;  // he has begun today
    bool m_hasEntered = false;
    bool m_rests = false;  // before he may go on
    unsigned m_tab = 0;
    Sweep m_sweep;
    std::array<RewardFloor, 2> m_rewards;
    Scroller m_strip{*this};
    PurseBar m_purse{*this};
    SeqAnim m_marker{35};
    SeqAnim m_sweepLight{11};
};
