// Leads the player to a mine, and shows while he works there how long it lasts and what he finds.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/net/records/mining.h"

class CMiningPage1 : public Page {
public:
    // Walks to a mine of the scene, a monster.
    void BeginMining(int mineId);
    // Once a frame, also while it is hidden: begins when he has come there.
    void UpdateData();

    using Page::Open;
    // Nothing without the mine.
    void Open(const Cmd::tagBeginMinedNow& begun);
    void Close() override;
    void ForgetRole() override { m_walk.reset(); }
    // After other screens. False unless he still works at this mine.
    bool ComeBack();
    void AddRewardInfo(const Cmd::tagMineUserData& found);

private:
    struct Walk {
        int mineId;
        POINTF target;
        float direction;  // in which the mine lies
    };
    struct RewardInfo {
        std::vector<std::string> lines;
        unsigned colour;
    };

    void Build() override;
    void DrawGround() override;
    void drawFinds();
    void stop();

    std::optional<Walk> m_walk;
    unsigned m_mineId = 0;
    Countdown m_timeLeft;
    unsigned m_barStart = 0;  // ms
    std::vector<RewardInfo> m_finds;
    PagePicture m_bar{*this, "patcherresource/loading_1.png"};
    PagePicture m_fill{*this, "patcherresource/loading_2.png"};
};

// For scripts. One who mines already is told so.
void RequestMiningInfo(int mineId);
